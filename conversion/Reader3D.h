#pragma once

#include "base/math/BoundingBox3.h"
#include "globals/SmartPtr.h"

#include <QDir>
#include <QFileInfo>
#include <memory>
#include <string>

namespace Brenlix::MODEL {
class Object;
}

namespace Brenlix::CONVERSION {

class Converter;

/// Reads a model file into an object: 3DS, vbx (an enciphered 3DS file) or KMZ, told apart by the suffix.
///
/// The geometry comes in centimetres with y up, and is not centred. Why a file was refused stands in the log
/// "loadfile_" + its base name. A reader is for one job on one thread; several may run at the same time.
class Reader3D {
public:
    explicit Reader3D(SmartPtr<MODEL::Object> unused);
    /// These two read at once: `getObject` has a geometry when that went well.
    Reader3D(const std::string& fileName, SmartPtr<MODEL::Object> target);
    Reader3D(const char* fileName, SmartPtr<MODEL::Object> target);
    virtual ~Reader3D();
    Reader3D(const Reader3D&) = delete;
    Reader3D& operator=(const Reader3D&) = delete;

    /// The filled object, or null. That is the object of the reader's first call: its target, or a new one
    /// when the target was null. Names are in the encoding of the file system.
    SmartPtr<MODEL::Object> load3DFile(const std::string& fileName, SmartPtr<MODEL::Object> target);
    SmartPtr<MODEL::Object> load3DFile(const char* fileName, SmartPtr<MODEL::Object> target);
    SmartPtr<MODEL::Object> load3DFile(const QFileInfo& file, SmartPtr<MODEL::Object> target);

    /// The bounds that the model would have; a null `box` is made. False leaves the box untouched.
    bool getExtents(SmartPtr<BASE::BoundingBox3>& box, const std::string& fileName);

    SmartPtr<MODEL::Object> getObject() const;
    Converter* getConverter() const { return m_converter.get(); } ///< of the last file; may be null

    /// Whether the last geometry is a copy of one in use, with whatever was done to that since it was read.
    bool wasGeometryRestored() const;

    void setScale(float scale) { setScale(scale, scale, scale); }
    void setScale(float x, float y, float z) { m_scale.set(x, y, z); }
    void setShadowMesh(bool shadowMesh) { m_shadowMesh = shadowMesh; }
    void setDirectory(const char* path) { m_directory.setPath(QFile::decodeName(path)); }
    void setTextureDirectory(const char* path) { m_textureDirectory.setPath(QFile::decodeName(path)); }

private:
    void setFileInfo(const QFileInfo& file);
    void closeHandle() { m_file = QFileInfo(); }
    bool convert();
    /// Has a converter ready for the file; false when there is none for its suffix.
    bool prepareConverter();

    std::unique_ptr<Converter> m_converter; ///< kept while the kind of file stays the same
    QDir m_directory;
    QDir m_textureDirectory;
    SmartPtr<MODEL::Object> m_object;
    QFileInfo m_file;
    BASE::Vector3 m_scale{1.0f, 1.0f, 1.0f};
    bool m_shadowMesh = false;
};

} // namespace Brenlix::CONVERSION
