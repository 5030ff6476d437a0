/*
 * Lets the player dress a figure from a list filtered by two groups of tabs. The equip slots are
 * the record of what is worn: IsWorn reads them, and Wear and TakeOff change them together with
 * the figure. List entries store their selected state when they are built, so each tap handler
 * ends with RefreshSlotList. SetScreen starts over from the hero's own look.
 */
#include "features/costume/older/CostumeBookUI.h"

#include "features/costume/CostumeTexts.h"
#include "features/looks/FittingModel.h"
#include "game/Window.h"
#include "game/character/model/preview/UICharacterBuildData.h"
#include "ground/data/tables/constants/ModelValues.h"
#include "ground/data/tables/items/ItemDataManager.h"
#include "ground/data/tables/sound/E_SOUND_PLAY_CONDITION.h"
#include "ground/ui/sound/SoundManager.h"
#include "ground/ui/widgets/popups/TellBriefly.h"
#include "user/character/CostumePart.h"

COMPONENT(CostumeBookUI);

// Indexed by the selected tab, so tab 2 lists grade B. There must not be more tabs than entries.
static constexpr ItemGradeType Grades[] = {ItemGradeType::S, ItemGradeType::A, ItemGradeType::B, ItemGradeType::C,
                                           ItemGradeType::D}; // in the order of the tabs

void CostumeBookUI::NameFields(Fields& f) {
    OrvaneUIWindow::NameFields(f);
    f("menuToggle", menuToggle);
    f("slotMenuToggle", slotMenuToggle);
    f("slotScroll", slotScroll);
    f("equipSlot", equipSlot);
    f("modelHolder", modelHolder);
    f("resetBtn", resetBtn);
}

void CostumeBookUI::OnWake() {
    helper = slotScroll->ToHelper<CostumeBookListSlot, CostumeBookEntry>();
    // Another tab brings other costumes, so the list starts from the top. After taps on costumes
    // it keeps its place instead.
    for (const auto& tabs : {menuToggle, slotMenuToggle})
        tabs->OnChange.Add(this, [this](auto&&) { RefreshSlotList(true); });
    resetBtn->OnClick.Add(this, &CostumeBookUI::OnClickReset);
}

void CostumeBookUI::SetScreen(const OpenRequest&) {
    // The costumes and the worn slots are set before the tabs, because a tab change runs
    // RefreshSlotList, which reads both.
    costumeBookDataList = ItemDataManager::Instance()->GetCostumeItemList();
    curItem = nullptr;
    for (const auto& slot : equipSlot) slot->Init(nullptr, {});
    ModelRefresh();
    menuToggle->SetSelectedIndex(0);
    slotMenuToggle->SetSelectedIndex(0);
    RefreshSlotList(true);
}

static void PlaySound(E_SOUND_PLAY_CONDITION sound) { SoundManager::Instance()->PlayUISE(sound); }

// List.

void CostumeBookUI::RefreshSlotList(bool fromTop) {
    const int part = menuToggle->SelectedIndex(), grade = slotMenuToggle->SelectedIndex();
    // A negative index means that no tab is selected, and it can't be used for the arrays below.
    if (part < 0 || grade < 0) return;
    std::vector<CostumeBookEntry> entries;
    for (const ItemGameData* item : costumeBookDataList)
        if (item->visable && item->m_eItemBaseType == CostumePart::All()[part].type &&
            item->m_eItemGradeType == Grades[grade])
            entries.push_back({item, IsWorn(*item), [this](const ItemGameData& each) { OnClickListSlot(each); },
                               [this](const ItemGameData& each) { OnClickItemSetBtn(each); }});
    helper->SetData(std::move(entries), fromTop);
}

