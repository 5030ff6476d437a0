#include "user/account/AccountNightmareInfo.h"

#include "engine/Numbers.h"
#include "ground/core/time/CoroutineManager.h"
#include "ground/core/time/ServerTime.h"
#include "ground/data/tables/quests/QuestDataManager.h"
#include "ground/data/texts/RefusalTexts.h"
#include "ground/net/AskAndTell.h"
#include "ground/net/NetworkManager.h"
#include "ground/net/Protocol.h"
#include "ground/net/ResultCode.h"
#include "ground/net/wire/RecordReader.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/scenes/GameSceneManager.h"
#include "user/account/AccountDataManager.h"
#include "user/account/AccountLimitInfo.h"
#include "user/account/Gains.h"
#include "user/character/quests/CommonUtilQuests.h"
#include "user/goods/Purse.h"

using Service = AccountNightmareInfo;
using enum NMQuestClearState;
using enum NMQuestChangeEvent;

static constexpr int OverText = 269451;

static const QuestData* QuestRow(int questID) { return QuestDataManager::Instance()->GetQuestData_ByQuestID(questID); }

// The quests that an NPC offers.

bool NPCNMQuestData::UseDailyCount() const { return questData->daily_max_count != 0; }
bool NPCNMQuestData::UsePeriodCount() const { return questData->period_max_count != 0; }
int NPCNMQuestData::MaxClearCount() const {
    return UseDailyCount() ? questData->daily_max_count : questData->period_max_count;
}
bool NPCNMQuestData::IsFullyCleared() const { return MaxClearCount() != 0 && clearCount >= MaxClearCount(); }

Observable<INightmareQuestService::Answer> INightmareQuestService::RequestWholeQuestList() {
    return Observable<Answer>::Return({});
}

std::vector<INightmareQuestService::Offer> INightmareQuestService::ReadOffers(const GSObject& npc) const {
    const RecordReader read("nightmare quests", npc);
    const auto countAt = [&](const char* key, size_t bytes, size_t index) {
        const auto counts = read.Or<std::shared_ptr<ByteArray>>(key, {});
        if (!counts || (index + 1) * bytes > counts->Bytes.size()) return 0;
        const uint8_t* at = counts->Bytes.data() + index * bytes;
        return bytes == 1 ? int{*at} : int{BigEndian::Read<int16_t>(at)};
    };
    const std::vector<Progress> running = GetProgressingInfo();
    std::vector<Offer> offers;
    for (const Record& each : read.Objects("2")) {
        const int id = each->GetInt("1");
        if (!QuestRow(id)) continue;
        const auto progress = std::ranges::find(running, id, &Progress::questID);
        Offer offer = std::make_shared<NPCNMQuestData>();
        if (progress != running.end()) {
            const auto own = std::make_shared<ProgressingNMQuestData>();
            own->condition1 = progress->questCondition1;
            own->condition2 = progress->questCondition2;
            own->isCleared = progress->isCleared;
            own->isExpired = progress->isExpired;
            offer = own;
        }
        offer->questID = id;
        offer->questIndex = each->GetByte("2");
        offer->questData = QuestRow(id);
        offer->clearCount = offer->UsePeriodCount()  ? countAt("4", 2, offer->questIndex)
                            : offer->UseDailyCount() ? countAt("3", 1, offer->questIndex)
                                                     : 0;
        offers.push_back(offer);
    }
    return offers;
}

// The account's quests.

void Service::InitData(int season, int seedCount, const std::array<Quest, 2>& open) {
    if (!std::exchange(isListening, true)) {
        Protocol::JOIN_GAME_MAP->AddEvent(this, [this](bool, const auto&, const ResultCode*) {
            if (std::exchange(doInitialSeasonSync, false)) RequestNightmareInfo();
        });
        Protocol::NIGHTMARE_QUEST_NEW_SEASON->AddEvent(this, [this](bool isSuccess, const auto& push, auto) {
            if (isSuccess) OnNightmareSeasonStart(push->ContainsKey("1"));
        });
        DayResetAction().Add(this, [this] { onDayChanged.Next(); });
        NetworkManager::Instance()->OnRestartApp.Add(this, [this] {
            StopPeriod();
            doInitialSeasonSync = true;
        });
    }
    nightmareSeq = season;
    morphSeedCount = seedCount;
    for (const int pos : {1, 2}) {
        const Quest& quest = open[static_cast<size_t>(pos - 1)];
        SetNewQuest(pos, std::abs(quest.id));
        Progress& slot = SlotAt(pos);
        if (!slot.questID) continue;
        slot.isExpired = quest.id < 0;
        slot.questCondition1 = quest.condition1;
        slot.questCondition2 = quest.condition2;
        slot.questState = NMQuestClearState{quest.state};
    }
    onInit.Next(GetProgressingInfo());
}

