#include "app/options/GraphicSettings.h"
#include "globals/settings/ConfigManager.h"
#include "renderhost/OgreWidget.h"
#include "tests/app/Program.h"

#include <QDir>
#include <gtest/gtest.h>

using namespace Brenlix;

namespace {

/// Older cards have no multisampling, nor have some virtual ones. The driver that stands in for them takes
/// minutes at a better quality.
TEST(Photo, IsTakenOnACardWithOneSamplePerPixel) {
    constexpr const char* DRIVER = "softpipe";
    qputenv("GALLIUM_DRIVER", DRIVER);
    GraphicSettings simplest;
    simplest.limitTo(GraphicSettings::LOW);
    simplest.store(DRIVER);
    TESTS::Program program;
    ASSERT_EQ(RENDERHOST::OgreWidget::getGraphicsInfo().mostSamples, 1);

    program.buildRoom();
    program.action(Actions::PHOTO).trigger();
    EXPECT_EQ(program.messageBoxes.takeTitles(), QStringList());
    const QFileInfoList photos = QDir(ConfigManager::getPath(E_PT_USER_SCREENSHOT)).entryInfoList({"*.png"});
    ASSERT_EQ(photos.size(), 1);
    const QImage photo(photos.front().filePath());
    EXPECT_NE(photo.pixelColor(photo.rect().center()), photo.pixelColor(0, 0)) << "it shows the room";
}

} // namespace
