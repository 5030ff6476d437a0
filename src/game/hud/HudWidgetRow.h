#pragma once
#include "game/hud/BattleFieldUI.h"
#include "game/hud/IBFUI.h"
#include "game/hud/placement/BFUIPlacement.h"

#include <optional>

/*
Builds one widget of the HUD. A feature defines its row next to the widget's class:

    static const HudWidgetRow duel{HudWidget::Duel, "PVPDuelUI", HudWidgetRow::KeepLoose<PVPDuelUI>};

The widgets are built in the order of HudWidget.
*/
struct HudWidgetRow {
    enum class Top { Container, Root }; // widgets in Root stay visible when the HUD is hidden
    struct Parent {
        Parent(Top top) : top(top) {}
        Parent(HudAnchor anchor) : anchor(anchor) {}
        Top top = Top::Container;
        std::optional<HudAnchor> anchor;
    };
    using SetUp = void (*)(BattleFieldUI&, SceneObject&);

    HudWidgetRow(HudWidget widget, const char* templateName, SetUp setUp, Parent parent = Top::Container,
                 Vector3 at = {}, bool (*when)() = nullptr);
    HudWidgetRow(const HudWidgetRow&) = delete;
    static const std::vector<const HudWidgetRow*>& All();

    HudWidget widget;
    const char* templateName;
    SetUp setUp;
    Parent parent;
    Vector3 at;
    bool (*when)(); // condition for building the widget; null: always built

    // Functions to use as `setUp`, which is called with the new widget.

    /// The usual function: stores the component in a member of BattleFieldUI, calls its Init() if it has one, and
    /// registers it for placement and teardown if its base classes require that.
    template <auto member>
    static void Keep(BattleFieldUI& hud, SceneObject& object) {
        Take(hud, hud.*member, object);
    }
    /// For components that BattleFieldUI has no member for.
    template <class T>
    static void KeepLoose(BattleFieldUI& hud, SceneObject& object) {
        Ref<T> widget;
        Take(hud, widget, object);
    }
    static void Plain(BattleFieldUI&, SceneObject&) {}
    static void JoinDynamicMenu(BattleFieldUI& hud, SceneObject& object);

    static bool InJapan(); // for use as `when`

    template <class T>
    static void Take(BattleFieldUI& hud, Ref<T>& widget, SceneObject& object) {
        widget = object.GetInChildren<T>(true);
        if constexpr (requires { widget->Init(); }) widget->Init();
        if constexpr (std::is_base_of_v<IBFUIUsingPlacement, T>) hud.placementUser.push_back(widget);
        if constexpr (std::is_base_of_v<IBFUI, T>) hud.bfUIlistToCallDestroy.push_back(widget);
    }
    /// Doesn't call Init(), because that sends a request, which only a join may do.
    static void KeepChat(BattleFieldUI& hud, SceneObject& object);
};
