#pragma once
#include "engine/Pending.h"
#include "game/user/account/INightmareQuestService.h"
#include "ground/ui/framework/windows/OrvaneUIPopup.h"

/// One nightmare quest. The talk window fills it, and answers its events.
class NightmareQuestDescUI : public OrvaneUIPopup {
public:
    enum class Event : int { OnClickBackBtn = 0, OnClickOk = 1, OnClickCancel = 2 };
    Signal<Event> UIEventHandler;

    void SetShowingQuest(const INightmareQuestService::Offer& quest) { PENDING("the nightmare quest description"); }
    void SetOkButtonLabel(const std::string& label) { PENDING("the nightmare quest description"); }
};
