// The tracker's list and its guide arrows. Taps are handled in BattleFieldQuestUIAuto.cpp.
#include "game/quest/tracker/BattleFieldQuestUI.h"

#include "engine/Pixels.h"
#include "engine/Template.h"
#include "game/character/player/AutoPlay.h"
#include "game/character/player/PlayerCharacterInit.h"
#include "game/gathering/GatheringManager.h"
#include "game/hub/FieldEvents.h"
#include "game/hud/NotificationUI.h"
#include "game/quest/tracker/BattleFieldQuestTemplate.h"
#include "ground/core/config/OrvaneUISettings.h"
#include "ground/core/time/CoroutineManager.h"
#include "ground/data/tables/constants/BasisType.h"
#include "ground/data/tables/quests/QuestData.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/widgets/controls/CommonButton.h"
#include "ground/ui/widgets/lists/SlotPoolManager.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "ground/ui/widgets/toolkit/Kit2dUIItem.h"
#include "ground/ui/widgets/toolkit/Kit2dUIScrollableArea.h"
#include "ground/ui/widgets/toolkit/MyUIToggle.h"
#include "user/character/OwnData.h"
#include "user/character/UserCharacterData.h"

COMPONENT(BattleFieldQuestUI);
COMPONENT(BattleFieldQuestUIView);
static const bool hasTrackerSetting = OrvaneUISettings::Holds<QuestTrackerSetting>();

using Slot = BattleFieldQuestUI::Slot;

static constexpr float SlotGap = 0.3f;

static bool IsMain(const DCharQuest& quest) { return quest.Data->eQuestType() == eQuestType::MAIN; }
/// The last main quest is only a marker for the end of the story.
static bool HasSlot(const DCharQuest& quest) { return !IsMain(quest) || quest.Data->next_quest_id != 0; }

void BattleFieldQuestUI::Init() {
    if (const auto* stored = OrvaneUIManager::GetUISetting(Setting::Kind))
        setting = *static_cast<const Setting*>(stored);
    uiView->questContinueButton->Object().SetActive(false);

    ofDisplay = std::make_unique<Handlers>();
    const Life life = ofDisplay.get();
    uiView->questContinueButton->OnClick.Add(life, [this] { ContinueAutoPlaying(); });
    InField().OnCurrCharDataLoaded.Add(life, [this] { InitView(); });
    GatheringManager::Instance()->OnGatheringStart.Add(life, [this] { OnGatheringStart(); });
    GatheringManager::Instance()->CancelGatheringEvent.Add(life, [this](auto) { OnGatheringCanceled(); });
    autoPlay.Follow([this](eMAPEVENTType place) { gathering.Arrived(place, nowPlayingAutoQuest); },
                    [this] { StopAuto(); });
}

void BattleFieldQuestUI::BeforeDestroy() {
    if (const auto runner = CoroutineManager::Instance()) runner->RemoveAllCoroutines(this);
    ofDisplay.reset();
    ofCharacter.reset();
    autoPlay.Leave();
}

void BattleFieldQuestUI::InitView() {
    const auto own = FindOwnData();
    if (!own) return;
    ofCharacter = std::make_unique<Handlers>();
    const Life life = ofCharacter.get();
    const auto hear = [&](auto& event, auto handler) { event.Add(life, std::bind_front(handler, this)); };
    CharacterQuestInfo& quests = own->CharQuestInfo;
    hear(quests.OnChangeCount, &BattleFieldQuestUI::OnQuestConditionChanged);
    hear(quests.OnFulfillCondition, &BattleFieldQuestUI::OnQuestFulfilled);
    hear(quests.OnFulfillFirstQuestCondition, &BattleFieldQuestUI::OnQuestFulfilled);
    hear(quests.OnQuestListChanged, &BattleFieldQuestUI::UpdateQuestList);
    hear(quests.OnAcceptQuestForClient, &BattleFieldQuestUI::OnAcceptQuest);
    hear(quests.OnStartToAutoPlayQuest, &BattleFieldQuestUI::UpdateAutoPlayingState);
    hear(own->OnLevelUp, &BattleFieldQuestUI::RearrangeListIfRequired);
    uiView->continueButtonToggle->SetValueWithoutBlending(false);
    uiView->questContinueButton->Object().SetActive(false);
    InitQuestList();
}

