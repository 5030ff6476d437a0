#include "features/dungeon/party/MultiDungeonResult_RewardSelectUI.h"

#include "engine/Clock.h"
#include "engine/Lerp.h"
#include "engine/Pixels.h"
#include "features/dungeon/DungeonCommands.h"
#include "features/dungeon/DungeonTerms.h"
#include "features/dungeon/party/DungeonRewardCard.h"
#include "features/dungeon/party/GameScene_PlayDungeon.h"
#include "features/dungeon/party/MultiDungeonResultUI.h"
#include "game/Window.h"
#include "game/hud/BattleFieldUI.h"
#include "game/quest/QuestCommands.h"
#include "game/quest/tracker/BattleFieldQuestUI.h"
#include "ground/core/time/CoroutineManager.h"
#include "ground/net/Protocol.h"
#include "ground/ui/scenes/GameSceneManager.h"
#include "ground/ui/sound/SoundManager.h"
#include "user/character/OwnData.h"
#include "user/services/InAppTracker.h"
#include "user/services/ReviewFeedbackUI.h"

#include <algorithm>

COMPONENT(MultiDungeonResult_RewardSelectUI);

static constexpr int RoomText = 262250, AgainText = 269837, NoTicketText = 262060;
static constexpr int PickSeconds = 5;
static constexpr float LeaveSeconds = 5, SlideUnits = 82;

static void PlaySound(E_SOUND_PLAY_CONDITION condition) { SoundManager::Instance()->PlayUISE(condition); }
static const DungeonCreateData& Run() { return *GameScene_PlayDungeon::dungeonCreateData; }
static void StartLater(MultiDungeonResult_RewardSelectUI* owner, Routine routine) {
    CoroutineManager::Instance()->AddCoroutine(owner, std::move(routine));
}

void MultiDungeonResult_RewardSelectUI::Init(const OpenRequest& data, bool bInitLocalPos) {
    OrvaneUIBase::Init(data, bInitLocalPos);
    resultUI = Object().GetInParents<MultiDungeonResultUI>();
    dungeonScene = GameScene_PlayDungeon::Current();
    *ReviewFeedbackUI::GetReviewItem = false;
    rewardList = RequestAs<Window_MultiDungeonResult_RewardSelect>(data).rewardList;
    if (Run().IsCropDungeon())
        std::erase_if(rewardList, [](const DungeonRewardMember& each) { return !IsOwnCharacter(each.cid); });
    else {
        if (dungeonScene) m_OpenCardList.assign(dungeonScene->picks.begin(), dungeonScene->picks.end());
        Protocol::REQUEST_CHOICE_DUNGEON_REWARD->AddEvent(
            this, &MultiDungeonResult_RewardSelectUI::OnResult_PlayerSelect);
    }
    buttonsGO->SetActive(false);
    toRoomBtn->SetText(cText::GetText(Run().createData->max_user_count == 1 ? AgainText : RoomText));
    toRoomUIButton->Object().SetActive(!Run().IsCropDungeon());
    remainTimeText->SetText("");
    ShowFixedRewards();
    MakeCards();
    StartLater(this, SlideIn());
}

void MultiDungeonResult_RewardSelectUI::ShowFixedRewards() {
    const DungeonData& dungeon = *Run().createData;
    bool& useBonus = AccountDataManager::Instance()->useBonus;
    std::vector<GiftData> gifts = DungeonTerms::Gifts(dungeon, useBonus);
    if (dungeon.event_drop_item_id >= 1)
        gifts.emplace_back(E_GIFT_TYPE::ITEM, dungeon.event_drop_item_id,
                           dungeon.event_drop_item_count + OwnData().CharItemInfo.GetEventItemAddCount());
    fixedRewards->Show(gifts);
    BonusMessage->SetActive(std::exchange(useBonus, false));
}

