#include "tests/flat/Viewer.h"

#include "globals/GraphicOptions.h"
#include "navigation/Navigation.h"
#include "navigation/NavigationHandler.h"
#include "tests/support/OgreScene.h"
#include "tests/support/flat/Flat.h"
#include "tests/support/show.h"
#include "wrapper/SceneRenderingManager.h"
#include "wrapper/UpdateMapping.h"

#include <QApplication>
#include <QMouseEvent>
#include <QShortcut>

namespace Brenlix::TESTS {

using namespace NAVIGATION;
using RENDERHOST::OgreWidget;
using WRAPPER::SceneRenderingManager;

namespace {

int showFlat() {
    OgreScene ogre;
    SceneRenderingManager& manager = *SceneRenderingManager::getInstance();
    manager.initialize();
    manager.setGraphicOptions({{E_GO_AO_TEXTURE_ENABLE, true}, {E_GO_GLOW_TEXTURE_ENABLE, true}});
    {
        Flat flat;
        const Viewer viewer(ogre.view, flat, 2000);
        ogre.view.setWindowTitle(
            "Brenlix: F1 fliegen, F2 gehen, F3 von oben; W A S D, rechte Maustaste, Rad");
        ogre.resize(960, 640);
        QApplication::exec();
    }
    OgreScene::close();
    return 0;
}

const bool isOffered = (show = showFlat);

} // namespace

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
        Qt::Key key;
        AdjustmentSettings start;
    } navigations[] = {
        {E_NM_FLIGHT, Qt::Key_F1, {-350, 1000, 850, 22, 49}},
        {E_NM_WALK, Qt::Key_F2, {430, 160, -10, -90, 8, false, 60}}, // behind the front door
        {E_NM_SATELLITE, Qt::Key_F3, {0, 2050, 0}},
    };
    for (const auto& [metapher, key, start] : navigations) {
        handler.setAdjustment(start, metapher);
        connect(handler.getNavigation(metapher), &Navigation::interactionEvent, this,
                &Viewer::handleInteraction);
        connect(new QShortcut(key, &view), &QShortcut::activated, this,
                [this, chosen = metapher] { navigate(chosen); });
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
