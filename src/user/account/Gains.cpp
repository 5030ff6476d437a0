/*
 * Reads gold and experience from a reply, then adds the goods, the gold and the experience to the
 * account, in this order.
 */
#include "user/account/Gains.h"

#include "ground/net/wire/RecordReader.h"
#include "user/account/AccountDataManager.h"
#include "user/account/Balance.h"

#include <climits>

// Adds in 64 bits, as an int could overflow before the limit applies: INT_MAX + 5 stays INT_MAX,
// and 3 - 10 gives 0.
int Sum(int held, int gain) { return static_cast<int>(std::clamp<int64_t>(int64_t{held} + gain, 0, INT_MAX)); }

std::vector<AccountDataManager::Goods> TakeGains(const Record& reply, const GainKeys& keys) {
    const RecordReader read("gains", *reply);
    const int gold = keys.gold ? read.Get<int>(keys.gold) : 0;
    const int exp = keys.exp ? read.Get<int>(keys.exp) : 0;
    std::vector<AccountDataManager::Goods> taken;
    if (keys.goods)
        for (const Record& goods : read.Objects(keys.goods)) taken.push_back(AccountDataManager::GainGoods(goods));
    if (gold) GainGold(gold);
    if (keys.exp) GainExperience(reply, exp);
    return taken;
}
