#include "conversion/ObjWriter.h"

#include "globals/files/DataFileCreator.h"
#include "globals/files/PassPhrase.h"
#include "globals/settings/ConfigManager.h"
#include "globals/settings/PresetManager.h"
#include "globals/settings/platform.h"
#include "model/BaseBoard.h"
#include "model/ModelParser.h"
#include "tests/conversion/Dialogs.h"
#include "tests/conversion/models.h"
#include "tests/support/FullDisk.h"
#include "tests/support/ReferenceRoom.h"

#include <QDirIterator>
#include <QScopedValueRollback>
#include <QTemporaryDir>
#include <gmock/gmock.h>

using namespace Brenlix;
using namespace Brenlix::TESTS;
using BASE::Vector3;
using testing::HasSubstr;

namespace {

using Files = std::map<std::string, std::string>;

/// Presets come from an installed file and have no setter.
QScopedValueRollback<QVariant> withPreset(E_PresetValue preset, bool value) {
    return QScopedValueRollback<QVariant>(const_cast<QVariant&>(PresetManager::getPreset(preset)), value);
}

SmartPtr<BASE::Geometry> triangle(bool withNormals, bool withTexCoords) {
    const SmartPtr<BASE::Geometry> geometry = new BASE::Geometry;
    for (const Vector3& point : {Vector3(0, 0, 0), Vector3(1.5f, 0, 0), Vector3(0, 1234567, 0)}) {
        BASE::Vertex vertex(point);
        if (withNormals) vertex.setNormal({0, 0, 2});
        if (withTexCoords) vertex.addTexCoord({0.5f, point.x() / 6});
        geometry->getVertexDataRef().addVertex(vertex);
    }
    geometry->getTriangleDataRef().addTriangle({0, 1, 2});
    return geometry;
}

/// A room whose surfaces have no meshes, so that the files hold only what a test puts in.
struct ObjWriterTest : testing::Test {
    ObjWriterTest() {
        platform().question = [](const QString&, const QString&) { return true; };
        MODEL::ModelParser parser(room.floorplan);
        for (const SmartPtr<MODEL::Plane>& plane : parser.parse().getFoundPlanes())
            plane->removeGeometry();
    }

    SmartPtr<MODEL::Object> put(const SmartPtr<BASE::Geometry>& geometry) {
        const SmartPtr<MODEL::Plane> wall = room.plane(0, MODEL::E_PLANE_INNERWALL);
        wall->setOperationStatus({}, {}, {});
        const SmartPtr<MODEL::Object> object = new MODEL::Object(wall.get());
        object->setGeometry(geometry);
        wall->addObject(object);
        return object;
    }

    SmartPtr<MODEL::Object> putTextured(const std::string& image) {
        const SmartPtr<BASE::Material> material = new BASE::Material;
        material->setDiffuseTexture(new BASE::Texture);
        material->getDiffuseTexture()->setFileName(image);
        const SmartPtr<BASE::Geometry> geometry = triangle(true, true);
        geometry->addMaterialLayer(new BASE::MaterialLayer(material, 0));
        return put(geometry);
    }

    bool write(bool reverseFaces = true, bool flipU = false, bool flipV = true) {
        return CONVERSION::ObjWriter(room.floorplan, true, reverseFaces, flipU, flipV).write();
    }

    /// All that is in the target folder; folders are empty entries.
    Files files() const {
        Files all;
        const QDir::Filters everything = QDir::AllEntries | QDir::Hidden | QDir::NoDotAndDotDot;
        for (QDirIterator entry(target.path(), everything, QDirIterator::Subdirectories); entry.hasNext();) {
            const QString path = entry.next();
            all[QDir(target.path()).relativeFilePath(path).toStdString()] = readFile(path).toStdString();
        }
        return all;
    }

    const QString data = ConfigManager::getPath(E_PT_DATA);
    ReferenceRoom room;
    QTemporaryDir target;
    Dialogs dialogs{target.path()};
};

} // namespace

