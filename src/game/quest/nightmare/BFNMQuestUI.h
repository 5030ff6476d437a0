#pragma once
#include "engine/Component.h"
#include "game/hud/IBFUI.h"
#include "game/quest/tracker/GatheringHandOver.h"
#include "game/quest/tracker/OwnAutoPlay.h"
#include "user/account/AccountNightmareInfo.h"

class CustomTextMesh;

/// A nightmare quest in the tracker.
class BFNMQuestUISlot : public Component {
public:
    void Init(std::function<void()> onClick);
    void SetData(const NMQuestProgressingInfo& quest);
    void Select(bool on); // whether auto play is working on this quest
    const NMQuestProgressingInfo& QuestProgInfo() const { return quest; }
    void NameFields(Fields& f) override;

private:
    void Touch() { onClick(); }
    NMQuestProgressingInfo quest;
    std::function<void()> onClick;
    Ref<SceneObject> selectedBack, clearMark, autoNotiEffect, effectPos;
    Ref<CustomTextMesh> nameText, goToText;              // goToText is shown if the quest is finished
    std::vector<Ref<CustomTextMesh>> conditions, counts; // each quest has two conditions
};

/// The quest tracker on nightmare maps: shows the account's two nightmare quests. Tapping one starts auto play for it.
class BFNMQuestUI : public Component, public IBFUI {
public:
    void Init();
    void SetActiveUI(bool on) { Object().SetActive(on); }
    void BeforeDestroy() override {
        ofDisplay.reset();
        autoPlay.Leave();
    }
    void NameFields(Fields& f) override;

private:
    using Slot = Ref<BFNMQuestUISlot>;
    void SetQuestList(const std::vector<NMQuestProgressingInfo>& quests);
    void OnChange(const INightmareQuestService::Change& change);
    void OnClick(Slot slot);
    void Select(Slot slot);
    void OnAutoCancel() { Select(nullptr); }
    void StopAuto(); // also stops the hero's auto play
    void OnGatheringStart();
    void OnGatheringCanceled();

    std::vector<Slot> slotList; // the slots, by the quest's position
    Slot nowPlayingAutoQuest;
    GatheringHandOver<BFNMQuestUISlot> gathering;
    OwnAutoPlay autoPlay;
    std::unique_ptr<Handlers> ofDisplay; // owns the event handlers
};
