#include "engine/DateTime.h"

#include "engine/Clock.h"
#include "engine/Errors.h"
#include "engine/Format.h"
#include "engine/Numbers.h"

#include <array>
#include <chrono>
#include <optional>

namespace {

using std::chrono::days, std::chrono::sys_days, std::chrono::year_month_day;

constexpr int64_t UnixDays = 719162; // number of days from the year 1 to 1970
constexpr int64_t LastTick = 3652059 * TimeSpan::PerDay - 1;

constexpr std::array<std::string_view, 12> Months = {"January", "February", "March", "April", "May", "June", "July",
                                                     "August", "September", "October", "November", "December"};
constexpr std::array<std::string_view, 7> Weekdays = {"Sunday", "Monday", "Tuesday", "Wednesday",
                                                      "Thursday", "Friday", "Saturday"};

year_month_day Calendar(int64_t ticks) { return sys_days(days(ticks / TimeSpan::PerDay - UnixDays)); }

std::optional<int64_t> TicksOf(int year, int month, int day) {
    if (year < 1 || year > 9999 || month < 1 || month > 12 || day < 1 || day > DateTime::DaysInMonth(year, month))
        return {};
    const sys_days date = std::chrono::year(year) / month / day;
    return (date.time_since_epoch().count() + UnixDays) * TimeSpan::PerDay;
}

int64_t CheckedTicks(int64_t ticks) {
    if (ticks < 0 || ticks > LastTick) throw OutOfRangeError("a date before the year 1 or after 9999");
    return ticks;
}

std::string Padded(int64_t value, size_t digits) {
    std::string text = std::to_string(value);
    return text.size() < digits ? text.insert(0, digits - text.size(), '0') : text;
}

/// Replaces each run of equal letters in a pattern with part(letter, count), or keeps it if that returns nothing.
template <class Part>
std::string FillPattern(std::string_view pattern, Part part) {
    std::string text;
    for (size_t place = 0; place < pattern.size();) {
        const char c = pattern[place];
        if (c == '\'' || c == '"') {
            const size_t end = std::min(pattern.find(c, place + 1), pattern.size());
            text += pattern.substr(place + 1, end - place - 1);
            place = end + 1;
        } else if (c == '\\' && place + 1 < pattern.size()) {
            text += pattern[place + 1];
            place += 2;
        } else if (c == '%') { // marks a single letter as a pattern
            place++;
        } else {
            const size_t count = std::min(pattern.find_first_not_of(c, place), pattern.size()) - place;
            const std::optional<std::string> filled = part(c, count);
            text += filled ? *filled : std::string(pattern.substr(place, count));
            place += count;
        }
    }
    return text;
}

std::string Fraction(int64_t ticks, size_t digits) {
    return Padded(ticks % TimeSpan::PerSecond, 7).substr(0, std::min<size_t>(digits, 7));
}
std::string FractionWithoutZeros(int64_t ticks, size_t digits) {
    std::string text = Fraction(ticks, digits);
    return text.substr(0, text.find_last_not_of('0') + 1);
}

// Reading dates.

/// A number, word or sign in the text of a date.
struct Piece {
    enum { Number, Word, Sign } kind;
    std::string_view text;
    int value = 0;
};

std::vector<Piece> Pieces(std::string_view text) {
    const auto classOf = [](char c) {
        if (c >= '0' && c <= '9') return Piece::Number;
        return (c >= 'A' && c <= 'Z') || (c >= 'a' && c <= 'z') ? Piece::Word : Piece::Sign;
    };
    std::vector<Piece> pieces;
    for (size_t place = 0; place < text.size();) {
        size_t end = place + 1;
        const auto kind = classOf(text[place]);
        while (kind != Piece::Sign && end < text.size() && classOf(text[end]) == kind) end++;
        Piece piece{kind, text.substr(place, end - place)};
        if (kind == Piece::Number && !TryParse(piece.text, piece.value)) piece.value = INT32_MAX;
        if (piece.text.find_first_of(" \t\r\n") != 0) pieces.push_back(piece);
        place = end;
    }
    return pieces;
}

/// The index of a name, written in full or with its first three letters; -1 if it isn't in the list.
template <class Names>
int NamePlace(const Names& names, std::string_view word) {
    const auto same = [](std::string_view a, std::string_view b) {
        return std::ranges::equal(a, b, [](char x, char y) { return (x | 32) == (y | 32); });
    };
    for (size_t i = 0; i < names.size(); i++)
        if (same(names[i], word) || same(names[i].substr(0, 3), word)) return static_cast<int>(i);
    return -1;
}

struct DateReader {
    std::vector<Piece> pieces;
    size_t place = 0;
    std::vector<Piece> date; // year, month and day, in the order of the text
    int month = 0, hour = -1, minute = 0, second = 0;
    int64_t fraction = 0;
    std::optional<int64_t> zone;

