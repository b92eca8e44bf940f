#include "workbench/projectfile/ModelReaderCur.h"

#include "globals/logging/logging.h"

namespace Brenlix::WORKBENCH {

using namespace MODEL;

namespace {

/// Of two entries for one opening, the first counts.
template<typename Split, typename Read>
Plane::SplitMap<Split> collectSplits(const BaseXMLReader::Elements& elements, Read read) {
    Plane::SplitMap<Split> splits;
    for (const QDomElement& element : elements)
        if (const auto entry = read(element); entry.first) splits.insert(entry);
    return splits;
}

} // namespace

template<typename Strip>
SmartPtr<Strip> ModelReaderCur::readStrip(const QDomElement& element, const SmartPtr<Plane>& plane,
                                          const std::string& kind) {
    if (!isPresent(element)) return nullptr;
    if (const auto known = findKnown<Strip>(element, "Found a " + kind + " with the given name."))
        return *known;
    const SmartPtr<Plane> parent = plane ? plane : findPlane(element, "plane-name");
    if (!parent) return nullptr;

    const SmartPtr<Strip> strip = new Strip;
    if (readEndStrip(element, parent, strip) != strip) {
        logError("The " + kind + " could not be read because the endstrip structure could not be read");
        return discard(strip);
    }
    logStatus("Read the " + kind + " successfully.");
    return strip;
}

SmartPtr<BaseBoard> ModelReaderCur::readBaseBoard(const QDomElement& element, const SmartPtr<Plane>& plane) {
    return readStrip<BaseBoard>(element, plane, "baseboard");
}

SmartPtr<CoverStrip> ModelReaderCur::readCoverStrip(const QDomElement& element,
                                                    const SmartPtr<Plane>& plane) {
    return readStrip<CoverStrip>(element, plane, "cover strip");
}

SmartPtr<EndStrip> ModelReaderCur::readEndStrip(const QDomElement& element, SmartPtr<Plane> plane,
                                                SmartPtr<EndStrip> strip) {
    if (!isPresent(element)) return nullptr;
    if (const auto known = findKnown<EndStrip>(element, "Found an endstrip with the given name."))
        return *known;
    if (!plane) plane = findPlane(element, "plane-name");
    if (!plane) return nullptr;

    const auto length = [&](const QString& attribute) {
        if (!element.hasAttribute(attribute))
            logWarning("The required attribute '" + attribute + "' is missing.");
        return toDouble(element.attribute(attribute));
    };
    if (!strip) strip = new EndStrip;
    strip->setParent(plane.get());
    strip->setHeight(length("height"));
    strip->setStrength(length("strength"));
    return readRoomStructure(element, strip) ? strip : discard(strip);
}

void ModelReaderCur::resolveSplits(const std::vector<PendingSplits>& pending) {
    for (const auto& [plane, baseBoardSplits, coverStripSplits] : pending) {
        plane->setBaseBoardSplits(collectSplits<Plane::S_BaseBoardSplit>(
            baseBoardSplits, [this](const QDomElement& split) { return readBaseBoardSplit(split); }));
        plane->setCoverStripSplits(collectSplits<Plane::S_CoverStripSplit>(
            coverStripSplits, [this](const QDomElement& split) { return readCoverStripSplit(split); }));
    }
}

auto ModelReaderCur::readBaseBoardSplit(const QDomElement& element) -> SplitEntry<Plane::S_BaseBoardSplit> {
    return readSplit<Plane::S_BaseBoardSplit, BaseBoard>(element, "baseboard");
}

auto ModelReaderCur::readCoverStripSplit(const QDomElement& element) -> SplitEntry<Plane::S_CoverStripSplit> {
    return readSplit<Plane::S_CoverStripSplit, CoverStrip>(element, "coverstrip");
}

SmartPtr<Breakthrough> ModelReaderCur::findSplitOpening(const QDomElement& element) const {
    const QString& attribute = m_vocabulary.splitOpening;
    if (!element.hasAttribute(attribute))
        return refuse("The required attribute '" + attribute.toStdString() + "' couldn't be found.");
    const SmartPtr<Breakthrough> opening = findReference<Breakthrough>(element.attribute(attribute));
    return opening ? opening : refuse("Breakthrough in baseboardsplit is null");
}

} // namespace Brenlix::WORKBENCH
