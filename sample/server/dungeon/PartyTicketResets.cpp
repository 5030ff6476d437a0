#include "sample/server/Basis.h"
#include "sample/server/Edition.h"
#include "sample/server/account/ItemUses.h"
#include "sample/server/dungeon/PartyTickets.h"
#include "sample/server/shop/Charge.h"

using enum DungeonData::Type;

static void FillUp(User& user, DungeonData::Type type) {
    const bool ofEvent = type == EventMultiDungeon;
    PartyTickets::Of(user).For(type) =
        Basis(ofEvent ? BasisType::EVENT_MULTI_DUNGEON_TICKET : BasisType::MULTI_DUNGEON_TICKET);
}

/// The price rises with each purchase of the day, except for event dungeons and in some editions.
static void Buy(User& user, const Request& request, GSObject& reply, DungeonData::Type type) {
    const bool ofEvent = type == EventMultiDungeon;
    PartyExtras& extras = PartyExtras::Of(user);
    int& resets = ofEvent ? extras.eventResets : extras.resets;
    const int step = ofEvent || user.world.Of<Edition>().hasFlatPrices ? 1 : resets + 1;
    const int price =
        Basis(ofEvent ? BasisType::EVENT_MULTI_DUNGEON_TICKET_DIA : BasisType::MULTI_DUNGEON_TICKET_DIA) * step;
    if (request.GetInt("1") != price) throw Refused{ResultCode::NOT_VALUE};
    if (PartyTickets::Of(user).For(type) > 0) throw Refused{ResultCode::IMPOSSIBLE};
    Charge(user, ePayType::DIA, price);
    FillUp(user, type);
    reply.PutInt("1", ++resets);
    reply.PutInt("2", PartyTickets::Of(user).For(type));
}

COMMAND(REQUEST_MULTI_DUNGEON_TICKET_BUY) { Buy(user, request, reply, MultiDungeon); }
COMMAND(REQUEST_EVENT_MULTI_DUNGEON_TICKET_BUY) { Buy(user, request, reply, EventMultiDungeon); }

ITEM_USE(MULTIDUNGEON_TICKET) { FillUp(user, MultiDungeon); }
ITEM_USE(EVENT_MULTIDUNGEON_TICKET) { FillUp(user, EventMultiDungeon); }
