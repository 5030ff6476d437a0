#pragma once
#include "ground/ui/framework/windows/OrvaneUIWindow.h"

class Kit2dUIToggleButtonGroup;
class PetUI;
class Pet_InventoryUI;
class Pet_Inventory_ListUI;
class UserPetData;

/// The window's pages, in the order of their tabs. Compose has no page.
enum class E_PET_UI_STATE : int { Main, Upgrade, LevelUp, Evolution, SuperLevelUp, Compose };

/// Passed to a page each time the player opens it.
struct Window_Pet_UIState_Common : UICreateData {
    Ref<PetUI> petUI;
    Ref<Pet_Inventory_ListUI> listUI; // shared by all pages, so each page must set what the list shows
};

/// A page of the pet window. A new one needs a value of E_PET_UI_STATE and a tab in PetUI.json (both before Compose),
/// the name of its template in `PageTemplates` (PetUI.cpp), and a text in `UnfitTexts` (Pet_Inventory_ListUI.cpp).
/// Without the template, the tab is hidden.
class IPetUIState : public OrvaneUIBase {
public:
    void ShowUI() override { Object().SetActive(true); }
    void HideUI() override { Object().SetActive(false); }
};

/// The pet window.
class PetUI : public OrvaneUIWindow {
public:
    using Pet = std::shared_ptr<UserPetData>;

    bool isPetUILocked = false; // while a page waits for a reply, the player can't close the window or change the page
    /// The pet selected on the first page. If the player then opens a growth page, the list selects it there, too.
    Pet selectedPet;

    E_PET_UI_STATE State() const { return m_eState; }
    Ref<Pet_InventoryUI> InventoryUI();
    Ref<Pet_Inventory_ListUI> ListUI();
    Ref<IPetUIState> Page(E_PET_UI_STATE state); // created on first use; null without a template
    void MoveToTab(E_PET_UI_STATE state);
    /// The hero celebrates or despairs, but only if standing idle.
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
    std::shared_ptr<Window_Pet_UIState_Common> uiStateData; // null while the window is closed
    E_PET_UI_STATE m_eState = E_PET_UI_STATE::Main;
};
