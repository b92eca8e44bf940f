#include "workbench/showroom/JsonIdMapGenerator.h"

#include "base/registry/BaseRegistry.h"
#include "base/scene/Node.h"
#include "navigation/NavigationHandler.h"
#include "workbench/WorkSpace.h"
#include "workbench/scene/ModelRegistry.h"
#include "workbench/showroom/CentroidIdRegionCenterRunner.h"
#include "workbench/showroom/ImageColorCollectorRunner.h"
#include "workbench/showroom/cubeCameras.h"

#include <QtConcurrentMap>

namespace Brenlix::WORKBENCH {

namespace {

template<typename Runner>
void runAll(std::vector<Runner>& runners) {
    QtConcurrent::blockingMap(runners, [](Runner& runner) { runner.run(); });
}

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

} // namespace

JsonIdMapGenerator::JsonIdMapGenerator(SmartPtr<WorkSpace> workspace, const QVector<QImage>& colorImages,
                                       const QVector<QImage>& indexImages, bool useNavigation)
    : m_workspace(workspace), m_colorImages(colorImages), m_useNavigation(useNavigation) {
    for (const QImage& image : indexImages)
        if (!image.isNull()) m_indexImages << image.convertToFormat(QImage::Format_RGB32);
}

JsonIdMapGenerator::~JsonIdMapGenerator() = default;

QString JsonIdMapGenerator::getBaseObjectIDMap() {
    createCamerasCubeMap();
    generateColorIndexItemMap();
    calculateObjectCentroidParameter();
    paintMarks();
    return convertObjectIDMapToJSONObjectString();
}

void JsonIdMapGenerator::createCamerasCubeMap() {
    std::optional<CubeCamera> camera;
    if (m_useNavigation)
        camera = cubeCameraOf(NAVIGATION::NavigationHandler::getInstance()->getCurrentNavigation());
    m_cube = (camera ? *camera : cubeCameraAtRoomCenter()).cubeMap();
}

std::set<unsigned int> JsonIdMapGenerator::collectImageColors() const {
    std::vector<ImageColorCollectorRunner> runners;
    for (const QImage& image : m_indexImages)
        for (const ColumnStrip& strip : cutIntoStrips(image))
            runners.emplace_back(image, strip);
    runAll(runners);

    std::set<unsigned int> colors;
    for (const ImageColorCollectorRunner& runner : runners)
        colors.insert(runner.getFoundColors().begin(), runner.getFoundColors().end());
    return colors;
}

void JsonIdMapGenerator::generateColorIndexItemMap() {
    const ModelRegistry& registry = *m_workspace->getModelRegistry();
    const ModelRegistry::CatalogIds objects = registry.getObjectCatalogObjectIdMap();
    const ModelRegistry::CatalogIds materials = registry.getObjectCatalogMaterialIdMap();
    const std::set<unsigned int> seen = collectImageColors();

    for (const auto& [id, color] : registry.getBaseObjectIdColorMap()) {
        const unsigned int packed = packedColor(qRgb(color.red(), color.green(), color.blue()));
        if (!m_indexImages.isEmpty() && !seen.count(packed)) continue;
        const bool isObject = objects.count(id);
        if (!isObject && !materials.count(id)) continue;
        const unsigned int catalogId =
            QString::fromStdString((isObject ? objects : materials).at(id)).toUInt();
        m_items.emplace(packed,
                        fillVrItem(id, isObject ? BASE::E_CT_OBJECT : BASE::E_CT_MATERIAL, catalogId));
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

void JsonIdMapGenerator::calculateObjectCentroidParameter() {
    const auto hasOtherSize = [this](const QImage& image) { return image.size() != m_indexImages[0].size(); };
    if (m_indexImages.size() != E_CS_BOTTOM ||
        std::any_of(m_indexImages.cbegin(), m_indexImages.cend(), hasOtherSize))
        return;
    CentroidIdRegionCenterRunner::Centroids centroids;
    for (const auto& [color, item] : m_items)
        centroids[color] = {};

    std::vector<CentroidIdRegionCenterRunner> runners;
    for (const ColumnStrip& strip : cutIntoStrips(m_indexImages.front()))
        runners.emplace_back(m_indexImages, strip, centroids);
    runAll(runners);

    for (const CentroidIdRegionCenterRunner& runner : runners)
        for (const auto& [color, part] : runner.getCentroids())
            centroids[color] += part;
    for (const auto& [color, sum] : centroids)
        m_items[color].centroidAngles = m_cube.transformFromSphereVectorToSphereCoordiantes(
            {float(sum.getCentroidX()), float(sum.getCentroidY()), float(sum.getCentroidZ())});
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
