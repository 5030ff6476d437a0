#pragma once
#include "engine/Ref.h"
#include "ground/ui/framework/manager/UICreateData.h"

#include <functional>
#include <vector>

class NpcControl;

/// What the old talk window is opened with.
struct CommonPopup_NpcTalk : ScreenRequest {
    using Action = std::function<void()>;

    /// An NPC's greeting or quest talk, and then its functions.
    CommonPopup_NpcTalk(Ref<NpcControl> npcControl, Action OnNpcTalkEvent);
    /// The chain of lines that starts at an id.
    CommonPopup_NpcTalk(int talkID, Action OnNpcTalkEvent, bool isGuideTutorialMode);
    /// A scenario: the chains of the first list, then those of the second, each started by a button.
    CommonPopup_NpcTalk(std::vector<int> talkID1, std::vector<int> talkID2);

    Action OnNpcTalkEvent; // only for a talk that is read or skipped to its end, with nothing to follow
    Ref<NpcControl> npcControl;
    int talkID = 0;
    bool isGuideTutorialMode = false;
    std::vector<int> talkList1, talkList2;
    size_t length1 = 0, length2 = 0; // how many of each were taken

    int GetNextTalkID(); // 0 when both lists are used up
    bool isEndTalk1() const { return length1 >= talkList1.size() && length2 == 1; }
    bool showEndNotification() const { return length1 > 0 || length2 > 0; }
};
