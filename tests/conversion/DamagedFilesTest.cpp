#include "globals/files/PassPhrase.h"
#include "tests/conversion/Files3ds.h"
#include "tests/conversion/FilesKmz.h"
#include "tests/conversion/models.h"

#include <functional>
#include <random>

using namespace Brenlix;
using namespace Brenlix::TESTS;

namespace {

constexpr int FILES = 2000; ///< of each kind

using Damage = std::function<void(QByteArray&, std::mt19937&)>;

void damageBytes(QByteArray& content, std::mt19937& random) {
    const int at = random() % content.size();
    switch (random() % 5) {
    case 0:
        content.replace(at, 4, QByteArray(4, random() % 2 ? '\0' : '\xFF'));
        break;
    case 1:
        content.remove(at, 1 + random() % 8);
        break;
    default:
        content[at] = char(random());
    }
}

/// Leaves most documents well-formed, so that the damage gets beyond the parser.
void damageValues(QByteArray& xml, std::mt19937& random) {
    const QByteArray values[] = {"",     "0",   "-1", "7", "4294967295", "2147483647",
                                 "1e39", "nan", "#a", "a", "#mesh"};
    const QByteArray& value = values[random() % std::size(values)];
    const char delimiter = random() % 2 ? '\'' : ' ';
    const int begin = xml.indexOf(delimiter == ' ' ? QByteArray(" 0") : "='", random() % xml.size());
    if (begin < 0) return;
    if (delimiter == ' ')
        xml.replace(begin + 1, 1, value);
    else
        xml.replace(begin + 2, xml.indexOf('\'', begin + 2) - begin - 2, value);
}

/// Every file is either refused with a line in its log, or gives a sound geometry.
void readDamaged(const QByteArray& original, const Damage& damage,
                 const std::function<QString(const QByteArray&)>& write) {
    ASSERT_TRUE(readModel(write(original)));
    std::mt19937 random(1);
    int refused = 0;
    for (int i = 0; i < FILES; ++i) {
        QByteArray content = original;
        const bool isCut = i % 10 == 0;
        if (isCut)
            content.truncate(random() % (content.size() - 8)); // an archive can do without its last bytes
        for (int n = isCut ? 0 : 1 + random() % 4; n > 0; --n)
            damage(content, random);

        const SmartPtr<MODEL::Object> object = readModel(write(content));
        ASSERT_FALSE(object && isCut) << "file " << i;
        ASSERT_EQ(takeConversionLog("damaged").contains("ERROR"), !object) << "file " << i;
        ASSERT_TRUE(!object || isSound(object->getGeometry())) << "file " << i;
        refused += !object;
    }
    EXPECT_GT(refused, FILES / 4);
    EXPECT_LT(refused, FILES) << "no file got as far as a geometry";
}

QByteArray sound3ds() {
    using namespace FILES_3DS;
    Mesh mesh = box("leg", {0, 0, 0}, {5, 5, 70});
    mesh.texels.assign(8, {0.5f, 0.5f});
    mesh.faces[0].smoothing = mesh.faces[4].smoothing = 1;
    return file(
        material("wood", {9, 8, 7}, diffuseMap("wood.png", chunk(LIB3DS_MAT_MAP_USCALE, floats({2})))) +
            mesh.wear("wood", {0, 1, 2}).bytes(),
        Node{"$$$DUMMY"}.bytes() + Node{"leg", 1, 0}.bytes() + Node{"leg", 2, 1, {50, 0, 0}, 30}.bytes());
}

QByteArray soundCollada() {
    FILES_KMZ::Document document;
    document.libraries = FILES_KMZ::texturedMaterial("paint", "wood.png");
    document.mesh.replace("<p>", "<input semantic='NORMAL' source='#points' offset='0'/>"
                                 "<input semantic='TEXCOORD' source='#points' offset='0'/><p>");
    document.nodes = "<node id='a'><rotate>1 0 0 90</rotate><skew>9 0 1 0 1 0 0</skew>" + document.nodes +
                     "</node><node id='b'><matrix>1 0 0 0 0 1 0 0 0 0 1 0 0 0 0 1</matrix><instance_node "
                     "url='#a'/></node>";
    return document.xml();
}

} // namespace

TEST(DamagedFiles, Of3ds) {
    readDamaged(sound3ds(), damageBytes,
                [](const QByteArray& content) { return writeFile("damaged.3ds", content); });
}

TEST(DamagedFiles, OfVbx) {
    readDamaged(DataFileCreator::encryptData(sound3ds(), passPhrase(PassPhrase::MODEL_FILES)), damageBytes,
                [](const QByteArray& content) { return writeFile("damaged.vbx", content); });
}

TEST(DamagedFiles, OfKmzArchives) {
    const QString sound = FILES_KMZ::writeKmz("sound.kmz", soundCollada(), {{"models/wood.png", "image"}});
    readDamaged(readFile(sound), damageBytes,
                [](const QByteArray& content) { return writeFile("damaged.kmz", content); });
}

TEST(DamagedFiles, OfColladaDocuments) {
    readDamaged(soundCollada(), damageValues,
                [](const QByteArray& xml) { return FILES_KMZ::writeKmz("damaged.kmz", xml); });
}
