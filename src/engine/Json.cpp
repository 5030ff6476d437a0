/*
 * Holds one JSON value in a variant and reads, changes, compares, parses and writes it. A reader
 * that meets another type gives the fallback or a shared empty object, so lookups can be chained.
 * Parse feeds the text to nlohmann's SAX parser, whose events JsonBuilder turns into nested values
 * on a stack. Dump builds its text from the innermost values outwards.
 */
#include "engine/Json.h"

#include "engine/Errors.h"

#include <charconv>
#include <limits>
#include <nlohmann/json.hpp>

Json::Json(const Json&) = default;
Json::Json(Json&&) noexcept = default;
Json& Json::operator=(const Json& other) { return *this = Json(other); } // `other` may be a part of this value
Json& Json::operator=(Json&&) noexcept = default;
Json::~Json() = default;

Json::Json(List items) : value(std::move(items)) {}
Json::Json(Map members) : value(std::move(members)) {}
Json::Json(float number) {
    char text[32];
    // Goes through the shortest text that reads back as the same float, so 1.1f is stored as 1.1;
    // plain widening would give 1.10000002384.
    const char* end = std::to_chars(text, text + sizeof text, number).ptr;
    double exact = number;
    std::from_chars(text, end, exact);
    value = exact;
}

// Reading.

namespace {

template <class T>
const T& Empty() {
    // Lives until the program ends, so references to it stay valid, and there is one object per
    // type, so Has can recognise it by its address.
    static const T empty;
    return empty;
}

// Casting a double outside the range of int64_t is undefined, so such values are limited first.
// The limit is 2^63, which a double holds exactly; the largest int64_t, 2^63 - 1, would be rounded
// up to it. -2^63 itself still fits, hence the < there. 2.9 gives 2 and -2.9 gives -2.
int64_t Whole(double number) {
    constexpr double limit = 9223372036854775808.0;
    if (std::isnan(number)) return 0;
    if (number >= limit) return std::numeric_limits<int64_t>::max();
    if (number < -limit) return std::numeric_limits<int64_t>::min();
    return static_cast<int64_t>(number);
}

} // namespace

bool Json::AsBool(bool fallback) const {
    const bool* found = std::get_if<bool>(&value);
    return found ? *found : fallback;
}

int64_t Json::AsLong(int64_t fallback) const {
    if (const auto* found = std::get_if<int64_t>(&value)) return *found;
    const auto* found = std::get_if<double>(&value);
    return found ? Whole(*found) : fallback;
}

int Json::AsInt(int fallback) const {
    return static_cast<int>(std::clamp<int64_t>(AsLong(fallback), INT32_MIN, INT32_MAX));
}

double Json::AsDouble(double fallback) const {
    if (const auto* found = std::get_if<int64_t>(&value)) return static_cast<double>(*found);
    const auto* found = std::get_if<double>(&value);
    return found ? *found : fallback;
}

const std::string& Json::AsText() const& {
    const auto* found = std::get_if<std::string>(&value);
    return found ? *found : Empty<std::string>();
}

std::string Json::AsText(std::string fallback) const { return IsText() ? AsText() : std::move(fallback); }

const Json::List& Json::Items() const& {
    const auto* found = std::get_if<List>(&value);
    return found ? *found : Empty<List>();
}

const Json::Map& Json::Members() const& {
    const auto* found = std::get_if<Map>(&value);
    return found ? *found : Empty<Map>();
}

size_t Json::Count() const { return IsList() ? Items().size() : Members().size(); }

const Json& Json::operator[](size_t index) const& {
    const List& items = Items();
    // A negative index from the int overload arrives as a huge size_t and so also gives the empty
    // value.
    return index < items.size() ? items[index] : Empty<Json>();
}

const Json& Json::operator[](std::string_view key) const& {
    for (const Member& member : Members())
        if (member.key == key) return member.value;
    return Empty<Json>();
}

// Compares addresses, not values, so a member that is present but null counts: for {"a": null},
// Has("a") is true.
bool Json::Has(std::string_view key) const { return &(*this)[key] != &Empty<Json>(); }

bool Json::operator==(const Json& other) const {
    if (IsNumber() && other.IsNumber() && value.index() != other.value.index()) return AsDouble() == other.AsDouble();
    if (value.index() != other.value.index()) return false;
    if (IsList()) return Items() == other.Items();
    if (IsMap())
        return std::equal(Members().begin(), Members().end(), other.Members().begin(), other.Members().end(),
                          [](const Member& a, const Member& b) { return a.key == b.key && a.value == b.value; });
    if (const auto* number = std::get_if<int64_t>(&value)) return *number == std::get<int64_t>(other.value);
    // Both sides have the same type here, so the readers that don't match it return equal
    // fallbacks and only the matching one decides; two nulls are equal.
    return AsDouble() == other.AsDouble() && AsBool() == other.AsBool() && AsText() == other.AsText();
}

// Writing.

Json& Json::Set(std::string_view key, Json member) {
    if (!IsMap()) value = Map();
    auto& members = std::get<Map>(value);
    // A replaced member keeps its place, which matters for Dump and ==.
    for (Member& each : members)
        if (each.key == key) {
            each.value = std::move(member);
            return *this;
        }
    members.push_back({std::string(key), std::move(member)});
    return *this;
}

