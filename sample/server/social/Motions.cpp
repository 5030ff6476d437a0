#include "sample/server/social/Motions.h"

#include "ground/data/tables/items/ItemData_DB.h"
#include "ground/data/tables/social/SocialMotionDataManager.h"
#include "sample/server/account/ItemUses.h"
#include "sample/server/events/Titles.h"
#include "sample/server/field/Room.h"
#include "sample/server/field/Veteran.h"

/// Sends these keys to the others as a push message, and to the user as the reply.
static void TellAll(User& user, const Protocol* command, const std::vector<GSObject::Entry>& keys, GSObject& reply) {
    Room::Of(user).Tell(command, Keys(keys), &user);
    reply = GSObject(keys);
}

/// Uses up the item that plays this motion.
static void UseUp(OwnedCharacter& own, int64_t serial, int motion) {
    OwnedItem& item = own.Item(serial);
    const ItemData_DB& kind = KindOf(item);
    if (ItemBaseType{kind.item_type} != ItemBaseType::MOTION_ITEM || kind.item_value_min != motion)
        throw Refused{ResultCode::NOT_VALUE};
    own.UseUp(item);
}

COMMAND(REQUEST_SNS_MOTION) {
    const int16_t motion = request.GetShort("1");
    OwnedCharacter& own = PlayedBy(user);
    std::vector<GSObject::Entry> keys{{"1", motion}, {"c", own.cid}};
    if (request.ContainsKey("2")) {
        constexpr int firework = 7, sparkBearer = 302;
        UseUp(own, request.GetLong("2"), motion);
        if (motion == firework) own.Of<Titles>().Grant(sparkBearer);
        keys.push_back({"2", request.GetLong("2")});
    } else if (!SocialMotionDataManager::CheckBasicSocialMotion(motion) &&
               !own.Of<LearnedMotions>().ids.contains(motion))
        throw Refused{ResultCode::NOT_EXISTS};
    TellAll(user, Protocol::REQUEST_SNS_MOTION, keys, reply);
}

COMMAND(REQUEST_DUO_SNS_MOTION) {
    const int caster = request.GetInt("2"), partner = PlayedBy(user).cid;
    if (caster == partner || !Room::Of(user).Member(caster)) throw Refused{ResultCode::NOT_EXISTS};
    TellAll(user, Protocol::REQUEST_DUO_SNS_MOTION, {{"1", request.GetShort("1")}, {"2", caster}, {"3", partner}},
            reply);
}

COMMAND(REQUEST_SNS_MOTION_LIST) {
    const auto& ids = PlayedBy(user).Of<LearnedMotions>().ids;
    reply.PutShortArray("1", std::vector<int16_t>(ids.begin(), ids.end()));
}

ITEM_USE(SOCIAL_MOTION) {
    const auto motion = static_cast<int16_t>(KindOf(item).item_value_min);
    if (!PlayedBy(user).Of<LearnedMotions>().ids.insert(motion).second) throw Refused{ResultCode::ALREADY_EXISTS};
}

VETERAN(TeachToDance) {
    constexpr int dancingShoes = 3231, firework = 3232;
    hero.Give(user.world, dancingShoes);
    hero.Give(user.world, firework, 5);
}