void Service::SetNewQuest(int questPos, int questID) {
    SlotAt(questPos) = {.questID = QuestRow(questID) ? questID : 0, .questPos = questPos};
}

static bool IsCleared(const Service::Progress& quest) {
    const QuestData* row = QuestRow(quest.questID);
    if (!row) return false;
    const int conditions = row->GetCondition(1).Present() + row->GetCondition(2).Present();
    return conditions == 0 || quest.questState == (conditions == 1 ? Clear1st : ClearBoth);
}

std::vector<Service::Progress> Service::GetProgressingInfo() const {
    std::vector<Progress> quests;
    for (const Progress& slot : *slots)
        if (slot.questID) {
            quests.push_back(slot);
            quests.back().isCleared = IsCleared(slot);
        }
    return quests;
}

void Service::Tell(NMQuestChangeEvent event, int questPos, bool hasNewState) {
    Progress quest = SlotAt(questPos);
    quest.isCleared = IsCleared(quest);
    onQuestChanged.Next({event, quest, hasNewState});
}

void Service::ProcessCharQuestInfoPacket(const GSArray& progress) {
    std::array<bool, 2> touched{}, changed{};
    for (const auto& each : progress) {
        const Record step = each.GetGSObject();
        const size_t at = step->GetByte("1") == 1 ? 0 : 1;
        Progress& slot = (*slots)[at];
        (step->GetByte("2") == 1 ? slot.questCondition1 : slot.questCondition2)++;
        const auto state =
            NMQuestClearState{static_cast<uint8_t>(static_cast<uint8_t>(slot.questState) | step->GetByte("3"))};
        changed[at] |= std::exchange(slot.questState, state) != state;
        touched[at] = true;
    }
    for (const int pos : {1, 2})
        if (touched[static_cast<size_t>(pos - 1)])
            Tell(NMQuestChangeEvent::Change, pos, changed[static_cast<size_t>(pos - 1)]);
}

// The season.

static const Purse seeds(
    E_GIFT_TYPE::MORPH_SEED,
    []() -> int64_t { return AccountDataManager::Instance()->NightmareInfo.GetMorpSeedCount(); },
    [](int64_t balance) { AccountDataManager::Instance()->NightmareInfo.SetMorpSeedCount(static_cast<int>(balance)); });

NightmareType Service::GetNightmareType() const {
    return nightmareSeq == 0       ? NightmareType::NotInProgress
           : nightmareSeq % 2 == 0 ? NightmareType::Black
                                   : NightmareType::White;
}

void Service::ProcessNightmaerQuestInfoPacket(const GSObject& season) {
    const RecordReader read("nightmare season", season);
    const int sequence = read.Get<int>("1");
    nextPeriodQuestStartTime = CommonUtil::LongToDateTime(read.Get<int64_t>("2"));
    nextPeriodShopStartTime = CommonUtil::LongToDateTime(read.Get<int64_t>("3"));
    if (std::exchange(*nightmareSeq, sequence) != sequence) ExpireNightmare();
    if (nightmareSeq != 0 && !isPeriodRunning) {
        isPeriodRunning = true;
        CoroutineManager::Instance()->AddCoroutine(CoroutineManager::Instance(), UntilThePeriodEnds(periodRun));
    }
}

Routine Service::UntilThePeriodEnds(int run) {
    co_yield CoroutineManager::WWW(
        [this, run] { return run != periodRun || ServerTime() >= nextPeriodQuestStartTime; });
    if (run != periodRun) co_return;
    nightmareSeq = 0;
    ExpireNightmare();
}

void Service::StopPeriod() {
    periodRun++;
    isPeriodRunning = false;
}

/// Marks the account's quests as belonging to a past season. Observers then request the current season.
void Service::ExpireNightmare() {
    StopPeriod();
    for (Progress& slot : *slots) slot.isExpired = slot.questID != 0;
    onNightmareSeqChanged.Next();
}

void Service::TakeSeason(const Record& reply) {
    if (reply->ContainsKey("1")) ProcessNightmaerQuestInfoPacket(*reply->GetGSObject("1"));
}

void Service::OnNightmareSeasonStart(bool isNewSeason) {
    const float delay = Random::Range(0.0f, 60.0f);
    CoroutineManager::Instance()->AddCoroutine(CoroutineManager::Instance(), AskLater(isNewSeason, delay));
}

