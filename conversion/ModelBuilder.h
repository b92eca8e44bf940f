#pragma once

#include "base/scene/Geometry.h"

#include <unordered_map>

namespace Brenlix::CONVERSION {

class MeshPart;

/// Puts the parts of a model file together into what the scene expects of furniture.
///
/// There is one geometry for each material: the first is the root, the others are its children. Every vertex
/// has a normal and one texture coordinate.
class ModelBuilder {
public:
    /// A small file can ask for any number of instances. In the scene, so many take a gigabyte and a quarter
    /// of a minute.
    static constexpr size_t MOST_TRIANGLES = 1'000'000;

    struct Surface {
        SmartPtr<BASE::Material> material; ///< null for plain grey
        bool twoSided = false;
    };

    /// `scale` is applied after everything else.
    explicit ModelBuilder(const BASE::Vector3& scale);

    /// From files whose z axis points up to the scene, where y does.
    static BASE::Matrix4x4 zUpToScene();

    /// A repeating, smoothly filtered texture.
    static SmartPtr<BASE::Texture> createTexture(const std::string& fileName, BASE::E_TexturePurpose purpose);

    /// Adds the part where `placement` carries it, in centimetres. Mirrored parts keep their front outside.
    /// After a failure the builder is of no more use.
    bool add(const MeshPart& part, const Surface& surface, const BASE::Matrix4x4& placement);

    const char* error() const { return m_error; } ///< why `add` failed, for the log; else null

    SmartPtr<BASE::Geometry> finish(); ///< null without any triangle

private:
    enum class Side { FRONT, BACK };

    BASE::Geometry& geometryFor(const SmartPtr<BASE::Material>& material);
    bool addSide(const MeshPart& part, const BASE::Matrix4x4& matrix, Side side, BASE::Geometry& target);
    bool fail(const char* error);

    BASE::Matrix4x4 m_scale;
    SmartPtr<BASE::Geometry> m_root;
    std::unordered_map<const BASE::Material*, SmartPtr<BASE::Geometry>> m_geometries;
    size_t m_numTriangles = 0;
    const char* m_error = nullptr;
};

} // namespace Brenlix::CONVERSION
