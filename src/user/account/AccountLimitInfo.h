#pragma once
#include "engine/Signal.h"
#include "ground/core/Hook.h"
#include "ground/net/RequestGuards.h"

#include <array>
#include <map>
#include <set>

class GSObject;
struct GuildShopData;
template <class T>
class Promise;

/// CASH_ITEM and BILLING count the cash shop's products: those bought with in-game currency, and with real money.
enum class E_LIMIT_TYPE : uint8_t { CASH_ITEM = 0, GUILD = 1, BILLING = 2, MAKE = 3 };
/// When a count is reset to 0.
enum class DAY_TYPE : uint8_t { NONE = 0, DAY = 1, WEEK = 2, MONTH = 3, NIGHTMARE_SEASON = 4 };

/// Returns a product's row in the guild shop's table.
inline constinit Hook<const GuildShopData*(int prodId)> FindGuildProduct;

/// How often the account has bought or crafted each limited product. The list is requested when it is first needed.
class AccountLimitInfo : public Mortal {
public:
    using Counts = std::map<int16_t, uint8_t>; // by product id; a product that is missing was never bought
    using OnCounts = std::function<void(const Counts&)>;
    using Work = std::function<void()>;

    bool isInited = false;
    Signal<> OnDayResetAccount; // counts were reset: shops refresh their lists

    /// Passes the current counts to the callback, immediately if they are already loaded. `failWork` is called if the
    /// request fails or takes too long.
    void GetLimitInfo(E_LIMIT_TYPE kind, OnCounts callback, Work failWork = {});
    void GetItemShopLimitInfo(OnCounts callback, Work failWork = {});
    void GetGuildLimitInfo(OnCounts callback, Work failWork = {});
    void GetBillingLimitInfo(OnCounts callback, Work failWork = {});
    void GetMakeLimitDicInfo(OnCounts callback, Work failWork = {});
    Promise<const Counts*> GetMakeLimitInfo();
    void RequestLimitInfo(Work onComplete, Work failWork = {});

    void RegisterLimitInfo(E_LIMIT_TYPE kind, int16_t prodId, uint8_t cnt);

    void ProcessDailyCalculate(bool isDailyReset, bool isWeeklyReset, bool isMonthlyReset);
    void ResetNightmare();
    void Clear(DAY_TYPE dayType);
    void Reset(); // discards all counts, which are requested again when needed

private:
    Counts* CountsOf(E_LIMIT_TYPE kind); // null for an unknown kind
    void Load(const std::shared_ptr<GSObject>& reply);
    void ScheduleReset(E_LIMIT_TYPE kind, int16_t prodId);

    std::array<Counts, 4> counts; // by kind
    RequestGuards guards;
    std::map<DAY_TYPE, std::set<std::pair<E_LIMIT_TYPE, int16_t>>> prodDayTypeCache;
};
