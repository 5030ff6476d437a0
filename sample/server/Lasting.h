#pragma once
#include "engine/Json.h"
#include "engine/net/GSObject.h"
#include "ground/data/tables/items/GiftData.h"
#include "sample/files/SampleTables.h"

#include <bitset>
#include <boost/pfr/core.hpp>
#include <random>
#include <typeindex>

/*
What a world, an account or a hero remembers lasts from one run to the next. Nobody writes or reads it: the fields of a
feature's struct are found at compile time, by their names, so a newer build reads what an older one knew.

    struct Titles { int worn = 0; ... };                      // lasts
    struct Rooms { using OfThisRun = void; ... };             // begins anew with each run
    class Buffs { ... LASTS(active) ... };                    // has private members, a constructor or a base
    template <> inline constexpr auto rowKey<QuestData> = &QuestData::quest_id; // so a const QuestData* can be kept
*/
struct Account;
struct World;
class LastingMemory;

template <class T> constexpr bool isOfThisRun = requires { typename T::OfThisRun; };
template <> inline constexpr bool isOfThisRun<std::mt19937> = true;
template <class Row> constexpr auto rowKey = nullptr;

#define LASTS(...)                                     \
    auto Parts() { return std::tie(__VA_ARGS__); }     \
    static constexpr std::string_view PartNames = #__VA_ARGS__;
