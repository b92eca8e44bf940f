#include "model/TextureArea.h"

#include "base/materials/MaterialLayer.h"
#include "model/ActionPoint.h"

#include <QObject>

namespace Brenlix::MODEL {

const BASE::ClassRecord TextureArea::ms_kRTTI("TextureArea", &BASE::AttributedBaseObject::ms_kRTTI);

BRENLIX_CHILDREN_OF(TextureArea, TextureArea, TextureArea, TextureAreas)
BRENLIX_CHILDREN_OF(TextureArea, ActionPoint, ActionPoint, ActionPoints)
BRENLIX_CHILDREN_OF(TextureArea, BASE::MaterialLayer, MaterialLayer, MateriaLayer)

TextureArea::TextureArea(const SmartPtr<BASE::BaseObject>& parent) : m_parent(parent.get()) {
    registerAs(QObject::tr("Texturfläche"));
}

TextureArea::~TextureArea() {
    TextureArea::clear();
}

void TextureArea::clear() {
    AttributedBaseObject::clear();
    Node::clear();
    m_parent = nullptr;
    setDescriptionIds({});
    clearChildren(m_TextureAreas);
    clearChildren(m_ActionPoints);
    clearChildren(m_MateriaLayer);
}

} // namespace Brenlix::MODEL
