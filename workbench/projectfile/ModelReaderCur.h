#pragma once

#include "base/math/BoundingBox3.h"
#include "base/math/Edge.h"
#include "base/scene/Light.h"
#include "model/ActionPoint.h"
#include "model/BaseBoard.h"
#include "model/Breakthrough.h"
#include "model/CoverStrip.h"
#include "model/Plane.h"
#include "navigation/AdjustmentSettings.h"
#include "workbench/projectfile/MaterialFiles.h"
#include "workbench/projectfile/ModelReaderBase.h"
#include "workbench/projectfile/schemas.h"

#include <QMap>
#include <functional>
#include <map>

namespace Brenlix::MODEL {
class Ceiling;
class Door;
class Floor;
class Ground;
class Level;
class Polygon;
class PolygonPoint;
class RoomPart;
class Segment;
class TopBottomStructure;
class Wall;
class WallPoint;
class Window;
} // namespace Brenlix::MODEL

namespace Brenlix::WORKBENCH {

/// Reads projects of the current format, which FORMAT.md describes. The readers of older formats derive from
/// it, change its vocabulary and override the elements and steps that differ.
///
/// An element reader answers null, after a line in the log, when it can't read its element; for a name that
/// was read before it answers that object. It is the caller who lists the result with its owner. Where a
/// parent or a plane is null, the element has to name it.
class ModelReaderCur : public ModelReaderBase {
public:
    using Parent = SmartPtr<BASE::BaseObject>;

    /// An entry of a plane's split map; the opening is null when there is none.
    template<typename Split>
    using SplitEntry = std::pair<SmartPtr<MODEL::Breakthrough>, Split>;

    explicit ModelReaderCur(const ModelReaderBase& headerReader);
    ~ModelReaderCur() override;

    bool validate() override;
    bool readFloorplan(const QDomElement& element) override;

    // ModelReaderCur_Scene.cpp
    bool readEnvironment(const QDomElement& element) override;
    bool readCameraAdjustment(const QDomElement& element) override;
    virtual SmartPtr<BASE::Light> readLight(const QDomElement& element);

    // ModelReaderCur.cpp
    SmartPtr<MODEL::Level> readLevel(const QDomElement& element);
    SmartPtr<MODEL::Room> readRoom(const QDomElement& element);
    SmartPtr<MODEL::Floor> readFloor(const QDomElement& element);
    SmartPtr<MODEL::RoomPart> readRoomPart(const QDomElement& element);
    SmartPtr<MODEL::Ground> readGround(const QDomElement& element);
    SmartPtr<MODEL::Ceiling> readCeiling(const QDomElement& element);
    bool readTopBottomStructure(const QDomElement& element,
                                const SmartPtr<MODEL::TopBottomStructure>& structure);

    // ModelReaderCur_Walls.cpp
    SmartPtr<MODEL::WallPoint> readWallPoint(const QDomElement& element);
    SmartPtr<MODEL::Wall> readWall(const QDomElement& element);
    static SmartPtr<BASE::BoundingBox3> readBoundingBox3(const QDomElement& element);
    SmartPtr<MODEL::Segment> readSegment(const QDomElement& element);
    SmartPtr<BASE::Edge> readEdge(const QDomElement& element);
    SmartPtr<BASE::EdgeConnectionVertex> readEdgeConnectionVertex(const QDomElement& element);
    /// Takes those from the wall's list that no door or window has cut: they would make every new cut fail.
    static void removeStrayOpenings(MODEL::Wall& wall);

    // ModelReaderCur_Planes.cpp
    bool readRoomStructure(const QDomElement& element, const SmartPtr<MODEL::RoomStructure>& structure);
    SmartPtr<MODEL::Plane> readPlane(const QDomElement& element, Parent parent);
    SmartPtr<MODEL::TextureArea> readTextureArea(const QDomElement& element, Parent parent);
    SmartPtr<MODEL::ExtrusionObject> readExtrusionObject(const QDomElement& element,
                                                         SmartPtr<MODEL::Plane> plane = nullptr);

