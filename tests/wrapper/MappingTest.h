#pragma once

#include "base/scene/Geometry.h"
#include "globals/logging/Log.h"
#include "globals/logging/LogManager.h"
#include "tests/support/OgreScene.h"
#include "wrapper/mapping/ForwardMapping.h"
#include "wrapper/mapping/UpdateMapping.h"
#include "wrapper/rendering/SceneRenderingManager.h"
#include "wrapper/scene/SceneNames.h"

#include <gmock/gmock.h>

namespace Brenlix::TESTS {

/// The scene, with all operations of the mappings open, and what it logs.
class MappingTest : public testing::Test {
protected:
    struct Mapping : WRAPPER::ForwardMapping {
        using ForwardMapping::checkAndClear;
        using ForwardMapping::createSubMesh;
        using ForwardMapping::getNumTriangles;
        using ForwardMapping::mapAndAddLines;
        using ForwardMapping::mapAndAddNode;
        using ForwardMapping::mapAndAddRoomStructure;
        using ForwardMapping::removeNode;
        using ForwardMapping::TransparentMeshes;
    };

    struct Update : WRAPPER::UpdateMapping {
        using UpdateMapping::updateNode;
        using UpdateMapping::updateRoomStructure;
    };

    MappingTest() {
        WRAPPER::SceneRenderingManager::getInstance(); // tells much about the graphics card
        LogManager::getInstance()->setActiveLog(&log);
    }
    ~MappingTest() override { removeMirrors(*ogre.scene.getRootSceneNode()); }

    /// Planes of mirrors that a test left in the scene: OGRE doesn't own them.
    static void removeMirrors(Ogre::SceneNode& node) {
        const Ogre::SceneNode::ObjectMap objects = node.getAttachedObjects();
        for (Ogre::MovableObject* const object : objects)
            if (auto* const plane = dynamic_cast<Ogre::MovablePlane*>(object)) {
                node.detachObject(plane);
                delete plane;
            }
        for (Ogre::Node* const child : node.getChildren())
            removeMirrors(static_cast<Ogre::SceneNode&>(*child));
    }

    std::vector<std::string> messages() const {
        std::vector<std::string> messages;
        for (const LogEntry* const entry : log.getEntries())
            messages.push_back(entry->getMessage());
        return messages;
    }

    Ogre::SceneNode* node(const std::string& name) const {
        return ogre.scene.hasSceneNode(name) ? ogre.scene.getSceneNode(name) : nullptr;
    }
    /// Of the full level of a mapped object.
    Ogre::Entity* entity(const BASE::BaseObject& object) const {
        const std::string name = WRAPPER::entityName(WRAPPER::lodNodeName(FULL, object.getObjectId()));
        return ogre.scene.hasEntity(name) ? ogre.scene.getEntity(name) : nullptr;
    }

    Log log{"mapping", true};
    OgreScene ogre;
    Mapping mapping;
    Update update;
};

/// A square metre in the x-z plane that faces up.
inline SmartPtr<BASE::Geometry> square(const SmartPtr<BASE::Material>& material) {
    const SmartPtr<BASE::Geometry> geometry = new BASE::Geometry;
    for (const auto& [x, z] : {std::pair{-50.0f, -50.0f}, {-50.0f, 50.0f}, {50.0f, 50.0f}, {50.0f, -50.0f}}) {
        BASE::Vertex vertex({x, 0, z}, {0, 1, 0});
        vertex.addTexCoord({x / 100, z / 100});
        geometry->getVertexDataRef() << vertex;
    }
    geometry->getTriangleDataRef() << BASE::Triangle(0, 1, 2) << BASE::Triangle(0, 2, 3);
    if (material) geometry->addMaterialLayer(new BASE::MaterialLayer(material, 0));
    return geometry;
}

inline SmartPtr<BASE::Material> material(const BASE::Color& color = BASE::Color()) {
    const SmartPtr<BASE::Material> material = new BASE::Material;
    material->setDiffuseColor(color);
    return material;
}

} // namespace Brenlix::TESTS
