#include "ground/data/texts/CommonUtilWords.h"

#include "engine/Text.h"
#include "ground/core/config/CustomConfig.h"
#include "ground/core/config/OrvaneUISettings.h"
#include "ground/core/edition/Project.h"
#include "ground/data/tables/constants/InputRules.h"
#include "ground/data/texts/CustomUtilsText.h"
#include "ground/data/texts/ProhibitedWordDataManager.h"

namespace CommonUtil {
namespace {

struct Uses {
    bool name, chat;
    explicit Uses(std::initializer_list<ProhibitWordType> uses)
        : name(std::ranges::count(uses, ProhibitWordType::Name)),
          chat(uses.size() == 0 || std::ranges::count(uses, ProhibitWordType::Chat)) {}
};

const Records<ProhibitedWord>& Words() {
    static const Records<ProhibitedWord> none;
    const auto manager = OrvaneDataManager::pohibitedWordDataManager;
    return manager ? manager->GetProhibitedWords() : none;
}

bool ReadsOn(std::u16string_view neighbours) { // does the word continue, ignoring special characters?
    const size_t next = neighbours.find_first_not_of(Constants::SpecialCharacter);
    return next != std::u16string_view::npos && neighbours[next] != ' ';
}

} // namespace

StringComparison GetPreventWordComparison() {
    const auto settings = CustomConfig::OrvaneUISettings();
    return settings ? settings->prohibitedWordSetting.Comparison() : StringComparison::Ordinal;
}

bool CheckPartOfWord(std::u16string_view text, std::u16string_view word, int start, StringComparison comparison) {
    const int found = Text::Find(text, word, start, comparison);
    if (found < 0) return false;
    const std::u16string before(text.rend() - found, text.rend());
    return ReadsOn(before) || ReadsOn(text.substr(static_cast<size_t>(found) + word.size()));
}

bool Holds(std::u16string_view text, const ProhibitedWord& word, std::initializer_list<ProhibitWordType> uses,
           StringComparison comparison) {
    const Uses asked(uses);
    const bool forName = asked.name && word.CheckName;
    if (!forName && !(asked.chat && word.CheckChat)) return false;
    const std::u16string sought = Text::Units(word.Text);
    const bool partial = forName ? word.NamePartial : word.ChatPartial;
    for (int at = 0; (at = Text::Find(text, sought, at, comparison)) >= 0; at++)
        if (partial || !CheckPartOfWord(text, sought, at, comparison)) return true;
    return false;
}

bool ProhibitedWordExist(std::string_view text, std::initializer_list<ProhibitWordType> uses) {
    const StringComparison comparison = GetPreventWordComparison();
    const std::u16string units = Text::Units(text);
    return std::ranges::any_of(Words(),
                               [&](const ProhibitedWord& word) { return Holds(units, word, uses, comparison); });
}

std::u16string& ReplaceProhibitedWord(std::u16string_view source, std::u16string& builder, std::u16string_view word,
                                      bool partial, StringComparison comparison) {
    const int length = static_cast<int>(word.size());
    for (int at = 0; (at = Text::Find(source, word, at, comparison)) >= 0; at += length)
        if (partial || !CheckPartOfWord(builder, word, at, comparison))
            builder.replace(static_cast<size_t>(at), word.size(), word.size(), u'*');
    return builder;
}

std::string PurificationOfLanguage(std::string_view text, std::initializer_list<ProhibitWordType> uses) {
    const StringComparison comparison = GetPreventWordComparison();
    const Uses asked(uses);
    const std::u16string source = Text::Units(text);
    std::u16string builder = source;
    for (const ProhibitedWord& word : Words()) {
        const std::u16string sought = Text::Units(word.Text);
        if (asked.name && word.CheckName) ReplaceProhibitedWord(source, builder, sought, word.NamePartial, comparison);
        if (asked.chat && word.CheckChat) ReplaceProhibitedWord(source, builder, sought, word.ChatPartial, comparison);
    }
    std::erase(builder, u',');
    return Text::FromUnits(builder);
}

bool IsUsableName(const std::string& name) {
    return CustomUtils::IsValidCJKText(name) && !IsSpecialCharacter(name) &&
           !ProhibitedWordExist(name, {ProhibitWordType::Name});
}

bool IsSpecialCharacter(std::string_view text) {
    if (Project::ContainProjectType(ProjectType::Castor_Global, ProjectType::Halden_Japan))
        return !HasOnlyLetterAndDecimal(text);
    static constexpr std::pair<char16_t, char16_t> allowed[] = {
        {'a', 'z'}, {'A', 'Z'}, {'0', '9'},
        {0xAC00, 0xD7A3},                   // Hangul syllables
        {0x0E00, 0x0E7F},                   // Thai
        {0x4E00, 0x9FEF}, {0x3400, 0x4DB5}, // CJK ideographs
        {0x3040, 0x30FF}, {0x31F0, 0x31FF}, // Hiragana, Katakana
        {0x3190, 0x319F},                   // Kanbun
    };
    return std::ranges::any_of(Text::Units(text), [](char16_t unit) {
        return std::ranges::none_of(allowed, [&](auto range) { return unit >= range.first && unit <= range.second; });
    });
}

bool HasOnlyLetterAndDecimal(std::string_view text) {
    return !text.empty() && std::ranges::all_of(Text::Codes(text), [](char32_t c) {
        return Text::IsLetterOrDigit(c) || (c >= 0x0E00 && c <= 0x0E7F) || Text::IsWhiteSpace(c);
    });
}

} // namespace CommonUtil
