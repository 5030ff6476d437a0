#include "game/events/Deeds.h"
#include "ground/core/time/ServerTime.h"
#include "ground/data/tables/items/MakeData.h"
#include "sample/server/account/Pay.h"
#include "sample/server/events/Happened.h"
#include "sample/server/improve/Materials.h"
#include "sample/server/quests/Nightmare.h"
#include "sample/server/quests/Quests.h"
#include "sample/server/shop/Charge.h"
#include "sample/server/shop/ProductLimits.h"

static bool IsOpen(const World& world, const MakeData& recipe) {
    if (recipe.eTimeType() != eMakeTimeType::EVT_DATE) return true;
    const DateTime now = CommonUtil::LongToDateTime(world.Now());
    return DateTime::Parse(recipe.start_time) < now && now < DateTime::Parse(recipe.end_time);
}

/// As in the client, a recipe's tab decides whether it counts as a costume.
static const Deed& DeedOf(const MakeData& recipe) {
    if (recipe.tab >= 2 && recipe.tab <= 4) return Deeds::CostumeCraft;
    const ItemData_DB* item = recipe.object_type == static_cast<int>(E_GIFT_TYPE::ITEM)
                                  ? SampleTable<&ItemData_DB::item_id>("ItemData").Find(recipe.object_id)
                                  : nullptr;
    const bool isForPets = item && ItemBaseType{item->item_type} == ItemBaseType::PET_EQUIP_ITEM;
    return isForPets ? Deeds::PetWeaponCraft : Deeds::ItemCraft;
}

COMMAND(REQUEST_MAKE_ITEM) {
    OwnedCharacter& character = PlayedBy(user);
    const MakeData* recipe = SampleTable<&MakeData::make_id>().Find(request.GetInt("1"));
    if (!recipe || recipe->deleted || recipe->make_type != MakeData::Recipe) throw Refused{ResultCode::NOT_EXISTS};
    if (character.level < recipe->level_limit || !IsOpen(user.world, *recipe)) throw Refused{ResultCode::NOT_VALUE};
    const auto id = static_cast<int16_t>(recipe->make_id);
    ProductLimits::Check(user, E_LIMIT_TYPE::MAKE, id, DAY_TYPE::NONE, recipe->limit_count);
    const GiftData product(recipe->object_type, recipe->object_id, recipe->object_size);
    CheckRoom(user, {product});
    RequireFunds(user, ePayType::ELLY, recipe->consume_gold);
    RequireFunds(user, ePayType::MILEAGE, recipe->consume_mileage);

    TakeMaterials(character, recipe->make_id, request);
    Charge(user, ePayType::ELLY, recipe->consume_gold);
    Charge(user, ePayType::MILEAGE, recipe->consume_mileage);
    if (recipe->limit_count > 0) ProductLimits::Used(user, E_LIMIT_TYPE::MAKE, id, DAY_TYPE::NONE)++;
    reply.PutGSObject("1", Pay(user, {product})->GetGSObject(0));
    Happened(user, DeedOf(*recipe));
    if (const auto steps = CountForQuests(user, eQuestCompleteType::MAKE, recipe->quest_complete_id))
        reply.PutGSArray("q", steps);
    if (const auto steps = CountForNightmare(user, eQuestCompleteType::MAKE, recipe->quest_complete_id))
        reply.PutGSArray("nq", steps);
}
