#pragma once

#include "globals/Constants.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace Brenlix::BASE {

/// What the line segments `Line2` and `Line3` have in common; L is the line class itself, V its vector
/// class of N components.
///
/// What is asked often (direction, length, bounds) is kept beside the end points. Segments of up to 0.001
/// are not valid: they contain and intersect nothing.
template<typename L, typename V, unsigned N>
class LineOperations {
public:
    static constexpr float TOLERANCE = 0.001f;

    const V& getStartPoint() const { return m_start; }
    const V& getEndPoint() const { return m_end; }
    const V& getDirection() const { return m_direction; } ///< from start to end, as long as the segment
    const V& min() const { return m_min; }
    const V& max() const { return m_max; }
    const float& lenght() const { return m_length; }
    const bool& isValid() const { return m_valid; }

    /// The direction with length 1.
    V getNormal() const {
        V normal;
        for (unsigned i = 0; i < N; ++i)
            normal[i] = static_cast<float>(m_normal[i]);
        return normal;
    }

    void setStartPoint(const V& start) {
        m_start = start;
        refresh();
    }
    void setEndPoint(const V& end) {
        m_end = end;
        refresh();
    }

    /// Both compare what a segment looks like, not where it lies.
    bool operator==(const L& other) const {
        for (unsigned i = 0; i < N; ++i)
            if (!(std::abs(m_normal[i] - other.m_normal[i]) <= 1e-10)) return false;
        return std::abs(m_length - other.m_length) <= 1e-5f;
    }
    bool operator!=(const L& other) const { return !(*this == other); }

    // Moves. The offset is taken by value, since it may be one of the points that move.
    const L& operator+=(V offset) {
        for (V* point : {&m_start, &m_end, &m_min, &m_max})
            *point += offset;
        return self();
    }
    const L& operator-=(const V& offset) { return *this += offset.negated(); }
    L operator+(const V& offset) const { return L(self()) += offset; }
    L operator-(const V& offset) const { return L(self()) -= offset; }

    // Scales about the start point.
    const L& operator*=(const float& factor) {
        scaleLeft(factor);
        return self();
    }
    const L& operator/=(const float& divisor) { return *this *= 1.0f / divisor; }
    L operator*(const float& factor) const { return L(self()) *= factor; }
    L operator/(const float& divisor) const { return L(self()) /= divisor; }

    /// Scales about a point of the segment: 0 is its start, 1 its end.
    void scaleFromRelativePosition(const float& factor, const float& position) {
        const V fixed = m_start + m_direction * position;
        const V scaled = m_direction * factor;
        if (factor < 0.0f) turnNormal();
        m_start = fixed - scaled * position;
        m_end = fixed + scaled * (1.0f - position);
        refreshSize();
    }
    void scaleLeft(const float& factor) { scaleFromRelativePosition(factor, 0.0f); }
    void scaleCenter(const float& factor) { scaleFromRelativePosition(factor, 0.5f); }
    void scaleRight(const float& factor) { scaleFromRelativePosition(factor, 1.0f); }

    /// Lengthens by `amount`: at position 0 the start stays and the end moves, at 1 the other way round.
    void extendFromRelativePosition(const float& amount, const float& position) {
        const V extension = getNormal() * amount; // `amount` may be a coordinate of this line
        m_start -= extension * position;
        m_end += extension * (1.0f - position);
        refreshSize();
    }
    void extendFromLeft(const float& amount) { extendFromRelativePosition(amount, 0.0f); }
    void extendFromCenter(const float& amount) { extendFromRelativePosition(amount, 0.5f); }
    void extendFromRight(const float& amount) { extendFromRelativePosition(amount, 1.0f); }

    /// Exchanges start and end.
    void invert() {
        std::swap(m_start, m_end);
        m_direction.neg();
        turnNormal();
    }

    /// Whether the directions are parallel or opposite, wherever the segments lie.
    bool isCollinear(const L& other) const {
        double cosine = 0.0;
        for (unsigned i = 0; i < N; ++i)
            cosine += m_normal[i] * other.m_normal[i];
        return std::abs(1.0 - std::abs(cosine)) < 1e-5;
    }