    bool Is(size_t offset, std::string_view sign) const {
        return place + offset < pieces.size() && pieces[place + offset].text == sign;
    }
    bool IsNumber(size_t offset) const {
        return place + offset < pieces.size() && pieces[place + offset].kind == Piece::Number;
    }
    int Take() { return pieces[place++].value; }

    bool ReadTime() {
        if (hour >= 0) return false;
        hour = Take();
        for (int* part : {&minute, &second}) {
            if (!Is(0, ":") || !IsNumber(1)) break;
            place++;
            *part = Take();
        }
        if (Is(0, ".") && IsNumber(1)) {
            std::string digits(pieces[place + 1].text.substr(0, 7));
            digits.resize(7, '0');
            int ticks = 0;
            TryParse(digits, ticks);
            fraction = ticks;
            place += 2;
        }
        return hour < 24 && minute < 60 && second < 60;
    }
    bool ReadZone(int sign) {
        if (!IsNumber(0)) return false;
        const bool joined = pieces[place].text.size() == 4; // a time zone without a colon: +0900
        int hours = Take(), minutes = 0;
        if (joined) {
            minutes = hours % 100;
            hours /= 100;
        } else if (Is(0, ":") && IsNumber(1)) {
            place++;
            minutes = Take();
        }
        zone = sign * (hours * TimeSpan::PerHour + minutes * TimeSpan::PerMinute);
        return hours <= 14 && minutes < 60;
    }
    bool ReadWord() {
        const std::string_view word = pieces[place++].text;
        if (word == "AM" || word == "PM" || word == "am" || word == "pm") {
            if (hour < 1 || hour > 12) return false;
            hour = hour % 12 + ((word[0] | 32) == 'p' ? 12 : 0);
            return true;
        }
        if (word == "Z" || word == "GMT" || word == "UTC") {
            zone = 0;
            return hour >= 0;
        }
        if (word == "T") return !date.empty() && hour < 0;
        if (NamePlace(Weekdays, word) >= 0) return true;
        if (month) return false;
        month = NamePlace(Months, word) + 1;
        return month > 0;
    }
    bool ReadAll() {
        while (place < pieces.size()) {
            const Piece& piece = pieces[place];
            if (piece.kind == Piece::Number) {
                if (Is(1, ":")) {
                    if (!ReadTime()) return false;
                } else {
                    date.push_back(piece);
                    place++;
                }
            } else if (piece.kind == Piece::Word) {
                if (!ReadWord()) return false;
            } else if (hour >= 0 && (piece.text == "+" || piece.text == "-")) {
                place++;
                if (!ReadZone(piece.text == "+" ? 1 : -1)) return false;
            } else if (std::string_view("-/.,").find(piece.text) != std::string_view::npos) {
                place++;
            } else {
                return false;
            }
        }
        return true;
    }
    std::optional<int64_t> Day() const {
        const auto year = [](const Piece& piece) {
            return piece.text.size() > 2 ? piece.value : piece.value + (piece.value < 30 ? 2000 : 1900);
        };
        if (date.empty() && !month && hour >= 0) return DateTime::Today().Ticks();
        if (month && date.size() == 2) // "31 Jan 2016", "Jan 31, 2016" or "2016 Jan 31"
            return date[0].text.size() > 2 ? TicksOf(year(date[0]), month, date[1].value)
                                           : TicksOf(year(date[1]), month, date[0].value);
        if (month || date.size() < 2 || date.size() > 3) return {};
        if (date[0].text.size() > 2) return TicksOf(year(date[0]), date[1].value, date.size() == 3 ? date[2].value : 1);
        if (date.size() == 2) return TicksOf(DateTime::Today().Year(), date[0].value, date[1].value);
        return TicksOf(year(date[2]), date[0].value, date[1].value);
    }
};

} // namespace

// TimeSpan.

