#include "conversion/collada/KMLLoader.h"

#include "conversion/collada/elements.h"

namespace Brenlix::CONVERSION {

namespace {

DAE_Input toInput(const QDomElement& element) {
    return {attributeOf(element, "source"), attributeOf(element, "semantic"),
            element.attribute("set", "-1").toInt(), element.attribute("offset", "-1").toInt()};
}

DAE_Source toSource(const QDomElement& element) {
    DAE_Source source;
    source.id = attributeOf(element, "id");
    const QDomElement array = element.lastChildElement("float_array");
    source.float_array.id = attributeOf(array, "id");
    source.float_array.count = array.attribute("count").toUInt();
    appendNumbers(array, source.float_array.count, source.float_array.values);
    for (const QDomElement& technique : childrenOf(element, "technique_common"))
        for (const QDomElement& accessor : childrenOf(technique, "accessor"))
            source.accessor = {attributeOf(accessor, "source"), accessor.attribute("count").toUInt(),
                               accessor.attribute("stride").toUInt()};
    return source;
}

DAE_Primitives toPrimitives(const QDomElement& element, std::uint64_t corners) {
    DAE_Primitives primitives;
    primitives.material = attributeOf(element, "material");
    primitives.count = element.attribute("count").toUInt();
    for (const QDomElement& child : childrenOf(element)) {
        if (child.tagName() == "input") primitives.inputs.push_back(toInput(child));
        if (child.tagName() == "p")
            appendNumbers(child, corners * primitives.count * primitives.inputs.size(), primitives.p);
    }
    return primitives;
}

bool parseVertices(const QDomElement& element, DAE_Vertices& vertices) {
    vertices = {};
    vertices.name = attributeOf(element, "name");
    for (const QDomElement& input : childrenOf(element, "input"))
        vertices.inputs.push_back(toInput(input));
    return requireAttribute(element, "id", vertices.id);
}

bool parseMesh(const QDomElement& element, DAE_Mesh& mesh) {
    for (const QDomElement& child : childrenOf(element)) {
        const QString name = child.tagName();
        if (name == "source") mesh.sources.push_back(toSource(child));
        if (name == "vertices" && !parseVertices(child, mesh.vertices)) return false;
        if (name == "lines") mesh.lines.push_back(toPrimitives(child, 2));
        if (name == "triangles") {
            if (!child.hasAttribute("count")) return false;
            mesh.triangles.push_back(toPrimitives(child, 3));
        }
    }
    return true;
}

} // namespace

bool KMLLoader::ParseLibGeometries(const QDomElement& element) {
    const std::vector<QDomElement> children = childrenOf(element, "geometry");
    for (const QDomElement& child : children) {
        DAE_Geometry geometry{attributeOf(child, "id"), attributeOf(child, "name"), {}};
        for (const QDomElement& mesh : childrenOf(child, "mesh"))
            if (!parseMesh(mesh, geometry.mesh)) return false;
        m_document->AddGeometry(std::move(geometry));
    }
    return !children.empty();
}

} // namespace Brenlix::CONVERSION
