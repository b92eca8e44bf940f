#include "conversion/ConverterKml.h"

#include "conversion/collada/transforms.h"
#include "model/Object.h"

#include <QScopeGuard>

namespace Brenlix::CONVERSION {

namespace {

/// Nodes within nodes, whether they stand there or are instances. This also ends every cycle.
constexpr int DEEPEST_NODE = 256;

/// Nodes, transforms and primitives, each as often as it is instanced: thirty nodes that each name the next
/// one twice ask for a thousand million.
constexpr size_t MOST_STEPS = 5'000'000;

} // namespace

SmartPtr<MODEL::Object> ConverterKml::getObject() const {
    return GetObject();
}

bool ConverterKml::read(DataFileReader& file, ModelBuilder& builder, bool withImages) {
    const auto end = qScopeGuard([this] { m_job.reset(); });
    m_job.emplace(Job{builder, withImages});
    return loadScene(&file) == SUCCESS ||
           fail("The file is no KMZ archive with a COLLADA scene that can be read.");
}

long ConverterKml::loadScene(DataFileReader* file) {
    m_loader.setDocument(std::make_unique<Collada>());
    if (!m_loader.KmlLoad(file)) return FAILURE;
    const Collada& document = m_loader.getDocument();
    const std::string& url = document.scene.instance_visual_scene.url;
    if (url.empty() || url.front() != '#') return FAILURE;

    m_job->index.emplace(document);
    m_job->toScene = documentToScene(document.asset);
    if (m_job->withImages) m_job->images.emplace(*file);
    const std::string wanted = url.substr(1);
    for (const DAE_Library_Visual_Scenes& library : document.library_visual_scenes) {
        for (const DAE_Visual_Scene& scene : library.visual_scenes) {
            if (scene.id != wanted) continue;
            for (const DAE_Node& node : scene.nodes)
                if (!InterpretNode(node, BASE::Matrix4x4::IDENTITY)) return FAILURE;
        }
    }
    return SUCCESS;
}

bool ConverterKml::InterpretNode(const DAE_Node& node, const BASE::Matrix4x4& parent) {
    const auto leave = qScopeGuard([this] { --m_job->depth; });
    if (++m_job->depth > DEEPEST_NODE) return fail("Nodes contain themselves or are nested too deeply.");
    if (!spend(1 + node.transforms.size())) return false;

    const BASE::Matrix4x4 world = node.transforms.empty() ? parent : parent * localMatrixOf(node);
    for (const DAE_Instance_Geometry& instance : node.instance_geometries)
        if (!InterpretInstanceGeometry(instance, world)) return false;
    for (const DAE_Instance_Node& instance : node.instance_nodes) {
        const DAE_Node* const original = m_job->index->nodes.at(instance.url);
        if (!original) return fail("An instance names a node that does not exist.");
        if (!InterpretNode(*original, world)) return false;
    }
    return std::all_of(node.nodes.begin(), node.nodes.end(),
                       [&](const DAE_Node& child) { return InterpretNode(child, world); });
}

bool ConverterKml::InterpretInstanceGeometry(const DAE_Instance_Geometry& instance,
                                             const BASE::Matrix4x4& world) {
    const DAE_Geometry* const geometry = m_job->index->geometries.at(instance.url);
    if (!geometry) return fail("An instance names a geometry that does not exist.");
    const std::vector<MeshPart>* const parts = meshOf(*geometry);
    if (!parts) return fail("A mesh lacks its positions or names values that do not exist.");
    if (!spend(1 + parts->size() + instance.instance_materials.size())) return false;

    RecordsByName<DAE_Instance_Material> bindings;
    for (const DAE_Instance_Material& binding : instance.instance_materials)
        bindings.add(binding.symbol, binding);
    const BASE::Matrix4x4 placement = m_job->toScene * world;
    for (size_t i = 0; i < parts->size(); ++i) {
        const ModelBuilder::Surface surface = surfaceOf(bindings.named(geometry->mesh.triangles[i].material));
        if (!m_job->builder.add((*parts)[i], surface, placement)) return false;
    }
    return true;
}

bool ConverterKml::spend(size_t steps) {
    m_job->steps += steps;
    return m_job->steps <= MOST_STEPS || fail("The scene has too many instances.");
}

} // namespace Brenlix::CONVERSION
