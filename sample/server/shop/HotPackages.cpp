#include "sample/server/shop/HotPackages.h"

#include "ground/data/tables/shops/ShopTabType.h"
#include "sample/server/account/Texts.h"
#include "sample/server/events/ServerDay.h"

void TellOfHotPackages(User& user, GSObject& join) {
    const struct {
        const char* icon;
        int name;
        const char* picture;
        ShopTabType tab;
        int days; // 0: no end
    } offers[] = {{"goods_gold", 936931, "sprite://Offers/hot_gold", ShopTabType::CashShop_Gold, 3},
                  {"goods_potions", 936932, "sprite://Offers/hot_potions", ShopTabType::CashShop_Potion, 0}};
    HotPackages& packages = user.world.Of<HotPackages>();
    if (!packages.on) return;
    if (!packages.since) packages.since = DayStart(ServerDay(user.world));
    const auto listed = std::make_shared<GSArray>();
    for (const auto& each : offers)
        listed->AddGSObject(Keys({{"1", static_cast<int>(listed->Size()) + 1},
                                  {"8", std::string(each.icon)},
                                  {"2", TextFor(user, each.name)},
                                  {"3", std::string(each.picture)},
                                  {"5", int64_t{packages.since}},
                                  {"6", int64_t{packages.since + each.days * DayLength}},
                                  {"7", static_cast<int>(each.tab)},
                                  {"a", uint8_t{each.days == 0}},
                                  {"t", uint8_t{0}}}));
    join.PutGSArray("7", listed);
}
