#pragma once

#include <QEvent>
#include <QList>
#include <QUrl>

class QDropEvent;

/// What the drags of models and of materials into the 3D view have in common.
namespace Brenlix::MANIPULATION {

enum class HtmlAddress { FIRST, LAST };

/// All that may name the dragged thing: the addresses of the drag, its text, and the attribute
/// "data-metadata" of its HTML. They come from any program and are to be trusted accordingly.
QList<QUrl> listDraggedUrls(const QDropEvent& event, HtmlAddress htmlAddress);

/// Never as a move, after which the source would delete the user's file.
void acceptAsCopy(QDropEvent& event);

/// Tells the user that what is dragged belongs to another mode, or that the server has nothing on it.
void refuseArticle(const QList<QUrl>& urls);

void focusView(); ///< and brings its window to the front

bool passesDuringDrag(QEvent::Type type); ///< any other event, but those of the drag, breaks it off

} // namespace Brenlix::MANIPULATION
