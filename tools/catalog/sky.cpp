#include "tools/catalog/sky.h"

#include "tools/catalog/Pattern.h"
#include "tools/catalog/noise.h"

namespace Brenlix::CATALOG {

namespace {

constexpr int PIXELS = 1024;

class Sky {
public:
    Sky(const Line& line, const Colour& land)
        : m_zenith(line.colour("zenith")), m_haze(line.colour("haze")), m_trees(line.colour("trees")),
          m_land(land), m_cover(line.number("cover", 0)) {}

    /// Every pixel comes from its direction alone, so the faces meet. y is up.
    Colour towards(const QVector3D& direction) const {
        constexpr float LAND_BELOW = -0.01f, AIR_ABOVE = 0.12f;
        const float height = direction.y();
        if (height < LAND_BELOW) return m_land;
        const Colour colour = air(direction);
        if (height > AIR_ABOVE) return colour;
        const float bearing = std::atan2(direction.x(), direction.z()) / (2 * float(M_PI));
        return mix(horizon(colour, bearing, height), m_land, ramp(0, LAND_BELOW, height));
    }

private:
    Colour air(const QVector3D& direction) const {
        const float height = std::max(0.0f, direction.y());
        const Colour clear = mix(m_zenith, m_haze, std::pow(1 - height, 3.5f));
        // The clouds are a level layer that bends down a little towards the horizon.
        const float distance = 0.03f / (height + 0.18f);
        const float cloud =
            m_cover + clouds(direction.x() * distance, direction.z() * distance, 48, 48, 3, 6);
        const Colour white = mix(Colour(1, 1, 1), Colour(0.85f, 0.87f, 0.91f), ramp(0.25f, 0.7f, cloud));
        return mix(clear, white, 0.92f * ramp(0.05f, 0.4f, cloud) * ramp(0.02f, 0.2f, height));
    }

    Colour horizon(Colour colour, float bearing, float height) const {
        const auto cover = [&](float ridge, const Colour& with) {
            colour = mix(colour, with, ramp(ridge + 0.002f, ridge, height));
        };
        cover(0.05f + 0.06f * clouds(bearing, 0, 9, 1, 20), mix(m_haze, m_trees, 0.22f));
        cover(0.028f + 0.04f * clouds(bearing, 0, 14, 1, 30, 5), mix(m_haze, m_trees, 0.45f));
        cover(0.014f + 0.014f * noise(bearing, 0, 25, 1, 40) + 0.009f * clouds(bearing, 0, 220, 1, 50, 3),
              mix(m_haze, m_trees, 0.8f + 0.15f * clouds(bearing, height, 300, 60, 60, 3)));
        return colour;
    }

    Colour m_zenith, m_haze, m_trees, m_land;
    float m_cover;
};

} // namespace

QMap<QString, QImage> paintSky(const Line& line, const Colour& land) {
    const struct {
        const char* ending;
        QVector3D middle, right, down;
    } faces[] = {
        {"_rt", {1, 0, 0}, {0, 0, -1}, {0, -1, 0}}, {"_lf", {-1, 0, 0}, {0, 0, 1}, {0, -1, 0}},
        {"_up", {0, 1, 0}, {1, 0, 0}, {0, 0, 1}},   {"_dn", {0, -1, 0}, {1, 0, 0}, {0, 0, -1}},
        {"_fr", {0, 0, 1}, {1, 0, 0}, {0, -1, 0}},  {"_bk", {0, 0, -1}, {-1, 0, 0}, {0, -1, 0}},
    };
    const Sky sky(line, land);
    const auto offset = [](int pixel) { return (2 * pixel + 1.0f) / PIXELS - 1; };
    QMap<QString, QImage> images;
    for (const auto& [ending, middle, right, down] : faces) {
        QImage& image = images[ending] = QImage(PIXELS, PIXELS, QImage::Format_RGB32);
        for (int y = 0; y < PIXELS; ++y)
            for (int x = 0; x < PIXELS; ++x)
                image.setPixel(
                    x, y, toRgb(sky.towards((middle + right * offset(x) + down * offset(y)).normalized())));
    }
    return images;
}

} // namespace Brenlix::CATALOG
