#pragma once
#include "ground/ui/framework/manager/UICreateData.h"
#include "ground/ui/framework/manager/UIScreen.h"

#include <any>
#include <functional>
#include <vector>

class DCharQuest;
struct QuestData;

enum class TalkQuestUIEvent : int { ReqClose = 0, Progress = 1, Accept = 2, Complete = 3, GiveUp = 4 };

/// Hears what the player does on the quest panel of a talk. Of the list's quests it hears which one: with Complete one
/// that is done, with Progress any other.
using TalkQuestEventHandler = std::function<void(TalkQuestUIEvent, const std::any&)>;

/// The quests that an NPC has a part in.
struct CommonPopup_NpcTalk_Quest_List : ScreenRequest {
    CommonPopup_NpcTalk_Quest_List(TalkQuestEventHandler handler, std::vector<std::shared_ptr<DCharQuest>> held,
                                   std::vector<const QuestData*> offered)
        : ScreenRequest(UIScreen::GAME_POPUP_NPC_TALK), uiEventHandler(std::move(handler)),
          questDataList(std::move(held)), acceptaleQuestDataList(std::move(offered)) {}
    TalkQuestEventHandler uiEventHandler;
    std::vector<std::shared_ptr<DCharQuest>> questDataList;
    std::vector<const QuestData*> acceptaleQuestDataList;
};

/// One quest that was just taken, or is to be handed in.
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
