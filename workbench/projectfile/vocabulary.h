#pragma once

#include "base/materials/Material.h"
#include "base/math/Edge.h"

#include <variant>

// What the readers and the writers of project and material files have to agree on.

namespace Brenlix::WORKBENCH {

/// By `E_BoundingBox3VertexType`, from 1.
constexpr const char* BOX_CORNER_TAGS[] = {"BottomLowerLeft", "BottomLowerRight", "TopLowerRight",
                                           "TopLowerLeft",    "BottomUpperLeft",  "BottomUpperRight",
                                           "TopUpperRight",   "TopUpperLeft"};

/// By `E_NavigationMetapher`, from 1.
constexpr const char* METAPHER_NAMES[] = {"flight", "person", "satellite"};

/// An attribute group and its attribute. They keep the heading of a light that points straight up or down, as
/// its direction has none; without them it is 0.
constexpr const char *HEADING = "Heading", *HEADING_DEGREES = "degrees";

/// The children of a `Segment`.
constexpr std::pair<const char*, BASE::E_EdgeType> SEGMENT_EDGES[] = {
    {"ConstructionEdge", BASE::E_EDGE_CONSTRUCTION},
    {"LeftEdge", BASE::E_EDGE_LEFT},
    {"RightEdge", BASE::E_EDGE_RIGHT}};

/// A child of an inline `Material` element, and what it stands for.
struct MaterialProperty {
    template<typename Value>
    struct Field {
        const Value& (BASE::Material::*get)() const;
        void (BASE::Material::*set)(const Value&);
    };
    struct TextureField {
        SmartPtr<BASE::Texture> (BASE::Material::*get)() const;
        void (BASE::Material::*set)(SmartPtr<BASE::Texture>);
        BASE::E_TexturePurpose purpose; ///< 0 where the texture has the choice
    };

    QString tag;
    std::variant<Field<double>, Field<bool>, Field<BASE::Color>, Field<BASE::Vector2>, Field<BASE::Vector3>,
                 TextureField>
        field;
};

/// All children after the shading model and the features, in the order of the file.
const std::vector<MaterialProperty>& getMaterialProperties();

/// Letter by letter: `QString::toUpper` would make "SS" of "ß", and so another file's name.
QString toUpperFileName(QString name);
QString toLowerFileName(QString name);

/// File names in projects may come from any system: this turns their backslashes into slashes.
QString withSlashes(QString path);

/// Whether it has the suffix of the catalog's material files.
bool isMaterialFileName(const QString& path);

} // namespace Brenlix::WORKBENCH
