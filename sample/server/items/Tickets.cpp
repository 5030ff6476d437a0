#include "sample/server/account/ItemUses.h"
#include "sample/server/account/Pay.h"

/// The choices of every selection ticket: a weapon for each job, two hats, potions, a pet and a rug.
static const std::vector<GiftData>& Choices() {
    using enum E_GIFT_TYPE;
    static const std::vector<GiftData> choices{
        {ITEM, 1013, 1}, {ITEM, 1002, 1}, {ITEM, 1011, 1}, {ITEM, 1012, 1}, {ITEM, 1605, 1},
        {ITEM, 1606, 1}, {ITEM, 1607, 1}, {ITEM, 1608, 1}, {ITEM, 2201, 1}, {ITEM, 3001, 1},
        {ITEM, 2001, 1}, {PET, 9001, 1},  {FURNI_ITEM, 15003, 1}};
    return choices;
}

COMMAND(REQUEST_TICKET_CHOICE_LIST) {
    const auto entries = std::make_shared<GSArray>();
    for (const GiftData& choice : Choices()) entries->AddGSObject(Keys({{"1", choice.gift_type}, {"2", choice.gift}}));
    reply.PutGSArray("1", entries);
}

ITEM_USE(SELECTABLE_TICKET_ITEM) {
    const GiftData chosen(request.GetByte("5"), request.GetInt("6"), 1);
    if (std::ranges::count(Choices(), chosen) == 0) throw Refused{ResultCode::NOT_VALUE};
    reply.PutGSObject("ir", Pay(user, {chosen})->GetGSObject(0));
}
