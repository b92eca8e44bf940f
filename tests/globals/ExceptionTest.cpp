#include "globals/Exception.h"

#include <QtConcurrent>
#include <gtest/gtest.h>

using namespace Brenlix;

TEST(Exception, UnknownTypesBecomeUnknown) {
    for (const int type : {-1, 0, 9}) {
        Exception exception(static_cast<E_ExceptionType>(type), "text", false);
        EXPECT_EQ(exception.getExceptionType(), E_ET_UNKNOWN);
        EXPECT_STREQ(exception.what(), "An unknown brenlix exception occurred.");
        EXPECT_STREQ(exception.getDescription(), "text");
    }
}

TEST(Exception, ReachesTheWaitingThreadWhole) {
    QFuture<void> task = QtConcurrent::run([] { throw Exception(E_ET_MISSING_DATA, "no wall", true); });
    try {
        task.waitForFinished();
        FAIL() << "nothing was thrown";
    } catch (const Exception& exception) {
        EXPECT_EQ(exception.getExceptionType(), E_ET_MISSING_DATA);
        EXPECT_STREQ(exception.getDescription(), "no wall");
        EXPECT_TRUE(exception.exitApp());
    }
}
