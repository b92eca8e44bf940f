#pragma once

#include "workbench/scene/AffectedObject.h"

#include <memory>
#include <utility>
#include <vector>

namespace Brenlix::FLOORCONSTRUCT {

/// The commands of one kind that an edit has recorded, each with what the scene has to do after its undo or
/// redo. The list owns them until the command pusher takes them.
template<typename Cmd>
class CmdList {
public:
    struct Entry {
        std::unique_ptr<Cmd> cmd;
        E_UpdateOperationType kind;
    };

    Cmd& add(std::unique_ptr<Cmd> cmd, E_UpdateOperationType kind = E_UOT_NONE) {
        m_entries.push_back({std::move(cmd), kind});
        return *m_entries.back().cmd;
    }
    /// A new command that holds the element as it is now.
    template<typename Element>
    Cmd& record(const Element& element, E_UpdateOperationType kind = E_UOT_NONE) {
        return add(std::make_unique<Cmd>(element), kind);
    }
    /// Moves the commands of the other list to the end of this one.
    void append(CmdList& other) {
        for (Entry& entry : other.take())
            m_entries.push_back(std::move(entry));
    }

    std::vector<Entry> take() { return std::exchange(m_entries, {}); }

    auto begin() const { return m_entries.begin(); }
    auto end() const { return m_entries.end(); }

private:
    std::vector<Entry> m_entries;
};

} // namespace Brenlix::FLOORCONSTRUCT
