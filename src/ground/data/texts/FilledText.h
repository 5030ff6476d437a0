#pragma once
#include "ground/data/texts/ReplacingValueType.h"

#include <concepts>
#include <cstdint>
#include <initializer_list>
#include <string>
#include <string_view>

/// The value for a named placeholder of a text.
struct PlacedValue {
    std::string_view place;
    std::string value;

    PlacedValue(std::string_view place, std::string value) : place(place), value(std::move(value)) {}
    PlacedValue(std::string_view place, std::integral auto number)
        : PlacedValue(place, NumberText(place, static_cast<int64_t>(number))) {}

private:
    /// Adds thousands separators, except to a year.
    static std::string NumberText(std::string_view place, int64_t number);
};

/// Returns the game's text with this id and fills its placeholders:
///     FilledText(TimesText, {{ReplacingValueType::COUNT, done}, {ReplacingValueType::MAX_COUNT, most}})
/// If the placeholders depend on conditions, use `TextReplacer` to add them one by one.
std::string FilledText(int textId, std::initializer_list<PlacedValue> values);
