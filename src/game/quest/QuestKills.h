#pragma once

class CharacterQuestInfo;

/// Starts counting kills in the field for these quests.
void CountKills(CharacterQuestInfo& quests);
