#include "sample/server/field/Banners.h"

#include "features/shop/cash/ShopTabType.h"
#include "sample/server/User.h"

/// The version tells the client not to ask again.
COMMAND(REQUEST_EVENT_BANNER_LIST) {
    reply.PutInt("v", 1);
    if (!user.world.Of<Banners>().on) return;
    const auto banners = std::make_shared<GSArray>();
    banners->AddGSObject(
        Keys({{"3", std::string("s:banner_festival")}, {"u", std::string("https://orvane.example/festival")}}));
    banners->AddGSObject(Keys({{"3", std::string("s:banner_workshop")}, {"u", std::string()}, {"n", 7003}}));
    banners->AddGSObject(Keys({{"3", std::string("s:banner_draws")},
                               {"u", std::string()},
                               {"ut", static_cast<int>(ShopTabType::Achievement)}}));
    reply.PutGSArray("1", banners);
}
