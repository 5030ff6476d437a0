#pragma once
#include "features/quests/QuestLists.h"
#include "ground/ui/framework/windows/OrvaneUIWindow.h"
#include "ground/ui/widgets/lists/RowList.h"

class Kit2dUIToggleButtonGroup;
class QuestUIChildSlot;
class QuestUISlot;
class QuestUIView;
struct QuestData;

/// The hero's quests: the story, and daily, normal and event quests, both accepted and on offer. Opened with a
/// Game_Popup_Quest.
class QuestUI : public OrvaneUIWindow {
public:
    enum class ToggleTabType : int { Main = 0, Daily = 1, Normal = 2, Event = 3 };

    void SetScreen(const OpenRequest& data) override;
    void OnWake() override;
    void NameFields(Fields& f) override;

private:
    using Quest = std::shared_ptr<DCharQuest>;
    void RefreshQuestList() { ListQuests(-1); }
    void ListQuests(int focusedEntry); // focuses the first row if there is no such entry
    std::vector<QuestSlotData> RowsOfTab() const;
    void MoveFocus(Ref<QuestUISlot> row);
    void RefreshQuestDescription(const SingleQuestData& quest, const Quest& progress);

    void OnClickAutoButton();
    void OnClickClearButton();
    void OnClickeGiveUpButton();
    void OnClickTalkButton();

    Ref<Kit2dUIToggleButtonGroup> questTypeToggleTab;
    std::vector<Ref<SceneObject>> highlightIcon; // on the daily, normal and event tabs
    RowList<QuestUISlot> list;
    Ref<QuestUIChildSlot> childSlotTemplate;
    Ref<QuestUIView> contentsRoot;
    Ref<SceneObject> helpboxRoot;

    Ref<QuestUISlot> curFocusedSlot;
    const QuestData* curShowingQuest = nullptr;
    Quest curDCharQuest; // null if the shown quest isn't in progress
};
