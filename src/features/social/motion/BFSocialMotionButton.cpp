#include "features/social/motion/BFSocialMotionButton.h"

#include "engine/Fields.h"
#include "engine/SceneObject.h"
#include "features/social/motion/Game_Popup_SocialMotion.h"
#include "features/social/motion/SocialMotionManager.h"
#include "game/world/GameSettingsManager.h"
#include "ground/core/scenes/GameSceneManager.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/ScreenWrapper.h"
#include "ground/ui/widgets/toolkit/Kit2dCamera.h"
#include "ground/ui/widgets/toolkit/Kit2dUIItem.h"

COMPONENT(BFSocialMotionButton);

void BFSocialMotionButton::NameFields(Fields& f) { f("uiItem", uiItem); }

void BFSocialMotionButton::OnWake() {
    GameSettingsManager::Instance()->OnCompletedMapChange.Add(this, [this](auto...) { CheckActive(); });
    GameSceneManager::Instance()->OnEndSceneChange.Add(this, [this](auto...) { CheckActive(); });
    uiItem->OnClick.Add(this, [] {
        if (SocialMotionManager::Instance()->isTouchAvaliable(true)) Game_Popup_SocialMotion::Open();
    });
    CheckActive();
}

void BFSocialMotionButton::OnStart() {
    place = Object().LocalPosition();
    if (const auto camera = OrvaneUIManager::Instance()->uiCamera)
        camera->OnScreenExtentsChange.Add(this, [this](auto&&...) { ChangeLayout(); });
    ChangeLayout();
}

/// Beside the pad, which is larger on an upright screen, as all that is touched there.
void BFSocialMotionButton::ChangeLayout() {
    const float scale = ScreenWrapper::CurScreenMode() == ScreenWrapper::ScreenMode::Landscape ? 1 : 1.8f;
    Object().SetLocalScale({scale, scale, 1});
    Object().SetLocalPosition({place.x * scale, place.y * scale, place.z});
}

void BFSocialMotionButton::CheckActive() { Object().SetActive(SocialMotionManager::IsPlaceForMotions()); }
