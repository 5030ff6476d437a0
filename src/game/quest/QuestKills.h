#pragma once

class CharacterQuestInfo;

/// From now on kills in the field count for these quests.
void CountKills(CharacterQuestInfo& quests);
