/*
 * Turns a gift's type, id and count into the name, the contents text and the icon that the player
 * sees. Each function switches on the type's kind; items, furniture and pets are looked up by id
 * in their data managers, while the other kinds have fixed texts. The overloads for GiftData
 * resolve the type from gift_type and pass it on, except where a kind has its own text.
 */
#include "ground/data/tables/constants/Gifts.h"

#include "ground/core/edition/Project.h"
#include "ground/data/tables/constants/DiamondIcons.h"
#include "ground/data/tables/housing/HousingDataManager.h"
#include "ground/data/tables/items/GiftData.h"
#include "ground/data/tables/items/ItemDataManager.h"
#include "ground/data/tables/pets/PetDataManager.h"
#include "ground/data/tables/sets/GiftType.h"
#include "ground/data/texts/TextReplacer.h"

namespace Constants {
namespace {

namespace Place = ReplacingValueType;

// A null type becomes NONE, which has no case in the switches below and so ends in their default
// branch, the empty text.
E_GIFT_TYPE KindOf(const GiftType* giftType) { return giftType ? giftType->Kind() : E_GIFT_TYPE::NONE; }

// Returns the replacer before Replace() is called, so that a caller can add a second value, such
// as the item's name, to the same text.
TextReplacer Counted(int text, std::string_view place, int count) {
    return TextReplacer().SetText(cText::GetText(text)).AddValue(place, TextOf(count));
}

} // namespace

// The id matters only for ITEM, FURNI_ITEM and PET. For the other kinds it is ignored, and an id
// that its table doesn't contain gives an empty name.
std::string GetGiftName(const GiftType* giftType, int giftId) {
    using enum E_GIFT_TYPE;
    switch (KindOf(giftType)) {
    case ITEM: {
        const auto* item = ItemDataManager::Instance()->GetItemData(giftId);
        return item ? item->m_strName : "";
    }
    case FURNI_ITEM: {
        const auto* furniture = HousingDataManager::Instance()->GetFurniDataByID(giftId);
        return furniture ? furniture->furni_name() : "";
    }
    case PET: {
        const auto* pet = PetDataManager::Instance()->GetPetDataByID(giftId);
        return pet ? pet->m_strName : "";
    }
    case BUDDY_POINT: return cText::GetText(260003);
    case DIA:
    case REAL_CASH: return cText::GetText(260002);
    case GOLD: return cText::GetText(260001);
    case EXP: return cText::GetText(260007);
    case HP_POTION: return cText::GetText(261108);
    case MILEAGE: return cText::GetText(260004);
    case ITEM_TICKET: return cText::GetText(260030);
    case PET_TICKET: return cText::GetText(260032);
    case SKILL_ENCHANTPOINT: return cText::GetText(262411);
    case BLUE_DIA: return cText::GetText(263232);
    case MORPH_SEED: return cText::GetText(269421);
    default: return "";
    }
}

std::string GetGiftName(const GiftData& giftData) {
    return GetGiftName(GiftType::GetGiftType(giftData.gift_type), giftData.gift);
}

// Covers fewer kinds than GetGiftName: FURNI_ITEM and MORPH_SEED have a name but no contents text,
// so they return an empty one.
std::string GetGiftContents(const GiftType* giftType, int count, int giftId) {
    using enum E_GIFT_TYPE;
    switch (KindOf(giftType)) {
    case ITEM: {
        const auto* item = ItemDataManager::Instance()->GetItemData(giftId);
        // Unlike in GetGiftName, an unknown item still gets a text here, without its count.
        if (!item) return cText::GetText(260069);
        return Counted(262641, Place::COUNT, count).AddValue(Place::ITEM_NAME, item->m_strName).Replace();
    }
    // Drops the count and shows the name alone. The overload for GiftData handles PET before it
    // gets here and does show the count.
    case PET: return GetGiftName(giftType, giftId);
    case DIA:
    case REAL_CASH: return Counted(262636, Place::DIA, count).Replace();
    case BLUE_DIA: return Counted(263242, Place::BLU_DIA, count).Replace();
    case GOLD: return Counted(262637, Place::ELLY, count).Replace();
    case BUDDY_POINT: return Counted(262638, Place::FRIENDSHIP, count).Replace();
    case MILEAGE: return Counted(262639, Place::MILEAGE, count).Replace();
    case EXP: return Counted(262640, Place::EXP, count).Replace();
    case HP_POTION: return Counted(262642, Place::COUNT, count).Replace();
    case PET_TICKET: return Counted(262643, Place::COUNT, count).Replace();
    case ITEM_TICKET: return Counted(262644, Place::COUNT, count).Replace();
    case SKILL_ENCHANTPOINT: return Counted(262645, Place::SKILL_POINT, count).Replace();
    default: return "";
    }
}

// Pets and both tickets are caught first because their texts differ from those of the other
// overload. Every other kind goes there with this gift's count and id.
std::string GetGiftContents(const GiftData& giftData) {
    using enum E_GIFT_TYPE;
    const int count = giftData.item_count;
    switch (giftData.Kind()) {
    // For an unknown pet the name is empty, but the text with the count is still returned.
    case PET: return Counted(262646, Place::COUNT, count).AddValue(Place::PET_NAME, GetGiftName(giftData)).Replace();
    case PET_TICKET: return Counted(262647, Place::COUNT, count).Replace();
    case ITEM_TICKET: return Counted(262648, Place::COUNT, count).Replace();
    default: return GetGiftContents(GiftType::GetGiftType(giftData.gift_type), count, giftData.gift);
    }
}

std::string GetGiftIconString(const GiftType* giftType) {
    using enum E_GIFT_TYPE;
    switch (KindOf(giftType)) {
    case BUDDY_POINT: return "c_icon_44";
    case DIA:
    // Diamond icons depend on the current project as well as on the kind, so they are asked for at
    // each call instead of being fixed names.
    case REAL_CASH: return CommonUtil::GetDiaSpriteName(IconCollectionType::Common, Project::currentType());
    case BLUE_DIA: return CommonUtil::GetBlueDiaSpriteName(IconCollectionType::Common, Project::currentType());
    case GOLD: return "c_icon_43";
    case EXP: return "Icon_25_0_Exp";
    case HP_POTION: return "Icon_29_6_NPC";
    case MILEAGE: return "c_Icon_41";
    case ITEM_TICKET: return "Icon_53_0_Ticket_Item";
    case PET_TICKET: return "Icon_55_0_Ticket_Pet";
    case SKILL_ENCHANTPOINT: return "c_icon_105";
    default: return "";
    }
}

} // namespace Constants
