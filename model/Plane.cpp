#include "model/Plane.h"

#include "model/ActionPoint.h"
#include "model/BaseBoard.h"
#include "model/Breakthrough.h"
#include "model/CoverStrip.h"
#include "model/ExtrusionObject.h"
#include "model/Object.h"
#include "model/Room.h"
#include "model/TextureArea.h"

#include <QObject>

namespace Brenlix::MODEL {

const BASE::ClassRecord Plane::ms_kRTTI("Plane", &BASE::AttributedBaseObject::ms_kRTTI);

BRENLIX_CHILDREN_OF(Plane, TextureArea, TextureArea, TextureAreas)
BRENLIX_CHILDREN_OF(Plane, Object, Object, Objects)
BRENLIX_CHILDREN_OF(Plane, ExtrusionObject, ExtrusionObject, ExtrusionObjects)
BRENLIX_CHILDREN_OF(Plane, ActionPoint, ActionPoint, ActionPoints)
BRENLIX_REFERENCE_OF(Plane, Room, Room)

Plane::Plane(const SmartPtr<BASE::BaseObject>& parent, E_PlaneType type)
    : m_parent(parent.get()), m_planeType(type) {
    registerAs(QObject::tr("Fläche"));
}

Plane::~Plane() {
    Plane::clear();
}

void Plane::setEndStrips(const std::vector<SmartPtr<EndStrip>>& endStrips) {
    replaceChildren(*this, m_endStrips, endStrips);
}
bool Plane::addEndStrip(const SmartPtr<EndStrip>& endStrip) {
    return addChild(*this, m_endStrips, endStrip);
}
bool Plane::removeEndStrip(const SmartPtr<EndStrip>& endStrip) {
    return removeChild(*this, m_endStrips, endStrip);
}
bool Plane::hasEndStrip(const SmartPtr<EndStrip>& endStrip) const {
    return isListed(m_endStrips, endStrip);
}

namespace {

template<typename Split>
Split splitOf(const Plane::SplitMap<Split>& splits, const SmartPtr<Breakthrough>& breakthrough) {
    const auto entry = splits.find(breakthrough);
    return entry == splits.end() ? Split() : entry->second;
}

} // namespace

Plane::S_BaseBoardSplit Plane::getBaseBoardSplit(const SmartPtr<Breakthrough>& breakthrough) const {
    return splitOf(m_baseBoardSplits, breakthrough);
}
void Plane::setBaseBoardSplit(const SmartPtr<Breakthrough>& breakthrough, const S_BaseBoardSplit& split) {
    m_baseBoardSplits[breakthrough] = split;
}
bool Plane::removeBaseBoardSplit(const SmartPtr<Breakthrough>& breakthrough) {
    return m_baseBoardSplits.erase(breakthrough) > 0;
}
void Plane::setBaseBoardSplits(const SplitMap<S_BaseBoardSplit>& splits) {
    m_baseBoardSplits = splits;
}

Plane::S_CoverStripSplit Plane::getCoverStripSplit(const SmartPtr<Breakthrough>& breakthrough) const {
    return splitOf(m_coverStripSplits, breakthrough);
}
void Plane::setCoverStripSplit(const SmartPtr<Breakthrough>& breakthrough, const S_CoverStripSplit& split) {
    m_coverStripSplits[breakthrough] = split;
}
bool Plane::removeCoverStripSplit(const SmartPtr<Breakthrough>& breakthrough) {
    return m_coverStripSplits.erase(breakthrough) > 0;
}
void Plane::setCoverStripSplits(const SplitMap<S_CoverStripSplit>& splits) {
    m_coverStripSplits = splits;
}

void Plane::clear() {
    AttributedBaseObject::clear();
    Node::clear();
    m_parent = nullptr;
    m_area = 0.0;
    clearChildren(m_TextureAreas);
    clearChildren(m_Objects);
    clearChildren(m_ExtrusionObjects);
    clearChildren(m_ActionPoints);
    clearChildren(m_endStrips);
    m_baseBoardSplits.clear();
    m_coverStripSplits.clear();
}

} // namespace Brenlix::MODEL
