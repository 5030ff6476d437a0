#pragma once
#include "ground/ui/framework/windows/OrvaneUIWindow.h"

class Kit2dUIToggleButtonGroup;
class PetUI;
class Pet_InventoryUI;
class Pet_Inventory_ListUI;
class UserPetData;

/// The window's pages, by their tabs. There is no page to compose.
enum class E_PET_UI_STATE : int { Main, Upgrade, LevelUp, Evolution, SuperLevelUp, Compose };

/// What a page is initialised with each time that it is entered.
struct Window_Pet_UIState_Common : UICreateData {
    Ref<PetUI> petUI;
    Ref<Pet_Inventory_ListUI> listUI; // which all pages share: each tells it anew what to list
};

/// A page of the pets' window. A feature plugs its own in with a template of the name that PetUI.cpp lists for its tab;
/// until there is one, the tab doesn't show.
class IPetUIState : public OrvaneUIBase {
public:
    void ShowUI() override { Object().SetActive(true); }
    void HideUI() override { Object().SetActive(false); }
};

/// The pets' window.
class PetUI : public OrvaneUIWindow {
public:
    using Pet = std::shared_ptr<UserPetData>;

    bool isPetUILocked = false; // a page awaits an answer: the player can neither close it nor turn the page
    /// Chosen on the inventory's page. A page of growth that is entered next is handed it by the list.
    Pet selectedPet;

    E_PET_UI_STATE State() const { return m_eState; }
    Ref<Pet_InventoryUI> InventoryUI();
    Ref<Pet_Inventory_ListUI> ListUI();
    Ref<IPetUIState> Page(E_PET_UI_STATE state); // made at first use; absent without a template
    void MoveToTab(E_PET_UI_STATE state);
    /// The own character cheers, or despairs, if it stands idle.
    void PlayEnchantResultAnimation(bool isSuccess);

    void SetScreen(const OpenRequest& data) override;
    void Close() override;
    bool OnClickBackBtn() override;
    void OnWake() override;
    void NameFields(Fields& f) override;

private:
    void OnClickCloseButton();
    void OnChangeMenuToggle();
    void Enter(E_PET_UI_STATE state);

    Ref<Kit2dUIToggleButtonGroup> menuToggleButtonGroup;
    Ref<SceneObject> pages;
    Ref<Pet_Inventory_ListUI> listUITemplate, listUI;
    Ref<IPetUIState> made[static_cast<int>(E_PET_UI_STATE::Compose)], current;
    std::shared_ptr<Window_Pet_UIState_Common> uiStateData; // none while it is closed
    E_PET_UI_STATE m_eState = E_PET_UI_STATE::Main;
};
