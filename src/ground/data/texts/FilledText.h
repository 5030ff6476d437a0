#pragma once
#include "ground/data/texts/ReplacingValueType.h"

#include <concepts>
#include <initializer_list>
#include <string>
#include <string_view>

/// What stands in a text's named place.
struct PlacedValue {
    std::string_view place;
    std::string value;

    PlacedValue(std::string_view place, std::string value) : place(place), value(std::move(value)) {}
    PlacedValue(std::string_view place, std::integral auto number) : place(place), value(std::to_string(number)) {}
};

/// The game's text of this id with its places filled:
///     FilledText(TimesText, {{ReplacingValueType::COUNT, done}, {ReplacingValueType::MAX_COUNT, most}})
/// Where the places depend on the case, `TextReplacer` takes them one by one.
std::string FilledText(int textId, std::initializer_list<PlacedValue> values);
