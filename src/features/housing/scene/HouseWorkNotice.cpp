/*
 * Reminds the player outside their own house that work there is due. Each frame it checks that the
 * HUD is ready, reads the stored date once, and compares it with the server's time. When the date
 * has passed, it points to the housing shortcut, adds an entry to the push bar and clears the
 * date.
 */
#include "features/housing/scene/HouseWorkNotice.h"

#include "engine/device/Preferences.h"
#include "features/housing/scene/GameScene_House.h"
#include "game/field/JoinReply.h"
#include "game/hud/BattleFieldUI.h"
#include "game/hud/PushBarOrder.h"
#include "ground/core/time/ServerTime.h"
#include "user/account/AccountDataManager.h"
#include "user/badges/InducingObject.h"
#include "user/character/OwnData.h"

COMPONENT(HouseWorkNotice);

static const bool watches = OnJoin.Add([] { HouseWorkNotice::Instance(); }); // created at the first join

// The account's id is part of the key, so accounts on the same device don't share a date.
std::string HouseWorkNotice::UpgradeDateKey() {
    return "Housing_UpgradeDate" + AccountDataManager::Instance()->UserPrefsID();
}

void HouseWorkNotice::OnFrame() {
    if (!FindOwnData()) return; // at that time there is no HUD, and asking for it would create one
    const auto hud = BattleFieldUI::Instance();
    if (!hud || !hud->isBFUIValid) return;
    // No reminder in the own house. The date is kept, so it can still come after the player
    // leaves.
    if (const auto house = GameScene_House::Shown(); house && house->isMyHouse()) return;
    // The flag is set by the first test, so the preferences are read once even if nothing usable
    // is stored. A date that has been set meanwhile takes precedence over the stored one.
    if (DateTime saved; !std::exchange(*wasDateRead, true) && !*notificationRequiredDate &&
                        DateTime::TryParse(Preferences::GetText(UpgradeDateKey()), saved))
        notificationRequiredDate = saved;
    if (!*notificationRequiredDate || **notificationRequiredDate >= ServerTime()) return;
    InducingObject::StartInducing(E_SHORTCUT_ORDER_TYPE::HOUSING);
    AddPushBarOrder({E_PUSHBAR_ORDER_TYPE::HOUSING_UPDATE});
    // Without this the reminder would come again on the next frame.
    ResetNotRequiredDate();
}
