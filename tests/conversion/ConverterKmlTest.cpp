#include "conversion/ConverterKml.h"

#include "conversion/IndirectIndex.h"
#include "conversion/Reader3D.h"
#include "globals/files/TextureFiles.h"
#include "globals/settings/ConfigManager.h"
#include "tests/conversion/FilesKmz.h"
#include "tests/conversion/models.h"

#include <gmock/gmock.h>

using namespace Brenlix;
using namespace Brenlix::TESTS;
using namespace Brenlix::TESTS::FILES_KMZ;
using BASE::Color;
using BASE::Vector2;
using BASE::Vector3;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {

SmartPtr<BASE::Geometry> convert(const QByteArray& collada, const QMap<QString, QByteArray>& members = {}) {
    const SmartPtr<MODEL::Object> object = readModel(writeKmz("model.kmz", collada, members));
    return object ? object->getGeometry() : nullptr;
}

QString node(const QString& content) {
    return "<node>" + content + "</node>";
}

/// Gives access to what a converter offers to its subclasses.
struct Merging : CONVERSION::ConverterKml {
    using ConverterKml::mergeNormals;
    using ConverterKml::mergeTextureCoords;
};

} // namespace

TEST(ConverterKml, PlacesInstancesAsColladaDefinesIt) {
    const QString shape = Document::instance(), quarter = "<rotate>0 2 0 90</rotate>";
    const struct {
        const char* what;
        QString asset, nodes;
        Vector3 min, max;
        double volume = 1;
    } cases[] = {
        {"metres without a unit", "<title/>", node(shape), {0, 0, 0}, {100, 200, 300}, 1e6},
        {"inches with z up",
         "<unit meter='0.0254'/><up_axis>Z_UP</up_axis>",
         node(shape),
         {0, 0, -5.08f},
         {2.54f, 7.62f, 0},
         2.54 * 2.54 * 2.54},
        {"x up", "<unit meter='0.01'/><up_axis>X_UP</up_axis>", node(shape), {-2, 0, 0}, {0, 1, 3}},
        {"moved in a turned group",
         {},
         node(quarter + node("<translate>10 0 0</translate>" + shape)),
         {0, 0, -11},
         {3, 2, -10}},
        {"turned about a hinge",
         {},
         node("<translate>1 0 0</translate>" + quarter + "<translate>-1 0 0</translate>" + shape),
         {1, 0, 0},
         {4, 2, 1}},
        {"a matrix by rows",
         {},
         node("<matrix>2 0 0 +5 0 1 0 6 0 0 1 7e0 0 0 0 1 99</matrix>" + shape),
         {5, 6, 7},
         {7, 8, 10},
         2},
        {"mirrored", {}, node("<scale>-1 1 1</scale>" + shape), {-1, 0, 0}, {0, 2, 3}},
        {"skewed", {}, node("<skew>45 0 1 0 1 0 0</skew>" + shape), {0, 0, 0}, {2, 2, 3}},
        {"a short transform", {}, node("<scale>5 5</scale>" + shape), {0, 0, 0}, {1, 2, 3}},
        {"an instance of a node",
         {},
         node("<node id='leg'><translate>1 0 0</translate>" + shape + "</node>") +
             node("<translate>0 10 0</translate><instance_node url='#leg'/>"),
         {1, 0, 0},
         {2, 12, 3},
         2},
    };
    for (const auto& [what, asset, nodes, min, max, volume] : cases) {
        SCOPED_TRACE(what);
        Document document;
        if (!asset.isEmpty()) document.asset = asset;
        document.nodes = nodes;
        const SmartPtr<BASE::Geometry> geometry = convert(document.xml());
        ASSERT_TRUE(hasBounds(geometry, min, max));
        EXPECT_NEAR(volumeOf(geometry) / volume, 1, 0.001);
        EXPECT_TRUE(normalsFollowTheWinding(geometry));
        EXPECT_TRUE(isSound(geometry));
    }
}

