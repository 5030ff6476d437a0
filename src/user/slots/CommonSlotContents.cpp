#include "engine/Clock.h"
#include "engine/Format.h"
#include "engine/draw/Camera.h"
#include "engine/sprites/Kit2dSprite.h"
#include "ground/core/edition/Project.h"
#include "ground/core/time/CoroutineManager.h"
#include "ground/core/util/HexColor.h"
#include "ground/data/tables/housing/HousingDataManager.h"
#include "ground/data/tables/items/ItemDataManager.h"
#include "ground/data/tables/monsters/GlobalMobDataManager.h"
#include "ground/data/tables/monsters/MonsterGameData.h"
#include "ground/data/tables/pets/PetDataManager.h"
#include "ground/data/tables/sets/Tier.h"
#include "ground/data/tables/shops/CashShopData.h"
#include "ground/data/tables/social/SocialMotionDataManager.h"
#include "ground/data/texts/CommonUtilText.h"
#include "ground/data/texts/GameObjectUtilsFormats.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/widgets/controls/CommonButton.h"
#include "ground/ui/widgets/effects/DescribedUI.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "ground/ui/widgets/toolkit/Kit2dUIItem.h"
#include "user/account/AccountDataManager.h"
#include "user/character/OwnData.h"
#include "user/character/UserCharacterData.h"
#include "user/items/CanWear.h"
#include "user/items/UserItemData.h"
#include "user/pets/UserPetData.h"
#include "user/requests/Window_ItemBook_Detail.h"
#include "user/slots/BasicFurniture.h"
#include "user/slots/CommonSlot.h"
#include "user/slots/CommonUtilRewards.h"
#include "user/slots/ItemSlotShowableData.h"

static constexpr int OtherGenderText = 263125;
static constexpr int OtherJobText = 263126;
static constexpr int ExpandText = 260051;

using IconById = ISlotShowableData::Icon<int>;
using IconByName = ISlotShowableData::Icon<std::string>;

static IconById IconOr(std::shared_ptr<SpriteCollection> icons, int id, int otherwise) {
    return {icons, icons && icons->IsValidSpriteId(id) ? id : otherwise};
}

std::string CommonSlot::GetGiftTypeSpriteName(uint8_t gift_type) {
    using enum E_GIFT_TYPE;
    switch (static_cast<E_GIFT_TYPE>(gift_type)) {
    case DIA:
    case REAL_CASH: return CommonUtil::GetDiaSpriteName(IconCollectionType::ItemEtc, Project::currentType());
    case BLUE_DIA: return CommonUtil::GetBlueDiaSpriteName(IconCollectionType::ItemEtc, Project::currentType());
    case MILEAGE: return "gif_008";
    case GOLD: return "gif_009";
    case BUDDY_POINT: return "gif_010";
    case PET_TICKET: return "gif_011";
    case ITEM_TICKET: return "gif_012";
    case EXP: return "gif_013";
    case HP_POTION: return "gif_014";
    case SKILL_ENCHANTPOINT: return "etc_268";
    case GUILD_COIN: return "etc_410";
    case GUILD_POINT: return "etc_411";
    case PAY_INVEN_EXPAND: return "ex_inven";
    case MORPH_SEED: return "in_ui_morp";
    default: return "";
    }
}

void CommonSlot::Show(const std::optional<GiftData>& data) {
    m_eSlotType = E_SLOT_TYPE::GIFT;
    if (!BeginDrawing(data.has_value())) return;
    if (data->Kind() == E_GIFT_TYPE::ITEM) {
        Show(ItemSlotShowableData::GetSlotData(ItemDataManager::Instance()->GetItemData(data->gift)));
    } else if (data->Kind() == E_GIFT_TYPE::PET) {
        const auto* pet = PetDataManager::Instance()->GetPetDataByID(data->gift);
        m_Data_Pet = pet ? std::make_shared<UserPetData>(0, *pet) : nullptr;
        Show(m_Data_Pet);
    } else if (data->Kind() == E_GIFT_TYPE::FURNI_ITEM) {
        const auto* furniture = HousingDataManager::Instance()->GetFurniDataByID(data->gift);
        Show(Showable(furniture ? std::make_shared<BasicFurniture>(*furniture, false, true) : nullptr));
    } else {
        ShowFrame("slot_window_6");
        ShowIcon(IconByName{OrvaneUIManager::Instance()->EtcCollectionData(), GetGiftTypeSpriteName(data->gift_type)});
    }
    SetItemCount(data->item_count);
}

