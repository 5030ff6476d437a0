#pragma once
#include "game/quest/QuestRequests.h"
#include "game/quest/talk/TalkQuestList.h"
#include "ground/ui/framework/windows/OrvaneUIBase.h"

class CommonSlot;
class CommonTalkQuestSlot;
class CommonTalkQuestUIView;
class ResultViewer;

/// The quest panel of a talk: either an NPC's quests as a list with details, or a single quest to accept or complete.
/// The player's actions are passed to the request's handler.
class CommonTalkQuestUI : public OrvaneUIBase {
public:
    using EventType = TalkQuestUIEvent;
    using Quest = std::shared_ptr<DCharQuest>;

    /// Creates a panel at the origin of `parent`. Init shows it, and HideUI hides it again. With `upright`, its panes
    /// are one above the other, for a window that fills a portrait screen.
    static Ref<CommonTalkQuestUI> Create(Ref<SceneObject> parent, bool upright = false);
    /// Expects a CommonPopup_NpcTalk_Quest_List if `isDataList`, otherwise a CommonPopup_NpcTalk_Quest_Result.
    void Init(const OpenRequest& createData, bool isDataList) override;

    void NameFields(Fields& f) override;
    void GetView() override;
    void OnDestroy() override;

private:
    void Send(EventType event, const std::any& data = {});
    std::function<void()> Sender(EventType event) { return Bound(this, [=, this] { Send(event); }); }

    // The list (CommonTalkQuestUI.cpp)
    void ShowList();
    void Deselect();
    void OnDetailView(Ref<CommonTalkQuestSlot> row);
    void OnChapter(Ref<CommonTalkQuestSlot> row);
    void OnProgressButton();
    void GoOnWith(const Quest& quest, EventType how = EventType::Progress);
    void Refuse(const std::string& text);

    // The two panes (CommonTalkQuestUIPanes.cpp)
    void GetDetail(const QuestData* row); // shows the details; null hides the pane
    void ShowResult(const DCharQuest& quest, bool isAccept);
    void SetResultButtons(const DCharQuest& quest, bool isAccept);
    void ShowRewards(const ResultViewer& pane, const QuestData& row, bool touchable);
    static void OnRewardInf(Ref<CommonSlot> reward);

    Ref<SceneObject> uprightViewTemplate;
    Ref<CommonTalkQuestUIView> uiView;
    TalkQuestList quests;
    std::vector<Ref<CommonTalkQuestSlot>> questSlotList;
    std::set<int> chapterList; // ids of the expanded daily groups
    std::vector<Ref<CommonSlot>> rewardSlots;
    Ref<CommonTalkQuestSlot> selectData;
    TalkQuestEventHandler uiEventHandler;
};
