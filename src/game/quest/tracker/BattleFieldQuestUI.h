#pragma once
#include "engine/Component.h"
#include "game/hud/IBFUI.h"
#include "game/quest/tracker/GatheringHandOver.h"
#include "game/quest/tracker/OwnAutoPlay.h"
#include "game/quest/tracker/QuestTrackerSetting.h"

#include <memory>

class BattleFieldQuestTemplate;
class CustomTextMesh;
class DCharQuest;
class Kit2dUIItem;
class Kit2dUIScrollableArea;
class MyUIToggle;

/// The parts of the tracker.
class BattleFieldQuestUIView : public Component {
public:
    Ref<Kit2dUIScrollableArea> scrollbar;
    Ref<BattleFieldQuestTemplate> questTemplate;
    Ref<Kit2dUIItem> questContinueButton;
    std::vector<Ref<SceneObject>> notificationTypeRoot; // while a second condition is left, and else
    Ref<MyUIToggle> continueButtonToggle;
    Ref<SceneObject> continueButtonRoot;
    Ref<CustomTextMesh> clearNotificationText;
    float maxHeight = 20; // of the list; a longer one scrolls
    float shortHeight = 13; // where it leaves room below
    void NameFields(Fields& f) override;
};

/// The held quests at the side of the field, highest id first. A touch on one sets auto play to work on it.
class BattleFieldQuestUI : public Component, public IBFUI {
public:
    using Setting = QuestTrackerSetting;
    using Slot = Ref<BattleFieldQuestTemplate>;
    using Quest = std::shared_ptr<DCharQuest>;

    Ref<BattleFieldQuestUIView> uiView;
    Setting setting;

    void Init();
    void BeforeDestroy() override;
    void SetAcitveView(bool on);

    // The list. What isn't there is absent.

    void InitQuestList();
    void LeaveRoomBelow(bool leave); // for the pad below an open minimap, or the door of a house
    Slot GetBattleFieldQuestSlot(int questID) const;
    Slot GetBattleFieldQuestSlotByIdx(int index) const;
    Slot GetBattleFieldQuestLevelLimitSlot() const;
    int QueryIndexOfMainQuest() const; // or -1

    // The guide: one slot has an arrow until auto play starts.

    void SetScenarioGuide(); // the finger, at the story's first quests
    void AssertShowArrowEffect(int index, QuestHLType type = QuestHLType::Normal);

    // Auto play.

    int nowPlayingAutoQuestID() const; // or 0
    void QuestClickProcess(int questID);
    bool CheckAutoProcessQuest(eQuestType type) const; // whether such a quest's slot presses itself

    // The button that carries on when a condition is reached.

    void ShowContinueButton(const Quest& quest);
    void HideContinueButton();
    void InitContinueQuest();
    void OnFinishDungeonQuest();
    void ContinueAutoPlaying();
    void ContinueNowAutoPlaying();

    void NameFields(Fields& f) override;

private:
    void InitView();
    void AddMissingSlots();
    void RemoveSlot(Slot slot);
    void UpdateQuestList(const Quest& quest, bool isAdd);
    void RearrangeSlots();
    void RearrangeListIfRequired();
    void RefreshSlot(const Quest& quest);
    void OnQuestConditionChanged(const Quest& quest, int counter);
    void OnQuestFulfilled(const Quest& quest);
    void OnAcceptQuest(const Quest& quest);
    void RunQuestClickProcessIfAutoQuest(const Quest& quest, bool force);

    void OnAutoPlayedSlotTouched();
    void Mark(Slot slot);
    void StartAuto(Slot slot);
    void StopAuto();            // takes the mark away
    static void StopAutoMode(); // ends the character's auto play, which calls that
    void UpdateAutoPlayingState(const Quest& quest);

    bool IsGathering() const { return gathering.IsFor(nowPlayingAutoQuest); }
    void OnGatheringStart();
    void OnGatheringCanceled();

    Routine HideContinueButtonLater();

    bool leavesRoomBelow = false;
    std::vector<Slot> questButtonList;
    Slot nowPlayingAutoQuest, assertlyEffectingQuest, continueButtonQuest;
    GatheringHandOver<BattleFieldQuestTemplate> gathering;

    OwnAutoPlay autoPlay;
    std::unique_ptr<Handlers> ofDisplay, ofCharacter; // subscriptions end with these
};