int CommonSlot::ConvertAppearanceCode(int type, int code) {
    return type >= 1 && type <= 3 ? code + (3 - type) * 300 : 0;
}

void CommonSlot::Show(const CashShopData* data) {
    enum ShopTab { Face = 31, Dying = 32, SocialMotion = 61 };
    constexpr int fallbackLook = 127;
    m_eSlotType = E_SLOT_TYPE::CASHSHOP;
    if (!BeginDrawing(data)) return;
    m_UIView->m_spriteBackground_Far->Object().SetActive(false);
    ShowFrame("slot_window_12");
    const auto windows = OrvaneUIManager::Instance();
    if (data->shop_tab == Face || data->shop_tab == Dying) {
        const auto looks = GlobalMobDataManager::Instance();
        const auto* look = looks->GetMobDataByNo(ConvertAppearanceCode(data->drop_list_id, data->drop_value), [] {});
        if (!look) look = looks->GetMobDataByNo(fallbackLook, [] {});
        ShowIcon(IconOr(windows->BeautifulCollectionData(), look ? look->IconIndex : 1, 1));
    } else if (data->shop_tab == SocialMotion) {
        const auto icons = windows->g_SocialMotionCollectionData();
        const auto* motion = SocialMotionDataManager::Instance()->GetSocialMotionDataById(data->drop_list_id);
        if (motion && icons && icons->Find(motion->icon)) ShowIcon(IconByName{icons, motion->icon + "_0"});
        else ShowIcon(IconById{icons, 1});
    } else if (const auto* item = ItemDataManager::Instance()->GetItemData(data->drop_list_id)) {
        ShowCostumeGood(*item);
    }
}

void CommonSlot::ShowCostumeGood(const ItemGameData& item) {
    ShowFrame(GetBackgroundGradeString(item.m_nItemGrade));
    if (Project::currentType() != ProjectType::Halden_Japan) ShowBadge(item.Tier->SpriteName);
    const auto icons = OrvaneUIManager::Instance()->CostumeCollectionData();
    ShowIcon(item.m_bValidIconSpriteId() ? IconOr(icons, item.m_nIconSpriteId, 0) : IconById{icons, 2});
    if (!FindOwnData()) return;
    std::vector<std::string> lines;
    if (item.m_nItemGender != 0 && item.m_nItemGender != static_cast<int>(FindOwnData()->Gender))
        lines.push_back(cText::GetText(OtherGenderText));
    if (!CommonUtil::CanWearItem(item.m_eJobBaseType)) lines.push_back(cText::GetText(OtherJobText));
    ShowSlotText(lines);
    SetMask(!lines.empty());
}

void CommonSlot::Show(const MonsterGameData* data) {
    m_eSlotType = E_SLOT_TYPE::MOB;
    if (!BeginDrawing(data)) return;
    ShowFrame("slot_window_6");
    ShowIcon(IconById{OrvaneUIManager::Instance()->MobCollectionData(), data->iconIndex});
}

CommonSlot::CheckEquipResult CommonSlot::CheckIfEquipable(const UserItemData& data) {
    using enum CheckEquipResult;
    const auto me = FindOwnData();
    if (!me || !data.m_Data) return Equipable;
    const ItemGameData& item = *data.m_Data;
    if (item.m_nItemGender != 0 && item.m_nItemGender != static_cast<int>(me->Gender)) return Gender;
    if (!CommonUtil::CanEquip_CheckJob(item.m_eJobBaseType)) return Job;
    if (!CommonUtil::CheckAndNotice_CostumeWeaponCondition(item, false, false, true)) return CWeaponCondition;
    return data.m_nEquipableLevel() > me->Level() ? Level : Equipable;
}

