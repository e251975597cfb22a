#include "Engine/Core/Log.h"

#include <gtest/gtest.h>

#ifndef JADE_RELEASE
TEST(Log, EqualMessagesInARowArePrintedOnce)
{
    testing::internal::CaptureStderr();
    for (const char* message : {"a row is odd", "a row is odd", "another one", "a row is odd", "another one"})
        Log::Warning(message);
    EXPECT_EQ(testing::internal::GetCapturedStderr(),
              "warning: a row is odd\nwarning: another one\nwarning: a row is odd\nwarning: another one\n");
}
#endif
