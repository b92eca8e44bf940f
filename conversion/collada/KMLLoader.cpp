#include "conversion/collada/KMLLoader.h"

#include "conversion/collada/elements.h"
#include "globals/files/DataFileReader.h"
#include "globals/files/parseXml.h"

#include <QFileInfo>
#include <map>

namespace Brenlix::CONVERSION {

namespace {

/// The root of a member's XML when it has that name, else null. `document` keeps it alive.
QDomElement parseMember(const DataFileReader& file, const std::string& member, const char* rootName,
                        QDomDocument& document) {
    if (!parseXml(file.getContentOfArchivedFile(member), false, document)) return {};
    return document.documentElement().tagName() == rootName ? document.documentElement() : QDomElement();
}

QDomElement hrefOfPlacemark(const QDomElement& placemark) {
    for (const QDomElement& model : childrenOf(placemark, "Model"))
        for (const QDomElement& link : childrenOf(model, "Link"))
            if (const QDomElement href = link.firstChildElement("href"); !href.isNull()) return href;
    return {};
}

/// Of the placemarks that stand in the root, or in a folder there.
QDomElement firstHref(const QDomElement& kml) {
    for (const QDomElement& child : childrenOf(kml)) {
        std::vector<QDomElement> placemarks;
        if (child.tagName() == "Placemark") placemarks = {child};
        if (child.tagName() == "Folder") placemarks = childrenOf(child, "Placemark");
        for (const QDomElement& placemark : placemarks)
            if (const QDomElement href = hrefOfPlacemark(placemark); !href.isNull()) return href;
    }
    return {};
}

std::string lastText(const QDomElement& parent, const char* name) {
    return textOf(parent.lastChildElement(name));
}

} // namespace

bool KMLLoader::KmlLoad(DataFileReader* file) {
    if (!file->isArchiv()) return false;
    for (const std::string& member : file->getListOfArchivedFiles()) {
        if (QFileInfo(QString::fromStdString(member)).suffix().toLower() != "kml") continue;
        QDomDocument document;
        const QDomElement href = firstHref(parseMember(*file, member, "kml", document));
        return !href.isNull() && DaeLoad(file, href.text());
    }
    return false;
}

bool KMLLoader::DaeLoad(DataFileReader* file, const QString& href) {
    QDomDocument document;
    return parseRoot(parseMember(*file, href.toStdString(), "COLLADA", document));
}

bool KMLLoader::parseRoot(const QDomElement& root) {
    static const std::map<QString, bool (KMLLoader::*)(const QDomElement&)> parsers = {
        {"library_images", &KMLLoader::ParseLibImages},
        {"library_materials", &KMLLoader::ParseLibMaterials},
        {"library_effects", &KMLLoader::ParseLibEffects},
        {"library_geometries", &KMLLoader::ParseLibGeometries},
        {"library_visual_scenes", &KMLLoader::Parselib_visual_scenes},
        {"library_nodes", &KMLLoader::ParseLibNodes},
        {"scene", &KMLLoader::ParseScene},
    };
    bool assetSeen = false, sceneSeen = false;
    for (const QDomElement& child : childrenOf(root)) {
        if (child.tagName() == "asset") {
            DAE_Asset asset;
            if (std::exchange(assetSeen, true) || !ParseAsset(child, &asset)) return false;
            m_document->SetAsset(std::move(asset));
        }
        if (child.tagName() == "scene" && std::exchange(sceneSeen, true)) return false;
        const auto parser = parsers.find(child.tagName());
        if (parser != parsers.end() && !(assetSeen && (this->*parser->second)(child))) return false;
    }
    return sceneSeen;
}

bool KMLLoader::ParseAsset(const QDomElement& element, DAE_Asset* asset) {
    const QDomElement contributor = element.lastChildElement("contributor");
    asset->contributor = {lastText(contributor, "author"), lastText(contributor, "authoring_tool"),
                          lastText(contributor, "comments"), lastText(contributor, "copyright"),
                          lastText(contributor, "source_data")};
    asset->created = lastText(element, "created");
    asset->keywords = lastText(element, "keywords");
    asset->modified = lastText(element, "modified");
    asset->revision = lastText(element, "revision");
    asset->subject = lastText(element, "subject");
    asset->title = lastText(element, "title");
    asset->up_axis = lastText(element, "up_axis");
    for (const QDomElement& unit : childrenOf(element, "unit")) {
        if (!unit.hasAttribute("meter")) return false;
        asset->unit_name = attributeOf(unit, "name");
        asset->unit_meter = unit.attribute("meter").toFloat();
    }
    return true;
}

bool KMLLoader::parseOnlyAsset(const QDomElement& parent, DAE_Asset& asset) {
    const std::vector<QDomElement> assets = childrenOf(parent, "asset");
    return assets.empty() || (assets.size() == 1 && ParseAsset(assets.front(), &asset));
}

bool KMLLoader::parseLeadingAsset(const QDomElement& parent, const char* content, DAE_Asset& asset) {
    for (const QDomElement& child : childrenOf(parent, "asset"))
        if (!ParseAsset(child, &(asset = {}))) return false;
    return parent.firstChildElement(content).nextSiblingElement("asset").isNull();
}

bool KMLLoader::ParseImage(const QDomElement& element, DAE_Image* image) {
    image->id = attributeOf(element, "id");
    image->name = attributeOf(element, "name");
    image->format = attributeOf(element, "format");
    image->height = element.attribute("height").toUInt();
    image->depth = element.attribute("depth").toUInt();
    image->width = element.attribute("width").toUInt();
    const QDomElement path = element.lastChildElement("init_from");
    image->init_from = textOf(path);
    return parseOnlyAsset(element, image->asset) && !path.isNull();
}

bool KMLLoader::ParseLibImages(const QDomElement& element) {
    DAE_Library_Images library;
    return parseOnlyAsset(element, library.asset) &&
           parseEach(element, "image", library.images, ParseImage) &&
           m_document->AddLibraryImages(std::move(library));
}

} // namespace Brenlix::CONVERSION
