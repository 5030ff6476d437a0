#include "engine/Text.h"
#include "sample/server/Packed.h"
#include "sample/server/User.h"
#include "sample/server/account/Records.h"
#include "sample/server/costume/CostumeBook.h"
#include "sample/server/growth/Figures.h"
#include "sample/server/growth/LearnedSkills.h"
#include "sample/server/guild/Guilds.h"
#include "sample/server/housing/House.h"

static std::shared_ptr<ByteArray> Zeros(size_t count) {
    return std::make_shared<ByteArray>(std::vector<uint8_t>(count));
}

// Doesn't include title, health, ring, account board and monster book.
static std::shared_ptr<GSObject> Profile(World& world, Account& account, OwnedCharacter& c) {
    const Belongings& own = account.Of<Belongings>();
    House& house = account.Of<House>();
    const auto summary = Packed(own.uid, c.cid, c.job, c.gender, c.level, int{c.face}, int{c.hair}, c.hairColor,
                                int16_t{}, static_cast<uint8_t>(house.Option()), house.DecoPoints(),
                                Figures(c).battlePower, int{}, int{}, int16_t{});
    const auto worn = std::make_shared<GSArray>(), pets = std::make_shared<GSArray>();
    for (const OwnedItem& item : c.items)
        if (item.position > ITEM_POS::COS_INVEN) worn->AddGSObject(WireRecords::PackedItem(item));
    for (const OwnedPet& pet : own.pets)
        if (pet.cid == c.cid) pets->AddGSObject(WireRecords::EquippedPet(pet));

    const auto profile =
        Keys({{"1", summary}, {"2", c.name}, {"3", worn}, {"4", pets}, {"5", Zeros(16)}, {"6", Zeros(32)}});
    for (const int page : {1, 2, 3}) profile->PutByteArray("c" + std::to_string(page), LearnedSkills::Of(c).Page(page));
    for (const char* key : {"s_h", "s_c", "s_a", "s_p", "s_w"}) profile->PutInt(key, 0);
    profile->PutInt("c_s", account.Of<CostumeBook>().score);
    if (const ServerGuild* guild = Guilds::In(world).Of(c.cid)) {
        profile->PutString("8", guild->name);
        profile->PutShort("11", guild->emblem.GetShort());
    }
    return profile;
}

static bool Tell(World& world, GSObject& reply, auto isWanted) {
    for (auto& [id, account] : world.accounts)
        for (OwnedCharacter& character : account.Of<Belongings>().characters)
            if (isWanted(character)) {
                reply.PutGSObject("1", Profile(world, account, character));
                return true;
            }
    return false;
}

COMMAND(FRIEND_INTO) {
    if (!Tell(user.world, reply, [&](const OwnedCharacter& each) { return each.cid == request.GetInt("2"); }))
        throw Refused{ResultCode::NOT_EXISTS};
}

COMMAND(FRIEND_INTO_BY_NAME) {
    Tell(user.world, reply,
         [&](const OwnedCharacter& each) { return Text::EqualsIgnoreCase(each.name, request.GetString("1")); });
}