void BattleFieldQuestUI::SetAcitveView(bool on) { uiView->Object().SetActive(on); }

// The list.

Slot BattleFieldQuestUI::GetBattleFieldQuestSlot(int questID) const {
    for (const Slot& slot : questButtonList)
        if (slot->QuestID() == questID) return slot;
    return nullptr;
}

Slot BattleFieldQuestUI::GetBattleFieldQuestSlotByIdx(int index) const {
    return index >= 0 && index < std::ssize(questButtonList) ? questButtonList[index] : nullptr;
}

Slot BattleFieldQuestUI::GetBattleFieldQuestLevelLimitSlot() const {
    for (const Slot& slot : questButtonList)
        if (slot->m_eStyle == E_QUEST_TEMPLATE_STYLE::LEVEL_LIMITATION) return slot;
    return nullptr;
}

int BattleFieldQuestUI::QueryIndexOfMainQuest() const {
    for (int index = 0; index < std::ssize(questButtonList); index++)
        if (IsMain(*questButtonList[index]->m_Data)) return index;
    return -1;
}

void BattleFieldQuestUI::InitQuestList() {
    if (!FindOwnData()) return;
    for (const Slot& slot : std::exchange(questButtonList, {})) DestroyNow(Ref(&slot->Object()));
    AddMissingSlots();
}

void BattleFieldQuestUI::AddMissingSlots() {
    const auto own = FindOwnData();
    for (const Quest& quest : own->CharQuestInfo.GetDCharQuestList()) {
        if (!HasSlot(*quest) || GetBattleFieldQuestSlot(quest->Data->quest_id)) continue;
        const Slot slot = Instantiate(uiView->questTemplate, uiView->scrollbar->contentContainer);
        slot->Init(quest, setting, Bound(this, [this](int questID) { QuestClickProcess(questID); }));
        questButtonList.push_back(slot);
    }
    std::ranges::sort(questButtonList, std::greater(), [](const Slot& slot) { return slot->QuestID(); });
    uiView->scrollbar->SetValue(0);
    RearrangeSlots();
}

void BattleFieldQuestUI::RemoveSlot(Slot slot) {
    if (uiView->continueButtonToggle->IsOn() && continueButtonQuest == slot) HideContinueButton();
    if (nowPlayingAutoQuest == slot) {
        if (IsGathering()) StopAuto();
        StopAutoMode();
    }
    std::erase(questButtonList, slot);
    DestroyNow(Ref(&slot->Object()));
    RearrangeSlots();
}

void BattleFieldQuestUI::UpdateQuestList(const Quest& quest, bool isAdd) {
    if (!isAdd) {
        if (const Slot slot = GetBattleFieldQuestSlot(quest->Data->quest_id)) RemoveSlot(slot);
    } else if (HasSlot(*quest)) {
        AddMissingSlots();
        if (IsMain(*quest)) AssertShowArrowEffect(QueryIndexOfMainQuest());
    }
}

void BattleFieldQuestUI::RearrangeSlots() {
    Kit2dUIScrollableArea& area = *uiView->scrollbar;
    const float scrolled = area.Value();
    area.InitializeNormalScrollArea();
    area.SetContentLength(0);
    for (const Slot& slot : questButtonList) {
        area.AddScrollItem(&slot->Object(), Axes::YAxis, slot->curHeight, SlotGap);
        SlotPoolManager::UpdateUIItem(slot->m_btnMain->m_btnButton);
    }
    // The list's touch area isn't higher than its slots: otherwise it would block taps on the field below them.
    const float most = leavesRoomBelow ? uiView->shortHeight : uiView->maxHeight;
    const float height = std::clamp(area.ContentLength(), SlotGap, most);
    area.SetSize({area.Size().x, height});
    const Vector3 at = area.Object().LocalPosition();
    area.Object().SetLocalPosition({at.x, -height / 2, at.z});
    if (area.ContentLength() > area.VisibleAreaLength()) area.SetValue(scrolled);
}

