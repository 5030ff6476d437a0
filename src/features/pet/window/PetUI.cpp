#include "features/pet/window/PetUI.h"

#include "engine/Fields.h"
#include "features/detail/CommonDetail.h"
#include "features/pet/window/Pet_InventoryUI.h"
#include "features/pet/window/Pet_Inventory_ListUI.h"
#include "game/Window.h"
#include "game/character/model/animation/PlayerAnimation.h"
#include "game/character/player/PlayerCharacterInit.h"
#include "game/character/player/controls/AutoButtonUI.h"
#include "game/hud/BattleFieldUI.h"
#include "ground/data/bundles/BundlePatchManager.h"
#include "ground/data/texts/RefusalTexts.h"
#include "ground/ui/framework/manager/UIScreen.h"
#include "ground/ui/widgets/toolkit/Kit2dUIToggleButton.h"
#include "user/badges/InducingObject.h"
#include "user/character/OwnData.h"
#include "user/requests/Window_Pet_Inventory.h"

COMPONENT(PetUI);

using enum E_PET_UI_STATE;

/// Indexed by E_PET_UI_STATE.
static constexpr const char* PageTemplates[] = {"Pet_InventoryUI", "Pet_UpgradeUI", "Pet_LevelUpUI", "Pet_EvolveUI",
                                                "Pet_SuperLevelUpUI"};

static Ref<SceneObject> TemplateOf(int page) {
    if (page >= std::ssize(PageTemplates)) return nullptr;
    return BundlePatchManager::Instance()->ResourcesLoad<SceneObject>(AssetBundleGroupName::PublicUI,
                                                                      PageTemplates[page]);
}

void PetUI::NameFields(Fields& f) {
    OrvaneUIWindow::NameFields(f);
    f("menuToggleButtonGroup", menuToggleButtonGroup);
    f("pages", pages);
    f("listUITemplate", listUITemplate);
    f.Action("OnClickCloseButton", &PetUI::OnClickCloseButton);
}

void PetUI::OnWake() {
    menuToggleButtonGroup->OnChange.Add(this, [this](auto) { OnChangeMenuToggle(); });
    const auto& tabs = menuToggleButtonGroup->ToggleBtns();
    for (int page = 0; page < std::ssize(PageTemplates); page++)
        tabs.at(page)->Object().SetActive(TemplateOf(page) != nullptr);
}

void PetUI::SetScreen(const OpenRequest& data) {
    const int first = data ? RequestAs<Window_Pet_Inventory>(data).stateToShowFirst : 0;
    const bool grows = first >= 1 && first <= 4 && TemplateOf(static_cast<int>(LevelUp));
    uiStateData = nullptr;
    isPetUILocked = false;
    selectedPet = nullptr;
    menuToggleButtonGroup->SetSelectedIndex(0);
    uiStateData = std::make_shared<Window_Pet_UIState_Common>();
    uiStateData->petUI = this;
    uiStateData->listUI = ListUI();
    Enter(Main);
    if (grows) MoveToTab(LevelUp);
}

Ref<Pet_Inventory_ListUI> PetUI::ListUI() {
    if (!listUI) listUI = Instantiate(listUITemplate, pages);
    return listUI;
}

Ref<IPetUIState> PetUI::Page(E_PET_UI_STATE state) {
    const int index = static_cast<int>(state);
    if (index >= std::ssize(made)) return nullptr;
    const auto from = made[index] ? nullptr : TemplateOf(index);
    if (from) made[index] = Instantiate(from, pages)->Get<IPetUIState>();
    return made[index];
}

Ref<Pet_InventoryUI> PetUI::InventoryUI() { return As<Pet_InventoryUI>(Page(Main)); }

void PetUI::MoveToTab(E_PET_UI_STATE state) { menuToggleButtonGroup->SetSelectedIndex(static_cast<int>(state)); }

void PetUI::OnChangeMenuToggle() {
    const auto chosen = E_PET_UI_STATE{menuToggleButtonGroup->SelectedIndex()};
    if (!uiStateData || chosen == m_eState) return;
    if (isPetUILocked) return MoveToTab(m_eState);
    if (chosen == Compose) {
        OrvaneUIManager::YesPopup(RefusalTexts::NotAvailable);
        return MoveToTab(m_eState);
    }
    Enter(chosen);
}

void PetUI::Enter(E_PET_UI_STATE state) {
    if (current) current->HideUI();
    if (std::exchange(m_eState, state) != Main) selectedPet = nullptr;
    current = Page(state);
    if (!current) return;
    current->Init(uiStateData, false);
    current->ShowUI();
}

void PetUI::OnClickCloseButton() {
    if (!isPetUILocked) Close();
}

void PetUI::Close() {
    if (current) current->HideUI();
    CommonDetail::Instance()->Hide();
    OrvaneUIWindow::Close();
    InducingObject::StopInducing(E_SHORTCUT_ORDER_TYPE::PET);
}

bool PetUI::OnClickBackBtn() { return !isPetUILocked && OrvaneUIWindow::OnClickBackBtn(); }

void PetUI::PlayEnchantResultAnimation(bool isSuccess) {
    const auto player = OwnCharacter();
    const auto field = BattleFieldUI::Instance();
    if (!player || player->characterState->isDying || player->characterState->movementState != MovementStates::Idle)
        return;
    if (field && field->autoButtonUI && field->autoButtonUI->IsAutoMode()) return;
    player->playerAnimation->EnchantResultAnimation(isSuccess, true, 0, {});
}
