#include "wrapper/mapping/LineObject.h"

#include "base/mesh/Line.h"
#include "base/mesh/Vertex.h"
#include "wrapper/materials/MaterialGenerator.h"
#include "wrapper/scene/SceneNames.h"

#include <Ogre.h>
#include <algorithm>

namespace Brenlix::WRAPPER {

bool showLines(Ogre::SceneNode& parent, const std::string& name, const std::string& materialName,
               const std::vector<BASE::Line>& lines, const std::vector<BASE::Vertex>& vertices) {
    Ogre::SceneManager& scene = *parent.getCreator();
    removeLines(scene, name);
    if (lines.empty()) return true;

    const auto hasEnd = [&vertices](unsigned int index) {
        return index < vertices.size() && isFinite(toOgre(vertices[index].getPoint()));
    };
    if (!std::all_of(lines.begin(), lines.end(), [&hasEnd](const BASE::Line& line) {
            return hasEnd(line.getIndex(0)) && hasEnd(line.getIndex(1));
        }))
        return false;

    Ogre::ManualObject* const object = scene.createManualObject(lineObjectName(name));
    object->begin(MaterialGenerator::createGlowMaterialFromColor(materialName, lines.front().getColor()),
                  Ogre::RenderOperation::OT_LINE_LIST);
    for (const BASE::Line& line : lines)
        for (const unsigned int end : {0, 1})
            object->position(toOgre(vertices[line.getIndex(end)].getPoint()));
    object->end();
    parent.attachObject(object);
    return true;
}

void removeLines(Ogre::SceneManager& scene, const std::string& name) {
    const std::string objectName = lineObjectName(name);
    if (scene.hasManualObject(objectName)) scene.destroyManualObject(objectName);
}

} // namespace Brenlix::WRAPPER
