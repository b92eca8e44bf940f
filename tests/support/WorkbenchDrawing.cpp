#include "tests/support/WorkbenchDrawing.h"

#include "widgets/AreaOverlayWidget.h"
#include "widgets/RoomWidget.h"
#include "workbench/floorconstruct/ConstructionSpace.h"
#include "workbench/floorconstruct/FloorConstruct.h"
#include "workbench/floorconstruct/panel/GuiStateDelegate.h"
#include "workbench/scene/OverlayWidgetManager.h"
#include "workbench/scene/WidgetManager.h"
#include "wrapper/labels/LabelElements.h"

#include <OgreOverlayContainer.h>
#include <sstream>

namespace Brenlix::TESTS {

using namespace FLOORCONSTRUCT;
using namespace WIDGETS;
using namespace WORKBENCH;
using BASE::Vector2;
using BASE::Vector3;

namespace {

std::string text(const Vector2& position) {
    return " (" + std::to_string(std::lround(position.x() * 10)) + "," +
           std::to_string(std::lround(position.y() * 10)) + ")";
}

std::string text(const Vector3& position) {
    return text(Vector2(position.x(), position.z()));
}

std::string text(const SceneTextWidget& label) {
    if (!label.isVisible()) return " no label";
    return " '" + label.getText() + "' state " + std::to_string(label.getState()) + text(label.getPosition());
}

std::string text(QuadWidget& widget) {
    std::string result = " state " + std::to_string(widget.getState());
    if (!widget.getVisibility()) return result + " hidden";
    for (const Vector2& corner : WorkbenchDrawing::outlineOf(widget))
        result += text(corner);
    return result;
}

QString text(const QVariant& value) {
    if (value.type() != QVariant::Vector2D) return QString::number(value.toDouble());
    return QString("(%1,%2)").arg(value.value<QVector2D>().x()).arg(value.value<QVector2D>().y());
}

} // namespace

WorkbenchDrawing::WorkbenchDrawing(OgreScene& ogreScene) : m_ogre(ogreScene) {
    QObject::connect(ConstructionSpace::getInstance()->getGuiStateDelegate(),
                     &GuiStateDelegate::floorconstructSetOption, &m_panel,
                     [this](int option, const QString&, const QVariant& value) {
                         m_panelOptions << QString::number(option) + '=' + text(value);
                     });
}

float WorkbenchDrawing::shownArea() const {
    const SmartPtr<AreaOverlayWidget> label = OverlayWidgetManager::getInstance()->getAreaLabel();
    return label->getShowArea() ? label->getArea() : -1.0f;
}

std::vector<Vector2> WorkbenchDrawing::outlineOf(QuadWidget& widget) {
    std::vector<Vector2> corners;
    for (int i = 1; i <= 4; ++i) {
        const Vector2 corner = widget.getShape().getVertex(BASE::E_BoundingBox2VertexType(i));
        const Vector3 placed = widget.getNodeMatrix() * Vector3(corner.x(), 0, corner.y());
        corners.emplace_back(placed.x(), placed.z());
    }
    return corners;
}

std::string WorkbenchDrawing::describe() const {
    const FloorConstruct& plan = *ConstructionSpace::getInstance()->getFloorConstruct();
    std::ostringstream out;
    out << "sketch " << plan.isSketch() << " valid " << plan.isValid() << " dirty " << plan.isDirty()
        << " selected " << plan.isSelected() << " area " << shownArea() << "\nwalls "
        << plan.getWallThickness() << " by " << plan.getRoomHeight() << " boards "
        << plan.getBaseBoardThickness() << " by " << plan.getBaseBoardHeight() << " on "
        << plan.getBaseBoardsEnabled() << " tops " << plan.getTopPlanesEnabled() << "\nguides "
        << WidgetManager::getInstance()->getNumWidgets() << " labels "
        << OverlayWidgetManager::getInstance()->getNumOverlayWidgets();
    if (const SmartPtr<RoomWidget> floor = plan.getRoomWidget()) {
        out << "\nfloor state " << floor->getState();
        if (floor->getGeometry()->getVertexDataRef().getNumVertices() > 0)
            out << text(floor->getGeometry()->getMin()) << text(floor->getGeometry()->getMax());
    }
    for (const SmartPtr<ConstructPoint>& corner : plan.getConstructPoints())
        out << "\ncorner" << text(corner->getConstructionPoint()) << text(corner->getWallPoint()->getPos())
            << " selected " << corner->isSelected() << " reference " << corner->isReference() << " marker "
            << corner->getWallPointWidget()->getState()
            << text(corner->getWallPointWidget()->getTranslation().toVector3())
            << text(*corner->getAngleOverlay());
    for (const SmartPtr<ConstructEdge>& wall : plan.getConstructEdges())
        out << "\nedge selected " << wall->isSelected() << " reference " << wall->getReference()
            << text(*wall->getLengthOverlay()) << "\n line" << text(*wall->getWallLineWidget()) << "\n wall"
            << text(*wall->getWallWidget()) << "\n board" << text(*wall->getBaseBoardWidget());
    return out.str();
}

std::string WorkbenchDrawing::describeScene() const {
    QStringList things;
    const auto text = [](const Ogre::Vector3& v) {
        return QString(" %1,%2").arg(qRound(v.x * 8)).arg(qRound(v.z * 8));
    };
    for (const auto& [name, object] : m_ogre.scene.getMovableObjects("Entity")) {
        auto* entity = static_cast<Ogre::Entity*>(object);
        if (!entity->isInScene() || !entity->getVisible()) continue;
        const Ogre::AxisAlignedBox box = entity->getWorldBoundingBox(true);
        const Ogre::Pass* pass = entity->getSubEntity(0)->getTechnique()->getPass(0);
        things << QString::number(pass->getDiffuse().getAsRGBA(), 16) + text(box.getMinimum()) +
                      text(box.getMaximum());
    }
    for (const auto& label : OverlayWidgetManager::getInstance()->getAllOverlayWidgets()) {
        Ogre::OverlayContainer* panel = WRAPPER::findPanel(label->getObjectId());
        if (panel && panel->isVisible())
            things << QString::fromStdString(panel->getChild(WRAPPER::contentName(*label))->getCaption());
    }
    things.sort();
    return '\n' + things.join('\n').toStdString();
}

} // namespace Brenlix::TESTS
