#include "conversion/Reader3D.h"

#include "conversion/Converter.h"
#include "globals/files/DataFileCreator.h"
#include "globals/files/PassPhrase.h"
#include "tests/conversion/Files3ds.h"
#include "tests/conversion/FilesKmz.h"
#include "tests/conversion/models.h"
#include "tests/support/RecordedLog.h"

#include <QCalendar>
#include <gmock/gmock.h>
#include <thread>

using namespace Brenlix;
using namespace Brenlix::TESTS;
using BASE::Vector3;
using CONVERSION::Reader3D;
using testing::HasSubstr;

namespace {

const Vector3 BRICK_MIN(0, 0, -20), BRICK_MAX(10, 30, 0);

QByteArray brick() {
    return FILES_3DS::file(FILES_3DS::box("brick", {0, 0, 0}, {10, 20, 30}).bytes());
}

} // namespace

TEST(Reader3D, ReadsEncipheredModelsAsBlobAndAsArchive) {
    const QString phrase = passPhrase(PassPhrase::MODEL_FILES);
    EXPECT_TRUE(hasBounds(geometryOf("blob.VBX", DataFileCreator::encryptData(brick(), phrase)), BRICK_MIN,
                          BRICK_MAX));
    EXPECT_FALSE(geometryOf("other.vbx", DataFileCreator::encryptData(brick(), "another phrase")));

    ASSERT_TRUE(DataFileCreator().createArchivFromData({{"a.txt", "text"}, {"b.3DS", brick()}}, "archive.vbx",
                                                       phrase));
    EXPECT_TRUE(hasBounds(readModel("archive.vbx")->getGeometry(), BRICK_MIN, BRICK_MAX));
}

TEST(Reader3D, LogsWhyAFileIsRefusedAndLeavesTheTargetAlone) {
    RecordedLog activeLog;
    const SmartPtr<MODEL::Object> target = new MODEL::Object;
    EXPECT_FALSE(Reader3D(nullptr).load3DFile("missing.3ds", target));
    EXPECT_FALSE(Reader3D(nullptr).load3DFile(QFileInfo(writeFile("chair.obj", brick())), target));
    EXPECT_FALSE(Reader3D(nullptr).load3DFile(QFileInfo(writeFile("chair.3ds", "rubbish")), target));

    EXPECT_FALSE(target->getGeometry());
    EXPECT_THAT(activeLog.takeTexts(),
                testing::ElementsAre("Could not convert object because geometry file does not exist."));
    EXPECT_THAT(
        takeConversionLog("chair").toStdString(),
        testing::AllOf(HasSubstr("Could not convert object because geometry file has unsupported format."),
                       HasSubstr("An error occured while the conversion of an object.")));
}

TEST(Reader3D, CopiesAModelThatIsInUseAsItHasBeenFitted) {
    writeFile("brick.3ds", brick());
    SmartPtr<MODEL::Object> first = readModel("brick.3ds");
    first->getGeometry()->transform(BASE::Matrix4x4(BASE::Scaling(2, 2, 2)));
    first->getGeometry()->getMaterial(0)->setSystemGlowFactor(1);

    const SmartPtr<MODEL::Object> second = new MODEL::Object;
    EXPECT_TRUE(Reader3D("brick.3ds", second).wasGeometryRestored());
    EXPECT_NE(second->getGeometry(), first->getGeometry());
    EXPECT_TRUE(hasBounds(second->getGeometry(), BRICK_MIN * 2, BRICK_MAX * 2));
    EXPECT_EQ(second->getGeometry()->getMaterial(0)->getSystemGlowFactor(), 0);
    EXPECT_EQ(first->getGeometry()->getMaterial(0)->getSystemGlowFactor(), 1);

    Reader3D scaling(nullptr);
    scaling.setScale(3);
    EXPECT_TRUE(
        hasBounds(scaling.load3DFile("brick.3ds", nullptr)->getGeometry(), BRICK_MIN * 3, BRICK_MAX * 3));

    first = nullptr;
    EXPECT_FALSE(Reader3D("brick.3ds", nullptr).wasGeometryRestored());
}

TEST(Reader3D, ReadsAKmzModelOnlyOnce) {
    FILES_KMZ::writeKmz("brick.kmz", FILES_KMZ::Document().xml());
    const SmartPtr<MODEL::Object> first = readModel("brick.kmz");
    ASSERT_TRUE(first);
    EXPECT_TRUE(Reader3D("brick.kmz", nullptr).wasGeometryRestored());
}

TEST(Reader3D, GivesTheExtentsOfSoundFilesOnly) {
    writeFile("brick.3ds", brick());
    writeFile("half.3ds", brick().left(100));
    Reader3D reader(nullptr);
    reader.setScale(1, 2, 3);
    SmartPtr<BASE::BoundingBox3> box;
    EXPECT_FALSE(reader.getExtents(box, "missing.3ds"));
    EXPECT_FALSE(reader.getExtents(box, "half.3ds"));
    EXPECT_FALSE(box);
    ASSERT_TRUE(reader.getExtents(box, "brick.3ds"));
    EXPECT_EQ(box->getMinimum(), Vector3(0, 0, -60));
    EXPECT_EQ(box->getMaximum(), Vector3(10, 60, 0));
}

TEST(Reader3D, ReadsOnManyThreadsEachWithItsOwnLog) {
    constexpr int THREADS = 6, ROUNDS = 30;
    QCalendar(); // Qt makes it at its first use, which must be in a single thread
    std::vector<std::thread> threads;
    for (int i = 0; i < THREADS; ++i) {
        threads.emplace_back([=, name = QString("model%1").arg(i)] {
            for (int round = 0; round < ROUNDS; ++round) {
                EXPECT_TRUE(hasBounds(geometryOf(name + ".3ds", brick()), BRICK_MIN, BRICK_MAX));
                EXPECT_FALSE(geometryOf(name + ".3ds", brick().left(100)));
            }
            EXPECT_EQ(takeConversionLog(name).count("is damaged"), ROUNDS);
        });
    }
    for (std::thread& thread : threads)
        thread.join();
}
