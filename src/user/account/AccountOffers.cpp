#include "user/account/AccountDataManager.h"

#include "engine/Clock.h"
#include "ground/core/Debugs.h"
#include "ground/core/time/ServerTime.h"
#include "ground/net/Protocol.h"
#include "ground/net/RequestGuard.h"
#include "ground/net/wire/RecordReader.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "user/badges/InducingObject.h"
#include "user/badges/Notices.h"
#include "user/services/InAppTracker.h"

static constexpr int HotTimeStartedText = 262313;

void AccountDataManager::Request_HotTime(int dia) {
    static PerRun<RequestGuard> guard; // prevents a second tap from paying twice
    guard->Ask(Protocol::REQUEST_USE_HOT_TIME, Keys({{"1", dia}}),
               Bound(this, [this](const Record& reply) { OnReceiveHotTimeRequest(true, reply, nullptr); }));
}

void AccountDataManager::OnReceiveHotTimeRequest(bool isSuccess, const Record& reply, const ResultCode*) {
    if (!isSuccess) return;
    int leftTime, spent;
    RecordReader("hot time", *reply)("1", leftTime)("7", spent);
    if (IsFreeHotTime()) {
        freeHotTime = 0;
        InducingObject::StopInducing(E_SHORTCUT_ORDER_TYPE::HOTTIME);
        InAppTracker::FreeHotTime();
    } else {
        if (spent > 0) UseDia(spent);
        hot_pay_cnt++;
        TellInField(HotTimeStartedText);
        InAppTracker::PaidHotTime();
    }
    StartHotTime(leftTime);
}

void AccountDataManager::OnReceiveHotTimeRequest_ConsumableItem(bool isSuccess, const Record& reply,
                                                                const ResultCode*) {
    if (isSuccess) OnReceiveHotTimeRequest_AdReward(RecordReader("hot time", *reply).Get<int>("9"));
}

void AccountDataManager::OnReceiveHotTimeRequest_AdReward(int leftMilliseconds) {
    OrvaneUIManager::YesPopup(HotTimeStartedText);
    StartHotTime(leftMilliseconds);
}

void AccountDataManager::StartHotTime(int leftMilliseconds) {
    const double now = Clock::RealTime();
    if (hotTimeEndTime - now < 1) OnStartHotTime();
    hot_left_time = leftMilliseconds / 1000;
    hotTimeEndTime = now + static_cast<float>(hot_left_time);
    OnUpdateHotTime();
}

/// The end of limited packages is checked against the server's clock.

void AccountDataManager::InitializeLimitPackageAlarm() {
    Protocol::RESULT_USER_LIMITED_PACKAGE_START->AddEvent(this, [this](bool, const Record& push, const ResultCode*) {
        const auto package = RecordReader("limited package", *push).Or<Record>("1", {});
        if (!package || !package->ContainsKey("3")) return;
        OnLimitPackageStart(CommonUtil::LongToDateTime(RecordReader("limited package", *package).Get<int64_t>("3")));
    });
}

void AccountDataManager::AddLimitPackageTimes(const std::vector<DateTime>& times) {
    _limitPackageTimes.clear();
    for (const DateTime time : times) AddLimitPackageTime(time);
    OnLimitPackages(_limitPackageTimes);
    Debugs::Log([this] {
        std::string left;
        for (const DateTime time : _limitPackageTimes)
            left += (left.empty() ? "" : ", ") + TextOf((time - ServerTime()).TotalSeconds());
        return Format("RemainTimes: {0}", left);
    });
}

void AccountDataManager::AddLimitPackageTime(DateTime time) {
    RefreshLimitItemTime();
    _limitPackageTimes.insert(time);
}

void AccountDataManager::OnLimitPackageStart(DateTime endTime) {
    AddLimitPackageTime(endTime);
    OnLimitPackages(_limitPackageTimes);
}

void AccountDataManager::RefreshLimitItemTime() {
    _limitPackageTimes.erase(_limitPackageTimes.begin(), _limitPackageTimes.upper_bound(ServerTime()));
}
