#pragma once

class QString;
class QWidget;

namespace Brenlix::TESTS {

/// Saves a picture of a shown widget. Fails for each part of it whose text is cut off or that sticks out of
/// its parent, and for each button or place for a picture that is blank.
void expectLegible(QWidget& widget, const QString& name);

} // namespace Brenlix::TESTS
