#pragma once
#include "engine/draw/Camera.h"
#include "ground/core/NamedEnum.h"
#include "ground/core/Singleton.h"

class BattleFieldUI;
class GameSettingsManager;
class Kit2dCamera;

/// Clears the field for pictures and films of play, a step with each call. After the last everything is back.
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
    void ToggleBGColor(); // one that a film editor can cut out; it shows where the background is hidden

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
