#pragma once
#include "game/character/player/AutoPlay.h"
#include "game/hud/placement/BFUIPlacement.h"

class CustomTextMesh;
class Kit2dUIItem;

/// The button that starts and stops auto play. Others ask here whether that is on, and stop it here before they take
/// the character over. Only auto play's own events switch it.
class AutoButtonUI : public InSlot<&BFUIPlacement::PlacementReference::autoButton> {
public:
    Ref<Kit2dUIItem> autoButton;
    Signal<bool> OnChangeAutoMove;
    Signal<> OnPlayerRequestStopAuto; // at each StopAutoMode, even if nothing runs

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

/// The same as its StopAutoMode; where the field has no button, nothing plays by itself.
void StopAutoPlay();
