#include "user/account/AdRewardService.h"

#include "engine/Clock.h"
#include "engine/Format.h"
#include "ground/core/Debugs.h"
#include "ground/core/PerHero.h"
#include "ground/core/config/ContentsActivationSetting.h"
#include "ground/core/config/CustomConfig.h"
#include "ground/core/time/ServerTime.h"
#include "ground/data/tables/events/AdvertisementDataManager.h"
#include "ground/net/Protocol.h"
#include "ground/net/RequestGuard.h"
#include "ground/net/ResultCode.h"
#include "ground/net/wire/RecordReader.h"
#include "user/account/AccountDataManager.h"
#include "user/character/OwnData.h"
#include "user/character/UserCharacterData.h"
#include "user/services/AdSdkSettingSelector.h"
#include "user/services/VideoAdvertiseController.h"

std::string AdRewardResultArgs::ToString() const { return Format("AdRewardResultArgs (IsSuccess:{0})", IsSuccess); }
std::string AdRewardErrorArgs::ToString() const {
    return AdRewardResultArgs::ToString() + Format("\n AdRewardErrorArgs (resultCode:{0}, videoError:{1})",
                                                   resultCode ? resultCode->Key : 0, static_cast<int>(ErrorLangID));
}
std::string InventoryExpendArgs::ToString() const {
    return AdRewardResultArgs::ToString() +
           Format("\n InventoryExpendArgs (count:{0}, nextExpRemainTimeMS:{1})", count, nextExpRemainTimeMS);
}
std::string HotTimeArgs::ToString() const {
    return AdRewardResultArgs::ToString() + Format("\n HotTimeArgs (hotTime:{0})", hotTime);
}

namespace {

constexpr int64_t Minute = 60'000; // milliseconds, like all times here

/// Milliseconds since 1970 by the server's clock, which also says when an ad was last shown. The phone's clock may be
/// wrong.
int64_t ServerMilliseconds() { return (ServerTime() - TimeSpan(9, 0, 0)).ToUnixMilliseconds(); }

struct AdRewardInstance {
    const AdvertisementData* data;
    int64_t lastShowTimestamp, nextShowTimestamp;
    int dailyCount = 0;

    int64_t CoolTime() const { return std::max<int64_t>(nextShowTimestamp - ServerMilliseconds(), 0); }
    bool ExceedsQuota() const { return data->daily_quota != 0 && dailyCount >= data->daily_quota; }
};

PerAccount<std::map<AdRewardType, AdRewardInstance>> instances;
PerRun<std::function<void()>> RewardEventHandler, AdLoadEventHandler;
PerRun<RequestGuard> asking, rewarding; // these requests may outlast the window

AdRewardInstance* FindReward(AdRewardType type) {
    const auto found = instances->find(type);
    return found == instances->end() ? nullptr : &found->second;
}

/// Rewards that are in the table but not in the server's list wait one minute.
void StartAnew() {
    using enum AdRewardType;
    instances->clear();
    const int64_t now = ServerMilliseconds();
    for (const AdRewardType type : {EXPAND_ITEM_INVEN, EXPAND_PET_INVEN, CHARGE_HOT_TIME, FREE_GACHA, FREE_PACKAGE})
        if (const AdvertisementData* data = AdvertisementDataManager::Instance()->Get(type))
            instances->emplace(type, AdRewardInstance{data, now, now + (data->interval_min >= 1 ? Minute : 0)});
}

void ApplyInfo(const Record& reply) {
    StartAnew();
    const RecordReader read("ads", *reply);
    if (!read.Has("1")) return;
    for (const Record& record : read.Objects("1")) {
        const RecordReader each("ad", *record);
        AdRewardInstance* own = FindReward(AdRewardType{each.Get<uint8_t>("1")});
        if (!own) {
            Debugs::LogError(Format("ResponseAdvertiseInfoHandler: not founded {0}.", each.Get<uint8_t>("1")));
            continue;
        }
        each("2", own->dailyCount)("3", own->lastShowTimestamp);
        own->nextShowTimestamp = own->lastShowTimestamp + own->data->interval_min * Minute;
    }
}

void OnDateChanged() {
    for (auto& [type, instance] : *instances) instance.dailyCount = 0;
}

// The effect of each reward on the account.

std::shared_ptr<AdRewardResultArgs> Expand(const RecordReader& reward, auto& slots, auto& remain, double& receivedAt) {
    const auto result = std::make_shared<InventoryExpendArgs>();
    reward("1", result->count)("2", result->nextExpRemainTimeMS);
    slots = result->count;
    remain = result->nextExpRemainTimeMS;
    receivedAt = Clock::RealTime();
    return result;
}

std::shared_ptr<AdRewardResultArgs> Execute(AdRewardType type, const RecordReader& reward) {
    const auto account = AccountDataManager::Instance();
    switch (type) {
    case AdRewardType::EXPAND_ITEM_INVEN: {
        UserCharacterData& own = OwnData();
        return Expand(reward, own.inven_count, own.inven_remain_milli, own.inven_remain_milli_rcv_time);
    }
    case AdRewardType::EXPAND_PET_INVEN:
        return Expand(reward, account->pet_inven_count, account->pet_inven_remain_milli,
                      account->pet_inven_remain_milli_rcv_time);
    case AdRewardType::CHARGE_HOT_TIME: {
        const auto result = std::make_shared<HotTimeArgs>();
        reward("1", result->hotTime);
        account->OnReceiveHotTimeRequest_AdReward(result->hotTime);
        return result;
    }
    default: return std::make_shared<AdRewardErrorArgs>();
    }
}

std::shared_ptr<AdRewardResultArgs> Gain(AdRewardType type, const Record& reply) {
    const RecordReader read("ad reward", *reply);
    if (AdRewardInstance* own = FindReward(type)) {
        own->dailyCount++;
        own->lastShowTimestamp = ServerMilliseconds();
        own->nextShowTimestamp = own->lastShowTimestamp + read.Get<int64_t>("2") + 1000;
    }
    return Execute(type, RecordReader("ad reward", *reply->GetGSObject("1")));
}

void Raise(const std::function<void()>& handler) {
    if (const auto kept = handler) kept(); // copied, as the handler may be replaced
}

} // namespace