static TimeSpan Ticks(double value, int64_t unit) {
    const double ticks = std::round(value * static_cast<double>(unit));
    if (!(std::abs(ticks) < 9.2e18)) throw OutOfRangeError("a time span too long to hold");
    return TimeSpan(static_cast<int64_t>(ticks));
}
TimeSpan TimeSpan::FromMilliseconds(double value) { return ::Ticks(value, PerMillisecond); }
TimeSpan TimeSpan::FromSeconds(double value) { return ::Ticks(value, PerSecond); }
TimeSpan TimeSpan::FromMinutes(double value) { return ::Ticks(value, PerMinute); }
TimeSpan TimeSpan::FromHours(double value) { return ::Ticks(value, PerHour); }
TimeSpan TimeSpan::FromDays(double value) { return ::Ticks(value, PerDay); }

std::string TimeSpan::ToString(std::string_view pattern) const {
    const auto positive = [](auto value) { return value < 0 ? -value : value; };
    if (pattern.empty()) {
        std::string text = ticks < 0 ? "-" : "";
        if (Days()) text += std::to_string(positive(Days())) + ".";
        text += ToString("hh:mm:ss");
        return ticks % PerSecond ? text + "." + Padded(positive(ticks % PerSecond), 7) : text;
    }
    return FillPattern(pattern, [&](char letter, size_t count) -> std::optional<std::string> {
        switch (letter) {
        case 'd': return Padded(positive(Days()), count);
        case 'H': case 'h': return Padded(positive(Hours()), count);
        case 'm': return Padded(positive(Minutes()), count);
        case 's': return Padded(positive(Seconds()), count);
        case 'f': return Fraction(positive(ticks % PerSecond), count);
        case 'F': return FractionWithoutZeros(positive(ticks % PerSecond), count);
        default: return {};
        }
    });
}

// DateTime.

std::string_view EnumName(DayOfWeek day) {
    return static_cast<size_t>(day) < Weekdays.size() ? Weekdays[static_cast<size_t>(day)] : "";
}

DateTime::DateTime(int64_t ticks, DateTimeKind kind) : ticks(CheckedTicks(ticks)), kind(kind) {}

DateTime::DateTime(int year, int month, int day, int hour, int minute, int second, int millisecond, DateTimeKind kind)
    : kind(kind) {
    const auto date = TicksOf(year, month, day);
    if (!date || hour < 0 || hour > 23 || minute < 0 || minute > 59 || second < 0 || second > 59 || millisecond < 0 ||
        millisecond > 999)
        throw OutOfRangeError("no such date or time");
    ticks = *date + TimeSpan(0, hour, minute, second, millisecond).Ticks();
}

DateTime DateTime::MaxValue() { return DateTime(LastTick); }
DateTime DateTime::Now() { return FromUnixMilliseconds(Clock::UtcMilliseconds()).ToLocalTime(); }
/// Doesn't jump when somebody changes the device's date, as waiting times are stored in UTC.
DateTime DateTime::UtcNow() { return FromUnixMilliseconds(Clock::SteadyUtcMilliseconds()); }
DateTime DateTime::Today() { return Now().Date(); }

DateTime DateTime::FromUnixMilliseconds(int64_t milliseconds) {
    constexpr int64_t limit = LastTick / TimeSpan::PerMillisecond;
    if (milliseconds < -limit || milliseconds > limit) throw OutOfRangeError("a date before the year 1 or after 9999");
    return DateTime(milliseconds * TimeSpan::PerMillisecond + UnixDays * TimeSpan::PerDay, DateTimeKind::Utc);
}
int64_t DateTime::ToUnixMilliseconds() const {
    const int64_t since = ticks - UnixDays * TimeSpan::PerDay;
    return since / TimeSpan::PerMillisecond - (since % TimeSpan::PerMillisecond < 0);
}

int DateTime::Year() const { return static_cast<int>(Calendar(ticks).year()); }
int DateTime::Month() const { return static_cast<int>(static_cast<unsigned>(Calendar(ticks).month())); }
int DateTime::Day() const { return static_cast<int>(static_cast<unsigned>(Calendar(ticks).day())); }

int DateTime::DaysInMonth(int year, int month) {
    static constexpr int lengths[] = {31, 28, 31, 30, 31, 30, 31, 31, 30, 31, 30, 31};
    if (month < 1 || month > 12) throw OutOfRangeError("no such month");
    return month == 2 && IsLeapYear(year) ? 29 : lengths[month - 1];
}

DateTime DateTime::AddMonths(int months) const {
    const int64_t month = Year() * 12LL + Month() - 1 + months;
    if (month < 12 || month >= 120000) throw OutOfRangeError("a date before the year 1 or after 9999");
    const int year = static_cast<int>(month / 12), of = static_cast<int>(month % 12) + 1;
    return DateTime(*TicksOf(year, of, std::min(Day(), DaysInMonth(year, of))) + ticks % TimeSpan::PerDay, kind);
}

