#pragma once

#include "model/Object.h"

namespace Brenlix::ROZOZODOZERI {
class ModelMetaData;
}

namespace Brenlix::WORKBENCH {

/// An object whose geometry is still to be loaded from its model file.
class ModelLoadData {
public:
    ModelLoadData(const SmartPtr<MODEL::Object>& object, ROZOZODOZERI::ModelMetaData* metaData)
        : m_object(object), m_metaData(metaData) {}

    SmartPtr<MODEL::Object> getObject() const { return m_object; }

    /// Not owned; null for a model that is not from the catalog.
    ROZOZODOZERI::ModelMetaData* getObjectMetaData() const { return m_metaData; }

private:
    SmartPtr<MODEL::Object> m_object;
    ROZOZODOZERI::ModelMetaData* m_metaData;
};

} // namespace Brenlix::WORKBENCH