Routine Service::AskLater(bool isNewSeason, float delay) {
    co_yield CoroutineManager::Wait(delay);
    const GameScene* scene = GameSceneManager::Instance()->CurScene();
    if (scene == GameScene::Lobby || scene == GameScene::Login || scene == GameScene::DataCheck)
        co_return; // nobody is playing
    if (isNewSeason) {
        AccountDataManager::Instance()->AccountLimitInfo().ResetNightmare();
        morphSeedCount = 0;
    }
    RequestNightmareInfo();
}

// Requests.

Observable<Service::Answer> Service::Request(const Protocol* command, Record payload, Take take) {
    return Observable<Answer>([=, this](const Observer<Answer>& out) {
        const auto tell = [=, this](const RequestGuard::Answer& answer) {
            if (!answer) TakeRefusal(command, answer.code);
            out.Next({bool(answer), answer.reply, answer.code, std::exchange(nextQuest, std::nullopt),
                      std::exchange(gains, {})});
            out.Complete();
        };
        AskAndTell(guards[command], command, payload, take, tell);
    });
}

void Service::TakeRefusal(const Protocol* command, const ResultCode* code) {
    const bool isReward = command == Protocol::NIGHTMARE_QUEST_REWARD;
    const bool tells = isReward || command == Protocol::NIGHTMARE_QUEST_LIST_ALL;
    const bool expires = command != Protocol::NIGHTMARE_QUEST_ACCEPT && command != Protocol::NIGHTMARE_QUEST_GIVEUP;
    if (code == ResultCode::NOT_IN_PROGRESS && isReward) OrvaneUIManager::YesPopup(OverText);
    else if (code == ResultCode::NOT_IN_PROGRESS && expires) {
        nightmareSeq = 0;
        ExpireNightmare();
    } else if (code == ResultCode::NOT_ENOUGH_INVENTORY && tells) OrvaneUIManager::YesPopup(RefusalTexts::BagFull);
    else if (code == ResultCode::NOT_ENOUGH_PET_INVENTORY && tells)
        OrvaneUIManager::YesPopup(RefusalTexts::NoRoomForPet);
}

void Service::RequestNightmareInfo() {
    StopPeriod();
    Request(Protocol::NIGHTMARE_QUEST_INFO, Keys({}), [this](const Record& reply) {
        TakeSeason(reply);
    }).Subscribe(this, [] {});
}

Observable<Service::Answer> Service::RequestWholeQuestList() {
    return Request(Protocol::NIGHTMARE_QUEST_LIST_ALL, Keys({}), [this](const Record& reply) { TakeSeason(reply); });
}

Observable<bool> Service::RequestNPCQuestList(int npcID) {
    const auto take = [this](const Record& reply) {
        TakeSeason(reply);
        npcNMQuestDataList = ReadOffers(*reply);
    };
    return Request(Protocol::NIGHTMARE_QUEST_LIST, Keys({{"1", npcID}}), take).Select([](const Answer& answer) {
        return answer.isSuccess;
    });
}

Observable<Service::Answer> Service::RequestAcceptQuest(int npcID, int questID) {
    return Request(Protocol::NIGHTMARE_QUEST_ACCEPT, Keys({{"1", *nightmareSeq}, {"2", npcID}, {"3", questID}}),
                   [this, questID](const Record& reply) {
                       for (const int pos : {1, 2}) {
                           const std::string key = std::to_string(pos);
                           if (!reply->ContainsKey(key) || reply->GetInt(key) != questID) continue;
                           SetNewQuest(pos, questID);
                           Tell(Add, pos);
                       }
                   });
}

void Service::Empty(int questID) {
    const auto slot = std::ranges::find(*slots, questID, &Progress::questID);
    if (!questID || slot == slots->end()) return;
    const int pos = slot->questPos;
    SetNewQuest(pos, 0);
    Tell(Remove, pos);
}

Observable<Service::Answer> Service::RequestGiveUpQuest(int questID) {
    return Request(Protocol::NIGHTMARE_QUEST_GIVEUP, Keys({{"1", questID}}),
                   [this, questID](const Record&) { Empty(questID); });
}

Observable<Service::Answer> Service::RequestClearQuest(int questID) {
    return Request(Protocol::NIGHTMARE_QUEST_REWARD, Keys({{"1", *nightmareSeq}, {"2", questID}}),
                   [this, questID](const Record& reply) { TakeReward(reply, questID); });
}

void Service::TakeReward(const Record& reply, int questID) {
    gains = TakeGains(reply, {.goods = "qd", .gold = "6", .exp = reply->ContainsKey("7") ? "7" : nullptr});
    Empty(questID);
    for (const int pos : {1, 2}) {
        const std::string key = std::to_string(pos);
        if (!reply->ContainsKey(key)) continue;
        SetNewQuest(pos, reply->GetInt(key));
        Tell(Add, pos);
        nextQuest = SlotAt(pos);
    }
}
