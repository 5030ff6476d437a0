/*
 * Opens windows that play an effect and tells them what to show. The callback is passed on twice:
 * to OpenShow for the case that the window can't be opened, and to Init for the end of the effect.
 */
#include "features/items/EffectWindows.h"

#include "features/gacha/show/OpenShow.h"
#include "features/items/improve/ItemPuzzleEffect.h"
#include "ground/ui/framework/manager/UIControlType.h"

using Action = std::function<void()>;

Ref<UpgradeUIEffect> EffectWindows::CreateUpgradeUI(Ref<SceneObject> target, const std::vector<Ref<CommonSlot>>& mate,
                                                    int mateCnt, UpgradeUIEffect::eUpgradeFXStyle style,
                                                    Action OnAction) {
    // OpenShow takes care of the callback if it fails, so a caller that gets null must not run it
    // again.
    const auto window = OpenShow<UpgradeUIEffect>(UIControlType::UIEFFECT_POPUP_UPGRADE, OnAction);
    if (window) window->Init(target, mate, mateCnt, style, OnAction);
    return window;
}

Ref<UpgradeUIEffect> EffectWindows::CreateUpgradeUI(Ref<SceneObject> target, Action OnAction) {
    const auto window = OpenShow<UpgradeUIEffect>(UIControlType::UIEFFECT_POPUP_UPGRADE, OnAction);
    if (window) window->Init(target, OnAction);
    return window;
}

void EffectWindows::CreateItemPuzzleUI(std::shared_ptr<UserItemData> targetItem, std::shared_ptr<UserItemData> puzzle,
                                       Action afterWork) {
    // Nothing is returned here, so afterWork is the caller's only signal.
    if (const auto window = OpenShow<ItemPuzzleEffect>(UIControlType::UIEFFECT_ITEM_PUZZLE, afterWork))
        window->Init(targetItem, puzzle, afterWork);
}
