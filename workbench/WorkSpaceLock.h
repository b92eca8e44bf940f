#pragma once

namespace Brenlix::WORKBENCH {

class WorkSpace;

/// Holds the workspace's lock and gives it back on every way out.
///
///     WorkSpaceLock lock = WorkSpaceLock::take(workSpace);
///     if (!lock) return false;
///     change(lock.token());
class WorkSpaceLock {
public:
    /// Empty when somebody holds the lock already. With `wait` the program shows that it is busy.
    [[nodiscard]] static WorkSpaceLock take(WorkSpace& workSpace, bool wait = true);

    /// Takes a free lock. A held one is shared if `token` is its holder's, and then stays the holder's to
    /// release; with any other token the result is empty.
    [[nodiscard]] static WorkSpaceLock takeOrShare(WorkSpace& workSpace, unsigned int token,
                                                   bool wait = true);

    WorkSpaceLock() = default; ///< holds nothing
    WorkSpaceLock(WorkSpaceLock&& other) noexcept;
    WorkSpaceLock& operator=(WorkSpaceLock&& other) noexcept;
    ~WorkSpaceLock() { release(); }

    explicit operator bool() const { return m_token != 0; }
    unsigned int token() const { return m_token; } ///< 0 when empty

    /// For a change that is no undo step: the release marks the project as changed, also of a shared lock.
    void markDirty() { m_dirty = true; }
    void release(); ///< ahead of time; the guard is empty afterwards

private:
    WorkSpaceLock(WorkSpace& workSpace, unsigned int token, bool owned)
        : m_workSpace(&workSpace), m_token(token), m_owned(owned) {}

    WorkSpace* m_workSpace = nullptr;
    unsigned int m_token = 0;
    bool m_owned = false;
    bool m_dirty = false;
};

} // namespace Brenlix::WORKBENCH
