#pragma once

#include "widgets/OverlayWidget.h"
#include "widgets/Widget.h"

namespace Brenlix::WIDGETS {

// The geometries that lamps are marked with, if the registry knows them by these names.
constexpr const char* OMNI_LIGHT_GEOMETRY = "STATIC_OMNI_LIGHT_WIDGET";
constexpr const char* SPOT_LIGHT_GEOMETRY = "STATIC_SPOT_LIGHT_WIDGET";

/// Makes all guides and labels, each with its geometry, its colours and its size.
class WidgetFactory {
public:
    static WidgetFactory* getInstance();
    ~WidgetFactory();
    WidgetFactory(const WidgetFactory&) = delete;
    WidgetFactory& operator=(const WidgetFactory&) = delete;

    /// Null for what is no type.
    SmartPtr<Widget> createWidget(E_WidgetType type);
    SmartPtr<OverlayWidget> createOverlayWidget(E_OverlayWidgetType type);

    /// A widget without a geometry that is bound to an object.
    SmartPtr<Widget> createInstanceWidget(E_WidgetType type, SmartPtr<BASE::BaseObject> parent);

protected:
    WidgetFactory() = default;

    /// An icosahedron around the origin, with its corners at a distance of 1.
    SmartPtr<BASE::Geometry> createIkosaeder();
    /// A pyramid with eight sides that stands on its tip, at the origin.
    SmartPtr<BASE::Geometry> createOctaPyramid();
    BASE::Vector3 calculateFaceNormal(BASE::Vector3 a, BASE::Vector3 b, BASE::Vector3 c);

private:
    /// One that draws its shape into an empty geometry.
    template<typename W>
    static SmartPtr<Widget> createDrawnWidget(E_WidgetType type);
    SmartPtr<Widget> createLightWidget(E_WidgetType type);

    static WidgetFactory* s_instance;
};

// For callers that know the class which the type stands for.
template<typename W>
SmartPtr<W> createGuide(E_WidgetType type) {
    return static_cast<W*>(WidgetFactory::getInstance()->createWidget(type).get());
}
template<typename W>
SmartPtr<W> createOverlay(E_OverlayWidgetType type) {
    return static_cast<W*>(WidgetFactory::getInstance()->createOverlayWidget(type).get());
}

} // namespace Brenlix::WIDGETS
