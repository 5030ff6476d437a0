#pragma once
#include "ground/ui/framework/manager/UICreateData.h"
#include "ground/ui/framework/manager/UIScreen.h"

#include <any>
#include <functional>
#include <vector>

class DCharQuest;
struct QuestData;

enum class TalkQuestUIEvent : int { ReqClose = 0, Progress = 1, Accept = 2, Complete = 3, GiveUp = 4 };

/// Receives the player's actions in the quest panel of a talk. When the player selects a quest in the list, the event
/// is Complete for a finished quest and Progress for any other, and the data is the quest.
using TalkQuestEventHandler = std::function<void(TalkQuestUIEvent, const std::any&)>;

/// Shows the quests that an NPC is involved in.
struct CommonPopup_NpcTalk_Quest_List : ScreenRequest {
    CommonPopup_NpcTalk_Quest_List(TalkQuestEventHandler handler, std::vector<std::shared_ptr<DCharQuest>> held,
                                   std::vector<const QuestData*> offered)
        : ScreenRequest(UIScreen::GAME_POPUP_NPC_TALK), uiEventHandler(std::move(handler)),
          questDataList(std::move(held)), acceptaleQuestDataList(std::move(offered)) {}
    TalkQuestEventHandler uiEventHandler;
    std::vector<std::shared_ptr<DCharQuest>> questDataList;
    std::vector<const QuestData*> acceptaleQuestDataList;
};

/// Shows a single quest that was just accepted, or can be completed.
struct CommonPopup_NpcTalk_Quest_Result : ScreenRequest {
    CommonPopup_NpcTalk_Quest_Result(TalkQuestEventHandler handler, std::shared_ptr<DCharQuest> quest,
                                     bool isAccept = false)
        : ScreenRequest(UIScreen::GAME_POPUP_NPC_TALK), uiEventHandler(std::move(handler)), questData(std::move(quest)),
          isAccept(isAccept) {}
    TalkQuestEventHandler uiEventHandler;
    std::shared_ptr<DCharQuest> questData;
    bool isAccept;
};

struct Game_Popup_Quest : ScreenRequest {
    explicit Game_Popup_Quest(int isDaily = 0) : ScreenRequest(UIScreen::GAME_POPUP_QUEST), isDaily(isDaily) {}
    int isDaily;
    bool IsUIOrderedToOpenDailyTab() const { return isDaily == 1; }
};
