/*
 * Runs the character sheet window and its five tabs. SetScreen either plays the camera's close-up
 * first or goes straight to ShowBody, which opens the information page once and then selects the
 * requested tab. Each change of tab passes through OnChangeMenuToggle, which asks MayEnter, gets
 * the page and swaps it with the current one. Three of the tabs share the information page and
 * differ only in its state, while the other two pages are created when first needed. curTab and
 * prevIdx always describe the last tab that was accepted.
 */
#include "features/growth/sheet/CharacterInfoUI.h"

#include "features/growth/board/AccountBoardUI.h"
#include "features/growth/sheet/CharacterInfo_InfoUI.h"
#include "game/Window.h"
#include "game/field/GameWorldCamInUI.h"
#include "game/tutorial/TutorialManager.h"
#include "game/world/GameSettingsManager.h"
#include "ground/core/config/ContentsActivationSetting.h"
#include "ground/core/config/CustomConfig.h"
#include "ground/core/edition/Project.h"
#include "ground/data/bundles/BundlePatchManager.h"
#include "ground/data/tables/constants/BasisType.h"
#include "ground/data/texts/RefusalTexts.h"
#include "ground/ui/widgets/toolkit/Kit2dUIToggleButton.h"
#include "user/badges/InducingObject.h"
#include "user/requests/Window_Character_Info.h"

COMPONENT(CharacterInfoUI);

using enum CharacterInfoUI::CharacterUIState;

static constexpr int NotMarriedText = 950002;

/// The page of the titles feature. Without it, the tab is hidden.
static Ref<SceneObject> CallNameTemplate() {
    const auto load = [](const char* name) {
        return BundlePatchManager::Instance()->ResourcesLoad<SceneObject>(AssetBundleGroupName::PublicUI, name);
    };
    const ProjectType edition = Project::currentType();
    const bool isThai = edition == ProjectType::Marlowe_TH || edition == ProjectType::Marlowe_SEA;
    // The two Thai editions try their own page first and fall back to the common one if it doesn't
    // load.
    const auto special = isThai ? load("Item_Info_CallNameUI_TH") : nullptr;
    return special ? special : load("Item_Info_CallNameUI");
}

void CharacterInfoUI::NameFields(Fields& f) {
    OrvaneUIWindow::NameFields(f);
    f("menuToggleButtonGroup", menuToggleButtonGroup);
    f("gameWorldCam", gameWorldCam);
    f("uiBodyGO", uiBodyGO);
    f("pages", pages);
    f("info", info);
    f("accountBoardPrefab", accountBoardPrefab);
}

void CharacterInfoUI::OnWake() {
    menuToggleButtonGroup->OnChange.Add(this, [this](auto) { OnChangeMenuToggle(); });
    GameSettingsManager::Instance()->OnProcessAfterMapChangeComplete.Add(this, [this] { gameWorldCam->ForceCamera(); });
    const auto contents = CustomConfig::ContentsActivationSetting();
    const auto show = [this](CharacterUIState tab, bool on) {
        menuToggleButtonGroup->ToggleBtns().at(static_cast<size_t>(tab))->Object().SetActive(on);
    };
    show(ACCOUNT_BOARD, BasisType::PVP_LOCK->GetInt() != 0);
    show(CALLNAME, CallNameTemplate() != nullptr);
    show(HEALTH_BOARD, contents->OpenHealthSystem());
    show(WEDDING_BOARD, contents->OpenWedding());
}

void CharacterInfoUI::SetScreen(const OpenRequest& data) {
    // Used when the window is opened without a request.
    const Window_Character_Info plain(0, true);
    const auto& request = data ? RequestAs<Window_Character_Info>(data) : plain;
    gameWorldCam->Init();
    // An inactive camera would never call back.
    if (request.useCameraEffect && gameWorldCam->Object().ActiveInScene()) {
        // The body stays hidden during the camera's move, and ShowBody brings it back. The tab
        // number is copied because the callback can run after the request is gone.
        uiBodyGO->SetActive(false);
        gameWorldCam->StartCameraDramatic(Bound(this, [this, tab = request.tabIdx] { ShowBody(tab); }));
    } else {
        gameWorldCam->ForceCamera();
        ShowBody(request.tabIdx);
    }
}

