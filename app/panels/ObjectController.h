#pragma once

#include "app/BaseController.h"
#include "workbench/WorkSpace.h"

namespace Brenlix::GUI {
class ObjectPropertiesWidget;
}

namespace Brenlix {

/// Joins the object panel and the page with the catalog's information to the selected object.
class ObjectController : public BaseController {
    Q_OBJECT

public:
    using BaseController::BaseController;

    void initGui() override;
    void updateLanguage() override;

private:
    using Properties = WORKBENCH::WorkSpace::S_ObjectProperties;

    /// Each step of scaling deselects the object and selects it again. The panel follows only afterwards, or
    /// it would lose the focus.
    void followSoon();
    void follow();
    void showProperties(const Properties& object);
    void showPlacement(const Properties& object);
    /// Which side of the panel's little plan stands for this direction, and the other way round. Furniture
    /// has the north at its front, and the plan has that at the bottom, as whoever stands before it sees it.
    E_DirectionType sideOnPlan(E_DirectionType direction) const;
    void showEnabledSections();
    void showRotationAxes();
    bool isResized() const;
    void showCatalogPage();

    void startChange();
    void finishChange();
    void setOption(E_ObjectOption option, const QVariant& value1, const QVariant& value2);
    void edit(E_ObjectOption option, const QVariant& value1, const QVariant& value2);
    void resize(E_AxisType axis, double size);
    void rotate(E_RotAxisType axis, double degrees);

    GUI::ObjectPropertiesWidget* m_panel = nullptr;
    Properties m_object;    ///< what the panel shows, unrounded; without an id when nothing is selected
    QString m_shownSubject; ///< of the catalog's page
    bool m_mayMove = false, m_mayRotate = false, m_mayScale = false;

    bool m_isFollowing = false, m_hasSelectionChanged = false;

    bool m_awaitsLock = false; ///< a change has ended while somebody else was at work
};

} // namespace Brenlix
