#include "ground/data/tables/items/ItemData_DB.h"
#include "sample/server/Basis.h"
#include "sample/server/account/ItemUses.h"
#include "sample/server/field/Room.h"
#include "sample/server/field/fight/Auras.h"
#include "sample/server/field/fight/Fighter.h"
#include "sample/server/growth/LearnedSkills.h"
#include "sample/server/items/Meals.h"

/// Gives the buff from the item's row.
static void GiveBuff(User& user, const OwnedItem& item, GSObject& reply) {
    DamageList given;
    Fighter(Room::Of(user), PlayedBy(user)).Give(KindOf(item).item_value_max, given);
    if (given.entries->Size() == 0) throw Refused{ResultCode::NOT_EXISTS};
    reply.PutGSArray("6", given.entries);
}

ITEM_USE(BUFF_ITEM) { GiveBuff(user, item, reply); }

ITEM_USE(FOOD_ITEM) {
    OwnedCharacter& character = PlayedBy(user);
    Meals& meals = character.Of<Meals>();
    if (user.world.Now() < meals.hungryAt) throw Refused{ResultCode::LEFT_COOL_TIME};
    if (character.level < KindOf(item).level) throw Refused{ResultCode::LEVEL_CUT};
    GiveBuff(user, item, reply);
    meals.health += KindOf(item).item_value_min;
    meals.hungryAt = user.world.Now() + Basis(BasisType::FOOD_ITEM_COOL_TIME) * 60'000LL;
}

ON_FIELD(Join, TellOfMeals) {
    const Meals& meals = PlayedBy(user).Of<Meals>();
    if (meals.hungryAt == 0) return;
    message.GetGSObject("1")->PutInt("h_1", meals.health);
    message.GetGSObject("1")->PutLong("h_2", std::max(meals.hungryAt - user.world.Now(), 0LL));
}

ITEM_USE(SKILL_UPGRADE_TICKET) {
    const int points = KindOf(item).item_value_min;
    LearnedSkills::Of(PlayedBy(user)).enchantPoints += points;
    LearnedSkills::Of(PlayedBy(user)).grantedPoints += points;
    reply.PutInt("8", points);
}

ITEM_USE(RESET_CHARISTIC_ITEM) {
    LearnedSkills& skills = LearnedSkills::Of(PlayedBy(user));
    if (!skills.AreMoreThanAtFirst()) throw Refused{ResultCode::IMPOSSIBLE};
    skills.Forget(PlayedBy(user).job);
    EndLostAura(user);
    reply.PutInt("2", skills.enchantPoints);
    for (int page = 1; page <= 3; ++page) reply.PutByteArray(std::to_string(page + 2), skills.Page(page));
}

ITEM_USE(BLU_DIA_ITEM) {
    const int gain = KindOf(item).item_value_min;
    Belongings::Of(user).blueDia += gain;
    reply.PutInt("6", gain);
}

ITEM_USE(MAIN_CHARACTER_CHANGE_ITEM) { Belongings::Of(user).mainCid = PlayedBy(user).cid; }