    // ModelReaderCur_Strips.cpp
    SmartPtr<MODEL::BaseBoard> readBaseBoard(const QDomElement& element, const SmartPtr<MODEL::Plane>& plane);
    SmartPtr<MODEL::CoverStrip> readCoverStrip(const QDomElement& element,
                                               const SmartPtr<MODEL::Plane>& plane);
    /// Fills `strip`, or a new one for null.
    SmartPtr<MODEL::EndStrip> readEndStrip(const QDomElement& element, SmartPtr<MODEL::Plane> plane,
                                           SmartPtr<MODEL::EndStrip> strip);
    SplitEntry<MODEL::Plane::S_BaseBoardSplit> readBaseBoardSplit(const QDomElement& element);
    virtual SplitEntry<MODEL::Plane::S_CoverStripSplit> readCoverStripSplit(const QDomElement& element);

    // ModelReaderCur_Points.cpp
    SmartPtr<MODEL::ActionPoint> readActionPoint(const QDomElement& element);
    SmartPtr<MODEL::Polygon> readPolygon(const QDomElement& element);
    SmartPtr<MODEL::PolygonPoint> readPolygonPoint(const QDomElement& element);

    // ModelReaderCur_Objects.cpp
    /// Fills `object`, or a new one for null. Without `loadNow`, its model waits for `loadObjects`.
    SmartPtr<MODEL::Object> readObject(const QDomElement& element, Parent parent,
                                       SmartPtr<MODEL::Object> object, bool loadNow);
    SmartPtr<MODEL::BreakthroughObject> readBreakthroughObject(const QDomElement& element, Parent parent,
                                                               SmartPtr<MODEL::BreakthroughObject> object);
    SmartPtr<MODEL::Window> readWindow(const QDomElement& element, const Parent& parent = nullptr);
    SmartPtr<MODEL::Door> readDoor(const QDomElement& element, const Parent& parent = nullptr);
    virtual SmartPtr<MODEL::Breakthrough> readBreakthrough(const QDomElement& element);

    // ModelReaderCur_Geometry.cpp
    SmartPtr<BASE::Geometry> readGeometry(const QDomElement& element);
    SmartPtr<BASE::MaterialLayer> readMaterialLayer(const QDomElement& element);
    /// Fills or replaces `material`; null only for a null element.
    void readMaterial(const QDomElement& element, SmartPtr<BASE::Material>& material);
    virtual SmartPtr<BASE::Texture> readTexture(const QDomElement& element); ///< its file name in lower case

protected:
    /// The words in which the versions of the format differ.
    struct Vocabulary {
        QString schema = PROJECT_SCHEMA;
        QString floorplan = "floorplan"; ///< in messages, like the next
        QString openingInMessages = "Breakthrough";
        QString opening = "Breakthrough"; ///< a tag; with an "s" that of its list, like the next
        QString openingObject = "BreakthroughObject";
        QString splitOpening = "breakthrough-name";
        QString lightVisibility = "Visibility";
        std::string knownFloor = "Found existing floor."; ///< a message
        QMap<QString, MODEL::E_PlaneType> planeTypes;
    };

    // Steps that older versions take differently.

    virtual void readLevelHeight(const QDomElement& element, MODEL::Level& level);
    /// Called once the wall's structure is read; false fails the wall.
    virtual bool finishWall(const QDomElement& element, const SmartPtr<MODEL::Wall>& wall);
    virtual std::vector<SmartPtr<MODEL::EndStrip>> getGroundStrips(const MODEL::Room& room);
    virtual void readStructureObjects(const QDomElement& element,
                                      const SmartPtr<MODEL::RoomStructure>& structure);
    /// Its objects, strips and splits.
    virtual void readPlaneContent(const QDomElement& element, const SmartPtr<MODEL::Plane>& plane);
    /// For a door, a window or their like that came without a parent; `notFound` is the error to log.
    virtual Parent findOpeningObjectParent(const QDomElement& element, const char* notFound);
    virtual bool readMesh(const QDomElement& element, BASE::Geometry& geometry);
    virtual void readInlineMaterial(const QDomElement& element, const SmartPtr<BASE::Material>& material);
    /// What only some versions store of a camera: lock, field of view and the size of the plan view.
    virtual void readCameraOptions(const QDomElement& element, NAVIGATION::AdjustmentSettings& settings);
    virtual void readAmbientAttenuation(const QDomElement& element);

    // Their parts.

