#include "manipulation/dragData.h"

#include "gui/WindowManager.h"
#include "gui/frame/MainFrame.h"
#include "manipulation/refusals.h"
#include "renderhost/OgreWidget.h"

#include <QDropEvent>
#include <QMimeData>
#include <QRegularExpression>
#include <QTextDocumentFragment>

namespace Brenlix::MANIPULATION {

namespace {

QUrl findMetaDataUrl(const QString& html) {
    // Without "<" the value is plain text with entities.
    static const QRegularExpression attribute("data-metadata=\"([^\"<]*)",
                                              QRegularExpression::CaseInsensitiveOption);
    return QTextDocumentFragment::fromHtml(attribute.match(html).captured(1)).toPlainText();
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

void refuseUnknownArticle() {
    showRefusal(QObject::tr(
        "Das kann nicht eingefügt werden.::Der Server ist nicht erreichbar oder kennt es nicht."));
}

void focusView() {
    if (!GUI::WindowManager::hasInstance()) return;
    const GUI::WindowManager* const windows = GUI::WindowManager::getInstance();
    windows->getMainWidget()->raise();
    windows->getRenderWidget()->setFocus(Qt::OtherFocusReason);
}

bool passesDuringDrag(QEvent::Type type) {
    return type == QEvent::MouseMove || type == QEvent::KeyPress || type == QEvent::KeyRelease ||
           type == QEvent::FocusIn || type == QEvent::Enter;
}

} // namespace Brenlix::MANIPULATION