TEST_F(ObjWriterTest, WritesEachPartIntoFilesOfItsOwn) {
    const SmartPtr<MODEL::Object> object = put(triangle(true, true));
    object->setTranslation({10, 0, 0});
    const std::string id = object->getObjectId(), group = object->getGeometry()->getObjectId();
    ASSERT_TRUE(write());
    EXPECT_EQ(dialogs.message, "Erfolg: Erfolg bei der Konvertierung");
    EXPECT_EQ(dialogs.progress.toStdString(), "12 von 13\nSchreibe Geometrien " + id)
        << "floor, 4 walls, object";

    Files written = files();
    EXPECT_EQ(written[id + ".obj"], "o " + id + "\ns 1 \nmtllib ./" + id + ".mtl\ng " + group + "\nusemtl " +
                                        group +
                                        "\nv 10 0 0 \nv 11.5 0 0 \nv 10 1.23457e+06 0 \n\n"
                                        "vt 0.5 0 \nvt 0.5 -0.25 \nvt 0.5 0 \n\n"
                                        "vn 0 0 1 \nvn 0 0 1 \nvn 0 0 1 \n\nf 2/2/2 3/3/3 1/1/1  \n\n");
    EXPECT_EQ(written[id + ".mtl"],
              "newmtl " + group +
                  "\n\nKa 0.301961 0.301961 0.301961\nKd 1 1 1\nKs 0 0 0\nNs 32\nd 1\nTr 0\n\n");
    EXPECT_TRUE(written.count(room.plane(1, MODEL::E_PLANE_INNERWALL)->getObjectId() + ".obj"));
    EXPECT_FALSE(written.count(room.plane(1, MODEL::E_PLANE_OUTERWALL)->getObjectId() + ".obj"));
    EXPECT_TRUE(written.count("textures/default"));
}

TEST_F(ObjWriterTest, LeavesOutStripsThatAreSwitchedOff) {
    std::map<bool, std::string> files;
    const SmartPtr<MODEL::Plane> wall = room.plane(0, MODEL::E_PLANE_INNERWALL);
    for (const bool isShown : {true, false}) {
        const SmartPtr<MODEL::EndStrip> strip = new MODEL::BaseBoard;
        const SmartPtr<MODEL::Plane> front = new MODEL::Plane(strip, MODEL::E_PLANE_INNERENDSTRIP);
        strip->setVisibility(isShown);
        strip->addPlane(front);
        wall->addEndStrip(strip);
        files[isShown] = front->getObjectId() + ".obj";
    }
    ASSERT_TRUE(write());
    EXPECT_TRUE(this->files().count(files[true]));
    EXPECT_FALSE(this->files().count(files[false]));
}

TEST_F(ObjWriterTest, CountsOnThroughASingleFile) {
    const auto singleFile = withPreset(E_PV_OBJ_EXPORT_WRITE_SINGLE_FILE, true);
    std::map<std::string, SmartPtr<MODEL::Object>> inOrder;
    for (int i = 0; i < 4; ++i) {
        const SmartPtr<MODEL::Object> object = put(nullptr);
        inOrder[object->getObjectId()] = object;
    }
    int kind = 0;
    for (const auto& [id, object] : inOrder) {
        object->setGeometry(triangle(kind & 1, kind & 2));
        ++kind;
    }
    ASSERT_TRUE(write(false, true, false));

    const QString obj = QString::fromStdString(files()["project.obj"]);
    EXPECT_TRUE(obj.startsWith("o project\ns 1 \nmtllib ./materials.mtl\ng "));
    EXPECT_TRUE(obj.contains("vt -0.5 0.25 \n"));
    EXPECT_EQ(obj.split('\n').filter("f ").join('|').toStdString(),
              "f 1 3 2 |f 4//1 6//3 5//2  |f 7/1 9/3 8/2  |f 10/4/4 12/6/6 11/5/5  ");
    EXPECT_EQ(QString::fromStdString(files()["materials.mtl"]).count("newmtl"), 4);
}

