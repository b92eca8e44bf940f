#include "toolbox/EndstripHelper.h"

#include "globals/logging/logging.h"
#include "globals/settings/PresetManager.h"
#include "model/Segment.h"
#include "toolbox/FaceBox.h"
#include "toolbox/GeometryToolbox.h"
#include "toolbox/MeasurementHandler.h"
#include "toolbox/Triangulation.h"

#include <QtMath>
#include <algorithm>
#include <cmath>

namespace Brenlix::TOOLBOX {

using BASE::Rotation;
using BASE::Translation;
using BASE::Vector3;
using MODEL::BaseBoard;
using MODEL::EndStrip;
using MODEL::Plane;
using Layer = SmartPtr<BASE::MaterialLayer>;

namespace {

constexpr double CLOSE = 0.01; ///< what lies nearer than this, in centimetres, lies in one place

/// Along the wall: the length of a strip's front, and by how much its back is longer at either end.
struct Shape {
    double length;
    double startOffset;
    double endOffset;
};

struct Face {
    MODEL::E_PlaneType type;
    std::vector<Vector3> outline;
    Rotation rotation;
    Translation translation; ///< in the strip's frame
    SmartPtr<BASE::Geometry> geometry = nullptr;
};

Vector3 point(double x, double z) {
    return Vector3(static_cast<float>(x), 0, static_cast<float>(z));
}

/// The four faces of a strip. None, and a line in the log, when there is no such strip. Ends whose offset is
/// smaller than `smallestMitre` are square.
std::vector<Face> buildFaces(double height, double strength, const Shape& shape, double smallestMitre) {
    if (!(shape.length > 0 && height > 0 && strength > 0)) {
        logError("An endstrip needs a length, a height and a strength");
        return {};
    }
    const auto mitre = [smallestMitre](double offset) {
        return std::abs(offset) < smallestMitre ? 0.0 : offset;
    };
    const double start = shape.startOffset, startMitre = mitre(start);
    const double end = start + shape.length, endMitre = mitre(shape.endOffset);
    const double startWidth = std::hypot(strength, startMitre), endWidth = std::hypot(strength, endMitre);
    const auto angle = [strength](double offset) { return qRadiansToDegrees(std::atan2(offset, strength)); };

    std::vector<Face> faces = {
        {MODEL::E_PLANE_INNERENDSTRIP,
         {point(0, 0), point(shape.length, 0), point(shape.length, height), point(0, height)},
         Rotation(E_AO_XYZ, -90, 0, 0),
         {start, 0, strength}},
        {MODEL::E_PLANE_TOPENDSTRIP,
         {point(0, 0), point(start, strength), point(end, strength), point(end + shape.endOffset, 0)},
         Rotation(E_AO_XYZ, 0, 0, 0),
         {0, height, 0}},
        {MODEL::E_PLANE_CAPFRONTENDSTRIP,
         {point(0, 0), point(0, height), point(startWidth, height), point(startWidth, 0)},
         Rotation(E_AO_XYZ, -90, 90 + angle(startMitre), 0),
         {start, 0, strength}},
        {MODEL::E_PLANE_CAPBACKENDSTRIP,
         {point(0, 0), point(endWidth, 0), point(endWidth, height), point(0, height)},
         Rotation(E_AO_XYZ, -90, 90 - angle(endMitre), 0),
         {end, 0, strength}},
    };
    for (Face& face : faces) {
        face.geometry = new BASE::Geometry;
        if (!Triangulation::getInstance()->triangulateWithoutHoles(face.geometry, face.outline, face.type,
                                                                   &face.translation, &face.rotation, true))
            return {};
    }
    return faces;
}

void place(Plane& plane, const Face& face) {
    plane.setRotation(face.rotation);
    plane.setTranslation(face.translation);
    plane.setArea(MeasurementHandler::getInstance()->getPlaneArea(&plane));
}

void addFace(const SmartPtr<EndStrip>& strip, const Face& face, const Layer& layer) {
    const SmartPtr<Plane> plane = new Plane(strip, face.type);
    plane->setGeometry(face.geometry);
    place(*plane, face);
    strip->addPlane(plane);
    if (layer) face.geometry->addMaterialLayer(layer->createCopy());
}

/// Keeps the plane's geometry with what it wears, and gives it the mesh of the new face.
void changeFace(Plane& plane, const Face& face) {
    if (const SmartPtr<BASE::Geometry> geometry = plane.getGeometry()) {
        geometry->getVertexDataRef().setVertices(face.geometry->getVertexDataRef().getVertices());
        geometry->getTriangleDataRef().setTriangles(face.geometry->getTriangleDataRef().getTriangles());
    } else {
        plane.setGeometry(face.geometry);
    }
    place(plane, face);
}

void updateTextureCoordinates(const EndStrip& strip) {
    for (const SmartPtr<Plane>& plane : strip.getPlanes()) {
        const SmartPtr<BASE::Geometry> geometry = plane->getGeometry();
        if (geometry && geometry->getNumMaterialLayer() == 1 && geometry->layerExists(0))
            GeometryToolbox::getInstance()->updateGeometryMaterialTexcoords(geometry,
                                                                            geometry->getMaterial(0));
    }
}

/// The first face of a kind, or null when there is none with a surface.
SmartPtr<Plane> faceOf(const MODEL::RoomStructure& structure, MODEL::E_PlaneType type) {
    const std::vector<SmartPtr<Plane>> faces = structure.getPlanesByType(type);
    const bool hasSurface = !faces.empty() && faces.front()->getGeometry() &&
                            faces.front()->getGeometry()->getVertexDataRef().getNumVertices() >= 4;
    return hasSurface ? faces.front() : nullptr;
}

/// Nothing for a strip without front or top.
std::optional<Shape> shapeOf(const EndStrip& strip) {
    const SmartPtr<Plane> front = faceOf(strip, MODEL::E_PLANE_INNERENDSTRIP);
    const SmartPtr<Plane> top = faceOf(strip, MODEL::E_PLANE_TOPENDSTRIP);
    if (!front || !top) return {};
    // A mesh begins with the corners of its outline.
    const BASE::VertexDataRef corners = top->getGeometry()->getVertexDataRef();
    const auto x = [&corners](unsigned int corner) { return corners.getVertexRef(corner).getPoint().x(); };
    return Shape{front->getGeometry()->getMax().x() - front->getGeometry()->getMin().x(), x(1) - x(0),
                 x(3) - x(2)};
}

/// Of a strip along the wall's whole inner side, which continues the cuts of the wall's ends. Not numbers for
/// a wall without outline.
Shape shapeAlong(MODEL::Wall& wall, double strength) {
    if (wall.getSegments().empty()) return {NAN, NAN, NAN};
    const BASE::Matrix4x4 toWall = wall.getWorldMatrix().inverted();
    const auto x = [&toWall](const SmartPtr<MODEL::Segment>& segment, BASE::E_EdgeType side, bool atEnd) {
        const SmartPtr<BASE::Edge> edge = segment->getEdgeByType(side);
        const SmartPtr<BASE::EdgeConnectionVertex> corner = !edge   ? nullptr
                                                            : atEnd ? edge->getEndVertex()
                                                                    : edge->getStartVertex();
        return corner ? (toWall * corner->getCoordinates()).x() : NAN;
    };
    const SmartPtr<MODEL::Segment> first = wall.getSegments().front(), last = wall.getSegments().back();
    // The edges on the right run backwards.
    const float start = x(first, BASE::E_EDGE_RIGHT, true), end = x(last, BASE::E_EDGE_RIGHT, false);
    const float outerStart = x(first, BASE::E_EDGE_LEFT, false), outerEnd = x(last, BASE::E_EDGE_LEFT, true);
    const double scale = strength / (wall.getLeftThickness() + wall.getRightThickness());
    const double startOffset = scale * (start - outerStart), endOffset = scale * (outerEnd - end);
    return {end - start - startOffset - endOffset, startOffset, endOffset};
}

/// The foot of the face's start, in the face's own frame: z grows downwards.
Translation startOf(Plane& innerFace) {
    const Vector3 min = innerFace.getGeometry()->getMin();
    return Translation(min.x(), min.y(), innerFace.getGeometry()->getMax().z());
}

MODEL::Wall* wallOf(const Plane* face) {
    return face ? dynamic_cast<MODEL::Wall*>(face->getParent()) : nullptr;
}

} // namespace

EndstripHelper::EndstripHelper()
    : m_strength(PresetManager::getPreset(E_PV_ENDSTRIP_STRENGTH).toDouble()),
      m_height(PresetManager::getPreset(E_PV_ENDSTRIP_HEIGHT).toDouble()) {}

EndstripHelper* EndstripHelper::getInstance() {
    static auto* const instance = new EndstripHelper;
    return instance;
}

bool EndstripHelper::createEndstrip(SmartPtr<EndStrip> strip, double height, double strength, double length,
                                    double startOffset, double endOffset, Layer firstLayer,
                                    Layer secondLayer) {
    if (!strip) return false;
    const std::vector<Face> faces = buildFaces(height, strength, {length, startOffset, endOffset}, CLOSE);
    if (faces.empty()) return false;
    strip->setHeight(height);
    strip->setStrength(strength);
    for (const Face& face : faces)
        addFace(strip, face, face.type == MODEL::E_PLANE_INNERENDSTRIP ? firstLayer : secondLayer);
    updateTextureCoordinates(*strip);
    return true;
}

SmartPtr<BaseBoard> EndstripHelper::createAndAddEndstrip(SmartPtr<MODEL::Wall> wall, double height,
                                                         double strength, Layer layer) {
    if (!wall) {
        logWarning("Wall to create breakthrough for is null!");
        return nullptr;
    }
    if (wall->getPlanesByType(MODEL::E_PLANE_INNERWALL).size() != 1) {
        logWarning("More ore less than one inner planes");
        return nullptr;
    }
    const SmartPtr<Plane> face = faceOf(*wall, MODEL::E_PLANE_INNERWALL);
    if (!face) return nullptr;

    const Shape shape = shapeAlong(*wall, strength);
    const SmartPtr<BaseBoard> board = new BaseBoard;
    if (!createEndstrip(board, height, strength, shape.length, shape.startOffset, shape.endOffset, layer,
                        layer))
        return nullptr;
    board->setParent(face.get());
    board->setTranslation(startOf(*face));
    board->setRotation(Rotation(E_AO_YXY, 0, -90, 0)); // upright again: the face's node lies on its back
    face->addEndStrip(board);
    return board;
}

bool EndstripHelper::changeEndstripLength(SmartPtr<EndStrip> strip, double length, double startOffset,
                                          double endOffset) {
    const SmartPtr<Plane> top = faceOf(*strip, MODEL::E_PLANE_TOPENDSTRIP);
    if (strip->getPlanesByType(MODEL::E_PLANE_INNERENDSTRIP).size() != 1)
        logWarning("There is more ore less than one inner endstrip plane");
    if (strip->getPlanesByType(MODEL::E_PLANE_TOPENDSTRIP).size() != 1)
        logWarning("There is more ore less than one top endstrip plane");
    if (!top || !faceOf(*strip, MODEL::E_PLANE_INNERENDSTRIP)) return false;
    const Layer layer = top->getGeometry()->getMaterialLayer(0);
    if (!layer) logWarning("No endstrip top material");

    const std::vector<Face> faces =
        buildFaces(strip->getHeight(), strip->getStrength(), {length, startOffset, endOffset}, 0.0);
    for (const Face& face : faces) {
        const std::vector<SmartPtr<Plane>> planes = strip->getPlanesByType(face.type);
        if (planes.empty())
            addFace(strip, face, layer); // strips of old projects may lack an end
        else
            changeFace(*planes.front(), face);
    }
    updateTextureCoordinates(*strip);
    return !faces.empty();
}

bool EndstripHelper::getBreakthroughEndStripIntersectPoints(SmartPtr<MODEL::Breakthrough> breakthrough,
                                                            SmartPtr<EndStrip> strip,
                                                            std::vector<Vector3>& points) {
    if (!breakthrough || !strip || !wallOf(strip->getParent())) return false;
    const SmartPtr<Plane> front = faceOf(*strip, MODEL::E_PLANE_INNERENDSTRIP);
    if (!front || strip->getPlanesByType(MODEL::E_PLANE_INNERENDSTRIP).size() != 1) return false;
    const std::optional<BASE::BoundingBox2> hole = boxOnFace(*breakthrough, *strip->getParent());
    if (!hole) return false;

    const BASE::BoundingBox2 box = boxOnFace(*strip, *front);
    const auto [stripTop, stripFoot] = std::minmax({box.getMinimum().y(), box.getMaximum().y()});
    const auto [holeTop, holeFoot] = std::minmax({hole->getMinimum().y(), hole->getMaximum().y()});
    if (holeFoot < stripTop + CLOSE || holeTop > stripFoot - CLOSE) return false;
    const auto [left, right] = std::minmax({hole->getMinimum().x(), hole->getMaximum().x()});
    points.emplace_back(left, 0.0f, stripFoot);
    points.emplace_back(right, 0.0f, stripFoot);
    return true;
}

bool EndstripHelper::divideEndStrip(SmartPtr<EndStrip> strip, SmartPtr<EndStrip> secondStrip,
                                    std::vector<Vector3> points, bool& coversStart, bool& coversEnd) {
    if (!strip || !secondStrip || points.size() != 2 || !wallOf(strip->getParent())) return false;
    const std::optional<Shape> shape = shapeOf(*strip);
    if (!shape) return false;
    const SmartPtr<Plane> front = faceOf(*strip, MODEL::E_PLANE_INNERENDSTRIP);
    const double start = boxOnFace(*strip, *front).getMinimum().x(), end = start + shape->length;
    const double left = points[0].x(), right = points[1].x();

    // Round an outer corner the back ends before the front does, and nothing can hang on the wall behind it.
    coversStart = left < start + std::max(0.0, -shape->startOffset) + CLOSE;
    coversEnd = right > end - std::max(0.0, -shape->endOffset) - CLOSE;
    if (coversStart && coversEnd) return false;

    const Shape before{left - start, shape->startOffset, 0}, behind{end - right, 0, shape->endOffset};
    const Translation placeBehind(right, strip->getTranslation().yTrans(), strip->getTranslation().zTrans());
    if (coversStart) {
        if (!changeEndstripLength(strip, behind.length, 0, behind.endOffset)) return false;
        strip->setTranslation(placeBehind);
        return true;
    }
    if (!coversEnd) {
        // First, so that the strip is still whole when this fails.
        const SmartPtr<Plane> top = faceOf(*strip, MODEL::E_PLANE_TOPENDSTRIP);
        if (!createEndstrip(secondStrip, strip->getHeight(), strip->getStrength(), behind.length, 0,
                            behind.endOffset, front->getGeometry()->getMaterialLayer(0),
                            top->getGeometry()->getMaterialLayer(0)))
            return false;
        secondStrip->setTranslation(placeBehind);
        secondStrip->setRotation(strip->getRotation());
        secondStrip->setVisibility(strip->getVisibility());
    }
    return changeEndstripLength(strip, before.length, before.startOffset, 0);
}

SmartPtr<BaseBoard> EndstripHelper::uniteEndStrips(SmartPtr<MODEL::Breakthrough> breakthrough,
                                                   Plane::S_BaseBoardSplit split,
                                                   SmartPtr<MODEL::Ground> ground) {
    MODEL::Wall* const wall = breakthrough ? wallOf(breakthrough->getFrontPlane().get()) : nullptr;
    if (!wall) {
        logError("Parent of plane is not a wall");
        return nullptr;
    }
    const SmartPtr<BaseBoard> board = split.left ? split.left : split.right;
    if (!board) {
        if (!ground) return nullptr;
        const SmartPtr<BASE::Geometry> floor =
            ground->getPlanes().empty() ? nullptr : ground->getPlanes().front()->getGeometry();
        const auto& others = ground->getEndStrips();
        return createAndAddEndstrip(wall, others.empty() ? m_height : others.front()->getHeight(),
                                    others.empty() ? m_strength : others.front()->getStrength(),
                                    floor ? floor->getMaterialLayer(0) : nullptr);
    }
    for (const SmartPtr<BaseBoard>& piece : {split.left, split.right}) {
        if (piece && piece->getPlanesByType(MODEL::E_PLANE_INNERENDSTRIP).size() != 1) {
            logError("One endstrip to unite has no inner plane");
            return nullptr;
        }
    }

    const SmartPtr<Plane> face = faceOf(*wall, MODEL::E_PLANE_INNERWALL);
    const std::optional<BASE::BoundingBox2> hole =
        face ? boxOnFace(*breakthrough, *face) : std::optional<BASE::BoundingBox2>();
    if (!hole) return nullptr;
    const auto [left, right] = std::minmax({hole->getMinimum().x(), hole->getMaximum().x()});

    // Where there is no piece, the board will reach to the end of the wall.
    const auto [length, startOffset, endOffset] = shapeAlong(*wall, board->getStrength());
    const double faceStart = face->getGeometry()->getMin().x(), faceEnd = face->getGeometry()->getMax().x();
    const std::optional<Shape> before =
        split.left ? shapeOf(*split.left) : Shape{left - faceStart - startOffset, startOffset, 0};
    const std::optional<Shape> behind =
        split.right ? shapeOf(*split.right) : Shape{faceEnd - right - endOffset, 0, endOffset};
    if (!before || !behind ||
        !changeEndstripLength(board, before->length + (right - left) + behind->length, before->startOffset,
                              behind->endOffset))
        return nullptr;
    if (!split.left) board->setTranslation(startOf(*face));
    return board;
}

} // namespace Brenlix::TOOLBOX
