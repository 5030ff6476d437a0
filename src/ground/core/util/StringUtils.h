#pragma once
#include <span>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

enum class StringSplitOptions { None, RemoveEmptyEntries };

/// Plain comparisons of character codes, and functions that split a text but keep the separators. No comparison with an
/// empty text is true.
namespace StringUtils {

bool Contains_Fast(std::string_view mine, std::string_view other);
bool Contains_Fast_ReversedSearch(std::string_view mine, std::string_view other);
bool StartsWith_Fast(std::string_view mine, std::string_view other);
bool EndsWith_Fast(std::string_view mine, std::string_view other);
bool Equals_Fast(std::string_view mine, std::string_view other);
bool Equals_Fast_Reversed(std::string_view mine, std::string_view other);

/// Whether the last occurrence of `other` in the path `mine` is the start of a file or folder name: nothing, a slash or
/// a backslash comes before it.
bool NameMatch(std::string_view mine, std::string_view other);

// Separators are ASCII characters.

/// The pieces and the separators between them, in order.
std::vector<std::string> SplitAndKeepSeparators(std::string_view value, std::string_view separators,
                                                StringSplitOptions splitOptions);

/// Like SplitAndKeepSeparators, but without empty pieces. Text between a pair of brackets stays in one piece, including
/// the brackets.
std::vector<std::string> Tokenize(std::string_view s, std::string_view singleSeparatorList,
                                  std::span<const std::pair<char, char>> pairSeparatorList);

} // namespace StringUtils
