/*
 * Checks what reaches the platform log from the direct logger and from the queued one. The fixture
 * installs a receiver that stores the kind as a number in front of the text, so one string
 * comparison covers both. Direct lines arrive at once, while queued ones wait for an engine frame.
 */
#include "engine/Clock.h"
#include "ground/core/Debugs.h"
#include "ground/core/EnhancedLogger.h"

#include <gtest/gtest.h>

namespace {

class LoggingTest : public testing::Test {
protected:
    LoggingTest() {
        PlatformLog::SetReceiver([this](LogKind kind, std::string_view text) {
            lines.push_back(std::to_string(static_cast<int>(kind)) + " " + std::string(text));
        });
    }
    // The receiver holds a pointer to this fixture and must not outlive it.
    ~LoggingTest() override { PlatformLog::SetReceiver(nullptr); }
    std::vector<std::string> lines;
};

TEST_F(LoggingTest, LinesContainTheirTypeAndParts) {
    Engine engine;
    Debugs::Log("map ", 7, ' ', 0.5f, ' ', true);
    Debugs::LogWarning("low");
    Debugs::LogErrorFormat("{1} of {0}", 5, "two");
    Debugs::Log([] { return "late"; });
    Debugs::LogException(std::out_of_range("far"));
    EXPECT_EQ(lines, (std::vector<std::string>{"3 map 7 0.5 True", "2 low", "0 two of 5", "3 late",
                                               "4 std::out_of_range: far"}));
}

TEST_F(LoggingTest, ReleaseBuildLogsNothing) {
    Engine engine{{.development = false}};
    // Stays false only if the logger never calls the function, so a disabled log doesn't pay for
    // building its text.
    bool asked = false;
    const auto text = [&] {
        asked = true;
        return std::string();
    };
    Debugs::Log(text);
    Debugs::LogError("a");
    Debugs::LogFormat("{0}", 1);
    EnhancedLogger::Instance().Log(text);
    EnhancedLogger::Instance().LogError("a");
    EnhancedLogger::Instance().WakeUp();
    EXPECT_TRUE(lines.empty());
    EXPECT_FALSE(asked);
}

TEST_F(LoggingTest, QueuedLinesAreWrittenInOrderWithinTheirTimeLimit) {
    Engine engine;
    Clock::Hold(1551967449'000, 0);
    EnhancedLogger& logger = EnhancedLogger::Instance();
    logger.LogError("first ", 1);
    // The function runs when the line is written, so its 0.02 seconds count towards that frame's
    // limit. After one such line writing goes on; after two, at 0.04, it stops and leaves the last
    // line for the next frame.
    logger.Log([] {
        Clock::Advance(0.02);
        return "slow";
    });
    logger.Log([] {
        Clock::Advance(0.02);
        return "slower";
    });
    logger.LogWarningFormat("last {0}", 2);
    EXPECT_TRUE(lines.empty());
    Clock::Advance(0.5);
    engine.Frame();
    const std::string time = "\n\n[2019-03-07T14:04:09]\n"; // the time when the lines were queued
    EXPECT_EQ(lines, (std::vector{"0 first 1" + time, "3 slow" + time, "3 slower" + time}));
    Clock::Advance(1);
    engine.Frame();
    EXPECT_EQ(lines.size(), 4u);
    // Written when the clock is past 14:04:10, yet stamped :09, the time of queuing.
    EXPECT_EQ(lines.back(), "2 last 2" + time);
}

} // namespace
