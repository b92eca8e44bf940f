#include "workbench/projectfile/legacy/ModelReaderTo1_3_1.h"

namespace Brenlix::WORKBENCH {

using namespace MODEL;

ModelReaderTo1_3_1::ModelReaderTo1_3_1(const ModelReaderBase& headerReader)
    : ModelReaderTo1_4_2(headerReader) {
    m_vocabulary.schema = "model_1_3.xsd";
    m_vocabulary.floorplan = "Footprint";
    m_vocabulary.openingInMessages = "Aperture";
    forgetPlaneTypes(E_PLANE_BOTTOMCEILING, E_PLANE_TOPCEILING);
    m_vocabulary.planeTypes.insert("ceiling", E_PLANE_BOTTOMCEILING);
}

void ModelReaderTo1_3_1::forgetPlaneTypes(E_PlaneType first, E_PlaneType last) {
    for (int type = first; type <= last; ++type)
        m_vocabulary.planeTypes.remove(E_PlaneTypeNames[type]);
}

void ModelReaderTo1_3_1::readCameraOptions(const QDomElement& element,
                                           NAVIGATION::AdjustmentSettings& settings) {
    settings.locked = readFlag(element, "locked");
}

} // namespace Brenlix::WORKBENCH
