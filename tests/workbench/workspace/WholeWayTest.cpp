#include "base/scene/Light.h"
#include "model/ModelParser.h"
#include "tests/support/Workbench.h"
#include "tests/support/inventory.h"
#include "workbench/WorkSpaceLock.h"
#include "workbench/commands/ChangePlaneMaterialCmd.h"
#include "workbench/commands/CreateLightCmd.h"
#include "workbench/commands/SunOptionCmd.h"
#include "workbench/environment/Environment.h"
#include "workbench/projectfile/catalogMaterial.h"

#include <gmock/gmock.h>

using namespace Brenlix;
using namespace WORKBENCH;
using BASE::Vector3;
using testing::IsEmpty;

namespace {

enum CatalogId : unsigned int {
    SOFA = 1001,
    COFFEE_TABLE = 1003,
    TABLE_LAMP = 1026,
    PLANT = 1029,
    PICTURE = 1030,
    DOOR = 1031,
    DOUBLE_WINDOW = 1034,
    HERRINGBONE = 2002,
    SAGE = 2012
};
constexpr int PAVING = 1;

using Description = std::multiset<std::string>;

/// To a tenth, and without a negative zero.
std::string text(std::initializer_list<double> numbers) {
    std::string result;
    for (const double number : numbers)
        result += ' ' + std::to_string(std::lround(number * 10 + 0.123));
    return result;
}

std::string textOfBounds(BASE::Node& node) {
    Vector3 min, max;
    node.getGeometry()->getTransformedMinMax(node.getWorldMatrix(), min, max);
    return text({min.x(), min.y(), min.z(), max.x(), max.y(), max.z()});
}

/// The share of the pixels that a viewer would tell apart.
double difference(const QImage& a, const QImage& b) {
    int count = 0;
    for (int y = 0; y < a.height(); ++y)
        for (int x = 0; x < a.width(); ++x) {
            const QRgb p = a.pixel(x, y), q = b.pixel(x, y);
            count += std::abs(qRed(p) - qRed(q)) + std::abs(qGreen(p) - qGreen(q)) +
                         std::abs(qBlue(p) - qBlue(q)) >
                     12;
        }
    return double(count) / (a.width() * a.height());
}

/// Does by calls what a user does in one session.
struct WholeWay : testing::Test, TESTS::Workbench {
    void TearDown() override { EXPECT_THAT(messageBoxes.takeTitles(), IsEmpty()); }

    void startWithBareRoom() {
        workSpace.clear(true, 0);
        buildRoom({{-250, -200}, {250, -200}, {250, 120}, {150, 200}, {-250, 200}});
        ASSERT_TRUE(workSpace.getEnvironment()->setEnvironmentTheme(PAVING));
    }

    void furnish() {
        putAtWall(catalogObject(DOOR), {170, -200}, 0);
        putAtWall(catalogObject(DOUBLE_WINDOW), {-250, -30}, 85);
        const ObjectPtr sofa = putOnFloor(catalogObject(SOFA), {-60, -148});
        const ObjectPtr table = putOnFloor(catalogObject(COFFEE_TABLE), {-60, -20});
        putOnTop(catalogObject(TABLE_LAMP), table);
        putOnFloor(catalogObject(PLANT), {-212, -160});
        putAtWall(catalogObject(PICTURE), {-60, -200}, 125);
        EXPECT_TRUE(workSpace.rotateObject(table->getObjectId(), 15, 0, 0, false, true));
        EXPECT_TRUE(workSpace.scaleObject(sofa->getObjectId(), 0.9, 1, 1, false, true));
        workSpace.deselectAll();

        coat(floor(), HERRINGBONE);
        coat(innerFaceAt({0, -200}), SAGE);
        push(new COMMANDS::CreateLightCmd(SPOT, E_IT_BULB_200W));
        moveSun(38, -165); // in through the window
    }

    void coat(const SmartPtr<MODEL::Plane>& plane, unsigned int material) {
        push(new COMMANDS::ChangePlaneMaterialCmd(plane->getObjectId(),
                                                  fetchCatalogMaterial(QString::number(material))));
    }

    void moveSun(float latitude, float longitude) {
        Environment& environment = *workSpace.getEnvironment();
        auto* command = new COMMANDS::SunOptionCmd;
        command->addPreOption(E_EO_SUN_LATITUDE, environment.getSunLatitude());
        command->addPreOption(E_EO_SUN_LONGITUDE, environment.getSunLongitude());
        environment.setSunLatitude(latitude);
        environment.setSunLongitude(longitude);
        command->addPostOption(E_EO_SUN_LATITUDE, latitude);
        command->addPostOption(E_EO_SUN_LONGITUDE, longitude);
        push(command);
    }

