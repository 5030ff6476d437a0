#include "game/character/player/CharacterStateContainer.h"

#include "game/character/player/Gathering.h"
#include "game/world/GameSettingsManager.h"

bool CharacterStateContainer::CanAttack() const {
    // gathering prevents only the hero from attacking
    const bool gathers = faction == Faction::Player && IsHeroGathering();
    return attackCounter == 0 && !gathers;
}

int CharacterStateContainer::currentATRLine() const {
    return GameSettingsManager::Instance()->atrLineData(currentX, currentY);
}

int CharacterStateContainer::nextATRLine() const { return GameSettingsManager::Instance()->atrLineData(nextX, nextY); }