void MultiDungeonResult_RewardSelectUI::MakeCards() {
    for (const DungeonRewardMember& member : rewardList) {
        const auto card = Instantiate(rewardCardTemplate, cardHolder);
        card->Init(static_cast<int>(cardSlotList.size()), Bound(this, [this](const auto& it) { OnPlayerSelect(*it); }));
        cardSlotList.push_back(card);
        notOpenCIDList.push_back(member.cid);
    }
}

Routine MultiDungeonResult_RewardSelectUI::SlideIn() {
    const Vector3 title = titleHolder->LocalPosition(), cards = cardHolder->LocalPosition();
    const Vector3 way{0, SlideUnits, 0};
    PlaySound(E_SOUND_PLAY_CONDITION::UI_DUNGEON_REWARD_ANIMATION);
    for (float part = 0; part < 1; part += Clock::DeltaTime()) {
        titleHolder->SetLocalPosition(LerpUnclamped(title + way, title, part));
        cardHolder->SetLocalPosition(LerpUnclamped(cards - way, cards, part));
        co_yield nullptr;
    }
    titleHolder->SetLocalPosition(title);
    cardHolder->SetLocalPosition(cards);
    co_yield CoroutineManager::Wait(1);
    startTime = Clock::Time();
    startCardSelect = !isOver;
}

// Choosing a card.

void MultiDungeonResult_RewardSelectUI::OnPlayerSelect(const DungeonRewardCard& card) {
    if (isCardSelect || card.IsOpened) return;
    if (Run().IsCropDungeon()) m_OpenCardList.push_back({OwnData().CID, 0});
    else if (!Protocol::REQUEST_CHOICE_DUNGEON_REWARD->Send(Keys({{"1", static_cast<uint8_t>(card.Index)}}))) return;
    isCardSelect = true;
    PlaySound(E_SOUND_PLAY_CONDITION::UI_CARD_SELECT);
}

void MultiDungeonResult_RewardSelectUI::OnResult_PlayerSelect(bool isSuccess, const Record& reply,
                                                              const ResultCode* code) {
    if (code == ResultCode::OTHER_ALREADY_CHOICE) isCardSelect = false;
    if (!isSuccess) return;
    const RecordReader read("pick", *reply);
    m_OpenCardList.push_back({read.Get<int>("1"), read.Get<uint8_t>("2")});
    InAppTracker::MultiDungeonComplete(Run().createData->dungeon_id);
    if (Run().ForMultiDungeonQuest) InAppTracker::QuestDeathDragonReward(QuestCommands::MainQuestID());
}

void MultiDungeonResult_RewardSelectUI::OnFrame() {
    if (!m_OpenCardList.empty()) { // without delay, or else a taken card would look free
        OpenCard(m_OpenCardList.front());
        m_OpenCardList.pop_front();
    }
    if (!startCardSelect) return;
    const int left = std::max(0, PickSeconds - static_cast<int>(Clock::Time() - startTime));
    remainTimeText->SetText(left == 0 || GameSceneManager::Instance()->isPlayingMapEvent ? "" : std::to_string(left));
    if (left > 0) return;
    startCardSelect = false;
    if (notOpenCIDList.empty()) OnCardOpen();
    else StartLater(this, OpenTheRest());
}

bool MultiDungeonResult_RewardSelectUI::OpenCard(DungeonPick pick) {
    const auto member = std::ranges::find(rewardList, pick.cid, &DungeonRewardMember::cid);
    const bool isFree =
        pick.position >= 0 && pick.position < std::ssize(cardSlotList) && !cardSlotList[pick.position]->IsOpened;
    if (!isFree || member == rewardList.end() || !std::erase(notOpenCIDList, pick.cid)) return false;
    const auto card = cardSlotList[pick.position];
    card->Open(*member, Bound(this, [this](const auto&) {
        openCount++;
        OnCardOpen();
    }));
    if (!IsOwnCharacter(pick.cid)) return true;
    if (member->reward && member->reward->Kind() == E_GIFT_TYPE::PET) *ReviewFeedbackUI::GetReviewItem = true;
    StartLater(this, SparkleLater(card));
    return true;
}

