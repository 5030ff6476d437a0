#include "engine/Clock.h"
#include "game/chat/ChatCommands.h"
#include "game/chat/ChattingUI.h"
#include "game/events/AccountGuideAchieveInfo.h"
#include "game/events/AchieveDataManager.h"
#include "game/events/ConnectRewardDataManager.h"
#include "game/events/EventManager.h"
#include "game/events/FreeDrawTimers.h"
#include "game/events/RestRewardDataManager.h"
#include "game/friends/FriendManager.h"
#include "game/hub/MultiGameManager.h"
#include "game/tutorial/TutorialManager.h"
#include "ground/core/Resubscribe.h"
#include "ground/core/edition/Project.h"
#include "ground/core/time/ServerTime.h"
#include "ground/data/tables/housing/HousingDataManager.h"
#include "ground/data/texts/RefusalTexts.h"
#include "ground/data/texts/TextReplacer.h"
#include "ground/net/NetworkManager.h"
#include "ground/net/wire/RecordReader.h"
#include "user/account/AccountDataManager.h"
#include "user/account/AccountLimitInfo.h"
#include "user/account/DailyTradeInfo.h"
#include "user/account/GroupPurcaseInfo.h"
#include "user/badges/InducingObject.h"
#include "user/house/AccountHouseInfo.h"
#include "user/services/ReviewFeedbackUI.h"

namespace {

/// The account's packed data. Newer servers append groups of values, which are only read if they exist.
struct Block : RecordReader::ByteReader {
    uint8_t Byte() { return Next<uint8_t>(); }
    int16_t Short() { return Next<int16_t>(); }
    int Int() { return Next<int>(); }
    int64_t Long() { return Next<int64_t>(); }
    int diamonds = 0; // these values are applied in ReadTail
    int64_t serverTime = 0;
    std::optional<int> trades;
};

AccountDataManager& Account() { return *AccountDataManager::Instance(); }

void ReadPurse(Block& in) {
    AccountDataManager& account = Account();
    FriendManager& friends = *FriendManager::Instance();
    in(account.UserID)(account.SlotCount);
    in.Skip(1);
    in(in.diamonds);
    friends.SetFriendPoint(in.Int());
    in (*friends.DailyBuddyPointRemain)(*friends.DailyFriendDeleteRemain);
    in.Skip(4);
    in(account.pet_inven_remain_milli);
    account.pet_inven_remain_milli_rcv_time = Clock::RealTime();
    account.SetMileage(in.Int());
    in(account.MainCharCID)(account.HonorPoint);
}

void ReadProgress(Block& in) {
    AccountDataManager& account = Account();
    for (int& flags : account.accountBoardDataArr) in(flags);
    TutorialManager::Instance()->SetTutorialStep(in.Byte());
    in(account.portalQuestStep)(account.portalQuestState);
    in(account.hiddenPortalQuestInfo)(account.hiddenPortalQuestState)(account.hiddenPortalQuestPos);
}

void ReadHouse(Block& in) {
    Account().AccountHouse = std::make_shared<AccountHouseInfo>();
    AccountHouseInfo& house = *Account().AccountHouse;
    in(house.house_map_index)(house.furniture_inven_count)(house.how_much_use_like)(house.how_much_help_crop);
    in(house.house_highest_deco_point)(house.house_option_id);
    const auto* option = HousingDataManager::Instance()->GetHouseOptionDataByID(house.house_option_id);
    house.SetHouse_deco_point(option ? option->furni_point : 0);
}

void ReadRewards(Block& in) {
    const auto dice = ConnectRewardDataManager::Instance();
    const auto rest = RestRewardDataManager::Instance();
    const auto draws = FreeDrawTimers::Instance();
    in (*dice->Connect_Time) (*rest->Rest_Point)(*rest->Rest_Day_Limit);
    dice->SetDay_Connect_Time(in.Int());
    draws->SetFreePetTime(in.Long());
    draws->SetFreeNormalPetLeftTime(in.Long());
    in(*draws->FreeNormalPetCnt);
}

void ReadDay(Block& in) {
    AccountDataManager& account = Account();
    account.free_left_time = in.Int() / 1000;
    account.SetIsGetAllClearReward(in.Next<int8_t>());
    account.SetDailyMissionDailyCnt(in.Next<int8_t>());
    account.SetDailyMissionSubCnt(in.Next<int8_t>());
    account.SetDailyMissionMultCnt(in.Next<int8_t>());
    account.SetDailyMissionCollectCnt(in.Next<int8_t>());
}

void ReadGoalEvents(Block& in) {
    constexpr int count = 5;
    const auto events = EventManager::Instance();
    events->ClearGoalEvents();
    for (int i = 0; i < count; i++) events->CreateGoalEventAndSetInProgress(in.Byte() == 1);
    for (int i = 0; i < count; i++) {
        const int season = in.Int(), eventId = in.Int(), value = in.Int();
        events->SetGoalEventInfo(i, season, eventId, value);
    }
}

void ReadCounts(Block& in) {
    AccountDataManager& account = Account();
    account.questRwdPackPurchaseCnt = in.Byte();
    account.levelRwdPackPurchaseCnt = in.Byte();
    in(account.StorageCount)(account.pet_inven_count)(in.serverTime);
    const uint8_t attendance = in.Byte();
    account.SetAttendanceRewardID(attendance, in.Short());
    account.SetBlueDia(in.Long());

    const auto dice = ConnectRewardDataManager::Instance();
    dice->SetFree_Dice_Cnt(in.Byte());
    if (dice->isFreeDice()) dice->OnFreeDice();
    InducingObject::Inducing(E_SHORTCUT_ORDER_TYPE::CONNECTREWARD, dice->isFreeDice());
    in.Skip(9);
}

void ReadLaterGroups(Block& in) {
    AccountDataManager& account = Account();
    if (in.Has(2)) in.Skip(2);
    if (in.Has(2)) in.trades = in.Short();
    in(account.firstVisitMapBitFlag);
    if (in.Has(8)) FreeDrawTimers::Instance()->SetFreeBlueDiaPetTime(in.Long());
    if (in.Has(34)) {
        const int sequence = in.Int(), seeds = in.Int();
        std::array<AccountNightmareInfo::Quest, 2> quests;
        for (auto& quest : quests) in(quest.id)(quest.condition1)(quest.condition2)(quest.state);
        account.NightmareInfo.InitData(sequence, seeds, quests);
    }
    in.Skip(1);
    std::vector<uint8_t> guideStates(20);
    for (uint8_t& state : guideStates) in(state);
    GuideAchieveInfo().Init(guideStates);
}

void ReadTail(Block& in) {
    if (in.Has(4)) {
        const int paid = in.Int();
        if (AccountDataManager::KeepsPaidDiaApart()) {
            Account().SetPaidDia(paid);
            Account().SetFreeDia(in.diamonds);
        } else {
            Account().SetFreeDia(static_cast<int>(int64_t{paid} + in.diamonds));
        }
    }
    if (in.Has(1)) SetServerDayTime(in.serverTime, in.Next<int8_t>());
    if (in.trades) Account().DailyTradeCount().Init(*in.trades); // valid until the server's midnight
    if (in.Has(8)) Account().SetNextChangeChannelTime(in.Long());
    if (in.Has(1) && Project::currentType() == ProjectType::Halden_Japan)
        *ReviewFeedbackUI::CompletedReview = in.Byte() == 1;
}

void ReadDailyGoods(const RecordReader& read) {
    AccountDataManager& account = Account();
    if (!read.Has("eg")) return account.SetIsDailyPurchase(false);
    const auto goods = read.Objects("eg");
    if (goods.empty()) return;
    RecordReader("daily goods", *goods.front())("2", account.canRecieveDailyGoods)("3", account.dailyGoodsCount);
    if (account.dailyGoodsCount > 250 && account.canRecieveDailyGoods) account.SetIsDailyPurchase(false);
    if (account.canRecieveDailyGoods) InducingObject::StartInducing(E_SHORTCUT_ORDER_TYPE::PACKAGE);
}

void ReadGroupPurchase(const RecordReader& read) {
    auto& info = Account().groupPurcaseInfo;
    if (!read.Has("gb_s")) info = std::make_shared<GroupPurcaseInfo>(false, -1, DateTime());
    else
        info = std::make_shared<GroupPurcaseInfo>(true, read.Get<int>("gb_s"),
                                                  DateTime::UtcNow().AddMilliseconds(read.Get<int64_t>("gb_r")));
    info->needRequestRewardInfo = read.Has("gb");
}

} // namespace

