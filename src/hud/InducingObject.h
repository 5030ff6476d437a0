/*
 * Lists the menu entries that can carry a badge and offers static calls to switch one on or off
 * and to ask for its state, so callers need no badge object. StartInducing and StopInducing both
 * go through Inducing.
 */
#pragma once
#include "engine/Component.h"

// The numbers count up from NONE at 0, so an entry inserted in the middle shifts those after it.
enum class E_SHORTCUT_ORDER_TYPE : int {
    NONE, ITEM, PET, MAIL, ACHIEVEMENT, CHAT, QUEST, SOCIALMOTION, CONNECTREWARD, RESTREWARD, SHORTCUT_MENU, BINGO,
    GACHA, HOTTIME, DUNGEON, STATS, GUILD, HOUSING, MISSION, DAILYMISSION, BATTLE, COMMUNITY, SKILL, SKILLTREE, PACKAGE,
    MONSTERBOOK, GUIDE_ACHIEVEMENT, EVENT, GROUP_PURCHASE, BEAUTY_SHOP, CASH_SHOP,
};

/// The badge on a menu button that says that something is new.
class InducingObject : public Component {
public:
    static void StartInducing(E_SHORTCUT_ORDER_TYPE type) { Inducing(type, true); }
    static void StopInducing(E_SHORTCUT_ORDER_TYPE type) { Inducing(type, false); }
    static void Inducing(E_SHORTCUT_ORDER_TYPE type, bool on);
    // False for NONE, which Inducing does not store.
    static bool IsInducing(E_SHORTCUT_ORDER_TYPE type);
};
