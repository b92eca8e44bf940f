// Enciphers a list of presets into the file that the programs read: write-presets LIST TARGET

#include "globals/files/DataFileCreator.h"
#include "globals/files/PassPhrase.h"
#include "globals/settings/ConfigManager.h"

#include <QCoreApplication>
#include <cstdio>

using namespace Brenlix;

int main(int argc, char** argv) {
    const QCoreApplication application(argc, argv);
    const QStringList arguments = QCoreApplication::arguments();
    if (arguments.size() != 3) {
        std::fputs("Usage: write-presets LIST TARGET\n", stderr);
        return 2;
    }
    const QByteArray blob =
        DataFileCreator().encryptFile(arguments[1], installedPassPhrase(PassPhrase::PRESETS));
    if (!ConfigManager::writeDataToFile(arguments[2], blob, false)) {
        std::fprintf(stderr, "Can't write %s from %s\n", argv[2], argv[1]);
        return 1;
    }
    return 0;
}