void CommonSlot::ShowEquipAble(const Item& data) {
    if (!data || !data->m_Data) return;
    const int result = static_cast<int>(CheckIfEquipable(*data));
    const bool digesting = data->m_Data->m_eItemBaseType == ItemBaseType::FOOD_ITEM && FindOwnData() &&
                           FindOwnData()->CanEatFoodTime >= DateTime::UtcNow();
    for (int i = 0; i < std::ssize(m_UIView->m_constraints); i++) {
        m_UIView->m_constraints[i]->SetActive(i == result && !digesting);
        if (i == result) SetArrow(0);
    }
}

void CommonSlot::Init_AddSlot(E_SLOT_TYPE data, OnSlot OnClick) {
    Begin(true, OnClick);
    SetDefault();
    m_eSlotType = data;
    m_UIView->m_add->SetActive(true);
    m_bAddSlot = false;
    _CoSetAddTMesh = CoroutineManager::Instance()->AddCoroutine(this, CoSetAddTMesh());
}

static double SecondsUntilMoreRoom(E_SLOT_TYPE kind) {
    const auto left = [](int64_t milli, double toldAt) { return milli * 0.001 - (Clock::RealTime() - toldAt); };
    const auto account = AccountDataManager::Instance();
    if (kind == E_SLOT_TYPE::PET_ADD)
        return left(account->pet_inven_remain_milli, account->pet_inven_remain_milli_rcv_time);
    const auto me = FindOwnData();
    return kind == E_SLOT_TYPE::ITEM_ADD && me ? left(me->inven_remain_milli, me->inven_remain_milli_rcv_time) : 0;
}

Routine CommonSlot::CoSetAddTMesh() {
    if (!FindOwnData()) co_return;
    int shown = -1;
    for (double remaining = 1; remaining > 0;) {
        remaining = SecondsUntilMoreRoom(m_eSlotType);
        if (const int secs = static_cast<int>(std::max(0.0, remaining)); secs != std::exchange(shown, secs))
            m_UIView->m_addTMesh->SetText(Format("{0:D2}:{1:D2}:{2:D2}", secs / 3600, secs % 3600 / 60, secs % 60));
        co_yield nullptr;
    }
    m_UIView->m_addTMesh->SetText(cText::GetText(ExpandText));
    m_bAddSlot = true;
}

void CommonSlot::ShowToolTip(float fZ) {
    std::string content;
    if (m_eSlotType == E_SLOT_TYPE::GIFT && m_Data_Gift) content = CommonUtil::GetGiftDataToNameAndCount(*m_Data_Gift);
    else if (m_Data_Pet) content = m_Data_Pet->m_PetData()->m_strName;
    else if (m_Data_Item) {
        const auto grey = GameObjectUtils::ColorForm(m_Data_Item->m_Data->m_strDescription, HexColor::Detail_Gray);
        content = m_Data_Item->GetName() + "\n" + CommonUtil::StringSizeForm(grey, "28");
    } else return;

    using enum SimpleDescribedUI::ShowingAnchor;
    const Vector3 at = m_btnSlot->m_btnButton->TouchPos();
    const Rect area = Tooltips::VisibleArea();
    const bool onTheLeft = at.x < area.x + area.width / 2;
    SimpleDescribedUI::Instance()->Show(content, at + Vector3{0, 0, fZ}, onTheLeft ? LowerLeft : LowerRight, true);
}

void CommonSlot::OpenItemBookUI(Ref<CommonSlot> Slot) {
    if (Slot && Slot->m_Data_Item)
        OrvaneUIManager::OpenUIControl(std::make_shared<Window_ItemBook_Detail>(Slot->m_Data_Item->m_Data, false));
}
