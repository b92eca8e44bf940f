#pragma once

#include "base/materials/Color.h"
#include "base/math/Vector2.h"
#include "base/math/Vector3.h"
#include "base/registry/BaseObject.h"

#include <QDomElement>
#include <cmath>
#include <vector>

namespace Brenlix::WORKBENCH {

/// What the readers of projects and of materials share: names, numbers, colours, vectors and lists.
///
/// Nothing here fails. What is missing is reported to the active log and replaced by a default.
class BaseXMLReader {
public:
    using Elements = std::vector<QDomElement>;

    virtual ~BaseXMLReader() = default;

    /// The object keeps its name when another one has that of the element.
    static void readName(const QDomElement& element, const SmartPtr<BASE::BaseObject>& object);
    static BASE::Color readColor(const QDomElement& element);
    static BASE::Vector2 readVector2(const QDomElement& element);
    static BASE::Vector3 readVector3(const QDomElement& element);

    /// The element's text. All but "false" and "0", in any letter case, is true.
    static bool readBool(const QDomElement& element);

    /// An attribute that holds an integer: "true" is none, and so false.
    static bool readFlag(const QDomElement& element, const QString& attribute, bool absent = false);

    /// No length of a building comes near the limit, 10,000 km; products of larger ones would overflow in the
    /// renderer, which then ends the program.
    static bool isPlausible(double number) { return std::abs(number) <= 1e9; }

    /// 0 for a text that is not a plausible number.
    static double toDouble(const QString& text);
    static float toFloat(const QString& text);

    /// The children of a tag, in document order; those of any tag for an empty one.
    static Elements childElements(const QDomElement& parent, const QString& tag = {});
    /// The same, in the first child that is called `container`.
    static Elements listedElements(const QDomElement& parent, const QString& container,
                                   const QString& tag = {});

protected:
    static constexpr const char* NULL_ELEMENT = "Can't read element because it's NULL.";

    /// False, with an error in the log, for a null element.
    static bool isPresent(const QDomElement& element);
    /// False, with an error in the log, when the element lacks the attribute.
    static bool hasRequired(const QDomElement& element, const QString& attribute);

    /// Tells the user what is being read, if the active step of the progress shows a text.
    static void showProgress(const QString& name);

    /// Answers why the data are no XML document, or nothing when they are one.
    static QString parse(const QByteArray& data, QDomDocument& document);
};

} // namespace Brenlix::WORKBENCH
