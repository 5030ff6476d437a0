#pragma once
#include "core/Singleton.h"
#include "engine/Pending.h"
#include "ui/framework/layout/RectPos.h"

class LimitPackageShortCut;
class NotificationUI;
class PotionButtonUI;

/// The button that plays on its own.
class AutoButtonUI : public Component {
public:
    void StopAutoMode() { PENDING("auto play"); }
};

/// Counts down in fields with a time limit.
class TimerUI : public Component {
public:
    bool IsCounting = false;
};

/// The root of what lies over the field: gauges, menus, buttons.
class BattleFieldUI : public SingletonGameObject<BattleFieldUI> {
public:
    Ref<AutoButtonUI> autoButtonUI; // absent while there is no field
    Ref<TimerUI> Timer;
    /// In the world: one of the nine points that things on the display hang on.
    Vector2 GetAnchorPos(RectPos anchor) { return PENDING("the field's display", Vector2{}); }
    Ref<NotificationUI> notificationUI;
    Ref<::PotionButtonUI> PotionButtonUI;
    Ref<::LimitPackageShortCut> LimitPackageShortCut;
    void HideBattleFieldContainer() { PENDING("the field's display"); }
    void DestroyAllBFUIs() { PENDING("the field's display"); }

    Ref<class ExtraDownloadUI> ExtraDownloadUI;
};
