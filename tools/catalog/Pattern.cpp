#include "tools/catalog/Pattern.h"

#include "tools/catalog/noise.h"

#include <functional>

namespace Brenlix::CATALOG {

namespace {

constexpr float TURN = 2 * float(M_PI);

struct Spot {
    Colour colour;
    float height = 0; ///< in millimetres
    float opacity = 1;
};

/// What is seen at a place of the unit square; v runs down.
using Painter = std::function<Spot(float u, float v)>;

/// How much of the dark late wood shows: rings that noise has bent, and fine streaks. The grain runs along u.
float grainOfWood(float u, float v, int seed) {
    const float ring = fraction(22 * v + 2.4f * clouds(u, v, 2, 7, seed, 3));
    const float lateWood = ramp(0.35f, 0.9f, ring) * ramp(1, 0.9f, ring);
    return 0.3f + lateWood * (0.3f + 0.2f * noise(u, v, 3, 11, seed + 5)) +
           0.2f * noise(u, v, 1, 9, seed + 6) + 0.2f * clouds(u, v, 7, 150, seed + 7, 2);
}

Painter wood(const Line& line) {
    return [light = line.colour("colour"), dark = line.colour("second")](float u, float v) {
        return Spot{mix(light, dark, grainOfWood(u, v, 1))};
    };
}

/// One of many boards, each cut from another place of the tree. Lengths are in millimetres.
class Board {
public:
    explicit Board(const Line& line)
        : m_light(line.colour("colour")), m_dark(line.colour("second")), m_joint(line.number("joint", 2)) {}

