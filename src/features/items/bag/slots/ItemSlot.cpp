/*
 * Draws one item from the table into a slot and reports taps on it. Init stores the item, the
 * index and the callback, then Show redraws each part from them; without an item, Show hides the
 * parts instead. Since a template may lack a part, each use of one checks for null first.
 */
#include "features/items/bag/slots/ItemSlot.h"

#include "engine/Fields.h"
#include "engine/SceneObject.h"
#include "engine/sprites/Kit2dSprite.h"
#include "ground/data/tables/items/ItemGameData.h"
#include "ground/data/tables/sets/ItemType.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "ground/ui/widgets/toolkit/Kit2dUIItem.h"

COMPONENT(ItemSlot);

void ItemSlot::NameFields(Fields& f) {
    f.Optional("ItemIcon", ItemIcon);
    f.Optional("Grade", Grade);
    f.Optional("Select", Select);
    f.Optional("SlotBackground", SlotBackground);
    f.Optional("Name", Name);
}

void ItemSlot::OnStart() {
    // The callback and the item are read at the time of the tap, so the handler is added once and
    // still follows later calls of Init. After an Init without an item, the callback gets null.
    const auto touched = [this] {
        if (const auto action = SelectItemSlotAction) action(itemData);
    };
    if (const auto button = Object().Get<Kit2dUIItem>()) button->OnClick.Add(this, touched);
}

void ItemSlot::Init(const ItemGameData* data, int index, SelectItemSlotDelegate selectAction) {
    isSelected = false;
    Index = index;
    itemData = data;
    SelectItemSlotAction = std::move(selectAction);
    Show();
}

void ItemSlot::Reset() { Init(nullptr, nullptr); }

void ItemSlot::SetIsSelect(bool on) {
    isSelected = on;
    Show();
}

// Switches only the mark. SetIsSelect redraws the whole slot, which also overrides an earlier
// SetGradeSprite.
void ItemSlot::SelectItem(bool isSelect) {
    isSelected = isSelect;
    if (Select) Select->SetActive(isSelect);
}

static void SetActive(const auto& part, bool on) {
    if (part) part->Object().SetActive(on);
}

// Works through the alpha, which Show and Hide don't touch, so the choice outlasts a redraw.
void ItemSlot::SetBackGroundSprite(bool bValue) {
    if (SlotBackground) SlotBackground->SetAlpha(bValue ? 1 : 0);
}
void ItemSlot::SetGradeSprite(bool bValue) { SetActive(Grade, bValue); }

void ItemSlot::Hide() {
    SetActive(ItemIcon, false);
    SetActive(Grade, false);
    SetActive(Name, false);
    SetActive(SlotBackground, false);
    if (Select) Select->SetActive(false);
}

void ItemSlot::Show() {
    if (!itemData) return Hide();
    Object().SetActive(true);
    SetActive(SlotBackground, true);
    ShowIcon();
    const ItemBaseType type = itemData->m_eItemBaseType;
    // Things of these three types have no grade mark. For others the sprite's name ends in the
    // grade: grade 3 uses icon_g_3.
    const bool graded =
        type != ItemBaseType::ITEM_ETC && type != ItemBaseType::CHEST_BOX && type != ItemBaseType::CHEST_KEY;
    SetActive(Grade, graded);
    if (Grade && graded) Grade->SetSprite("icon_g_" + std::to_string(itemData->m_nItemGrade));
    if (Select) Select->SetActive(isSelected);
    SetActive(Name, true);
    if (Name) Name->SetText(itemData->m_strName);
}

void ItemSlot::ShowIcon() {
    if (!ItemIcon) return;
    using enum ItemBaseType;
    const auto windows = OrvaneUIManager::Instance();
    const ItemBaseType type = itemData->m_eItemBaseType;
    const ItemType* kind = itemData->m_eItemType();
    const bool isCostume = type == COSTUME_UPPER || type == COSTUME_HELMET || type == COSTUME_LOWER;
    const bool isWeapon = kind && kind->IsWeapon(), isArmor = kind && kind->IsDefence();
    const auto icons = isCostume  ? windows->CostumeCollectionData()
                       : isWeapon ? windows->WeaponCollectionData()
                       : isArmor  ? windows->ArmorCollectionData()
                                  : windows->EtcCollectionData();
    // An invalid sprite id becomes 2 for costumes, weapons and armor, else 0; a valid id that the
    // collection lacks becomes 0. The result is looked up once more below, and if even that sprite
    // is missing, the icon is hidden.
    int icon = itemData->m_nIconSpriteId;
    if (!itemData->m_bValidIconSpriteId()) icon = isCostume || isWeapon || isArmor ? 2 : 0;
    else if (icons && !icons->Find(icon)) icon = 0;
    SetActive(ItemIcon, icons && icons->Find(icon));
    if (icons && icons->Find(icon)) ItemIcon->SetSprite(icons, icon);
}
