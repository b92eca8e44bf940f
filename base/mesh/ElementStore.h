#pragma once

#include "base/mesh/DataArray.h"

#include <algorithm>
#include <vector>

namespace Brenlix::BASE {

/// What `VertexData`, `TriangleData` and `LineData` have in common; S is the store itself. Its layout comes
/// from the first element that it receives, and holds until the store is empty again.
///
/// S supplies `setLayout(element)`, `fits(element)`, `pack(element, address)` and `unpack(address)`.
template<typename S, typename Element>
class ElementStore : public DataArray {
public:
    /// A copy of the element; the index is not checked.
    Element operator[](const unsigned int& index) const { return self().unpack(getElementPtr(index)); }

    /// The listener stays, and so do the handles.
    void clear() { self() = S(); }

protected:
    template<typename, typename, typename>
    friend class ElementDataRef;

    /// Adds all elements, or none when one of them does not fit.
    bool add(const Element* elements, size_t count) {
        if (count == 0) return true;
        const unsigned int first = getNumElements();
        if (first == 0) self().setLayout(elements[0]);
        if (!std::all_of(elements, elements + count, [this](const Element& e) { return self().fits(e); })) {
            if (first == 0) clear();
            return false;
        }
        checkAndIncreaseDataArraySize(static_cast<unsigned int>(count));
        informOnDataChangeListener();
        for (size_t i = 0; i < count; ++i)
            self().pack(elements[i], getElementPtr(first + static_cast<unsigned int>(i)));
        return true;
    }

    /// Leaves the store empty when the elements do not fit together.
    void setAll(const std::vector<Element>& elements) {
        clear();
        add(elements.data(), elements.size());
    }

    std::vector<Element> getAll() const {
        std::vector<Element> elements;
        elements.reserve(getNumElements());
        for (unsigned int i = 0; i < getNumElements(); ++i)
            elements.push_back((*this)[i]);
        return elements;
    }

private:
    S& self() { return static_cast<S&>(*this); }
    const S& self() const { return static_cast<const S&>(*this); }
};

} // namespace Brenlix::BASE
