#pragma once

#include "base/math/Rotation.h"
#include "base/math/Translation.h"
#include "globals/progress/ProgressStep.h"
#include "manipulation/objects/BaseMoveObjectManipulator.h"

#include <QPointer>
#include <QUrl>

class QDropEvent;

namespace Brenlix {

enum E_DragModelType : int { E_DMT_NONE = 0, E_DMT_CATALOG = 1, E_DMT_WAREHOUSE = 3, E_DMT_LOCAL_FILE = 4 };

namespace COMMANDS {
class LoadObjectCmd;
}
namespace ROZOZODOZERI {
class HeldBackError;
class ModelMetaData;
} // namespace ROZOZODOZERI

namespace MANIPULATION {

/// The drag of a model into the 3D view: one of the catalog or of the warehouse, or a file of the user.
///
/// A box of the model's size follows the pointer, and each press of Alt leaves a copy of that box behind. The
/// drop reads the model and puts an object in the place of every box, each as an undo step of its own.
class AddObjectManipulator : public BaseMoveObjectManipulator {
public:
    AddObjectManipulator();
    ~AddObjectManipulator() override;

    QString getManipulationName() const override { return m_name; }

private:
    using ManipulatorBase::finishManipulation;

    /// Where a box stood.
    struct S_LoadObject {
        SmartPtr<BASE::BaseObject> parent; ///< a plane or an object; for a door or window its wall
        BASE::Translation translation;
        BASE::Rotation rotation;
    };

    bool initialiseManipulation(QEvent* event) override;
    bool manipulate(QEvent* event) override;
    bool finishManipulation() override;
    bool abort() override;

    // The drag

    bool handleInitDragEnterEvent(const QDropEvent& event); ///< whether it names a model
    bool takeWarehouseModel(const QUrl& url);
    bool takeLocalFile(const QUrl& url);
    bool takeCatalogModel(const QUrl& url);

    void handleDragMove(QDropEvent& event);
    void highlight(const ObjectPtr& carrier); ///< null: none

    bool initializePreviewObject();
    BASE::Vector3 previewSize() const;
    void queuePlacement();
    void leavePreviewCopy();
    void removePreview(); ///< with its copies and all that glows because of it

    // The drop: AddObjectManipulator_Drop.cpp. What answers false has logged why.

    bool drop();
    void setStateHandlerToObjectLoad();
    bool wasAborted() const;

    ObjectPtr loadModel(const ROZOZODOZERI::HeldBackError& reason); ///< null when it can't be had
    bool downloadFile(const ROZOZODOZERI::HeldBackError& reason);
    bool downloadWarehouseFile(const ROZOZODOZERI::HeldBackError& reason);
    ObjectPtr loadObject(const QString& file) const;

    ObjectPtr createObject(const MODEL::Object& model, const S_LoadObject& place) const;
    void adjustObjectTranslation(MODEL::Object& object) const;
    void arrange(const ObjectPtr& object) const;
    bool insert(const ObjectPtr& object, const S_LoadObject& place);
    bool loadBreakthrough(const ObjectPtr& object, std::unique_ptr<COMMANDS::LoadObjectCmd> load);

    E_DragModelType m_kind = E_DMT_NONE;
    QString m_name;
    QUrl m_url;
    QString m_modelId;                                 ///< in the catalog or the warehouse
    QString m_modelFile;                               ///< where it is, or will be
    ROZOZODOZERI::ModelMetaData* m_metaData = nullptr; ///< the catalog's; null for the other kinds

    bool m_dropAllowed = false; ///< the preview stands in a place that the model may take
    QString m_refusal;          ///< or why it doesn't
    bool m_isTooLarge = false;  ///< for its room; a rug may lie there all the same
    ObjectPtr m_highlighted;
    std::vector<S_LoadObject> m_placements;

    QPointer<ProgressStep> m_loadStep, m_addStep;
};

} // namespace MANIPULATION
} // namespace Brenlix
