#include "ground/core/time/Times.h"

#include "engine/Format.h"
#include "engine/Text.h"

namespace Times {

static DateTime Now(int64_t delay) { return DateTime::UtcNow() + TimeSpan(delay); }

DateTime TranslateUTCToLocalTime(DateTime date) { return DateTime(date.Ticks(), DateTimeKind::Utc).ToLocalTime(); }
DateTime TranslateUTCToLocalTime(int64_t millisecond) { return TimeStampToDateTimeUtc(millisecond).ToLocalTime(); }

DateTime OnDevice(DateTime serverTime) {
    const TimeSpan ahead = std::min(TimeSpan(9, 0, 0), serverTime - DateTime()); // can't go below the first date
    return TranslateUTCToLocalTime(serverTime - ahead);
}

DateTime TimeStampToDateTimeUtc(int64_t time, int64_t multiplyTicks) {
    return DateTime::FromUnixMilliseconds(0) + TimeSpan(time * multiplyTicks);
}
int64_t TimeStampToDelay(int64_t toTimeStamp, int64_t multiplyTicks) {
    return (TimeStampToDateTimeUtc(toTimeStamp, multiplyTicks) - DateTime::UtcNow()).Ticks();
}

bool DateTimeLeftUtcBool(DateTime to, int64_t delay, bool reverse) {
    return reverse ? to < Now(delay) : Now(delay) < to;
}

bool DateTimeLeftUtc(DateTime to, int64_t delay, TimeSpan& outTime, bool reverse) {
    const TimeSpan left = reverse ? Now(delay) - to : to - Now(delay);
    const bool is = left > TimeSpan();
    outTime = is ? left : TimeSpan();
    return is;
}

bool TimeStampLeftUtc(int64_t toTimeStamp, int64_t delay, TimeSpan& outTime, bool reverse, int64_t multiplyTicks,
                      int plusDay) {
    const DateTime target = TimeStampToDateTimeUtc(toTimeStamp, multiplyTicks).AddDays(std::max(plusDay, 0));
    const DateTime now = Now(delay);
    const int64_t a = target.Ticks() / multiplyTicks / 1000, b = now.Ticks() / multiplyTicks / 1000;
    const bool is = reverse ? a < b : b < a;
    outTime = !is ? TimeSpan() : reverse ? now - target : target - now;
    return is;
}

// Texts.

struct Token {
    std::string_view name;
    int value;
    int digits = 1;
};
static std::string Fill(std::string_view format, std::initializer_list<Token> tokens) {
    std::string text(format);
    for (const Token& token : tokens)
        text = Text::Replace(text, token.name, Text::PadLeft(TextOf(token.value), token.digits, '0'));
    return text;
}
static std::string Fill(std::string_view format, TimeSpan time) {
    return Fill(format, {{"dd", time.Days(), 2},
                         {"d", time.Days()},
                         {"hh", time.Hours(), 2},
                         {"h", time.Hours()},
                         {"mm", time.Minutes(), 2},
                         {"m", time.Minutes()},
                         {"ss", time.Seconds(), 2},
                         {"s", time.Seconds()},
                         {"ff", time.Milliseconds()},
                         {"f", time.Milliseconds()}});
}
static std::string Fill(std::string_view format, DateTime date) {
    const std::string days = Fill(format, {{"YYYY", date.Year()},
                                           {"YY", date.Year(), 2},
                                           {"MM", date.Month(), 2},
                                           {"M", date.Month()},
                                           {"dd", date.Day(), 2},
                                           {"d", date.Day()}});
    return Fill(days, date.TimeOfDay());
}

bool DateTimeLeftUtcToString(DateTime to, int64_t delay, std::string& outText, bool reverse, std::string_view format) {
    TimeSpan left;
    const bool is = DateTimeLeftUtc(to, delay, left, reverse);
    outText = Fill(format, left);
    return is;
}
bool TimeStampLeftUtcToString(int64_t to, int64_t delay, std::string& outText, bool reverse, std::string_view format,
                              int64_t multiplyTicks, int plusDay) {
    TimeSpan left;
    const bool is = TimeStampLeftUtc(to, delay, left, reverse, multiplyTicks, plusDay);
    outText = Fill(format, left);
    return is;
}

void DateTimeUtcToString(DateTime to, int64_t delay, std::string& outText, std::string_view format) {
    outText = Fill(format, to + TimeSpan(delay));
}
void TimeStampLocalToString(int64_t to, std::string& outText, std::string_view format) {
    outText = Fill(format, TranslateUTCToLocalTime(to));
}

} // namespace Times
