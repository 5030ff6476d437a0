#pragma once
#include "engine/Component.h"
#include "game/hud/IBFUI.h"
#include "game/hud/placement/BFUIPlacement.h"

/// The HUD button that opens the guide. Appears if a goal is open; tapping it hides it unless a reward is waiting.
class GuideAchieveAlarm : public Component, public IBFUI {
public:
    void Init(); // hides the button until there are open goals
    void OnEnable() override;
    void BeforeDestroy() override;
    void OnDestroy() override { BeforeDestroy(); }
    void NameFields(Fields& f) override;

private:
    void Activate(bool on);
    void OnClickBtn();
    Ref<class Kit2dUIItem> alarmBtn;
    Ref<SceneObject> alarmFx;
    bool isInited = false;
};

/// Only in the Japanese edition: a HUD button that is visible while rewards for levels are waiting. It opens their
/// window automatically when it appears.
class GuideAchieveShortcutButton : public InSlot<&BFUIPlacement::PlacementReference::guideAhieveShortCut> {
public:
    void Init();
    void UpdateView();
    void OnFrame() override;
    void NameFields(Fields& f) override;

private:
    Ref<SceneObject> root;
    Ref<class Kit2dUIItem> uiItem;
    bool needOpenUI = false;
};
