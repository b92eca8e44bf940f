#pragma once

#include "globals/files/DataFileCreator.h"

#include <QFileInfo>
#include <QString>

/// Writes COLLADA documents and the KMZ archives around them.
namespace Brenlix::TESTS::FILES_KMZ {

/// Its parts, as XML. At first: a tetrahedron of 1 x 2 x 3 cm that wears "paint" where that is bound.
struct Document {
    QString asset = "<unit name='centimetre' meter='0.01'/>";
    QString mesh = R"(
        <source id='points'><float_array count='12'>0 0 0  1 0 0  0 2 0  0 0 3</float_array>
            <technique_common><accessor count='4' stride='3'/></technique_common></source>
        <vertices id='vertices'><input semantic='POSITION' source='#points'/></vertices>
        <triangles count='4' material='outside'><input semantic='VERTEX' source='#vertices' offset='0'/>
            <p>0 2 1  0 1 3  0 3 2  1 2 3</p></triangles>)";
    QString libraries = {};
    QString nodes = "<node>" + instance("paint") + "</node>";

    static QString instance(const QString& material = "paint") {
        return "<instance_geometry url='#mesh'><bind_material><technique_common><instance_material "
               "symbol='outside' target='#" +
               material + "'/></technique_common></bind_material></instance_geometry>";
    }

    QByteArray xml() const {
        return QString(
                   "<?xml version='1.0'?><COLLADA><asset>%1</asset>%2<library_geometries><geometry id='mesh'>"
                   "<mesh>%3</mesh></geometry></library_geometries><library_visual_scenes><visual_scene "
                   "id='scene'>%4</visual_scene></library_visual_scenes><scene><instance_visual_scene "
                   "url='#scene'/></scene></COLLADA>")
            .arg(asset, libraries, mesh, nodes)
            .toUtf8();
    }
};

/// The libraries for one material. `more` stands in its profile.
inline QString material(const QString& id, const QString& channels, const QString& more = {}) {
    return QString("<library_materials><material id='%1'><instance_effect url='#%1-effect'/></material>"
                   "</library_materials><library_effects><effect id='%1-effect'><profile_COMMON>%3<technique>"
                   "<phong>%2</phong></technique></profile_COMMON></effect></library_effects>")
        .arg(id, channels, more);
}

/// The same with an image as its diffuse texture.
inline QString texturedMaterial(const QString& id, const QString& imagePath) {
    return QString("<library_images><image id='%1-image'><init_from>%2</init_from></image></library_images>")
               .arg(id, imagePath) +
           material(id, "<diffuse><texture texture='sampler' texcoord='UV'/></diffuse>",
                    "<newparam sid='surface'><surface type='2D'><init_from>" + id +
                        "-image</init_from></surface></newparam><newparam sid='sampler'><sampler2D><source>"
                        "surface</source></sampler2D></newparam>");
}

inline QByteArray placemark(const QByteArray& href = "models/model.dae") {
    return "<Placemark><Model><Link><href>" + href + "</href></Link></Model></Placemark>";
}

/// `members` may replace the KML file. Answers the absolute path.
inline QString writeKmz(const QString& name, const QByteArray& collada,
                        const QMap<QString, QByteArray>& members = {}) {
    QMap<QString, QByteArray> all = {{"doc.KML", "<kml>" + placemark() + "</kml>"},
                                     {"models/model.dae", collada}};
    all.insert(members);
    return DataFileCreator().createArchivFromData(all, name, {}) ? QFileInfo(name).absoluteFilePath()
                                                                 : QString();
}

} // namespace Brenlix::TESTS::FILES_KMZ
