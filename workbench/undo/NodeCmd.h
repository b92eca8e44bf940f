#pragma once

#include "base/scene/Node.h"
#include "workbench/undo/PrePostCmd.h"

namespace Brenlix::MODELCOMMANDS {

/// The place, visibility and geometry of a node, before and after a change.
class NodeCmd : public PrePostCmd {
public:
    /// The creator keeps the node alive. Without one the command does nothing.
    explicit NodeCmd(BASE::Node* node);

    BASE::Node* getNode() const { return m_node; }
    bool isValid() const { return m_node != nullptr; }
    bool isChange() override;

    void setPreTranslation(const BASE::Translation& translation) { m_translation.pre = translation; }
    void setPostTranslation(const BASE::Translation& translation) { m_translation.post = translation; }
    void setPreRotation(const BASE::Rotation& rotation) { m_rotation.pre = rotation; }
    void setPostRotation(const BASE::Rotation& rotation) { m_rotation.post = rotation; }
    void setPreScaling(const BASE::Scaling& scaling) { m_scaling.pre = scaling; }
    void setPostScaling(const BASE::Scaling& scaling) { m_scaling.post = scaling; }
    void setPreVisibility(bool visible) { m_visibility.pre = visible; }
    void setPostVisibility(bool visible) { m_visibility.post = visible; }
    void setPreGeometry(SmartPtr<BASE::Geometry> geometry) { m_geometry.pre = geometry; }
    void setPostGeometry(SmartPtr<BASE::Geometry> geometry) { m_geometry.post = geometry; }

    void setPreState(const BASE::Translation& translation, const BASE::Rotation& rotation,
                     const BASE::Scaling& scaling, bool visible);
    void setPostState(const BASE::Translation& translation, const BASE::Rotation& rotation,
                      const BASE::Scaling& scaling, bool visible);

protected:
    void apply(Side side) override;

private:
    BASE::Node* m_node;
    PrePost<BASE::Translation> m_translation;
    PrePost<BASE::Rotation> m_rotation;
    PrePost<BASE::Scaling> m_scaling;
    PrePost<bool> m_visibility;
    PrePost<SmartPtr<BASE::Geometry>> m_geometry;
};

} // namespace Brenlix::MODELCOMMANDS
