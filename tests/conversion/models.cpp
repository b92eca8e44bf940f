#include "tests/conversion/models.h"

#include "conversion/Reader3D.h"
#include "globals/settings/ConfigManager.h"

namespace Brenlix::TESTS {

using BASE::Vector3;

namespace {

template<typename Function>
void forEachTriangle(const SmartPtr<BASE::Geometry>& root, Function visit) {
    for (const SmartPtr<BASE::Geometry>& part : partsOf(root)) {
        const std::vector<BASE::Vertex> vertices = part->getVertexDataRef().getVertices();
        for (const BASE::Triangle& triangle : part->getTriangleDataRef().getTriangles())
            visit(vertices.at(triangle[0]), vertices.at(triangle[1]), vertices.at(triangle[2]));
    }
}

std::string toText(const Vector3& point) {
    return QString("(%1, %2, %3)").arg(point.x()).arg(point.y()).arg(point.z()).toStdString();
}

} // namespace

QString writeFile(const QString& name, const QByteArray& content) {
    const QFileInfo place(name);
    QDir().mkpath(place.absolutePath());
    QFile file(name);
    EXPECT_TRUE(file.open(QIODevice::WriteOnly) && file.write(content) == content.size());
    return place.absoluteFilePath();
}

QByteArray readFile(const QString& path) {
    QFile file(path);
    return file.open(QIODevice::ReadOnly) ? file.readAll() : QByteArray();
}

SmartPtr<MODEL::Object> readModel(const QString& path) {
    return CONVERSION::Reader3D(nullptr).load3DFile(QFileInfo(path), nullptr);
}

SmartPtr<BASE::Geometry> geometryOf(const QString& name, const QByteArray& content) {
    const SmartPtr<MODEL::Object> object = readModel(writeFile(name, content));
    return object ? object->getGeometry() : nullptr;
}

QString takeConversionLog(const QString& baseName) {
    const QString path = ConfigManager::getPath(E_PT_LOGS) + "loadfile_" + baseName + ".log";
    const QString text = readFile(path);
    QFile::remove(path);
    return text;
}

std::vector<SmartPtr<BASE::Geometry>> partsOf(const SmartPtr<BASE::Geometry>& root) {
    std::vector<SmartPtr<BASE::Geometry>> parts = root->getAllChildGeometries();
    parts.insert(parts.begin(), root);
    return parts;
}

testing::AssertionResult hasBounds(const SmartPtr<BASE::Geometry>& geometry, const Vector3& min,
                                   const Vector3& max, float tolerance) {
    if (!geometry) return testing::AssertionFailure() << "there is no geometry";
    if (geometry->getMin().distance(min) <= tolerance && geometry->getMax().distance(max) <= tolerance)
        return testing::AssertionSuccess();
    return testing::AssertionFailure() << toText(geometry->getMin()) << " to " << toText(geometry->getMax())
                                       << " instead of " << toText(min) << " to " << toText(max);
}

testing::AssertionResult isSound(const SmartPtr<BASE::Geometry>& geometry) {
    bool sound = true;
    for (const SmartPtr<BASE::Geometry>& part : partsOf(geometry))
        sound &= part->getMaterial(0) && part->getTriangleDataRef().getNumTriangles() > 0;
    forEachTriangle(geometry, [&sound](const auto&... corners) {
        for (const BASE::Vertex& vertex : {corners...})
            sound &= std::isfinite(vertex.getPoint().squared()) &&
                     std::abs(vertex.getNormal().length() - 1) < 0.001f && vertex.getNumTexCoords() == 1 &&
                     std::isfinite(vertex.getTexCoord(0).squared());
    });
    return testing::AssertionResult(sound);
}

double volumeOf(const SmartPtr<BASE::Geometry>& geometry) {
    double volume = 0;
    forEachTriangle(geometry, [&volume](const BASE::Vertex& a, const BASE::Vertex& b, const BASE::Vertex& c) {
        volume += a.getPoint() * b.getPoint().cross(c.getPoint()) / 6.0;
    });
    return volume;
}

bool normalsFollowTheWinding(const SmartPtr<BASE::Geometry>& geometry) {
    bool follow = true;
    forEachTriangle(geometry, [&follow](const BASE::Vertex& a, const BASE::Vertex& b, const BASE::Vertex& c) {
        const Vector3 front = (b.getPoint() - a.getPoint()).cross(c.getPoint() - a.getPoint());
        follow &= front * a.getNormal() > 0 && front * b.getNormal() > 0 && front * c.getNormal() > 0;
    });
    return follow;
}

} // namespace Brenlix::TESTS
