#pragma once

#include <QtGlobal>
#include <cmath>

namespace Brenlix::BASE {

/// What `Scaling` and `Translation` have in common: one number per axis; P is the class itself.
///
/// Two of them are equal when no number differs by 1e-10 or more.
template<typename P>
class PlacementOperations {
public:
    static constexpr double EQUALITY_TOLERANCE = 1e-10;

    const double& operator[](const unsigned int& index) const { return m_values[checked(index)]; }
    double& operator[](const unsigned int& index) { return m_values[checked(index)]; }

    bool operator==(const P& other) const {
        for (unsigned int i = 0; i < 3; ++i)
            if (!(std::abs(m_values[i] - other.m_values[i]) < EQUALITY_TOLERANCE)) return false;
        return true;
    }
    bool operator!=(const P& other) const { return !(*this == other); }

    void set(const double& x, const double& y, const double& z) { self() = P(x, y, z); }

    const P& operator+=(const P& other) {
        return change([&other](double value, unsigned int i) { return value + other.m_values[i]; });
    }
    const P& operator-=(const P& other) {
        return change([&other](double value, unsigned int i) { return value - other.m_values[i]; });
    }
    const P& operator*=(const double& factor) {
        return change([factor](double value, unsigned int) { return value * factor; });
    }
    void neg() {
        change([](double value, unsigned int) { return -value; });
    }
    P operator+(const P& other) const { return P(self()) += other; }
    P operator-(const P& other) const { return P(self()) -= other; }
    P operator*(const double& factor) const { return P(self()) *= factor; }

    /// Restores what must hold for the numbers; called after every change.
    void validate() {}

protected:
    PlacementOperations(double x, double y, double z) : m_values{x, y, z} {}

    double m_values[3];

private:
    P& self() { return static_cast<P&>(*this); }
    const P& self() const { return static_cast<const P&>(*this); }

    static unsigned int checked(unsigned int index) {
        if (index > 2) qFatal("assertion failure");
        return index;
    }
    template<typename Function>
    const P& change(Function function) {
        for (unsigned int i = 0; i < 3; ++i)
            m_values[i] = function(m_values[i], i);
        self().validate();
        return self();
    }
};

} // namespace Brenlix::BASE
