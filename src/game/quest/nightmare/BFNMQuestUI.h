#pragma once
#include "engine/Component.h"
#include "game/hud/IBFUI.h"
#include "game/quest/tracker/GatheringHandOver.h"
#include "game/quest/tracker/OwnAutoPlay.h"
#include "user/account/AccountNightmareInfo.h"

class CustomTextMesh;

/// One nightmare quest in the tracker.
class BFNMQuestUISlot : public Component {
public:
    void Init(std::function<void()> onClick);
    void SetData(const NMQuestProgressingInfo& quest);
    void Select(bool on); // auto play is at work on it
    const NMQuestProgressingInfo& QuestProgInfo() const { return quest; }
    void NameFields(Fields& f) override;

private:
    void Touch() { onClick(); }
    NMQuestProgressingInfo quest;
    std::function<void()> onClick;
    Ref<SceneObject> selectedBack, clearMark, autoNotiEffect, effectPos;
    Ref<CustomTextMesh> nameText, goToText;              // the second of a finished one
    std::vector<Ref<CustomTextMesh>> conditions, counts; // two of each
};

/// The tracker of the nightmare maps: both quests of the account. A touch on one sets auto play to work on it.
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
    void StopAuto(); // with the character's auto play
    void OnGatheringStart();
    void OnGatheringCanceled();

    std::vector<Slot> slotList; // by place
    Slot nowPlayingAutoQuest;
    GatheringHandOver<BFNMQuestUISlot> gathering;
    OwnAutoPlay autoPlay;
    std::unique_ptr<Handlers> ofDisplay; // subscriptions end with it
};
