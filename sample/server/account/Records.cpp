#include "sample/server/account/Records.h"

#include "sample/server/Packed.h"
#include "sample/server/costume/CostumeBook.h"

namespace WireRecords {
namespace {

uint8_t Byte(auto value) { return static_cast<uint8_t>(value); }

/// The visible part of a character's equipment.
struct Outfit {
    const Belongings& own;
    const OwnedCharacter& character;

    OwnedItem At(ITEM_POS position) const {
        const OwnedItem* item = character.Worn(position);
        return item ? *item : OwnedItem{.count = 0};
    }
    int16_t Id(ITEM_POS position) const { return static_cast<int16_t>(At(position).id); }
    uint8_t Grinding(ITEM_POS position) const { return At(position).grinding; }
    int Costume(ITEM_POS slot) const { return ShownCostume(character, slot).Word(); }
    int16_t Pet(int position) const {
        for (const OwnedPet& pet : own.pets)
            if (pet.cid == character.cid && pet.position == position) return pet.id;
        return 0;
    }
};

} // namespace

using enum ITEM_POS;

Record Listed(const Belongings& own, const OwnedCharacter& c, long long now) {
    const Outfit worn{own, c};
    const int64_t wait = c.deletableAt ? std::max(*c.deletableAt - now, 0LL) : -1;
    return Keys({{"1", c.cid}, {"2", c.name}, {"3", c.job}, {"4", c.gender}, {"5", c.level}, {"6", c.exp},
                 {"7", c.map}, {"8", c.face}, {"9", c.hair}, {"a", c.hairColor},
                 {"b", worn.Id(WEAPON)}, {"k", worn.Grinding(WEAPON)},
                 {"c", worn.Id(SHIELD)}, {"l", worn.Grinding(SHIELD)},
                 {"d", worn.Costume(C_HELMET)}, {"e", worn.Costume(C_CAPE)}, {"f", worn.Costume(C_ARMOR)},
                 {"g", worn.Costume(C_PANTS)}, {"w", worn.Costume(C_WEAPON)},
                 {"h", worn.Pet(1)}, {"i", worn.Pet(2)}, {"j", worn.Pet(3)},
                 {"z", int64_t{c.madeAt}}, {"je", c.jobExp}, {"wd", wait}});
}

Record Playing(const OwnedCharacter& c) {
    return Keys({{"1", c.cid}, {"2", c.name}, {"3", c.job}, {"4", c.gender}, {"5", c.level}, {"6", c.exp},
                 {"7", c.hp}, {"8", 0}, {"9", c.map}, {"10", c.x}, {"11", c.y}, {"12", c.gold},
                 {"13", c.openedSlots}, {"18", int{c.face}}, {"19", int{c.hair}}, {"20", c.hairColor},
                 {"21", c.potions}});
}

std::shared_ptr<ByteArray> Look(const Belongings& own, const OwnedCharacter& c, int maxHp, int maxMp) {
    const Outfit worn{own, c};
    return Packed(own.uid, c.cid, maxHp, maxMp, c.level, c.job, c.gender, c.face, c.hair, c.hairColor,
                  worn.Grinding(WEAPON), worn.Id(WEAPON), worn.Grinding(SHIELD), worn.Id(SHIELD), worn.Pet(1),
                  worn.Pet(2), worn.Pet(3), int16_t{}, int32_t{}, worn.Costume(C_HELMET), worn.Costume(C_CAPE),
                  worn.Costume(C_ARMOR), worn.Costume(C_PANTS), worn.Costume(C_WEAPON));
}

Record PackedItem(const OwnedItem& item) {
    const auto core = Packed(item.serial, item.id, item.count, Byte(item.position));
    std::span options(item.options.begin(), item.options.end());
    while (!options.empty() && options.back().id == 0) options = options.first(options.size() - 1);
    for (const auto& option : options) Append(*core, option.id, option.roll);
    const auto sockets = Packed(item.puzzleGroup);
    for (const auto& socket : item.sockets) Append(*sockets, socket.level, socket.accumulation);
    return Keys({{"0", core}, {"1", item.enchantExp}, {"2", sockets}, {"3", item.grinding}, {"4", item.grindingUsed},
                 {"f", item.tradable}});
}

Record KeyedItem(const OwnedItem& item) {
    const auto &o = item.options;
    const auto &s = item.sockets;
    return Keys({{"1", item.serial}, {"2", item.id}, {"3", item.count}, {"4", Byte(item.position)},
                 {"5", item.enchantExp}, {"6", item.puzzleGroup},
                 {"7", o[0].id}, {"8", o[0].roll}, {"9", o[1].id}, {"10", o[1].roll},
                 {"11", o[2].id}, {"12", o[2].roll}, {"13", o[3].id}, {"14", o[3].roll},
                 {"15", item.grinding}, {"16", item.grindingUsed}, {"17", item.tradable},
                 {"a", s[0].level}, {"b", s[0].accumulation}, {"c", s[1].level}, {"d", s[1].accumulation},
                 {"e", s[2].level}, {"f", s[2].accumulation}});
}

Record PackedPet(const OwnedPet& pet) {
    const Record record = Keys(
        {{"0", Packed(pet.serial, pet.id, pet.skill, pet.skillExp, pet.exp, pet.attribute, pet.skillGrade,
                      pet.tradable)},
         {"f", pet.tradable}});
    if (pet.weapon) record->PutByteArray("1", Packed(pet.weaponAttack, pet.weapon, pet.weaponOption, pet.weaponRoll));
    return record;
}

Record EquippedPet(const OwnedPet& pet) {
    return Keys({{"1", pet.position}, {"2", pet.serial}, {"3", pet.id}, {"4", pet.skill}, {"5", pet.exp},
                 {"6", pet.attribute}, {"s", pet.skillGrade}, {"e", pet.skillExp},
                 {"m", pet.weapon}, {"j", pet.weaponOption}, {"k", pet.weaponRoll}, {"l", pet.weaponAttack}});
}

Record TradedPet(const OwnedPet& pet) {
    return Keys({{"1", pet.serial}, {"2", pet.cid}, {"3", pet.id}, {"4", pet.skill}, {"5", pet.skillExp},
                 {"6", pet.exp}, {"7", pet.attribute}, {"s", pet.skillGrade}, {"f", pet.tradable},
                 {"m", pet.weapon}, {"j", pet.weaponOption}, {"k", pet.weaponRoll}, {"l", pet.weaponAttack}});
}

Record Gained(const OwnedItem& item) { return Keys({{"1", Byte(E_GIFT_TYPE::ITEM)}, {"5", PackedItem(item)}}); }

Record Gained(const OwnedPet& pet) {
    return Keys({{"1", Byte(E_GIFT_TYPE::PET)}, {"2", int{pet.id}}, {"3", pet.serial}, {"4", pet.skillGrade},
                 {"f", pet.tradable}});
}

Record GainedCurrency(E_GIFT_TYPE kind, int increase, int64_t balance) {
    const Record record = Keys({{"1", Byte(kind)}, {"6", increase}});
    if (kind == E_GIFT_TYPE::BLUE_DIA) record->PutLong("7", balance);
    else record->PutInt("7", static_cast<int>(balance));
    return record;
}

Record GainedPotions(int increase, int count, int secondsToNext) {
    const auto gained = static_cast<int16_t>(increase); // in two keys, because two parts of the client show it
    return Keys(
        {{"1", Byte(E_GIFT_TYPE::HP_POTION)}, {"3", gained}, {"5", gained}, {"h1", count}, {"4", secondsToNext}});
}

Record Mailed(E_GIFT_TYPE kind, int id) {
    const char* idKey = kind == E_GIFT_TYPE::PET ? "2" : kind == E_GIFT_TYPE::FURNI_ITEM ? "8" : "5";
    return Keys({{"1", Byte(kind)}, {"m", true}, {idKey, id}});
}

} // namespace WireRecords
