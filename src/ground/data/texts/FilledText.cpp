#include "ground/data/texts/FilledText.h"

#include "ground/data/texts/TextReplacer.h"

std::string FilledText(int textId, std::initializer_list<PlacedValue> values) {
    TextReplacer text;
    text.SetText(cText::GetText(textId));
    for (const auto& [place, value] : values) text.AddValue(place, value);
    return text.Replace();
}
