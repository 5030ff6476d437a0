#include "items/use/CommonUtilRewards.h"

#include "core/edition/ProjectType.h"
#include "data/tables/housing/HousingDataManager.h"
#include "data/tables/items/GiftData.h"
#include "data/tables/items/ItemDataManager.h"
#include "data/tables/pets/PetDataManager.h"
#include "data/texts/cText.h"
#include "engine/Errors.h"

namespace CommonUtil {
namespace {

struct DiaSprites {
    const char *dia, *blueDia;
};

DiaSprites DiaSpritesOf(IconCollectionType collectionType, ProjectType edition) {
    using enum IconCollectionType;
    if (collectionType == None)
        throw ArgumentError("collectionType이 지정되지 않았습니다. IconCollectionType은 사용되지 않습니다.");
    if (edition == ProjectType::Halden_Japan) return {"jpn_dia", "jpn_Lcoin"};
    switch (collectionType) {
    case CashShop:
    case GuildShop: return {"Shop_icon_2", "bluedia"};
    case Package: return {"tab_1", ""};
    case Scene: return {"scene_icon_176", "bluedia"};
    case Common: return {"c_icon_42", "c_icon_109"};
    case ItemEtc: return {"gif_007", "BlueDia"};
    default: return {"", ""};
    }
}

int NameTextOf(E_GIFT_TYPE kind) {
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

} // namespace

std::string GetGiftDataToName(const GiftData& gift) {
    using enum E_GIFT_TYPE;
    switch (gift.Kind()) {
    case ITEM:
    case COSTUME:
    case BUFF:
    case USE_ITEM:
    case CHOICE_PET:
    case CHOICE_ITEM: {
        const auto* item = ItemDataManager::Instance()->GetItemData(gift.gift);
        return item ? item->m_strName : "";
    }
    case PETS:
    case PET: {
        const auto* pet = PetDataManager::Instance()->GetPetDataByID(gift.gift);
        return pet ? pet->m_strName : "";
    }
    case FURNI_ITEM: {
        const auto* furniture = HousingDataManager::Instance()->GetFurniDataByID(gift.gift);
        return furniture ? furniture->furni_name() : cText::GetText(261107);
    }
    default: {
        const int text = NameTextOf(gift.Kind());
        return text ? cText::GetText(text) : "";
    }
    }
}

std::string GetDiaSpriteName(IconCollectionType collectionType, ProjectType edition) {
    return DiaSpritesOf(collectionType, edition).dia;
}

std::string GetBlueDiaSpriteName(IconCollectionType collectionType, ProjectType edition) {
    return DiaSpritesOf(collectionType, edition).blueDia;
}

} // namespace CommonUtil