DateTime DateTime::operator+(TimeSpan span) const { return DateTime(ticks + span.Ticks(), kind); }

static int64_t ZoneTicks(DateTime utc) {
    return Clock::ZoneOffsetSeconds(utc.ToUnixMilliseconds()) * TimeSpan::PerSecond;
}
DateTime DateTime::ToLocalTime() const {
    if (kind == DateTimeKind::Local) return *this;
    return DateTime(std::clamp<int64_t>(ticks + ZoneTicks(*this), 0, LastTick), DateTimeKind::Local);
}
DateTime DateTime::ToUniversalTime() const {
    if (kind == DateTimeKind::Utc) return *this;
    const auto before = [&](int64_t zone) {
        return DateTime(std::clamp<int64_t>(ticks - zone, 0, LastTick), DateTimeKind::Utc);
    };
    // the second call corrects the offset near the start or end of summer time
    return before(ZoneTicks(before(ZoneTicks(*this))));
}

bool DateTime::TryParse(std::string_view text, DateTime& result) {
    DateReader reader{Pieces(text)};
    if (reader.pieces.empty() || !reader.ReadAll()) return false;
    const auto day = reader.Day();
    if (!day) return false;
    const int64_t time = TimeSpan(std::max(reader.hour, 0), reader.minute, reader.second).Ticks() + reader.fraction;
    const int64_t ticks = *day + time - reader.zone.value_or(0);
    if (ticks < 0 || ticks > LastTick) return false;
    result = DateTime(ticks, reader.zone ? DateTimeKind::Utc : DateTimeKind::Unspecified);
    if (reader.zone) result = result.ToLocalTime();
    return true;
}

DateTime DateTime::Parse(std::string_view text) {
    DateTime result;
    if (!TryParse(text, result)) throw ArgumentError("not a date: " + std::string(text), "text");
    return result;
}

std::string DateTime::ToString(std::string_view pattern) const {
    static constexpr std::pair<char, std::string_view> named[] = {
        {'d', "MM/dd/yyyy"}, {'D', "dddd, dd MMMM yyyy"}, {'t', "HH:mm"}, {'T', "HH:mm:ss"},
        {'g', "MM/dd/yyyy HH:mm"}, {'G', "MM/dd/yyyy HH:mm:ss"}, {'s', "yyyy-MM-dd'T'HH:mm:ss"},
        {'u', "yyyy-MM-dd HH:mm:ss'Z'"}, {'o', "yyyy-MM-dd'T'HH:mm:ss.fffffffK"},
    };
    if (pattern.empty()) pattern = "G";
    if (pattern.size() == 1)
        for (const auto& [letter, full] : named)
            if (letter == pattern[0]) return ToString(full);

    const TimeSpan time = TimeOfDay();
    const auto zone = [&](bool minutes) {
        const int64_t offset =
            (kind == DateTimeKind::Utc ? 0 : (ticks - ToUniversalTime().Ticks())) / TimeSpan::PerMinute;
        return (offset < 0 ? "-" : "+") + Padded(std::abs(offset) / 60, 2) +
               (minutes ? ":" + Padded(std::abs(offset) % 60, 2) : "");
    };
    return FillPattern(pattern, [&](char letter, size_t count) -> std::optional<std::string> {
        switch (letter) {
        case 'y': return Padded(count > 2 ? Year() : Year() % 100, count);
        case 'M':
            if (count > 2) return std::string(Months[static_cast<size_t>(Month() - 1)].substr(0, count > 3 ? 99 : 3));
            return Padded(Month(), count);
        case 'd':
            if (count > 2) return std::string(EnumName(DayOfWeek()).substr(0, count > 3 ? 99 : 3));
            return Padded(Day(), count);
        case 'H': return Padded(time.Hours(), std::min<size_t>(count, 2));
        case 'h': return Padded((time.Hours() + 11) % 12 + 1, std::min<size_t>(count, 2));
        case 'm': return Padded(time.Minutes(), std::min<size_t>(count, 2));
        case 's': return Padded(time.Seconds(), std::min<size_t>(count, 2));
        case 'f': return Fraction(ticks, count);
        case 'F': return FractionWithoutZeros(ticks, count);
        case 't': return std::string(time.Hours() < 12 ? "AM" : "PM").substr(0, count);
        case 'z': return zone(count > 2);
        case 'K': return kind == DateTimeKind::Utc ? "Z" : kind == DateTimeKind::Local ? zone(true) : "";
        default: return {};
        }
    });
}
