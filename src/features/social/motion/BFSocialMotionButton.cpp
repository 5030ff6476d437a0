#include "features/social/motion/BFSocialMotionButton.h"

#include "engine/Fields.h"
#include "engine/SceneObject.h"
#include "game/character/motion/SocialMotionManager.h"
#include "game/world/GameSettingsManager.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/scenes/GameSceneManager.h"
#include "ground/ui/widgets/toolkit/Kit2dUIItem.h"

COMPONENT(BFSocialMotionButton);

void BFSocialMotionButton::NameFields(Fields& f) { f("uiItem", uiItem); }

void BFSocialMotionButton::OnWake() {
    GameSettingsManager::Instance()->OnCompletedMapChange.Add(this, [this](auto...) { CheckActive(); });
    GameSceneManager::Instance()->OnEndSceneChange.Add(this, [this](auto...) { CheckActive(); });
    uiItem->OnClick.Add(this, [] {
        if (SocialMotionManager::Instance()->isTouchAvaliable(true))
            OrvaneUIManager::OpenUIControl(UIControlType::GAME_POPUP_SOCIALMOTION);
    });
    CheckActive();
}

void BFSocialMotionButton::CheckActive() { Object().SetActive(SocialMotionManager::IsPlaceForMotions()); }
