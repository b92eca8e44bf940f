#pragma once

#include "base/math/Vector3.h"
#include "base/registry/BaseObject.h"
#include "workbench/scene/ObjectProperties.h"

#include <QObject>
#include <map>
#include <string>
#include <vector>

namespace Brenlix::BASE {
class Light;
}

namespace Brenlix::WORKBENCH {

class ModelRegistry;
class SceneStates;

/// What the user has selected: any number of objects and, apart from them, one light.
///
/// Selected objects glow, are always drawn in full detail, and carry the symbol of the tool in use.
class Selection : public QObject {
    Q_OBJECT

public:
    /// The tools that have one.
    enum class Symbol { NONE, MOVE, ROTATE, SCALE };

    Selection(ModelRegistry& registry, SceneStates& states);
    ~Selection() override;

    bool select(const BASE::BaseObjectPtr& object);   ///< true when it is selected afterwards
    bool deselect(const BASE::BaseObjectPtr& object); ///< true when it was selected
    void deselectAll();
    void forget(); ///< also the light, without a change to either: they are gone
    bool isSelected(const BASE::BaseObjectPtr& object) const;
    const std::vector<SmartPtr<MODEL::Object>>& getObjects() const { return m_objects; }
    BASE::Vector3 getCenter() const; ///< of their bounds in the world

    void selectLight(const SmartPtr<BASE::Light>& light); ///< or none, with null
    void deselectLight(const SmartPtr<BASE::Light>& light);
    const SmartPtr<BASE::Light>& getLight() const { return m_light; }
    void updateLightMarker(); ///< for one that has been made anew

    ObjectProperties getProperties(const SmartPtr<MODEL::Object>& object);
    void updateProperties();                        ///< tells those of the first object again
    bool isScaleable(const std::string& catalogId); ///< true for what the catalog doesn't know

    void setSymbol(Symbol symbol);
    void updateSymbol(Symbol symbol, bool show); ///< hides it, or shows it if it is the one in use
    void updateSymbols(bool show);

public Q_SLOTS:
    void handleObjectUpdate(Brenlix::BASE::BaseObjectPtr object); ///< tells its properties if it is selected

Q_SIGNALS:
    void selectionChanged(int numObjects);
    void propertiesChanged(Brenlix::WORKBENCH::ObjectProperties properties);
    void editedObjectChanged(const Brenlix::MODEL::Object* object); ///< null when one was deselected
    void lightMarked(QString id, bool selected);

private:
    void announce();
    void markLight(const SmartPtr<BASE::Light>& light, bool selected);
    void updateLightMarker(const SmartPtr<BASE::Light>& light, bool selected);

    ModelRegistry& m_registry;
    SceneStates& m_states;
    std::vector<SmartPtr<MODEL::Object>> m_objects; ///< in the order of selection
    SmartPtr<BASE::Light> m_light;
    Symbol m_symbol = Symbol::NONE;
    std::map<std::string, bool> m_scaleableByCatalogId; ///< the catalog's answers since the selection changed
};

} // namespace Brenlix::WORKBENCH
