#pragma once
#include "engine/Signal.h"
#include "ground/ui/framework/windows/OrvaneUIWindow.h"

class AccountBoardUI;
class CharacterInfo_InfoUI;
class GameWorldCamInUI;
class Kit2dUIToggleButtonGroup;

/// The character sheet, beside the living character.
class CharacterInfoUI : public OrvaneUIWindow {
public:
    /// Its tabs. The information tab also shows the health and the wedding board.
    enum class CharacterUIState : int { INFO, ACCOUNT_BOARD, CALLNAME, HEALTH_BOARD, WEDDING_BOARD };

    Signal<> OnUIStart;                 // the body shows, after the close-up
    Ref<AccountBoardUI> AccountBoard(); // made at first use
    void RefreshWeddingBoard();

    void SetScreen(const OpenRequest& data) override;
    void Close() override;
    void OnWake() override;
    void NameFields(Fields& f) override;

private:
    void ShowBody(int tab);
    void OnChangeMenuToggle();
    bool MayEnter(CharacterUIState tab); // if not, it says why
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
