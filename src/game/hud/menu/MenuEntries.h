#pragma once
#include "game/hud/BFMenuUI.h"
#include "game/hud/InducingObject.h"

#include <optional>

using Badges = std::vector<E_SHORTCUT_ORDER_TYPE>;

/// How an entry of the field's menu looks on a button.
struct MenuEntry {
    MenuItemType type{};
    const char* icon = "";
    int caption = 0;
    Badges badges = {};         // in the menu, and on the button that opens it
    Badges shortcutBadges = {}; // on a shortcut
    std::optional<TutorialTag> tag = {};

    /// A blank one for a number that is no entry.
    static const MenuEntry& Of(MenuItemType type);
};
