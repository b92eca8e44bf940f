#include "manipulation/dragData.h"

#include "gui/WindowManager.h"
#include "gui/frame/MainFrame.h"
#include "manipulation/objects/LocalModelCopy.h"
#include "manipulation/refusals.h"
#include "renderhost/OgreWidget.h"
#include "rozozodozeri/UrlManager.h"
#include "workbench/WorkSpace.h"

#include <QDropEvent>
#include <QMimeData>
#include <QRegularExpression>
#include <QTextDocumentFragment>
#include <algorithm>

namespace Brenlix::MANIPULATION {

using ROZOZODOZERI::UrlManager;
using WORKBENCH::WorkSpace;

namespace {

QUrl findMetaDataUrl(const QString& html) {
    // Without "<" the value is plain text with entities.
    static const QRegularExpression attribute("data-metadata=\"([^\"<]*)",
                                              QRegularExpression::CaseInsensitiveOption);
    return QTextDocumentFragment::fromHtml(attribute.match(html).captured(1)).toPlainText();
}

bool isMaterial(const QUrl& url) {
    return !UrlManager::getInstance()->getComponent(UrlManager::E_UT_MATERIAL, url).isEmpty();
}

bool isModel(const QUrl& url) {
    const UrlManager& urls = *UrlManager::getInstance();
    return !urls.getComponent(UrlManager::E_UT_MODEL, url).isEmpty() ||
           !urls.getWarehouseModelId(url).isEmpty() || LocalModelCopy::isModelFile(url.toLocalFile());
}

} // namespace

QList<QUrl> listDraggedUrls(const QDropEvent& event, HtmlAddress htmlAddress) {
    const QMimeData* const data = event.mimeData();
    if (!data) return {};
    QList<QUrl> urls = data->urls();
    urls << QUrl(data->text().trimmed());
    urls.insert(htmlAddress == HtmlAddress::FIRST ? 0 : urls.size(), findMetaDataUrl(data->html()));
    urls.removeAll(QUrl());
    return urls;
}

void acceptAsCopy(QDropEvent& event) {
    event.setDropAction(Qt::CopyAction); // stays as proposed when the source offers no copy
    event.setAccepted(event.dropAction() != Qt::MoveAction);
}

void refuseArticle(const QList<QUrl>& urls) {
    // After a change of mode, the catalog shows its former page until the new one has come.
    const bool furnishes = WorkSpace::getActiveWorkspace()->getWorkingMode() == WorkSpace::E_WM_OBJECTS;
    if (std::none_of(urls.begin(), urls.end(), furnishes ? isMaterial : isModel))
        showRefusal(QObject::tr(
            "Das kann nicht eingefügt werden.::Der Server ist nicht erreichbar oder kennt es nicht."));
    else if (furnishes)
        showRefusal(QObject::tr("Das kann nicht eingefügt werden.::Wechseln Sie dafür zu „Wände & Böden“."));
    else
        showRefusal(QObject::tr("Das kann nicht eingefügt werden.::Wechseln Sie dafür zu „Einrichten“."));
}

void focusView() {
    if (!GUI::WindowManager::hasInstance()) return;
    const GUI::WindowManager* const windows = GUI::WindowManager::getInstance();
    windows->getMainWidget()->raise();
    windows->getRenderWidget()->setFocus(Qt::OtherFocusReason);
}

bool passesDuringDrag(QEvent::Type type) {
    return type == QEvent::MouseMove || type == QEvent::KeyPress || type == QEvent::KeyRelease ||
           type == QEvent::FocusIn || type == QEvent::Enter ||
           type == QEvent::Leave; // the picture of the piece has come under the mouse
}

} // namespace Brenlix::MANIPULATION
