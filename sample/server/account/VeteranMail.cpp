#include "sample/server/User.h"
#include "sample/server/account/Mailbox.h"
#include "sample/server/field/Veteran.h"

using enum E_GIFT_TYPE;

/// Mail of all three kinds, with two pages of gifts.
VETERAN(FillTheMailbox) {
    constexpr int tobin = 100932, thanks = 100933, mira = 100934, forTheRoad = 100935, friendly = 100936;
    const auto send = [&](GiftData gift, int from, int text) {
        gift.whois_id = from;
        gift.contents_id = text;
        SendLetter(user.world, *user.account, gift);
    };
    for (int item = 3201; item <= 3213; ++item) send({ITEM, item, 3}, mira, forTheRoad);
    send({ITEM, 1002, 1}, tobin, thanks);
    send({PET, 9001, 1}, tobin, thanks);
    send({GOLD, 0, 5000}, tobin, thanks);
    for (const auto kind : {PET_TICKET, ITEM_TICKET}) send({kind, 0, 1}, mira, forTheRoad);
    for (int i = 0; i < 3; ++i) {
        GiftData points(BUDDY_POINT, 0, 10);
        points.senderName = "Isa";
        points.contents_id = friendly;
        SendLetter(user.world, *user.account, points);
    }
}
