#pragma once
#include "features/items/improve/UpgradeUIEffect.h"

class UserItemData;

/// Opens windows that only show an effect. The callback is called when the effect has ended, or immediately if the
/// window can't be opened. For gacha animations, use EffectManager (features/gacha/show/ShowsOfDraws.cpp).
namespace EffectWindows {

Ref<UpgradeUIEffect> CreateUpgradeUI(Ref<SceneObject> target, const std::vector<Ref<CommonSlot>>& mate, int mateCnt,
                                     UpgradeUIEffect::eUpgradeFXStyle style, std::function<void()> OnAction);
Ref<UpgradeUIEffect> CreateUpgradeUI(Ref<SceneObject> target, std::function<void()> OnAction);
void CreateItemPuzzleUI(std::shared_ptr<UserItemData> targetItem, std::shared_ptr<UserItemData> puzzle,
                        std::function<void()> afterWork);

} // namespace EffectWindows
