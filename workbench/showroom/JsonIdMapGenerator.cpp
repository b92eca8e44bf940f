#include "workbench/showroom/JsonIdMapGenerator.h"

#include "base/registry/BaseRegistry.h"
#include "base/scene/Node.h"
#include "navigation/NavigationHandler.h"
#include "workbench/WorkSpace.h"
#include "workbench/scene/ModelRegistry.h"
#include "workbench/showroom/cubeCameras.h"

#include <QtConcurrentMap>

namespace Brenlix::WORKBENCH {

namespace {

// The map is written by hand, as its text is fixed to the last blank: `QJsonDocument` would sort the keys and
// shorten the numbers.

QString number(float value) {
    return QString::number(value, 'f', 3);
}

QString toText(const BASE::Vector2& angles) {
    return number(angles.x()) + "," + number(angles.y());
}

QString toText(int blue, const BASE::VrItem& item) {
    const bool isObject = item.catalogType == BASE::E_CT_OBJECT;
    QString text = QString(R"({"cValue":%1,"ObjectId":"%2","CatalogId":"%3","Type":"%4","center":[%5])"
                           R"(,"distance":%6)")
                       .arg(QString::number(blue), QString::fromStdString(item.objectId),
                            QString::number(item.catalogId), isObject ? "Object" : "Material",
                            toText(item.centroidAngles), number(item.distance));
    if (isObject) {
        QStringList corners;
        for (const BASE::Vector2& corner : item.cornerAngles)
            corners << toText(corner);
        text += R"(, "bB":[)" + corners.join(',') + "]";
    }
    return text + "}";
}

CubeCamera cameraOf(bool useNavigation) {
    std::optional<CubeCamera> camera;
    if (useNavigation)
        camera = cubeCameraOf(NAVIGATION::NavigationHandler::getInstance()->getCurrentNavigation());
    return camera ? *camera : cubeCameraInRoom();
}

} // namespace

JsonIdMapGenerator::JsonIdMapGenerator(SmartPtr<WorkSpace> workspace, const QVector<QImage>& colorImages,
                                       const QVector<QImage>& indexImages, const CubeCamera& camera)
    : m_workspace(workspace), m_colorImages(colorImages), m_cube(camera.cubeMap()) {
    for (const QImage& image : indexImages)
        if (!image.isNull()) m_indexImages << image.convertToFormat(QImage::Format_RGB32);
}

JsonIdMapGenerator::JsonIdMapGenerator(SmartPtr<WorkSpace> workspace, const QVector<QImage>& colorImages,
                                       const QVector<QImage>& indexImages, bool useNavigation)
    : JsonIdMapGenerator(workspace, colorImages, indexImages, cameraOf(useNavigation)) {}

JsonIdMapGenerator::~JsonIdMapGenerator() = default;

QString JsonIdMapGenerator::getBaseObjectIDMap() {
    generateColorIndexItemMap();
    paintMarks();
    return convertObjectIDMapToJSONObjectString();
}

bool JsonIdMapGenerator::showsWholeCube() const {
    const auto hasSameSize = [this](const QImage& image) { return image.size() == m_indexImages[0].size(); };
    return m_indexImages.size() == E_CS_BOTTOM &&
           std::all_of(m_indexImages.cbegin(), m_indexImages.cend(), hasSameSize);
}

CentroidIdRegionCenterRunner::Centroids JsonIdMapGenerator::scanIndexImages() const {
    std::vector<CentroidIdRegionCenterRunner> runners;
    const auto scan = [&runners](const QVector<QImage>& images) {
        for (const ColumnStrip& strip : cutIntoStrips(images.front()))
            runners.emplace_back(images, strip);
    };
    if (showsWholeCube())
        scan(m_indexImages);
    else
        for (const QImage& image : m_indexImages)
            scan({image});
    QtConcurrent::blockingMap(runners, &CentroidIdRegionCenterRunner::run);

    CentroidIdRegionCenterRunner::Centroids centroids;
    for (const CentroidIdRegionCenterRunner& runner : runners)
        for (const auto& [color, part] : runner.getCentroids())
            centroids[color] += part;
    constexpr unsigned int BACKGROUND = 0xFFFFFF;
    centroids.erase(BACKGROUND);
    return centroids;
}

void JsonIdMapGenerator::generateColorIndexItemMap() {
    const ModelRegistry& registry = m_workspace->getScene().registry;
    const ModelRegistry::CatalogIds objects = registry.getObjectCatalogObjectIdMap();
    const ModelRegistry::CatalogIds materials = registry.getObjectCatalogMaterialIdMap();
    const CentroidIdRegionCenterRunner::Centroids seen = scanIndexImages();

    for (const auto& [id, color] : registry.getBaseObjectIdColorMap()) {
        const unsigned int packed = packedColor(qRgb(color.red(), color.green(), color.blue()));
        const auto centroid = seen.find(packed);
        if (!m_indexImages.isEmpty() && centroid == seen.end()) continue;
        const bool isObject = objects.count(id);
        if (!isObject && !materials.count(id)) continue;
        const unsigned int catalogId =
            QString::fromStdString((isObject ? objects : materials).at(id)).toUInt();
        BASE::VrItem item = fillVrItem(id, isObject ? BASE::E_CT_OBJECT : BASE::E_CT_MATERIAL, catalogId);
        if (showsWholeCube())
            item.centroidAngles = m_cube.transformFromSphereVectorToSphereCoordiantes(
                {float(centroid->second.getCentroidX()), float(centroid->second.getCentroidY()),
                 float(centroid->second.getCentroidZ())});
        m_items.emplace(packed, std::move(item));
    }
}

BASE::VrItem JsonIdMapGenerator::fillVrItem(const std::string& objectId, BASE::E_CatalogType type,
                                            unsigned int catalogId) const {
    BASE::VrItem item;
    item.objectId = objectId;
    item.catalogType = type;
    item.catalogId = catalogId;

    const SmartPtr<BASE::BaseObject> object = BASE::BaseRegistry::getInstance()->getObject(objectId);
    auto* const node = dynamic_cast<BASE::Node*>(object.get());
    if (!node) return item;
    const BASE::Matrix4x4 toView = m_cube.getCameraViewMatrix(E_CS_FRONT) * node->getWorldMatrix();

    constexpr float NEAREST = 5.0f, FARTHEST = 2000.0f; // centimetres
    const BASE::Vector3 center = toView * BASE::Vector3();
    item.distance = std::clamp((center.length() - NEAREST) / (FARTHEST - NEAREST), 0.0f, 1.0f);
    item.centerAngles = m_cube.transformFromSphereVectorToSphereCoordiantes(center);

    if (const SmartPtr<BASE::Geometry> geometry = node->getGeometry()) {
        geometry->getMin(); // the corners are those of the bounds as they were last computed
        item.cornerAngles.clear();
        for (const BASE::Vertex& corner : geometry->getBBVertices())
            item.cornerAngles.push_back(
                m_cube.transformFromSphereVectorToSphereCoordiantes(toView * corner.getPoint()));
    }
    return item;
}

QString JsonIdMapGenerator::convertObjectIDMapToJSONObjectString() const {
    std::map<int, std::map<int, QStringList>> itemsByRedAndGreen;
    for (const auto& [color, item] : m_items)
        itemsByRedAndGreen[qRed(color)][qGreen(color)] << toText(qBlue(color), item);

    QStringList reds;
    for (const auto& [red, itemsByGreen] : itemsByRedAndGreen) {
        QStringList greens;
        for (const auto& [green, items] : itemsByGreen)
            greens << QString(R"({"cValue":%1, "BLUE":[%2]})").arg(QString::number(green), items.join(','));
        reds << QString(R"({"cValue":%1 , "GREEN":[%2]})").arg(QString::number(red), greens.join(','));
    }
    return R"(var objectIdMap = '{"RED":[)" + reds.join(',') + "]}';";
}

} // namespace Brenlix::WORKBENCH
