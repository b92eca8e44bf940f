#include "rozozodozeri/catalog/CatalogCache.h"

#include "globals/errorcodes/PECScopedPusher.h"
#include "globals/logging/logging.h"
#include "globals/settings/ConfigManager.h"
#include "rozozodozeri/ConnectionManager.h"
#include "rozozodozeri/MaterialMetaData.h"
#include "rozozodozeri/ModelMetaData.h"
#include "rozozodozeri/catalog/PackageFile.h"
#include "rozozodozeri/transport/Request.h"
#include "rozozodozeri/transport/TimeLimits.h"

#include <QDir>

namespace Brenlix::ROZOZODOZERI {

namespace {

/// The main file comes last: whoever finds it can count on its images.
ConnectionError install(const PackageFile& package, const CatalogKind& kind, const QString& id,
                        const QString& localPath) {
    const QString mainFile = id + kind.suffix;
    QStringList images = package.getMembers();
    if (!images.removeOne(mainFile))
        return {ConnectionError::E_CE_BAD_REPLY, "The package lacks " + mainFile + '.'};

    (ConfigManager::getInstance()->*kind.removeVersions)(id);
    const QDir folder(ConfigManager::getPath(kind.images) + id);
    if (!images.isEmpty()) folder.mkpath(".");
    for (const QString& image : images)
        if (const ConnectionError error = package.extract(image, folder.filePath(image))) return error;
    return package.extract(mainFile, localPath);
}

} // namespace

template<typename MetaData>
CatalogCache<MetaData>::CatalogCache(const CatalogKind& kind) : m_kind(kind) {
    connect(ConnectionManager::getInstance(), &ConnectionManager::serverChanged, this, [this] {
        m_known.clear();
        m_unknown.clear();
    });
}

template<typename MetaData>
MetaData* CatalogCache<MetaData>::get(const QUrl& url) {
    const QString id = UrlManager::getInstance()->getComponent(m_kind.url, url);
    return MetaDataBase::isCatalogId(id) ? get(id) : nullptr;
}

template<typename MetaData>
void CatalogCache<MetaData>::refresh() {
    for (const QString& id : m_known.keys())
        if (MetaData* const former = m_known.take(id); !fetch(id)) m_known[id] = former;
}

template<typename MetaData>
MetaData* CatalogCache<MetaData>::fetch(const QString& id) {
    if (!MetaDataBase::isCatalogId(id)) {
        logError(QString("The %1 id to download the %1 metadata is invalid.").arg(m_kind.noun));
        return nullptr;
    }
    if (!m_unknown.value(id).hasExpired() || Request::isServerDead()) return nullptr;

    const PECScopedPusher step(m_kind.metaDataStep);
    if (m_kind.announceLookUp) m_kind.announceLookUp();
    Request request(Request::GET, UrlManager::getInstance()->getUrl(m_kind.url, id), Request::BRIEF);
    if (request.send()) {
        // A second look-up may have run inside the wait for this one.
        if (MetaData* known = m_known.value(id)) return known;
        const MetaData metaData(request.getResponse().firstChildElement(m_kind.element));
        if (metaData.isValid() && metaData.getCatalogId() == id)
            return m_known[id] = &m_all.emplace_back(metaData);
        request.reject("The metadata are invalid.");
    }
    if (!request.getError().isServerDead()) m_unknown[id].setRemainingTime(timeLimits().memory);
    return nullptr;
}

template<typename MetaData>
void CatalogCache<MetaData>::startDownload(const MetaData* metaData) const {
    if (!metaData || !metaData->isValid()) return;
    const QString id = metaData->getCatalogId();
    const QString localPath = metaData->getLocalPath();
    if (QFile::exists(localPath)) return;

    const PECScopedPusher step(m_kind.downloadStep);
    PackageFile::download(m_kind.download, id, metaData->getPackage(),
                          [kind = m_kind, id, localPath](const PackageFile& package) {
                              return install(package, kind, id, localPath);
                          });
}

template class CatalogCache<ModelMetaData>;
template class CatalogCache<MaterialMetaData>;

} // namespace Brenlix::ROZOZODOZERI
