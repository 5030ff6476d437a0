#include "ground/data/tables/items/BoxDropData.h"
#include "ground/data/tables/items/ItemData_DB.h"
#include "sample/files/SampleTables.h"
#include "sample/server/Basis.h"
#include "sample/server/account/ItemUses.h"
#include "sample/server/account/Pay.h"
#include "sample/server/events/Happened.h"
#include "sample/server/field/Room.h"
#include "sample/server/field/fight/Fighter.h"
#include "sample/server/field/fight/Rewards.h"
#include "sample/server/items/Wearing.h"

using enum E_GIFT_TYPE;

static constexpr int PotionPack = 3001, IronOre = 4003, Twig = 4002, Jelly = 4001, IronSword = 1002, Cap = 2001;

/// The contents, by key: gold, silver or bronze.
static std::vector<GiftData> Treasure(int key, const OwnedCharacter& finder) {
    if (key == 1) return {PrizeFor(finder, {ITEM, IronSword, 1}), {ITEM, IronOre, 5}, {HP_POTION, 0, 10}};
    if (key == 2) return {{ITEM, Cap, 1}, {ITEM, IronOre, 2}};
    return {{HP_POTION, 0, 3}};
}

COMMAND(REQUEST_USE_BOX_KEY) {
    OwnedCharacter& character = PlayedBy(user);
    OwnedItem &box = character.Item(request.GetLong("1")), &key = character.Item(request.GetLong("2"));
    if (ItemBaseType{KindOf(box).item_type} != ItemBaseType::CHEST_BOX ||
        ItemBaseType{KindOf(key).item_type} != ItemBaseType::CHEST_KEY)
        throw Refused{ResultCode::NOT_VALUE};
    const int grade = KindOf(key).group_id;
    const BoxDropData* drop = nullptr;
    for (const BoxDropData& row : SampleTable<&BoxDropData::id>().All(KindOf(box).item_upgrade_id))
        if (row.key_index == grade) drop = &row;
    if (!drop) throw Refused{ResultCode::NOT_EXISTS};
    character.UseUp(box);
    character.UseUp(key);
    Room& room = Room::Of(user);
    const int gold = Roll(room, drop->elly_min, drop->elly_max), exp = Roll(room, drop->exp_min, drop->exp_max);
    reply.PutGSArray("1", Pay(user, Treasure(grade, character)));
    reply.PutInt("g", gold);
    reply.PutInt("e", exp);
    EarnGold(user, gold);
    GainExp(user, exp, reply);
}

ITEM_USE(RAND_ITEM) {
    constexpr int harlsBundle = 3622, smithsSword = 1062;
    if (item.id == harlsBundle) {
        reply.PutGSObject("ir", Pay(user, {PrizeFor(PlayedBy(user), {ITEM, smithsSword, 1})})->GetGSObject(0));
        return;
    }
    const GiftData prizes[] = {{HP_POTION, 0, 5}, {ITEM, Jelly, 10}, {ITEM, IronOre, 3}, {ITEM, Cap, 1}};
    reply.PutGSObject("ir", Pay(user, {prizes[Roll(Room::Of(user), 0, std::size(prizes) - 1)]})->GetGSObject(0));
}

static std::vector<GiftData> PackedIn(int parcel) {
    constexpr int cloak = 2225, dewdrop = 9003;
    if (parcel == Basis(BasisType::TUTORIAL_FINISH_PET_TICKET)) return {{ITEM, cloak, 1}, {PET, dewdrop, 1}};
    return {{HP_POTION, 0, 5}, {ITEM, Twig, 5}};
}

ITEM_USE(PACK_BOX_ITEM) {
    if (item.id == PotionPack) return reply.PutGSArray("ia", Pay(user, {{HP_POTION, 0, 20}}));
    constexpr int gold = 300;
    reply.PutGSArray("ia", Pay(user, PackedIn(item.id)));
    reply.PutInt("g", gold);
    EarnGold(user, gold);
}
