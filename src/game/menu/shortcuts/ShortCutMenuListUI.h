#pragma once
#include "engine/Component.h"
#include "game/hud/IBFUI.h"
#include "ground/core/NamedEnum.h"

class Kit2dUIItem;

/// A strip with rewards and community pages that opens from behind an arrow. The buttons are named after their type.
class ShortCutMenuListUI : public Component, public IBFUI {
public:
    NAMED_MEMBER_ENUM(ButtonType, int, Attendance, ConnectReward, RestReward, Bingo, Event, EventBorad, Achievement,
                      DailyBonus, )

    // Called before OnStart, these set the initial state.
    void OpenMidShortCut() { Show(true); }
    void CloseMidShortCut() { Show(false); }
    bool isShortMenuEx() const { return isOpen; }
    void BtnEventProcess(ButtonType type);

    void BeforeDestroy() override;
    void NameFields(Fields& f) override;
    void OnStart() override;

private:
    void Show(bool open);

    Ref<Kit2dUIItem> menuShortCutButton;
    Ref<SceneObject> menuShortCutButtonArrow, menuShortCutMenu;
    Ref<SceneObject> hiddenMapName; // hidden while the strip is open, which would cover it
    float space = 0;                // distance between two shortcuts
    int activeCount = 0;
    bool isOpen = false;
};
