#pragma once
#include <cstdint>
#include <initializer_list>
#include <string>
#include <string_view>

enum class StringComparison : int; // engine/Text.h
struct ProhibitedWord;

/// Where a text will be used.
enum class ProhibitWordType : int { Chat = 0, Name = 1 };

/// Checks for prohibited words and for names.
namespace CommonUtil {

/// How to compare words: as set for the edition, otherwise exactly.
StringComparison GetPreventWordComparison();

/// Whether a text contains a word that is prohibited for one of the uses. Without any, checks for chat.
bool ProhibitedWordExist(std::string_view text, std::initializer_list<ProhibitWordType> uses = {});

/// Whether a text (in UTF-16) contains this word, and it is prohibited for one of the uses.
bool Holds(std::u16string_view text, const ProhibitedWord& word, std::initializer_list<ProhibitWordType> uses,
           StringComparison comparison);

/// Returns the text with every prohibited word replaced by asterisks, and without commas.
std::string PurificationOfLanguage(std::string_view text, std::initializer_list<ProhibitWordType> uses = {});

/// Overwrites a word in `builder` with asterisks wherever `source` contains it. `builder` starts as a copy of `source`.
std::u16string& ReplaceProhibitedWord(std::u16string_view source, std::u16string& builder, std::u16string_view word,
                                      bool partial, StringComparison comparison);

/// Whether the first occurrence of a word from `start` on is only part of a longer word. Spaces separate words, special
/// characters don't.
bool CheckPartOfWord(std::u16string_view text, std::u16string_view word, int start, StringComparison comparison);

/// Whether a character or guild may have this name. Doesn't check its length.
bool IsUsableName(const std::string& name);
/// Whether a name contains a character that this edition doesn't allow in names.
bool IsSpecialCharacter(std::string_view text);
bool HasOnlyLetterAndDecimal(std::string_view text); // also Thai characters and white space; at least one

} // namespace CommonUtil