TEST(ConverterKml, TakesNormalsAndCoordinatesFromTheVerticesOrThePrimitive) {
    const auto source = [](const char* id, int stride, const char* numbers) {
        return QString("<source id='%1'><float_array count='4000000000'>%3</float_array><technique_common>"
                       "<accessor stride='%2'/></technique_common></source>")
            .arg(id)
            .arg(stride)
            .arg(numbers);
    };
    const QString sources = source("p", 3, "0 0 0  1 0 0  1 1 0  0 1 0") +
                            source("n", 3, "0 3 4  0 3 4  0 3 4  0 3 4") +
                            source("t", 3, "0 0 9  1 0 9  1 .5 9  0 .5 9") +
                            "<lines count='1'/><vertices id='v'><input semantic='POSITION' source='#p'/>";
    const QString meshes[] = {
        "<input semantic='NORMAL' source='#n'/><input semantic='TEXCOORD' source='#t'/></vertices><triangles "
        "count='2'>"
        "<input semantic='VERTEX' source='#v'/><p>0 1 2</p><p>0 2 3 1</p></triangles>",
        "</vertices><triangles count='2'><input semantic='TEXCOORD' source='#t' offset='1' set='0'/>"
        "<input semantic='TEXCOORD' source='#n' offset='2' set='1'/><input semantic='VERTEX' source='#v' "
        "offset='1'/>"
        "<input semantic='NORMAL' source='#n' offset='0'/><p>3 0 7  2 1 7  1 2 7  0 0 7  0 2 7  0 3 "
        "7</p></triangles>",
    };
    for (const QString& mesh : meshes) {
        Document document;
        document.mesh = sources + mesh;
        const SmartPtr<BASE::Geometry> geometry = convert(document.xml());
        ASSERT_TRUE(geometry);
        EXPECT_EQ(geometry->getNumAllTriangles(), 2u);
        ASSERT_EQ(geometry->getVertexDataRef().getNumVertices(), 4u);
        const BASE::Vertex corner = geometry->getVertexDataRef()[2];
        EXPECT_EQ(corner.getPoint(), Vector3(1, 1, 0));
        EXPECT_EQ(corner.getNormal(), Vector3(0, 0.6f, 0.8f));
        EXPECT_EQ(corner.getTexCoord(0), Vector2(1, -0.5f));
        EXPECT_THAT(takeConversionLog("model").toStdString(), HasSubstr("Lines are not supported, yet"));
    }
}

TEST(ConverterKml, BindsMaterialsForEachInstance) {
    Document document;
    document.libraries =
        material("paint",
                 "<ambient><color>0 0 0</color></ambient><diffuse><color>1 0 "
                 "0</color></diffuse><shininess><float>25</float></shininess>"
                 "<reflectivity><float>0.5</float></reflectivity>",
                 "<extra><technique><double_sided>1</double_sided></technique></extra>") +
        material("glass",
                 "<emission><color>0 1 0 1</color></emission><diffuse><color>0 0 1 0.4 7</color></diffuse>"
                 "<specular><color>1 1</color></specular><_shininess><float>25</float></_shininess>"
                 "<index_of_refraction><float>1.5</float></index_of_refraction>");
    document.nodes = node(Document::instance("paint") + Document::instance("glass") +
                          Document::instance("glass") + Document::instance("missing"));
    const auto parts = partsOf(convert(document.xml()));
    ASSERT_EQ(parts.size(), 3u);
    EXPECT_EQ(parts[0]->getTriangleDataRef().getNumTriangles(), 8u) << "front and back";
    EXPECT_EQ(parts[1]->getTriangleDataRef().getNumTriangles(), 8u) << "two instances";

    const SmartPtr<BASE::Material> paint = parts[0]->getMaterial(0), glass = parts[1]->getMaterial(0);
    EXPECT_EQ(paint->getDiffuseColor(), Color(1.0f, 0.0f, 0.0f, 1.0f));
    EXPECT_EQ(paint->getAmbientColor(), paint->getDiffuseColor());
    EXPECT_EQ(paint->getSpecularColor(), Color(0.75f, 0.75f, 0.75f, 1.0f));
    EXPECT_EQ(paint->getShininess(), 32);
    EXPECT_EQ(paint->getGlowFactor(), 0);
    EXPECT_EQ(paint->getMirroringFactor(), 0.5);
    EXPECT_FALSE(paint->isMirroring());
    EXPECT_EQ(glass->getDiffuseColor(), Color(0.0f, 0.0f, 1.0f, 0.4f));
    EXPECT_EQ(glass->getSpecularColor(), Color(0.0f, 0.0f, 0.0f, 1.0f));
    EXPECT_EQ(glass->getGlowColor(), Color(0.0f, 1.0f, 0.0f, 1.0f));
    EXPECT_EQ(glass->getShininess(), 25);
    EXPECT_EQ(glass->getRefractionIndex(), 1.5);
    EXPECT_EQ(parts[2]->getMaterial(0)->getDiffuseColor().sat(), 0);
}

