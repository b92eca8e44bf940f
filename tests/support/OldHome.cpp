#include "tests/support/OldHome.h"

#include <QMatrix4x4>
#include <QVersionNumber>
#include <QtMath>

namespace Brenlix::TESTS {

namespace {

using Text = QByteArray;
using Point = QVector3D;
using Polygon = std::vector<Point>; ///< in the world; counter-clockwise as seen from its front
using Mesh = std::vector<Polygon>;
using Attributes = std::vector<std::pair<Text, Text>>;

constexpr Point UP(0, 1, 0), TO_CEILING(0, OldHome::HEIGHT, 0);

// XML

Text number(double value) {
    return Text::number(value, 'g', 8);
}

Text element(const Text& tag, const Attributes& attributes, const Text& content = {}) {
    Text text = '<' + tag;
    for (const auto& [name, value] : attributes)
        text += ' ' + name + "=\"" + value + '"';
    return text + '>' + content + "</" + tag + ">\n";
}

Text list(const Text& tag, const Text& content) {
    return content.isEmpty() ? Text() : element(tag, {}, content);
}

Text triple(const Text& tag, double x, double y, double z) {
    return element(tag, {{"x", number(x)}, {"y", number(y)}, {"z", number(z)}});
}

Text vector(const Text& tag, const Point& point) {
    return triple(tag, point.x(), point.y(), point.z());
}

Text words(const Point& point) {
    return number(point.x()) + ' ' + number(point.y()) + ' ' + number(point.z()) + ' ';
}

Text catalogMaterial(int id) {
    return element("Material", {{"from-file", "true"}, {"filename", "C:\\Cache\\" + number(id) + ".v1.vyc"}});
}

Text paint(double red, double green, double blue) {
    const Attributes color = {{"red", number(red)}, {"green", number(green)}, {"blue", number(blue)}};
    return element("Material", {}, element("DiffuseColor", color) + element("AmbientColor", color));
}

/// The program's own, as it was then.
Text standardCeiling() {
    return element("Material", {},
                   element("AmbientColor", {{"red", "0.4"}, {"green", "0.4"}, {"blue", "0.4"}}) +
                       element("DiffuseColor", {{"red", "0.8"}, {"green", "0.8"}, {"blue", "0.8"}}) +
                       list("DiffuseTexture", list("FileName", "default_ceiling_diff.jpg")));
}

// Geometry

/// About y, x and y again.
struct Angles {
    double first = 0, second = 0, third = 0;
};

/// A node, and where that puts its content.
struct Frame {
    QMatrix4x4 toWorld;
    Point translation;
    Angles angles;
    Point scale = {1, 1, 1};

    Frame child(const Point& originInWorld, const Angles& turn = {}, const Point& stretch = {1, 1, 1}) const {
        Frame frame{toWorld, toWorld.inverted().map(originInWorld), turn, stretch};
        frame.toWorld.translate(frame.translation);
        frame.toWorld.scale(Point(1, 1, 1) / scale); // no node inherits a scaling
        frame.toWorld.rotate(float(turn.third), UP);
        frame.toWorld.rotate(float(turn.second), {1, 0, 0});
        frame.toWorld.rotate(float(turn.first), UP);
        frame.toWorld.scale(stretch);
        return frame;
    }

