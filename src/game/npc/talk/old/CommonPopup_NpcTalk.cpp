#include "game/npc/talk/old/CommonPopup_NpcTalk.h"

#include "game/npc/NpcControl.h"
#include "ground/ui/framework/manager/UIScreen.h"

CommonPopup_NpcTalk::CommonPopup_NpcTalk(Ref<NpcControl> npcControl, Action OnNpcTalkEvent)
    : ScreenRequest(UIScreen::GAME_POPUP_NPC_TALK), OnNpcTalkEvent(std::move(OnNpcTalkEvent)), npcControl(npcControl) {}

CommonPopup_NpcTalk::CommonPopup_NpcTalk(int talkID, Action OnNpcTalkEvent, bool isGuideTutorialMode)
    : ScreenRequest(UIScreen::GAME_POPUP_NPC_TALK), OnNpcTalkEvent(std::move(OnNpcTalkEvent)), talkID(talkID),
      isGuideTutorialMode(isGuideTutorialMode) {}

CommonPopup_NpcTalk::CommonPopup_NpcTalk(std::vector<int> talkID1, std::vector<int> talkID2)
    : ScreenRequest(UIScreen::GAME_POPUP_NPC_TALK), talkList1(std::move(talkID1)), talkList2(std::move(talkID2)) {
    talkID = GetNextTalkID();
}

int CommonPopup_NpcTalk::GetNextTalkID() {
    if (length1 < talkList1.size()) return talkList1[length1++];
    return length2 < talkList2.size() ? talkList2[length2++] : 0;
}