    Spot at(int board, float along, float length, float across, float width) const {
        const float grain =
            grainOfWood(along / 1100 + chance(board, 1), across / 520 + chance(board, 2), board);
        const float inside = ramp(0, m_joint, std::min({along, length - along, across, width - across}));
        // Neighbours must differ: from afar, two of one shade look like one board of twice the width. The
        // start sets the last of some ten rows apart from the first, which it meets in the next square.
        constexpr float START = 0.9f, GOLDEN_SECTION = 0.618f;
        const float lightness = fraction(START + GOLDEN_SECTION * float(board));
        const float shade = (0.93f + 0.14f * lightness) * mix(0.6f, 1.0f, inside);
        return {mix(m_light, m_dark, grain) * shade, 0.3f * m_joint * inside - 0.08f * grain};
    }

private:
    Colour m_light, m_dark;
    float m_joint;
};

Painter planks(const Line& line) {
    return [board = Board(line), size = line.number("size", 0), rows = line.number("rows", 1),
            stand = line.has("upright")](float u, float v) {
        if (stand) std::swap(u, v);
        const int row = int(v * rows);
        const float width = size / rows, across = fraction(v * rows) * width;
        if (stand)
            return board.at(row, (1 + u) * 1100, 3300, across, width); // endless: one turn of the grain
        return board.at(row, fraction(u + 0.382f * row) * size, size, across, width);
    };
}

Painter herringbone(const Line& line) {
    constexpr int LENGTH = 5, CELLS = 2 * LENGTH; // in widths of a board
    const float width = line.number("size", 0) / CELLS / std::sqrt(2.0f);
    return [board = Board(line), width](float u, float v) {
        // In a grid that is turned by 45 degrees, each diagonal of cells holds boards of one direction.
        const float x = (u + v) * CELLS, y = (v - u) * CELLS;
        int column = int(std::floor(x)), row = int(std::floor(y));
        const int diagonal = wrapped(column - row, 2 * LENGTH);
        const bool lies = diagonal < LENGTH;
        const int cell = lies ? diagonal : 2 * LENGTH - 1 - diagonal;
        (lies ? column : row) -= cell;
        const int number = wrapped(column + row, 2 * CELLS) * 2 * CELLS + wrapped(column - row, 2 * CELLS);
        return board.at(number, (cell + fraction(lies ? x : y)) * width, LENGTH * width,
                        fraction(lies ? y : x) * width, width);
    };
}

Painter cloth(const Line& line) {
    return [colour = line.colour("colour")](float u, float v) {
        const float threads = noise(u, v, 24, 200, 1) + noise(u, v, 200, 24, 2);
        return Spot{colour * (1 + 0.05f * threads + 0.03f * noise(u, v, 256, 256, 3)), 0.1f * threads};
    };
}

/// Plaster, paint, concrete, carpet, grass and snow: clouds of the second colour; "grain" is fine
/// speckle, and "rough" its height.
Painter speckled(const Line& line) {
    const Colour colour = line.colour("colour");
    return [colour, second = line.has("second") ? line.colour("second") : colour,
            grain = line.number("grain", 0.01f), rough = line.number("rough", 0.2f)](float u, float v) {
        const float speckle = clouds(u, v, 110, 110, 1, 3);
        const float cloud = 0.5f + 0.7f * clouds(u, v, 5, 5, 9, 5);
        return Spot{mix(colour, second, cloud) * (1 + 2 * grain * speckle), rough * (speckle + cloud)};
    };
}

float veins(float u, float v, int seed) {
    const auto vein = [](float phase, float width) {
        return ramp(width, 0, std::abs(fraction(phase) - 0.5f));
    };
    const float phase = 2 * u + 3 * v + 1.3f * clouds(u, v, 3, 3, seed, 6);
    const float fading = ramp(-0.5f, 0.7f, noise(u, v, 4, 4, seed + 8));
    return fading * (0.55f * vein(phase, 0.03f) + 0.3f * vein(phase, 0.25f)) +
           0.2f * vein(4 * u - v + 2 * clouds(u, v, 4, 4, seed + 9, 6), 0.03f);
}

/// Tiles, bricks and slabs: each has a colour of its own between the two, or veins of the second one.
Painter tiles(const Line& line) {
    const int columns = int(line.number("columns", 1)), rows = int(line.number("rows", 1));
    const float width = line.number("size", 0) / columns, height = line.number("size", 0) / rows;
    return [=, colour = line.colour("colour"), second = line.colour("second"), grout = line.colour("grout"),
            joint = line.number("joint", 3), shift = line.number("shift", 0), rough = line.number("rough", 0),
            isVeined = line.has("veined")](float u, float v) {
        const int row = int(v * rows);
        const float x = u * columns + shift * (row % 2);
        const int tile = row * columns + int(x) % columns;
        const float toEdge = std::min((0.5f - std::abs(fraction(x) - 0.5f)) * width,
                                      (0.5f - std::abs(fraction(v * rows) - 0.5f)) * height);
        const float surface = rough * clouds(u, v, 3 * columns, 3 * columns, tile, 5);
        const float share = isVeined ? veins(u, v, 7 * tile) : 0.5f + 0.5f * chance(tile, 0);
        const float inside = ramp(0.25f * joint, 0.75f * joint, toEdge + surface);
        return Spot{mix(grout, mix(colour, second, share) * (1 + 0.14f * surface), inside),
                    0.25f * joint * inside + surface};
    };
}

/// Rows of slender leaves, on a stem.
Painter wallpaper(const Line& line) {
    return [paper = speckled(line), ink = line.colour("ink")](float u, float v) {
        const float x = fraction(4 * u) - 0.5f - 0.04f * std::sin(2 * TURN * v);
        const float y = fraction(10 * (v + 0.22f * std::abs(x)) + (x < 0 ? 0.5f : 0)) - 0.5f;
        const float along = std::clamp(std::abs(x) / 0.36f, 0.0f, 1.0f);
        const float leaf = ramp(0, 0.04f, 0.26f * std::sin(along * TURN / 2) - std::abs(y));
        Spot spot = paper(u, v);
        spot.colour = mix(spot.colour, ink, std::max(leaf, ramp(0.016f, 0.006f, std::abs(x))));
        return spot;
    };
}

Painter rug(const Line& line) {
    return [wool = speckled(line), ink = line.colour("ink")](float u, float v) {
        const float x = 7 * u + 0.03f * noise(u, v, 30, 30, 4), y = 4 * v + 0.03f * noise(u, v, 30, 30, 5);
        const float toLine = std::min(std::abs(fraction(x + y) - 0.5f), std::abs(fraction(x - y) - 0.5f));
        Spot spot = wool(u, v);
        spot.colour = mix(spot.colour, ink, ramp(0.04f, 0.01f, toLine + 0.02f * noise(u, v, 200, 200, 6)));
        return spot;
    };
}

/// A print: the sun over ranges of hills.
Painter landscape(const Line& line) {
    return [sky = line.colour("colour"), hills = line.colour("second"), sun = line.colour("ink")](float u,
                                                                                                  float v) {
        Colour colour = mix(sky, sun, ramp(0.135f, 0.13f, std::hypot(1.5f * (u - 0.68f), v - 0.3f)));
        for (int range = 0; range < 5; ++range) {
            const float ridge = 0.42f + 0.11f * range + 0.17f * clouds(u / 2, 0, 5, 1, 10 * range + 3, 3);
            colour = mix(colour, mix(sky, hills, 0.2f * (range + 1)), ramp(ridge, ridge + 0.004f, v));
        }
        return Spot{colour};
    };
}

/// What stands for the reflection in a mirror or a dark screen.
Painter sheen(const Line& line) {
    return [colour = line.colour("colour"), light = line.colour("second")](float u, float v) {
        const float slant = u + 0.6f * v;
        const auto streak = [slant](float at, float width) {
            return ramp(width, width / 3, std::abs(slant - at));
        };
        return Spot{
            mix(colour, light, 0.5f * (1 - v) + 0.3f * streak(0.5f, 0.16f) + 0.2f * streak(0.76f, 0.05f))};
    };
}

/// A square metre, with a line every ten centimetres.
Painter grid(const Line& line) {
    return [paper = line.colour("colour"), ink = line.colour("ink"),
            opacity = line.number("opacity", 1)](float u, float v) {
        const auto lines = [u, v](float count, float width) {
            const float distance =
                0.5f - std::max(std::abs(fraction(u * count) - 0.5f), std::abs(fraction(v * count) - 0.5f));
            return ramp(width + 0.001f, width - 0.001f, distance / count);
        };
        const float share = std::max(lines(1, 0.006f), 0.3f * lines(10, 0.003f));
        return Spot{mix(paper, ink, share), 0, mix(opacity, 1.0f, share)};
    };
}

Painter painterOf(const Line& line) {
    static const QHash<QString, Painter (*)(const Line&)> PAINTERS = {
        {"cloth", cloth},         {"grid", grid},          {"herringbone", herringbone},
        {"landscape", landscape}, {"planks", planks},      {"rug", rug},
        {"sheen", sheen},         {"speckled", speckled},  {"tiles", tiles},
        {"wood", wood},           {"wallpaper", wallpaper}};
    const auto make = PAINTERS.value(line.text("pattern"));
    if (!make) line.fail("unknown pattern");
    return make(line);
}

} // namespace

QRgb toRgb(const Colour& colour, float opacity) {
    const auto byte = [](float value) { return std::clamp(int(value * 255 + 0.5f), 0, 255); };
    return qRgba(byte(colour.x()), byte(colour.y()), byte(colour.z()), byte(opacity));
}

Colour fromRgb(QRgb rgb) {
    return Colour(qRed(rgb), qGreen(rgb), qBlue(rgb)) / 255;
}

Pattern::Pattern(const Line& line) : m_size(line.number("size", 1000)) {
    const Painter paint = painterOf(line);
    const int pixels = int(line.number("pixels", 512));
    m_colours = QImage(pixels, pixels, line.has("opacity") ? QImage::Format_ARGB32 : QImage::Format_RGB32);
    for (int y = 0; y < pixels; ++y)
        for (int x = 0; x < pixels; ++x) {
            const Spot spot = paint((x + 0.5f) / pixels, (y + 0.5f) / pixels);
            m_colours.setPixel(x, y, toRgb(spot.colour, spot.opacity));
            m_heights.push_back(spot.height);
        }
}

QVector3D Pattern::normalAt(int x, int y) const {
    const int pixels = m_colours.width();
    const auto height = [&](int right, int down) {
        return m_heights[size_t(wrapped(y + down, pixels) * pixels + wrapped(x + right, pixels))];
    };
    return QVector3D(height(-1, 0) - height(1, 0), height(0, -1) - height(0, 1), 2 * m_size / pixels)
        .normalized();
}

QImage Pattern::normals() const {
    QImage image(m_colours.size(), QImage::Format_RGB32);
    for (int y = 0; y < image.height(); ++y)
        for (int x = 0; x < image.width(); ++x)
            image.setPixel(x, y, toRgb((normalAt(x, y) + QVector3D(1, 1, 1)) / 2));
    return image;
}

QImage Pattern::lit() const {
    QImage image(m_colours.size(), QImage::Format_RGB32);
    for (int y = 0; y < image.height(); ++y)
        for (int x = 0; x < image.width(); ++x) {
            const float light = QVector3D::dotProduct(normalAt(x, y), {-0.4f, -0.5f, 1});
            const float falloff = 1.02f - 0.05f * float(x + y) / image.width();
            image.setPixel(x, y, toRgb(fromRgb(m_colours.pixel(x, y)) * light * falloff));
        }
    return image;
}

} // namespace Brenlix::CATALOG
