/*
 * Compares texts byte by byte and cuts them at separators without losing these. The comparisons
 * first rule out an empty second text, which the standard functions would accept as a match.
 * Tokenize walks through the text once, takes out the bracketed stretches itself and leaves the
 * plain text between them to SplitAndKeepSeparators.
 */
#include "ground/core/util/StringUtils.h"

#include <algorithm>

namespace StringUtils {

bool Contains_Fast(std::string_view mine, std::string_view other) {
    return !other.empty() && mine.find(other) != std::string_view::npos;
}
// Gives the same answer as Contains_Fast, but finds a match near the end sooner.
bool Contains_Fast_ReversedSearch(std::string_view mine, std::string_view other) {
    return !other.empty() && mine.rfind(other) != std::string_view::npos;
}
bool StartsWith_Fast(std::string_view mine, std::string_view other) {
    return !other.empty() && mine.starts_with(other);
}
bool EndsWith_Fast(std::string_view mine, std::string_view other) { return !other.empty() && mine.ends_with(other); }
bool Equals_Fast(std::string_view mine, std::string_view other) { return !other.empty() && mine == other; }
bool Equals_Fast_Reversed(std::string_view mine, std::string_view other) { return Equals_Fast(mine, other); }

// Looks at the last occurrence only: "bc" doesn't match "a/bc/xbc", because an "x" precedes the
// last one. What follows the occurrence isn't checked, so "icon" matches "ui/icons".
bool NameMatch(std::string_view mine, std::string_view other) {
    const size_t found = other.empty() ? std::string_view::npos : mine.rfind(other);
    if (found == std::string_view::npos) return false;
    // The test for 0 must come first, or found - 1 would wrap around.
    return found == 0 || mine[found - 1] == '/' || mine[found - 1] == '\\';
}

// "a,,b" split at "," gives "a", ",", "", ",", "b". RemoveEmptyEntries drops only the empty piece,
// not the separators.
std::vector<std::string> SplitAndKeepSeparators(std::string_view value, std::string_view separators,
                                                StringSplitOptions splitOptions) {
    std::vector<std::string> pieces;
    const auto add = [&](std::string_view piece) {
        if (!piece.empty() || splitOptions == StringSplitOptions::None) pieces.emplace_back(piece);
    };
    size_t start = 0;
    for (size_t end; (end = value.find_first_of(separators, start)) != std::string_view::npos; start = end + 1) {
        add(value.substr(start, end - start));
        pieces.emplace_back(1, value[end]);
    }
    // The rest after the last separator. For "a," it is empty, as start then equals the size,
    // which substr still allows.
    add(value.substr(start));
    return pieces;
}

// With the separator "+" and the pair "(" and ")", "a+(b+c)" gives "a", "+", "(b+c)".
std::vector<std::string> Tokenize(std::string_view s, std::string_view singleSeparatorList,
                                  std::span<const std::pair<char, char>> pairSeparatorList) {
    std::vector<std::string> tokens;
    const auto addPlain = [&](std::string_view text) {
        for (std::string& piece :
             SplitAndKeepSeparators(text, singleSeparatorList, StringSplitOptions::RemoveEmptyEntries))
            tokens.push_back(std::move(piece));
    };
    size_t start = 0;
    char closing = 0; // the bracket that closes the open pair
    for (size_t place = 0; place < s.size(); place++) {
        // Tested before the search for opening brackets, so that a pair may use the same character
        // twice, such as a quotation mark.
        if (closing && s[place] == closing) {
            tokens.emplace_back(s.substr(start, place + 1 - start));
            start = place + 1;
            closing = 0;
            continue;
        }
        const auto pair = std::ranges::find(pairSeparatorList, s[place], &std::pair<char, char>::first);
        if (pair == pairSeparatorList.end()) continue;
        addPlain(s.substr(start, place - start));
        start = place;
        closing = pair->second;
    }
    // Also handles a bracket that was never closed: its text is split like plain text, so "(a+b"
    // gives "(a", "+", "b".
    addPlain(s.substr(start));
    return tokens;
}

} // namespace StringUtils
