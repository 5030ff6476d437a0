#pragma once
#include "engine/Pending.h"
#include "game/user/account/INightmareQuestService.h"
#include "ground/ui/framework/windows/OrvaneUIPopup.h"

/// The nightmare quests of an NPC. The talk window fills it, and answers its events.
class NightmareQuestListUI : public OrvaneUIPopup {
public:
    using Offer = INightmareQuestService::Offer;
    enum class Event : int { OnClickBackBtn = 0, ReqClose = 1, ReqSelect = 2, ReqDeselect = 3, OnClickOK = 4 };
    Signal<Event, const Offer&> UIEventHandler;

    void ResetUI() { PENDING("the nightmare quest list"); }
    void SetData(DateTime nextPeriodTime, int morpSeedCount, const std::vector<Offer>& quests) {
        PENDING("the nightmare quest list");
    }
    void SelectQuest(const Offer& quest) { PENDING("the nightmare quest list"); }
    void DeselectQuest() { PENDING("the nightmare quest list"); }
    void SetOkButtonLabel(const std::string& label) { PENDING("the nightmare quest list"); }
};