void CostumeBookUI::OnClickListSlot(const ItemGameData& item) {
    // Items that belong to no costume part have no slot and are ignored.
    if (!SlotOf(item)) return;
    // The sound depends on whether the same costume was tapped again, not on whether it is put on or taken off.
    const bool same = curItem == &item;
    curItem = same ? nullptr : &item;
    // The slot decides here and not curItem. A costume put on as part of a set comes off at its
    // first tap, although another one was tapped last.
    if (IsWorn(item)) TakeOff(item);
    else Wear(item);
    PlaySound(same ? E_SOUND_PLAY_CONDITION::UI_ITEM_EQUIP : E_SOUND_PLAY_CONDITION::UI_ITEM_UNEQUIP);
    RefreshSlotList(false);
}

void CostumeBookUI::OnClickItemSetBtn(const ItemGameData& item) {
    if (item.m_nSetTableId == 0 || !SlotOf(item)) return;
    // Clears everything first, so that costumes tried on before don't mix with the set.
    ResetEquipSlot();
    // A set id can cover several grades, so just the members of the tapped item's grade are put
    // on. Wear skips members that aren't costumes, and if two share a part, the later one stays.
    for (const ItemGameData* member : ItemDataManager::Instance()->GetItemListBySetID(item.m_nSetTableId))
        if (member->m_nItemGrade == item.m_nItemGrade) Wear(*member);
    curItem = &item;
    PlaySound(E_SOUND_PLAY_CONDITION::UI_ITEM_EQUIP);
    RefreshSlotList(false);
}

void CostumeBookUI::OnClickReset() {
    curItem = nullptr;
    ResetEquipSlot();
    TellBriefly(CostumeTexts::OwnThingsAgain);
    PlaySound(E_SOUND_PLAY_CONDITION::UI_ITEM_UNEQUIP);
    RefreshSlotList(false);
}

// Figure.

Ref<CostumeBookEquipSlot> CostumeBookUI::SlotOf(const ItemGameData& item) const {
    // The part points into CostumePart::All(), so the subtraction gives its index: the third part
    // has slot 2. That is why equipSlot must be in the same order, and at() throws if it is too
    // short.
    const CostumePart* part = CostumePart::Of(item.m_eItemBaseType);
    return part ? equipSlot.at(part - CostumePart::All().data()) : nullptr;
}

bool CostumeBookUI::IsWorn(const ItemGameData& item) const {
    const auto slot = SlotOf(item);
    // Compares ids, so another record of the same item counts as worn too.
    return slot && slot->Data() && slot->Data()->m_nId == item.m_nId;
}

// Changes the slot and the figure but leaves the list to the caller, so a whole set needs just one
// refresh.
void CostumeBookUI::Wear(const ItemGameData& item) {
    const auto slot = SlotOf(item);
    if (!slot) return;
    slot->Init(&item, [this](const ItemGameData& worn) {
        TakeOff(worn);
        RefreshSlotList(false);
    });
    CostumePart::Of(item.m_eItemBaseType)->Choose(modelHolder->Wearer(), {item.m_nItemAppear, 0});
}

// The item must be a costume, because neither the slot nor the part is checked here.
void CostumeBookUI::TakeOff(const ItemGameData& item) {
    SlotOf(item)->Init(nullptr, {});
    const CostumePart& part = *CostumePart::Of(item.m_eItemBaseType);
    // The part goes back to what the hero has chosen for it, rather than being left bare.
    part.Choose(modelHolder->Wearer(), part.Chosen(OwnData()));
}

void CostumeBookUI::ResetEquipSlot() {
    for (const auto& slot : equipSlot) slot->Init(nullptr, {});
    // Shows the whole figure anew from the hero's data, so the parts needn't be restored one by
    // one.
    ModelRefresh();
}

void CostumeBookUI::ModelRefresh() {
    constexpr float roomForHat = 0.76f;
    // Show comes first, because the calls below work on the figure. They are repeated at each
    // refresh to hide the weapon and start the idle animation.
    modelHolder->Show(OwnData(), Constants::uiCharBuildScale_BeautyShop_CostumeInventory * roomForHat);
    modelHolder->Figure()->ShowWeapon(false);
    modelHolder->Figure()->PlayAnimation(UICharacterBuildData::IdleAnimationKey, 0, WrapMode::Loop);
}
