#include "gui/DockContainerWidget.h"

#include "globals/logging/logging.h"
#include "gui/BaseWidget.h"
#include "gui/GuiElementFactory.h"
#include "gui/WindowManager.h"
#include "gui/controls/PushButton.h"
#include "gui/controls/layouts.h"

#include <QButtonGroup>
#include <QEvent>
#include <QLabel>

namespace Brenlix::GUI {

namespace {

constexpr int BAR_HEIGHT = 32, BUTTON_WIDTH = 42, BUTTON_HEIGHT = 32;

int placeInBar(bool first) {
    return first ? 0 : -1;
}

} // namespace

DockContainerWidget::DockContainerWidget(QWidget* parent, Qt::WindowFlags)
    : QDockWidget(parent, Qt::FramelessWindowHint), m_buttons(new QButtonGroup(this)) {
    setObjectName("wid_info_container");
    GuiElementFactory::makePlain(this);

    auto* const content = makeNamed<BaseWidget>(this, objectName() + "-wid_content");
    content->setSizePolicy(QSizePolicy::Preferred, QSizePolicy::Expanding);
    setWidget(content);
    m_contentLayout = tightLayout<QVBoxLayout>(content, Qt::AlignTop);

    m_buttonsBar = makeNamed<BaseWidget>(this, objectName() + "-wid_btns_bar", 0, BAR_HEIGHT);
    m_contentLayout->addWidget(m_buttonsBar);
    auto* const bar = tightLayout<QHBoxLayout>(m_buttonsBar, Qt::AlignLeft | Qt::AlignBottom);
    bar->addWidget(makeSeparator());
    m_buttonsLayout = tightLayout<QHBoxLayout>(nullptr, Qt::AlignLeft | Qt::AlignBottom);
    bar->addLayout(m_buttonsLayout);
    updateButtonsBar();
}

bool DockContainerWidget::addWidget(const QString& id, QWidget* widget, bool deleteOnRemove, bool insertFirst,
                                    const QString& toolTip) {
    if (hasWidget(id)) {
        logWarning("Could not add widget " + id + " because the id exists allready.");
        return false;
    }
    if (!widget) return false;

    auto* const button =
        makeNamed<PushButton>(this, widget->objectName() + "-btn_show", BUTTON_WIDTH, BUTTON_HEIGHT);
    button->setToolTip(toolTip);
    button->setCheckable(true);
    connect(button, &PushButton::clicked, this, [this, id] { showWidget(id); });
    m_buttons->addButton(button);
    m_buttonsLayout->insertWidget(placeInBar(insertFirst), button);

    m_pages[id] = {widget, button, true, deleteOnRemove};
    Q_EMIT numberOfWidgetsChanged(getNumberOfWidgets());
    showWidget(id);
    updateButtonsBar();
    return true;
}

bool DockContainerWidget::removeWidget(const QString& id) {
    const auto page = m_pages.extract(id);
    if (!page) return false;
    const S_InfoWidget& removed = page.mapped();
    m_buttons->removeButton(removed.button);
    removed.button->hide();
    removed.button->deleteLater();
    removed.widget->hide();
    m_contentLayout->removeWidget(removed.widget);
    if (removed.deleteOnRemove) removed.widget->deleteLater();

    const bool forgetsLast = page.key() == m_activeId || page.key() == m_lastActiveId;
    if (page.key() == m_activeId) replaceActivePage();
    if (forgetsLast) m_lastActiveId.clear();

    Q_EMIT numberOfWidgetsChanged(getNumberOfWidgets());
    if (m_pages.empty()) WindowManager::getInstance()->removeWidget(this, WindowManager::E_DS_ALL);
    updateButtonsBar();
    return true;
}

void DockContainerWidget::showWidget(const QString& id) {
    const auto page = m_pages.find(id);
    if (page == m_pages.end() || id == m_activeId || !page->second.visible) return;

    const QString oldId = m_activeId;
    if (!oldId.isEmpty()) m_lastActiveId = oldId;
    m_activeId = page->first;
    if (QWidget* const old = getWidget(oldId)) {
        old->hide();
        m_contentLayout->removeWidget(old);
    }
    m_contentLayout->addWidget(page->second.widget);
    page->second.widget->show();
    page->second.button->setChecked(true);
    Q_EMIT infoWidgetChanged(oldId, m_activeId);
}

void DockContainerWidget::showLastWidget() {
    const bool canReturn = hasWidget(m_lastActiveId) && m_pages.at(m_lastActiveId).visible;
    showWidget(canReturn ? m_lastActiveId : firstVisibleId());
}

bool DockContainerWidget::setWidgetVisible(const QString& id, bool visible) {
    if (!hasWidget(id)) return false;
    S_InfoWidget& page = m_pages.at(id);
    page.visible = visible;
    page.button->setVisible(visible);
    if (!visible && id == m_activeId) {
        page.widget->hide();
        m_contentLayout->removeWidget(page.widget);
        replaceActivePage();
    }
    updateButtonsBar();
    return true;
}

void DockContainerWidget::replaceActivePage() {
    const QString next = firstVisibleId();
    if (hasWidget(next))
        showWidget(next);
    else
        m_activeId.clear();
}

bool DockContainerWidget::setWidgetButtonToolTip(const QString& id, const QString& toolTip) {
    PushButton* const button = getButtonForWidget(id);
    if (button) button->setToolTip(toolTip);
    return button;
}

QWidget* DockContainerWidget::getWidget(const QString& id) const {
    return hasWidget(id) ? m_pages.at(id).widget : nullptr;
}

PushButton* DockContainerWidget::getButtonForWidget(const QString& id) const {
    return hasWidget(id) ? m_pages.at(id).button : nullptr;
}

QString DockContainerWidget::idOf(const QWidget* widget) const {
    for (const auto& [id, page] : m_pages)
        if (page.widget == widget) return id;
    return {};
}

QString DockContainerWidget::firstVisibleId() const {
    for (const auto& [id, page] : m_pages)
        if (page.visible) return id;
    return {};
}

void DockContainerWidget::changeEvent(QEvent* event) {
    if (event->type() == QEvent::LanguageChange)
        updateLanguage();
    else
        QDockWidget::changeEvent(event);
}

// The bar of buttons

void DockContainerWidget::setButtonsBarVisible(bool visible) {
    m_buttonsBarEnabled = visible;
    updateButtonsBar();
}

void DockContainerWidget::updateButtonsBar() {
    const auto choices =
        std::count_if(m_pages.begin(), m_pages.end(), [](const auto& page) { return page.second.visible; });
    m_buttonsBar->setVisible(m_buttonsBarEnabled && choices > 1);
}

QWidget* DockContainerWidget::makeSeparator() {
    return makeNamed<QLabel>(this, objectName() + "-lbl_btns_separator", 1, BUTTON_HEIGHT);
}

bool DockContainerWidget::addButtonsBarSeparator(const QString& id, bool insertFirst) {
    if (m_separators.count(id)) {
        logError("A separator with the given id allready exists.");
        return false;
    }
    m_buttonsLayout->insertWidget(placeInBar(insertFirst), m_separators[id] = makeSeparator());
    return true;
}

bool DockContainerWidget::addButtonsBarSpacerItem(const QString& id, bool insertFirst) {
    if (m_spacers.count(id)) {
        logError("A spacer with the given id allready exists.");
        return false;
    }
    auto* const spacer = new QSpacerItem(1, 1, QSizePolicy::Expanding, QSizePolicy::Preferred);
    m_buttonsLayout->insertSpacerItem(placeInBar(insertFirst), spacer);
    m_spacers[id] = spacer;
    return true;
}

bool DockContainerWidget::removeButtonsBarSeparator(const QString& id) {
    if (const auto separator = m_separators.extract(id)) delete separator.mapped();
    return true;
}

bool DockContainerWidget::removeButtonsBarSpacerItem(const QString& id) {
    if (const auto spacer = m_spacers.extract(id)) {
        m_buttonsLayout->removeItem(spacer.mapped());
        delete spacer.mapped();
    }
    return true;
}

} // namespace Brenlix::GUI
