#pragma once
#include "engine/Component.h"
#include "game/hud/IBFUI.h"
#include "game/hud/placement/BFUIPlacement.h"

/// The button over the field that leads to the guide while a goal is open.
class GuideAchieveAlarm : public Component, public IBFUI {
public:
    void Init(); // hides it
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

/// In Japan: the button that shows while the reward for a level waits. It opens their window by itself when it appears.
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
