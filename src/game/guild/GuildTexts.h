#pragma once
#include <climits>
#include <functional>
#include <string>

/// Ids of texts used by several guild windows.
namespace GuildTexts {

inline constexpr int NameTooShort = 260276, Leave = 260385, NoEmblem = 261889, IntroductionLength = 261890,
                     Needed = 263426;

} // namespace GuildTexts

/// Rules for a text that the guild's members will read.
struct GuildTextRule {
    int emptyText; // text ids of the error messages
    int longest = INT_MAX, tooLongText = 0;
};

/// If the text isn't allowed, tells the player why and returns false. If the text has a forbidden word, `clear` is
/// called after the player has closed that message.
bool IsFitForGuild(const std::string& text, const GuildTextRule& rule, std::function<void()> clear = {});
