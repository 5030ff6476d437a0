#pragma once
#include <cstdint>
#include <initializer_list>
#include <string>
#include <string_view>

enum class StringComparison : int; // engine/Text.h
struct ProhibitedWord;

/// What a text is tested for.
enum class ProhibitWordType : int { Chat = 0, Name = 1 };

/// Prohibited words, and what players may type as names.
namespace CommonUtil {

/// How words are found: as the edition's settings say, else letter by letter.
StringComparison GetPreventWordComparison();

/// Whether a text holds any word that is prohibited for one of the uses. No uses: chat.
bool ProhibitedWordExist(std::string_view text, std::initializer_list<ProhibitWordType> uses = {});

/// Whether a text (in UTF-16) holds this one, for any of the uses.
bool Holds(std::u16string_view text, const ProhibitedWord& word, std::initializer_list<ProhibitWordType> uses,
           StringComparison comparison);

/// The text with every prohibited word as asterisks, and without commas.
std::string PurificationOfLanguage(std::string_view text, std::initializer_list<ProhibitWordType> uses = {});

/// Overwrites a word with asterisks wherever `source` has it; `builder` began as a copy of `source`.
std::u16string& ReplaceProhibitedWord(std::u16string_view source, std::u16string& builder, std::u16string_view word,
                                      bool partial, StringComparison comparison);

/// Whether the first occurrence of a word from `start` on is part of a longer one. Special characters between them
/// don't part two words, a blank does.
bool CheckPartOfWord(std::u16string_view text, std::u16string_view word, int start, StringComparison comparison);

/// Whether characters and guilds may be called so; how long a name may be is asked elsewhere.
bool IsUsableName(const std::string& name);
/// Whether a name holds a character that this edition doesn't allow in names.
bool IsSpecialCharacter(std::string_view text);
bool HasOnlyLetterAndDecimal(std::string_view text); // and Thai characters and white space; at least one

} // namespace CommonUtil
