#pragma once
#include "ground/data/texts/ReplacingValueType.h"
#include "ground/data/texts/cText.h"

#include <utility>
#include <vector>

/// Fills the placeholders of a text:
///     GetReplacer(ClientText::H_TEXT_001).AddValue(ReplacingValueType::PERCENT, "5").Replace()
class TextReplacer {
public:
    TextReplacer& SetText(ClientText text) { return SetText(ClientTextExtensions::GetText(text)); }
    TextReplacer& SetText(std::string text);

    /// If a placeholder gets several values, the last one is used.
    TextReplacer& AddValue(std::string_view key, std::string_view value);
    TextReplacer& AddValue(std::string_view key, int64_t value); // with thousands separators

    /// Returns the filled text and clears the values. Placeholders without a value stay in the text.
    std::string Replace();

private:
    std::vector<std::pair<std::string, std::string>> replacingValues;
    std::string text;
};

namespace TextLocalizerExtensions {

/// Each caller gets a new replacer, so a value may itself be a filled text.
template <class Text>
TextReplacer GetReplacer(Text&& text) {
    TextReplacer replacer;
    replacer.SetText(std::forward<Text>(text));
    return replacer;
}

} // namespace TextLocalizerExtensions
