#pragma once

#include "globals/files/DataFileCreator.h"

#include <QCoreApplication>
#include <QCryptographicHash>
#include <QDir>
#include <QTemporaryDir>

namespace Brenlix::TESTS {

using Members = QMap<QString, QByteArray>;

inline QByteArray contentOf(const QString& fileName) {
    QFile file(fileName);
    return file.open(QIODevice::ReadOnly) ? file.readAll() : QByteArray();
}

inline QByteArray zipOf(const Members& members) {
    const QTemporaryDir folder;
    DataFileCreator().createArchivFromData(members, folder.filePath("zip"), {});
    return contentOf(folder.filePath("zip"));
}

/// The `<Package>` of an archive that the server has under that name.
inline QString packageOf(const QString& name, const QByteArray& archive) {
    return QString("<Package href='/cl/file/%1' sha256='%2'/>")
        .arg(name, QString(QCryptographicHash::hash(archive, QCryptographicHash::Sha256).toHex()));
}

/// A folder for `TestServer` with a catalog of a few entries whose files hold mere words, and the real pages.
class SmallCatalog {
public:
    SmallCatalog() {
        QFile::link(QCoreApplication::applicationDirPath() + "/pages", m_folder.filePath("pages"));
        write("schemas/note.xsd", "<xs:schema xmlns:xs='http://www.w3.org/2001/XMLSchema'>"
                                  "<xs:element name='Note' type='xs:int'/></xs:schema>");
        publish(1);
    }

    QString path() const { return m_folder.path(); }

    /// Model 1001, material 492 and theme 0 in that version, and `more` elements.
    void publish(int version, const QString& more = {}) const {
        const QByteArray mark = QByteArray::number(version);
        const QString index =
            QString("<Catalog><Category key='living' kind='model' name='Wohnen' name-en='Living'/>"
                    "<Model id='1001' version='%1' name='Tür' name-en='Door &lt;b>' category='living' "
                    "type='door' "
                    "scaleable='1' priority='2'><Parent>wall</Parent><Parent>ground</Parent><Dimension>"
                    "<Width>885</Width><Height>2010</Height><Depth>120</Depth></Dimension>%2</Model>"
                    "<Material id='492' version='%1' name='Eiche' "
                    "name-en='Oak'><Parent>ground</Parent>%3</Material>"
                    "<Theme id='0' version='%1' name='Wiese' name-en='Meadow' normal='1' ground-size='12000' "
                    "base-size='200'>%4</Theme>%5</Catalog>")
                .arg(mark, pack("1001.zip", {{"1001.vbx", "mesh" + mark}, {"wood" + mark + ".jpg", "wood"}}),
                     pack("492.zip", {{"492.vyc", "oak" + mark}, {"oak.jpg", "planks"}}),
                     pack("theme-0.zip", {{"cube_up.jpg", "sky"}, {"ground_diff.jpg", "grass" + mark}}),
                     more);
        write("catalog/index.xml", index.toUtf8());
    }

    void write(const QString& name, const QByteArray& content) const {
        QFile file(m_folder.filePath(name));
        QFileInfo(file).dir().mkpath(".");
        file.open(QIODevice::WriteOnly);
        file.write(content);
    }

private:
    QString pack(const QString& name, const Members& members) const {
        const QByteArray archive = zipOf(members);
        write("catalog/" + name, archive);
        return packageOf(name, archive);
    }

    QTemporaryDir m_folder;
};

} // namespace Brenlix::TESTS
