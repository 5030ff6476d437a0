#pragma once
#include <climits>
#include <functional>
#include <string>

/// The ids of what several windows of guilds say.
namespace GuildTexts {

inline constexpr int NameTooShort = 260276, Leave = 260385, NoEmblem = 261889, IntroductionLength = 261890,
                     Needed = 263426;

} // namespace GuildTexts

/// What is wrong with a text that a guild is to read.
struct GuildTextRule {
    int emptyText; // ids of what the player is told
    int longest = INT_MAX, tooLongText = 0;
};

/// Tells the player what is wrong, and gives false. `clear` runs when he has read that a word isn't allowed.
bool IsFitForGuild(const std::string& text, const GuildTextRule& rule, std::function<void()> clear = {});
