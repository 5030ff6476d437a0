/*
 * Puts on newly bought costumes if the player agrees. Offer keeps the costumes and the final
 * callback, Begin takes the lock on the battle power notification, and the coroutine WearAll sends
 * one equip request at a time before it releases the lock and calls the callback.
 */
#include "features/costume/shop/WearingBought.h"

#include "features/items/bag/ItemServices.h"
#include "game/Window.h"
#include "game/character/player/PlayerSocialMotion.h"
#include "game/hud/BattleFieldUI.h"
#include "game/menu/notices/BattlePowerMsgbar.h"
#include "ground/core/time/CoroutineManager.h"
#include "ground/data/tables/items/ItemGameData.h"
#include "ground/net/Protocol.h"
#include "user/items/CanWear.h"
#include "user/items/UserItemData.h"

/// The notification is unlocked when the last copy of the result is gone, even if the process was interrupted.
static std::shared_ptr<void> LockBattlePowerNotice() {
    const auto hud = BattleFieldUI::Instance();
    const Ref<BattlePowerMsgbar> bar = hud ? hud->m_BattlePowerMsgBar : nullptr;
    if (!bar) return nullptr;
    bar->Lock();
    // The pointer holds no object; a shared_ptr made from null with a deleter still runs that
    // deleter when its last copy goes.
    return std::shared_ptr<void>(nullptr, [bar](void*) {
        if (bar) bar->UnLock();
    });
}

void WearingBought::Offer(Items costumes, std::function<void()> done) {
    constexpr int wearNowText = 261513;
    left = std::move(costumes);
    onDone = std::move(done);
    const auto fits = [](const auto& item) {
        return item->m_Data && CommonUtil::CanWearItem(item->m_Data->m_eJobBaseType) &&
               CommonUtil::CheckAndNotice_CostumeWeaponCondition(*item->m_Data, false, false, false);
    };
    // One costume that fits is enough to ask. An empty list counts as none, so `done` runs at
    // once.
    if (std::ranges::none_of(left, fits)) return onDone();
    OrvaneUIManager::YesNoPopup(cText::GetText(wearNowText), Bound(this, [this] { Begin(); }),
                                Bound(this, [this] { onDone(); }));
}

void WearingBought::Begin() {
    // Ends before the lock is taken, so nothing has to be released here.
    if (IsKeptByMotion()) return onDone();
    noticeLock = LockBattlePowerNotice();
    CoroutineManager::Instance()->AddGlobalCoroutine(WearAll());
}

Routine WearingBought::WearAll() {
    // True while any equip request is under way, even one sent from elsewhere.
    const auto isAsking = [this] { return !guard.IsOpen() || Protocol::REQUEST_EQUIP_ITEM->IsRequesting(); };
    // Loops over a copy, since `left` could be replaced by another Offer while the coroutine is
    // waiting.
    for (const auto& item : Items(left)) {
        if (!item->m_Data || !CommonUtil::CheckAndNotice_CostumeWeaponCondition(*item->m_Data, true, false, false))
            continue;
        while (isAsking()) co_yield nullptr;
        ItemEquipmentService::EquipItemReq(guard, item, [item](const auto&) { item->m_bNew = false; });
    }
    while (isAsking()) co_yield nullptr;
    // Released only after the wait for the last request, and before the callback runs.
    noticeLock.reset();
    onDone();
}
