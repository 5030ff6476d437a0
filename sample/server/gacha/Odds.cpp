#include "sample/server/gacha/Odds.h"

#include "ground/data/tables/items/ItemData_DB.h"
#include "ground/data/tables/jobs/CommonUtilJobs.h"
#include "ground/data/tables/pets/PetBookData_DB.h"
#include "sample/files/SampleTables.h"
#include "sample/server/events/EventBoard.h"
#include "sample/server/items/Wearing.h"

#include <optional>
#include <random>

using enum E_GIFT_TYPE;
using Prizes = std::vector<Odds::Prize>;

namespace {

const Prizes pets{
    {{PET, 9001, 1}, 260}, {{PET, 9003, 1}, 260}, {{PET, 9011, 1}, 200}, // N
    {{PET, 9002, 1}, 70},  {{PET, 9004, 1}, 60},  {{PET, 9012, 1}, 50},  // R
    {{PET, 9013, 1}, 30},  {{PET, 9021, 1}, 30},                         // SR
    {{PET, 9014, 1}, 12},  {{PET, 9031, 1}, 12},                         // SSR
    {{PET, 9015, 1}, 6},   {{PET, 9041, 1}, 5},                          // UR
    {{PET, 9016, 1}, 5},                                                 // LR
};
const Prizes gear{ // each job can get only weapons that it can use: about one of three prizes
    {{ITEM, 2001, 1}, 178}, {{ITEM, 2002, 1}, 178}, {{ITEM, 2101, 1}, 88},
    {{ITEM, 1601, 1}, 200}, {{ITEM, 1602, 1}, 200}, {{ITEM, 1603, 1}, 200}, {{ITEM, 1604, 1}, 200},
    {{ITEM, 1605, 1}, 200}, {{ITEM, 1606, 1}, 200}, {{ITEM, 1607, 1}, 200}, {{ITEM, 1608, 1}, 200},
    {{ITEM, 1611, 1}, 15},  {{ITEM, 1612, 1}, 15},  {{ITEM, 1613, 1}, 15},  {{ITEM, 1614, 1}, 15},
    {{ITEM, 1615, 1}, 15},  {{ITEM, 1616, 1}, 15},  {{ITEM, 1617, 1}, 15},  {{ITEM, 1618, 1}, 15},
    {{ITEM, 1621, 1}, 6},   {{ITEM, 1622, 1}, 6},   {{ITEM, 1623, 1}, 6},   {{ITEM, 1624, 1}, 6},
    {{ITEM, 1625, 1}, 6},   {{ITEM, 1626, 1}, 6},   {{ITEM, 1627, 1}, 6},   {{ITEM, 1628, 1}, 6},
    {{ITEM, 1631, 1}, 2},   {{ITEM, 1632, 1}, 2},   {{ITEM, 1633, 1}, 2},   {{ITEM, 1634, 1}, 2},
    {{ITEM, 1635, 1}, 2},   {{ITEM, 1636, 1}, 2},   {{ITEM, 1637, 1}, 2},   {{ITEM, 1638, 1}, 2},
    {{ITEM, 1033, 1}, 4},
};
const Prizes costumes{
    {{ITEM, 2201, 1}, 200}, {{ITEM, 2221, 1}, 200}, {{ITEM, 2222, 1}, 200}, {{ITEM, 2225, 1}, 150},
    {{ITEM, 2231, 1}, 80},  {{ITEM, 2232, 1}, 80},  {{ITEM, 2251, 1}, 50},  {{ITEM, 2252, 1}, 25},
    {{ITEM, 2253, 1}, 10},  {{ITEM, 2254, 1}, 5},
};
const Prizes bonuses{
    {{DIA, 0, 10}, 300},    {{GOLD, 0, 3000}, 400},  {{MILEAGE, 0, 20}, 200}, {{PET, 9013, 1}, 50},
    {{PET, 9014, 1}, 25},   {{PET, 9016, 1}, 5},
    {{ITEM, 1601, 1}, 10},  {{ITEM, 1602, 1}, 10},   {{ITEM, 1603, 1}, 10},   {{ITEM, 1604, 1}, 10},
    {{ITEM, 1605, 1}, 10},  {{ITEM, 1606, 1}, 10},   {{ITEM, 1607, 1}, 10},   {{ITEM, 1608, 1}, 10},
};

Prizes operator+(Prizes all, const Prizes& more) {
    all.insert(all.end(), more.begin(), more.end());
    return all;
}

const std::map<int, Prizes>& Products() {
    static const std::map<int, Prizes> products{
        {1, pets}, {2, pets + gear + Prizes{{{GOLD, 0, 1000}, 60}}}, {3, pets}, {4, pets}, {200, pets}, {201, pets},
        {5, gear}, {149, gear}, {6, gear}, {202, gear}, {203, gear},
        {4001, costumes}, {4002, costumes}, {4003, costumes}, {4004, costumes},
        {4005, pets}, {4006, pets}, {4007, gear}, {4008, gear}, {4009, costumes}, {4010, costumes},
        {4011, pets}, {4012, gear}, {4013, costumes},
    };
    return products;
}

bool IsFor(JobBaseType job, const GiftData& gift) {
    if (gift.Kind() == PET)
        return CommonUtil::CompareToJob(
            job, JobBaseType{SampleTable<&PetBookData_DB::pet_id>("PetBookData").Find(gift.gift)->pet_job});
    return gift.Kind() != ITEM ||
           SuitsJob(JobBaseType{SampleTable<&ItemData_DB::item_id>("ItemData").Find(gift.gift)->item_job}, job);
}

std::optional<E_GAME_EVENT_TYPE> EventFor(const GiftData& gift) {
    using enum E_GAME_EVENT_TYPE;
    if (gift.Kind() == PET) return CashShopPetDrop;
    if (gift.Kind() != ITEM) return {};
    const ItemData_DB& item = *SampleTable<&ItemData_DB::item_id>("ItemData").Find(gift.gift);
    return CommonUtil::CheckCostumeByItemType(item.item_type) ? CashShopCostumeDrop : CashShopItemDrop;
}

} // namespace

