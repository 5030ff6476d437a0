// Items that change a character's name or gender.
#include "ground/data/tables/jobs/JobBaseData.h"
#include "sample/files/SampleTables.h"
#include "sample/server/account/Characters.h"
#include "sample/server/account/ItemUses.h"
#include "sample/server/field/Room.h"
#include "sample/server/field/Veteran.h"
#include "sample/server/items/Wearing.h"

ITEM_USE(CHANGE_NAME_ITEM) {
    OwnedCharacter& character = PlayedBy(user);
    const std::string name = request.GetString("3");
    CheckNewName(user.world, name);
    character.name = name;
    if (const Room* room = Room::Find(user))
        room->Tell(Protocol::RESULT_CHANGE_NAME, Keys({{"1", character.cid}, {"2", name}}), &user);
}

/// The new body gets the initial face and hair of its job, because the old ones may not exist for it.
ITEM_USE(GENDER_CHANGE_ITEM) {
    OwnedCharacter& character = PlayedBy(user);
    const uint8_t gender = character.gender == 1 ? 2 : 1;
    for (const JobBaseData& row : SampleTable<&JobBaseData::job>().All(character.job)) {
        if (row.sex != gender) continue;
        character.gender = gender;
        character.face = static_cast<uint8_t>(row.base_face);
        character.hair = static_cast<uint8_t>(row.base_hair);
        return TakeOffWhatDoesntSuit(character);
    }
    throw Refused{ResultCode::NOT_VALUE};
}

VETERAN(GiveAnotherSelf) {
    constexpr int nameTag = 3611, mirror = 3612;
    hero.Give(user.world, nameTag, 3);
    hero.Give(user.world, mirror, 2);
}
