#include "tools/catalog/shapes.h"

#include "tools/catalog/noise.h"

#include <QQuaternion>

namespace Brenlix::CATALOG {

namespace {

constexpr float QUARTER_TURN = float(M_PI) / 2;
constexpr int FIRST_ARGUMENT = 2; ///< after the shape and its look

// Boxes

/// Up to this radius an edge is two flat facets.
constexpr float SMALL_BEVEL = 6;

struct Box {
    QVector3D half;
    float radius = 0;
    float bulge = 0; ///< of its two largest sides
    float pinch = 0; ///< how much of its thickness a pillow loses towards the rim

    bool isSmooth() const { return radius > SMALL_BEVEL; }
    int thinAxis() const { return half.x() < std::min(half.y(), half.z()) ? 0 : half.y() < half.z() ? 1 : 2; }

    /// Where the sharp box is divided along an axis.
    std::vector<float> cuts(int axis) const {
        const float end = half[axis], flat = end - radius;
        std::vector<float> cuts{end};
        if (isSmooth()) cuts.push_back(flat + radius * std::tan(QUARTER_TURN / 4));
        if (radius > 0) cuts.push_back(flat);
        if (bulge + pinch > 0 && axis != thinAxis())
            cuts.insert(cuts.end(), {0.7f * flat, 0.25f * flat});
        else if (isSmooth() && flat > 2 * radius)
            cuts.push_back(flat - 1); // or the normals of the edge would bulge the whole side
        for (size_t index = cuts.size(); index-- > 0;)
            cuts.push_back(-cuts[index]);
        return {cuts.rbegin(), cuts.rend()};
    }

    /// Where a point of the sharp box goes.
    QVector3D shaped(const QVector3D& sharp) const {
        QVector3D core;
        for (int axis = 0; axis < 3; ++axis)
            core[axis] = std::clamp(sharp[axis], radius - half[axis], half[axis] - radius);
        QVector3D point = core + (sharp - core).normalized() * radius;

        const int thin = thinAxis();
        float middle = 1;
        for (const int axis : {(thin + 1) % 3, (thin + 2) % 3})
            middle *= std::max(0.0f, 1 - std::pow(point[axis] / half[axis], 2.0f));
        point[thin] *= 1 + bulge / half[thin] * middle - pinch * (1 - std::sqrt(middle));
        return point;
    }

    Mesh mesh(bool alongGrain) const {
        Mesh mesh;
        for (int axis = 0; axis < 3; ++axis)
            for (const float side : {-1.0f, 1.0f}) {
                const int right = axis == 0 ? 1 : 0, up = axis == 2 ? 1 : 2;
                const float towardsRight = axis == 1 ? -side : side;
                const bool grainStands = alongGrain && half[up] > half[right];
                std::vector<Mesh::Point> grid;
                for (const float v : cuts(up))
                    for (const float u : cuts(right)) {
                        QVector3D sharp;
                        sharp[axis] = side * half[axis];
                        sharp[right] = towardsRight * u;
                        sharp[up] = v;
                        grid.push_back({shaped(sharp), grainStands ? QVector2D(v, u) : QVector2D(u, v)});
                    }
                mesh.addGrid(grid, int(cuts(right).size()));
            }
        return isSmooth() ? mesh : mesh.faceted();
    }
};

/// Turns a shape about the origin as its line asks, then moves it to its place.
Mesh placed(const Mesh& mesh, const Line& line, const QVector3D& place) {
    const QVector3D degrees = line.point("turn");
    QMatrix4x4 matrix;
    matrix.translate(place);
    matrix.rotate(degrees.z(), 0, 0, 1);
    matrix.rotate(degrees.y(), 0, 1, 0);
    matrix.rotate(degrees.x(), 1, 0, 0);
    return mesh.transformed(matrix);
}

Mesh box(const Line& line) {
    Box box{{}, line.number("round", 2), line.number("bulge", 0), line.number("pinch", 0)};
    QVector3D middle;
    for (int axis = 0; axis < 3; ++axis) {
        const std::vector<float> range = line.numbers(FIRST_ARGUMENT + axis, 2);
        middle[axis] = (range[0] + range[1]) / 2;
        box.half[axis] = std::abs(range[1] - range[0]) / 2;
        box.radius = std::min(box.radius, box.half[axis]);
    }
    return placed(box.mesh(!line.has("whole")), line, middle);
}

// Shapes of rings

/// A level rectangle with round corners; a circle when the radius is half of both sides.
struct Ring {
    float width, depth, radius, height;

