#pragma once

#include "rozozodozeri/MetaDataBase.h"

namespace Brenlix::ROZOZODOZERI {

/// What the catalog says about a model: what kind of thing it is, and how large.
class ModelMetaData : public MetaDataBase {
public:
    enum E_ModelType : int { E_MT_MODEL = 1, E_MT_BREAKTHROUGH_MODEL = 2, E_MT_WINDOW = 3, E_MT_DOOR = 4 };

    /// In millimetres; all above 0 when the metadata is valid.
    struct S_Dimension {
        int height = 0;
        int width = 0;
        int depth = 0;
    };

    ModelMetaData() = default;                          ///< invalid
    explicit ModelMetaData(const QDomElement& element); ///< from a `<Model>`

    E_ModelType getModelType() const { return m_type; }
    const S_Dimension& getModelDimension() const { return m_dimension; }
    const bool& isScaleable() const { return m_scaleable; }
    const short& getPriority() const { return m_priority; } ///< for the choice of what is drawn in detail

    QString getLocalPath() const; ///< of its file in the model cache, "<id>.v<version>.vbx"

private:
    E_ModelType m_type = E_MT_MODEL;
    S_Dimension m_dimension;
    bool m_scaleable = false;
    short m_priority = 0;
};

} // namespace Brenlix::ROZOZODOZERI
