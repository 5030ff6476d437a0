/*
 * Works out which beauty goods can be bought together, what they cost, and how their remaining
 * sale time and currency are shown. SoldOf and TotalOf both depend on whether a selection holds a
 * whole set, which IsWhole finds by comparing the selected costumes with PiecesOfSet. The
 * functions keep no state and get item and set data from ItemDataManager.
 */
#include "features/costume/shop/BeautyGoods.h"

#include "ground/core/edition/Project.h"
#include "ground/core/time/ServerTime.h"
#include "ground/data/tables/items/ItemDataManager.h"
#include "ground/data/tables/sets/PayType.h"
#include "ground/data/tables/shops/CashShopData.h"
#include "ground/data/tables/shops/ShopTabType.h"
#include "ground/data/texts/FilledText.h"
#include "user/slots/CommonUtilRewards.h"

#include <algorithm>
#include <cmath>
#include <set>

// 0 stands both for a costume without a set and for an unknown item.
static int SetOf(const CashShopData& goods) {
    const ItemGameData* costume = CostumeOf(goods);
    return costume ? costume->m_nSetTableId : 0;
}

bool IsCostume(const CashShopData& goods) { return ShopTabType{goods.shop_tab} == ShopTabType::BeautyShop_Costume; }

const ItemGameData* CostumeOf(const CashShopData& goods) {
    return ItemDataManager::Instance()->GetItemData(goods.drop_list_id, [] {});
}

bool SoldOnlyInSet(const CashShopData& goods) {
    return Project::currentType() == ProjectType::Halden_Japan && IsCostume(goods) && goods.not_sell_item_flag == 1;
}

// Counts different item types and not items, as a set can list several items of one type. Types 1,
// 1 and 2 make two pieces.
int PiecesOfSet(int setId) {
    std::set<int> types;
    for (const ItemGameData* item : ItemDataManager::Instance()->GetItemListBySetID(setId))
        if (ItemDataManager::IsCostume(item->m_eItemBaseType)) types.insert(item->m_nItemType);
    return static_cast<int>(types.size());
}

// Compares a number of goods with a number of types, so it relies on goods having at most one
// costume of each type.
static bool IsWhole(const BeautyGoods& goods, int setId) {
    return std::ranges::count_if(goods, [=](const CashShopData* each) { return SetOf(*each) == setId; }) ==
           PiecesOfSet(setId);
}

BeautyGoods SoldOf(const BeautyGoods& goods) {
    BeautyGoods sold;
    for (const CashShopData* each : goods) {
        // The set is checked against all the goods, including those that can't be bought now.
        const bool withSet = SoldOnlyInSet(*each) && SetOf(*each) != 0 && IsWhole(goods, SetOf(*each));
        if (!IsCostume(*each) || each->CanBuyCostume() || withSet) sold.push_back(each);
    }
    return sold;
}

BeautyTotal TotalOf(const BeautyGoods& goods) {
    BeautyTotal total;
    for (const CashShopData* each : goods) total.full += each->pay;
    // The first product decides for all. Anything but costumes costs the plain sum.
    if (goods.empty() || !IsCostume(*goods[0])) {
        total.price = total.full;
        return total;
    }
    std::vector<std::pair<int, BeautyGoods>> groups; // by set, in the order of their first costumes
    for (const CashShopData* each : goods) {
        // Costumes without item data count in the full price but not in the price to pay.
        if (!CostumeOf(*each)) continue;
        const auto group = std::ranges::find(groups, SetOf(*each), &std::pair<int, BeautyGoods>::first);
        if (group == groups.end()) groups.push_back({SetOf(*each), {each}});
        else group->second.push_back(each);
    }
    for (const auto& [set, pieces] : groups) {
        int alone = 0, withSet = 0, sold = 0;
        for (const CashShopData* each : pieces) {
            if (each->CanBuyCostume()) {
                alone += each->pay;
                sold++;
            } else if (SoldOnlyInSet(*each)) {
                withSet += each->pay;
                sold++;
            }
        }
        // The first piece's sale applies to its whole set.
        const int sale = pieces[0]->sale;
        // Group 0 gathers costumes that have no set, so they must not get a discount together.
        if (set == 0 || sale < 1 || sold < 2 || !IsWhole(goods, set)) {
            total.price += alone;
            continue;
        }
        // The discount covers the sum and is rounded down once. With 510 for pieces sold alone,
        // 100 for one sold with the set and a sale of 25, 610 * 0.75 = 457.5 becomes 457.
        const float share = static_cast<float>(100 - sale) / 100.f;
        total.price += static_cast<int>(std::floor(static_cast<float>(alone + withSet) * share));
        // Further sets still lower the price, but just the first discounted one is reported.
        if (total.saleSet.empty()) {
            total.saleSet = pieces;
            total.salePercent = sale;
        }
    }
    return total;
}

std::string SaleTimeLeft(const CashShopData& goods, int tooManyDays) {
    constexpr int daysText = 262949, hoursText = 262950, minutesText = 262951;
    const TimeSpan left = goods.TimeOut() - ServerTime();
    const auto say = [](int textId, const char* unit, double count) {
        return FilledText(textId, {{unit, static_cast<int64_t>(count)}});
    };
    // The largest unit that fits is used, and the cast drops the rest: 47 hours are shown as 1
    // day. Less than a minute, or a time already past, gives an empty text.
    if (left.TotalDays() >= tooManyDays) return "";
    if (left.TotalDays() >= 1) return say(daysText, "{day}", left.TotalDays());
    if (left.TotalHours() >= 1) return say(hoursText, "{hour}", left.TotalHours());
    return left.TotalMinutes() >= 1 ? say(minutesText, "{minute}", left.TotalMinutes()) : "";
}

std::string BeautyCurrencyIcon(const PayType* currency) {
    // A missing currency is treated as NONE and ends in the default case.
    switch (currency ? currency->Key : ePayType::NONE) {
    case ePayType::DIA: return CommonUtil::GetDiaSpriteName(IconCollectionType::Common, Project::currentType());
    case ePayType::BUDDY: return "c_icon_44";
    case ePayType::MILEAGE: return "c_icon_41";
    case ePayType::ELLY: return "c_icon_43";
    case ePayType::GUILD_COIN: return "c_icon_40";
    default: return "";
    }
}
