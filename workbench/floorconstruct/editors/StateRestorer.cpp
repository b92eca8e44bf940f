#include "workbench/floorconstruct/editors/StateRestorer.h"
#include "wrapper/mapping/UpdateMapping.h"

namespace Brenlix::FLOORCONSTRUCT {

using namespace WIDGETS;
using WRAPPER::UpdateMapping;

namespace {

using Snapshot = std::function<void()>;

/// Of the corner alone, without what shows it.
Snapshot createRestoreState(const SmartPtr<ConstructPoint>& point) {
    return [point, position = point->getConstructionPoint(), centre = point->getWallPoint()->getPos()] {
        point->setConstructionPoint(position);
        point->getWallPoint()->setPos(centre);
    };
}

/// Its size is the zoom's, and may have changed meanwhile.
Snapshot createRestoreState(const SmartPtr<WallPointWidget>& marker) {
    return [marker, translation = marker->getTranslation(), visible = marker->getVisibility()] {
        marker->setTranslation(translation);
        marker->setVisibility(visible);
        UpdateMapping::getInstance()->updateWidget(marker, false);
    };
}

Snapshot createRestoreState(const SmartPtr<QuadWidget>& quad) {
    return [quad, translation = quad->getTranslation(), scaling = quad->getScaling(),
            rotation = quad->getRotation(), shape = quad->getShape(), visible = quad->getVisibility()] {
        quad->setOperationStatus(translation, scaling, rotation);
        quad->setShape(shape);
        quad->setVisibility(visible);
        UpdateMapping::getInstance()->updateWidget(quad, true);
    };
}

/// The text follows from the value.
template<typename L>
Snapshot createRestoreState(const SmartPtr<L>& label, float value, void (L::*setValue)(const float&)) {
    return [label, value, setValue, position = label->getPosition(), visible = label->isVisible()] {
        (*label.*setValue)(value);
        label->setPosition(position);
        label->setVisible(visible);
        UpdateMapping::getInstance()->updateOverlayWidget(label, false, true, "");
    };
}

} // namespace

void StateRestorer::addRestoreState(const SmartPtr<ConstructPoint>& point) {
    const SmartPtr<AngleOverlayWidget> label = point->getAngleOverlay();
    m_snapshots.push_back(createRestoreState(point));
    m_snapshots.push_back(createRestoreState(point->getWallPointWidget()));
    m_snapshots.push_back(createRestoreState(label, label->getAngle(), &AngleOverlayWidget::setAngle));
}

void StateRestorer::addRestoreState(const SmartPtr<ConstructEdge>& edge) {
    const SmartPtr<WallLengthOverlayWidget> label = edge->getLengthOverlay();
    m_snapshots.push_back(createRestoreState(edge->getWallWidget()));
    m_snapshots.push_back(createRestoreState(edge->getWallLineWidget()));
    m_snapshots.push_back(createRestoreState(edge->getBaseBoardWidget()));
    m_snapshots.push_back(
        createRestoreState(label, label->getWallLength(), &WallLengthOverlayWidget::setWallLength));
}

void StateRestorer::restoreStates() const {
    for (const Snapshot& restore : m_snapshots)
        restore();
}

} // namespace Brenlix::FLOORCONSTRUCT
