#include "tests/flat/Viewer.h"

#include "navigation/Navigation.h"
#include "navigation/NavigationHandler.h"
#include "tests/support/flat/Flat.h"
#include "wrapper/mapping/UpdateMapping.h"
#include "wrapper/rendering/SceneRenderingManager.h"

#include <QMouseEvent>

namespace Brenlix::TESTS {

using namespace NAVIGATION;
using RENDERHOST::OgreWidget;
using WRAPPER::SceneRenderingManager;

Viewer::Viewer(OgreWidget& view, Flat& flat, int restMilliseconds) : m_view(view) {
    SceneRenderingManager* const manager = SceneRenderingManager::getInstance();
    connect(&m_frames, &QTimer::timeout, &view, qOverload<>(&QWidget::repaint));
    m_frames.start(10);
    connect(&view, &OgreWidget::renderFrame, this, [manager] { manager->renderFrame(false); });
    connect(&view, &OgreWidget::resizing, this, &Viewer::startMoving);
    connect(&view, &OgreWidget::resized, this,
            [manager](QSize size) { manager->renderWindowResized(size.width(), size.height()); });
    connect(&view, &OgreWidget::focusEvent, this, &Viewer::handleInteraction);
    connect(&m_rest, &QTimer::timeout, this, &Viewer::comeToRest);
    m_rest.setSingleShot(true);
    m_rest.setInterval(restMilliseconds);

    NavigationHandler& handler = *NavigationHandler::getInstance();
    connect(&handler, &NavigationHandler::cameraPositionChanged, this, [&flat](QVector3D eye) {
        flat.beSeenFrom({eye.x(), eye.y(), eye.z()});
    });
    const struct {
        E_NavigationMetapher metapher;
        AdjustmentSettings start;
    } navigations[] = {
        {E_NM_FLIGHT, {-350, 1000, 850, 22, 49}},
        {E_NM_WALK, {430, 160, -10, -90, 8, false, 60}}, // behind the front door
        {E_NM_SATELLITE, {0, 2050, 0}},
    };
    for (const auto& [metapher, start] : navigations) {
        handler.setAdjustment(start, metapher);
        connect(handler.getNavigation(metapher), &Navigation::interactionEvent, this,
                &Viewer::handleInteraction);
    }
    navigate(E_NM_FLIGHT);
}

Viewer::~Viewer() {
    m_view.setEventHandler(nullptr);
}

void Viewer::navigate(E_NavigationMetapher metapher) {
    NavigationHandler& handler = *NavigationHandler::getInstance();
    handler.setMetapherActive(metapher);
    m_view.setEventHandler(handler.getCurrentNavigation());
    startMoving();
}

void Viewer::handleInteraction(const QEvent* event) {
    const QEvent::Type type = event->type();
    const auto is = [&](QEvent::Type ofKey, QEvent::Type ofButton) {
        return type == ofKey ||
               (type == ofButton && static_cast<const QMouseEvent*>(event)->button() == Qt::RightButton);
    };
    if (is(QEvent::KeyPress, QEvent::MouseButtonPress)) ++m_numHeld;
    if (is(QEvent::KeyRelease, QEvent::MouseButtonRelease) && m_numHeld > 0) --m_numHeld;
    if (type == QEvent::FocusOut) m_numHeld = 0;

    if (m_numHeld > 0 || type == QEvent::MouseMove || type == QEvent::Wheel)
        startMoving();
    else if (!m_rest.isActive())
        m_rest.start();
}

void Viewer::startMoving() {
    WRAPPER::UpdateMapping::getInstance()->changeSceneState(MOVE_STATE);
    m_rest.start();
}

void Viewer::comeToRest() {
    if (m_numHeld == 0 && SceneRenderingManager::getInstance()->getSceneState() == MOVE_STATE)
        WRAPPER::UpdateMapping::getInstance()->changeSceneState(STILL_STATE);
}

} // namespace Brenlix::TESTS
