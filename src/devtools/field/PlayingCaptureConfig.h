#pragma once
#include "engine/draw/Camera.h"
#include "ground/core/NamedEnum.h"
#include "ground/core/Singleton.h"

class BattleFieldUI;
class GameSettingsManager;
class Kit2dCamera;

/// Hides parts of the field for screenshots and videos. Each call goes one step further; after the last step,
/// everything is visible again.
class PlayingCaptureConfig : public SingletonGameObject<PlayingCaptureConfig> {
public:
    NAMED_MEMBER_ENUM(UIConfigType, int, Show, Hide_BF, Hide_All, Max)
    NAMED_MEMBER_ENUM(BGConfigType, int, Show, Hide_ShowTile, Hide, Hide_All, Max)
    NAMED_MEMBER_ENUM(BGColorType, int, Default, Green, Magenta, Max)
    UIConfigType uiConfig{};
    BGConfigType bgConfig{};
    BGColorType bgColor{};
    Ref<BattleFieldUI> battleFileUI;
    Ref<GameSettingsManager> gameSettingManager;
    Ref<Kit2dCamera> bgCamera;
    Color defaultColorOfBgCamera{0, 0, 0};

    void ToggleUI();
    void ToggleBG();
    void ToggleBGColor(); // a colour that video editors can remove; only visible without a background

    void ShowFieldPlayerUI(bool bShow);
    void ShowGround(bool bShow);
    void ShowTile(bool bShow);
    void ShowObjects(bool bShow);

    void NameFields(Fields& f) override;
    void OnStart() override;

private:
    void ShowLayers(std::initializer_list<const char*> names, bool show);
    CameraClear defaultClear{};
};
