#pragma once
#include "engine/Component.h"
#include "ground/core/Hook.h"
#include "ground/core/NamedEnum.h"

#include <vector>

NAMED_ENUM(E_SHORTCUT_ORDER_TYPE, int,
    NONE, ITEM, PET, MAIL, ACHIEVEMENT, CHAT, QUEST, SOCIALMOTION, CONNECTREWARD, RESTREWARD, SHORTCUT_MENU, BINGO,
    GACHA, HOTTIME, DUNGEON, STATS, GUILD, HOUSING, MISSION, DAILYMISSION, BATTLE, COMMUNITY, SKILL, SKILLTREE, PACKAGE,
    MONSTERBOOK, GUIDE_ACHIEVEMENT, EVENT, GROUP_PURCHASE, BEAUTY_SHOP, CASH_SHOP,
)

/// Whether the feature of a badge is still locked for the hero. An active badge only appears once it is unlocked.
inline constinit Hook<bool(E_SHORTCUT_ORDER_TYPE)> IsStillClosed;

/// The badge that marks a button when there is something new. Its object is visible while one of its types is active.
///     "Badge": {"Kit2dSprite": {"sprite": "dot_red"}, "InducingObject": {"inducingType": "MAIL"}}
class InducingObject : public Component {
public:
    static void StartInducing(E_SHORTCUT_ORDER_TYPE type) { Inducing(type, true); }
    static void StopInducing(E_SHORTCUT_ORDER_TYPE type) { Inducing(type, false); }
    static void Inducing(E_SHORTCUT_ORDER_TYPE type, bool on);
    static bool IsNowInducing(E_SHORTCUT_ORDER_TYPE type);
    static void RefreshAll(); // call after a change of hero or level

    E_SHORTCUT_ORDER_TYPE InducingType() const { return inducingType; }
    /// For a badge with several types.
    void SetInducingTypes(std::vector<E_SHORTCUT_ORDER_TYPE> types);
    /// From now on, the badge is only shown and hidden by calls of this function.
    void ForceSetActive(bool value);

    void NameFields(Fields& f) override;
    void OnStart() override;
    void OnDestroy() override;

private:
    void Refresh();
    void React(E_SHORTCUT_ORDER_TYPE type);
    bool DoesAnyListedCall() const;

    E_SHORTCUT_ORDER_TYPE inducingType = E_SHORTCUT_ORDER_TYPE::NONE;
    std::vector<E_SHORTCUT_ORDER_TYPE> inducingTypes;
    bool isAdded = false, isActivationForced = false;
};
