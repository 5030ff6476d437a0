#pragma once
#include "game/menu/BFMenuUI.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "user/badges/InducingObject.h"

#include <functional>
#include <optional>

class Kit2dSprite;
enum class eGuideTutorial : int;

using Badges = std::vector<E_SHORTCUT_ORDER_TYPE>;

/// What an entry opens: a window's type, or a function with or without a window for its result.
struct MenuAction {
    std::function<Ref<OrvaneUIControl>()> run;
    std::optional<eGuideTutorial> gate; // the content that must be open; a closed one tells the player why

    MenuAction() = default;
    template <class What>
    MenuAction(const What& what, std::optional<eGuideTutorial> gate = {}) : gate(gate) {
        if constexpr (!std::is_invocable_v<What>) run = [what] { return OrvaneUIManager::OpenUIControl(what); };
        else if constexpr (!std::is_void_v<std::invoke_result_t<What>>) run = what;
        else run = [f = +what] { f(); return Ref<OrvaneUIControl>(); };
    }
};

/// An entry of the field's menu: how it looks on a button, and what it does.
struct MenuEntry {
    MenuItemType type{};
    const char* icon = "";
    int caption = 0;
    MenuAction action = {};
    Badges badges = {};         // in the menu, and on the button that opens it
    Badges shortcutBadges = {}; // on a shortcut
    std::optional<TutorialTag> tag = {};

    /// A blank one, and a line in the log, for a type without a row.
    static const MenuEntry& Of(MenuItemType type);
    static bool IsInThisEdition(MenuItemType type);
    /// Whether the hero has come far enough for it. If not, it tells him so when it is tapped.
    static bool IsOpen(MenuItemType type);
    static void Tint(Kit2dSprite& icon, MenuItemType type); // grey while it is closed
    static void KeepTinted(Kit2dSprite& icon, MenuItemType type);
};
