#include "features/items/EffectWindows.h"

#include "features/gacha/shops/RenewalGachaShopUI.h"
#include "features/gacha/show/GachaResultUI.h"
#include "features/gacha/show/GachaUIEffect.h"
#include "features/items/improve/ItemPuzzleEffect.h"
#include "game/effects/EffectManager.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "user/requests/ShowsOfDraws.h"

using GachaShopService::GachaType;
using Action = std::function<void()>;

/// Without the window, what was to follow its show still has to happen.
template <class T>
static Ref<T> Open(const UIControlType* type, const Action& afterWork) {
    const auto window = As<T>(OrvaneUIManager::OpenUIControl(type));
    if (!window && afterWork) afterWork();
    return window;
}

Ref<UpgradeUIEffect> EffectWindows::CreateUpgradeUI(Ref<SceneObject> target, const std::vector<Ref<CommonSlot>>& mate,
                                                    int mateCnt, UpgradeUIEffect::eUpgradeFXStyle style,
                                                    Action OnAction) {
    const auto window = Open<UpgradeUIEffect>(UIControlType::UIEFFECT_POPUP_UPGRADE, OnAction);
    if (window) window->Init(target, mate, mateCnt, style, OnAction);
    return window;
}

Ref<UpgradeUIEffect> EffectWindows::CreateUpgradeUI(Ref<SceneObject> target, Action OnAction) {
    const auto window = Open<UpgradeUIEffect>(UIControlType::UIEFFECT_POPUP_UPGRADE, OnAction);
    if (window) window->Init(target, OnAction);
    return window;
}

void EffectWindows::CreateItemPuzzleUI(std::shared_ptr<UserItemData> targetItem, std::shared_ptr<UserItemData> puzzle,
                                       Action afterWork) {
    if (const auto window = Open<ItemPuzzleEffect>(UIControlType::UIEFFECT_ITEM_PUZZLE, afterWork))
        window->Init(targetItem, puzzle, afterWork);
}

template <bool ofPets>
static void ShowDraw(const std::vector<int>& drawn, int additionalID, const std::vector<bool>& isTradables,
                     Action afterWork) {
    if (GachaShopService::GetCurrentGachaShopUIType() != UIControlType::WINDOW_RENEWAL_GACHA_SHOP) {
        if (const auto window = Open<GachaUIEffect>(UIControlType::UIEFFECT_POPUP_GACHA, afterWork))
            ofPets ? window->Init_Pet(drawn, additionalID, afterWork)
                   : window->Init_Item(drawn, additionalID, afterWork);
        return;
    }
    const auto window = Open<GachaResultUI>(UIControlType::GAME_POPUP_GACHA_RESULT_UI, afterWork);
    if (!window) return;
    std::vector<int> ids = drawn;
    const bool premium = additionalID != 0;
    if (premium) ids.push_back(additionalID);
    if (ofPets)
        window->ShowResult(RenewalGachaShopUI::GetPetTargets(ids), isTradables,
                           premium ? GachaType::Premium_Pet : GachaType::Pet);
    else
        window->ShowResult(RenewalGachaShopUI::GetItemTargets(ids), isTradables,
                           premium ? GachaType::Premium_Item : GachaType::Item);
    if (afterWork) window->OnClose.Add(window.Life(), afterWork);
}

static void ShowTreasure(int exp, int gold, std::shared_ptr<GSArray> data, Action afterWork, eGachaType type,
                         int customIcon, bool forceSkip) {
    if (const auto window = Open<GachaUIEffect>(UIControlType::UIEFFECT_POPUP_GACHA, afterWork))
        window->Init_Treasure(exp, gold, data, customIcon, type, afterWork, forceSkip);
}

ANSWER(CreateItemGachaUI, ShowDraw<false>);
ANSWER(CreatePetGachaUI, ShowDraw<true>);
ANSWER(EffectManager::CreateTreasureUI, ShowTreasure);
