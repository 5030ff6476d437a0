#pragma once
#include "game/menu/BFMenuUI.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "user/badges/InducingObject.h"

#include <functional>
#include <optional>

class Kit2dSprite;
enum class eGuideTutorial : int;

using Badges = std::vector<E_SHORTCUT_ORDER_TYPE>;

/// The action of an entry. It can be made from a window's type, or from a function that returns a window or nothing.
struct MenuAction {
    std::function<Ref<OrvaneUIControl>()> run;
    std::optional<eGuideTutorial> gate; // feature that must be unlocked; if it isn't, the player is told why

    MenuAction() = default;
    template <class What>
    MenuAction(const What& what, std::optional<eGuideTutorial> gate = {}) : gate(gate) {
        if constexpr (!std::is_invocable_v<What>) run = [what] { return OrvaneUIManager::OpenUIControl(what); };
        else if constexpr (!std::is_void_v<std::invoke_result_t<What>>) run = what;
        else run = [f = +what] { f(); return Ref<OrvaneUIControl>(); };
    }
};

/// An entry of the field's menu: its button and its action.
struct MenuEntry {
    MenuItemType type{};
    const char* icon = "";
    int caption = 0;
    MenuAction action = {};
    Badges badges = {};         // shown in the menu, and on the button that opens the menu
    Badges shortcutBadges = {}; // shown on a shortcut
    std::optional<TutorialTag> tag = {};

    /// If the type has no row, logs that and returns an empty entry.
    static const MenuEntry& Of(MenuItemType type);
    static bool IsInThisEdition(MenuItemType type);
    /// Whether the hero has unlocked the entry. If not, tapping it tells the player so.
    static bool IsOpen(MenuItemType type);
    static void Tint(Kit2dSprite& icon, MenuItemType type); // makes the icon grey while the entry is locked
    static void KeepTinted(Kit2dSprite& icon, MenuItemType type);
};
