#include "tools/catalog/thumbnail.h"

#include "tools/catalog/Pattern.h"
#include "tools/catalog/noise.h"

#include <limits>

namespace Brenlix::CATALOG {

namespace {

constexpr int PIXELS = 2 * THUMBNAIL_PIXELS, LIGHTS = 48;
constexpr float NOTHING = -std::numeric_limits<float>::max();

/// A parallel view that the model just fits into, and how near the nearest thing is at each of its pixels.
class View {
public:
    View(const Model& model, const QVector3D& towardsViewer, int pixels, float filled)
        : m_pixels(pixels), m_nearest(size_t(pixels * pixels), NOTHING) {
        m_toPixels.lookAt({}, -towardsViewer, {0, 0, 1});
        QVector3D min(-NOTHING, -NOTHING, 0), max(NOTHING, NOTHING, 0);
        for (const Model::Part& part : model.parts())
            for (const Mesh::Point& point : part.mesh.points)
                for (const int axis : {0, 1}) {
                    min[axis] = std::min(min[axis], m_toPixels.map(point.position)[axis]);
                    max[axis] = std::max(max[axis], m_toPixels.map(point.position)[axis]);
                }
        m_pixelSize = std::max(max.x() - min.x(), max.y() - min.y()) / (filled * pixels);
        QMatrix4x4 fit;
        fit.translate(pixels / 2.0f, pixels / 2.0f);
        fit.scale(1 / m_pixelSize, -1 / m_pixelSize, 1 / m_pixelSize);
        fit.translate(-(min + max) / 2);
        m_toPixels = fit * m_toPixels;
    }

    const QMatrix4x4& toPixels() const { return m_toPixels; }

    /// Calls `paint(pixel, triangle, weights of its corners)` wherever the mesh is the nearest thing so far.
    template<typename Function>
    void draw(const Mesh& mesh, bool hides, Function paint) {
        for (const auto& triangle : mesh.triangles) {
            const QVector3D a = m_toPixels.map(mesh.points[triangle[0]].position),
                            b = m_toPixels.map(mesh.points[triangle[1]].position),
                            c = m_toPixels.map(mesh.points[triangle[2]].position);
            const auto area = [](const QVector3D& from, const QVector3D& to, float x, float y) {
                return (to.y() - from.y()) * (x - from.x()) - (to.x() - from.x()) * (y - from.y());
            };
            const float whole = area(a, b, c.x(), c.y());
            if (whole <= 0) continue; // seen from behind

            const auto [left, right] = std::minmax({a.x(), b.x(), c.x()});
            const auto [top, bottom] = std::minmax({a.y(), b.y(), c.y()});
            for (int y = std::max(0, int(std::ceil(top))); y <= std::min(m_pixels - 1, int(bottom)); ++y)
                for (int x = std::max(0, int(std::ceil(left))); x <= std::min(m_pixels - 1, int(right));
                     ++x) {
                    const std::array weights{area(b, c, x, y) / whole, area(c, a, x, y) / whole,
                                             area(a, b, x, y) / whole};
                    if (std::min({weights[0], weights[1], weights[2]}) < 0) continue;
                    const float nearness = weights[0] * a.z() + weights[1] * b.z() + weights[2] * c.z();
                    const size_t pixel = size_t(y * m_pixels + x);
                    if (nearness <= m_nearest[pixel]) continue;
                    if (hides) m_nearest[pixel] = nearness;
                    paint(pixel, triangle, weights);
                }
        }
    }

