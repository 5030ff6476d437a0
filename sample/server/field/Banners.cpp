#include "sample/server/field/Banners.h"

#include "ground/data/tables/shops/ShopTabType.h"
#include "sample/server/account/Texts.h"

/// Because of the version "v", the client doesn't request the banners again.
COMMAND(REQUEST_EVENT_BANNER_LIST) {
    reply.PutInt("v", 1);
    if (!user.world.Of<Banners>().on) return;
    constexpr int festival = 928221, workshop = 928222, draws = 928223; // pictures with text
    const auto banners = std::make_shared<GSArray>();
    const std::string none;
    banners->AddGSObject(Keys({{"3", TextFor(user, festival)}, {"u", std::string("https://orvane.example/festival")}}));
    banners->AddGSObject(Keys({{"3", TextFor(user, workshop)}, {"u", none}, {"n", 7003}}));
    banners->AddGSObject(
        Keys({{"3", TextFor(user, draws)}, {"u", none}, {"ut", static_cast<int>(ShopTabType::Achievement)}}));
    reply.PutGSArray("1", banners);
}