void BattleFieldQuestUI::LeaveRoomBelow(bool leave) {
    if (std::exchange(leavesRoomBelow, leave) != leave) RearrangeSlots();
}

void BattleFieldQuestUI::RearrangeListIfRequired() {
    for (const Slot& slot : questButtonList) {
        if (slot->m_eStyle != E_QUEST_TEMPLATE_STYLE::LEVEL_LIMITATION) continue;
        slot->SetCondition();
        if (slot->Refresh()) RearrangeSlots();
    }
}

void BattleFieldQuestUI::RefreshSlot(const Quest& quest) {
    const Slot slot = GetBattleFieldQuestSlot(quest->Data->quest_id);
    if (!slot) return;
    if (slot->Refresh()) RearrangeSlots();
    const bool reached = slot->CheckIfContinuingAutoRequired();
    if (reached) ShowContinueButton(quest);
    if (!gathering.IsFor(slot) || slot != nowPlayingAutoQuest) return;
    gathering.End();
    const bool isDone = quest->isCompleteQuestCount_01() && quest->isCompleteQuestCount_02();
    // continue with the next gathering point
    if (!reached) StartAuto(slot);
    // a finished quest may continue automatically: then wait until its state is fulfilled
    else if (!isDone || !CheckAutoProcessQuest(quest->Data->eQuestType())) StopAuto();
}

static int CountOf(const DCharQuest& quest, int counter) {
    return counter == 1 ? quest.CurQuestCount_01() : quest.CurQuestCount_02();
}

void BattleFieldQuestUI::OnQuestConditionChanged(const Quest& quest, int counter) {
    const int count = CountOf(*quest, counter);
    const auto isStillSo = [=] {
        const auto own = FindOwnData();
        return own && own->CharQuestInfo.GetDCharQuest(quest->Data->quest_id) == quest &&
               CountOf(*quest, counter) == count;
    };
    const Slot slot = GetBattleFieldQuestSlot(quest->Data->quest_id);
    // a quest that the hero's level locks gets no notice
    const bool isLocked = slot && slot->m_eStyle == E_QUEST_TEMPLATE_STYLE::LEVEL_LIMITATION;
    if (const auto box = isLocked ? nullptr : NotificationUI::OfField())
        box->ShowQuestCounter(quest->QuestName, count, quest->Data->GetCondition(counter).count, isStillSo);
    RefreshSlot(quest);
}

void BattleFieldQuestUI::OnQuestFulfilled(const Quest& quest) {
    RefreshSlot(quest);
    if (IsMain(*quest)) AssertShowArrowEffect(QueryIndexOfMainQuest());
    RunQuestClickProcessIfAutoQuest(quest, false);
}

// Guide arrows.

void BattleFieldQuestUI::SetScenarioGuide() {
    const int index = QueryIndexOfMainQuest();
    const Slot slot = GetBattleFieldQuestSlotByIdx(index);
    if (slot && slot->m_Data->Data->quest_title_count <= BasisType::SCENARIO_GUIDE_MAX_TITLE_COUNT->GetInt())
        AssertShowArrowEffect(index, QuestHLType::ScenarioGuide);
}

void BattleFieldQuestUI::AssertShowArrowEffect(int index, QuestHLType type) {
    const Slot slot = GetBattleFieldQuestSlotByIdx(index);
    if (!slot) return;
    if (assertlyEffectingQuest && assertlyEffectingQuest != nowPlayingAutoQuest)
        assertlyEffectingQuest->SetActivationOfArrowEffect(false);
    assertlyEffectingQuest = slot;
    slot->SetActivationOfArrowEffect(true, type);
}

void BattleFieldQuestUI::NameFields(Fields& f) { f("uiView", uiView); }

void BattleFieldQuestUIView::NameFields(Fields& f) {
    f("scrollbar", scrollbar);
    f("questTemplate", questTemplate);
    f("questContinueButton", questContinueButton);
    f("notificationTypeRoot", notificationTypeRoot);
    f("continueButtonToggle", continueButtonToggle);
    f("continueButtonRoot", continueButtonRoot);
    f("clearNotificationText", clearNotificationText);
    InPixels(f, "maxHeight", maxHeight);
    InPixels(f, "shortHeight", shortHeight);
}