/// The same for a class of the client's, whose members are public: all of them, in their order.
#define LASTS_OF(Type, ...)                                                             \
    inline auto PartsOf(Type& whole) {                                                  \
        auto& [__VA_ARGS__] = whole;                                                    \
        return std::tie(__VA_ARGS__);                                                   \
    }                                                                                   \
    constexpr std::string_view PartNamesOf(const Type*) { return #__VA_ARGS__; }

LASTS_OF(GiftData, seq, uid, whois_id, contents_id, gift_type, gift, gift_option, item_count, insert_dt, lid, contents,
         senderName, isMailReceived)

/// Whom the pointers in a saved world mean.
struct Reading {
    World* world;
    std::map<int64_t, Account*> accounts;                // by where each stood in the run that wrote it
    std::vector<std::pair<Account**, int64_t>> pointers; // set once all accounts are read
};

// A struct's fields and their names.

template <class T> struct Nowhere { T value; };
#pragma clang diagnostic push
#pragma clang diagnostic ignored "-Wundefined-var-template"
#pragma clang diagnostic ignored "-Wundefined-internal"
template <class T> extern const Nowhere<T> nowhere;
template <auto field>
consteval std::string_view NameOfField() { // "... [field = &nowhere<Titles>.value.worn]"
    const std::string_view text = __PRETTY_FUNCTION__;
    const size_t begin = text.rfind('.') + 1;
    return text.substr(begin, text.rfind(']') - begin);
}
template <class T>
void EachField(T& whole, const auto& visit) {
    const auto named = [&](std::string_view names, auto parts) {
        const auto next = [&] {
            const size_t end = std::min(names.find(','), names.size());
            const std::string_view name = names.substr(0, end);
            names.remove_prefix(std::min(names.find_first_not_of(", ", end), names.size()));
            return name;
        };
        std::apply([&](auto&... part) { (visit(next(), part), ...); }, parts);
    };
    if constexpr (requires { whole.Parts(); }) named(T::PartNames, whole.Parts());
    else if constexpr (requires { PartsOf(whole); }) named(PartNamesOf(&whole), PartsOf(whole));
    else
        [&]<size_t... I>(std::index_sequence<I...>) {
            (visit(NameOfField<&boost::pfr::get<I>(nowhere<T>.value)>(), boost::pfr::get<I>(whole)), ...);
        }(std::make_index_sequence<boost::pfr::tuple_size_v<T>>());
}
#pragma clang diagnostic pop

// Writing and reading.

Json WriteRecord(const Record& record);
Record ReadRecord(const Json& json);

template <class T> constexpr bool isWeak = false;
template <class T> constexpr bool isWeak<std::weak_ptr<T>> = true;
template <class T> constexpr bool isBits = false;
template <size_t N> constexpr bool isBits<std::bitset<N>> = true;
template <class T> constexpr bool isOptional = false;
template <class T> constexpr bool isOptional<std::optional<T>> = true;
template <class T> constexpr bool isPair = false;
template <class T, class U> constexpr bool isPair<std::pair<T, U>> = true;
template <class T> constexpr bool isRange = requires(T it) { it.begin(); it.end(); };
template <class T> using RowType = std::remove_cv_t<std::remove_pointer_t<T>>;

template <class T>
Json Write(const T& value) {
    if constexpr (std::is_enum_v<T>) return static_cast<int64_t>(value);
    else if constexpr (std::is_arithmetic_v<T> || std::is_same_v<T, std::string>) return value;
    else if constexpr (isBits<T>) return value.to_ullong();
    else if constexpr (isWeak<T> || std::is_same_v<T, World*>) return {};
    else if constexpr (std::is_same_v<T, Account*>) return reinterpret_cast<int64_t>(value);
    else if constexpr (std::is_same_v<T, Record>) return WriteRecord(value);
    else if constexpr (std::is_pointer_v<T>) {
        static_assert(!std::is_null_pointer_v<decltype(rowKey<RowType<T>>)>, "needs a rowKey, or `using OfThisRun`");
        return value ? Json(std::invoke(rowKey<RowType<T>>, *value)) : Json();
    } else if constexpr (isOptional<T>) return value ? Write(*value) : Json();
    else if constexpr (isPair<T>) return Json::List{Write(value.first), Write(value.second)};
    else if constexpr (isRange<T>) {
        Json::List items;
        for (const auto& item : value) items.push_back(Write(item));
        return items;
    } else {
        Json::Map members;
        EachField(const_cast<T&>(value), [&](std::string_view name, const auto& field) {
            members.push_back({std::string(name), Write(field)});
        });
        if constexpr (std::is_same_v<T, Account>) members.push_back({"@", reinterpret_cast<int64_t>(&value)});
        if constexpr (std::is_base_of_v<LastingMemory, T>) members.push_back({"+", value.WriteAll()});
        return members;
    }
}

/// In place: others may be told where it stands.
template <class T>
void Read(T& value, const Json& json, Reading& reading) {
    if constexpr (std::is_same_v<T, bool>) value = json.AsBool();
    else if constexpr (std::is_floating_point_v<T>) value = static_cast<T>(json.AsDouble());
    else if constexpr (std::is_arithmetic_v<T> || std::is_enum_v<T>) value = static_cast<T>(json.AsLong());
    else if constexpr (std::is_same_v<T, std::string>) value = json.AsText();
    else if constexpr (isBits<T>) value = T(static_cast<unsigned long long>(json.AsLong()));
    else if constexpr (isWeak<T>) return;
    else if constexpr (std::is_same_v<T, World*>) value = reading.world;
    else if constexpr (std::is_same_v<T, Account*>) reading.pointers.emplace_back(&value, json.AsLong());
    else if constexpr (std::is_same_v<T, Record>) value = ReadRecord(json);
    else if constexpr (std::is_pointer_v<T>)
        value = json.IsNull() ? nullptr : SampleTable<rowKey<RowType<T>>>().Find(json.AsLong());
    else if constexpr (isOptional<T>) {
        value.reset();
        if (!json.IsNull()) Read(value.emplace(typename T::value_type{}), json, reading);
    } else if constexpr (isPair<T>) {
        Read(value.first, json[0], reading);
        Read(value.second, json[1], reading);
    } else if constexpr (requires { typename T::key_type; }) {
        value.clear();
        for (const Json& item : json.Items()) {
            typename T::key_type key{};
            if constexpr (requires { typename T::mapped_type; }) {
                Read(key, item[0], reading);
                Read(value[std::move(key)], item[1], reading);
            } else {
                Read(key, item, reading);
                value.insert(std::move(key));
            }
        }
    } else if constexpr (isRange<T>) {
        if constexpr (requires { value.resize(1); }) {
            value.clear();
            value.resize(json.Count());
        }
        for (size_t i = 0; auto& item : value) {
            if (i == json.Count()) break;
            Read(item, json[i++], reading);
        }
    } else {
        EachField(value, [&](std::string_view name, auto& field) {
            if (json.Has(name)) Read(field, json[name], reading);
        });
        if constexpr (std::is_same_v<T, Account>) reading.accounts[json["@"].AsLong()] = &value;
        if constexpr (std::is_base_of_v<LastingMemory, T>) value.ReadAll(json["+"], reading);
    }
}

/// What a LastingMemory may hold; each type notes itself before the program begins.
struct LastingKind {
    std::type_index type;
    Json (*write)(const void* value);
    std::shared_ptr<void> (*read)(const Json& json, Reading& reading);
    std::string name = {}; // in the saved world

    static bool Note(LastingKind kind); // throws if two have one name
};
template <class T>
inline const bool isNoted =
    LastingKind::Note({typeid(T), [](const void* value) { return Write(*static_cast<const T*>(value)); },
                       [](const Json& json, Reading& reading) -> std::shared_ptr<void> {
                           const auto value = std::make_shared<T>();
                           Read(*value, json, reading);
                           return value;
                       }});
