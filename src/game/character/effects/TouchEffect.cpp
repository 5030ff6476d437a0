/*
 * Plays a click effect at the tapped point, reusing four UI effects in turn. A tap takes the next
 * slot, creates its effect if the slot is empty, then moves and restarts it. When a download of
 * asset bundles starts, the slots are emptied, and later taps fill them again.
 */
#include "game/character/effects/TouchEffect.h"

#include "engine/draw/Camera.h"
#include "game/character/player/CharacterManager.h"
#include "game/effects/EffectManager.h"
#include "ground/core/edition/Project.h"
#include "ground/data/bundles/BundlePatchManager.h"
#include "ground/data/tables/constants/ResourceNames.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/widgets/toolkit/Kit2dCamera.h"
#include "ground/ui/widgets/toolkit/Kit2dUIManager.h"

COMPONENT(TouchEffect);

void TouchEffect::OnWake() {
    Kit2dUIManager::Instance()->OnTouchBegan.Add(this, &TouchEffect::OnTouchEvent);
    BundlePatchManager::Instance()->OnDownloadStartAssetBundles.Add(this, &TouchEffect::Cleanup);
}

void TouchEffect::Cleanup() {
    for (auto& effect : touch_list) Destroy(std::exchange(effect, nullptr));
}

void TouchEffect::OnTouchEvent(float x, float y) {
    const auto windows = OrvaneUIManager::Instance();
    if (!windows->IsActiveUIItem()) return;
    if (Project::currentType() != ProjectType::Halden_Japan && !CharacterManager::Instance()->PlayerCharacterTrans())
        return;
    // The index runs 0, 1, 2, 3 and back to 0, so a fifth tap moves and restarts the first tap's
    // effect.
    Ref<SceneObject>& effect = touch_list[std::exchange(touch_cnt, (touch_cnt + 1) % std::size(touch_list))];
    if (!effect)
        effect =
            EffectManager::Instance()->CreateUIEffectIncludingAssets(Constants::fx_click, &windows->Object(), false);
    // After a failed creation the slot stays empty and is tried again on its next turn.
    if (!effect) return;
    const Kit2dCamera& camera = *windows->uiCamera;
    const Vector3 world = camera.ScreenCamera()->ScreenToWorld({x, y}), c = camera.Object().LocalPosition();
    effect->SetLocalPosition({world.x - c.x, world.y + c.y, c.z - 701});
    effect->SetLocalRotation({});
    effect->SetLocalScale({1, 1, 1});
    effect->SetActive(false); // enabling an effect plays it from the start
    effect->SetActive(true);
}
