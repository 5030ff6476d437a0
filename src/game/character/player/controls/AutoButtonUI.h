#pragma once
#include "game/character/player/AutoPlay.h"
#include "game/hud/placement/BFUIPlacement.h"

class CustomTextMesh;
class Kit2dUIItem;

/// The button that starts and stops auto play. Other code uses it to check whether auto play is on, and to stop it
/// before controlling the hero itself. Only events of auto play change the button's state.
class AutoButtonUI : public InSlot<&BFUIPlacement::PlacementReference::autoButton> {
public:
    Ref<Kit2dUIItem> autoButton;
    Signal<bool> OnChangeAutoMove;
    Signal<> OnPlayerRequestStopAuto; // raised by each call of StopAutoMode, even if auto play is off

    bool IsAutoMode() const { return _isAutoMode; }
    AUTO_TYPE AutoType() const { return autoType; }
    void StopAutoMode();

    void Init();
    void BeforePlacementDestroy() override;
    void NameFields(Fields& f) override;

private:
    void StartToListenAutoSystemEvent();
    void StopToListenAutoSystemEvent();
    void ActivateAutoButton(AUTO_TYPE type) { Show(true, type); }
    void DeactivateAutoButton() { Show(false, AUTO_TYPE::NONE); }
    void Show(bool on, AUTO_TYPE type);
    void SetAutoBtnText();
    void HandleAutoClickEvent();

    Ref<SceneObject> autoImageAnim;
    Ref<CustomTextMesh> autoMoveText;
    Ref<AutoPlay> heard;
    AUTO_TYPE autoType = AUTO_TYPE::NONE;
    bool _isAutoMode = false;
};

/// Calls AutoButtonUI::StopAutoMode. If there is no button, auto play can't be running.
void StopAutoPlay();
