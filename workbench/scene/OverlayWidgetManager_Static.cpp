#include "globals/units/MeasurementManager.h"
#include "widgets/SceneImageWidget.h"
#include "widgets/ScreenTextWidget.h"
#include "widgets/WidgetFactory.h"
#include "workbench/scene/OverlayWidgetManager.h"
#include "wrapper/mapping/ForwardMapping.h"

namespace Brenlix::WORKBENCH {

using namespace WIDGETS;

namespace {

constexpr float GIZMO_SIZE = 32.0f; // in pixels
constexpr float KEYS_SIZE = 34.0f;
constexpr float KEYS_OFFSET = 18.0f;

/// Grey on a white veil. Mapping it measures its text.
SmartPtr<ScreenTextWidget> createCornerLabel(E_OverlayWidgetType type, const BASE::Vector2& corner) {
    constexpr float VEIL_OPACITY = 0.25f;
    constexpr float GREY = 0.34765625f;
    constexpr unsigned int CHAR_HEIGHT = 18;
    constexpr unsigned int BORDER_WIDTH = 6;

    const SmartPtr<ScreenTextWidget> label = createOverlay<ScreenTextWidget>(type);
    label->setPosition(corner);
    label->setFontName(MeasurementManager::getInstance()->getMeasurementFontName().toStdString());
    label->setCharHeight(CHAR_HEIGHT);
    label->setTextColor(BASE::Color(GREY, GREY, GREY, 1.0f));
    label->setBackgroundVisibility(VEIL_OPACITY);
    label->setBackgroundColor(BASE::Color(1.0f, 1.0f, 1.0f, VEIL_OPACITY));
    label->setBorderWidth(BORDER_WIDTH);
    return label;
}

void sayUnit(TextWidget& label) {
    const MeasurementManager& units = *MeasurementManager::getInstance();
    label.setDynamicText(QObject::tr("Maße in: %0"));
    label.setDynamicTextArguments(
        {units.getMeasurementUnitName(E_MD_LINEAR, units.getPrefferedConstructionUnit())});
}

SmartPtr<SceneImageWidget> createImage(const char* fileName, float size) {
    const SmartPtr<BASE::Texture> texture(new BASE::Texture);
    texture->setFileName(fileName);
    const SmartPtr<SceneImageWidget> image = createOverlay<SceneImageWidget>(E_OWT_SCENE_IMAGE);
    image->setWidth(size);
    image->setHeight(size);
    image->setImage(texture);
    return image;
}

/// The sign of a tool, with the keys that work it in its corner.
SmartPtr<SceneImageWidget> createGizmo(const char* signFile, const char* keysFile) {
    const SmartPtr<SceneImageWidget> sign = createImage(signFile, GIZMO_SIZE);
    const SmartPtr<SceneImageWidget> keys = createImage(keysFile, KEYS_SIZE);
    keys->setParentPosition({KEYS_OFFSET, KEYS_OFFSET});
    sign->addChild(keys);
    return sign;
}

} // namespace

void OverlayWidgetManager::buildStaticOverlays() {
    addStaticOverlay(createCornerLabel(E_OWT_AREA, {1.0f, 0.0f}), AREA_LABEL, false, true);

    const SmartPtr<ScreenTextWidget> unitLabel = createCornerLabel(E_OWT_SCREEN_TEXT, {0.0f, 0.0f});
    sayUnit(*unitLabel);
    addStaticOverlay(unitLabel, UNIT_LABEL, true, false);

    addStaticOverlay(createGizmo("op_move.png", "keys_move.png"), MOVE_GIZMO, false, true);
    addStaticOverlay(createGizmo("op_rotate.png", "keys_rotate.png"), ROTATE_GIZMO, false, true);
    addStaticOverlay(createGizmo("op_scale.png", "keys_scale.png"), SCALE_GIZMO, false, true);
    addStaticOverlay(createImage("action_no.png", GIZMO_SIZE), SCALE_REFUSED_GIZMO, false, true);
}

void OverlayWidgetManager::addStaticOverlay(SmartPtr<OverlayWidget> overlay, const char* name, bool visible,
                                            bool materialByName) {
    overlay->setName(name);
    overlay->setVisible(visible);
    WRAPPER::ForwardMapping::getInstance()->mapAndAddOverlayWidget(overlay, materialByName, true, {});
    m_staticOverlays.push_back(overlay);
}

void OverlayWidgetManager::updateUnitLabel() {
    const SmartPtr<OverlayWidget> label = getWidgetByName(UNIT_LABEL);
    if (!label) return;
    sayUnit(static_cast<ScreenTextWidget&>(*label));
    updateOverlayWidget(label);
}

} // namespace Brenlix::WORKBENCH
