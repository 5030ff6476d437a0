#include "user/account/AccountLimitInfo.h"

#include "engine/Promise.h"
#include "ground/core/Debugs.h"
#include "ground/data/tables/guild/GuildShopData.h"
#include "ground/data/tables/shops/CashShopDataManager.h"
#include "ground/net/Protocol.h"
#include "ground/net/wire/GSObjectUtil.h"
#include "ground/net/wire/RecordReader.h"

using enum E_LIMIT_TYPE;

AccountLimitInfo::Counts* AccountLimitInfo::CountsOf(E_LIMIT_TYPE kind) {
    return static_cast<size_t>(kind) < counts.size() ? &counts[static_cast<size_t>(kind)] : nullptr;
}

void AccountLimitInfo::GetLimitInfo(E_LIMIT_TYPE kind, OnCounts callback, Work failWork) {
    const Counts* table = CountsOf(kind);
    if (!table) return;
    const auto answer = [table, callback] {
        if (callback) callback(*table);
    };
    if (isInited) answer();
    else RequestLimitInfo(answer, failWork);
}

void AccountLimitInfo::GetItemShopLimitInfo(OnCounts callback, Work failWork) {
    GetLimitInfo(CASH_ITEM, callback, failWork);
}
void AccountLimitInfo::GetGuildLimitInfo(OnCounts callback, Work failWork) { GetLimitInfo(GUILD, callback, failWork); }
void AccountLimitInfo::GetBillingLimitInfo(OnCounts callback, Work failWork) {
    GetLimitInfo(BILLING, callback, failWork);
}
void AccountLimitInfo::GetMakeLimitDicInfo(OnCounts callback, Work failWork) { GetLimitInfo(MAKE, callback, failWork); }

Promise<const AccountLimitInfo::Counts*> AccountLimitInfo::GetMakeLimitInfo() {
    const Promise<const Counts*> promise;
    GetLimitInfo(MAKE, [promise](const Counts& table) { promise.Resolve(&table); }, [promise] { promise.Reject(); });
    return promise;
}

void AccountLimitInfo::RequestLimitInfo(Work onComplete, Work failWork) {
    const auto answered = [onComplete, failWork](const RequestGuard::Answer& answer) {
        if (const Work& next = answer ? onComplete : failWork) next();
    };
    guards.Free().Ask(Protocol::REQUEST_ITEMSHOP_LIMIT_LIST, Keys({}),
                      Bound(this, [this](const Record& reply) { Load(reply); }), answered);
}

void AccountLimitInfo::Load(const std::shared_ptr<GSObject>& reply) {
    counts = ReadRecord("AccountLimitInfo", reply, [&] {
        auto loaded = counts;
        if (reply->ContainsKey("1"))
            for (const GSDataWrapper& value : *reply->GetGSArray("1")) {
                const auto& entry = value.GetGSObject();
                if (const size_t kind = GSObjectUtil::GetByte(entry, "3"); kind < loaded.size())
                    loaded[kind][GSObjectUtil::GetShort(entry, "1")] = GSObjectUtil::GetByte(entry, "2");
            }
        return loaded;
    });
    isInited = true;
    for (const E_LIMIT_TYPE kind : {CASH_ITEM, GUILD, BILLING})
        for (const auto& [prodId, count] : *CountsOf(kind)) ScheduleReset(kind, prodId);
}

void AccountLimitInfo::ScheduleReset(E_LIMIT_TYPE kind, int16_t prodId) {
    const auto schedule = [&](const auto* product) {
        if (product) prodDayTypeCache[DAY_TYPE{product->limit_day_type}].emplace(kind, prodId);
    };
    if (kind == GUILD) schedule(FindGuildProduct(prodId));
    else schedule(CashShopDataManager::Instance()->GetCashShopData(prodId));
}

void AccountLimitInfo::RegisterLimitInfo(E_LIMIT_TYPE kind, int16_t prodId, uint8_t cnt) {
    Counts* table = CountsOf(kind);
    if (!table) return;
    if (!table->contains(prodId) && kind != MAKE) ScheduleReset(kind, prodId);
    (*table)[prodId] += cnt;
}

void AccountLimitInfo::ProcessDailyCalculate(bool isDailyReset, bool isWeeklyReset, bool isMonthlyReset) {
    if (!isInited) return;
    if (isDailyReset) Clear(DAY_TYPE::DAY);
    if (isWeeklyReset) Clear(DAY_TYPE::WEEK);
    if (isMonthlyReset) Clear(DAY_TYPE::MONTH);
    OnDayResetAccount();
}

void AccountLimitInfo::ResetNightmare() {
    Clear(DAY_TYPE::NIGHTMARE_SEASON);
    OnDayResetAccount();
}

void AccountLimitInfo::Clear(DAY_TYPE dayType) {
    for (const auto& [kind, prodId] : prodDayTypeCache[dayType]) (*CountsOf(kind))[prodId] = 0;
}

void AccountLimitInfo::Reset() {
    isInited = false;
    counts = {};
    prodDayTypeCache.clear();
}
