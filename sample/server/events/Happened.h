#pragma once
#include "game/events/Deeds.h"
#include "sample/server/User.h"

/// The one way to count what a player did: achievements, goals and scores of events, and guide quests go on. Call it
/// from the command that did it, once nothing can refuse it any more.
///     Happened(user, Deeds::ItemEnchant);
///     Happened(user, Deeds::DiaSpending, price);
/// `times` is the new value for a deed that comes with one (Deed::Raise, Deed::Set).
void Happened(User& user, const Deed& deed, int times = 1);
/// Adds gold to what the playing character has, counts it, and gives the balance.
int EarnGold(User& user, int gold);
