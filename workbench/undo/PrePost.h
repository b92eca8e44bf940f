#pragma once

namespace Brenlix::MODELCOMMANDS {

enum class Side { PRE, POST };

/// A value before and after a change. Both start as the value that it has when the command is made.
template<typename T>
struct PrePost {
    explicit PrePost(const T& present) : pre(present), post(present) {}

    const T& operator[](Side side) const { return side == Side::PRE ? pre : post; }
    bool differs() const { return pre != post; }

    /// Sets the value of one side, unless both are equal: another command of the same step may be the one
    /// that changes it.
    template<typename Object, typename Setter>
    void apply(Side side, Object& object, Setter setter) const {
        if (differs()) (object.*setter)((*this)[side]);
    }

    T pre;
    T post;
};

} // namespace Brenlix::MODELCOMMANDS
