#pragma once
#include <climits>
#include <functional>
#include <string>

/// What is wrong with a text that a guild is to read.
struct GuildTextRule {
    int emptyText; // ids of what the player is told
    int longest = INT_MAX, tooLongText = 0;
};

/// Tells the player what is wrong, and gives false. `clear` runs when he has read that a word isn't allowed.
bool IsFitForGuild(const std::string& text, const GuildTextRule& rule, std::function<void()> clear = {});