    float reach() const { return (width + depth) / 4; }
};

/// A skin over rings that go up on the outside and down on the inside. It has an edge where it bends sharply.
Mesh skin(const std::vector<Ring>& rings, int stepsPerCorner) {
    constexpr float SHARP_BEND = 0.6f; // cosine
    const auto slope = [&](size_t to) {
        return QVector2D(rings[to].reach() - rings[to - 1].reach(), rings[to].height - rings[to - 1].height);
    };
    // Between the corners of a circle there is no straight stretch.
    const bool isRound =
        std::all_of(rings.begin(), rings.end(), [](const Ring& ring) { return ring.reach() == ring.radius; });
    const int perCorner = isRound ? stepsPerCorner : stepsPerCorner + 1, columns = 4 * perCorner + 1;
    const auto addRing = [&](std::vector<Mesh::Point>& grid, const Ring& ring, float way) {
        for (int column = 0; column < columns; ++column) {
            const int corner = column / perCorner % 4, step = column % perCorner;
            const float angle =
                QUARTER_TURN * (1 + corner + float(step) / stepsPerCorner); // seam at the back
            const float x = (corner < 2 ? -1 : 1) * (ring.width / 2 - ring.radius);
            const float y = (corner % 3 == 0 ? 1 : -1) * (ring.depth / 2 - ring.radius);
            grid.push_back(
                {{x + ring.radius * std::cos(angle), y + ring.radius * std::sin(angle), ring.height},
                 {way, 4 * QUARTER_TURN * ring.reach() * column / (columns - 1)}});
        }
    };

    Mesh mesh;
    std::vector<Mesh::Point> grid;
    float way = 0;
    for (size_t index = 0; index < rings.size(); ++index) {
        if (index > 0) way += slope(index).length();
        addRing(grid, rings[index], way);
        if (index > 0 && index + 1 < rings.size() &&
            QVector2D::dotProduct(slope(index).normalized(), slope(index + 1).normalized()) < SHARP_BEND) {
            mesh.addGrid(grid, columns);
            grid.erase(grid.begin(), grid.end() - columns);
        }
    }
    mesh.addGrid(grid, columns);
    return mesh;
}

Ring circle(float radius, float height) {
    return {2 * radius, 2 * radius, radius, height};
}

int stepsFor(float radius) {
    return radius < 30 ? 3 : radius < 100 ? 5 : 8;
}

Mesh rings(const Line& line) {
    const bool isTurned = line.word(0) == "turned";
    std::vector<Ring> rings;
    float largest = 0;
    for (int index = FIRST_ARGUMENT; index < line.wordCount(); ++index) {
        const std::vector<float> values = line.numbers(index, isTurned ? 2 : 4);
        rings.push_back(isTurned ? circle(values[0], values[1])
                                 : Ring{values[0], values[1], values[2], values[3]});
        largest = std::max(largest, rings.back().radius);
    }
    return placed(skin(rings, stepsFor(largest)), line, line.point("at"));
}

/// Leans without turning, so that both ends stay level.
Mesh leg(const Line& line) {
    const QVector3D foot = line.point(FIRST_ARGUMENT), way = line.point(FIRST_ARGUMENT + 1) - foot;
    const std::vector<float> radii = line.numbers("radius", 2);
    const Mesh upright =
        skin({circle(0, 0), circle(radii[0], 0), circle(radii[1], way.z()), circle(0, way.z())}, 3);
    return upright.transformed({1, 0, way.x() / way.z(), foot.x(), //
                                0, 1, way.y() / way.z(), foot.y(), //
                                0, 0, 1, foot.z(),                 //
                                0, 0, 0, 1});
}

// Shapes along a path

std::vector<QVector3D> bentPath(const Line& line) {
    constexpr int STEPS = 5;
    const float bend = line.number("bend", 15);
    std::vector<QVector3D> path{line.point(FIRST_ARGUMENT)};
    for (int index = FIRST_ARGUMENT + 1; index + 1 < line.wordCount(); ++index) {
        const QVector3D corner = line.point(index);
        const auto towards = [&](int neighbour) {
            const QVector3D way = line.point(neighbour) - corner;
            return corner + way.normalized() * std::min(bend, 0.49f * way.length());
        };
        for (int step = 0; step <= STEPS; ++step) {
            const float share = float(step) / STEPS;
            path.push_back(
                mix(mix(towards(index - 1), corner, share), mix(corner, towards(index + 1), share), share));
        }
    }
    path.push_back(line.point(line.wordCount() - 1));
    return path;
}

Mesh tube(const Line& line) {
    constexpr int SIDES = 8;
    const std::vector<QVector3D> path = bentPath(line);
    Mesh mesh;
    std::vector<Mesh::Point> grid;
    QQuaternion frame;
    float way = 0;
    const auto addRing = [&](std::vector<Mesh::Point>& to, const QVector3D& middle, float radius) {
        for (int side = 0; side <= SIDES; ++side) {
            const float angle = 4 * QUARTER_TURN * side / SIDES;
            to.push_back({middle + frame * QVector3D(std::cos(angle), std::sin(angle), 0) * radius,
                          {way, angle * radius}});
        }
    };
    const float radius = line.number("radius", 5);
    for (size_t index = 0; index < path.size(); ++index) {
        const QVector3D before = path[index] - path[index == 0 ? 0 : index - 1];
        const QVector3D after = path[std::min(index + 1, path.size() - 1)] - path[index];
        frame =
            QQuaternion::rotationTo(frame * QVector3D(0, 0, 1), before.normalized() + after.normalized()) *
            frame;
        way += before.length();
        addRing(grid, path[index], radius);
        if (!before.isNull() && !after.isNull()) continue;

        std::vector<Mesh::Point> cap;
        addRing(cap, path[index], index == 0 ? 0 : radius);
        addRing(cap, path[index], index == 0 ? radius : 0);
        mesh.addGrid(cap, SIDES + 1);
    }
    mesh.addGrid(grid, SIDES + 1);
    return mesh;
}

/// Arches from its stalk to its tip, is folded a little along its rib, and has two sides.
Mesh leaf(const Line& line) {
    constexpr int STEPS = 9;
    const QVector3D stalk = line.point(FIRST_ARGUMENT), tip = line.point(FIRST_ARGUMENT + 1), up(0, 0, 1);
    const QVector3D across = QVector3D::crossProduct(tip - stalk, up).normalized();
    Mesh mesh;
    for (const float side : {1.0f, -1.0f}) {
        std::vector<Mesh::Point> grid;
        for (int step = 0; step <= STEPS; ++step) {
            const float share = float(step) / STEPS, swell = 4 * share * (1 - share);
            const float half = line.number("width", 0) / 2 * std::pow(swell, 0.8f);
            const QVector3D rib = mix(stalk, tip, share) + up * (line.number("arch", 0) * swell + side / 2);
            for (const float edge : {-side, 0.0f, side})
                grid.push_back({rib + (across * edge + up * 0.35f * std::abs(edge)) * half, {}});
        }
        mesh.addGrid(grid, 3);
    }
    return mesh;
}

// Copies

/// `mesh` and what `step` makes of it again and again. Each shows another part of its texture.
Mesh repeated(const Mesh& mesh, int count, const QMatrix4x4& step) {
    Mesh all, copy = mesh;
    for (int index = 0; index < count; ++index) {
        all.add(copy);
        copy = copy.transformed(step);
        for (Mesh::Point& point : copy.points)
            point.texel += QVector2D(310, 170);
    }
    return all;
}

Mesh withCopies(Mesh mesh, const Line& line) {
    if (line.has("repeat")) {
        QMatrix4x4 step;
        step.translate(line.point("step"));
        step.rotate(line.number("twist", 0), 0, 0, 1);
        mesh = repeated(mesh, int(line.number("repeat", 1)), step);
    }
    for (const QChar axis : line.text("mirror")) {
        QMatrix4x4 mirror;
        mirror.scale(axis == 'x' ? -1 : 1, axis == 'y' ? -1 : 1);
        mesh = repeated(mesh, 2, mirror);
    }
    return mesh;
}

/// A row of upright books of uneven sizes with their backs at the front; several lines "share" one row.
Mesh books(const Line& line) {
    const std::vector<float> x = line.numbers(FIRST_ARGUMENT, 2), y = line.numbers(FIRST_ARGUMENT + 1, 2),
                             z = line.numbers(FIRST_ARGUMENT + 2, 2);
    const int shelf = int(z[0]);
    Mesh mesh;
    float left = x[0];
    for (int book = 0;; ++book) {
        const QVector3D half(15 + 7 * chance(book, shelf, 1),
                             (y[1] - y[0]) * (0.45f + 0.05f * chance(book, shelf, 2)),
                             (z[1] - z[0]) * (0.43f + 0.07f * chance(book, shelf, 3)));
        if (left + 2 * half.x() > x[1]) return mesh;
        const int colour = int((chance(book, shelf, 4) + 1) / 2 * line.number("of", 1));
        if (colour + 1 == int(line.number("share", 1)))
            mesh.add(
                placed(Box{half}.mesh(false), line, {left + half.x(), y[1] - half.y(), z[0] + half.z()}));
        left += 2 * half.x() + 1;
    }
}

} // namespace

Mesh buildShape(const Line& line) {
    static const QHash<QString, Mesh (*)(const Line&)> SHAPES = {
        {"books", books}, {"box", box},   {"leaf", leaf},   {"leg", leg},
        {"rings", rings}, {"tube", tube}, {"turned", rings}};
    const auto build = SHAPES.value(line.word(0));
    if (!build) line.fail("unknown shape");
    return withCopies(build(line), line);
}

} // namespace Brenlix::CATALOG
