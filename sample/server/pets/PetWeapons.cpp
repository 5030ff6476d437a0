#include "ground/data/tables/items/ItemData_DB.h"
#include "sample/server/events/Happened.h"
#include "sample/server/field/Room.h"
#include "sample/server/pets/PetKinds.h"

/// The pet takes over the weapon's attack and first option. The item itself disappears, and so does the previous one.
COMMAND(REQUEST_PET_WEAPON_EQUIP) {
    OwnedPet& pet = Belongings::Of(user).Pet(request.GetLong("1"));
    OwnedCharacter& owner = PlayedBy(user);
    const OwnedItem item = owner.Item(request.GetLong("2"));
    const ItemData_DB& kind = *SampleTable<&ItemData_DB::item_id>("ItemData").Find(item.id);
    if (pet.cid < 0 || ItemBaseType{kind.item_type} != ItemBaseType::PET_EQUIP_ITEM ||
        Kind(pet).pet_grade < kind.item_grade || !Allows(pet, ContentLockFlag::PetEquipmentEquipable))
        throw Refused{ResultCode::NOT_VALUE};
    const auto option = std::ranges::find_if(item.options, [](const auto& each) { return each.id != 0; });
    const bool hasOption = option != item.options.end();
    pet.weapon = static_cast<int16_t>(item.id);
    pet.weaponAttack = static_cast<int16_t>((kind.item_value_min + kind.item_value_max) / 2);
    pet.weaponOption = hasOption ? option->id : int16_t{};
    pet.weaponRoll = hasOption ? option->roll : uint8_t{};
    owner.items.remove_if([&](const OwnedItem& each) { return each.serial == item.serial; });
    Happened(user, Deeds::PetItemEquip);
    reply.PutShort("1", pet.weapon);
    reply.PutShort("2", pet.weaponOption);
    reply.PutByte("3", pet.weaponRoll);
    reply.PutShort("4", pet.weaponAttack);
    reply.PutByte("5", hasOption ? static_cast<uint8_t>(option - item.options.begin() + 1) : uint8_t{});
}
