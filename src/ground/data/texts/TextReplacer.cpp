#include "ground/data/texts/TextReplacer.h"

#include "engine/Text.h"
#include "ground/data/texts/FilledText.h"

TextReplacer& TextReplacer::SetText(std::string newText) {
    text = std::move(newText);
    return *this;
}

TextReplacer& TextReplacer::AddValue(std::string_view key, std::string_view value) {
    for (auto& [place, old] : replacingValues)
        if (place == key) {
            old = value;
            return *this;
        }
    replacingValues.emplace_back(key, value);
    return *this;
}

TextReplacer& TextReplacer::AddValue(std::string_view key, int64_t value) {
    return AddValue(key, PlacedValue(key, value).value);
}

std::string TextReplacer::Replace() {
    for (const auto& [place, value] : std::exchange(replacingValues, {})) text = Text::Replace(text, place, value);
    return text;
}
