#pragma once

#include "globals/Constants.h"
#include "workbench/floorconstruct/snapping/Snapper.h"

#include <optional>
#include <vector>

namespace Brenlix::FLOORCONSTRUCT {

/// Snaps the corner that is about to be drawn, and shows the line that it snaps to.
///
/// In a sketch it tries the first corner, which closes the chain, then the walls, then two fans of lines: one
/// every 45 degrees around the last corner, and one at right angles around the first. A closed room offers
/// only its walls.
class CreateSnapper : public Snapper {
public:
    explicit CreateSnapper(SmartPtr<FloorConstruct> floorConstruct);
    ~CreateSnapper() override;

    /// With `relative` the fans start from the last and the first wall, else from the x axis.
    SnapResult snap(const BASE::Vector2& position, bool relative) override;

    /// Hides the snap line.
    void reset(SmartPtr<FloorConstruct> floorConstruct);

    void showSnapLine(bool show);
    /// Shows the line around the last corner that is nearest to the position.
    void updateSnapLine(const BASE::Vector2& position, bool relative);

protected:
    struct NearestLine {
        BASE::Line2 line;
        float distance = FLOAT_INF;

        bool isFound() const { return distance < FLOAT_INF; }
    };

    SnapResult sketchSnap(const BASE::Vector2& position, bool relative);
    SnapResult compositionSnap(const BASE::Vector2& position);
    SnapResult fanSnap(const BASE::Vector2& position, bool relative);

    bool snapToEdge(BASE::Vector2* position, unsigned int* index, float* distance) const;

    static NearestLine getNearest(const std::vector<BASE::Line2>& lines, const BASE::Vector2& position);
    // Around the last corner, and around the first.
    NearestLine getNearestAngleSnap(const BASE::Vector2& position, bool relative) const;
    NearestLine getLastEdgeSnap(const BASE::Vector2& position, bool relative) const;
    std::vector<BASE::Line2> getAngleSnapLines(bool relative) const;
    std::vector<BASE::Line2> getLastEdgeSnapLines(bool relative) const;
    /// The first `count` of the lines that follow each other every `step` degrees around a corner. They count
    /// from the direction to the corner `towards`, or from the x axis.
    std::vector<BASE::Line2> getFan(unsigned int corner, std::optional<unsigned int> towards, int step,
                                    int count) const;

    void initializeSnapEdgeLines();
    void updateSnapLine(const BASE::Line2& line);

private:
    SmartPtr<WIDGETS::SnapLineWidget> m_snapLineWidget;
    std::vector<BASE::Line2> m_snapEdgeLines; ///< of the edges that show, at the last snap
};

} // namespace Brenlix::FLOORCONSTRUCT
