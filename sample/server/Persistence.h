#pragma once
#include "engine/Json.h"
#include "sample/files/SampleTables.h"

#include <array>
#include <bitset>
#include <memory>
#include <optional>
#include <random>
#include <span>
#include <typeindex>

struct Account;
struct GiftData;
struct GuildEmblem;
struct World;
class PersistentMemory;

/*
Everything that a world, an account or a hero stores with `Of<T>()` is saved between runs. This needs no extra code: the
fields are found at compile time and saved by name, so that a newer server can load an older one's world.

    struct Titles { int worn = 0; ... };                 // saved
    struct Rooms { using NotSaved = void; ... };         // not saved, and neither is any field of this type
    class Buffs { ... SAVED_FIELDS(active) private: ... }; // private members or a constructor: name all fields, in order
    template <> inline constexpr auto rowKey<QuestData> = &QuestData::quest_id; // saves a const QuestData* as this id
    struct OwnedPet { int id; bool HasRow() const; ... } // removed if the tables no longer have a row for its id
*/
#define SAVED_FIELDS(...)                            \
    static constexpr auto Parts(const auto& whole) { \
        auto& [__VA_ARGS__] = whole;                 \
        return ::Persistence::List(__VA_ARGS__);     \
    }
template <class Row> constexpr auto rowKey = nullptr;

