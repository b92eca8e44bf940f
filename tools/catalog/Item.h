#pragma once

#include "tools/catalog/Model.h"

#include <QDir>
#include <QMap>
#include <QXmlStreamWriter>

namespace Brenlix::CATALOG {

/// A model, material or theme of the catalog, made from its description. The first line of that names kind,
/// id, German and English name.
class Item {
public:
    Item(const QString& path, const Looks& looks);

    int id() const { return m_head.word(1).toInt(); }

    /// Null for a theme.
    const QImage& thumbnail() const { return m_thumbnail; }

    /// Writes package and thumbnail into the folder, and the item's element into the index.
    void write(const QDir& folder, QXmlStreamWriter& index) const;

private:
    void makeModel(const std::vector<Line>& shapes, const Looks& looks);
    void makeMaterial(const Line& surface);
    void makeTheme(const Line& sky, const Line& ground);

    /// Changes whenever the content does, so that no cache goes stale.
    int version() const;
    void writePackage(const QString& path) const;

    Line m_head;
    QString m_element;
    QXmlStreamAttributes m_attributes;
    QVector3D m_size;                  ///< of a model
    QMap<QString, QByteArray> m_files; ///< of the package, not yet enciphered
    QImage m_thumbnail;
};

QByteArray encoded(const QImage& image, const char* format = "jpg");

/// Throws when it can't.
void writeFile(const QString& path, const QByteArray& content);

} // namespace Brenlix::CATALOG
