#include "globals/progress/ProgressStep.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <utility>

namespace Brenlix {

namespace {

template<typename Value>
bool assign(Value& field, const Value& value) {
    return std::exchange(field, value) != value;
}

/// A fraction of a step doesn't count, and an unknown (negative) number of bytes is none.
double wholeSteps(qint64 bytes, double divideFactor) {
    return std::max(std::trunc(std::max<qint64>(bytes, 0) / divideFactor), 0.0);
}

unsigned int saturated(double steps) {
    constexpr auto LARGEST = std::numeric_limits<unsigned int>::max();
    return steps < LARGEST ? static_cast<unsigned int>(steps) : LARGEST;
}

} // namespace

ProgressStep::ProgressStep(unsigned int stepNumber, const QString& stepId, E_ProgressType type,
                           const QString& stepName, const QString& stepDescription, E_ProgressState state)
    : m_stepNumber(stepNumber), m_stepId(stepId), m_stepName(stepName), m_type(type), m_state(state),
      m_description(stepDescription) {}

template<typename Apply>
void ProgressStep::change(Apply apply) {
    {
        const std::lock_guard lock(m_mutex);
        if (m_blocked || m_state == E_PGS_FINISHED || !apply()) return;
    }
    Q_EMIT updateProgressStepRequested(this);
}

void ProgressStep::setProgressStepType(E_ProgressType type) {
    change([&] { return assign(m_type, type); });
}

void ProgressStep::setProgressStepState(E_ProgressState state) {
    if (state == E_PGS_FINISHED && getStepState() != E_PGS_ACTIVE) setProgressStepState(E_PGS_ACTIVE);
    {
        const std::lock_guard lock(m_mutex);
        if (m_blocked || m_state == E_PGS_FINISHED || !assign(m_state, state)) return;
        if (state == E_PGS_FINISHED) {
            if (m_type == E_PGT_TEXT)
                m_text = tr("Abgeschlossen");
            else
                m_currentBarStep = m_barSteps;
            m_description.clear();
        }
    }
    Q_EMIT changeProgressStateRequested(this);
    Q_EMIT updateProgressStepRequested(this);
}

void ProgressStep::setProgressStepText(const QString& text) {
    change([&] {
        if (!assign(m_baseText, text)) return false;
        m_text = text;
        return true;
    });
}

void ProgressStep::setProgressStepDescription(const QString& description) {
    change([&] { return assign(m_description, description); });
}

void ProgressStep::setProgressStepProgress(unsigned int percent) {
    change([&] { return assign(m_progress, std::min(percent, 100u)); });
}

void ProgressStep::setProgressBarSteps(unsigned int steps) {
    change([&] { return assign(m_barSteps, steps); });
}

void ProgressStep::setCurrentProgressBarStep(unsigned int step) {
    change([&] { return assign(m_currentBarStep, step); });
}

void ProgressStep::incrementCurrentProgressBarStep() {
    change([&] {
        ++m_currentBarStep;
        return true;
    });
}

void ProgressStep::setProgressBarStepDivFactor(double factor) {
    change([&] {
        m_divideFactor = factor == 0.0 ? 1.0 : factor;
        return false;
    });
}

void ProgressStep::setProgressStepBlocked(bool blocked) {
    const std::lock_guard lock(m_mutex);
    m_blocked = blocked;
}

void ProgressStep::setVisible(bool visible) {
    {
        const std::lock_guard lock(m_mutex);
        if (m_blocked || !assign(m_visible, visible)) return;
    }
    Q_EMIT updateProgressStepRequested(this);
}

void ProgressStep::setShowClearInfo(bool show) {
    const std::lock_guard lock(m_mutex);
    m_showClearInfo = show;
}

void ProgressStep::handleProgressState(qint64 received, qint64 total) {
    change([&] {
        const double current = wholeSteps(received, m_divideFactor);
        const double all = std::max(wholeSteps(total, m_divideFactor), current);
        const bool allChanged = assign(m_barSteps, saturated(all));
        const bool currentChanged = assign(m_currentBarStep, saturated(current));
        if (!allChanged && !currentChanged) return false;

        if (m_type == E_PGT_TEXT) {
            const QString size = total >= 1024 ? QString::number(total / 1024) : QStringLiteral("~1");
            m_text = tr("%1 (%2 kB)").arg(m_baseText, size);
            return allChanged;
        }
        if (m_type != E_PGT_STEPS) m_progress = all > 0 ? static_cast<unsigned int>(100 * current / all) : 0;
        return true;
    });
}

} // namespace Brenlix
