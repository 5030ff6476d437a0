#pragma once
#include "engine/Errors.h"
#include "ground/core/NamedEnum.h"

#include <utility>

/// Converts values from tables to plain enums. Enums that are read by name or listed must be a NAMED_ENUM.
namespace Enums {

/// Accepts "WARRIOR", "15" or "WARRIOR, KNIGHT", case-sensitive. Throws ArgumentError for any other text.
template <class T>
T ToEnum(std::string_view text) {
    const int64_t value = MembersOf(T{}).ValueOf(text);
    if (!std::in_range<std::underlying_type_t<T>>(value))
        throw ArgumentError(std::string(text) + " is no " + TypeName(typeid(T)), "text");
    return static_cast<T>(value);
}

/// Doesn't check whether an enumerator has that number.
template <class T>
constexpr T ToEnum(int number) {
    return static_cast<T>(number);
}

/// All enumerators, ascending by value.
template <class T>
std::vector<T> ToEnumList() {
    std::vector<T> values;
    for (const EnumMembers::Member& member : MembersOf(T{}).All()) values.push_back(static_cast<T>(member.value));
    return values;
}

} // namespace Enums