void AdRewardService::RequestAdvertiseInfo() {
    if (!IsActivated()) return;
    static const struct : Mortal {} listener;
    Signal<>& dayReset = DayResetAction();
    dayReset.RemoveOwner(&listener);
    dayReset.Add(&listener, OnDateChanged);
    asking->Ask(Protocol::REQUEST_ADVERTISEMENT_INFO, Keys({}), ApplyInfo, [](const RequestGuard::Answer& answer) {
        if (answer.outcome == RequestGuard::Outcome::Refused)
            Debugs::LogError("REQUEST_ADVERTISEMENT_INFO failed. Ask to server team.");
    });
    AdvertiseEvents events;
    events.OnAdRewarded = [](auto) { Raise(*RewardEventHandler); };
    events.OnAdLoaded = [](auto) { Raise(*AdLoadEventHandler); };
    VideoAdvertiseController::Initialize(AdSdkSettingSelector::GetSetting(), events, RetryStrategy(3));
}

bool AdRewardService::IsActivated() {
    const auto switches = CustomConfig::ContentsActivationSetting();
    return switches && switches->OpenAdMob();
}
bool AdRewardService::IsLoaded() { return IsActivated() && VideoAdvertiseController::IsLoaded(); }

bool AdRewardService::HasReward(AdRewardType type) { return FindReward(type); }
AdRewardService::Status AdRewardService::GetStatus(AdRewardType type) {
    const AdRewardInstance* own = FindReward(type);
    return own ? Status{true, own->CoolTime(), own->dailyCount, own->data->daily_quota} : Status{};
}
bool AdRewardService::RemainCoolTime(AdRewardType type) { return GetStatus(type).cooltime > 0; }
bool AdRewardService::ExceedDailyQuota(AdRewardType type) {
    const AdRewardInstance* own = FindReward(type);
    return own && own->ExceedsQuota();
}
bool AdRewardService::IsPossibleReward(AdRewardType type) {
    return HasReward(type) && !RemainCoolTime(type) && !ExceedDailyQuota(type) && IsLoaded();
}

void AdRewardService::SetEventHandler(std::function<void()> rewardHandler, std::function<void()> adLoadHandler) {
    *RewardEventHandler = std::move(rewardHandler);
    *AdLoadEventHandler = std::move(adLoadHandler);
}
bool AdRewardService::Show() { return VideoAdvertiseController::ShowVideo() == AdReward::VideoAdError::None; }

Promise<std::shared_ptr<AdRewardResultArgs>> AdRewardService::RequestReward(AdRewardType type) {
    using Result = std::shared_ptr<AdRewardResultArgs>;
    Debugs::Log("AdReward: RequestAdvertisementReward");
    Promise<Result> promise;
    const auto gained = std::make_shared<Result>();
    const bool asked = rewarding->Ask(
        Protocol::REQUEST_ADVERTISEMENT_REWARD, Keys({{"1", static_cast<uint8_t>(type)}}),
        [=](const Record& reply) { *gained = Gain(type, reply); },
        [=](const RequestGuard::Answer& answer) mutable {
            if (answer.outcome == RequestGuard::Outcome::Late) return; // the reply may still come
            promise.Resolve(*gained ? *gained : std::make_shared<AdRewardErrorArgs>(answer.code));
        });
    if (!asked) promise.Resolve(std::make_shared<AdRewardErrorArgs>());
    return promise;
}
