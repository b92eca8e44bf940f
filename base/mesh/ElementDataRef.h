#pragma once

#include "base/mesh/DataArrayRef.h"

#include <vector>

namespace Brenlix::BASE {

/// What the handles on vertices, triangles and lines have in common; R is the handle itself.
template<typename R, typename Store, typename Element>
class ElementDataRef : public DataArrayRef {
public:
    /// An element that does not fit the others is left out; of a list, all elements are.
    R& operator<<(const Element& element) { return add(&element, 1); }
    R& operator<<(const std::vector<Element>& elements) { return add(elements.data(), elements.size()); }
    R& operator<<(const DataElementEnd&) {
        finalizeDataInitialisation();
        return self();
    }

    /// A copy of the element; the index is not checked.
    Element operator[](const unsigned int& index) const { return store()[index]; }

    void clear() override {
        if (store().getNumElements() > 0) store().clear();
    }

protected:
    explicit ElementDataRef(Store* store) : DataArrayRef(store) {}

    Store& store() const { return static_cast<Store&>(*m_array); }

private:
    R& self() { return static_cast<R&>(*this); }
    R& add(const Element* elements, size_t count) {
        store().add(elements, count);
        return self();
    }
};

} // namespace Brenlix::BASE