    Text node(bool visible = true) const {
        return list("Node", vector("Translation", translation) +
                                triple("Rotation", angles.first, angles.second, angles.third) +
                                vector("Scale", scale) + list("Visibility", visible ? "true" : "false"));
    }
};

Point inWorld(const QVector2D& point) {
    return {point.x(), 0, point.y()};
}

Point middleOf(const Polygon& polygon) {
    return std::accumulate(polygon.begin(), polygon.end(), Point()) / float(polygon.size());
}

Polygon raised(Polygon polygon, const Point& offset) {
    for (Point& point : polygon)
        point += offset;
    return polygon;
}

/// Begins with the same corner.
Polygon reversed(Polygon polygon) {
    std::reverse(polygon.begin() + 1, polygon.end());
    return polygon;
}

/// Faces whoever sees `from` on the left.
Polygon upright(const Point& from, const Point& to, float low, float high) {
    return {from + UP * low, to + UP * low, to + UP * high, from + UP * high};
}

Mesh fan(const Polygon& convex) {
    Mesh mesh;
    for (size_t i = 2; i < convex.size(); ++i)
        mesh.push_back({convex[0], convex[i - 1], convex[i]});
    return mesh;
}

Mesh box(const Point& size) {
    const float x = size.x() / 2, y = size.y() / 2, z = size.z() / 2;
    const Polygon foot = {{-x, 0, z}, {x, 0, z}, {x, 0, -z}, {-x, 0, -z}};
    Mesh mesh = {raised(foot, UP * y), raised(reversed(foot), UP * -y)};
    for (size_t i = 0; i < foot.size(); ++i)
        mesh.push_back(upright(foot[i], foot[(i + 1) % foot.size()], -y, y));
    return mesh;
}

/// The line of one wall, with its mitred corners.
struct Run {
    Run(const OldHome& home, size_t index)
        : home(home), index(index), name("Wand" + number(index)), wall(home.walls[index]),
          start(inWorld(wall.start)), along(directionOf(index)), inwards(Point::crossProduct(along, UP)),
          angle(qRadiansToDegrees(std::atan2(double(-along.z()), double(along.x())))),
          innerStart(corner(index, 1)), innerEnd(corner(index + 1, 1)), outerStart(corner(index, -1)),
          outerEnd(corner(index + 1, -1)) {}

    const OldHome::Wall& wallAt(size_t i) const { return home.walls[i % home.walls.size()]; }
    Point directionOf(size_t i) const { return inWorld(wallAt(i + 1).start - wallAt(i).start).normalized(); }

    /// Where the right (1) or left (-1) side of wall i meets that of the wall before it.
    Point corner(size_t i, float side) const {
        const auto offset = [&](size_t k) { return side > 0 ? wallAt(k).right : -wallAt(k).left; };
        const size_t before = i + home.walls.size() - 1;
        const Point normalBefore = Point::crossProduct(directionOf(before), UP);
        const Point beside = Point::crossProduct(directionOf(i), UP) * offset(i);
        const float shift = (offset(before) - Point::dotProduct(beside, normalBefore)) /
                            Point::dotProduct(directionOf(i), normalBefore);
        return inWorld(wallAt(i).start) + beside + directionOf(i) * shift;
    }

    Point at(float x, float z) const { return start + along * x + inwards * z; }
    Polygon footprint() const { return {innerStart, innerEnd, outerEnd, outerStart}; }

    /// Of the cap from an inner to an outer corner, away from the wall's direction.
    double capAngle(const Point& inner, const Point& outer) const {
        const Point way = outer - inner;
        return qRadiansToDegrees(
            std::atan2(double(-Point::dotProduct(way, inwards)), double(Point::dotProduct(way, along))));
    }

    const OldHome& home;
    size_t index;
    Text name;
    OldHome::Wall wall;
    Point start, along, inwards;
    double angle;
    Point innerStart, innerEnd, outerStart, outerEnd;
};

struct Hole {
    const OldHome::Opening& opening;
    float left, right, low, high;
};

class Printer {
public:
    Printer(const OldHome& home, const Text& version)
        : m_home(home), m_version(version), m_hasFrames(!isBefore({1, 3})) {}

    Text project();

private:
    bool isBefore(const QVersionNumber& version) const {
        return QVersionNumber::fromString(m_version) < version;
    }
    bool hasFaultsOf130() const { return m_hasFrames && isBefore({1, 3, 1}); }
    Text nextName(const Text& word) { return word + number(m_count++); }

