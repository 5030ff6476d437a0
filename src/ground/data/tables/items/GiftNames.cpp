#include "ground/data/tables/items/GiftNames.h"

#include "engine/Format.h"
#include "ground/data/tables/housing/HousingDataManager.h"
#include "ground/data/tables/items/GiftData.h"
#include "ground/data/tables/items/ItemDataManager.h"
#include "ground/data/tables/pets/PetDataManager.h"
#include "ground/data/texts/FilledText.h"
#include "ground/data/texts/ValueTexts.h"
#include "ground/data/texts/cText.h"

static constexpr int FurnitureText = 261107;

namespace CommonUtil {

static int NameTextOf(E_GIFT_TYPE kind) {
    using enum E_GIFT_TYPE;
    switch (kind) {
    case HP_POTION: return 260033;
    case DIA:
    case REAL_CASH: return 260002;
    case MILEAGE: return 260004;
    case GOLD: return 260001;
    case BUDDY_POINT: return 260003;
    case PET_TICKET: return 260083;
    case ITEM_TICKET: return 260084;
    case GUILD_POINT: return 263427;
    case SKILL_ENCHANTPOINT: return 262411;
    case PAY_INVEN_EXPAND: return 30763;
    case GUILD_COIN: return 263431;
    case BLUE_DIA: return 263232;
    case MORPH_SEED: return 269421;
    case EXP: return 260007;
    default: return 0;
    }
}

bool IsOneOf(const GiftData& gift, std::initializer_list<E_GIFT_TYPE> kinds) {
    return std::ranges::find(kinds, gift.Kind()) != kinds.end();
}

static bool IsItem(const GiftData& gift) {
    using enum E_GIFT_TYPE;
    return IsOneOf(gift, {ITEM, COSTUME, BUFF, USE_ITEM, CHOICE_PET, CHOICE_ITEM});
}

const ItemGameData* ItemOf(const GiftData& gift) {
    return IsItem(gift) ? ItemDataManager::Instance()->GetItemData(gift.gift) : nullptr;
}

const PetGameData* PetOf(const GiftData& gift) {
    const bool isPet = IsOneOf(gift, {E_GIFT_TYPE::PET, E_GIFT_TYPE::PETS});
    return isPet ? PetDataManager::Instance()->GetPetDataByID(gift.gift) : nullptr;
}

std::string GetGiftDataToName(const GiftData& gift) {
    if (const auto* item = ItemOf(gift)) return item->m_strName;
    if (const auto* pet = PetOf(gift)) return pet->m_strName;
    if (gift.Kind() == E_GIFT_TYPE::FURNI_ITEM) {
        const auto* furniture = HousingDataManager::Instance()->GetFurniDataByID(gift.gift);
        return furniture ? furniture->furni_name() : cText::GetText(FurnitureText);
    }
    const int text = NameTextOf(gift.Kind());
    return text ? cText::GetText(text) : "";
}

std::string GetGiftDataToNameAndCount(const GiftData& gift) {
    using enum E_GIFT_TYPE;
    const std::string name = GetGiftDataToName(gift), count = Format("{0:n0}", gift.item_count);
    if (gift.item_count < 2) return name;
    if (IsItem(gift) || IsOneOf(gift, {PET, PETS, HP_POTION, PET_TICKET, ITEM_TICKET})) return name + " x" + count;
    if (IsOneOf(gift, {EXP, SKILL_ENCHANTPOINT})) return name + " " + count;
    if (!IsOneOf(gift, {DIA, REAL_CASH, MILEAGE, GOLD, BUDDY_POINT, BLUE_DIA, GUILD_COIN, GUILD_POINT, MORPH_SEED,
                        PAY_INVEN_EXPAND}))
        return name;
    return FilledText(ValueTexts::ItemAndCount, {{"{item_name}", name}, {"{count}", count}});
}

} // namespace CommonUtil
