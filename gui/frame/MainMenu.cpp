#include "gui/frame/MainMenu.h"

#include "gui/ToolBar.h"
#include "gui/WindowManager.h"
#include "gui/controls/ElidedLabel.h"
#include "gui/controls/PushButton.h"
#include "gui/controls/layouts.h"
#include "gui/frame/MainFrame.h"

#include <QButtonGroup>
#include <QMenu>
#include <QMouseEvent>
#include <QStatusBar>

namespace Brenlix::GUI {

namespace {

constexpr int TITLE_ROW_HEIGHT = 32, COLOR_BAR_HEIGHT = 5, BUTTON = MainMenu::TOOL_SIZE.height(), GAP = 5;

} // namespace

MainMenu::MainMenu(MainFrame* frame) : BaseWidget(frame), m_frame(frame), m_drag(frame) {
    setObjectName("main_menu");
}

void MainMenu::initialize() {
    setMouseTracking(true);
    setFixedHeight(TITLE_ROW_HEIGHT + TAB_ROW_HEIGHT + COLOR_BAR_HEIGHT);
    m_debugMenu = makeNamed<QMenu>(this, "main_menu-debug_menu");
    m_tabs = new QButtonGroup(this);

    auto* const rows = tightLayout<QVBoxLayout>(this, Qt::AlignTop);
    rows->addLayout(makeTitleRow());
    rows->addLayout(makeTabRow());
    rows->addWidget(m_renderColorBar =
                        makeNamed<BaseWidget>(this, "main_menu-colorbar_render", 0, COLOR_BAR_HEIGHT));
    rows->addWidget(m_menuColorBar =
                        makeNamed<BaseWidget>(this, "main_menu-colorbar_menu", 0, COLOR_BAR_HEIGHT));
    rows->addWidget(m_webColorBar =
                        makeNamed<BaseWidget>(this, "main_menu-colorbar_web", 0, COLOR_BAR_HEIGHT));
    setMenuColorBar();
    updateLanguage();
}

QBoxLayout* MainMenu::makeTitleRow() {
    auto* const row = tightLayout<QHBoxLayout>();
    row->addSpacing(GAP);
    row->addWidget(makeNamed<QLabel>(this, "main_menu-logo", TITLE_ROW_HEIGHT, TITLE_ROW_HEIGHT));
    row->addWidget(m_toolBar = makeNamed<ToolBar>(this, "main_menu-toolbar", 0, TITLE_ROW_HEIGHT));
    m_toolBar->setRoom((TITLE_ROW_HEIGHT - BUTTON) / 2, GAP);
    m_toolBar->setIconSize(TOOL_SIZE);

    row->addWidget(m_title = makeNamed<ElidedLabel>(this, "main_menu-title", 0, BUTTON), 1);
    m_title->setCursor(Qt::SizeAllCursor);
    row->addWidget(makeUserInfo());

    const auto addSeparator = [&] { row->addWidget(makeNamed<QWidget>(this, "main_menu-separator", 3, 26)); };
    const auto addButton = [&](const char* name, auto* receiver, auto slot, int width = BUTTON) {
        auto* const button = makeNamed<PushButton>(this, name, width, BUTTON);
        connect(button, &PushButton::clicked, receiver, slot);
        row->addWidget(button);
        return button;
    };
    addSeparator();
    m_feedback = addButton("main_menu-feedback_button", this, &MainMenu::showFeedbackFormRequested, 92);
    addSeparator();
    m_help = addButton("main_menu-help_button", this, &MainMenu::showHelpRequested);
    addSeparator();
    m_minimize = addButton("main_menu-min_button", m_frame, &MainFrame::showMinimized);
    m_maximize = addButton("main_menu-max_button", this, &MainMenu::maximizeClicked);
    m_close = addButton("main_menu-close_button", WindowManager::getInstance(), &WindowManager::shutdown);
    row->addSpacing(GAP);
    return row;
}

QWidget* MainMenu::makeUserInfo() {
    auto* const info = makeNamed<QWidget>(this, "main_menu-userinfo", 0, BUTTON);
    auto* const row = tightLayout<QHBoxLayout>(info, Qt::AlignRight);
    row->addWidget(m_userLabel = makeNamed<QLabel>(info, "main_menu-userinfo_label", 0, BUTTON));
    row->addWidget(m_user = makeNamed<PushButton>(info, "main_menu-userinfo_button", 0, BUTTON));
    row->addWidget(m_logout = makeNamed<PushButton>(info, "main_menu-logout_button", 0, BUTTON));
    connect(m_user, &PushButton::clicked, this, &MainMenu::showUserProfile);
    connect(m_logout, &PushButton::clicked, this, &MainMenu::requestLogout);
    setUserInfo({}, {});
    return info;
}

QBoxLayout* MainMenu::makeTabRow() {
    auto* const row = tightLayout<QHBoxLayout>();
    const auto addTabBar = [&](Qt::Alignment side) {
        auto* const bar = makeNamed<BaseWidget>(this, "main_menu-tabbar", 0, TAB_ROW_HEIGHT);
        bar->setSizePolicy(QSizePolicy::Minimum, QSizePolicy::Fixed);
        row->addWidget(bar);
        return tightLayout<QHBoxLayout>(bar, side | Qt::AlignBottom);
    };
    m_leftTabs = addTabBar(Qt::AlignLeft);

    row->addWidget(m_statusBar = makeNamed<QStatusBar>(this, "main_menu-statusbar", 0, TAB_ROW_HEIGHT), 1);
    m_statusBar->setMinimumWidth(100);
    m_statusBar->setSizeGripEnabled(false);

    row->addWidget(m_modeTools = makeNamed<ToolBar>(this, "main_menu-mode_tools", 0, TAB_ROW_HEIGHT));
    m_modeTools->setRoom((TAB_ROW_HEIGHT + COLOR_BAR_HEIGHT - BUTTON) / 2, GAP); // level with the tabs
    m_modeTools->setSizePolicy(QSizePolicy::Minimum, QSizePolicy::Fixed);
    m_rightTabs = addTabBar(Qt::AlignRight);
    return row;
}

void MainMenu::updateLanguage() {
    m_debugMenu->setTitle(tr("Debugmenü"));
    m_user->setToolTip(tr("Nutzerprofil"));
    m_logout->setText(tr("Abmelden"));
    m_feedback->setText(tr("Feedback"));
    m_feedback->setToolTip(tr("Teilen Sie uns ihre Meinung und Ideen mit. Nehmen Sie Einfluss auf die "
                              "zukünftige Entwicklung. Werden Sie zu einem Teil der Idee."));
    m_help->setToolTip(tr("Hilfe"));
    m_minimize->setToolTip(tr("Minimieren"));
    m_maximize->setToolTip(tr("Maximieren"));
    m_close->setToolTip(tr("Schließen"));
}

// Tabs

PushButton* MainMenu::addTab(const QString& text, E_TabPosition position) {
    auto* const button = makeNamed<PushButton>(this, "main_menu-tab_start");
    button->setText(text);
    addTab(button, position);
    return button;
}

bool MainMenu::addTab(PushButton* button, E_TabPosition position) {
    button->setCheckable(true);
    button->setEnabled(true);
    button->setFixedHeight(TAB_ROW_HEIGHT);
    button->setMaximumWidth(200);
    button->setSizePolicy(QSizePolicy::Preferred, QSizePolicy::Fixed);
    (position == E_TP_RIGHT ? m_rightTabs : m_leftTabs)->addWidget(button);
    m_tabs->addButton(button);
    button->show();
    return true;
}

bool MainMenu::removeTab(PushButton* button) {
    if (!hasTab(button)) return false;
    button->hide();
    m_leftTabs->removeWidget(button);
    m_rightTabs->removeWidget(button);
    m_tabs->removeButton(button);
    return true;
}

bool MainMenu::removeTab(const QString& text) {
    PushButton* const button = tabWithText(text);
    if (!removeTab(button)) return false;
    delete button;
    return true;
}

QList<PushButton*> MainMenu::getAllTabs() const {
    QList<PushButton*> tabs;
    for (const QBoxLayout* const side : {m_leftTabs, m_rightTabs})
        for (int index = 0; index < side->count(); ++index)
            tabs << static_cast<PushButton*>(side->itemAt(index)->widget());
    return tabs;
}

PushButton* MainMenu::tabWithText(const QString& text) const {
    for (PushButton* const tab : getAllTabs())
        if (tab->text() == text) return tab;
    return nullptr;
}

void MainMenu::fixTabs() {
    for (PushButton* const tab : getAllTabs())
        tab->setFixedWidth(tab->width());
}

void MainMenu::enableTabs(bool enable) {
    for (PushButton* const tab : getAllTabs())
        tab->setEnabled(enable);
}

// The rest of the bar

void MainMenu::addModeTool(QAction* action) {
    m_modeTools->addAction(action, TOOL_SIZE);
}

void MainMenu::removeModeTool(QAction* action) {
    m_modeTools->removeAction(action);
}

void MainMenu::addMenu(QMenu* menu) {
    m_debugMenu->addMenu(menu);
}

void MainMenu::showColorBar(QWidget* bar) {
    for (QWidget* const each : {m_renderColorBar, m_menuColorBar, m_webColorBar})
        each->setVisible(each == bar);
}

void MainMenu::setUserInfo(const QString& stateText, const QString& userName) {
    m_userLabel->setText(stateText);
    m_user->setText(asCaption(userName));
    m_user->setVisible(!userName.isEmpty());
    m_logout->setVisible(!userName.isEmpty());
}

void MainMenu::setWindowTitle(const QString& title) {
    m_title->setText(title);
}

QString MainMenu::windowTitle() const {
    return m_title->text();
}

// Moving the window

void MainMenu::maximizeClicked() {
    Q_EMIT maximize(!m_frame->isMax());
}

void MainMenu::mousePressEvent(QMouseEvent* event) {
    if (event->button() == Qt::MiddleButton)
        maximizeClicked();
    else if (event->button() == Qt::LeftButton && !m_frame->isMax() &&
             m_title->geometry().contains(event->pos()))
        m_drag.begin(mapTo(m_frame, event->pos()), event->globalPos());
}

void MainMenu::mouseMoveEvent(QMouseEvent* event) {
    if (!m_frame->isMax()) m_drag.follow(*event);
}

void MainMenu::mouseReleaseEvent(QMouseEvent*) {
    m_drag.end();
}

void MainMenu::mouseDoubleClickEvent(QMouseEvent* event) {
    if (m_title->geometry().contains(event->pos())) maximizeClicked();
}

} // namespace Brenlix::GUI
