#pragma once

#include "base/math/Scaling.h"
#include "base/math/Translation.h"

#include <algorithm>
#include <cmath>

namespace Brenlix::BASE {

/// What `Matrix3x3` and `Matrix4x4` have in common; M is the matrix class itself, V one of its rows.
///
/// Vectors are columns: `a * b` applied to a vector means b first, then a. Two matrices are equal when no
/// element differs by 1e-5 or more. Rows, columns and elements are not checked against the size.
template<typename M, typename V, unsigned int N>
class MatrixOperations {
public:
    static constexpr double EQUALITY_TOLERANCE = 1e-5;
    static constexpr double SMALLEST_DETERMINANT = 1e-10; ///< of a matrix that can't be inverted any more

    const double& operator()(const unsigned int& row, const unsigned int& column) const {
        return m_elements[N * row + column];
    }
    double& operator()(const unsigned int& row, const unsigned int& column) {
        return m_elements[N * row + column];
    }
    void set(const int& row, const int& column, const double& value) { (*this)(row, column) = value; }

    V row(const unsigned int& index) const {
        V result;
        for (unsigned int i = 0; i < N; ++i)
            result[i] = static_cast<float>((*this)(index, i));
        return result;
    }
    V column(const unsigned int& index) const {
        V result;
        for (unsigned int i = 0; i < N; ++i)
            result[i] = static_cast<float>((*this)(i, index));
        return result;
    }
    void setRow(const unsigned int& index, const V& row) {
        for (unsigned int i = 0; i < N; ++i)
            (*this)(index, i) = row[i];
    }
    void setColumn(const unsigned int& index, const V& column) {
        for (unsigned int i = 0; i < N; ++i)
            (*this)(i, index) = column[i];
    }

    void fill(const double& value) {
        change([value](double) { return value; });
    }
    void setToIdentity() { self() = M(); }
    bool isIdentity() const { return *this == M(); }

    bool operator==(const M& other) const {
        return std::equal(m_elements, m_elements + N * N, other.m_elements,
                          [](double a, double b) { return std::abs(a - b) < EQUALITY_TOLERANCE; });
    }
    bool operator!=(const M& other) const { return !(*this == other); }

    const M& operator+=(const M& other) {
        return combine(other, [](double a, double b) { return a + b; });
    }
    const M& operator-=(const M& other) {
        return combine(other, [](double a, double b) { return a - b; });
    }
    const M& operator*=(const M& other) { return self() = self() * other; }
    friend M operator+(const M& a, const M& b) { return M(a) += b; }
    friend M operator-(const M& a, const M& b) { return M(a) -= b; }
    friend M operator*(const M& a, const M& b) {
        M result;
        result.fill(0);
        for (unsigned int r = 0; r < N; ++r)
            for (unsigned int i = 0; i < N; ++i)
                for (unsigned int c = 0; c < N; ++c)
                    result(r, c) += a(r, i) * b(i, c);
        return result;
    }

    /// Numbers act on every element.
    const M& operator+=(const double& number) {
        return change([number](double a) { return a + number; });
    }
    const M& operator-=(const double& number) {
        return change([number](double a) { return a - number; });
    }
    const M& operator*=(const double& number) {
        return change([number](double a) { return a * number; });
    }
    const M& operator/=(const double& number) {
        return change([number](double a) { return a / number; });
    }
    M operator-() const { return M(self()) *= -1.0; }
    M operator+(const double& number) const { return M(self()) += number; }
    M operator-(const double& number) const { return M(self()) -= number; }
    M operator*(const double& number) const { return M(self()) *= number; }
    M operator/(const double& number) const { return M(self()) /= number; }
    friend M operator+(const double& number, const M& matrix) { return matrix + number; }
    friend M operator-(const double& number, const M& matrix) { return matrix - number; } ///< also m - s
    friend M operator*(const double& number, const M& matrix) { return matrix * number; }

    friend M operator*(const Scaling& scaling, const M& matrix) { return M(scaling) * matrix; }
    friend M operator*(const Translation& translation, const M& matrix) { return M(translation) * matrix; }

    V operator*(const V& vector) const {
        V result;
        for (unsigned int r = 0; r < N; ++r) {
            double sum = 0.0;
            for (unsigned int i = 0; i < N; ++i)
                sum += (*this)(r, i) * vector[i];
            result[r] = static_cast<float>(sum);
        }
        return result;
    }

    void transpose() { self() = transposed(); }
    M transposed() const {
        M result;
        for (unsigned int r = 0; r < N; ++r)
            for (unsigned int c = 0; c < N; ++c)
                result(c, r) = (*this)(r, c);
        return result;
    }

    /// A matrix that can't be inverted comes back as it is.
    M inverted(bool* succeeded = nullptr) const {
        M result(self());
        const bool inverted = result.invert();
        if (succeeded) *succeeded = inverted;
        return result;
    }

protected:
    constexpr MatrixOperations() = default;
    constexpr explicit MatrixOperations(const double (&elements)[N * N]) {
        for (unsigned int i = 0; i < N * N; ++i)
            m_elements[i] = elements[i];
    }

private:
    M& self() { return static_cast<M&>(*this); }
    const M& self() const { return static_cast<const M&>(*this); }

    template<typename Function>
    const M& change(Function function) {
        std::transform(m_elements, m_elements + N * N, m_elements, function);
        return self();
    }
    template<typename Function>
    const M& combine(const M& other, Function function) {
        std::transform(m_elements, m_elements + N * N, other.m_elements, m_elements, function);
        return self();
    }

    double m_elements[N * N] = {}; ///< row by row
};

} // namespace Brenlix::BASE
