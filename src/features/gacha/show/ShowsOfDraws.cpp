/*
 * Connects the hooks for draws and treasures to the windows that show the prizes. The renewal shop
 * gets a result window, and any other shop gets the capsule animation. If no window opens,
 * OpenShow has already run `afterWork`, so the code here only hands it on to a window that exists.
 */
#include "user/requests/ShowsOfDraws.h"

#include "features/gacha/shops/RenewalGachaShopUI.h"
#include "features/gacha/show/GachaResultUI.h"
#include "features/gacha/show/GachaUIEffect.h"
#include "features/gacha/show/OpenShow.h"
#include "game/effects/EffectManager.h"
#include "ground/ui/framework/manager/UIControlType.h"

using GachaShopService::GachaType;
using Action = std::function<void()>;

template <bool ofPets>
static void ShowDraw(const std::vector<int>& drawn, int additionalID, const std::vector<bool>& isTradables,
                     Action afterWork) {
    if (GachaShopService::GetCurrentGachaShopUIType() != UIControlType::WINDOW_RENEWAL_GACHA_SHOP) {
        if (const auto window = OpenShow<GachaUIEffect>(UIControlType::UIEFFECT_POPUP_GACHA, afterWork))
            ofPets ? window->Init_Pet(drawn, additionalID, afterWork)
                   : window->Init_Item(drawn, additionalID, afterWork);
        return;
    }
    const auto window = OpenShow<GachaResultUI>(UIControlType::GAME_POPUP_GACHA_RESULT_UI, afterWork);
    if (!window) return;
    std::vector<int> ids = drawn;
    const bool premium = additionalID != 0;
    // The result window takes a single list, so the additional prize is appended: {5, 7} and 9
    // become {5, 7, 9}. An additional ID of 0 adds nothing and keeps the plain type.
    if (premium) ids.push_back(additionalID);
    if (ofPets)
        window->ShowResult(RenewalGachaShopUI::GetPetTargets(ids), isTradables,
                           premium ? GachaType::Premium_Pet : GachaType::Pet);
    else
        window->ShowResult(RenewalGachaShopUI::GetItemTargets(ids), isTradables,
                           premium ? GachaType::Premium_Item : GachaType::Item);
    // ShowResult takes no callback, so the work is tied to the closing of the window instead.
    if (afterWork) window->OnClose.Add(window.Life(), afterWork);
}

static void ShowTreasure(int exp, int gold, std::shared_ptr<GSArray> data, Action afterWork, eGachaType type,
                         int customIcon, bool forceSkip) {
    // Init_Treasure expects the icon before the type and the callback, unlike the hook.
    if (const auto window = OpenShow<GachaUIEffect>(UIControlType::UIEFFECT_POPUP_GACHA, afterWork))
        window->Init_Treasure(exp, gold, data, customIcon, type, afterWork, forceSkip);
}

IMPLEMENT_HOOK(CreateItemGachaUI, ShowDraw<false>);
IMPLEMENT_HOOK(CreatePetGachaUI, ShowDraw<true>);
IMPLEMENT_HOOK(EffectManager::CreateTreasureUI, ShowTreasure);
