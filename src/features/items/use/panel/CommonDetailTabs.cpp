#include "features/items/improve/puzzle/Item_Detail_Equipment_Puzzle.h"
#include "features/items/improve/puzzle/Item_Detail_PuzzleEnchant.h"
#include "features/items/use/panel/CommonDetail.h"
#include "features/items/use/panel/Furniture_Detail_Info.h"
#include "features/items/use/panel/views/Item_Detail_Equipment_Equip.h"
#include "features/items/use/panel/views/Item_Detail_Equipment_Set.h"
#include "features/items/use/panel/views/Item_Detail_Normal_Info.h"
#include "features/pet/detail/PetDetailViews.h"
#include "ground/core/config/ContentsActivationSetting.h"
#include "ground/core/config/CustomConfig.h"
#include "ground/data/tables/constants/BasisDataManager.h"
#include "ground/data/tables/pets/PetGameData.h"
#include "ground/data/texts/FilledText.h"
#include "ground/data/texts/RefusalTexts.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/widgets/toolkit/Kit2dUIToggleButton.h"
#include "ground/ui/widgets/toolkit/Kit2dUIToggleButtonGroup.h"
#include "user/character/OwnData.h"
#include "user/character/UserCharacterData.h"
#include "user/house/FurnitureInvenData.h"
#include "user/items/UserItemData.h"
#include "user/pets/UserPetData.h"

namespace {

enum Group : size_t { Equipment, Other, Costume, Pets, NoGroup };

void ShowTab(Kit2dUIToggleButtonGroup& group, size_t index, bool on) {
    group.ToggleBtns().at(index)->Object().SetActive(on);
}

} // namespace

void CommonDetail::SetDetail() {
    const size_t shows = detailState == DETAIL::PET ? 1 : detailState == DETAIL::FURNITURE ? 2 : 0;
    for (size_t i = 0; i < details.size(); i++) details[i]->SetActive(i == shows && detailState != DETAIL::SKIN);
    if (detailState == DETAIL::SKIN) return;
    if (shows == 1) return ShowPetTabs();
    if (shows == 2) return furnitureDetailInfo->Init(shown.furniture->furniData);
    SetUIToggleButtonGroup();
}

void CommonDetail::RefreshSocket() {
    if (shown.charItem && itemTabState == ITEM_TAB::PUZZLE && !UsesSocketEnchant()) itemDetailPuzzle->Refresh();
}

/// Opens the first tab of one group; the caller fills its page.
void CommonDetail::ShowTabs(size_t index) {
    itemTabState = ITEM_TAB::INFO;
    petTabState = PET_TAB::INFO;
    for (size_t i = 0; i < uiToggleButtonGroups.size(); i++) {
        const Tabs& tabs = uiToggleButtonGroups[i];
        tabs.group->Object().SetActive(i == index);
        tabs.group->SetSelectedIndex(0);
        ShowPage(i, i == index ? 0 : -1);
    }
}

void CommonDetail::ShowPage(size_t tabs, int page) {
    const auto& pages = uiToggleButtonGroups[tabs].pages;
    for (const auto& each : pages) each->SetActive(false); // two tabs may share one
    if (page >= 0 && page < std::ssize(pages)) pages[page]->SetActive(true);
}

void CommonDetail::SetUIToggleButtonGroup() {
    if (!shown.charItem) return; // hidden by now
    ShowTabs(detailState == DETAIL::ETC ? Other : detailState == DETAIL::COSTUME ? Costume : Equipment);
    if (detailState == DETAIL::EQUIP) {
        using enum ItemBaseType;
        const ItemBaseType kind = shown.charItem->m_Data->m_eItemBaseType;
        const bool takesStones = kind != SHIELD && kind != ASSIST_EQUIP;
        const bool hasSets = CustomConfig::ContentsActivationSetting()->OpenSetOption();
        Kit2dUIToggleButtonGroup& tabs = *uiToggleButtonGroups[Equipment].group;
        ShowTab(tabs, 1, kind != PET_EQUIP_ITEM && (takesStones || !UsesSocketEnchant()));
        ShowTab(tabs, 2, kind != PET_EQUIP_ITEM && (hasSets || !UsesSocketEnchant()));
    }
    ShowItemInfo();
}