void MultiGameManager::onResponseUserInfo(bool isSuccess, const Record& reply, const ResultCode*) try {
    if (!isSuccess) return;
    const RecordReader read("account", *reply);
    Block in{read.Bytes("1")};
    for (const auto group : {ReadPurse, ReadProgress, ReadHouse, ReadRewards}) group(in);
    Account().SetMainCharName(read.Get<std::string>("2"));
    AchieveDataManager::Instance()->SetUserAchieveData(read.Or<std::shared_ptr<ByteArray>>("ad", {}));
    Account().isCheckAttendanceReward = true;
    for (const auto group : {ReadDay, ReadGoalEvents, ReadCounts, ReadLaterGroups}) group(in);
    ReadDailyGoods(read);
    ReadTail(in);
    ReadGroupPurchase(read);
    if (read.Has("cl")) ChattingUI::AddSystemMsg(ChatCommands::TimeLeftText(read.Get<int64_t>("cl")));

    Resubscribe(DayResetAction(), ConnectRewardDataManager::Instance(),
                &ConnectRewardDataManager::ResetConnectRewardData);
    Resubscribe(DayResetAction(), FreeDrawTimers::Instance(), &FreeDrawTimers::ResetNormalPet);
    Resubscribe(DayResetAction(), Ref(this), &MultiGameManager::ResetAccountData);
    Account().InitMegaphoneCoolTime();
    Account().AccountLimitInfo().Reset();
    NetworkManager::Instance()->OnLoadUserInfo();
} catch (const FormatError&) {
    // Without the complete account data, nobody can play.
    NetworkManager::Instance()->Execute_RestartApp(eNetworkConnectType::DEFAULT,
                                                   cText::GetText(RefusalTexts::SomethingWentWrong));
    throw;
}
