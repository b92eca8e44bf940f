#pragma once

#include "globals/logging/Log.h"
#include "globals/logging/LogEntry.h"
#include "globals/logging/LogManager.h"

#include <string>
#include <vector>

namespace Brenlix::TESTS {

/// The active log for as long as it lives.
class RecordedLog {
public:
    RecordedLog() { LogManager::getInstance()->setActiveLog(&m_log); }
    ~RecordedLog() { LogManager::getInstance()->restorePreviousLog(); }

    /// What was written since the last call.
    std::vector<std::string> takeTexts() {
        std::vector<std::string> texts;
        for (; m_taken < m_log.getNumEntries(); ++m_taken)
            texts.push_back(m_log.getEntry(m_taken)->getMessage());
        return texts;
    }

private:
    Log m_log{"recorded", true};
    unsigned int m_taken = 0;
};

} // namespace Brenlix::TESTS
