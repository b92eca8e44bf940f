#pragma once

#include "server/Language.h"

#include <QHash>
#include <QStringList>
#include <vector>

class QDomElement;

namespace Brenlix::SERVER {

/// The models, materials and themes on offer, as "index.xml" of the catalog's folder lists them.
/// It never changes, so all threads read it.
class Catalog {
public:
    enum Kind { MODEL, MATERIAL };

    struct Item {
        Kind kind = MODEL;
        QString id;
        Bilingual name;
        Bilingual metaData; ///< its element, as the client gets it
        QString category;   ///< the key
        QStringList parents;
        bool scaleable = false;
        bool isLamp = false;       ///< looks like one, and gives no light
        std::array<int, 3> size{}; ///< of a model: width, height and depth in millimetres
    };

    struct Category {
        Kind kind = MODEL;
        QString key;
        Bilingual name;
    };

    explicit Catalog(const QString& indexFile); ///< empty, with a line in the log, when it can't be read

    const Item* find(Kind kind, const QString& id) const;                    ///< null when there is none
    const std::vector<Item>& items() const { return m_items; }               ///< in the order of display
    const std::vector<Category>& categories() const { return m_categories; } ///< likewise
    QString themes(Language language) const { return m_themes[language]; }   ///< their elements

private:
    void addItem(Kind kind, const QDomElement& element);

    std::vector<Category> m_categories;
    std::vector<Item> m_items;
    QHash<QPair<int, QString>, size_t> m_indexOf; ///< by kind and id
    Bilingual m_themes;
};

} // namespace Brenlix::SERVER
