#include "conversion/ObjWriter.h"

#include "conversion/ObjText.h"
#include "conversion/StagedFiles.h"
#include "globals/filenames.h"
#include "globals/settings/PresetManager.h"
#include "globals/settings/platform.h"
#include "model/EndStrip.h"
#include "model/Floorplan.h"
#include "model/ModelParser.h"
#include "model/Object.h"
#include "model/Plane.h"

#include <QCoreApplication>
#include <QFileDialog>
#include <QMessageBox>
#include <QRegularExpression>
#include <array>

namespace Brenlix::CONVERSION {

namespace {

/// Strips that are switched off, and what would hide the rooms from somebody who looks at the export from
/// outside.
bool isLeftOut(const MODEL::Plane& plane) {
    using namespace MODEL;
    constexpr int UNNAMED = 1;
    constexpr int LEFT_OUT[] = {UNNAMED,
                                E_PLANE_BOTTOMCEILING,
                                E_PLANE_BOTTOMEXTCEILING,
                                E_PLANE_SIDECEILING,
                                E_PLANE_TOPCEILING,
                                E_PLANE_OUTERWALL,
                                E_PLANE_TOPWALL,
                                E_PLANE_BOTTOMWALL,
                                E_PLANE_OUTERBOTTOMEXT,
                                E_PLANE_OUTERTOPEXT,
                                E_PLANE_OUTERSIDEEXT,
                                E_PLANE_CAPFRONT,
                                E_PLANE_CAPBACK,
                                E_PLANE_CAPFRONTENDSTRIP,
                                E_PLANE_CAPBACKENDSTRIP};
    const auto* const strip = dynamic_cast<const MODEL::EndStrip*>(plane.getParent());
    return (strip && !strip->getVisibility()) ||
           std::find(std::begin(LEFT_OUT), std::end(LEFT_OUT), plane.getPlaneType()) != std::end(LEFT_OUT);
}

QString chooseDirectory() {
    const QFileDialog::Options options = QFileDialog::ShowDirsOnly | QFileDialog::DontResolveSymlinks;
    return QFileDialog::getExistingDirectory(nullptr, QObject::tr("Open Directory"), {}, options)
        .replace('\\', '/');
}

/// What an earlier export has left in the folder: OBJ files that begin like those of this class, and the
/// files that they name.
QStringList findEarlierExport(const QDir& folder) {
    static const QRegularExpression beginning("^o (.+)\ns 1 \nmtllib \\./(.+)\n");
    static const QRegularExpression texture("^map_.+ -s \\S+ \\S+ (textures/.+)$",
                                            QRegularExpression::MultilineOption);
    const auto read = [&folder](const QString& name, qint64 size) {
        QFile file(folder.filePath(name));
        return file.open(QIODevice::ReadOnly) ? QFile::decodeName(file.read(size)) : QString();
    };
    QStringList files;
    for (const QString& obj : folder.entryList({"*.obj"}, QDir::Files)) {
        constexpr int LONGEST_BEGINNING = 1000, LONGEST_MTL = 10'000'000;
        const QRegularExpressionMatch match = beginning.match(read(obj, LONGEST_BEGINNING));
        const QString mtl = match.captured(2);
        if (match.captured(1) + ".obj" != obj || !isPlainFileName(mtl)) continue;
        files << obj << mtl;
        for (auto textures = texture.globalMatch(read(mtl, LONGEST_MTL)); textures.hasNext();)
            if (const QString name = textures.next().captured(1); QDir::cleanPath(name) == name)
                files << name;
    }
    return files;
}

bool mayReplace(const QStringList& files, const QString& directory) {
    return files.isEmpty() ||
           platform().question(QObject::tr("Exportiere Projekt"),
                               QObject::tr("Der Export ersetzt %1 Dateien in „%2“, zum Beispiel „%3“. "
                                           "Möchten Sie fortfahren?")
                                   .arg(QString::number(files.size()), directory, files.first()));
}

void fixSize(QWidget& window, int width, int height) {
    window.setFixedSize(width, height);
    window.setSizePolicy(QSizePolicy::Ignored, QSizePolicy::Ignored);
}

/// What all vertices of a geometry carry.
BASE::VertexLayout layoutOf(BASE::Geometry& geometry) {
    return BASE::VertexLayout(geometry.getVertexDataRef()[0]);
}

} // namespace

ObjWriter::ObjWriter(SmartPtr<MODEL::Floorplan> floorplan, bool askForDirectory, bool reverseFaces,
                     bool flipU, bool flipV)
    : m_floorplan(floorplan), m_reverseFaces(reverseFaces), m_flipU(flipU), m_flipV(flipV),
      m_useTextureFolders(PresetManager::getPreset(E_PV_OBJ_EXPORT_USE_TEXTURE_SUBFOLDER).toBool()),
      m_writeSingleFile(PresetManager::getPreset(E_PV_OBJ_EXPORT_WRITE_SINGLE_FILE).toBool()) {
    if (m_floorplan)
        m_directory = askForDirectory ? chooseDirectory() : QCoreApplication::applicationDirPath();
}

ObjWriter::~ObjWriter() = default;

bool ObjWriter::write() {
    const QString directory = std::exchange(m_directory, {});
    if (!QFileInfo(directory).isDir()) return false;

    m_progressWindow = std::make_unique<QMessageBox>();
    m_progressWindow->setWindowTitle(QObject::tr("Exportiere Projekt"));
    m_progressWindow->setWindowModality(Qt::NonModal);
    m_progressWindow->show();
    fixSize(*m_progressWindow, 500, 500);

    m_files = std::make_unique<StagedFiles>(directory);
    const bool isComplete = writeFiles();
    m_progressWindow->close();
    m_files->removeOld(findEarlierExport(directory));
    if (isComplete && !mayReplace(m_files->getReplaced(), directory)) return false;
    const bool isWritten = isComplete && m_files->commit();
    m_files.reset();

    QString missing;
    if (m_numMissing > 0)
        missing = "\n\n" + QObject::tr("Texturen, deren Bilder nicht gefunden wurden: %1").arg(m_numMissing);
    if (isWritten)
        QMessageBox::information(nullptr, QObject::tr("Erfolg"),
                                 QObject::tr("Erfolg bei der Konvertierung") + missing, QMessageBox::Ok);
    else
        QMessageBox::warning(nullptr, QObject::tr("Fehler"), QObject::tr("Fehler bei der Konvertierung"),
                             QMessageBox::Ok);
    return isWritten;
}

bool ObjWriter::writeFiles() {
    MODEL::ModelParser walker(m_floorplan); // it keeps the parts alive
    walker.parse();
    Parts planes, objects;
    for (const SmartPtr<MODEL::Plane>& plane : walker.getFoundPlanes())
        if (!isLeftOut(*plane)) planes[plane->getObjectId()] = plane.get();
    for (const SmartPtr<MODEL::Object>& object : walker.getFoundObjects())
        objects[object->getObjectId()] = object.get();
    m_progressMaximum = 2 * (planes.size() + objects.size()) + 1;

    if (m_writeSingleFile && !beginFiles("project", "materials")) return false;
    return writeParts(planes) && writeParts(objects) && copyTextures();
}

bool ObjWriter::writeParts(const Parts& parts) {
    for (const auto& [id, part] : parts) {
        if (!m_writeSingleFile && !beginFiles(id, id)) return false;
        const Geometries geometries = getGeometries(*part);
        if (!writeMaterials(id, geometries) || !writeGeometries(geometries, *part, id)) return false;
    }
    return true;
}

bool ObjWriter::beginFiles(const std::string& objName, const std::string& mtlName) {
    m_objFile = QString::fromStdString(objName + ".obj");
    m_mtlFile = QString::fromStdString(mtlName + ".mtl");
    m_bases = {};
    const std::string header = "o " + objName + "\ns 1 \nmtllib ./" + mtlName + ".mtl\n";
    return m_files->createFile(m_objFile, QByteArray::fromStdString(header)) &&
           m_files->createFile(m_mtlFile);
}

ObjWriter::Geometries ObjWriter::getGeometries(const BASE::Node& part) {
    Geometries pending;
    if (part.getGeometry()) pending.push_back(part.getGeometry());
    std::map<std::string, SmartPtr<BASE::Geometry>> byId;
    while (!pending.empty()) {
        const SmartPtr<BASE::Geometry> geometry = pending.back();
        pending.pop_back();
        const Geometries& children = geometry->getAllChildGeometries();
        pending.insert(pending.end(), children.begin(), children.end());
        if (geometry->getVertexDataRef().getNumVertices() > 0 &&
            geometry->getTriangleDataRef().getNumTriangles() > 0)
            byId[geometry->getObjectId()] = geometry;
    }
    Geometries geometries;
    for (const auto& [id, geometry] : byId)
        geometries.push_back(geometry);
    return geometries;
}

bool ObjWriter::writeGeometries(const Geometries& geometries, BASE::Node& part, const std::string& partId) {
    ++m_progressCount;
    showProgress(QObject::tr("Schreibe Geometrien"), QString::fromStdString(partId));
    for (const SmartPtr<BASE::Geometry>& geometry : geometries) {
        ObjText text(*m_files, m_objFile);
        text << "g " << geometry->getObjectId() << "\nusemtl " << geometry->getObjectId() << "\n";
        writeVertices(*geometry, part.getWorldMatrix(), text);
        writeFaces(*geometry, text);
        if (!text.flush()) return false;
    }
    return true;
}

void ObjWriter::writeVertices(BASE::Geometry& geometry, const BASE::Matrix4x4& world, ObjText& text) const {
    const BASE::VertexDataRef vertices = geometry.getVertexDataRef();
    const auto writeBlock = [&](const auto& writeLine) {
        for (unsigned int i = 0; i < vertices.getNumVertices(); ++i)
            writeLine(vertices.getVertexRef(i));
        text << "\n";
    };
    const auto writeVector = [&text](const char* keyword, const BASE::Vector3& vector) {
        text << keyword << vector.x() << " " << vector.y() << " " << vector.z() << " \n";
    };

    writeBlock([&](const BASE::VertexRef& vertex) { writeVector("v ", world * vertex.getPoint()); });
    const BASE::VertexLayout layout = layoutOf(geometry);
    if (layout.numTexCoords > 0) {
        writeBlock([&](const BASE::VertexRef& vertex) {
            const BASE::Vector2 uv = vertex.getTexCoord(0);
            text << "vt " << (m_flipU ? -uv.x() : uv.x()) << " " << (m_flipV ? -uv.y() : uv.y()) << " \n";
        });
    }
    if (layout.hasNormal) {
        const BASE::Matrix4x4 normalMatrix = world.normalMatrix4x4();
        writeBlock([&](const BASE::VertexRef& vertex) {
            writeVector("vn ", (normalMatrix * vertex.getNormal()).normalized());
        });
    }
}

void ObjWriter::writeFaces(BASE::Geometry& geometry, ObjText& text) {
    const BASE::VertexLayout layout = layoutOf(geometry);
    const bool hasTexCoords = layout.numTexCoords > 0, hasMore = hasTexCoords || layout.hasNormal;
    const auto order = m_reverseFaces ? std::array{1u, 2u, 0u} : std::array{0u, 2u, 1u};
    const BASE::TriangleDataRef triangles = geometry.getTriangleDataRef();
    for (unsigned int i = 0; i < triangles.getNumTriangles(); ++i) {
        const BASE::Triangle triangle = triangles[i];
        text << "f ";
        for (const unsigned int corner : order) {
            text << m_bases.position + triangle[corner];
            if (hasMore) text << "/";
            if (hasTexCoords) text << m_bases.texCoord + triangle[corner];
            if (layout.hasNormal) text << "/" << m_bases.normal + triangle[corner];
            text << " ";
        }
        text << (hasMore ? " \n" : "\n");
    }
    text << "\n";

    const size_t numVertices = geometry.getVertexDataRef().getNumVertices();
    m_bases.position += numVertices;
    if (hasTexCoords) m_bases.texCoord += numVertices;
    if (layout.hasNormal) m_bases.normal += numVertices;
}

void ObjWriter::showProgress(const QString& words, const QString& item) {
    m_progressWindow->setText(QString("%1 %2 %3\n%4 %5")
                                  .arg(QString::number(m_progressCount), QObject::tr("von"),
                                       QString::number(m_progressMaximum), words, item));
    fixSize(*m_progressWindow, 300, 150);
    m_progressWindow->repaint();
}

} // namespace Brenlix::CONVERSION
