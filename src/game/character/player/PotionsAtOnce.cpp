/*
 * Keeps the number of potions drunk at once in the device's preferences, separately for each
 * character, and limits it to what the character's stats allow.
 */
#include "game/character/player/PotionsAtOnce.h"

#include "engine/device/Preferences.h"
#include "game/character/player/CharacterManager.h"
#include "game/character/player/stats/MyCharacterStats.h"
#include "ground/data/tables/constants/BasisType.h"
#include "user/character/OwnData.h"
#include "user/character/UserCharacterData.h"

namespace {

struct PotionChoice {
    std::string key;
    int most;
};

/// The player's choice of how many potions to drink at once. Empty if only one is possible.
std::optional<PotionChoice> PotionChoiceOfPlayer() {
    if (BasisType::POTION_USE_TYPE->GetInt() == 0) return {};
    const auto character = FindOwnData();
    const auto stats = CharacterManager::Instance()->MyStats();
    if (!character || !stats) return {};
    // One potion is possible without any bonus: an AddPotionCount of 2 allows 3.
    return PotionChoice{UserGameSettings::GetUsePotionCountAtOnceKey(character->CID),
                        stats->RealStat().AddPotionCount + 1};
}

} // namespace

int UserGameSettings::GetUsePotionCount() {
    // Limited again when read, because the stats may have dropped since: a saved 5 counts as 3
    // while 3 are allowed, and a saved 0 counts as 1.
    const auto choice = PotionChoiceOfPlayer();
    return choice ? std::max(1, std::min(Preferences::GetInt(choice->key, 1), choice->most)) : 1;
}

void UserGameSettings::SetUsePotionCount(int value) {
    // Only the upper limit applies here; GetUsePotionCount takes care of the lower one.
    if (const auto choice = PotionChoiceOfPlayer()) Preferences::SetInt(choice->key, std::min(value, choice->most));
}

std::string UserGameSettings::GetUsePotionCountAtOnceKey(int characterID) {
    // Saved choices are found by this text, so changing it would lose them.
    return "UserSettings_UsePotionCountAtOnce_" + std::to_string(characterID);
}
