#pragma once
#include <concepts>
#include <cstdint>
#include <string>
#include <string_view>
#include <utility>
#include <variant>
#include <vector>

/// A JSON value: nothing, a bool, a number, a text, a list, or a map that keeps the order of its members. Reading asks
/// for nothing in advance: what is absent or of another kind gives the fallback, or an empty value to ask further.
///     const int port = Json::Parse(text)["server"]["port"].AsInt(9933);
class Json {
public:
    struct Member;
    using List = std::vector<Json>;
    using Map = std::vector<Member>;

    Json();
    template <std::integral T> Json(T number);
    Json(double value);
    Json(float value); // as its shortest text reads
    Json(std::string value);
    Json(std::string_view value);
    Json(const char* value);
    Json(List items);
    Json(Map members);

    /// Of a whole text; comments are passed over. Anything else than JSON throws a FormatError that says where.
    static Json Parse(std::string_view text);
    /// On one line, or laid out for people: what fits a line stays on it.
    std::string Dump(bool forPeople = false) const;

    bool IsNull() const { return value.index() == 0; }
    bool IsBool() const { return value.index() == 1; }
    bool IsNumber() const { return value.index() == 2 || value.index() == 3; }
    bool IsText() const { return value.index() == 4; }
    bool IsList() const { return value.index() == 5; }
    bool IsMap() const { return value.index() == 6; }

    bool AsBool(bool fallback = false) const;
    int AsInt(int fallback = 0) const; // fractions are cut, what doesn't fit is the nearest int
    int64_t AsLong(int64_t fallback = 0) const;
    double AsDouble(double fallback = 0) const;
    float AsFloat(float fallback = 0) const { return static_cast<float>(AsDouble(fallback)); }
    const std::string& AsText() const&; // empty if it is none
    std::string AsText(std::string fallback) const;

    size_t Count() const; // of items or members
    const Json& operator[](size_t index) const&;
    const Json& operator[](int index) const& { return (*this)[static_cast<size_t>(index)]; }
    const Json& operator[](std::string_view key) const&; // the first of that name
    const Json& operator[](const char* key) const& { return (*this)[std::string_view(key)]; }
    bool Has(std::string_view key) const;
    /// For loops: empty for every other kind.
    const List& Items() const&;
    const Map& Members() const&;

    // Of a value that ends with the statement, these give copies.
    std::string AsText() && { return std::as_const(*this).AsText(); }
    Json operator[](const auto& place) && { return std::as_const(*this)[place]; }
    List Items() && { return std::as_const(*this).Items(); }
    Map Members() &&;

    /// Replaces or appends a member; a value that is no map becomes one.
    Json& Set(std::string_view key, Json member);
    /// Appends an item; a value that is no list becomes one.
    Json& Add(Json item);

    /// 1 and 1.0 are equal; the order of members counts.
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

// These need a complete Member.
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
