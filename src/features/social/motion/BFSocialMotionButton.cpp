#include "features/social/motion/BFSocialMotionButton.h"

#include "engine/Fields.h"
#include "engine/SceneObject.h"
#include "features/social/motion/Game_Popup_SocialMotion.h"
#include "features/social/motion/SocialMotionManager.h"
#include "game/world/GameSettingsManager.h"
#include "ground/core/scenes/GameSceneManager.h"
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

void BFSocialMotionButton::CheckActive() { Object().SetActive(SocialMotionManager::IsPlaceForMotions()); }