void CommonDetail::ShowItemInfo() {
    switch (detailState) {
    case DETAIL::EQUIP: return itemDetailEquip->Init(shown.charItem, lastViewSetting.showUsage);
    case DETAIL::ETC: return itemDetailNormalInfo->Init(shown.charItem);
    default: return itemDetailCostumeInfo->Init(shown.charItem);
    }
}

void CommonDetail::ShowPetTabs() {
    const auto contents = CustomConfig::ContentsActivationSetting();
    Kit2dUIToggleButtonGroup& tabs = *uiToggleButtonGroups[Pets].group;
    const auto show = [&](PET_TAB tab, bool on) { ShowTab(tabs, static_cast<size_t>(tab), on); };
    show(PET_TAB::COMBO, contents->OpenPetCombo());
    show(PET_TAB::SET, contents->OpenPetSet());
    show(PET_TAB::WEAPON, shown.userPet->m_PetData()->Can(ContentLockFlag::PetEquipmentEquipable));
    ShowTabs(Pets);
    petDetailInfo->Show(shown.userPet);
}

void CommonDetail::OnChange(size_t tabs) {
    if (!IsShowing() || !uiToggleButtonGroups[tabs].group->Object().ActiveSelf()) return;
    const int chosen = uiToggleButtonGroups[tabs].group->SelectedIndex();
    if (tabs == Pets) OnChangePetTab(PET_TAB{chosen});
    else OnChangeItemTab(ITEM_TAB{chosen});
    ShowPage(tabs, uiToggleButtonGroups[tabs].group->SelectedIndex());
}

void CommonDetail::OnChangeItemTab(ITEM_TAB tab) {
    if (std::exchange(itemTabState, tab) == tab) return;
    const Item& item = shown.charItem;
    const bool mayChange = lastViewSetting.enableDataHandling;
    switch (tab) {
    case ITEM_TAB::INFO: return ShowItemInfo();
    case ITEM_TAB::PUZZLE:
        if (UsesSocketEnchant()) return itemDetailPuzzleEnchant->Init(item, mayChange);
        return itemDetailPuzzle->Init(item, mayChange);
    case ITEM_TAB::SET:
        if (detailState != DETAIL::EQUIP) return itemDetailCostumeSet->Init(item);
        itemDetailSet->Init(item);
        item->IsSetOptionOn = false;
        setTabNewIcon->SetActive(false);
    }
}

// A tab that can't be opened says why, and the one before stays.
void CommonDetail::OnChangePetTab(PET_TAB tab) {
    if (tab == petTabState) return;
    if (tab == PET_TAB::SET) OrvaneUIManager::YesPopup(RefusalTexts::NotAvailable);
    if (tab == PET_TAB::SET || (tab == PET_TAB::WEAPON && !MayOpenPetWeapon()))
        return uiToggleButtonGroups[Pets].group->SetSelectedIndex(static_cast<int>(petTabState));
    petTabState = tab;
    switch (tab) {
    case PET_TAB::INFO: return petDetailInfo->Show(shown.userPet);
    case PET_TAB::WEAPON: return petDetailEquipWeapon->Show(shown.userPet, lastViewSetting.enableDataHandling);
    case PET_TAB::ATTR: return petDetailAttribute->Show(shown.userPet);
    case PET_TAB::COMBO: return petDetailCombo->Show(shown.userPet);
    case PET_TAB::SET: break;
    }
}

bool CommonDetail::MayOpenPetWeapon() const {
    const int limit = BasisDataManager::Instance()->GetInt(BasisType::PET_EQUIPMENT_LEVEL_LIMIT);
    if (limit == -1) {
        OrvaneUIManager::YesPopup(RefusalTexts::NotAvailable);
        return false;
    }
    if (limit < 1 || OwnData().Level() >= limit) return true;
    const auto text = FilledText(RefusalTexts::LevelTooLow, {{"{level}", limit}});
    OrvaneUIManager::YesPopup(text);
    return false;
}
