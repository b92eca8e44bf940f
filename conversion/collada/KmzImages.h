#pragma once

#include <QHash>
#include <QSet>
#include <QString>
#include <string>

namespace Brenlix {
class DataFileReader;
}

namespace Brenlix::CONVERSION {

/// Unpacks the images of a KMZ archive to where the renderer finds them: "kmz/adds/<name of the archive>/"
/// in the data folder. No name from the archive can lead anywhere else.
class KmzImages {
public:
    explicit KmzImages(const DataFileReader& archive);

    /// The texture's name, relative to the data folder, for a path as the COLLADA document gives it. Empty
    /// when there is no such image or it can't be stored.
    std::string unpack(const std::string& path);

private:
    QString findMember(QString path) const; ///< its key, or empty
    QString store(const QString& key);

    const DataFileReader& m_archive;
    QString m_documentFolder;
    QHash<QString, std::string> m_members; ///< by their keys: paths in lower case, with slashes
    QHash<QString, QString> m_textures;    ///< by the same keys
    QSet<QString> m_usedNames;
};

} // namespace Brenlix::CONVERSION
