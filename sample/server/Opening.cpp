#include "sample/server/Opening.h"

#include "engine/Json.h"
#include "engine/device/Files.h"
#include "ground/core/edition/Project.h"
#include "sample/files/Files.h"
#include "sample/server/Server.h"
#include "sample/server/events/EventBoard.h"
#include "sample/server/field/Banners.h"
#include "sample/server/market/Market.h"
#include "sample/server/shop/GroupPurchase.h"
#include "sample/server/shop/HotPackages.h"
#include "sample/server/shop/Payments.h"
#include "sample/server/social/Chat.h"
#include "sample/server/tutorial/FirstSteps.h"

void OpenToPlayers(Server& server, Files& files, bool isLed) {
    const bool sellsPackages = !Project::ContainProjectType(ProjectType::Castor_Global);
    if (isLed || !sellsPackages) // new players have enough to read without ads
        files.SetPage("/resources/image/PackageAD/parcels.png", [](const std::string&) {
            return Files::Page{"", 404};
        });
    TakePublisherSales(files, server);
    server.Do([&](World& world) {
        world.Of<TutorialForAll>().on = isLed;
        world.Of<HotPackages>().on = !isLed;
        world.Of<Banners>().on = true;
        world.Of<EventPictures>().address = files.Url("/resources/eventimg/");
        if (world.Of<GroupSale>().endsAt <= world.Now()) StartGroupSale(world, 24);
        StockTheMarket(world);
        world.Of<PinnedNotice>().textId = 988021;
    });
}

void WriteAddresses(const std::string& path, const Server& server, const Files& files, const std::string& authority) {
    const Json::Map addresses{{"IP", "127.0.0.1"},           {"PORT", server.Port()},
                              {"WebPORT", files.Port()},     {"ResDownIP", "127.0.0.1"},
                              {"ResDownPORT", files.Port()}, {"trustedAuthority", authority}};
    if (!WriteFile(path, Json(addresses).Dump())) throw std::runtime_error("Can't write " + path);
}