namespace Persistence {

template <class T> constexpr bool isNotSaved = requires { typename T::NotSaved; };
template <class T> constexpr bool isNotSaved<std::weak_ptr<T>> = true;
template <> inline constexpr bool isNotSaved<std::mt19937> = true;

/// Thrown if a value was saved as another type. The field keeps its initial value.
struct Unlike {};
/// Thrown if a value refers to something that no longer exists. Its list item or enclosing struct is then removed.
struct Gone {
    std::string what;
};

template <class T> Json Write(const T& value);
template <class T> void Read(T& value, const Json& json, World& world);
Json Write(const PersistentMemory& memory);
void Read(PersistentMemory& memory, const Json& json, World& world);
Json Write(Account* const& account); // written as the account's id
void Read(Account*& account, const Json& json, World& world);
Json Write(World* const&);
void Read(World*& world, const Json& json, World& itself);

// A struct's fields

struct Part {
    const void* place;
    Json (*write)(const void* value);
    void (*read)(void* value, const Json& json, World& world); // null, like `write`, for a field that isn't saved
};
template <class T>
constexpr Part PartAt(const T& place) {
    if constexpr (isNotSaved<T>) return {&place, nullptr, nullptr};
    else
        return {&place, [](const void* value) { return Write(*static_cast<const T*>(value)); },
                [](void* value, const Json& json, World& world) { Read(*static_cast<T*>(value), json, world); }};
}
template <class... Parts>
constexpr std::array<Part, sizeof...(Parts)> List(const Parts&... parts) {
    return {PartAt(parts)...};
}

struct Anything {
    explicit Anything(size_t);
    template <class T> operator T() const;
};
template <class T, class Values> constexpr bool isMadeOf = false;
template <class T, size_t... values>
constexpr bool isMadeOf<T, std::index_sequence<values...>> = requires { T{Anything(values)...}; };
template <class T, size_t few = 0, size_t tooMany = 23>
consteval size_t CountFields() { // the most values that T{...} accepts
    constexpr size_t middle = (few + tooMany) / 2;
    if constexpr (middle == few) return few;
    else if constexpr (isMadeOf<T, std::make_index_sequence<middle>>) return CountFields<T, middle, tooMany>();
    else return CountFields<T, few, middle>();
}
template <class T> constexpr size_t fieldCount = CountFields<T>();
template <> inline constexpr size_t fieldCount<GiftData> = 13; // the client's own type, with constructors
template <> inline constexpr size_t fieldCount<GuildEmblem> = 6;

template <class T>
constexpr auto PartsOf(const T& whole) {
    if constexpr (requires { T::Parts(whole); }) return T::Parts(whole);
#define OF(count, ...)                           \
    else if constexpr (fieldCount<T> == count) { \
        auto& [__VA_ARGS__] = whole;             \
        return List(__VA_ARGS__);                \
    }
    OF(1, a) OF(2, a, b) OF(3, a, b, c) OF(4, a, b, c, d) OF(5, a, b, c, d, e) OF(6, a, b, c, d, e, f)
    OF(7, a, b, c, d, e, f, g) OF(8, a, b, c, d, e, f, g, h) OF(9, a, b, c, d, e, f, g, h, i)
    OF(10, a, b, c, d, e, f, g, h, i, j) OF(11, a, b, c, d, e, f, g, h, i, j, k)
    OF(12, a, b, c, d, e, f, g, h, i, j, k, l) OF(13, a, b, c, d, e, f, g, h, i, j, k, l, m)
    OF(14, a, b, c, d, e, f, g, h, i, j, k, l, m, n) OF(15, a, b, c, d, e, f, g, h, i, j, k, l, m, n, o)
    OF(16, a, b, c, d, e, f, g, h, i, j, k, l, m, n, o, p) OF(17, a, b, c, d, e, f, g, h, i, j, k, l, m, n, o, p, q)
    OF(18, a, b, c, d, e, f, g, h, i, j, k, l, m, n, o, p, q, r)
    OF(19, a, b, c, d, e, f, g, h, i, j, k, l, m, n, o, p, q, r, s)
    OF(20, a, b, c, d, e, f, g, h, i, j, k, l, m, n, o, p, q, r, s, t)
    OF(21, a, b, c, d, e, f, g, h, i, j, k, l, m, n, o, p, q, r, s, t, u)
    OF(22, a, b, c, d, e, f, g, h, i, j, k, l, m, n, o, p, q, r, s, t, u, v)
#undef OF
    else static_assert(!fieldCount<T> && std::is_empty_v<T>, "fields not found: write SAVED_FIELDS(...) there");
}

#pragma clang diagnostic push
#pragma clang diagnostic ignored "-Wundefined-var-template"
#pragma clang diagnostic ignored "-Wundefined-internal"
template <class T> struct Nowhere {
    T value;
};
template <class T> extern const Nowhere<T> nowhere; // used only for the names of its fields

/// Returns the last word of "... [field = &nowhere.value.worn]" or "... [T = (anonymous namespace)::Titles]".
consteval std::string_view LastWord(std::string_view text) {
    text.remove_suffix(text.size() - text.rfind(']'));
    return text.substr(text.find_last_of(".: ") + 1);
}
template <const void* field> consteval std::string_view NameOfField() { return LastWord(__PRETTY_FUNCTION__); }
template <class T> consteval std::string_view NameOfType() { return LastWord(__PRETTY_FUNCTION__); }

template <class T>
constexpr auto fieldNames = []<size_t... I>(std::index_sequence<I...>) {
    return std::array<std::string_view, sizeof...(I)>{NameOfField<PartsOf(nowhere<T>.value)[I].place>()...};
}(std::make_index_sequence<PartsOf(nowhere<T>.value).size()>());
#pragma clang diagnostic pop

using Names = std::span<const std::string_view>;
Json WriteParts(std::span<const Part> parts, Names names);
void ReadParts(std::span<const Part> parts, Names names, std::string_view type, const Json& json, World& world);

// Values of any kind. Overloads for single types are next to those types.

template <class T> constexpr bool isOptional = false;
template <class T> constexpr bool isOptional<std::optional<T>> = true;
template <class T> constexpr bool isPair = false;
template <class T, class U> constexpr bool isPair<std::pair<T, U>> = true;
template <class T> constexpr bool isBits = false;
template <size_t count> constexpr bool isBits<std::bitset<count>> = count <= 64;
template <class T> constexpr bool isList = requires(T it) { it.begin(), it.end(); };
template <class T> constexpr bool isRow = std::is_pointer_v<T> && std::is_const_v<std::remove_pointer_t<T>>;
template <class T> using RowOf = std::remove_const_t<std::remove_pointer_t<T>>;

template <class T> struct ItemOf {
    using type = typename T::value_type;
};
template <class T>
    requires requires { typename T::mapped_type; }
struct ItemOf<T> { // with a key that isn't const, so that it can be read
    using type = std::pair<typename T::key_type, typename T::mapped_type>;
};

template <class T>
Json Write(const T& value) {
    if constexpr (std::is_enum_v<T>) return static_cast<int64_t>(value);
    else if constexpr (std::is_arithmetic_v<T> || std::is_same_v<T, std::string>) return value;
    else if constexpr (isBits<T>) return value.to_ullong();
    else if constexpr (isRow<T>) return value ? Json(std::invoke(rowKey<RowOf<T>>, *value)) : Json();
    else if constexpr (isOptional<T>) return value ? Write(*value) : Json();
    else if constexpr (isPair<T>) return Json::List{Write(value.first), Write(value.second)};
    else if constexpr (isList<T>) {
        Json::List items;
        for (const auto& item : value) items.push_back(Write(item));
        return items;
    } else return WriteParts(PartsOf(value), fieldNames<T>);
}

void Expect(bool isSo); // throws Unlike if false
Gone GoneRow(std::string_view type, int64_t key);
/// Call inside a catch: logs which part of the saved world couldn't be restored.
void TellOfLoss(std::string_view type);

template <class T>
bool Manages(T& value, const Json& json, World& world) try {
    Read(value, json, world);
    return true;
} catch (...) {
    TellOfLoss(NameOfType<T>());
    return false;
}

template <class T>
void Read(T& value, const Json& json, World& world) {
    if constexpr (std::is_same_v<T, bool>) Expect(json.IsBool()), value = json.AsBool();
    else if constexpr (std::is_arithmetic_v<T> || std::is_enum_v<T>) {
        Expect(json.IsNumber());
        if constexpr (std::is_floating_point_v<T>) value = static_cast<T>(json.AsDouble());
        else value = static_cast<T>(json.AsLong());
    } else if constexpr (std::is_same_v<T, std::string>) Expect(json.IsText()), value = json.AsText();
    else if constexpr (isBits<T>) Expect(json.IsNumber()), value = static_cast<unsigned long long>(json.AsLong());
    else if constexpr (isRow<T>) {
        value = nullptr;
        if (json.IsNull()) return;
        Expect(json.IsNumber());
        value = SampleTable<rowKey<RowOf<T>>>().Find(json.AsLong());
        if (!value) throw GoneRow(NameOfType<RowOf<T>>(), json.AsLong());
    } else if constexpr (isOptional<T>) {
        value.reset();
        if (!json.IsNull()) Read(value.emplace(typename T::value_type()), json, world);
    } else if constexpr (isPair<T>) {
        Expect(json.Count() == 2);
        Read(value.first, json[0], world);
        Read(value.second, json[1], world);
    } else if constexpr (isList<T>) {
        Expect(json.IsList());
        if constexpr (requires { value.clear(); }) value.clear();
        for (size_t i = 0; i < json.Count(); i++) {
            auto item = typename ItemOf<T>::type();
            const bool isThere = Manages(item, json[i], world);
            if constexpr (requires { value.clear(); }) {
                if (isThere) value.insert(value.end(), std::move(item));
            } else if (isThere && i < value.size()) value[i] = std::move(item);
        }
    } else {
        Expect(json.IsMap());
        ReadParts(PartsOf(value), fieldNames<T>, NameOfType<T>(), json, world);
        if constexpr (requires { value.HasRow(); })
            if (!value.HasRow()) throw GoneRow(NameOfType<T>(), value.id);
    }
}

// The types that a PersistentMemory can hold. Each is registered before main() starts.

struct Kind {
    std::type_index type;
    std::string_view name;
    Json (*write)(const void* value);
    std::shared_ptr<void> (*read)(const Json& json, World& world); // null on failure
};
bool Note(const Kind& kind); // throws if the name is taken

template <class T>
inline const bool isNoted =
    Note({typeid(T), NameOfType<T>(), [](const void* value) { return Write(*static_cast<const T*>(value)); },
          [](const Json& json, World& world) -> std::shared_ptr<void> {
              const auto value = std::make_shared<T>();
              return Manages(*value, json, world) ? value : nullptr;
          }});

} // namespace Persistence
