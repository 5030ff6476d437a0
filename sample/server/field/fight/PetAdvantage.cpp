#include "sample/server/field/fight/PetAdvantage.h"

#include "ground/data/tables/items/ItemData_DB.h"
#include "ground/data/tables/monsters/MonsterData.h"
#include "sample/server/pets/PetKinds.h"

/// Each element and each kind of monster is strong against the next one, and the last against the first.
static bool Beats(int kind, int other, int count) { return kind >= 1 && kind <= count && other == kind % count + 1; }

static bool HasItsPartnerBeside(const Belongings& own, const OwnedPet& pet) {
    const int partner = Kind(pet).next_combo_pet_id;
    return partner && std::ranges::any_of(own.pets, [&](const OwnedPet& next) {
        return next.cid == pet.cid && next.position == pet.position + 1 && Kind(next).pet_group_id == partner;
    });
}

int ComboBuffOf(const Belongings& own, const OwnedPet& pet) {
    return HasItsPartnerBeside(own, pet) ? Kind(pet).next_combo_option : 0;
}

PetAdvantage::PetAdvantage(const Belongings& own, const OwnedCharacter& owner, const OwnedPet& pet,
                           const MonsterData& victim) {
    constexpr int elements = 4, beings = 8, strongElement = 300;
    const PetBookData_DB& kind = Kind(pet);
    const auto add = [this](bool isRate, int amount) { (isRate ? share : flat) += amount; };

    if (Beats(pet.attribute ? pet.attribute : kind.default_attr, victim.base_attr, elements)) share += strongElement;
    if (Beats(kind.monster_type, victim.monster_type, beings))
        add(kind.monster_type_add_type, kind.monster_type_add_dmg);

    const OwnedItem* weapon = owner.Worn(ITEM_POS::WEAPON);
    const int wielded = weapon ? KindOf(*weapon).item_type : 0;
    if (wielded && wielded == kind.weapon_type) add(kind.weapon_type_add_type, kind.weapon_type_add_dmg);
    else if (wielded && wielded == kind.weapon_type_1) add(kind.weapon_type_add_type, kind.weapon_type_add_dmg_1);

    if (HasItsPartnerBeside(own, pet)) share += kind.next_combo_damage;
}