    /// A door, a window or a plain one, by the element's tag; null for other tags.
    SmartPtr<MODEL::BreakthroughObject> readOpeningObject(const QDomElement& element, const Parent& parent);
    /// Reads the "Node" child, if there is one. `owner` is what the error calls the element.
    static bool readNodeOf(const QDomElement& element, BASE::Node& node, const QString& owner);
    static void readDescriptions(const QDomElement& element, MODEL::DescriptionIds& ids);
    /// What the attribute names; null, with an error in the log, when it or that is missing.
    Parent findParentOf(const QDomElement& element, const QString& attribute, const char* notFound) const;
    SmartPtr<MODEL::Plane> findPlane(const QDomElement& element, const QString& attribute) const;
    /// Leaves out, with an error in the log, the triangles that name a vertex which the geometry lacks.
    static void setTriangles(BASE::Geometry& geometry, std::vector<BASE::Triangle> triangles);

    /// Whether what a reader answered is to be listed. What was read before has its owner and gets no second,
    /// and what could not be read counts as left out.
    bool needsOwner(const BASE::Node* node) {
        if (!node) ++m_numLeftOut;
        return node && !node->getParentNode();
    }

    template<typename Split, typename Strip>
    SplitEntry<Split> readSplit(const QDomElement& element, const QString& stripWord) const {
        const SmartPtr<MODEL::Breakthrough> opening = findSplitOpening(element);
        if (!opening) return {};
        return {opening, Split{findReference<Strip>(element.attribute("left-" + stripWord + "-name")),
                               findReference<Strip>(element.attribute("right-" + stripWord + "-name"))}};
    }

    Vocabulary m_vocabulary;

private:
    struct PendingSplits {
        SmartPtr<MODEL::Plane> plane;
        Elements baseBoardSplits;
        Elements coverStripSplits;
    };
    struct EdgeVertex {
        SmartPtr<BASE::EdgeConnectionVertex> vertex;
        std::vector<unsigned int> neighbourIds; ///< until it is connected
    };

    /// What the floor plan wears is downloaded before it is read: events run meanwhile, which would find it
    /// half built. False when the user aborts.
    bool fetchMaterials(const QDomElement& element);
    void readLights(const QDomElement& element);
    void readLevels(const QDomElement& element);
    bool readWalls(const QDomElement& element);
    void readOutline(const QDomElement& element, MODEL::Wall& wall);
    void connectOutline(const MODEL::Wall& wall);
    bool readRooms(const QDomElement& element);
    void resolveLateReferences();
    bool readGeometryOf(const QDomElement& element, BASE::Node& node); ///< false for an unreadable one
    SmartPtr<MODEL::Level> findLevel(const QString& name) const;
    void resolveSplits(const std::vector<PendingSplits>& pending);
    SmartPtr<MODEL::Breakthrough> findSplitOpening(const QDomElement& element) const;
    /// One that `owner` lists, of any of the four kinds.
    SmartPtr<MODEL::Object> readNestedObject(const QDomElement& element,
                                             const SmartPtr<MODEL::Object>& owner);
    SmartPtr<BASE::Geometry> copyGeometry(const SmartPtr<BASE::Geometry>& geometry);

    template<typename Owner>
    void readActionPoints(const QDomElement& element, Owner& owner) {
        for (const QDomElement& point : listedElements(element, "ActionPoints", "ActionPoint"))
            owner.addActionPoint(readActionPoint(point));
    }
    template<typename Point, typename Fill>
    SmartPtr<Point> readPoint(const QDomElement& element, Fill fill);
    template<typename Strip>
    SmartPtr<Strip> readStrip(const QDomElement& element, const SmartPtr<MODEL::Plane>& plane,
                              const std::string& kind);
    template<typename Kind>
    SmartPtr<Kind> readDoorOrWindow(const QDomElement& element, Parent parent, const std::string& kind);

    /// Splits name openings, which follow the planes; each structure resolves those of its own planes.
    std::vector<PendingSplits> m_pendingSplits;
    /// References that may point forward wait for the end of the floor plan.
    std::vector<std::function<void()>> m_lateReferences;

    std::map<unsigned int, SmartPtr<BASE::Edge>> m_edges; ///< by id, like the next
    std::map<unsigned int, EdgeVertex> m_edgeVertices;
    MaterialFiles m_materialFiles;
    size_t m_copied = 0; ///< the weight of all geometries that were copied
};

} // namespace Brenlix::WORKBENCH
