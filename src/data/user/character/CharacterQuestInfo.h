#pragma once
#include "data/user/records/DCharQuest.h"
#include "engine/Signal.h"

#include <memory>
#include <string>

/// The quests that a character holds.
class CharacterQuestInfo {
public:
    std::vector<std::shared_ptr<DCharQuest>> characterQuestList;
    Signal<const std::string&> OnErrorOccurred;

    /// Null for an empty place, which `errorMsg` reports to OnErrorOccurred.
    std::shared_ptr<DCharQuest> GetDCharQuest(eQuestPositionType posType, bool errorMsg);
};
