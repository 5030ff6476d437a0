#pragma once

class CharacterQuestInfo;

/// Starts counting the hero's kills for these quests.
void CountKills(CharacterQuestInfo& quests);
