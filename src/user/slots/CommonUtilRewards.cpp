#include "user/slots/CommonUtilRewards.h"

#include "engine/net/GSObject.h"
#include "engine/sprites/Kit2dSprite.h"
#include "ground/core/edition/Project.h"
#include "ground/core/edition/ProjectType.h"
#include "ground/data/tables/items/GiftData.h"
#include "ground/data/tables/items/ItemDataManager.h"
#include "ground/data/tables/monsters/GlobalMobData.h"
#include "ground/data/tables/pets/PetDataManager.h"
#include "ground/data/tables/sets/GiftType.h"
#include "ground/ui/framework/manager/CreateData.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "user/items/UserItemData.h"
#include "user/slots/CommonSlot.h"
#include "user/slots/ItemSlotShowableData.h"

namespace CommonUtil {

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
