#include "ground/data/texts/TimeWords.h"

#include "engine/Format.h"
#include "ground/data/texts/FilledText.h"

namespace Place = ReplacingValueType;

static constexpr struct TimeUnit {
    int64_t ticks;
    int text;
    const char* place;
} timeUnits[] = {{TimeSpan::PerDay, 943010, Place::DAY},
                 {TimeSpan::PerHour, 943011, Place::HOUR},
                 {TimeSpan::PerMinute, 943012, Place::MINUTE},
                 {TimeSpan::PerSecond, 943013, Place::SECOND}};

static std::string CountIn(const TimeUnit& unit, int64_t ticks) {
    return FilledText(unit.text, {{unit.place, ticks / unit.ticks}});
}

// Rounded up to seconds, so that a countdown shows "0 s" only when it is over.
std::string TimeWords::Lasting(TimeSpan time) {
    const int64_t second = TimeSpan::PerSecond,
                  ticks = (std::max<int64_t>(time.Ticks(), 0) + second - 1) / second * second;
    size_t largest = 0;
    while (largest + 1 < std::size(timeUnits) && ticks < timeUnits[largest].ticks) largest++;
    const std::string text = CountIn(timeUnits[largest], ticks);
    const int64_t rest = ticks % timeUnits[largest].ticks;
    const bool hasSecond = largest + 1 < std::size(timeUnits) && rest >= timeUnits[largest + 1].ticks;
    return hasSecond ? text + " " + CountIn(timeUnits[largest + 1], rest) : text;
}

std::string TimeWords::Filled(int textId, TimeSpan time) {
    return FilledText(textId, {{Place::TIME, Lasting(time)},
                               {Place::DAY, time.Days()},
                               {Place::HOUR, time.Hours()},
                               {Place::MINUTE, time.Minutes()},
                               {Place::SECOND, time.Seconds()}});
}

std::string TimeWords::FilledByMinutes(int textId, TimeSpan time) {
    return FilledText(textId, {{Place::TIME, Lasting(time)},
                               {Place::MINUTE, Format("{0:D2}", time.Ticks() / TimeSpan::PerMinute)},
                               {Place::SECOND, Format("{0:D2}", time.Seconds())}});
}

std::string TimeWords::Date(DateTime date) {
    constexpr int dateText = 263648;
    return FilledText(dateText, {{Place::YEAR, date.Year()},
                                 {Place::MONTH, Format("{0:D2}", date.Month())},
                                 {Place::DAY, Format("{0:D2}", date.Day())}});
}

std::string TimeWords::Moment(DateTime date) {
    return Date(date) + Format(" {0:D2}:{1:D2}", date.Hour(), date.Minute());
}
