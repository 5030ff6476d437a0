#pragma once
#include "engine/Ref.h"
#include "ground/ui/framework/manager/UICreateData.h"

#include <functional>
#include <vector>

class NpcControl;

/// The request that opens the old talk window.
struct CommonPopup_NpcTalk : ScreenRequest {
    using Action = std::function<void()>;

    /// Plays an NPC's greeting or quest talk, then shows what the NPC offers.
    CommonPopup_NpcTalk(Ref<NpcControl> npcControl, Action OnNpcTalkEvent);
    /// Plays the chain of lines that starts with talkID.
    CommonPopup_NpcTalk(int talkID, Action OnNpcTalkEvent, bool isGuideTutorialMode);
    /// Plays a scenario: the chains of the first list, then those of the second. A button starts each chain.
    CommonPopup_NpcTalk(std::vector<int> talkID1, std::vector<int> talkID2);

    Action OnNpcTalkEvent; // only called if the talk was read or skipped to its end, and no other talk follows
    Ref<NpcControl> npcControl;
    int talkID = 0;
    bool isGuideTutorialMode = false;
    std::vector<int> talkList1, talkList2;
    size_t length1 = 0, length2 = 0; // how many chains of each list have been taken

    int GetNextTalkID(); // 0 after the end of both lists
    bool isEndTalk1() const { return length1 >= talkList1.size() && length2 == 1; }
    bool showEndNotification() const { return length1 > 0 || length2 > 0; }
};