/// The body must be active before its pages are opened.
void CharacterInfoUI::ShowBody(int tab) {
    uiBodyGO->SetActive(true);
    // Only the first opening gets here. The information page has to be shown by hand, since
    // prevIdx starts at 0 and selecting tab 0 would count as no change. curTab must also be set
    // before the selection below, because OnChangeMenuToggle ignores everything until then.
    if (!curTab) {
        info->Init(nullptr, false);
        curTab = info;
        curTab->ShowUI();
    }
    menuToggleButtonGroup->SetSelectedIndex(tab);
    OnUIStart();
}

bool CharacterInfoUI::MayEnter(CharacterUIState tab) {
    if (tab == ACCOUNT_BOARD) {
        // OnWake hides this tab too, but a request can still name it by its index.
        if (BasisType::PVP_LOCK->GetInt() == 0) return false;
        if (GameSettingsManager::Instance()->IsTimeLimitField) {
            OrvaneUIManager::YesPopup(RefusalTexts::NotOnThisMap);
            return false;
        }
        return TutorialManager::Instance()->GetOpenContents(eGuideTutorial::PVP, true);
    }
    if (tab == CALLNAME) return CallNameTemplate() != nullptr;
    if (tab == WEDDING_BOARD && !OwnData().IsAlreadyMarry) {
        OrvaneUIManager::YesPopup(NotMarriedText);
        return false;
    }
    return true;
}

void CharacterInfoUI::OnChangeMenuToggle() {
    const int chosen = menuToggleButtonGroup->SelectedIndex();
    if (!curTab || chosen == prevIdx) return; // the tab was refused and has been set back
    const auto tab = CharacterUIState{chosen};
    const Ref<OrvaneUIBase> page = MayEnter(tab) ? Page(tab) : nullptr;
    // Going back to prevIdx leaves curTab and the shown page as they were. If an unmarried hero on
    // tab 0 picks tab 4, the popup opens, the selection returns to 0, and a repeated call of this
    // handler ends at the check above.
    if (!page) return menuToggleButtonGroup->SetSelectedIndex(prevIdx);
    // Hiding must come before showing, because both can be the same page. From tab 0 to tab 3 the
    // information page is hidden, given its new state and shown again; in the other order it would
    // stay hidden.
    curTab->HideUI();
    prevIdx = chosen;
    curTab = page;
    if (page == info)
        info->SetState(tab == HEALTH_BOARD    ? CharacterInfo_InfoUI::State::Health
                       : tab == WEDDING_BOARD ? CharacterInfo_InfoUI::State::Wedding
                                              : CharacterInfo_InfoUI::State::Status);
    curTab->ShowUI();
    OrvaneUIManager::Instance()->OnAfterChangeUI();
}

Ref<OrvaneUIBase> CharacterInfoUI::Page(CharacterUIState tab) {
    if (tab == ACCOUNT_BOARD) return AccountBoard();
    if (tab == CALLNAME) return CallName();
    return info;
}

Ref<AccountBoardUI> CharacterInfoUI::AccountBoard() {
    if (!accountBoard) {
        accountBoard = Instantiate(accountBoardPrefab, pages);
        accountBoard->Init(nullptr, false);
        // Opening the PVP window from the board closes this whole window.
        accountBoard->onOpenPVPUI = Bound(this, [this] { Close(); });
    }
    return accountBoard;
}

Ref<OrvaneUIBase> CharacterInfoUI::CallName() {
    if (!callName) {
        // MayEnter has already refused the tab if there is no template, so it isn't null here.
        callName = Instantiate(CallNameTemplate(), pages)->Get<OrvaneUIBase>();
        callName->Init(nullptr, false);
    }
    return callName;
}

void CharacterInfoUI::RefreshWeddingBoard() { info->RefreshWeddingBoard(); }

void CharacterInfoUI::Close() {
    OrvaneUIWindow::Close();
    InducingObject::StopInducing(E_SHORTCUT_ORDER_TYPE::STATS);
}
