#include "conversion/collada/KMLLoader.h"

#include "conversion/collada/elements.h"

#include <QStringList>
#include <algorithm>
#include <map>

namespace Brenlix::CONVERSION {

namespace {

/// Asset, transforms, geometries, instances of nodes: they stand in this order. All else may stand anywhere.
bool childrenAreInOrder(const QDomElement& node) {
    enum Rank { START, ASSET, TRANSFORM, GEOMETRY, INSTANCE };
    static const std::map<QString, Rank> ranks = {{"asset", ASSET},
                                                  {"matrix", TRANSFORM},
                                                  {"rotate", TRANSFORM},
                                                  {"scale", TRANSFORM},
                                                  {"skew", TRANSFORM},
                                                  {"translate", TRANSFORM},
                                                  {"instance_geometry", GEOMETRY},
                                                  {"instance_node", INSTANCE}};
    Rank reached = START;
    for (const QDomElement& child : childrenOf(node)) {
        const auto rank = ranks.find(child.tagName());
        if (rank == ranks.end()) continue;
        if (rank->second < reached) return false;
        reached = rank->second;
    }
    return true;
}

void parseTransforms(const QDomElement& element, DAE_Node& node) {
    for (const QDomElement& child : childrenOf(element)) {
        const auto read = [&](DAE_Transform::Kind kind, auto& list) {
            auto& entry = list.emplace_back();
            std::vector<double> numbers;
            appendNumbers(child, entry.size(), numbers);
            std::copy(numbers.begin(), numbers.end(), entry.begin());
            if (numbers.size() == entry.size()) node.transforms.push_back({kind, list.size() - 1});
        };
        const QString name = child.tagName();
        if (name == "matrix") read(DAE_Transform::MATRIX, node.matrices);
        if (name == "rotate") read(DAE_Transform::ROTATE, node.rotates);
        if (name == "scale") read(DAE_Transform::SCALE, node.scales);
        if (name == "skew") read(DAE_Transform::SKEW, node.skews);
        if (name == "translate") read(DAE_Transform::TRANSLATE, node.translates);
    }
}

bool parseInstanceMaterial(const QDomElement& element, DAE_Instance_Material* material) {
    material->sid = attributeOf(element, "sid");
    material->name = attributeOf(element, "name");
    return requireAttribute(element, "target", material->target) &&
           requireAttribute(element, "symbol", material->symbol);
}

bool parseInstanceGeometry(const QDomElement& element, DAE_Instance_Geometry* instance) {
    *instance = {attributeOf(element, "name"), attributeOf(element, "sid"), attributeOf(element, "url"), {}};
    for (const QDomElement& binding : childrenOf(element, "bind_material")) {
        const QDomElement technique = binding.firstChildElement("technique_common");
        if (!technique.nextSiblingElement("technique_common").isNull()) return false;
        if (!parseEach(technique, "instance_material", instance->instance_materials, parseInstanceMaterial))
            return false;
    }
    return true;
}

DAE_Instance_Node toInstance(const QDomElement& element) {
    return {attributeOf(element, "sid"), attributeOf(element, "name"), attributeOf(element, "url")};
}

bool parseInstance(const QDomElement& element, DAE_Instance_Node* instance) {
    *instance = toInstance(element);
    return element.hasAttribute("url");
}

template<typename Record>
void parseIdAndName(const QDomElement& element, Record& record) {
    record.id = attributeOf(element, "id");
    record.name = attributeOf(element, "name");
}

} // namespace

bool KMLLoader::ParseNode(const QDomElement& element, DAE_Node* node) {
    parseIdAndName(element, *node);
    node->sid = attributeOf(element, "sid");
    node->type = attributeOf(element, "type");
    for (const QString& layer : element.attribute("layer").simplified().split(' ', Qt::SkipEmptyParts))
        node->layers.push_back(layer.toStdString());
    parseTransforms(element, *node);
    return childrenAreInOrder(element) && parseOnlyAsset(element, node->asset) &&
           parseEach(element, "instance_geometry", node->instance_geometries, parseInstanceGeometry) &&
           parseEach(element, "instance_node", node->instance_nodes, parseInstance) &&
           parseEach(element, "node", node->nodes, ParseNode);
}

bool KMLLoader::ParseLibNodes(const QDomElement& element) {
    DAE_Library_Nodes library;
    parseIdAndName(element, library);
    return parseLeadingAsset(element, "node", library.asset) &&
           parseEach(element, "node", library.nodes, ParseNode) && !library.nodes.empty() &&
           m_document->AddLibraryNodes(std::move(library));
}

bool KMLLoader::Parselib_visual_scenes(const QDomElement& element) {
    DAE_Library_Visual_Scenes library;
    parseIdAndName(element, library);
    return parseLeadingAsset(element, "visual_scene", library.asset) &&
           parseEach(element, "visual_scene", library.visual_scenes, parseVisualScene) &&
           m_document->AddLibraryVisualScenes(std::move(library));
}

bool KMLLoader::parseVisualScene(const QDomElement& element, DAE_Visual_Scene* scene) {
    parseIdAndName(element, *scene);
    for (const QDomElement& evaluation : childrenOf(element, "evaluate_scene"))
        scene->evaluate_scenes.push_back(textOf(evaluation));
    return parseLeadingAsset(element, "node", scene->asset) &&
           parseEach(element, "node", scene->nodes, ParseNode);
}

bool KMLLoader::ParseScene(const QDomElement& element) {
    DAE_Scene scene;
    bool visualSceneSeen = false;
    for (const QDomElement& child : childrenOf(element)) {
        const bool isVisual = child.tagName() == "instance_visual_scene";
        if (!isVisual && child.tagName() != "instance_physics_scene") continue;
        if (std::exchange(visualSceneSeen, isVisual)) return false; // it is the last of them
        if (!isVisual)
            scene.instance_physics_scenes.push_back(toInstance(child));
        else if (!parseInstance(child, &scene.instance_visual_scene))
            return false;
    }
    return m_document->SetScene(std::move(scene));
}

} // namespace Brenlix::CONVERSION
