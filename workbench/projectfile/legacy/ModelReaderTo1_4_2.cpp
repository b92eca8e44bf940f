#include "workbench/projectfile/legacy/ModelReaderTo1_4_2.h"

#include "globals/logging/logging.h"

namespace Brenlix::WORKBENCH {

using namespace MODEL;

ModelReaderTo1_4_2::ModelReaderTo1_4_2(const ModelReaderBase& headerReader) : ModelReaderCur(headerReader) {
    m_vocabulary.schema = "model_1_4.xsd";
    m_vocabulary.opening = "Aperture";
    m_vocabulary.openingObject = "ApertureObject";
    m_vocabulary.splitOpening = "aperture-name";
    m_vocabulary.knownFloor = "Found floor successfully.";
}

/// Its strips may be named in the words of a base board's split.
auto ModelReaderTo1_4_2::readCoverStripSplit(const QDomElement& element)
    -> SplitEntry<Plane::S_CoverStripSplit> {
    const bool hasOwnWords =
        element.hasAttribute("left-coverstrip-name") || element.hasAttribute("right-coverstrip-name");
    return readSplit<Plane::S_CoverStripSplit, CoverStrip>(element, hasOwnWords ? "coverstrip" : "baseboard");
}

void ModelReaderTo1_4_2::readLevelHeight(const QDomElement& element, Level& level) {
    if (!element.hasAttribute("height")) return logWarning("The required attribute 'height' is missing.");
    ModelReaderCur::readLevelHeight(element, level);
}

} // namespace Brenlix::WORKBENCH
