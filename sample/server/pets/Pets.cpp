#include "ground/data/tables/skills/SkillData.h"
#include "sample/server/field/Room.h"
#include "sample/server/pets/PetKinds.h"

// An account's pets: where each one is, and who is told

namespace {

constexpr int Positions = 3;

int SeriesOf(const OwnedPet& pet) {
    const SkillData* skill = SampleTable<&SkillData::skill_id>().Find(pet.skill);
    return skill ? skill->skill_series : 0;
}

OwnedPet* At(Belongings& own, int cid, int position) {
    for (OwnedPet& pet : own.pets)
        if (pet.cid == cid && pet.position == position) return &pet;
    return nullptr;
}

/// Tells the players nearby, if this is the current character.
void Tell(User& user, int cid, const Protocol* push, int16_t pet, int16_t before) {
    Room* room = Room::Find(user);
    if (!room || PlayedBy(user).cid != cid) return;
    const Record message = Keys({{"1", cid}, {"2", pet}});
    if (push == Protocol::RESULT_EQUIP_PET) message->PutShort("3", before);
    room->Tell(push, message, &user);
}

void TakeOff(User& user, OwnedPet& pet) {
    const int cid = std::exchange(pet.cid, 0);
    pet.position = 0;
    if (cid > 0) Tell(user, cid, Protocol::RESULT_UNEQUIP_PET, pet.id, 0);
}

} // namespace

COMMAND(REQUEST_USER_PET_INVEN_LIST) {
    const auto list = std::make_shared<GSArray>();
    for (const OwnedPet& pet : Belongings::Of(user).pets) {
        const Record record = WireRecords::PackedPet(pet);
        if (pet.cid != 0) record->PutInt("a", pet.cid);
        list->AddGSObject(record);
    }
    reply.PutGSArray("1", list);
}

COMMAND(REQUEST_EQUIP_PET) {
    Belongings& own = Belongings::Of(user);
    OwnedPet& pet = own.Pet(request.GetLong("1"));
    const int position = request.GetByte("2");
    const OwnedCharacter& character = own.Character(request.GetInt("3"));
    if (position < 1 || position > Positions || character.deletableAt || pet.cid < 0 ||
        !Allows(pet, ContentLockFlag::Equipable))
        throw Refused{ResultCode::NOT_VALUE};
    OwnedPet* before = At(own, character.cid, position);
    if (before == &pet) throw Refused{ResultCode::ALREADY_EXISTS};
    for (const OwnedPet& other : own.pets)
        if (other.cid == character.cid && &other != before && &other != &pet && SeriesOf(other) == SeriesOf(pet))
            throw Refused{ResultCode::ALREADY_EXISTS};

    if (pet.cid != 0) TakeOff(user, pet);
    if (before) before->cid = before->position = 0;
    pet.cid = character.cid;
    pet.position = static_cast<uint8_t>(position);
    Tell(user, pet.cid, Protocol::RESULT_EQUIP_PET, pet.id, before ? before->id : int16_t{});
}

COMMAND(REQUEST_UNEQUIP_PET) {
    OwnedPet& pet = Belongings::Of(user).Pet(request.GetLong("1"));
    if (pet.cid <= 0 || pet.position != request.GetByte("2")) throw Refused{ResultCode::NOT_EXISTS};
    TakeOff(user, pet);
    reply.PutByte("0", ResultCode::SUCCESS->Key); // this client command expects a result code
}

COMMAND(REQUEST_PET_DESTROY) {
    Belongings& own = Belongings::Of(user);
    const std::vector<int64_t> serials = request.GetLongArray("1");
    for (const int64_t serial : serials)
        if (own.Pet(serial).cid < 0) throw Refused{ResultCode::NOT_VALUE}; // busy in the house
    for (const int64_t serial : serials) {
        // the request contained this pet twice
        if (std::ranges::count(own.pets, serial, &OwnedPet::serial) == 0) continue;
        if (own.Pet(serial).cid) TakeOff(user, own.Pet(serial));
        own.pets.remove_if([=](const OwnedPet& pet) { return pet.serial == serial; });
    }
}
