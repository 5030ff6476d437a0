#pragma once
#include "engine/Errors.h"
#include "engine/Format.h"

#include <span>
#include <string_view>
#include <unordered_map>
#include <vector>

/*
A smart enumeration: a fixed set of named rows that contain data and can be looked up by key. The rows are defined in a
single table, one per line. Code refers to a row as a `const GameScene*`, which can be null.

    #define GAME_SCENES(ROW)                            \
        ROW(Login, 0, "login", "Scenes/LoginScene", false) \
        ROW(Field, 4, "field", "Scenes/GameWorldScene", true)

    struct GameScene : EnumBaseType<GameScene> {
        std::string_view ResName;
        bool ShowPet;
        ENUM_ROWS(GameScene, GAME_SCENES)
    };

    DEFINE_ENUM(GameScene, GAME_SCENES) // in the .cpp

The table is built on first use and never changes. Keep data that changes during a run elsewhere, in PerRun variables.
The look-up functions of the base classes are protected. A derived type defines public ones as needed.
*/

/// The name of a row; converts to a pointer to that row.
template <class T>
struct EnumRow {
    int place;
    operator const T*() const { return &T::Rows()[static_cast<size_t>(place)]; }
    const T* operator->() const { return *this; }
    const T& operator*() const { return *operator->(); }
};

#define ENUM_ROWS(Type, TABLE)                    \
    enum RowPlace : int { TABLE(ENUM_ROW_PLACE) }; \
    using RowName = EnumRow<Type>;                \
    TABLE(ENUM_ROW_NAME)                          \
    static std::span<const Type> Rows();
#define ENUM_ROW_PLACE(name, ...) name##Place,
#define ENUM_ROW_NAME(name, ...) static constexpr RowName name{name##Place};

#define DEFINE_ENUM(Type, TABLE) DEFINE_ENUM_WITH(Type, TABLE, ENUM_ROW_DATA)
/// For tables with shortened rows: the macro ROW turns a line of the table into the row's initialiser.
#define DEFINE_ENUM_WITH(Type, TABLE, ROW)       \
    std::span<const Type> Type::Rows() {         \
        static const Type rows[] = {TABLE(ROW)}; \
        return rows;                             \
    }
#define ENUM_ROW_DATA(name, ...) {__VA_ARGS__},

/// Logs a look-up with a key that no row has.
void ReportMissingEnumKey(const std::string& key, const std::type_info& type);

template <class K>
std::string EnumKeyText(const K& key) {
    if constexpr (std::is_pointer_v<K>) return key ? key->ToString() : "";
    else return TextOf(key);
}

/// Looks rows up in a list. If several rows have the same key, the first one is found.
template <class T, class TKey = int, class TValue = std::string_view>
struct EnumBaseType {
    TKey Key;
    TValue Value;

    std::string ToString() const { return EnumKeyText(Key) + ":" + EnumKeyText(Value); }

protected:
    static const T* GetBaseByKey(const TKey& key) {
        for (const T& row : T::Rows())
            if (row.Key == key) return &row;
        ReportMissingEnumKey(EnumKeyText(key), typeid(T));
        return nullptr;
    }
    static bool ContainsKey(const TKey& key) {
        for (const T& row : T::Rows())
            if (row.Key == key) return true;
        return false;
    }
    static std::span<const T> GetBaseValues() { return T::Rows(); }
};

/// Maps keys to rows of any type. A key is a text, or any other value converted to a number.
template <class Key>
class EnumIndex {
public:
    bool Add(Key key, const void* row); // false if it replaced a row with the same key
    const void* Find(Key key) const;    // null if there is none

private:
    std::unordered_map<Key, const void*> rows;
};

/// Looks rows up by hash. If two rows have the same key, every look-up throws KeyError, or, if the key and value types
/// aren't given explicitly, the last of these rows is found.
template <class T, class TKey = void, class TValue = void>
struct EnumBaseTypeDic;

template <class T, class TKey, class TValue, bool Unique>
struct EnumByHash {
    TKey Key;
    TValue Value;

    std::string ToString() const { return EnumKeyText(Key) + ":" + EnumKeyText(Value); }

protected:
    static const T* GetBaseByKey(const TKey& key) {
        if (const T* row = Find(key)) return row;
        ReportMissingEnumKey(EnumKeyText(key), typeid(T));
        return nullptr;
    }
    static bool ContainsKey(const TKey& key) { return Find(key); }

private:
    using Code = std::conditional_t<std::is_same_v<TKey, std::string_view>, std::string_view, uint64_t>;
    static const T* Find(const TKey& key) {
        static const EnumIndex<Code> index = [] {
            EnumIndex<Code> rows;
            for (const T& row : T::Rows())
                if (!rows.Add(Code(row.Key), &row) && Unique)
                    throw KeyError(TypeName(typeid(T)) + " has two rows with the key " + EnumKeyText(row.Key));
            return rows;
        }();
        return static_cast<const T*>(index.Find(Code(key)));
    }
};

template <class T>
struct EnumBaseTypeDic<T, void, void> : EnumByHash<T, int, std::string_view, false> {};
template <class T, class TKey, class TValue>
struct EnumBaseTypeDic : EnumByHash<T, TKey, TValue, true> {};
