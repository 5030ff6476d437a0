#pragma once
#include "features/items/improve/UpgradeUIEffect.h"

class UserItemData;

/// Opens the windows that are nothing but an effect. The callback runs when the show is over, and at once if its window
/// can't be opened. The shows of draws are the EffectManager's (features/gacha/show/ShowsOfDraws.cpp).
namespace EffectWindows {

Ref<UpgradeUIEffect> CreateUpgradeUI(Ref<SceneObject> target, const std::vector<Ref<CommonSlot>>& mate, int mateCnt,
                                     UpgradeUIEffect::eUpgradeFXStyle style, std::function<void()> OnAction);
Ref<UpgradeUIEffect> CreateUpgradeUI(Ref<SceneObject> target, std::function<void()> OnAction);
void CreateItemPuzzleUI(std::shared_ptr<UserItemData> targetItem, std::shared_ptr<UserItemData> puzzle,
                        std::function<void()> afterWork);

} // namespace EffectWindows