TEST_F(ObjWriterTest, CopiesTexturesInTheClearAndNeverLeavesItsFolders) {
    const QByteArray image(40, 'i');
    writeFile(data + "model/adds/417/a/b/wood.jpg",
              DataFileCreator::encryptData(image, passPhrase(PassPhrase::TEXTURES)));
    writeFile(data + "model/417/a/b/wood.jpg", "namesake");
    writeFile(data + "plain.png", "plain");
    writeFile(data + "default_wall_diff.jpg", "plaster");
    writeFile(data + "../secret.png", "secret");
    const struct {
        std::string source, inFolders, flat, content;
    } cases[] = {
        {"model/adds/417/a/b/wood.jpg", "model/417/a/b/wood.jpg", "model_417_a_b_wood.jpg",
         image.toStdString()},
        {"model/417/a/b/wood.jpg", "model/417/a/b/2_wood.jpg", "model_417_a_b_2_wood.jpg", "namesake"},
        {"PLAIN.PNG", "PLAIN.PNG", "PLAIN.PNG", "plain"},
        {"../secret.png", "secret.png", "secret.png", ""},
        {"/a\nKd 0", "a_Kd 0", "a_Kd 0", ""},
        {"DEFAULT_WALL_DIFF.JPG", "default/DEFAULT_WALL_DIFF.JPG", "default/DEFAULT_WALL_DIFF.JPG",
         "plaster"},
    };
    std::vector<std::string> ids;
    for (const auto& texture : cases)
        ids.push_back(putTextured(texture.source)->getObjectId());

    for (const bool folders : {true, false}) {
        const auto preset = withPreset(E_PV_OBJ_EXPORT_USE_TEXTURE_SUBFOLDER, folders);
        ASSERT_TRUE(write());
        EXPECT_THAT(dialogs.message.toStdString(), HasSubstr("nicht gefunden wurden: 2"));
        Files written = files();
        for (size_t i = 0; i < ids.size(); ++i) {
            const std::string name = "textures/" + (folders ? cases[i].inFolders : cases[i].flat);
            EXPECT_THAT(written[ids[i] + ".mtl"],
                        HasSubstr("Kd 1 1 1\nmap_Kd -o 0 0 -s 1 1 " + name + "\nKs"));
            EXPECT_EQ(written[name], cases[i].content) << name;
        }
    }
}

TEST_F(ObjWriterTest, ReplacesAnEarlierExportAsAWholeAndOnlyIfTheUserAgrees) {
    writeFile(data + "model/9/old.jpg", "old");
    writeFile(data + "model/9/new.jpg", "new");
    const SmartPtr<MODEL::Object> object = putTextured("model/9/old.jpg");
    ASSERT_TRUE(write());
    writeFile(target.filePath("other.obj"), "o mine\n");
    writeFile(target.filePath("textures/mine.jpg"), "mine");
    const Files before = files();

    room.plane(0, MODEL::E_PLANE_INNERWALL)->removeObject(object);
    putTextured("model/9/new.jpg");
    QStringList questions;
    platform().question = [&questions](const QString&, const QString& text) {
        questions << text;
        return questions.size() > 1;
    };
    EXPECT_FALSE(write());
    EXPECT_EQ(files(), before);
    EXPECT_TRUE(write());
    ASSERT_EQ(questions.size(), 2);

    Files after = files();
    EXPECT_EQ(after.size(), before.size());
    EXPECT_FALSE(after.count(object->getObjectId() + ".obj") + after.count(object->getObjectId() + ".mtl") +
                 after.count("textures/model/9/old.jpg"));
    EXPECT_EQ(after["other.obj"], "o mine\n");
    EXPECT_EQ(after["textures/mine.jpg"], "mine");
}

TEST_F(ObjWriterTest, LeavesTheEarlierExportAsItWasWhenItFails) {
    const SmartPtr<MODEL::Object> object = put(triangle(true, true));
    ASSERT_TRUE(write());
    object->setTranslation({10, 0, 0});
    writeFile(data + "model/9/wood.jpg", "wood");
    putTextured("model/9/wood.jpg");
    const auto expectNoChange = [&](const char* why) {
        const Files before = files();
        EXPECT_FALSE(write()) << why;
        EXPECT_EQ(dialogs.message, "Fehler: Fehler bei der Konvertierung");
        EXPECT_EQ(files(), before) << why;
    };

    {
        const FullDisk full(100);
        expectNoChange("a full disk");
    }

    writeFile(data + "textures.png", "");
    const SmartPtr<MODEL::Object> broken = putTextured("textures.png");
    expectNoChange("an empty texture");

    writeFile(data + "textures.png", "image");
    QDir(target.path()).mkpath("textures/textures.png");
    expectNoChange("a folder in the way of the last file");
}

TEST(ObjWriter, DoesNothingWithoutAPlanOrAFolder) {
    Dialogs cancelling({});
    EXPECT_FALSE(CONVERSION::ObjWriter(nullptr, false, true, false, true).write());
    EXPECT_FALSE(CONVERSION::ObjWriter(new MODEL::Floorplan, true, true, false, true).write());
    EXPECT_EQ(cancelling.message, "");
}