    /// Before 1.3, all of the building lies in the world's frame.
    Frame frame(const Frame& parent, const Point& origin, const Angles& angles = {}) const {
        return m_hasFrames ? parent.child(origin, angles) : Frame();
    }

    Text geometry(const Text& tag, const Frame& frame, const Mesh& mesh, const Text& material = {});
    Text plane(const Text& type, const Frame& frame, const Mesh& mesh, const Text& material = {},
               const Text& content = {}, const Text& name = {});
    Text coat(const Frame& plane, const Polygon& outline);
    Text object(const Text& tag, const OldHome::Model& model, const Attributes& parent, const Text& content);
    Text things(OldHome::Place place, size_t on, const Text& parentName, const Frame& parent,
                const Angles& angles);

    std::vector<Hole> holesOf(const Run& run) const;
    Mesh face(const Run& run, const Point& from, const Point& to, float z, bool withHoles) const;
    Text aperture(const Run& run, const Hole& hole, const Frame& door);
    Text doorsAndWindows(const Run& run, const Frame& wall);
    Text board(const Run& run, const Frame& face, const Polygon& top, const Text& name,
               const Text& apertures);
    Text boards(const Run& run, const Frame& face);
    Text outline(const Run& run);
    Text caps(const Run& run, const Frame& wall);
    Text wall(const Run& run);
    Text slab(const Frame& ceiling);
    Text room();

