#pragma once
#include "data/user/records/DCharQuest.h"
#include "engine/Pending.h"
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

    int16_t rwdPackageRwdStep = -1; // reached in the quest package
    /// Main, two side quests, portal, hidden portal, job; null for an empty place.
    void Init(const std::array<std::shared_ptr<DCharQuest>, 6>& quests) {
        characterQuestList.assign(quests.begin(), quests.end());
        std::erase(characterQuestList, nullptr);
        PENDING("following quests");
    }
    void FulfillQuest(eQuestPositionType posType) { PENDING("following quests"); }
    void CompleteQuest(eQuestPositionType posType) { PENDING("completing quests"); }
};
