#pragma once

#include "model/Breakthrough.h"
#include "tests/manipulation/Gestures.h"
#include "tests/support/RecordedLog.h"

#include <gmock/gmock.h>
#include <sstream>

namespace Brenlix::TESTS {

/// For gestures on objects: a room seen from above, and ways to tell what has become of it.
struct FurnishedRoom : testing::Test, Gestures {
    FurnishedRoom() {
        buildRoom();
        lookFromAbove();
    }

    static BASE::Vector3 centreOf(const ObjectPtr& object) {
        return object->getWorldMatrix() * BASE::Vector3();
    }
    static BASE::Vector3 frontOf(const ObjectPtr& object) {
        return (object->getWorldMatrix() * BASE::Vector3(0, 0, 1) - centreOf(object)).normalized();
    }
    static QPoint pixelAt(const ObjectPtr& object) { return pixelOf(centreOf(object)); }

    /// Within what a pixel or two cover.
    static auto isAbout(const BASE::Vector3& expected, float tolerance = 4) {
        return testing::Truly(
            [=](const BASE::Vector3& found) { return found.distance(expected) < tolerance; });
    }

    /// Every object with its parent and its corners, in the model and on the screen, and the walls' meshes.
    std::string describe() {
        std::ostringstream text;
        for (const SmartPtr<MODEL::Plane>& plane : {floor(), ceiling()})
            describeAll(plane->getObjects(), text);
        for (const SmartPtr<MODEL::Wall>& wall : room()->getWalls()) {
            const SmartPtr<MODEL::Plane> face = wall->getPlanesByType(MODEL::E_PLANE_INNERWALL).at(0);
            text << face->getGeometry()->getNumAllTriangles() << " triangles, " << face->getEndStrips().size()
                 << " boards\n";
            describeAll(face->getObjects(), text);
            describeAll(wall->getBreakthroughObjects(), text);
        }
        return text.str();
    }

    /// The gesture is one undo step of that text, which takes it back and repeats it, and it leaves nothing.
    void expectOneStep(const QString& text, const std::function<void()>& gesture) {
        const std::string before = describe();
        const QString stepBefore = undoManager.undoText();
        project().setDirty(false);
        gesture();
        ASSERT_EQ(leftBehind(), "");
        EXPECT_TRUE(project().isDirty(false));
        EXPECT_EQ(undoManager.undoText().toStdString(), text.toStdString());

        const std::string after = describe();
        EXPECT_NE(after, before);
        undo();
        EXPECT_EQ(describe(), before);
        EXPECT_EQ(undoManager.undoText(), stepBefore);
        redo();
        EXPECT_EQ(describe(), after);
    }

    void expectNoChange(const std::function<void()>& gesture) {
        const std::string before = describe();
        const QString stepBefore = undoManager.undoText(), nextBefore = undoManager.redoText();
        project().setDirty(false);
        gesture();
        ASSERT_EQ(leftBehind(), "");
        EXPECT_EQ(describe(), before);
        EXPECT_EQ(undoManager.undoText(), stepBefore);
        EXPECT_EQ(undoManager.redoText(), nextBefore);
        EXPECT_FALSE(project().isDirty(false));
    }

private:
    template<typename Objects>
    void describeAll(const Objects& objects, std::ostream& text) {
        std::map<std::string, ObjectPtr> byId; // undo may change the order
        for (const auto& object : objects)
            byId[object->getObjectId()] = object;
        for (const auto& [id, object] : byId) {
            text << id << " on " << object->getParent()->getObjectId();
            if (const auto* const opening = dynamic_cast<MODEL::BreakthroughObject*>(object.get()))
                text << " with " << opening->getBreakthroughs().size() << " openings";
            for (const BASE::Vector3& corner : {object->getWorldMin(), object->getWorldMax()})
                text << ' ' << qRound(corner.x() * 8) << ',' << qRound(corner.y() * 8) << ','
                     << qRound(corner.z() * 8);
            text << '\n';

            const Ogre::Vector3 shown = ogre.scene.getSceneNode(id)->_getDerivedPosition();
            EXPECT_THAT(centreOf(object), isAbout({shown.x, shown.y, shown.z}, 0.1f)) << id;
            describeAll(object->getObjects(), text);
        }
    }
};

} // namespace Brenlix::TESTS
