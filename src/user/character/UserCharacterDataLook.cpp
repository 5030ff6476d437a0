#include "user/character/UserCharacterData.h"

#include "ground/data/tables/items/ItemDataManager.h"
#include "user/badges/Notices.h"
#include "user/character/CustomUtilsAttacks.h"
#include "user/character/OwnData.h"
#include "user/items/UserItemData.h"
#include "user/records/AppearanceValue.h"

using LookChange = CharacterChangeEventType;

namespace {

constexpr int costumeWeaponTakenOffText = 264202;

struct CostumeSlot {
    ItemBaseType type;
    LookChange worn, wornColor, appearance, appearanceColor;
};
#define SLOT(Costume, Color, group, type, worn, color) \
    {ItemBaseType::type, LookChange::worn, LookChange::color, LookChange::A##worn, LookChange::A##color},
constexpr CostumeSlot costumeSlots[] = {COSTUME_SLOTS(SLOT)};

bool IsSecondary(ItemBaseType type) { return type == ItemBaseType::SHIELD || type == ItemBaseType::ASSIST_EQUIP; }

/// A weapon costume only fits one kind of weapon.
bool IsOtherKind(const ItemGameData* held, const ItemGameData& next) {
    return held && held->m_eItemBaseType != next.m_eItemBaseType;
}

} // namespace

/// Delays the events for changes of the look until the outermost batch ends.
class UserCharacterData::ChangeBatch {
public:
    explicit ChangeBatch(UserCharacterData& character) : character(&character) { character.doBufferChangeEvent++; }
    ~ChangeBatch() {
        if (!character || --character->doBufferChangeEvent > 0) return;
        std::set<int> delivered;
        // The list is emptied first, as listeners may change looks themselves.
        for (const LookChange change : std::exchange(character->changeEventList, {})) {
            int channel = static_cast<int>(change);
            if (character) character->ConvertEventTypeToChannel(change, channel);
            if (character && channel >= 0 && delivered.insert(channel).second) character->OnChangeEquipment(change);
        }
    }

private:
    Ref<UserCharacterData> character;
};

void UserCharacterData::SetLook(LookChange field, int value) {
    if (std::exchange(look[static_cast<int>(field)], value) == value && field != LookChange::FirstWeapon) return;
    if (field == LookChange::FirstWeapon) {
        primaryWeaponItem = ItemDataManager::Instance()->GetItemData(value);
        primaryWeaponType = primaryWeaponItem ? primaryWeaponItem->m_eWeaponType : WeaponType::None;
    }
    if (field == LookChange::SecondWeapon) secondaryWeaponItem = ItemDataManager::Instance()->GetItemData(value);

    if (OnChangeEquipment.Empty() || (field == LookChange::CostumeHelmet && ACostume_Helmet() != 0)) return;
    if (doBufferChangeEvent > 0) changeEventList.push_back(field);
    else OnChangeEquipment(field);
}

bool UserCharacterData::CanWieldSecondary() const { return CustomUtils::CanWieldShield(primaryWeaponType); }
bool UserCharacterData::IsDualWield() const { return CustomUtils::IsDualWield(primaryWeaponType); }

void UserCharacterData::SetWornCostume(ItemBaseType type, AppearanceValue value) {
    const auto slot = std::ranges::find(costumeSlots, type, &CostumeSlot::type);
    if (slot == std::end(costumeSlots)) return;
    SetLook(slot->worn, value.code);
    SetLook(slot->wornColor, value.color);
}

void UserCharacterData::SetAppearCostume(AppearCostumeType pos, int appearDataBit) {
    if (static_cast<size_t>(pos) >= std::size(costumeSlots)) return;
    const CostumeSlot& slot = costumeSlots[static_cast<size_t>(pos)];
    const AppearanceValue value = AppearanceValue::Of(appearDataBit);
    SetLook(slot.appearance, value.code);
    SetLook(slot.appearanceColor, value.color);
}

void UserCharacterData::ClearWeaponCostumes() {
    SetWornCostume(ItemBaseType::COSTUME_WEAPON, {});
    UnSetAppearCostume(AppearCostumeType::Weapon);
}

void UserCharacterData::TakeOff(ITEM_POS slot) { CharItemInfo.UnEquipItem(CharItemInfo.GetEquippedItem(slot)); }

void UserCharacterData::TakeOffWeaponCostumes(UserCharacterData& wearer) {
    const bool hadOne = CharItemInfo.GetEquippedItem(ITEM_POS::C_WEAPON) || wearer.ACostume_Weapon() != 0;
    TakeOff(ITEM_POS::C_WEAPON);
    wearer.UnSetAppearCostume(AppearCostumeType::Weapon);
    if (hadOne) TellInField(costumeWeaponTakenOffText);
}

void UserCharacterData::SetEquipment(const std::shared_ptr<UserItemData>& item) {
    if (!item || !item->m_Data) return;
    const ChangeBatch batch(*this);
    const ItemGameData& data = *item->m_Data;
    if (ItemDataManager::IsWeapon(data.m_eItemBaseType)) {
        const bool otherKind = IsOtherKind(primaryWeaponItem, data);
        SetPrimaryWeaponGrind(item->m_nGrindingCount);
        SetPrimaryWeapon(data.m_nId);
        if (!CanWieldSecondary() && SecondaryWeapon() != 0) TakeOff(ITEM_POS::SHIELD);
        if (otherKind) TakeOffWeaponCostumes(*this);
    } else if (IsSecondary(data.m_eItemBaseType)) {
        SetSecondaryWeaponGrind(item->m_nGrindingCount);
        SetSecondaryWeapon(data.m_nId);
        if (!CanWieldSecondary()) TakeOff(ITEM_POS::WEAPON);
    } else {
        SetWornCostume(data.m_eItemBaseType, {data.m_nItemAppear, item->m_nCostumeDyeingColor()});
    }
}

void UserCharacterData::SetUnEquipment(const std::shared_ptr<UserItemData>& item) {
    const auto playing = FindOwnData();
    if (!item || !item->m_Data || !playing) return;
    const ChangeBatch batch(*this);
    if (item->m_Data->IsWeapon()) {
        playing->SetPrimaryWeapon(0);
        playing->SetPrimaryWeaponGrind(0);
        TakeOffWeaponCostumes(*playing);
    } else if (IsSecondary(item->m_Data->m_eItemBaseType)) {
        playing->SetSecondaryWeapon(0);
        playing->SetSecondaryWeaponGrind(0);
    } else {
        playing->SetWornCostume(item->m_Data->m_eItemBaseType, {});
    }
}

void UserCharacterData::SetCostumeEquipment(const ItemGameData* item, int appearInfo, int grinding) {
    if (!item) return;
    const ChangeBatch batch(*this);
    if (ItemDataManager::IsWeapon(item->m_eItemBaseType)) {
        if (IsOtherKind(primaryWeaponItem, *item)) ClearWeaponCostumes();
        SetPrimaryWeapon(item->m_nId);
        SetPrimaryWeaponGrind(grinding);
    } else if (IsSecondary(item->m_eItemBaseType)) {
        SetSecondaryWeapon(item->m_nId);
        SetSecondaryWeaponGrind(grinding);
    } else {
        SetWornCostume(item->m_eItemBaseType, AppearanceValue::Of(appearInfo));
    }
}

void UserCharacterData::UnsetCostumeEquipment(const ItemGameData* item, int appearInfo) {
    if (!item) return;
    const ChangeBatch batch(*this);
    if (ItemDataManager::IsWeapon(item->m_eItemBaseType)) {
        SetPrimaryWeapon(0);
        ClearWeaponCostumes();
    } else if (IsSecondary(item->m_eItemBaseType)) {
        SetSecondaryWeapon(0);
    } else {
        SetWornCostume(item->m_eItemBaseType, AppearanceValue::Of(appearInfo)); // the look that is visible now
    }
}

void UserCharacterData::AutoUnEquip() {
    const ChangeBatch batch(*this);
    const auto playing = FindOwnData();
    if (playing && playing->UID == UID) {
        if (primaryWeaponType != WeaponType::None) TakeOff(ITEM_POS::WEAPON);
        if (secondaryWeaponItem) TakeOff(ITEM_POS::SHIELD);
        return;
    }
    if (primaryWeaponType != WeaponType::None) {
        SetPrimaryWeapon(0);
        SetPrimaryWeaponGrind(0);
        ClearWeaponCostumes();
    }
    if (secondaryWeaponItem) {
        SetSecondaryWeapon(0);
        SetSecondaryWeaponGrind(0);
    }
}

int UserCharacterData::ConvertAppearanceCodeToItem(AppearanceGroup group, int code) {
    using enum AppearanceGroup;
    switch (group) {
    case DYE: case HAIR: case FACE: case COSTUME_DYE: return static_cast<int>(group) + code;
    case WEAPON: case UPPERBODY: case LOWERBODY: case HELMET: case CAPE: {
        if (code == 0 || code == -1) return code;
        const ItemGameData* item = ItemDataManager::Instance()->GetItemDataByAppearance(group, code);
        return item ? item->m_nId : 0;
    }
    default: return 0;
    }
}

#define SHOWN_IDS(Costume, Color, group, ...)                                                                  \
    int UserCharacterData::A##Costume##ID() const {                                                            \
        return ConvertAppearanceCodeToItem(AppearanceGroup::group, A##Costume());                              \
    }                                                                                                          \
    int UserCharacterData::A##Color##ID() const {                                                              \
        return ConvertAppearanceCodeToItem(AppearanceGroup::COSTUME_DYE, A##Color());                          \
    }                                                                                                          \
    int UserCharacterData::Costume##ID() const {                                                               \
        return ConvertAppearanceCodeToItem(AppearanceGroup::group, A##Costume() ? A##Costume() : Costume());   \
    }                                                                                                          \
    int UserCharacterData::Color##ID() const {                                                                 \
        return ConvertAppearanceCodeToItem(AppearanceGroup::COSTUME_DYE, A##Costume() ? A##Color() : Color()); \
    }
COSTUME_SLOTS(SHOWN_IDS)
