// The account's progress on the dice board.
#include "engine/Clock.h"
#include "game/events/ConnectRewardDataManager.h"
#include "ground/data/tables/constants/BasisType.h"
#include "ground/net/Protocol.h"
#include "ground/net/wire/RecordReader.h"
#include "user/account/AccountDataManager.h"
#include "user/account/Balance.h"
#include "user/badges/InducingObject.h"
#include "user/services/InAppTracker.h"

static constexpr auto Badge = E_SHORTCUT_ORDER_TYPE::CONNECTREWARD;

static int FreeThrows() { return BasisType::CONNECT_REWARD_FREE_DICE_MAX_COUNT->GetInt(); }
static int PaidThrows() { return BasisType::CONNECT_REWARD_DIA_DICE_MAX_COUNT->GetInt(); }
static int SecondsAThrow() { return BasisType::CONNECT_REWARD_GET_MIN->GetInt(); }

void ConnectRewardDataManager::SetFree_Dice_Cnt(int used) {
    freeDiceCnt = used;
    if (used >= FreeThrows()) InducingObject::StopInducing(Badge);
}

int ConnectRewardDataManager::Day_Connect_Time() const {
    return dayConnectTime + (syncedAt < 0 ? 0 : static_cast<int>(Clock::RealTime() - syncedAt));
}
void ConnectRewardDataManager::SetDay_Connect_Time(int seconds) {
    dayConnectTime = seconds;
    syncedAt = Clock::RealTime();
}

int ConnectRewardDataManager::Connect_Left_Time() const { return (SecondsAThrow() - Day_Connect_Time()) / 60 + 1; }
bool ConnectRewardDataManager::isFreeDice() const {
    return freeDiceCnt < FreeThrows() && Day_Connect_Time() >= SecondsAThrow();
}

int ConnectRewardDataManager::GetPrice() const {
    if (Dia_Dice_Cnt >= PaidThrows()) return 0;
    return BasisType::REWARD_DICE_DEFAULT_PRICE->GetInt() +
           BasisType::CONNECT_REWARD_DICE_RATE_PRICE->GetInt() * Dia_Dice_Cnt;
}

void ConnectRewardDataManager::TakeCounts(const GSObject& reply) {
    const RecordReader read("the dice board", reply);
    read("1", *Connect_Time)("5", *Connect_Cycle_Cnt);
    SetFree_Dice_Cnt(FreeThrows() - read.Get<int>("3"));
    Connect_Pos = read.Get<uint8_t>("4");
    Dia_Dice_Cnt = PaidThrows() - read.Get<uint8_t>("6");
}

void ConnectRewardDataManager::RequestGetConnectInfo(std::function<void()> afterWork) {
    synchronising.Ask(Protocol::REQUEST_GET_CONNECT_INFO, Keys({}),
                      Bound(this, [this, afterWork = std::move(afterWork)](const Record& reply) {
                          SetDay_Connect_Time(RecordReader("the dice board", *reply).Get<int>("2"));
                          TakeCounts(*reply);
                          if (afterWork) afterWork();
                      }));
}

void ConnectRewardDataManager::ResultGetConnectReward(int dia, std::function<void(int, bool)> afterWork) {
    throwing.Ask(Protocol::RESULT_GET_CONNECT_REWARD, Keys({{"1", dia}}),
                 Bound(this, [this, dia, afterWork = std::move(afterWork)](const Record& reply) {
                     SetDay_Connect_Time(dia > 0 ? Day_Connect_Time() : 0); // a free throw restarts the waiting time
                     TakeCounts(*reply);
                     DeductPrice(PayType::DIA, dia);
                     InducingObject::StopInducing(Badge); // hide the badge; the next check shows it again if needed
                     wasFree = false;
                     const RecordReader read("a throw", *reply);
                     if (afterWork) afterWork(read.Get<uint8_t>("d"), read.Get<bool>("f"));
                     InAppTracker::ConnectReward();
                 }));
}

void ConnectRewardDataManager::ResetConnectRewardData() {
    Dia_Dice_Cnt = 0;
    SetFree_Dice_Cnt(0);
    SetDay_Connect_Time(0);
}

void ConnectRewardDataManager::OnFrame() {
    if (syncedAt < 0 || (timer -= Clock::DeltaTime()) > 0) return;
    timer = 1;
    const bool isFree = isFreeDice();
    if (InducingObject::IsNowInducing(Badge) != isFree) InducingObject::Inducing(Badge, isFree);
    if (isFree && !std::exchange(*wasFree, isFree)) OnFreeDice();
    wasFree = isFree;
}