TEST(ConverterKml, UnpacksTheImagesInUseToWhereTheRendererFindsThem) {
    const QMap<QString, QByteArray> images = {{"images/Old Oak.JPG", "first"},
                                              {"models/old oak.jpg", "second"},
                                              {"../../evil.png", "third"},
                                              {"images/unused.png", "fourth"}};
    const std::pair<const char*, const char*> cases[] = {{"../images/old%20oak.jpg", "first"},
                                                         {"./Old Oak.jpg", "second"},
                                                         {"..\\..\\..\\evil.png", "third"},
                                                         {"missing.png", nullptr},
                                                         {"/etc/passwd", nullptr}};
    Document document;
    document.nodes.clear();
    for (size_t i = 0; i < std::size(cases); ++i) {
        document.libraries += texturedMaterial(QString::number(i), cases[i].first);
        document.nodes += node(Document::instance(QString::number(i)));
    }
    const QDir folder(ConfigManager::getPath(E_PT_DATA) + "kmz/adds/Chair");
    const QString path = writeKmz("Chair.kmz", document.xml(), images);

    CONVERSION::Reader3D reader(nullptr);
    SmartPtr<BASE::BoundingBox3> box;
    EXPECT_TRUE(reader.getExtents(box, path.toStdString()));
    EXPECT_FALSE(folder.exists());

    const auto parts = partsOf(reader.load3DFile(QFileInfo(path), nullptr)->getGeometry());
    EXPECT_EQ(box->getMaximum(), parts[0]->getMax());
    EXPECT_THAT(folder.entryList(QDir::Files), ElementsAre("1_old oak.jpg", "evil.png", "old oak.jpg"));
    for (size_t i = 0; i < std::size(cases); ++i) {
        const SmartPtr<BASE::Texture> texture = parts.at(i)->getMaterial(0)->getDiffuseTexture();
        ASSERT_EQ(texture != nullptr, cases[i].second != nullptr) << cases[i].first;
        if (!texture) continue;
        EXPECT_THAT(texture->getFileName(), testing::StartsWith("kmz/adds/Chair/"));
        EXPECT_EQ(TextureFiles::read(TextureFiles::find({}, texture->getFileName())), cases[i].second);
    }
}

TEST(ConverterKml, FollowsOnlyTheFirstLinkOfAPlacemarkNearTheRoot) {
    const std::pair<QByteArray, bool> cases[] = {
        {"<kml><gx:Tour/><Placemark><Model/></Placemark><Folder>" + placemark("MODELS/model.dae") +
             "</Folder></kml>",
         true},
        {"<kml><Document>" + placemark() + "</Document></kml>", false},
        {"<kml><Folder><Folder>" + placemark() + "</Folder></Folder></kml>", false},
        {"<kml>" + placemark("./models/model.dae") + placemark() + "</kml>", false},
        {"<KML>" + placemark() + "</KML>", false},
    };
    for (const auto& [kml, accepted] : cases)
        EXPECT_EQ(convert(Document().xml(), {{"doc.KML", kml}}) != nullptr, accepted) << kml.constData();
}

TEST(ConverterKml, RefusesWhatIsOutOfPlaceAndSkipsWhatItDoesNotKnow) {
    Document document;
    document.libraries = texturedMaterial("paint", "wood.png");
    const struct {
        QByteArray before, after;
        bool accepted = false;
    } cases[] = {
        {"<asset>", "<library_images/><asset>"},
        {"<scene>", "<asset/><scene>"},
        {"<scene>", "<library_lights/><library_materials/><library_visual_scenes/><scene>", true},
        {"<scene>", "<library_nodes/><scene>"},
        {"<scene>", "<library_effects/><scene>"},
        {"<scene>", "<library_geometries/><scene>"},
        {"<scene>", "<scene/><scene>"},
        {"<scene>", "<scene><instance_physics_scene/>", true},
        {"</scene>", "<instance_physics_scene/></scene>"},
        {"url='#scene'", "url='scene'"},
        {"meter='0.01'", ""},
        {"<init_from>wood.png</init_from>", ""},
        {"<init_from>wood.png</init_from>", "<init_from/>", true},
        {"<instance_effect", "<asset/><instance_effect"},
        {"profile_COMMON", "profile_GLSL"},
        {"phong", "lambert", true},
        {"phong", "constant"},
        {"</diffuse>", "</diffuse><emission><color/></emission>"},
        {"</diffuse>", "</diffuse><transparency><param/></transparency>"},
        {"texcoord='UV'", ""},
        {"'2D'", "'CUBE'"},
        {"<source>surface<", "<source>sampler<", true},
        {"<vertices id='vertices'", "<vertices"},
        {"<triangles count='4'", "<triangles"},
        {"<node>", "<node><node/><asset/><lookat/>", true},
        {"<node>", "<node><scale/><asset/>"},
        {"</node>", "<translate/></node>"},
        {"</node>", "</node><asset/>"},
        {"symbol='outside'", ""},
        {"<bind_material>", "<bind_material><technique_common/>"},
    };
    for (const auto& [before, after, accepted] : cases) {
        ASSERT_TRUE(document.xml().contains(before)) << before.constData();
        EXPECT_EQ(convert(document.xml().replace(before, after)) != nullptr, accepted)
            << before.constData() << " to " << after.constData();
    }
}