Routine MultiDungeonResult_RewardSelectUI::SparkleLater(Ref<DungeonRewardCard> card) {
    co_yield CoroutineManager::Wait(0.3f);
    PlaySound(E_SOUND_PLAY_CONDITION::UI_CARD_ROTATE);
    card->Sparkle();
}

Routine MultiDungeonResult_RewardSelectUI::OpenTheRest() {
    for (const auto& card : cardSlotList) {
        if (card->IsOpened || notOpenCIDList.empty()) continue;
        OpenCard({notOpenCIDList.front(), card->Index});
        co_yield CoroutineManager::Wait(1);
    }
}

// End.

void MultiDungeonResult_RewardSelectUI::OnCardOpen() {
    if (openCount < rewardList.size() || std::exchange(isOver, true)) return;
    startCardSelect = false;
    remainTimeText->SetText("");
    if (GameSceneManager::Instance()->isPlayingMapEvent) {
        if (const auto quests = BattleFieldUI::Instance()->questUI) quests->OnFinishDungeonQuest();
        return CloseResult();
    }
    buttonsGO->SetActive(true);
    leaving = LeaveLater();
    StartRoutine(leaving);
}

Routine MultiDungeonResult_RewardSelectUI::LeaveLater() {
    co_yield Yield{Yield::Until::Seconds, LeaveSeconds};
    leaving = nullptr;
    if (!dungeonScene) CloseResult();
    else if (Run().IsCropDungeon()) ExitDungeon();
    else if (Run().createData->max_user_count > 1) GoToRoom();
}

void MultiDungeonResult_RewardSelectUI::OnClickExit() {
    if (leaving) StopRoutine(std::exchange(leaving, nullptr));
    ExitDungeon();
}
void MultiDungeonResult_RewardSelectUI::OnClickGoToRoom() {
    if (leaving) StopRoutine(std::exchange(leaving, nullptr));
    GoToRoom();
}

void MultiDungeonResult_RewardSelectUI::ExitDungeon() {
    if (dungeonScene) DungeonCommands::ExitMultiDungeon();
    CloseResult();
}

void MultiDungeonResult_RewardSelectUI::GoToRoom() {
    const DungeonData& dungeon = *Run().createData;
    if (Run().CostsTicket() && OwnData().GetDungeonTicket(dungeon.DungeonType()) == 0)
        return OrvaneUIManager::YesPopup(NoTicketText, Bound(this, [this] { ExitDungeon(); }));
    if (dungeonScene) dungeonScene->GoToDungeonRoom();
    Protocol::DUNGEON_READY_CLIENT->Send();
    CloseResult();
}

void MultiDungeonResult_RewardSelectUI::CloseResult() { resultUI->CloseIfNotDestoried(); }

void MultiDungeonResult_RewardSelectUI::OnDestroy() {
    OrvaneUIBase::OnDestroy();
    fixedRewards->Clear();
}

void MultiDungeonResult_RewardSelectUI::NameFields(Fields& f) {
    OrvaneUIBase::NameFields(f);
    f("titleHolder", titleHolder);
    f("cardHolder", cardHolder);
    f("buttonsGO", buttonsGO);
    f("BonusMessage", BonusMessage);
    f("rewardCardTemplate", rewardCardTemplate);
    f("remainTimeText", remainTimeText);
    f("toRoomBtn", toRoomBtn);
    f("toRoomUIButton", toRoomUIButton);
    f("fixedRewards", fixedRewards);
    f.Action("OnClickExit", &MultiDungeonResult_RewardSelectUI::OnClickExit);
    f.Action("OnClickGoToRoom", &MultiDungeonResult_RewardSelectUI::OnClickGoToRoom);
}