Json& Json::Add(Json item) {
    if (!IsList()) value = List();
    std::get<List>(value).push_back(std::move(item));
    return *this;
}

// Text.

constexpr size_t deepest = 200; // malicious input must not cause a stack overflow
constexpr size_t lineWidth = 110;

/// Receives the parts of a text from the parser, in order.
struct JsonBuilder {
    std::vector<std::pair<std::string, Json>> open{{"", Json()}}; // the unfinished lists and maps, each with its key
    // The key for the next value in a map: set by key(), taken by Put or Open, and restored by
    // Close.
    std::string name;

    template <class T>
    bool Put(T&& part) {
        auto& above = open.back().second.value;
        if (auto* map = std::get_if<Json::Map>(&above)) map->push_back({std::move(name), std::forward<T>(part)});
        else if (auto* items = std::get_if<Json::List>(&above)) items->emplace_back(std::forward<T>(part));
        else open.back().second = std::forward<T>(part);
        return true;
    }
    bool Open(Json part) {
        // The bottom entry for the root counts too, so 200 levels are accepted and the 201st
        // throws.
        if (open.size() > deepest) throw FormatError("JSON is nested too deeply");
        open.emplace_back(std::move(name), std::move(part));
        return true;
    }
    bool Close() {
        // Takes the part off the stack first, so that Put sees its parent on top and adds it under
        // the key saved by Open.
        auto [key, part] = std::move(open.back());
        open.pop_back();
        name = std::move(key);
        return Put(std::move(part));
    }

    bool null() { return Put(Json()); }
    bool boolean(bool part) { return Put(part); }
    bool number_integer(int64_t part) { return Put(part); }
    bool number_unsigned(uint64_t part) {
        return part > static_cast<uint64_t>(INT64_MAX) ? Put(static_cast<double>(part)) : Put(part);
    }
    bool number_float(double part, const std::string&) { return Put(part); }
    bool string(std::string& part) { return Put(std::move(part)); }
    bool binary(nlohmann::json::binary_t&) { return false; }
    bool start_object(size_t) { return Open(Json::Map()); }
    bool key(std::string& part) {
        name = std::move(part);
        return true;
    }
    bool end_object() {
        // Sorting brings equal keys together, so comparing neighbours is enough. The views stay
        // valid because the map isn't moved until Close.
        std::vector<std::string_view> keys;
        for (const Json::Member& each : open.back().second.Members()) keys.push_back(each.key);
        std::ranges::sort(keys);
        if (const auto twice = std::ranges::adjacent_find(keys); twice != keys.end())
            throw FormatError("JSON has the key \"" + std::string(*twice) + "\" twice");
        return Close();
    }
    bool start_array(size_t) { return Open(Json::List()); }
    bool end_array() { return Close(); }
    bool parse_error(size_t, const std::string&, const std::exception& error) { throw FormatError(error.what()); }
};

Json Json::Parse(std::string_view text) {
    JsonBuilder builder;
    // The result can be ignored because parse_error throws instead of returning false.
    nlohmann::json::sax_parse(text, &builder, nlohmann::json::input_format_t::json, true, true);
    return std::move(builder.open.front().second);
}

static std::string Quoted(const std::string& text) {
    // Invalid UTF-8 is replaced by U+FFFD; the default handler would throw.
    return nlohmann::json(text).dump(-1, ' ', false, nlohmann::json::error_handler_t::replace);
}

std::string Json::Dump(bool forPeople) const {
    if (IsText()) return Quoted(AsText());
    if (!IsList() && !IsMap()) {
        if (IsBool()) return AsBool() ? "true" : "false";
        if (const auto* number = std::get_if<int64_t>(&value)) return std::to_string(*number);
        // Infinity and NaN, which JSON lacks, are written as null.
        return IsNumber() ? nlohmann::json(AsDouble()).dump() : "null";
    }
    std::vector<std::string> parts;
    for (const Json& item : Items()) parts.push_back(item.Dump(forPeople));
    for (const Member& member : Members())
        parts.push_back(Quoted(member.key) + (forPeople ? ": " : ":") + member.value.Dump(forPeople));

    size_t width = 0;
    bool oneLine = true;
    for (const std::string& part : parts) {
        // Adds two for the separator. Two parts of 50 characters give 104 and share a line; two of
        // 55 give 114 and are split.
        width += part.size() + 2;
        oneLine &= part.find('\n') == part.npos;
    }
    oneLine = !forPeople || (oneLine && width < lineWidth);
    std::string text(1, IsList() ? '[' : '{');
    for (size_t i = 0; i < parts.size(); i++) {
        if (i) text += oneLine && forPeople ? ", " : ",";
        if (!oneLine) text += "\n  ";
        // A nested part's own line breaks get two more spaces at every level. Quoted escapes line
        // breaks within texts, so this changes only the layout.
        for (const char c : parts[i]) {
            text += c;
            if (c == '\n') text += "  ";
        }
    }
    if (!oneLine) text += '\n';
    return text + (IsList() ? ']' : '}');
}
