#pragma once
#include "ground/data/texts/ReplacingValueType.h"
#include "ground/data/texts/cText.h"

#include <utility>
#include <vector>

/// Fills the named places of a text:
///     GetReplacer(ClientText::H_TEXT_001).AddValue(ReplacingValueType::PERCENT, "5").Replace()
class TextReplacer {
public:
    TextReplacer& SetText(ClientText text) { return SetText(ClientTextExtensions::GetText(text)); }
    TextReplacer& SetText(std::string text);

    /// The last value given for a place counts.
    TextReplacer& AddValue(std::string_view key, std::string_view value);
    TextReplacer& AddValue(std::string_view key, int64_t value); // with commas, as everywhere

    /// The filled text; the values are gone then. Places without a value stay as they are.
    std::string Replace();

private:
    std::vector<std::pair<std::string, std::string>> replacingValues;
    std::string text;
};

namespace TextLocalizerExtensions {

/// One of its own for each caller, so that a value may be a filled text itself.
template <class Text>
TextReplacer GetReplacer(Text&& text) {
    TextReplacer replacer;
    replacer.SetText(std::forward<Text>(text));
    return replacer;
}

} // namespace TextLocalizerExtensions
