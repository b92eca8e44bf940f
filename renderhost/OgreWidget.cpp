#include "renderhost/OgreWidget.h"

#include "globals/logging/LogManager.h"
#include "renderhost/EventHandler.h"
#include "renderhost/OgreEngine.h"

#include <OgreOverlayManager.h>
#include <QBackingStore>
#include <QGuiApplication>
#include <QKeyEvent>
#include <QPainter>
#include <QWindow>
#include <cmath>

namespace Brenlix::RENDERHOST {

namespace {

std::unique_ptr<OgreEngine>& engine() {
    // Never destroyed: a process that ends without `quitOgre` leaves the graphics card to the system.
    static auto* instance = new std::unique_ptr<OgreEngine>;
    return *instance;
}

} // namespace

QPointer<Log> OgreWidget::s_log;

void OgreWidget::initOgre() {
    if (engine()) return;
    try {
        engine() = std::make_unique<OgreEngine>();
    } catch (const std::exception& exception) {
        log(E_LL_ERROR, std::string("Could not start OGRE: ") + exception.what());
    }
}

void OgreWidget::quitOgre() {
    engine().reset();
}

bool OgreWidget::hasOgreRoot() {
    return Ogre::Root::getSingletonPtr();
}

bool OgreWidget::hasRenderSystem() {
    return hasOgreRoot() && Ogre::Root::getSingleton().getRenderSystem();
}

OgreWidget::S_GraphicsInfo OgreWidget::getGraphicsInfo() {
    if (!hasRenderSystem()) return {};
    const Ogre::RenderSystemCapabilities* card =
        Ogre::Root::getSingleton().getRenderSystem()->getCapabilities();
    return {QString::fromStdString(Ogre::RenderSystemCapabilities::vendorToString(card->getVendor())),
            QString::fromStdString(card->getDeviceName()),
            QString::fromStdString(card->getDriverVersion().toString()), engine()->mostSamples()};
}

void OgreWidget::setLog(Log* log) {
    s_log = log;
}

void OgreWidget::log(E_LogLevel level, const std::string& message) {
    Log* log = s_log ? s_log.data() : LogManager::getInstance()->getActiveLog();
    if (!log) return;
    if (level == E_LL_ERROR)
        log->logErrorMessage(message, "", 0);
    else
        log->logWarningMessage(message, "", 0);
}

OgreWidget::OgreWidget(QWidget* parent, Qt::WindowFlags flags) : QWidget(parent, flags) {
    setAttribute(Qt::WA_NativeWindow);
    setAttribute(Qt::WA_PaintOnScreen);
    setAttribute(Qt::WA_OpaquePaintEvent);
    setFocusPolicy(Qt::StrongFocus);
    setMouseTracking(true);
    setAcceptDrops(true);
}

OgreWidget::~OgreWidget() {
    if (renderWindow()) Ogre::Root::getSingleton().getRenderSystem()->destroyRenderWindow(m_windowName);
}

bool OgreWidget::initialise(const std::string& windowName) {
    if (renderWindow()) return windowName == m_windowName;
    return attachRenderWindow(windowName);
}

bool OgreWidget::attachRenderWindow(const std::string& name) {
    try {
        if (!hasRenderSystem()) throw std::runtime_error("OGRE is not started");
        const WId surface = prepareSurface();
        Ogre::RenderWindow* window = renderWindow();
        if (window && surface == m_surface) return true;

        // OGRE draws into the widget's own native window: one of its own would lie over the widget and keep
        // the pointer's coming and going from it.
        const Ogre::NameValuePairList here{{"externalWindowHandle", std::to_string(surface)}};
        const QSize size = renderSize();
        const auto width = static_cast<unsigned>(size.width()), height = static_cast<unsigned>(size.height());
        if (window) {
            // Others hold it and its viewports, so it stays the same object, even though OGRE never frees the
            // GL context of the former surface. Without news of the viewports, the next frame would still go
            // there.
            window->create(name, width, height, false, &here);
            for (unsigned short i = 0; i < window->getNumViewports(); ++i)
                window->getViewport(i)->_updateDimensions();
        } else
            Ogre::Root::getSingleton().createRenderWindow(name, width, height, false, &here);
        m_windowName = name;
        m_surface = surface;
        return true;
    } catch (const std::exception& exception) {
        log(E_LL_ERROR, "Could not create the render window " + name + ": " + exception.what());
        Q_EMIT showMessage(tr("Grafik Engine"), tr("Die 3D-Ansicht konnte nicht erstellt werden."),
                           E_LL_ERROR);
        return false;
    }
}

int OgreWidget::samplesOnOffer(int most) {
    int best = 0;
    if (!hasRenderSystem()) return best;
    const Ogre::ConfigOptionMap options = Ogre::Root::getSingleton().getRenderSystem()->getConfigOptions();
    for (const std::string& value : options.at("FSAA").possibleValues)
        if (const int samples = Ogre::StringConverter::parseInt(value); samples <= most)
            best = std::max(best, samples);
    return best;
}

WId OgreWidget::prepareSurface() {
    winId(); // creates the native window
    QWindow& surface = *windowHandle();
    if (surface.surfaceType() != QSurface::OpenGLSurface) {
        // What a native window can hold is settled when it is created.
        QSurfaceFormat format;
        format.setDepthBufferSize(24);
        format.setStencilBufferSize(8);
        if (s_samples > 0) format.setSamples(s_samples);
        format.setSwapBehavior(QSurfaceFormat::DoubleBuffer);
        surface.setSurfaceType(QSurface::OpenGLSurface);
        surface.setFormat(format);
        const bool visible = surface.isVisible();
        surface.destroy();
        surface.create();
        surface.setVisible(visible);
        surface.installEventFilter(this);
    }
    QGuiApplication::sync(); // OGRE looks for the window through a connection of its own
    return surface.winId();
}

Ogre::RenderWindow* OgreWidget::renderWindow() const {
    if (m_windowName.empty() || !hasRenderSystem()) return nullptr;
    return static_cast<Ogre::RenderWindow*>(Ogre::Root::getSingleton().getRenderTarget(m_windowName));
}

QSize OgreWidget::renderSize() const {
    return (QSizeF(size()) * devicePixelRatioF()).toSize().expandedTo({1, 1});
}

void OgreWidget::fitRenderWindow() {
    Ogre::RenderWindow* window = renderWindow();
    if (!window) return;
    const QSize pixels = renderSize();
    Q_EMIT resizing(size());
    Ogre::OverlayManager::getSingleton().setPixelRatio(float(devicePixelRatioF()));
    window->resize(static_cast<unsigned>(pixels.width()), static_cast<unsigned>(pixels.height()));
    Q_EMIT resized(size());
}

bool OgreWidget::event(QEvent* event) {
    if (event->type() == QEvent::WinIdChange && internalWinId() && renderWindow())
        attachRenderWindow(m_windowName);
    return QWidget::event(event);
}

bool OgreWidget::eventFilter(QObject* watched, QEvent* event) {
    const auto surfaceGoes = [&] {
        return event->type() == QEvent::PlatformSurface &&
               static_cast<QPlatformSurfaceEvent*>(event)->surfaceEventType() ==
                   QPlatformSurfaceEvent::SurfaceAboutToBeDestroyed;
    };
    Ogre::RenderWindow* window = watched == windowHandle() ? renderWindow() : nullptr;
    if (window && event->type() == QEvent::Expose && windowHandle()->isExposed()) {
        fitRenderWindow(); // the system doesn't keep what is hidden or covered
    } else if (window && surfaceGoes()) {
        window->setActive(false); // until it is attached to the next one
        engine()->leaveViews();
    }
    return QWidget::eventFilter(watched, event);
}

/// At a scale of 1.25, a widget may end within a pixel of the screen. Beside the view, the rest of that pixel
/// shows what the window keeps beneath the view: Qt paints nothing there, and it would stay black.
void OgreWidget::paintBeneath() {
    QBackingStore* const store = backingStore();
    if (!store || store->size() == m_paintedBeneath || std::remainder(devicePixelRatioF(), 1) == 0) return;
    m_paintedBeneath = store->size();
    const QRect place(mapTo(window(), QPoint()), size());
    store->beginPaint(place);
    QPainter(store->paintDevice()).fillRect(place, palette().window());
    store->endPaint();
    window()->update();
    for (QWidget* const widget : window()->findChildren<QWidget*>())
        if (widget->testAttribute(Qt::WA_NativeWindow)) widget->update(); // has its own copy on the screen
}

void OgreWidget::paintEvent(QPaintEvent*) {
    paintBeneath();
    if (renderWindow()) Q_EMIT renderFrame();
}

void OgreWidget::resizeEvent(QResizeEvent*) {
    fitRenderWindow();
}

void OgreWidget::hideEvent(QHideEvent* event) {
    if (m_handler) m_handler->abort(event);
}

void OgreWidget::setEventHandler(EventHandler* handler) {
    if (handler == m_handler) return;
    if (m_handler) {
        QEvent reason(QEvent::None);
        m_handler->abort(&reason);
    }
    m_handler = handler;
}

template<typename Event>
bool OgreWidget::handle(Event* event, bool (EventHandler::*hook)(Event*)) {
    return m_handler && (m_handler->*hook)(event);
}

/// What the handler doesn't use goes on to the parent widget.
template<typename Event>
void OgreWidget::handleInput(Event* event, bool (EventHandler::*hook)(Event*)) {
    event->setAccepted(handle(event, hook));
}

void OgreWidget::keyPressEvent(QKeyEvent* event) {
    handleInput(event, &EventHandler::onKeyPress);
}
void OgreWidget::keyReleaseEvent(QKeyEvent* event) {
    handleInput(event, &EventHandler::onKeyRelease);
}
void OgreWidget::mousePressEvent(QMouseEvent* event) {
    handleInput(event, &EventHandler::onMousePress);
}
void OgreWidget::mouseReleaseEvent(QMouseEvent* event) {
    handleInput(event, &EventHandler::onMouseRelease);
}
void OgreWidget::mouseDoubleClickEvent(QMouseEvent* event) {
    handleInput(event, &EventHandler::onMouseDoubleClick);
}
void OgreWidget::mouseMoveEvent(QMouseEvent* event) {
    handleInput(event, &EventHandler::onMouseMove);
}
void OgreWidget::wheelEvent(QWheelEvent* event) {
    handleInput(event, &EventHandler::onWheel);
}
void OgreWidget::enterEvent(QEvent* event) {
    handle(event, &EventHandler::onEnterLeaveEvent);
}
void OgreWidget::leaveEvent(QEvent* event) {
    handle(event, &EventHandler::onEnterLeaveEvent);
}
void OgreWidget::focusInEvent(QFocusEvent* event) {
    handle(event, &EventHandler::onFocusEvent);
    Q_EMIT focusEvent(event);
}
void OgreWidget::focusOutEvent(QFocusEvent* event) {
    handle(event, &EventHandler::onFocusEvent);
    Q_EMIT focusEvent(event);
}
void OgreWidget::dragEnterEvent(QDragEnterEvent* event) {
    handle(event, &EventHandler::onDragEnter);
}
void OgreWidget::dragMoveEvent(QDragMoveEvent* event) {
    handle(event, &EventHandler::onDragMove);
}
void OgreWidget::dragLeaveEvent(QDragLeaveEvent* event) {
    handle(event, &EventHandler::onDragLeave);
}
void OgreWidget::dropEvent(QDropEvent* event) {
    handle(event, &EventHandler::onDrop);
}

} // namespace Brenlix::RENDERHOST
