// Reading model files, beside the bare libraries on the same files, and exporting a plan.

#include "conversion/File3ds.h"
#include "conversion/ObjWriter.h"
#include "conversion/Reader3D.h"
#include "globals/files/DataFileReader.h"
#include "model/Object.h"
#include "tests/conversion/Dialogs.h"
#include "tests/conversion/Files3ds.h"
#include "tests/conversion/FilesKmz.h"
#include "tests/support/ReferenceRoom.h"

#include <QDir>
#include <QDomDocument>
#include <QTemporaryDir>
#include <QTextStream>
#include <benchmark/benchmark.h>
#include <malloc.h>

using namespace Brenlix;
using namespace Brenlix::TESTS;

namespace {

/// Keeps freed memory in the process. Otherwise a whole model gets fresh pages from the system each time, and
/// the bare library, which needs less, does not.
const bool keepsMemory = mallopt(M_MMAP_THRESHOLD, 1 << 30) && mallopt(M_TRIM_THRESHOLD, 1 << 30);

constexpr int SIDE = 101;           ///< points along a sheet
constexpr int SHEET_FACES = 20'000; ///< two for each of its squares

/// Wavy, smooth and textured.
FILES_3DS::Mesh sheet(int number) {
    FILES_3DS::Mesh mesh{QByteArray::number(number), {}, {}};
    for (quint16 i = 0; i < SIDE * SIDE; ++i) {
        const float x = i % SIDE, y = int(i / SIDE);
        mesh.points.emplace_back(1.1f * x, 1.1f * y, number + std::sin(x / 7) * std::cos(y / 5));
        mesh.texels.emplace_back(x / SIDE, y / SIDE);
        if (x == 0 || y == 0) continue;
        mesh.faces.push_back({{i, quint16(i - 1), quint16(i - SIDE)}, 1});
        mesh.faces.push_back({{quint16(i - SIDE - 1), quint16(i - SIDE), quint16(i - 1)}, 1});
    }
    return mesh;
}

QByteArray sheets3ds(long faces) {
    QByteArray meshes;
    for (int i = 0; i < faces / SHEET_FACES; ++i)
        meshes += sheet(i).bytes();
    return FILES_3DS::file(meshes);
}

QString write3ds(long faces) {
    QFile file("sheets.3ds");
    file.open(QIODevice::WriteOnly);
    file.write(sheets3ds(faces));
    return file.fileName();
}

QString writeKmz(long faces) {
    QString points, normals, texels, indices;
    QTextStream p(&points), n(&normals), t(&texels), corners(&indices);
    for (int i = 0; i < faces / SHEET_FACES; ++i) {
        const FILES_3DS::Mesh mesh = sheet(i);
        for (size_t k = 0; k < mesh.points.size(); ++k) {
            const BASE::Vector3 point = mesh.points[k], normal = point.normalized();
            p << point.x() << ' ' << point.y() << ' ' << point.z() << ' ';
            n << normal.x() << ' ' << normal.y() << ' ' << normal.z() << ' ';
            t << mesh.texels[k].x() << ' ' << mesh.texels[k].y() << ' ';
        }
        for (const auto& face : mesh.faces)
            for (const int point : face.points)
                corners << i * SIDE * SIDE + point << ' ';
    }
    const QString source = "<source id='%1'><float_array count='9999999'>%2</float_array></source>";
    FILES_KMZ::Document document;
    document.mesh =
        source.arg("p", points) + source.arg("n", normals) + source.arg("t", texels) +
        "<vertices id='v'><input semantic='POSITION' source='#p'/><input semantic='NORMAL' source='#n'/>"
        "<input semantic='TEXCOORD' source='#t'/></vertices><triangles count='9999999'>"
        "<input semantic='VERTEX' source='#v' offset='0'/><p>" +
        indices + "</p></triangles>";
    return FILES_KMZ::writeKmz("sheets.kmz", document.xml());
}

SmartPtr<MODEL::Object> readModel(const QString& file) {
    return CONVERSION::Reader3D(nullptr).load3DFile(QFileInfo(file), nullptr);
}

void readFile(benchmark::State& state, const QString& file) {
    for (auto _ : state) {
        const SmartPtr<MODEL::Object> model = readModel(file);
        if (!model || model->getGeometry()->getNumAllTriangles() != state.range(0))
            state.SkipWithError("not read");
    }
}

void read3ds(benchmark::State& state) {
    readFile(state, write3ds(state.range(0)));
}

void bareLib3ds(benchmark::State& state) {
    const QByteArray content = sheets3ds(state.range(0));
    for (auto _ : state)
        if (!CONVERSION::read3ds(content)) state.SkipWithError("not read");
}

void readKmz(benchmark::State& state) {
    readFile(state, writeKmz(state.range(0)));
}

void bareXml(benchmark::State& state) {
    const DataFileReader archive(writeKmz(state.range(0)), {});
    for (auto _ : state)
        if (!QDomDocument().setContent(archive.getContentOfArchivedFile("models/model.dae")))
            state.SkipWithError("not read");
}

void exportPlan(benchmark::State& state) {
    const ReferenceRoom room;
    room.plane(0, MODEL::E_PLANE_INNERWALL)->addObject(readModel(write3ds(state.range(0))));
    const QTemporaryDir target;
    int number = 0;
    for (auto _ : state) {
        state.PauseTiming();
        const QString folder = target.filePath(QString::number(++number)); // in another's it would ask first
        QDir().mkdir(folder);
        const Dialogs dialogs(folder);
        CONVERSION::ObjWriter writer(room.floorplan, true, true, false, true);
        state.ResumeTiming();
        if (!writer.write()) state.SkipWithError("not written");
    }
}

} // namespace

// In triangles.
BENCHMARK(read3ds)->Arg(200'000)->Unit(benchmark::kMillisecond);
BENCHMARK(bareLib3ds)->Arg(200'000)->Unit(benchmark::kMillisecond);
BENCHMARK(readKmz)->Arg(200'000)->Unit(benchmark::kMillisecond);
BENCHMARK(bareXml)->Arg(200'000)->Unit(benchmark::kMillisecond);
BENCHMARK(exportPlan)->Arg(200'000)->Arg(400'000)->Unit(benchmark::kMillisecond);
