#pragma once

#include "base/scene/Light.h"
#include "globals/options/EnvironmentOptions.h"
#include "model/EndStrip.h"
#include "tests/support/Workbench.h"

#include <gmock/gmock.h>

namespace Brenlix::TESTS {

/// A room with a door, a window and some furniture, and all that a user can do to it: each is one undo step,
/// made of the commands that the tools of the program push.
class Home : public testing::Test, public Workbench {
public:
    using PlanePtr = SmartPtr<MODEL::Plane>;
    using LightPtr = SmartPtr<BASE::Light>;

    static inline const BASE::Vector2 NORTH{0, -150}, EAST{200, 0}, SOUTH{0, 150}, WEST{-200, 0};

    Home();

    ObjectPtr table;
    ObjectPtr lamp; ///< on the table
    ObjectPtr chair;
    ObjectPtr entrance; ///< in the north wall, whose board it divides
    ObjectPtr pane;     ///< in the east wall

    // Above the floor.
    float bottomOf(const ObjectPtr& object) const {
        return object->getWorldMin().y() - floor()->getWorldMin().y();
    }
    float topOf(const ObjectPtr& object) const {
        return object->getWorldMax().y() - floor()->getWorldMin().y();
    }

    /// Takes the command over, which has to be valid.
    template<typename Command>
    Command& push(Command* command) {
        EXPECT_TRUE(command->isValid());
        EXPECT_TRUE(undoManager.pushUndoCommand(std::unique_ptr<QUndoCommand>(command), 0));
        return *command;
    }
    void undo() { undoManager.undo(0); }
    void redo() { undoManager.redo(0); }

    void move(const ObjectPtr& object, const BASE::BaseObjectPtr& parent,
              const BASE::Translation& translation);
    /// To the wall that is nearest to the point, and so much higher. False, and no step, where it doesn't
    /// fit.
    bool moveOpening(const ObjectPtr& object, const BASE::Vector2& point, float lift = 0);
    void turn(const ObjectPtr& object, double degrees);
    void resize(const ObjectPtr& object, double factor);
    void remove(const ObjectPtr& object);

    /// A plain material of the catalog, whose tiles differ in size from id to id.
    static SmartPtr<BASE::Material> material(int catalogId);
    void paint(const PlanePtr& plane, int catalogId); ///< 0 for the standard material
    static std::string wornBy(const PlanePtr& plane); ///< the catalog id of its material

    std::vector<PlanePtr> boardsAt(const BASE::Vector2& point) const; ///< their fronts, along the wall
    static PlanePtr revealOf(const ObjectPtr& object, size_t number);

    LightPtr addLight(E_LightType type);
    void setLight(const LightPtr& light, const std::vector<std::pair<E_LightOption, QVariant>>& values);
    void moveLight(const LightPtr& light, const BASE::Vector3& position);
    void setSun(E_EnvironmentOption option, double value);

    static std::string saveUserImage(const QString& name, int width, int height); ///< gives the name back
    void putPlot(const std::string& fileName);                                    ///< empty: removes it

    QStringList describe(); ///< the workspace, and how much the scene holds
    QImage picture();       ///< from the south-west corner, while the scene moves
};

/// Says in which lines two descriptions differ.
testing::AssertionResult areSame(const QStringList& actual, const QStringList& expected);
testing::AssertionResult areSame(const QImage& actual, const QImage& expected);

} // namespace Brenlix::TESTS