    template<typename Command>
    void push(Command* command) {
        EXPECT_TRUE(command->isValid());
        undoManager.pushUndoCommand(std::unique_ptr<QUndoCommand>(command), 0);
    }

    void undoAll() {
        while (undoManager.canUndo())
            undoManager.undo(0);
    }
    void redoAll() {
        while (undoManager.canRedo())
            undoManager.redo(0);
    }

    void saveClearAndLoad() {
        const QString file = "Wohnzimmer.vpk";
        const ModelWriter::S_ProjectData saved = project().writeModel(file, 0, false);
        ASSERT_FALSE(saved.error) << saved.message.toStdString();
        {
            const WorkSpaceLock lock = WorkSpaceLock::take(workSpace);
            workSpace.clear(true, lock.token());
            EXPECT_FALSE(workSpace.checkRemainingObjects({}));
            const auto [isLoaded, message] = project().loadModel(file, false, lock.token(), false);
            ASSERT_TRUE(isLoaded) << message.toStdString();
        }
        ASSERT_TRUE(workSpace.setWorkingMode(WorkSpace::E_WM_OBJECTS));
    }

    /// Without ids, which a load gives out anew.
    Description describe() const {
        Description lines;
        MODEL::ModelParser found(floorplan());
        for (const SmartPtr<MODEL::Plane>& plane : found.parse().getFoundPlanes()) {
            // The tops of walls are not saved with their material: a load gives them the system's.
            const bool isTop = plane->getPlaneType() == MODEL::E_PLANE_TOPWALL;
            lines.insert(MODEL::E_PlaneTypeNames[plane->getPlaneType()] + textOfBounds(*plane) +
                         (isTop ? "" : " of " + plane->getGeometry()->getMaterial(0)->getCatalogId()));
        }
        for (const ObjectPtr& object : found.getFoundObjects())
            lines.insert(object->getCatalogName() + textOfBounds(*object) + " on " +
                         object->getParent()->getRTTI()->getName());
        for (const SmartPtr<BASE::Light>& light : floorplan()->getLights())
            lines.insert("light" + text({double(light->getLightType()), double(light->getTemperature()),
                                         light->getPosition().x(), light->getPosition().y()}));
        const Environment& outside = *workSpace.getEnvironment();
        lines.insert("outside" + text({outside.getSunLatitude(), outside.getSunLongitude(),
                                       double(outside.getEnvironmentId())}));
        return lines;
    }

    QImage picture(const QString& name) {
        lookFrom({170, 150, 120}, {-90, 100, -130});
        workSpace.setSceneState(STILL_STATE);
        return ogre.save(name);
    }
};

} // namespace

TEST_F(WholeWay, ARoomIsTheSameAfterUndoRedoAndLoading) {
    startWithBareRoom();
    const Description bare = describe();
    const QImage barePicture = picture("bare");
    furnish();
    const Description furnished = describe();
    const QImage furnishedPicture = picture("furnished");
    EXPECT_GT(difference(barePicture, furnishedPicture), 0.3);

    undoAll();
    EXPECT_THAT(describe(), testing::ContainerEq(bare));
    EXPECT_LT(difference(picture("undone"), barePicture), 0.001);
    redoAll();
    EXPECT_THAT(describe(), testing::ContainerEq(furnished));
    EXPECT_LT(difference(picture("redone"), furnishedPicture), 0.001);

    ASSERT_NO_FATAL_FAILURE(saveClearAndLoad());
    EXPECT_THAT(describe(), testing::ContainerEq(furnished));
    EXPECT_LT(difference(picture("loaded"), furnishedPicture), 0.001);
    EXPECT_EQ(project().getProjectFileName(), "Wohnzimmer");
    EXPECT_FALSE(project().isDirty(false));

    lookFrom({350, 650, 600}, {0, 50, 0});
    ogre.save("outside");
    lookFromAbove();
    ogre.save("above");
    workSpace.setWorkingMode(WorkSpace::E_WM_FLOORPLAN);
    ogre.save("plan");
}

TEST_F(WholeWay, AHundredRoundsLeaveNothingBehind) {
    const auto walk = [this] {
        startWithBareRoom();
        furnish();
        undoAll();
        redoAll();
        saveClearAndLoad();
        ogre.picture();
        workSpace.clear(true, 0);
        QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
    };
    walk();
    const TESTS::Names afterFirst = TESTS::inventory(ogre.scene);
    TESTS::Leftovers leftovers;
    for (int round = 2; round <= 100 && !HasFailure(); ++round) {
        walk();
        const TESTS::Names names = TESTS::inventory(ogre.scene);
        if (names.size() != afterFirst.size()) {
            EXPECT_THAT(names, testing::ContainerEq(afterFirst)) << round;
        }
        leftovers.count(round, ogre);
    }
    EXPECT_LT(leftovers.bytes(), 1000000);
}
