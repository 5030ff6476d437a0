#pragma once
#include "engine/Component.h"
#include "game/hud/IBFUI.h"
#include "ground/core/NamedEnum.h"

class Kit2dUIItem;

/// A strip of rewards and community pages that slides out from behind an arrow. Its buttons are named after their type.
class ShortCutMenuListUI : public Component, public IBFUI {
public:
    NAMED_MEMBER_ENUM(ButtonType, int, Attendance, ConnectReward, RestReward, Bingo, Event, EventBorad, Achievement,
                      DailyBonus, )

    // Before its start they say how it starts.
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
    Ref<SceneObject> hiddenMapName; // the strip lies over it
    float space = 0;                // from one shortcut to the next
    int activeCount = 0;
    bool isOpen = false;
};
