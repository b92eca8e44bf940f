#pragma once

#include "globals/errorcodes/PotentialErrorCode.h"
#include "globals/settings/PathType.h"
#include "rozozodozeri/Download.h"
#include "rozozodozeri/UrlManager.h"

#include <QDeadlineTimer>
#include <QHash>
#include <deque>

namespace Brenlix {
class ConfigManager;
}

namespace Brenlix::ROZOZODOZERI {

/// All in which the catalog's models differ from its materials, for the client.
struct CatalogKind {
    const char* noun;    ///< for the log
    const char* element; ///< of its metadata
    const char* suffix;  ///< of the main file in its package
    UrlManager::E_UrlType url;
    E_DownloadType download;
    E_PathType images; ///< holds a folder for each id
    void (ConfigManager::*removeVersions)(const QString& id);
    E_PotentialErrorCode metaDataStep;
    E_PotentialErrorCode downloadStep;
    void (*announceLookUp)(); ///< may be null
};

/// The metadata of one kind that have been fetched, and the downloads of their files.
/// Exists for `ModelMetaData` and `MaterialMetaData`.
template<typename MetaData>
class CatalogCache : public QObject {
public:
    explicit CatalogCache(const CatalogKind& kind);

    MetaData* get(const QString& id) {
        MetaData* known = m_known.value(id);
        return known ? known : fetch(id);
    }
    MetaData* get(const QUrl& url);
    void refresh(); ///< what can't be had anew stays

    void startDownload(const MetaData* metaData) const;

private:
    MetaData* fetch(const QString& id);

    const CatalogKind m_kind;
    std::deque<MetaData> m_all; ///< also those of an earlier server: somebody may point to them
    QHash<QString, MetaData*> m_known;
    QHash<QString, QDeadlineTimer> m_unknown; ///< until when
};

} // namespace Brenlix::ROZOZODOZERI
