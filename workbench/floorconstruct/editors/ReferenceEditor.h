#pragma once

#include "workbench/floorconstruct/editors/Editor.h"

namespace Brenlix::FLOORCONSTRUCT {

/// Changes where a wall is measured from, and marks that corner, whether the wall is selected or not. A wall
/// that is measured from its centre has no corner to mark.
class ReferenceEditor : public Editor {
public:
    using Editor::Editor;

    void addConstructEdgeReference(unsigned int edgeIndex) { markReferencePoint(edgeIndex, true); }
    void removeConstructEdgeReference(unsigned int edgeIndex) { markReferencePoint(edgeIndex, false); }
    void setConstructEdgeReference(unsigned int edgeIndex, E_ConstructEdgeReference reference);

    void refresh() {} ///< nothing to do: the points are counted when they are needed

private:
    void markReferencePoint(unsigned int edgeIndex, bool marked);
};

} // namespace Brenlix::FLOORCONSTRUCT
