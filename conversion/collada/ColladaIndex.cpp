#include "conversion/collada/ColladaIndex.h"

namespace Brenlix::CONVERSION {

namespace {

template<typename Record>
void addAll(const std::vector<Record>& records, RecordsByName<Record>& index) {
    for (const Record& record : records)
        index.add(record.id, record);
}

void addTrees(const std::vector<DAE_Node>& roots, RecordsByName<DAE_Node>& index) {
    addAll(roots, index);
    for (const DAE_Node& root : roots)
        addTrees(root.nodes, index);
}

} // namespace

ColladaIndex::ColladaIndex(const Collada& document) {
    for (const DAE_Library_Nodes& library : document.library_nodes)
        addTrees(library.nodes, nodes);
    for (const DAE_Library_Visual_Scenes& library : document.library_visual_scenes)
        for (const DAE_Visual_Scene& scene : library.visual_scenes)
            addTrees(scene.nodes, nodes);
    addAll(document.geometries, geometries);
    for (const DAE_Library_Materials& library : document.library_materials)
        addAll(library.materials, materials);
    for (const DAE_Library_Effects& library : document.library_effects)
        addAll(library.effects, effects);
    for (const DAE_Library_Images& library : document.library_images)
        for (const DAE_Image& image : library.images)
            images.add(image.name, image);
    for (const DAE_Library_Images& library : document.library_images)
        addAll(library.images, images);
}

} // namespace Brenlix::CONVERSION
