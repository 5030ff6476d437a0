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

/// The tracker's objects, as set in its template.
class BattleFieldQuestUIView : public Component {
public:
    Ref<Kit2dUIScrollableArea> scrollbar;
    Ref<BattleFieldQuestTemplate> questTemplate;
    Ref<Kit2dUIItem> questContinueButton;
    // the first is shown if a second condition is left, the other if not
    std::vector<Ref<SceneObject>> notificationTypeRoot;
    Ref<MyUIToggle> continueButtonToggle;
    Ref<SceneObject> continueButtonRoot;
    Ref<CustomTextMesh> clearNotificationText;
    float maxHeight = 20;   // height of the list; a longer list scrolls
    float shortHeight = 13; // height of the list if there must be room below it
    void NameFields(Fields& f) override;
};

/// The quest tracker at the side of the field: the accepted quests, highest id first. Tapping one starts auto play for
/// it.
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

    // The list. The getters return null if the quest has no slot.

    void InitQuestList();
    void LeaveRoomBelow(bool leave); // makes room below the list, for the joystick or a house's door
    Slot GetBattleFieldQuestSlot(int questID) const;
    Slot GetBattleFieldQuestSlotByIdx(int index) const;
    Slot GetBattleFieldQuestLevelLimitSlot() const;
    int QueryIndexOfMainQuest() const; // -1 if the list has no main quest

    // Guide arrows. One slot has an arrow until auto play starts.

    void SetScenarioGuide(); // shows a pointing finger for the first main quests
    void AssertShowArrowEffect(int index, QuestHLType type = QuestHLType::Normal);

    // Auto play.

    int nowPlayingAutoQuestID() const; // 0 if auto play isn't working on a quest
    void QuestClickProcess(int questID);
    bool CheckAutoProcessQuest(eQuestType type) const; // whether auto play starts automatically for quests of this type

    // The button with which the player continues when a condition is met.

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
    void StopAuto();            // only removes the mark from the slot
    static void StopAutoMode(); // ends the hero's auto play, which then calls StopAuto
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
    std::unique_ptr<Handlers> ofDisplay, ofCharacter; // own the event handlers
};
