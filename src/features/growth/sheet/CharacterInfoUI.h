#pragma once
#include "engine/Signal.h"
#include "ground/ui/framework/windows/OrvaneUIWindow.h"

class AccountBoardUI;
class CharacterInfo_InfoUI;
class GameWorldCamInUI;
class Kit2dUIToggleButtonGroup;

/// The character sheet, next to the hero in the field.
class CharacterInfoUI : public OrvaneUIWindow {
public:
    /// The tabs. The health and wedding boards are shown on the information page.
    enum class CharacterUIState : int { INFO, ACCOUNT_BOARD, CALLNAME, HEALTH_BOARD, WEDDING_BOARD };

    Signal<> OnUIStart;                 // raised when the window is visible, after the camera's close-up
    Ref<AccountBoardUI> AccountBoard(); // created on first use
    void RefreshWeddingBoard();

    void SetScreen(const OpenRequest& data) override;
    void Close() override;
    void OnWake() override;
    void NameFields(Fields& f) override;

private:
    void ShowBody(int tab);
    void OnChangeMenuToggle();
    bool MayEnter(CharacterUIState tab); // if not, tells the player why, unless this edition lacks the feature
    Ref<OrvaneUIBase> Page(CharacterUIState tab);
    Ref<OrvaneUIBase> CallName();

    Ref<Kit2dUIToggleButtonGroup> menuToggleButtonGroup;
    Ref<GameWorldCamInUI> gameWorldCam;
    Ref<SceneObject> uiBodyGO, pages;
    Ref<CharacterInfo_InfoUI> info;
    Ref<AccountBoardUI> accountBoardPrefab, accountBoard;
    Ref<OrvaneUIBase> callName, curTab;
    int prevIdx = 0;
};
