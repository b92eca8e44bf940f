#include "globals/files/PassPhrase.h"
#include "globals/settings/ConfigManager.h"

#include <gtest/gtest.h>

using namespace Brenlix;

TEST(PassPhrase, UsersMayReplaceTheInstalledOnes) {
    for (int use = 0; use <= int(PassPhrase::RESOURCES); ++use)
        EXPECT_EQ(passPhrase(PassPhrase(use)).size(), 20) << use;

    ConfigManager::getInstance()->setSetting("Application", "pass_phrase_project_archive", "my own");
    ConfigManager::getInstance()->handleQtVersionChanged();
    EXPECT_EQ(passPhrase(PassPhrase::PROJECT_ARCHIVE), "my own");
    EXPECT_EQ(passPhrase(PassPhrase::PRESETS), installedPassPhrase(PassPhrase::PRESETS));
}
