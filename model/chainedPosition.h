#pragma once

#include <set>

namespace Brenlix::MODEL {

/// The position of a point that lies at an offset from another one, which may do so in turn.
///
/// `next` gives the point that a reference point refers to. A damaged project can close such a chain to a
/// ring; each of its points then counts once.
template<typename Reference, typename Next>
auto chainedPosition(const Reference* reference, Next next) {
    auto position = reference->getOffset();
    std::set<const Reference*> visited{reference};
    for (auto point = (reference->*next)(); point; point = (reference->*next)()) {
        reference = dynamic_cast<const Reference*>(point.get());
        if (!reference) return point->getPosition() + position;
        if (!visited.insert(reference).second) return position;
        position += reference->getOffset();
    }
    return position;
}

} // namespace Brenlix::MODEL
