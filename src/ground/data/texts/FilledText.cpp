#include "ground/data/texts/FilledText.h"

#include "engine/Format.h"
#include "ground/data/texts/TextReplacer.h"

std::string PlacedValue::NumberText(std::string_view place, int64_t number) {
    return place.ends_with("year}") ? std::to_string(number) : FormatNumber(number, "n0");
}

std::string FilledText(int textId, std::initializer_list<PlacedValue> values) {
    TextReplacer text;
    text.SetText(cText::GetText(textId));
    for (const auto& [place, value] : values) text.AddValue(place, value);
    return text.Replace();
}