TEST(ConverterKml, RefusesScenesThatGiveNothingOrNeverEndAndSaysWhy) {
    const auto doubled = [](int times, const QString& content) {
        QString nodes = "<node id='0'>" + content + "</node>";
        for (int i = 0; i < times; ++i)
            nodes += QString("<node id='%2'><instance_node url='#%1'/><instance_node url='#%1'/></node>")
                         .arg(i)
                         .arg(i + 1);
        return nodes.toUtf8();
    };
    const std::tuple<QByteArray, QByteArray, const char*> cases[] = {
        {"triangles", "polylist", "no triangles"},
        {"id='scene'", "id='other'", "no triangles"},
        {"offset='0'", "offset='2147483647'", "no triangles"},
        {"1 2 3</p>", "1 2 4</p>", "values that do not exist"},
        {"1 2 3</p>", "1 2 -1</p>", "values that do not exist"},
        {"stride='3'", "stride='4294967295'", "values that do not exist"},
        {"0 0 3<", "0 0 nan<", "values that do not exist"},
        {"0 0 3<", "0 0 1e300<", "out of range"},
        {"'#mesh'", "'#other'", "geometry that does not exist"},
        {"<node>", "<node id='a'><instance_node url='#a'/></node><node>", "contain themselves"},
        {"<node>", doubled(40, {}) + "<node>", "too many instances"},
        {"<node>", doubled(18, Document::instance()) + "<node>", "too many triangles"},
        {"<COLLADA>", "<!DOCTYPE COLLADA [<!ENTITY a 'b'>]><COLLADA>", "no KMZ archive with a COLLADA scene"},
    };
    for (const auto& [before, after, reason] : cases) {
        EXPECT_FALSE(convert(Document().xml().replace(before, after))) << after.constData();
        EXPECT_THAT(takeConversionLog("model").toStdString(), HasSubstr(reason)) << after.constData();
    }
}

TEST(ConverterKml, SplitsVerticesByTheIndicesOfTheirCorners) {
    const SmartPtr<BASE::Geometry> quad = new BASE::Geometry;
    for (const Vector3& point :
         {Vector3(0, 0, 0), Vector3(1, 0, 0), Vector3(1, 1, 0), Vector3(0, 1, 0), Vector3(9, 9, 9)})
        quad->getVertexDataRef().addVertex(BASE::Vertex(point));
    quad->getTriangleDataRef().setTriangles({{0, 1, 2}, {0, 2, 3}});

    Merging::mergeNormals(quad, {0, 0, 0, 1, 1, 2}, {{0, 0, 1}, {0, 0, 1}});
    EXPECT_FALSE(quad->getVertexDataRef()[0].hasNormal()) << "an index beyond the list";

    Merging::mergeNormals(quad, {0, 0, 0, 1, 1, 1}, {{0, 0, 1}, {0, 0, 1}});
    Merging::mergeTextureCoords(quad, {0, 1, 0, 1, 0, 0}, {{0, 0}, {0.5f, 1}});
    ASSERT_EQ(quad->getVertexDataRef().getNumVertices(), 7u) << "the unused vertex stays";
    EXPECT_EQ(quad->getTriangleDataRef()[1], BASE::Triangle(5, 6, 3));
    EXPECT_EQ(quad->getVertexDataRef()[6].getPoint(), Vector3(1, 1, 0));
    EXPECT_THAT(quad->getVertexDataRef()[5].getTextureCoordinates(), ElementsAre(Vector2(0.5f, 1)));
}

TEST(IndirectIndex, KnowsWhatIsStored) {
    CONVERSION::IndirectIndex index(4);
    index.setVertexStorageIndex(7, 2);
    EXPECT_EQ(index.getVertexStorageIndex(2), 7u);
    for (const unsigned int source : {1, 2, 4, 7})
        EXPECT_EQ(index.AlreadyStoredVertex(source), source == 2);
    index.Clear();
    EXPECT_FALSE(index.AlreadyStoredVertex(2));
}
