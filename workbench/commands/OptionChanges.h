#pragma once

#include <QVariant>
#include <iterator>
#include <map>

namespace Brenlix::COMMANDS {

/// The values of a panel's options before and after one gesture of the user.
template<typename Option>
class OptionChanges {
public:
    using Values = std::map<Option, QVariant>;
    using Comparison = bool (*)(const QVariant& pre, const QVariant& post);

    explicit OptionChanges(Comparison isEqual) : m_isEqual(isEqual) {}

    const Values& pre() const { return m_pre; }
    const Values& post() const { return m_post; }
    void setPre(Option option, const QVariant& value) { set(m_pre, option, value); }
    void setPost(Option option, const QVariant& value) { set(m_post, option, value); }

    /// Drops the options that the gesture has left as they were. True when some remain, and all of them can
    /// be taken back.
    bool validate() {
        if (m_checked) return m_valid;
        for (auto pre = m_pre.begin(); pre != m_pre.end();) {
            const auto post = m_post.find(pre->first);
            const bool changed = post != m_post.end() && !m_isEqual(pre->second, post->second);
            if (!changed) m_post.erase(pre->first);
            pre = changed ? std::next(pre) : m_pre.erase(pre);
        }
        m_checked = true;
        return m_valid = !m_pre.empty() && m_pre.size() == m_post.size();
    }

private:
    void set(Values& values, Option option, const QVariant& value) {
        values[option] = value;
        m_checked = false;
    }

    Comparison m_isEqual;
    Values m_pre;
    Values m_post;
    bool m_checked = false;
    bool m_valid = false;
};

} // namespace Brenlix::COMMANDS
