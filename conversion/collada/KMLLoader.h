#pragma once

#include "conversion/collada/Collada.h"

#include <memory>

class QDomElement;
class QString;

namespace Brenlix {
class DataFileReader;
}

namespace Brenlix::CONVERSION {

/// Reads the COLLADA document of a KMZ archive into memory.
///
/// Names count exactly as written. Unknown elements are skipped, but a known one that is out of place or
/// lacks what it needs refuses the whole document. Nothing is logged. What was read before a refusal stays.
class KMLLoader {
public:
    /// Loads the document that the first model of the archive's first KML file links.
    bool KmlLoad(DataFileReader* file);
    /// Loads the member of that name; true only when it has a scene.
    bool DaeLoad(DataFileReader* file, const QString& href);

    const Collada& getDocument() const { return *m_document; }
    void setDocument(std::unique_ptr<Collada> document) { m_document = std::move(document); }

protected:
    static bool ParseAsset(const QDomElement& element, DAE_Asset* asset);
    static bool ParseImage(const QDomElement& element, DAE_Image* image);
    static bool ParseNode(const QDomElement& element, DAE_Node* node);

    bool ParseLibImages(const QDomElement& element);
    bool ParseLibEffects(const QDomElement& element);
    bool ParseLibMaterials(const QDomElement& element);
    bool ParseLibGeometries(const QDomElement& element);
    bool ParseLibNodes(const QDomElement& element);
    bool Parselib_visual_scenes(const QDomElement& element);
    bool ParseScene(const QDomElement& element);

private:
    bool parseRoot(const QDomElement& root);

    /// The asset among the children of `parent`, if there is one; a second one is refused.
    static bool parseOnlyAsset(const QDomElement& parent, DAE_Asset& asset);
    /// The last asset among the children; one after a child named `content` is refused.
    static bool parseLeadingAsset(const QDomElement& parent, const char* content, DAE_Asset& asset);

    static bool parseEffect(const QDomElement& element, DAE_Effect* effect);
    static bool parseProfile(const QDomElement& element, DAE_Effect_Profile_Common* profile);
    static bool parseVisualScene(const QDomElement& element, DAE_Visual_Scene* scene);

    std::unique_ptr<Collada> m_document = std::make_unique<Collada>();
};

} // namespace Brenlix::CONVERSION
