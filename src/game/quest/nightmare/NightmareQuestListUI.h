#pragma once
#include "ground/ui/framework/windows/OrvaneUIPopup.h"
#include "ground/ui/widgets/lists/RowList.h"
#include "user/account/INightmareQuestService.h"

class CustomTextMesh;
class NightmareQuestView;
class RemainTimeText;

/// An entry in the list of nightmare quests.
class NightmareQuestListUISlot : public Component {
public:
    void Init(const INightmareQuestService::Offer& quest, std::function<void()> onClick);
    void Select(bool on) { selectionMask->SetActive(on); }
    void NameFields(Fields& f) override;

private:
    void Touch() { onClick(); }
    std::function<void()> onClick;
    Ref<CustomTextMesh> questNameText, clearCountText;
    Ref<SceneObject> selectionMask;
};

/// Lists an NPC's nightmare quests. The talk window fills it and handles its events; this class changes no quests.
class NightmareQuestListUI : public OrvaneUIPopup {
public:
    using Offer = INightmareQuestService::Offer;
    enum class Event : int { OnClickBackBtn = 0, ReqClose = 1, ReqSelect = 2, ReqDeselect = 3, OnClickOK = 4 };
    Signal<Event, const Offer&> UIEventHandler;

    void ResetUI() { DeselectQuest(); }
    void SetData(DateTime nextPeriodTime, int morpSeedCount, const std::vector<Offer>& quests);
    void SelectQuest(const Offer& quest);
    void DeselectQuest();
    void SetOkButtonLabel(const std::string& label);

    bool OnClickBackBtn() override;
    void NameFields(Fields& f) override;

private:
    void Mark();
    void OnClickQuest(const Offer& quest);
    void OnClickOk() { UIEventHandler(Event::OnClickOK, curShowingQuest); }
    void OnClickCancel() { UIEventHandler(Event::ReqDeselect, nullptr); }
    void OnClickClose() { UIEventHandler(Event::ReqClose, nullptr); }
    void OnClickInfo();

    std::vector<Offer> userNMQuestDataList;
    RowList<NightmareQuestListUISlot> list;
    Offer curShowingQuest;
    DateTime nextPeriodTime;
    Ref<NightmareQuestView> descView;
    Ref<CustomTextMesh> morpSeedText, okButtonLabel;
    Ref<RemainTimeText> seasonRemainTimeText;
};