    bool containsPoint(const V& point) const {
        return m_valid && distance(point, true, false) <= TOLERANCE && outside(point) <= TOLERANCE;
    }

    /// The foot of the perpendicular from `point`. When it doesn't fall between the end points, the result
    /// is the foot all the same (`unbounded`), else the nearer end point (`clamped`), else not a number;
    /// only then `onSegment` becomes false.
    V projectPoint(const V& point, bool unbounded, bool clamped, bool* onSegment = nullptr) const {
        if (onSegment) *onSegment = true;
        const float along = (point - m_start) * m_direction;
        const float whole = m_direction.squared();
        const bool before = along <= 0.0f;
        if (unbounded || !(before || along >= whole)) return m_start + m_direction * (along / whole);
        if (clamped) return before ? m_start : m_end;

        if (onSegment) *onSegment = false;
        V nowhere;
        for (unsigned i = 0; i < N; ++i)
            nowhere[i] = FLOAT_NAN;
        return nowhere;
    }

    /// From `point` to what `projectPoint` gives; not a number when that is not.
    float distance(const V& point, bool unbounded, bool clamped) const {
        return point.distance(projectPoint(point, unbounded, clamped));
    }

    /// Where the two infinite lines cross; `found` tells whether both segments reach that point. Parallel
    /// segments have a common point only when they touch end to end. Without one the result is the origin.
    V intersetionPoint(const L& other, bool* found = nullptr) const {
        bool ignored;
        bool& reached = found ? *found : ignored;
        reached = false;
        if (isCollinear(other)) {
            const bool atStart = m_start == other.m_end;
            const bool atEnd = m_end == other.m_start;
            if (atStart == atEnd) return V();
            reached = true;
            return atStart ? m_start : m_end;
        }
        V point;
        if (!self().crosses(other, point)) return V();
        reached = outside(point) < TOLERANCE && other.outside(point) < TOLERANCE;
        return point;
    }
    bool intersects(const L& other) const {
        bool found = false;
        if (m_valid && other.m_valid) intersetionPoint(other, &found);
        return found;
    }

protected:
    LineOperations() = default;
    LineOperations(const V& start, const V& end) : m_start(start), m_end(end) { refresh(); }

    template<typename Matrix>
    const L& transformPoints(const Matrix& matrix) {
        m_start.transform(matrix);
        m_end.transform(matrix);
        refresh();
        return self();
    }

    V m_start, m_end;
    V m_direction;
    double m_normal[N] = {}; ///< zero for a segment without length
    V m_min, m_max;
    bool m_valid = false;
    float m_length = 0.0f;

private:
    const L& self() const { return static_cast<const L&>(*this); }

    void refresh() {
        setNormalFromDirection(m_end - m_start);
        refreshSize();
    }
    /// Leaves the normal as it is: lengthening and shortening must not wear it off.
    void refreshSize() {
        m_direction = m_end - m_start;
        m_length = m_direction.length();
        m_min = m_start.getMinimum(m_end);
        m_max = m_start.getMaximum(m_end);
        m_valid = m_length > TOLERANCE;
    }
    void setNormalFromDirection(V direction) {
        double squared = 0.0;
        for (unsigned i = 0; i < N; ++i)
            squared += double(direction[i]) * direction[i];
        const double length = std::sqrt(squared);
        for (unsigned i = 0; i < N; ++i)
            m_normal[i] = length > 0.0 ? direction[i] / length : 0.0;
    }
    void turnNormal() {
        for (double& component : m_normal)
            component = -component;
    }

    /// How far a point lies outside the bounds, along the worst axis; negative inside.
    float outside(const V& point) const {
        float worst = FLOAT_NEG_INF;
        for (unsigned i = 0; i < N; ++i)
            worst = std::max({worst, m_min[i] - point[i], point[i] - m_max[i]});
        return worst;
    }
};

} // namespace Brenlix::BASE
