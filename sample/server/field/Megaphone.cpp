#include "sample/server/field/Megaphone.h"

#include "sample/server/account/ItemUses.h"
#include "sample/server/field/Room.h"
#include "sample/server/field/Veteran.h"

static constexpr int BasicMegaphone = 3401, GoldenMegaphone = 3402;

void Megaphone(User& user, const std::string& text, bool luxury) {
    const OwnedCharacter& caller = PlayedBy(user);
    const auto message = Keys({{"1", caller.cid}, {"2", caller.name}, {"3", caller.job}, {"4", caller.gender},
                               {"5", text}, {"6", uint8_t{luxury}}, {"7", Belongings::Of(user).uid}});
    for (User& each : user.world.users)
        if (Room::Find(each)) each.Send(Protocol::REQUEST_MEGA_PHONE, message);
}

ITEM_USE(MEGAPHONE) {
    const std::string text = request.GetString("7");
    user.AfterReply([&user, text, golden = item.id == GoldenMegaphone] { Megaphone(user, text, golden); });
}

VETERAN(GiveMegaphones) {
    hero.Give(user.world, BasicMegaphone, 10);
    hero.Give(user.world, GoldenMegaphone, 5);
}
