#include "globals/ObjectEventFilter.h"
#include "globals/options/FilterEvent.h"

#include <QCoreApplication>
#include <gtest/gtest.h>

using namespace Brenlix;

namespace {

struct Watched : QObject {
    bool event(QEvent*) override { return reached = true; }
    bool reached = false;
};

bool passes(ObjectEventFilter& filter, QEvent::Type type) {
    Watched watched;
    watched.installEventFilter(&filter);
    QEvent event(type);
    QCoreApplication::sendEvent(&watched, &event);
    return watched.reached;
}

} // namespace

TEST(ObjectEventFilter, SwallowsItsTypes) {
    ObjectEventFilter filter(nullptr, QEvent::Wheel);
    EXPECT_FALSE(passes(filter, QEvent::Wheel));
    EXPECT_TRUE(passes(filter, QEvent::MouseButtonPress));
    EXPECT_FALSE(filter.addEvent(QEvent::Wheel));
    EXPECT_TRUE(filter.removeEvent(QEvent::Wheel));
    EXPECT_FALSE(filter.removeEvent(QEvent::Wheel));
    EXPECT_TRUE(passes(filter, QEvent::Wheel));
}

TEST(ObjectEventFilter, TakesWholeSets) {
    const QSet<QEvent::Type> keys{QEvent::KeyPress, QEvent::KeyRelease, QEvent::ShortcutOverride};
    ObjectEventFilter filter(nullptr, keys);
    for (const QEvent::Type type : keys)
        EXPECT_FALSE(passes(filter, type));
    EXPECT_FALSE(filter.addEvents(keys));
    EXPECT_TRUE(filter.addEvents({QEvent::KeyPress, QEvent::Wheel}));
    EXPECT_TRUE(filter.removeEvent(keys));
    EXPECT_FALSE(filter.removeEvent(keys));
    for (const QEvent::Type type : keys)
        EXPECT_TRUE(passes(filter, type));
    EXPECT_FALSE(passes(filter, QEvent::Wheel));
}

TEST(FilterEvent, IsValidWithinItsRanges) {
    EXPECT_FALSE(FilterEvent().isValid());
    const struct {
        int type, option;
        QVariant value;
        int index;
        bool valid;
    } cases[] = {
        {2, 9, 0.5, 0, true},  {1, 1, 0.5, 3, true},         {2, 9, 0.5, -1, false},
        {4, 9, 0.5, 0, false}, {0, 9, 0.5, 0, false},        {2, 11, 0.5, 0, false},
        {2, 0, 0.5, 0, false}, {2, 9, QVariant(), 0, false}, {2, 9, QVariant(QVariant::Double), 0, false},
    };
    for (const auto& [type, option, value, index, valid] : cases) {
        FilterEvent event;
        event.setType(static_cast<E_FilterType>(type));
        event.setOption(static_cast<E_FilterOption>(option));
        event.setValue(value);
        event.setFilterIndex(index);
        EXPECT_EQ(event.isValid(), valid) << type << ' ' << option << ' ' << index;
    }
}