    bool sees(const QVector3D& position, const QVector3D& normal) const {
        constexpr float LIFT = 1.5f; // in pixels: or a surface would hide itself
        const QVector3D seen = m_toPixels.map(position + normal * LIFT * m_pixelSize);
        const int x = qRound(seen.x()), y = qRound(seen.y());
        if (x < 0 || y < 0 || x >= m_pixels || y >= m_pixels) return true;
        return seen.z() + 0.5f >= m_nearest[size_t(y * m_pixels + x)];
    }

private:
    int m_pixels;
    float m_pixelSize;
    QMatrix4x4 m_toPixels;
    std::vector<float> m_nearest;
};

/// What a pixel shows.
struct Spot {
    QVector3D position, normal; ///< no normal: the background
    Colour colour{0.97f, 0.97f, 0.965f};
    float gloss = 0;
    bool isFloor = false;
    float light = 0;
};

void drawFloor(std::vector<Spot>& spots, const View& view, float height) {
    const QMatrix4x4 toWorld = view.toPixels().inverted();
    const QVector3D ray = toWorld.mapVector({0, 0, 1});
    for (int pixel = 0; pixel < PIXELS * PIXELS; ++pixel) {
        const QVector3D start = toWorld.map(QVector3D(pixel % PIXELS, pixel / PIXELS, 0));
        spots[pixel].position = start + ray * (height - start.z()) / ray.z();
        spots[pixel].normal = {0, 0, 1};
        spots[pixel].isFloor = true;
    }
}

void drawPart(std::vector<Spot>& spots, View& view, const Model::Part& part) {
    const std::vector<QVector3D> normals = part.mesh.pointNormals();
    const Look& look = *part.look;
    view.draw(part.mesh, true, [&](size_t pixel, const auto& triangle, const auto& weights) {
        Spot& spot = spots[pixel] = {{}, {}, look.colour, look.gloss};
        QVector2D texel;
        for (size_t corner = 0; corner < 3; ++corner) {
            spot.position += part.mesh.points[triangle[corner]].position * weights[corner];
            spot.normal += normals[triangle[corner]] * weights[corner];
            texel += part.mesh.points[triangle[corner]].texel * weights[corner];
        }
        spot.normal.normalize();
        if (const int size = look.texture.width())
            spot.colour = fromRgb(look.texture.pixel(int(fraction(texel.x()) * size) % size,
                                                     int(fraction(-texel.y()) * size) % size));
    });
}

/// Lights all over the sky, most of them high up at the front left.
void illuminate(std::vector<Spot>& spots, const Model& model) {
    constexpr float GOLDEN_ANGLE = 2.39996f;
    float onFloor = 0;
    for (int light = 0; light < LIGHTS; ++light) {
        const float height = (light + 0.5f) / LIGHTS, away = std::sqrt(1 - height * height);
        const QVector3D direction =
            (QVector3D(away * std::cos(GOLDEN_ANGLE * light), away * std::sin(GOLDEN_ANGLE * light), height) +
             QVector3D(-0.15f, -0.55f, 0.15f))
                .normalized();
        View view(model, direction, PIXELS / 2, 0.98f);
        for (const Model::Part& part : model.parts())
            if (part.look->opacity == 1) view.draw(part.mesh, true, [](auto...) {});
        for (Spot& spot : spots) {
            const float facing = QVector3D::dotProduct(spot.normal, direction);
            if (facing > 0 && view.sees(spot.position, spot.normal)) spot.light += facing;
        }
        onFloor += direction.z();
    }
    for (Spot& spot : spots)
        spot.light /= onFloor;
}

} // namespace

QImage drawThumbnail(const Model& model, bool stands) {
    const bool isFlat = 20 * (model.max() - model.min()).z() < (model.max() - model.min()).y();
    const QVector3D towardsViewer = QVector3D(0.5f, -1, isFlat ? 1.2f : 0.45f).normalized();
    View view(model, towardsViewer, PIXELS, 0.84f);

    std::vector<Spot> spots(PIXELS * PIXELS);
    if (stands) drawFloor(spots, view, model.min().z());
    for (const Model::Part& part : model.parts())
        if (part.look->opacity == 1) drawPart(spots, view, part);
    illuminate(spots, model);

    const QVector3D highlight = (towardsViewer + QVector3D(-0.4f, -0.5f, 0.75f)).normalized();
    for (Spot& spot : spots) {
        if (spot.normal.isNull()) continue;
        const float shine = std::pow(std::max(0.0f, QVector3D::dotProduct(spot.normal, highlight)), 24.0f);
        spot.colour *= spot.isFloor ? 0.55f + 0.45f * spot.light : 0.42f + 0.6f * std::pow(spot.light, 0.8f);
        spot.colour += Colour(1, 1, 1) * 0.6f * spot.gloss * shine * spot.light;
    }
    for (const Model::Part& part : model.parts())
        if (part.look->opacity < 1)
            view.draw(part.mesh, false, [&](size_t pixel, auto...) {
                spots[pixel].colour = mix(spots[pixel].colour, part.look->colour, 2 * part.look->opacity);
            });

    QImage image(PIXELS, PIXELS, QImage::Format_RGB32);
    for (int pixel = 0; pixel < PIXELS * PIXELS; ++pixel)
        image.setPixel(pixel % PIXELS, pixel / PIXELS, toRgb(spots[pixel].colour));
    return image.scaledToWidth(THUMBNAIL_PIXELS, Qt::SmoothTransformation);
}

} // namespace Brenlix::CATALOG
