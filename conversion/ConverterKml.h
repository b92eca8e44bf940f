#pragma once

#include "conversion/Converter.h"
#include "conversion/MeshPart.h"
#include "conversion/ModelBuilder.h"
#include "conversion/collada/ColladaIndex.h"
#include "conversion/collada/KMLLoader.h"
#include "conversion/collada/KmzImages.h"

#include <optional>

namespace Brenlix::CONVERSION {

/// Reads KMZ files: the triangles of their COLLADA document's visual scene, with materials and textures.
class ConverterKml : public Converter {
public:
    E_CONVERTERTYPE GetType() const override { return E_CT_KML; }

    SmartPtr<MODEL::Object> getObject() const;

protected:
    using Indices = std::vector<std::uint32_t>;

    bool read(DataFileReader& file, ModelBuilder& builder, bool withImages) override;

    /// Appends the indices of the input at `offset` from a primitive's stream; false when no input has it.
    static bool Fill_indicesVector(Indices& indices, const Indices& p, size_t offset, size_t greatestOffset);

    // These two give the vertices what is given for each corner of the triangles, by an index into a list.
    // Corners go on sharing a vertex only when they have the same index. Vertices that no corner uses get a
    // zero, because all must carry the same. Indices that don't fit the geometry or the list change nothing.
    static void mergeNormals(SmartPtr<BASE::Geometry> geometry, const Indices& indices,
                             const std::vector<BASE::Vector3>& normals);
    static void mergeTextureCoords(SmartPtr<BASE::Geometry> geometry, const Indices& indices,
                                   const std::vector<BASE::Vector2>& coordinates);

private:
    /// What a conversion knows. Whatever is used many times is converted once.
    struct Job {
        ModelBuilder& builder;
        bool withImages;
        std::optional<KmzImages> images = {};
        std::optional<ColladaIndex> index = {};
        BASE::Matrix4x4 toScene = {};
        std::unordered_map<const DAE_Geometry*, std::vector<MeshPart>> meshes =
            {}; ///< one for each `triangles`
        std::unordered_map<const DAE_Effect*, ModelBuilder::Surface> surfaces =
            {}; ///< a material adds nothing
        size_t steps = 0;
        int depth = 0;
        bool hasMetLines = false;
    };

    long loadScene(DataFileReader* file);
    bool InterpretNode(const DAE_Node& node, const BASE::Matrix4x4& parent);
    bool InterpretInstanceGeometry(const DAE_Instance_Geometry& instance, const BASE::Matrix4x4& world);
    bool spend(size_t steps); ///< false once the scene has asked for too much

    const std::vector<MeshPart>* meshOf(const DAE_Geometry& geometry); ///< null when it is damaged
    class MeshReader;

    ModelBuilder::Surface surfaceOf(const DAE_Instance_Material* binding);
    ModelBuilder::Surface ConvertMaterial(const DAE_Effect& effect);
    void convertProfile(const DAE_Effect_Profile_Common& profile, BASE::Material& material);
    /// Replaces the name that a channel gives by the name of the unpacked texture.
    bool SearchForTexture(std::string& name, const DAE_Effect_Profile_Common& profile);

    KMLLoader m_loader;
    std::optional<Job> m_job; ///< during `read`
};

} // namespace Brenlix::CONVERSION