    const OldHome& m_home;
    const Text m_version;
    const bool m_hasFrames;
    int m_count = 0;
};

Text Printer::geometry(const Text& tag, const Frame& frame, const Mesh& mesh, const Text& material) {
    const QMatrix4x4 toFrame = frame.toWorld.inverted();
    Text vertices, faces, positions, normals, coordinates, triangles;
    int first = 0;
    for (const Polygon& polygon : mesh) {
        const Point normal =
            toFrame.mapVector(Point::normal(polygon[0], polygon[1], polygon[2])).normalized();
        Text indices;
        for (int i = 0; i < int(polygon.size()); ++i) {
            const Point point = toFrame.map(polygon[size_t(i)]);
            vertices += element("Vertex", {{"has-normal", "1"}},
                                vector("Position", point) + vector("Normal", normal));
            indices += list("Index", number(first + i));
            positions += words(point);
            normals += words(normal);
            coordinates += number(point.x() / 100) + ' ' + number(point.z() / 100) + ' ';
            if (i >= 2) triangles += words(Point(float(first), float(first + i - 1), float(first + i)));
        }
        faces += list("Face", list("Indices", indices));
        first += int(polygon.size());
    }
    if (m_hasFrames) {
        vertices =
            list("Positions", positions) + list("Normals", normals) + list("TextureCoordinates", coordinates);
        faces = list("Triangles", triangles);
    }
    const Text layer =
        material.isEmpty() ? Text() : element("MaterialLayer", {{"name", nextName("Schicht")}}, material);
    return element(tag, {{"name", nextName("Geometrie")}},
                   list("MaterialLayers", layer) + list("Vertices", vertices) + list("Faces", faces));
}

Text Printer::plane(const Text& type, const Frame& frame, const Mesh& mesh, const Text& material,
                    const Text& content, const Text& name) {
    const bool hidden = type == "outerwall" || type == "bottomwall" || type == "capfront" ||
                        type == "capback" || type == "sideceiling" || type == "bottomextceiling" ||
                        type == "topceiling";
    return element("Plane", {{"name", name.isEmpty() ? nextName("Fläche") : name}, {"type", type}},
                   geometry("Geometry", frame, mesh, material) + frame.node(!hidden) + content);
}

/// With a solid over it, of which only the front is there.
Text Printer::coat(const Frame& plane, const Polygon& outline) {
    const Point outwards = Point::normal(outline[0], outline[1], outline[2]);
    const Polygon front = raised(outline, outwards * OldHome::SOLID_THICKNESS);
    const Frame place = frame(plane, middleOf(outline)), solid = frame(plane, middleOf(front));
    return list("TextureAreas",
                element("TextureArea", {{"name", nextName("Anstrich")}},
                        place.node() + geometry("Geometry", place, {outline}, paint(0.8, 0.1, 0.1)))) +
           list("ExtrusionObjects",
                element("ExtrusionObject",
                        {{"name", nextName("Platte")}, {"thickness", number(OldHome::SOLID_THICKNESS)}},
                        solid.node() + list("Planes", this->plane("ground", frame(solid, middleOf(front)),
                                                                  {front}, paint(0.1, 0.7, 0.1)))));
}

Text Printer::object(const Text& tag, const OldHome::Model& model, const Attributes& parent,
                     const Text& content) {
    Attributes attributes = parent;
    attributes.push_back({"name", model.name});
    if (model.catalogId == 0)
        return element(tag, attributes,
                       content + geometry("Geometry", {}, box(model.size), paint(0.3, 0.4, 0.8)));
    attributes.push_back({"filename", "C:\\Cache\\" + number(model.catalogId) + ".v1.VBX"});
    attributes.push_back({"catalogID", number(model.catalogId)});
    return element(tag, attributes, content);
}

Text Printer::things(OldHome::Place place, size_t on, const Text& parentName, const Frame& parent,
                     const Angles& angles) {
    const Text parentWord = m_hasFrames || place == OldHome::CARRIER ? "parent-name" : "plane-name";
    Text text;
    for (size_t i = 0; i < m_home.things.size(); ++i) {
        const OldHome::Thing& thing = m_home.things[i];
        if (thing.place != place || thing.on != on) continue;
        Frame own = parent.child(thing.centre, {angles.first, angles.second, angles.third + thing.yaw},
                                 thing.model.scale);
        const Text carried = list("Objects", things(OldHome::CARRIER, i, thing.model.name, own, {}));
        // From 1.3 on, a node sinks by half the height that it loses by undoing its parent's scaling.
        const float height = thing.model.size.y() * thing.model.scale.y();
        if (m_hasFrames) own.translation += UP * (height - height / parent.scale.y()) / 2;
        text += object("Object", thing.model, {{parentWord, parentName}}, own.node() + carried);
    }
    return text;
}

std::vector<Hole> Printer::holesOf(const Run& run) const {
    std::vector<Hole> holes;
    for (const OldHome::Opening& opening : m_home.openings) {
        const Point size = opening.model.size * opening.model.scale;
        if (opening.wall == run.index)
            holes.push_back({opening, opening.along - size.x() / 2, opening.along + size.x() / 2,
                             opening.sill, opening.sill + size.y()});
    }
    return holes;
}

/// As seen from the room.
Mesh Printer::face(const Run& run, const Point& from, const Point& to, float z, bool withHoles) const {
    Mesh mesh;
    Point done = from;
    for (const Hole& hole : withHoles ? holesOf(run) : std::vector<Hole>()) {
        const Point left = run.at(hole.left, z), right = run.at(hole.right, z);
        mesh.push_back(upright(std::exchange(done, right), left, 0, OldHome::HEIGHT));
        mesh.push_back(upright(left, right, hole.high, OldHome::HEIGHT));
        if (hole.low > 0) mesh.push_back(upright(left, right, 0, hole.low));
    }
    mesh.push_back(upright(done, to, 0, OldHome::HEIGHT));
    return mesh;
}

Text Printer::aperture(const Run& run, const Hole& hole, const Frame& door) {
    const OldHome::Model& model = hole.opening.model;
    const float z = (run.wall.left + run.wall.right) / 2;
    const Polygon foot = {run.at(hole.left, z), run.at(hole.right, z), run.at(hole.right, -z),
                          run.at(hole.left, -z)};
    const Frame opening = frame(door, foot[3] + UP * hole.low);
    const auto reveal = [&](const Text& type, const Polygon& outline, const Angles& angles) {
        return plane(type, frame(opening, middleOf(outline), angles), {outline},
                     isBefore({1, 3, 1}) ? Text() : paint(1, 1, 1));
    };
    const Angles onEnd{90, 90, -90};
    const Text reveals = reveal("innerbottomext", raised(foot, UP * hole.low), {}) +
                         reveal("innersideext", upright(foot[0], foot[3], hole.low, hole.high), onEnd) +
                         reveal("innertopext", raised(reversed(foot), UP * hole.high), {}) +
                         reveal("innersideext", upright(foot[2], foot[1], hole.low, hole.high), onEnd);

    const Mesh sides = box(model.size);
    const Text content =
        opening.node() + list("FillPlanes", reveals) +
        geometry(m_hasFrames ? "Front-Hole-Geometry" : "Parent-Hole-Geometry", {}, {sides[4]}) +
        geometry(m_hasFrames ? "Back-Hole-Geometry" : "Opposite-Hole-Geometry", {}, {sides[2]});
    const Text name = model.name + "-Loch", inner = run.name + "-innen", outer = run.name + "-außen";
    return element("Aperture",
                   m_hasFrames ? Attributes{{"name", name},
                                            {"parent-name", model.name},
                                            {"front-name", inner},
                                            {"back-name", outer}}
                               : Attributes{{"name", name}, {"plane-name", inner}, {"opposite-name", outer}},
                   content);
}

Text Printer::doorsAndWindows(const Run& run, const Frame& wall) {
    const Attributes parent =
        m_hasFrames ? Attributes{{"parent-name", run.name}} : Attributes{{"plane-name", run.name + "-innen"}};
    Text text;
    for (const Hole& hole : holesOf(run)) {
        const OldHome::Opening& opening = hole.opening;
        const Frame door = wall.child(run.at(opening.along, 0) + UP * (hole.low + hole.high) / 2,
                                      {0, 0, m_hasFrames ? 0 : run.angle + (opening.turnedRound ? 180 : 0)},
                                      opening.model.scale);
        text += object(hole.low > 0 ? "Window" : "Door", opening.model, parent,
                       door.node() + list("Apertures", aperture(run, hole, door)));
    }
    return text;
}

/// `foot` runs from the back's start along the front to the back's end.
Text Printer::board(const Run& run, const Frame& face, const Polygon& foot, const Text& name,
                    const Text& apertures) {
    const Polygon front = upright(foot[1], foot[2], 0, OldHome::BOARD_HEIGHT);
    const Polygon top = raised(foot, UP * OldHome::BOARD_HEIGHT);
    const Text white = paint(1, 1, 1);
    if (!m_hasFrames) {
        const Polygon back = {foot[0], top[0], top[3], foot[3]};
        const Text planes = plane("endstrip", {}, {back}) + plane("endstrip", {}, {front}, white) +
                            plane("endstrip", {}, {top}, white);
        return element("EndStrip", {{"name", name}, {"wall-name", run.name}},
                       Frame().node(m_home.boardsAreShown) + list("Planes", planes) +
                           list("Apertures", apertures));
    }
    const Frame strip = face.child(foot[0], {0, -face.angles.second, 0});
    const Text planes = plane("innerendstrip", strip.child(middleOf(front), {0, -90, 0}), {front}, white) +
                        plane("topendstrip", strip.child(middleOf(top)), {top}, white);
    return element("BaseBoard",
                   {{"name", name},
                    {"height", number(OldHome::BOARD_HEIGHT)},
                    {"strength", number(OldHome::BOARD_STRENGTH)}},
                   strip.node(m_home.boardsAreShown) + list("Planes", planes));
}

Text Printer::boards(const Run& run, const Frame& face) {
    const float back = run.wall.right, front = back + OldHome::BOARD_STRENGTH;
    const auto mitre = [&run](const Point& inner, const Point& outer) { // it continues that of the wall
        return inner + (inner - outer) * OldHome::BOARD_STRENGTH / (run.wall.left + run.wall.right);
    };
    Point backStart = run.innerStart, frontStart = mitre(run.innerStart, run.outerStart);
    Text strips, splits, name = nextName("Leiste"), before;
    for (const Hole& hole : holesOf(run)) {
        if (hole.low > 0) continue;
        const Text opening = hole.opening.model.name + "-Loch", next = nextName("Leiste");
        const Text beside = element("Aperture", {{"name", opening}, {"plane-name", run.name + "-innen"}});
        strips += board(run, face, {backStart, frontStart, run.at(hole.left, front), run.at(hole.left, back)},
                        name, std::exchange(before, beside) + beside);
        splits += element(
            "BaseBoardSplit",
            {{"aperture-name", opening}, {"left-baseboard-name", name}, {"right-baseboard-name", next}});
        name = next;
        backStart = run.at(hole.right, back);
        frontStart = run.at(hole.right, front);
    }
    strips += board(run, face, {backStart, frontStart, mitre(run.innerEnd, run.outerEnd), run.innerEnd}, name,
                    before);
    return list("EndStrips", strips) + (m_hasFrames ? list("BaseBoardSplits", splits) : Text());
}

Text Printer::outline(const Run& run) {
    const auto edge = [this](const Text& tag, const Point& from, const Point& to) {
        const auto vertex = [this](const Text& end, const Point& point) {
            return element(end, {{"id", nextName({})}}, vector("Position", point));
        };
        return element(tag, {{"id", nextName({})}}, vertex("StartVertex", from) + vertex("EndVertex", to));
    };
    const Text segment = edge("ConstructionEdge", run.start, inWorld(run.wallAt(run.index + 1).start)) +
                         edge("LeftEdge", run.outerStart, run.outerEnd) +
                         edge("RightEdge", run.innerEnd, run.innerStart);
    Text corners;
    for (const auto& [name, foot] : {std::pair<Text, Point>{"LowerLeft", run.innerStart},
                                     {"LowerRight", run.innerEnd},
                                     {"UpperLeft", run.outerStart},
                                     {"UpperRight", run.outerEnd}})
        corners += vector("Bottom" + name, foot) + vector("Top" + name, foot + TO_CEILING);
    return list("Segments", list("Segment", segment)) + list("BoundingBox", corners) +
           edge("CapBegin", run.innerStart, run.outerStart) + edge("CapEnd", run.outerEnd, run.innerEnd);
}

Text Printer::caps(const Run& run, const Frame& wall) {
    const auto cap = [&](const Text& type, const Polygon& outline, double angle) {
        const bool facesUp = type == "capback" && !isBefore({1, 4});
        const Frame right =
            frame(wall, middleOf(outline), facesUp ? Angles{0, 90, angle} : Angles{180, 90, angle - 180});
        const Text text = plane(type, right, {outline});
        if (!hasFaultsOf130()) return text;
        Frame wrong = right; // turned about z in place of y, and the front one left on the floor
        wrong.angles = {180 - angle, 90, 180};
        if (type == "capfront") wrong.translation = {};
        return Text(text).replace(right.node(false), wrong.node(false));
    };
    return cap("capfront", upright(run.outerStart, run.innerStart, 0, OldHome::HEIGHT),
               run.capAngle(run.innerStart, run.outerStart)) +
           cap("capback", upright(run.innerEnd, run.outerEnd, 0, OldHome::HEIGHT),
               run.capAngle(run.innerEnd, run.outerEnd));
}

Text Printer::wall(const Run& run) {
    const bool facesUp = !isBefore({1, 4}), hasOwnTypes = !isBefore({1, 1});
    const Frame wall = frame({}, run.start, {0, 0, run.angle});
    const Frame inner =
        frame(wall, (run.innerStart + run.innerEnd + TO_CEILING) / 2, {0, facesUp ? 90.0 : -90.0, 0});
    const Frame outer = frame(wall, (run.outerStart + run.outerEnd + TO_CEILING) / 2, {0, -90, 0});
    const Text innerName = run.name + "-innen", doors = doorsAndWindows(run, wall),
               strips = boards(run, inner);

    const Text pictures = things(OldHome::WALL, run.index, innerName, inner,
                                 m_hasFrames ? Angles{0, -inner.angles.second, 0} : Angles{0, 0, run.angle});
    Text onFace = m_hasFrames ? list("Objects", pictures) + strips : list("Objects", doors + pictures);
    if (run.index == 0)
        onFace += coat(
            inner, upright(m_home.wallCoat() - run.along * 40, m_home.wallCoat() + run.along * 40, -20, 20));
    Mesh outside = face(run, run.outerStart, run.outerEnd, -run.wall.left, !hasFaultsOf130());
    std::transform(outside.begin(), outside.end(), outside.begin(), reversed);
    const Polygon top = raised(run.footprint(), TO_CEILING), bottom = reversed(run.footprint());

    const Text planes =
        plane("innerwall", inner, face(run, run.innerStart, run.innerEnd, run.wall.right, true),
              run.index == 0 ? catalogMaterial(OldHome::FIRST_WALL_MATERIAL) : paint(0.9, 0.85, 0.6), onFace,
              innerName) +
        plane("outerwall", outer, outside, {}, {}, run.name + "-außen") + caps(run, wall) +
        plane(hasOwnTypes ? "topwall" : "ceiling", frame(wall, middleOf(top)), {top}, paint(0.2, 0.2, 0.2)) +
        plane(hasOwnTypes ? "bottomwall" : "ground",
              frame(wall, middleOf(bottom), {0, facesUp ? 180.0 : 0.0, 0}), {bottom});
    return element("Wall",
                   {{"name", run.name},
                    {"start", "Punkt" + number(run.index)},
                    {"end", "Punkt" + number((run.index + 1) % m_home.walls.size())},
                    {"bottom-level", "Unten"},
                    {"top-level", "Oben"},
                    {"left-width", number(run.wall.left)},
                    {"right-width", number(run.wall.right)}},
                   wall.node() + (m_hasFrames ? list("ApertureObjects", doors) : strips) +
                       list("Planes", planes) + outline(run));
}

/// What the ceiling has besides its underside, from 1.4 on.
Text Printer::slab(const Frame& ceiling) {
    const float thickness = m_home.walls[0].left + m_home.walls[0].right;
    Text planes;
    Polygon top;
    for (size_t i = 0; i < m_home.walls.size(); ++i) {
        const Run run(m_home, i);
        const Polygon side =
            upright(run.outerEnd, run.outerStart, OldHome::HEIGHT, OldHome::HEIGHT + thickness);
        const Polygon overhang = raised(reversed(run.footprint()), TO_CEILING);
        planes += plane("sideceiling", ceiling.child(middleOf(side), {0, -90, run.angle}), {side}) +
                  plane("bottomextceiling", ceiling.child(middleOf(overhang), {180, 180, 0}), {overhang});
        top.push_back(run.outerStart + TO_CEILING + UP * thickness);
    }
    return planes + plane("topceiling", ceiling.child(middleOf(top)), fan(reversed(top)));
}

Text Printer::room() {
    Polygon above;
    Text names;
    for (size_t i = 0; i < m_home.walls.size(); ++i) {
        above.push_back(Run(m_home, i).innerStart + TO_CEILING);
        names += list("WallName", "Wand" + number(i));
    }
    const Polygon below = raised(reversed(above), -TO_CEILING);
    const Frame floor = frame({}, middleOf(below));
    const Polygon rug = raised({{-40, 0, 20}, {40, 0, 20}, {40, 0, -20}, {-40, 0, -20}}, m_home.floorCoat());
    const Text ground =
        plane("ground", floor, fan(below), catalogMaterial(OldHome::FLOOR_MATERIAL),
              list("Objects", things(OldHome::FLOOR, 0, "Boden", floor, {})) + coat(floor, rug), "Boden");

    const bool isSlab = !isBefore({1, 4});
    const Angles upsideDown{180, 180, 0};
    const Frame ceiling = isSlab ? Frame().child(TO_CEILING) : Frame();
    const Frame underside = frame(ceiling, middleOf(above), upsideDown);
    const Text lamps = things(OldHome::CEILING, 0, "Decke", underside, m_hasFrames ? upsideDown : Angles());
    const Text planes = plane(isSlab ? "bottomceiling" : "ceiling", underside, fan(above), standardCeiling(),
                              list("Objects", lamps), "Decke") +
                        (isSlab ? slab(ceiling) : Text());
    return element(
        "Room", {{"name", "Raum"}},
        list("Walls", names) +
            element("Ceiling", {{"name", "Deckenaufbau"}, {"level-name", "Oben"}},
                    ceiling.node() + list("Planes", planes)) +
            element("Ground", {{"name", "Bodenaufbau"}, {"level-name", "Unten"}}, list("Planes", ground)));
}

Text Printer::project() {
    Text points, walls;
    for (size_t i = 0; i < m_home.walls.size(); ++i) {
        const QVector2D start = m_home.walls[i].start;
        points += element("WallPoint", {{"name", "Punkt" + number(i)}},
                          element("Position", {{"x", number(start.x())}, {"y", number(start.y())}}));
        walls += wall(Run(m_home, i));
    }
    const double margin = isBefore({1, 1}) || m_hasFrames ? 0 : 0.01;
    const Text levels = element("Level", {{"name", "Oben"}, {"height", number(OldHome::HEIGHT + margin)}}) +
                        element("Level", {{"name", "Unten"}, {"height", "0"}});
    const Text light = vector("Position", m_home.floorCoat() + UP * 170) + list("LightType", "point") +
                       list("Temperatur", "5000") + list("PowerScale", "1") +
                       list("AttenuationConstant", "1") +
                       element("FilterColor", {{"red", "1"}, {"green", "1"}, {"blue", "1"}});
    const Text floor = element("Floor", {{"bottom-level-name", "Unten"}, {"top-level-name", "Oben"}},
                               list("Rooms", list("RoomName", "Raum")));
    const Text plan = frame({}, UP * 0.1f).node() +
                      list("Lights", element("Light", {{"name", "Licht1"}}, light)) + list("Levels", levels) +
                      list("WallPoints", points) + list("Walls", walls) + list("Rooms", room()) +
                      list("Floors", floor);
    const Text sun = list("Temperatur", "4321") + list("PowerScale", "0.7") + triple("Direction", 1, 2, 2) +
                     list("Visibility", "true");

    return element("Project", {{"xmlns", "urn:brenlix:project"}},
                   list("Client", m_version) + list("ProjectId", "0") + list("ProjectVersion", "3") +
                       list("Created", "2009-03-01") + list("LastModified", "2009-04-01") +
                       element("FootPrint", {{"name", "Altbau"}, {"cur-level-name", "Unten"}}, plan) +
                       list("Environment", list("Sun", sun)));
}

} // namespace

QVector3D OldHome::wallCoat() const {
    const Run run(*this, 0);
    return (run.innerStart + run.innerEnd) / 2 + run.inwards * 0.1f + UP * 185;
}

QVector3D OldHome::floorCoat() const {
    Polygon corners;
    for (const Wall& wall : walls)
        corners.push_back(inWorld(wall.start));
    return middleOf(corners) + Point(60, 0.1f, -70);
}

QByteArray OldHome::toProject(const QByteArray& clientVersion) const {
    return Printer(*this, clientVersion).project();
}

} // namespace Brenlix::TESTS