Odds Odds::Of(int product, JobBaseType job, bool isBonus) {
    const auto found = Products().find(product);
    if (found == Products().end()) throw Refused{ResultCode::NOT_EXISTS};
    // The bonus of a costume draw is also a costume, because the window that shows the odds of such draws lists only
    // costumes.
    const bool isOfCostumes = found->second == costumes;
    Odds odds{isBonus && !isOfCostumes ? bonuses : found->second};
    std::erase_if(odds.prizes, [&](const Prize& prize) { return !IsFor(job, prize.gift); });
    return odds;
}

Odds Odds::Now(World& world, int product, JobBaseType job, bool isBonus) {
    constexpr int64_t rare = 30; // this weight or less
    Odds odds = Of(product, job, isBonus);
    for (auto& [gift, weight] : odds.prizes) {
        const auto event = EventFor(gift);
        if (weight <= rare && event && EventCalendar::Find(world, *event)) weight *= 2;
    }
    return odds;
}

int64_t Odds::Total() const {
    int64_t total = 0;
    for (const Prize& prize : prizes) total += prize.weight;
    return total;
}

GiftData Odds::Draw(World& world) const {
    auto& fixed = world.Of<FixedDraws>().next;
    if (!fixed.empty()) {
        const GiftData next = fixed.front();
        fixed.pop_front();
        return next;
    }
    int64_t place = std::uniform_int_distribution<int64_t>(0, Total() - 1)(world.Of<std::mt19937>());
    for (const Prize& prize : prizes) {
        place -= prize.weight;
        if (place < 0) return prize.gift;
    }
    throw std::logic_error("the weights don't add up");
}
