#pragma once

#include "base/math/Vector3.h"
#include "globals/SmartPtr.h"

#include <QFileInfo>
#include <memory>
#include <string>

namespace Brenlix {
class DataFileReader;
class Log;
} // namespace Brenlix
namespace Brenlix::BASE {
class Geometry;
}
namespace Brenlix::MODEL {
class Object;
}

namespace Brenlix::CONVERSION {

class ModelBuilder;

enum E_CONVERTERTYPE : int { E_CT_3DS = 0, E_CT_KML = 2 };

/// Turns one kind of model file into the geometry of an object; `ModelBuilder` tells what that looks like.
class Converter {
public:
    static constexpr long SUCCESS = 1;
    static constexpr long FAILURE = -1;

    Converter();
    virtual ~Converter();
    Converter(const Converter&) = delete;
    Converter& operator=(const Converter&) = delete;

    virtual E_CONVERTERTYPE GetType() const = 0;

    /// On failure, which includes a file without triangles, the object stays as it was.
    virtual long Convert(SmartPtr<MODEL::Object>& object);
    /// The bounds of what `Convert` would read; nothing is written to the disk.
    virtual long GetExtents(float& minX, float& maxX, float& minY, float& maxY, float& minZ, float& maxZ);

    /// A copy of what some object shows of that file, with whatever was done to it since it was read; null
    /// when none does. `Convert` begins with this for models in their own size.
    static SmartPtr<BASE::Geometry> copyInUse(const QFileInfo& file);

    SmartPtr<MODEL::Object> GetObject() const; ///< of the last `Convert` that succeeded

    /// Whether the last `Convert` copied a geometry that is in use instead of reading the file.
    bool wasGeometryRestored() const { return m_geometryRestored; }

    void SetInputFileHandle(DataFileReader* file);   ///< takes it over
    void setConversionLog(Log* log) { m_log = log; } ///< not owned; may be null
    void SetScale(float x, float y, float z) { m_scale.set(x, y, z); }

    // These make no difference to any of the formats. Textures are found by `TextureFiles`.
    void SetTextureDirectories(const QString&) {}
    void SetShadowMesh(bool) {}

protected:
    /// Puts the file's triangles into the builder. `withImages` is false when only their places count.
    virtual bool read(DataFileReader& file, ModelBuilder& builder, bool withImages) = 0;

    bool fail(const std::string& message) const; ///< logs the error and answers false
    void warn(const std::string& message) const;

private:
    SmartPtr<BASE::Geometry> build(bool withImages);
    bool isShared() const; ///< whether the file's geometry can be found again

    std::unique_ptr<DataFileReader> m_file;
    Log* m_log = nullptr;
    BASE::Vector3 m_scale{1.0f, 1.0f, 1.0f};
    SmartPtr<MODEL::Object> m_object;
    bool m_geometryRestored = false;
};

} // namespace Brenlix::CONVERSION
