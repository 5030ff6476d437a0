#include "user/character/CostumePart.h"

#include "user/character/OwnData.h"
#include "user/character/UserCharacterData.h"

#include <algorithm>

using Character = UserCharacterData;

namespace {

struct Layer {
    int (Character::*code)() const;
    int16_t (Character::*color)() const;
    void (Character::*setCode)(int);
    void (Character::*setColor)(int16_t);

    AppearanceValue Get(const Character& from) const { return {static_cast<int16_t>((from.*code)()), (from.*color)()}; }
    void Set(Character& to, AppearanceValue look) const {
        (to.*setCode)(look.code);
        (to.*setColor)(look.color);
    }
};

// In the same order as AppearCostumeType.
#define LAYER(Costume, Color) {&Character::Costume, &Character::Color, &Character::Set##Costume, &Character::Set##Color}
#define LAYERS(Costume, Color, ...) {LAYER(Costume, Color), LAYER(A##Costume, A##Color)},
constexpr struct { Layer worn, chosen; } layers[] = {COSTUME_SLOTS(LAYERS)};

constexpr CostumePart parts[] = {
    {AppearCostumeType::Helmet, ItemBaseType::COSTUME_HELMET, ITEM_POS::C_HELMET},
    {AppearCostumeType::Upper_Armor, ItemBaseType::COSTUME_UPPER, ITEM_POS::C_ARMOR},
    {AppearCostumeType::Lower_Armor, ItemBaseType::COSTUME_LOWER, ITEM_POS::C_PANTS},
    {AppearCostumeType::Cape, ItemBaseType::COSTUME_CLOAK, ITEM_POS::C_CAPE},
    {AppearCostumeType::Weapon, ItemBaseType::COSTUME_WEAPON, ITEM_POS::C_WEAPON},
};

const CostumePart* FindPart(auto CostumePart::*member, auto value) {
    const auto found = std::ranges::find(parts, value, member);
    return found != std::end(parts) ? found : nullptr;
}

const auto& LayersOf(const CostumePart& part) { return layers[static_cast<int>(part.part)]; }

} // namespace

std::span<const CostumePart> CostumePart::All() { return parts; }
const CostumePart* CostumePart::Of(ItemBaseType type) { return FindPart(&CostumePart::type, type); }
const CostumePart* CostumePart::Of(ITEM_POS slot) { return FindPart(&CostumePart::slot, slot); }

AppearanceValue CostumePart::Worn(const Character& character) const { return LayersOf(*this).worn.Get(character); }
AppearanceValue CostumePart::Chosen(const Character& character) const { return LayersOf(*this).chosen.Get(character); }
void CostumePart::Wear(Character& character, AppearanceValue look) const { LayersOf(*this).worn.Set(character, look); }
void CostumePart::Choose(Character& character, AppearanceValue look) const {
    LayersOf(*this).chosen.Set(character, look);
}

bool CostumeService::IsEquipedBookCostume(int16_t appearID, ItemBaseType itemBaseType) {
    const CostumePart* part = CostumePart::Of(itemBaseType);
    return part && part->Chosen(OwnData()).code == appearID;
}
