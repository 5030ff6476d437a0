#pragma once
#include <concepts>
#include <cstdint>
#include <string>
#include <string_view>
#include <utility>
#include <variant>
#include <vector>

/// A JSON value: null, a bool, a number, a text, a list, or a map that keeps the order of its members. You can read
/// without checking first: if a value is missing or has another type, you get the fallback, or an empty value.
///     const int port = Json::Parse(text)["server"]["port"].AsInt(9933);
class Json {
public:
    struct Member;
    using List = std::vector<Json>;
    using Map = std::vector<Member>;

    Json();
    template <std::integral T> Json(T number);
    Json(double value);
    Json(float value); // keeps the usual digits: 1.1f becomes 1.1, not 1.10000002
    Json(std::string value);
    Json(std::string_view value);
    Json(const char* value);
    Json(List items);
    Json(Map members);

    /// Parses a whole text and ignores comments. Invalid JSON throws a FormatError that says where the fault is.
    static Json Parse(std::string_view text);
    /// Writes everything on one line, or formats it for people: then whatever fits on a line stays on one.
    std::string Dump(bool forPeople = false) const;

    bool IsNull() const { return value.index() == 0; }
    bool IsBool() const { return value.index() == 1; }
    bool IsNumber() const { return value.index() == 2 || value.index() == 3; }
    bool IsText() const { return value.index() == 4; }
    bool IsList() const { return value.index() == 5; }
    bool IsMap() const { return value.index() == 6; }

    bool AsBool(bool fallback = false) const;
    int AsInt(int fallback = 0) const; // drops the fraction and limits the value to the range of an int
    int64_t AsLong(int64_t fallback = 0) const;
    double AsDouble(double fallback = 0) const;
    float AsFloat(float fallback = 0) const { return static_cast<float>(AsDouble(fallback)); }
    const std::string& AsText() const&; // empty if it isn't a text
    std::string AsText(std::string fallback) const;

    size_t Count() const; // number of items or members
    const Json& operator[](size_t index) const&;
    const Json& operator[](int index) const& { return (*this)[static_cast<size_t>(index)]; }
    const Json& operator[](std::string_view key) const&; // the first member with this key
    const Json& operator[](const char* key) const& { return (*this)[std::string_view(key)]; }
    bool Has(std::string_view key) const;
    /// For loops: Items() is empty if the value isn't a list, Members() if it isn't a map.
    const List& Items() const&;
    const Map& Members() const&;

    // Called on a temporary value, these return copies.
    std::string AsText() && { return std::as_const(*this).AsText(); }
    Json operator[](const auto& place) && { return std::as_const(*this)[place]; }
    List Items() && { return std::as_const(*this).Items(); }
    Map Members() &&;

    /// Replaces or appends a member. A value that isn't a map becomes one.
    Json& Set(std::string_view key, Json member);
    /// Appends an item. A value that isn't a list becomes one.
    Json& Add(Json item);

    /// 1 and 1.0 are equal; the order of members matters.
    bool operator==(const Json& other) const;

    Json(const Json&);
    Json(Json&&) noexcept;
    Json& operator=(const Json&);
    Json& operator=(Json&&) noexcept;
    ~Json();

private:
    friend struct JsonBuilder;
    std::variant<std::monostate, bool, int64_t, double, std::string, List, Map> value;
};

struct Json::Member {
    std::string key;
    Json value;
};

// These functions are defined here because they need a complete Member.
inline Json::Json() = default;
template <std::integral T> Json::Json(T number) {
    if constexpr (std::same_as<T, bool>) value = number;
    else value = static_cast<int64_t>(number);
}
inline Json::Json(double value) : value(value) {}
inline Json::Json(std::string value) : value(std::move(value)) {}
inline Json::Json(std::string_view value) : value(std::string(value)) {}
inline Json::Json(const char* value) : value(std::string(value)) {}
inline Json::Map Json::Members() && { return std::as_const(*this).Members(); }
