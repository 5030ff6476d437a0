#include "features/items/use/CommonUtilRewards.h"

#include "engine/net/GSObject.h"
#include "engine/sprites/Kit2dSprite.h"
#include "features/items/bag/ItemSlotShowableData.h"
#include "game/character/player/CharacterManager.h"
#include "game/user/items/UserItemData.h"
#include "ground/core/edition/Project.h"
#include "ground/core/edition/ProjectType.h"
#include "ground/data/tables/housing/HousingDataManager.h"
#include "ground/data/tables/items/GiftData.h"
#include "ground/data/tables/items/ItemDataManager.h"
#include "ground/data/tables/monsters/GlobalMobData.h"
#include "ground/data/tables/pets/PetDataManager.h"
#include "ground/data/tables/sets/GiftType.h"
#include "ground/data/texts/TextReplacer.h"
#include "ground/data/texts/cText.h"
#include "ground/ui/framework/manager/CreateData.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/widgets/slots/CommonSlot.h"

static constexpr int FurnitureText = 261107;
static constexpr int CountAndItemText = 262698;

namespace CommonUtil {
namespace {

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

bool IsOneOf(const GiftData& gift, std::initializer_list<E_GIFT_TYPE> kinds) {
    return std::ranges::find(kinds, gift.Kind()) != kinds.end();
}

bool IsItem(const GiftData& gift) {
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

} // namespace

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
    auto text = TextLocalizerExtensions::GetReplacer(cText::GetText(CountAndItemText));
    return text.AddValue("{item_name}", name).AddValue("{count}", count).Replace();
}

std::optional<GiftData> GetGiftDataByGSObject(const GSObject& gift) {
    using enum E_GIFT_TYPE;
    if (!gift.ContainsKey("1")) return {};
    const GiftData bare(static_cast<uint8_t>(gift.GetByte("1")));
    if (bare.Kind() == ITEM && gift.ContainsKey("5")) {
        const int id = gift.ContainsKey("m") ? gift.GetInt("5") : UserItemData(gift.GetGSObject("5")).m_nItemId();
        return GiftData(ITEM, id, 1);
    }
    if (bare.Kind() == PET && gift.ContainsKey("2")) return GiftData(PET, gift.GetInt("2"), 1);
    if (bare.Kind() == HP_POTION) return GiftData(HP_POTION, 0, 1);
    if (IsOneOf(bare, {GOLD, DIA, MILEAGE, BUDDY_POINT, REAL_CASH, BLUE_DIA, MORPH_SEED}) && gift.ContainsKey("6"))
        return GiftData(bare.Kind(), 0, gift.GetInt("6"));
    return {};
}

void SetGiftDataToSprite(Ref<Kit2dSprite> sprite, const GiftData& gift) {
    using enum E_GIFT_TYPE;
    const auto windows = OrvaneUIManager::Instance();
    const auto show = [&](const std::shared_ptr<SpriteCollection>& icons, const auto& icon) {
        if (icons && icons->Find(icon)) sprite->SetSprite(icons, icon);
    };
    if (const auto* item = ItemOf(gift)) show(IconCollectionOf(*item), item->m_nIconSpriteId);
    else if (const auto* pet = PetOf(gift); pet && pet->m_MobData)
        show(windows->PetCollectionData(), pet->m_MobData->IconIndex);
    else if (!IsOneOf(gift, {PAY_INVEN_EXPAND, MORPH_SEED}))
        show(windows->EtcCollectionData(), CommonSlot::GetGiftTypeSpriteName(gift.gift_type));
}

std::string GetTokenImageNameFromGiftType(const GiftType* price) {
    switch (price ? price->Kind() : E_GIFT_TYPE::GOLD) {
    case E_GIFT_TYPE::DIA: return GetDiaSpriteName(IconCollectionType::Common, Project::currentType());
    case E_GIFT_TYPE::MILEAGE: return "c_icon_41";
    case E_GIFT_TYPE::BUDDY_POINT: return "c_icon_44";
    default: return "c_icon_43";
    }
}

Ref<OrvaneUIControl> OpenProbabilityDetail(bool isBonus, int cashShopId) {
    const auto request = std::make_shared<CreateData>(UIControlType::GAME_POPUP_GACHA_PROBABILITY_POPUP);
    request->Put("REQUEST_ITEM_ID", cashShopId);
    request->Put("IS_BONUS", isBonus);
    return OrvaneUIManager::OpenUIControl(request);
}

} // namespace CommonUtil
