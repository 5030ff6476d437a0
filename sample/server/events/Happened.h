#pragma once
#include "game/events/Deeds.h"
#include "sample/server/User.h"

/// The only way to count a player's actions. Updates achievements, event goals and scores, and guide quests. Call it
/// from the command for the action, once nothing can refuse it any more.
///     Happened(user, Deeds::ItemEnchant);
///     Happened(user, Deeds::DiaSpending, price);
/// For some actions (Deed::Raise, Deed::Set), `times` is the new value.
void Happened(User& user, const Deed& deed, int times = 1);
/// Adds gold to the current character, and counts it for achievements and events. Returns the character's gold.
int EarnGold(User& user, int gold);
