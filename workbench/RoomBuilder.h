#pragma once

#include "globals/SmartPtr.h"
#include "globals/settings/PresetManager.h"
#include "toolbox/FloorHandler.h"

#include <QCoreApplication>
#include <set>
#include <string>
#include <vector>

namespace Brenlix::BASE {
class Material;
} // namespace Brenlix::BASE
namespace Brenlix::MODEL {
class Floorplan;
class Plane;
} // namespace Brenlix::MODEL
namespace Brenlix::WIDGETS {
class Widget;
}

namespace Brenlix::WORKBENCH {

/// Turns the closed ring of walls of a floor plan into a room in the scene: solid walls, ground, ceiling and
/// skirting boards in their standard materials, known to collision and measurement. It lives for one job.
class RoomBuilder {
    Q_DECLARE_TR_FUNCTIONS(RoomBuilder)

public:
    /// Centimetres. The walls are built with their own thicknesses, which the caller has set to these.
    RoomBuilder(double leftThickness, double rightThickness, double baseBoardHeight,
                double baseBoardThickness);
    ~RoomBuilder();
    RoomBuilder(const RoomBuilder&) = delete;
    RoomBuilder& operator=(const RoomBuilder&) = delete;

    /// Takes the lock of the active workspace, and fails when it is held. A second call puts the room of the
    /// first back into the plan.
    bool buildRoom(SmartPtr<MODEL::Floorplan> floorplan);

protected:
    using Planes = std::vector<SmartPtr<MODEL::Plane>>; ///< each once

    bool createRoom();
    void prepareLevels();
    SmartPtr<MODEL::Floor> prepareFloor();
    SmartPtr<MODEL::Room> buildSolids();
    void addBaseBoards();
    static Planes getRoomPlanes(const MODEL::Floorplan& floorplan);
    static void assignVisiblityToPlanes(const Planes& planes);
    static void addToMeasurement(const Planes& planes);
    void addToCollision();
    static void removeFromCollision();
    void cleanUpOcc() { m_floorHandler.clear(); }

    /// Every plane gets a copy of its own, so that it can be changed alone.
    static void assignStdMaterialsToPlanes(const Planes& planes);

    /// The catalog's material that the preset names, which may have to be downloaded; else the system's.
    static SmartPtr<BASE::Material> getPresetMaterial(E_PresetValue preset, const std::string& systemName);
    static SmartPtr<BASE::Material> getSystemMaterial(const std::string& name); ///< a blank one if need be
    static SmartPtr<BASE::Material> getStandartFloorMaterial();
    static SmartPtr<BASE::Material> getStandartWallMaterial();
    static SmartPtr<BASE::Material> getStandartOuterWallMaterial();
    static SmartPtr<BASE::Material> getStandartCeilingMaterial();
    static SmartPtr<BASE::Material> getStandartTopWallMaterial();

    // Putting a room back.
    void emptyFloorplan();
    bool restoreRoom();
    static void removeWidgets(); ///< those of walls and wall points
    static void restoreWidgets(bool) { removeWidgets(); }
    void updateWidgets();

private:
    // For the active step of the progress display, if there is one.
    static void describeStep(const QString& description);
    static void countStep(const QString& pattern, size_t index, size_t count); ///< "Wand %1/%2"

    SmartPtr<MODEL::Floorplan> m_floorplan;
    SmartPtr<MODEL::Room> m_room;
    std::vector<SmartPtr<MODEL::WallPoint>> m_wallPoints; ///< those from which the room was built
    std::set<SmartPtr<WIDGETS::Widget>, Compare<WIDGETS::Widget>> m_widgetsToUpdate;
    TOOLBOX::FloorHandler m_floorHandler;
    double m_baseBoardHeight;
    double m_baseBoardThickness;
};

} // namespace Brenlix::WORKBENCH
