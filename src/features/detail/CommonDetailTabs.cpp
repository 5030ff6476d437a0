#include "features/detail/CommonDetail.h"
#include "features/detail/Furniture_Detail_Info.h"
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

enum Group : size_t { Equipment, Other, Costume, Pets };

template <class Tab>
void ShowTab(Kit2dUIToggleButtonGroup& group, Tab tab, bool on) {
    group.ToggleBtns().at(static_cast<size_t>(tab))->Object().SetActive(on);
}

bool MayOpenPetWeapon() {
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

/// If the tab can't be opened, tells the player why.
bool MayOpen(CommonDetail::PET_TAB tab) {
    if (tab == CommonDetail::PET_TAB::WEAPON) return MayOpenPetWeapon();
    if (tab == CommonDetail::PET_TAB::SET) OrvaneUIManager::YesPopup(RefusalTexts::NotAvailable);
    return tab != CommonDetail::PET_TAB::SET;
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

void CommonDetail::SetUIToggleButtonGroup() {
    if (!shown.charItem) return; // the panel has been hidden
    if (detailState == DETAIL::EQUIP) {
        using enum ItemBaseType;
        const ItemBaseType kind = shown.charItem->m_Data->m_eItemBaseType;
        const bool takesStones = kind != SHIELD && kind != ASSIST_EQUIP;
        const bool hasSets = CustomConfig::ContentsActivationSetting()->OpenSetOption();
        Kit2dUIToggleButtonGroup& tabs = *uiToggleButtonGroups[Equipment].group;
        ShowTab(tabs, ITEM_TAB::PUZZLE, kind != PET_EQUIP_ITEM && (takesStones || !UsesSocketEnchant()));
        ShowTab(tabs, ITEM_TAB::SET, kind != PET_EQUIP_ITEM && (hasSets || !UsesSocketEnchant()));
    }
    OpenFirst(detailState == DETAIL::ETC ? Other : detailState == DETAIL::COSTUME ? Costume : Equipment);
}

void CommonDetail::ShowPetTabs() {
    const auto contents = CustomConfig::ContentsActivationSetting();
    Kit2dUIToggleButtonGroup& tabs = *uiToggleButtonGroups[Pets].group;
    ShowTab(tabs, PET_TAB::COMBO, contents->OpenPetCombo());
    ShowTab(tabs, PET_TAB::SET, contents->OpenPetSet());
    ShowTab(tabs, PET_TAB::WEAPON, shown.userPet->m_PetData()->Can(ContentLockFlag::PetEquipmentEquipable));
    OpenFirst(Pets);
}

/// Shows the first tab of one group, and hides all other groups.
void CommonDetail::OpenFirst(size_t group) {
    openTab = 0;
    for (size_t i = 0; i < uiToggleButtonGroups.size(); i++) {
        const Tabs& tabs = uiToggleButtonGroups[i];
        tabs.group->Object().SetActive(i == group);
        tabs.group->SetSelectedIndex(0);
        for (const auto& page : tabs.pages) page->Object().SetActive(false);
    }
    ShowPage(group, 0);
}

void CommonDetail::ShowPage(size_t group, int page) {
    openTab = page;
    const auto& pages = uiToggleButtonGroups[group].pages;
    for (const auto& each : pages) each->Object().SetActive(false); // two tabs may share a page
    if (page < 0 || page >= std::ssize(pages)) return;
    pages[page]->Object().SetActive(true);
    pages[page]->Show(shown, lastViewSetting);
    setTabNewIcon->SetActive(shown.charItem && shown.charItem->IsSetOptionOn);
}

// If a tab can't be opened, the player is told why, and the previous tab stays open.
void CommonDetail::OnChange(size_t group) {
    Kit2dUIToggleButtonGroup& tabs = *uiToggleButtonGroups[group].group;
    const int chosen = tabs.SelectedIndex();
    if (!IsShowing() || !tabs.Object().ActiveSelf() || chosen == openTab) return;
    if (group == Pets && !MayOpen(PET_TAB{chosen})) return tabs.SetSelectedIndex(openTab);
    ShowPage(group, chosen);
}

void CommonDetail::RefreshSocket() {
    constexpr int sockets = static_cast<int>(ITEM_TAB::PUZZLE);
    if (shown.charItem && openTab == sockets) uiToggleButtonGroups[Equipment].pages.at(sockets)->Refresh();
}
