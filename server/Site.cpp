#include "server/Site.h"

#include "globals/filenames.h"

#include <pwd.h>
#include <unistd.h>

namespace Brenlix::SERVER {

namespace {

/// The program names the user's autosave after it.
QString systemUserName() {
    passwd entry{};
    passwd* found = nullptr;
    char texts[4096];
    getpwuid_r(getuid(), &entry, texts, sizeof texts, &found);
    QString name = found ? QString::fromLocal8Bit(found->pw_name) : qEnvironmentVariable("USER");
    name = name.section('\\', -1); // without a domain
    return isPlainFileName(name) ? name : "user";
}

} // namespace

Site::Site(const QString& resourceFolder, const QString& dataFolder)
    : resources(resourceFolder), catalog(resource(CATALOG_INDEX)), storage(dataFolder),
      userName(systemUserName()) {}

} // namespace Brenlix::SERVER
