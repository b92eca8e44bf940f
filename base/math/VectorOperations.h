#pragma once

#include <QtGlobal>
#include <algorithm>
#include <cmath>

namespace Brenlix::BASE {

/// What `Vector2`, `Vector3` and `Vector4` have in common; V is the vector class itself.
///
/// Two vectors are equal when no component differs by 0.001 or more. The ordering operators compare
/// lengths, not components: (1, 2) and (2, 1) are neither smaller nor greater than each other.
template<typename V, unsigned N>
class VectorOperations {
public:
    static constexpr float EQUALITY_TOLERANCE = 0.001f;
    static constexpr float SMALLEST_LENGTH = 1e-5f; ///< what is shorter has no direction

    const float& x() const { return m_components[0]; }
    const float& y() const { return m_components[1]; }
    void setX(const float& x) { m_components[0] = x; }
    void setY(const float& y) { m_components[1] = y; }

    const float& operator[](const unsigned int& index) const { return m_components[checked(index)]; }
    float& operator[](const unsigned int& index) { return m_components[checked(index)]; }

    bool operator==(const V& other) const {
        for (unsigned int i = 0; i < N; ++i)
            if (!(std::abs(m_components[i] - other.m_components[i]) < EQUALITY_TOLERANCE)) return false;
        return true;
    }
    bool operator!=(const V& other) const { return !(*this == other); }
    bool operator<(const V& other) const { return squared() < other.squared(); }
    bool operator<=(const V& other) const { return squared() <= other.squared(); }
    bool operator>(const V& other) const { return squared() > other.squared(); }
    bool operator>=(const V& other) const { return squared() >= other.squared(); }

    const V& operator+=(const V& other) {
        return combine(other, [](float a, float b) { return a + b; });
    }
    const V& operator-=(const V& other) {
        return combine(other, [](float a, float b) { return a - b; });
    }
    const V& operator*=(const float& factor) {
        return change([factor](float a) { return a * factor; });
    }
    const V& operator/=(const float& divisor) {
        return change([divisor](float a) { return a / divisor; });
    }
    V operator+(const V& other) const { return V(self()) += other; }
    V operator-(const V& other) const { return V(self()) -= other; }
    V operator*(const float& factor) const { return V(self()) *= factor; }
    V operator/(const float& divisor) const { return V(self()) /= divisor; }
    friend V operator*(const float& factor, const V& vector) { return vector * factor; }

    /// The dot product.
    float operator*(const V& other) const {
        float sum = 0.0f;
        for (unsigned int i = 0; i < N; ++i)
            sum += m_components[i] * other.m_components[i];
        return sum;
    }

    float squared() const { return self() * self(); }
    float length() const { return static_cast<float>(std::sqrt(static_cast<double>(squared()))); }
    float squaredDistance(const V& other) const { return (other - self()).squared(); }
    float distance(const V& other) const { return (other - self()).length(); }

    /// To length 1; a vector without direction becomes the zero vector.
    void normalize() {
        const float size = length();
        if (size < SMALLEST_LENGTH)
            *this = VectorOperations();
        else
            *this *= 1.0f / size;
    }
    V normalized() const {
        V result(self());
        result.normalize();
        return result;
    }

    /// The angle to another vector in radians; 0 when one of them is the zero vector.
    float angular(const V& other) const {
        const float product = squared() * other.squared();
        if (!(product > 0.0f)) return 0.0f;
        const float cosine = (self() * other) / static_cast<float>(std::sqrt(static_cast<double>(product)));
        // Rounding can push the cosine of parallel vectors just outside its range.
        return static_cast<float>(std::acos(static_cast<double>(std::clamp(cosine, -1.0f, 1.0f))));
    }

    void neg() {
        change([](float a) { return -a; });
    }
    V negated() const {
        V result(self());
        result.neg();
        return result;
    }
    void abs() {
        change([](float a) { return std::abs(a); });
    }

    /// Component by component.
    void setMaximum(const V& other) {
        combine(other, [](float a, float b) { return std::max(a, b); });
    }
    void setMinimum(const V& other) {
        combine(other, [](float a, float b) { return std::min(a, b); });
    }
    V getMaximum(const V& other) const {
        V result(self());
        result.setMaximum(other);
        return result;
    }
    V getMinimum(const V& other) const {
        V result(self());
        result.setMinimum(other);
        return result;
    }

protected:
    VectorOperations() = default;

    /// For constructors: (x, y, ...) / last, or the zero vector when `last` is too small to divide by.
    template<typename Homogeneous>
    void project(const Homogeneous& point) {
        const float last = point[N];
        if (std::abs(last) < SMALLEST_LENGTH) return;
        for (unsigned int i = 0; i < N; ++i)
            m_components[i] = point[i] * (1.0f / last);
    }

    float m_components[N] = {};

private:
    const V& self() const { return static_cast<const V&>(*this); }

    static unsigned int checked(unsigned int index) {
        if (index >= N) qFatal("assertion failure");
        return index;
    }
    template<typename Function>
    const V& change(Function function) {
        for (float& component : m_components)
            component = function(component);
        return self();
    }
    template<typename Function>
    const V& combine(const V& other, Function function) {
        for (unsigned int i = 0; i < N; ++i)
            m_components[i] = function(m_components[i], other.m_components[i]);
        return self();
    }
};

} // namespace Brenlix::BASE
