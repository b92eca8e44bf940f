#include "widgets/SceneImageWidget.h"
#include "widgets/SceneTextWidget.h"
#include "widgets/ScreenImageWidget.h"
#include "widgets/ScreenTextWidget.h"

#include <QObject>

/// The labels that can stand on the screen and in the scene, with any text or image.
namespace Brenlix::WIDGETS {

const BASE::ClassRecord ScreenOverlayWidget::ms_kRTTI("ScreenOverlayWidget", &OverlayWidget::ms_kRTTI);
const BASE::ClassRecord SceneOverlayWidget::ms_kRTTI("SceneOverlayWidget", &OverlayWidget::ms_kRTTI);
const BASE::ClassRecord ScreenTextWidget::ms_kRTTI("ScreenTextWidget", &ScreenOverlayWidget::ms_kRTTI);
const BASE::ClassRecord ScreenImageWidget::ms_kRTTI("ScreenImageWidget", &ScreenOverlayWidget::ms_kRTTI);
const BASE::ClassRecord SceneTextWidget::ms_kRTTI("SceneTextWidget", &SceneOverlayWidget::ms_kRTTI);
const BASE::ClassRecord SceneImageWidget::ms_kRTTI("SceneImageWidget", &SceneOverlayWidget::ms_kRTTI);

ScreenOverlayWidget::ScreenOverlayWidget(E_OverlayWidgetType type, E_WidgetResourceType resourceType)
    : OverlayWidget(type, resourceType) {
    m_printType = E_OPT_SCREEN;
    registerAs(QObject::tr("Bildschirm-Überlagerungs-Widget"));
}

SceneOverlayWidget::SceneOverlayWidget(E_OverlayWidgetType type, E_WidgetResourceType resourceType)
    : OverlayWidget(type, resourceType) {
    m_printType = E_OPT_SCENE;
    registerAs(QObject::tr("Szenen-Überlagerungs-Widget"));
}

ScreenTextWidget::ScreenTextWidget(E_OverlayWidgetType type, E_WidgetResourceType resourceType)
    : Label(type, resourceType) {
    registerAs(QObject::tr("Bildschirm-Text-Widget"));
}

ScreenImageWidget::ScreenImageWidget(E_OverlayWidgetType type, E_WidgetResourceType resourceType)
    : Label(type, resourceType) {
    registerAs(QObject::tr("Szenen-Bild-Widget"));
}

SceneTextWidget::SceneTextWidget(E_OverlayWidgetType type, E_WidgetResourceType resourceType)
    : Label(type, resourceType) {
    registerAs(QObject::tr("Szenen-Text-Widget"));
}

SceneImageWidget::SceneImageWidget(E_OverlayWidgetType type, E_WidgetResourceType resourceType)
    : Label(type, resourceType) {
    registerAs(QObject::tr("Szenenbild-Widget"));
}

} // namespace Brenlix::WIDGETS
