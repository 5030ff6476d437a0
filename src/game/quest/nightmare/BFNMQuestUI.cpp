#include "game/quest/nightmare/BFNMQuestUI.h"

#include "game/Window.h"
#include "game/character/player/AutoPlay.h"
#include "game/character/player/PlayerCharacterInit.h"
#include "game/character/player/controls/AutoButtonUI.h"
#include "game/effects/EffectManager.h"
#include "game/gathering/GatheringManager.h"
#include "game/quest/tracker/TrackerLines.h"
#include "ground/data/tables/quests/QuestDataManager.h"
#include "ground/data/tables/quests/QuestLines.h"
#include "ground/data/texts/FilledText.h"
#include "ground/ui/widgets/toolkit/DoubleTap.h"
#include "user/character/quests/CommonUtilQuests.h"
#include "user/character/quests/DCharQuest.h"

COMPONENT(BFNMQuestUI);
COMPONENT(BFNMQuestUISlot);

using enum NMQuestChangeEvent;

static constexpr int TitleText = 269422, ExpiredTitleText = 269423;

static AccountNightmareInfo& Season() { return AccountDataManager::Instance()->NightmareInfo; }

// A quest in the tracker.

void BFNMQuestUISlot::NameFields(Fields& f) {
    f("selectedBack", selectedBack);
    f("clearMark", clearMark);
    f("effectPos", effectPos);
    f("nameText", nameText);
    f("goToText", goToText);
    f("conditions", conditions);
    f("counts", counts);
    f.Action("Touch", &BFNMQuestUISlot::Touch);
}

void BFNMQuestUISlot::Init(std::function<void()> touched) {
    onClick = std::move(touched);
    autoNotiEffect = EffectManager::Instance()->CreateUIEffect("UI_FX_Quest_W_Auto_02", effectPos, false);
    Select(false);
}

void BFNMQuestUISlot::Select(bool on) {
    selectedBack->SetActive(on);
    if (autoNotiEffect) autoNotiEffect->SetActive(on);
}

void BFNMQuestUISlot::SetData(const NMQuestProgressingInfo& progress) {
    quest = progress;
    const QuestData* row = QuestDataManager::Instance()->GetQuestData_ByQuestID(quest.questID);
    if (!row) return;
    nameText->SetText(FilledText(quest.isExpired ? ExpiredTitleText : TitleText,
                                 {{ReplacingValueType::QUEST_NAME, cText::GetText(row->name_id, "TEXT_ERROR")}}));
    clearMark->SetActive(quest.isCleared);
    goToText->Object().SetActive(quest.isCleared);
    if (quest.isCleared) goToText->SetText(TrackerLines::GoTo(*row));
    for (const int number : {1, 2}) {
        const size_t at = static_cast<size_t>(number - 1);
        const QuestData::Condition asked = row->GetCondition(number);
        const bool isShown = !quest.isCleared && (number == 1 || asked.Present());
        conditions[at]->Object().SetActive(isShown);
        counts[at]->Object().SetActive(isShown && DCharQuest::IsCountingCondition(asked.kind));
        if (isShown) conditions[at]->SetText(TrackerLines::Condition(*row, number));
        counts[at]->SetText(
            Format("({0}/{1})", number == 1 ? quest.questCondition1 : quest.questCondition2, asked.count));
    }
}

// The tracker.

/// Sends the hero to where the quest continues.
static bool StartQuestAuto(const NMQuestProgressingInfo& quest) {
    const auto player = OwnCharacter();
    const QuestData* row = QuestDataManager::Instance()->GetQuestData_ByQuestID(quest.questID);
    if (!row || !player) return false;
    const bool isFirstMet = static_cast<uint8_t>(quest.questState) & static_cast<uint8_t>(NMQuestClearState::Clear1st);
    const auto target = quest.isCleared ? CommonUtil::GetQuestCompleteNode(row)
                                        : CommonUtil::GetQuestProcessNode(row, isFirstMet ? 2 : 1);
    return target && player->playerAI->StartAutoMove(target, AUTO_TYPE::QUEST);
}

void BFNMQuestUI::NameFields(Fields& f) { f("slotList", slotList); }

void BFNMQuestUI::Init() {
    ofDisplay = std::make_unique<Handlers>();
    const Life life = ofDisplay.get();
    GatheringManager::Instance()->OnGatheringStart.Add(life, [this] { OnGatheringStart(); });
    GatheringManager::Instance()->CancelGatheringEvent.Add(life, [this](auto) { OnGatheringCanceled(); });
    autoPlay.Follow([this](eMAPEVENTType place) { gathering.Arrived(place, nowPlayingAutoQuest); },
                    [this] { OnAutoCancel(); });
    Season().GetInitObservable().Subscribe(this, [this](const auto& quests) { SetQuestList(quests); });
    Season().GetQuestChangeObservable().Subscribe(this, [this](const auto& change) { OnChange(change); });
    Season().GetNMSeqChangeObservable().Subscribe(this, [this] { SetQuestList(Season().GetProgressingInfo()); });
    for (const Slot& slot : slotList) slot->Init(Bound(this, [this, slot] { OnClick(slot); }));
    SetQuestList(Season().GetProgressingInfo());
}

void BFNMQuestUI::SetQuestList(const std::vector<NMQuestProgressingInfo>& quests) {
    for (const Slot& slot : slotList) slot->Object().SetActive(false);
    for (const NMQuestProgressingInfo& quest : quests) OnChange({Add, quest});
}

void BFNMQuestUI::OnChange(const INightmareQuestService::Change& change) {
    const auto place = static_cast<size_t>(change.quest.questPos - 1);
    if (place >= slotList.size()) return;
    const Slot slot = slotList[place];
    slot->Object().SetActive(change.event != Remove);
    if (change.event != Remove) slot->SetData(change.quest);
    else if (slot == nowPlayingAutoQuest) return StopAuto();
    // let auto play continue with the quest's next condition
    if (const Slot played = nowPlayingAutoQuest; change.hasNewState && played) {
        StopAuto();
        if (StartQuestAuto(played->QuestProgInfo())) Select(played);
    }
}

void BFNMQuestUI::Select(Slot slot) {
    if (nowPlayingAutoQuest) nowPlayingAutoQuest->Select(false);
    nowPlayingAutoQuest = slot;
    if (slot) slot->Select(true);
}

void BFNMQuestUI::OnClick(Slot slot) {
    if (DoubleTap::IsSecondHalf()) return;
    const NMQuestProgressingInfo& quest = slot->QuestProgInfo();
    if (slot != nowPlayingAutoQuest) {
        if (!quest.questID) return;
        if (quest.isExpired)
            return void(OrvaneUIManager::YesNoPopup(
                cText::GetText(QuestTexts::GiveUpQuestion),
                Bound(this, [this, id = quest.questID] { Season().RequestGiveUpQuest(id).Subscribe(this, [] {}); })));
        if (StartQuestAuto(quest)) return Select(slot);
    }
    StopAuto();
}

// Auto play.

void BFNMQuestUI::StopAuto() {
    OnAutoCancel();
    StopAutoPlay();
}

void BFNMQuestUI::OnGatheringStart() {
    if (const Slot slot = gathering.Begin(nowPlayingAutoQuest)) Select(slot);
}

void BFNMQuestUI::OnGatheringCanceled() {
    if (gathering.IsFor(nowPlayingAutoQuest)) OnAutoCancel();
    gathering.End();
}
