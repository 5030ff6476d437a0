#include "features/housing/editing/HousingEditing.h"

#include "features/housing/hud/HousingSceneUI.h"
#include "features/housing/placement/GamePetShower.h"
#include "game/character/motion/SocialMotionManager.h"
#include "game/character/player/UIInputManager.h"
#include "game/character/player/controls/AutoButtonUI.h"
#include "game/hud/BattleFieldUI.h"
#include "game/world/stage/OrvaneOnline_StageBatcher.h"

/// Skips everything that no longer exists: a lost connection may have removed the house, and a player who visits a guest
/// while furnishing is already in the next one, which isn't built yet.
static void SetEditing(bool on) {
    if (const auto input = UIInputManager::Instance()) input->SetActiveControllerExceptVPad(!on);
    if (const auto hud = BattleFieldUI::Instance())
        on ? hud->HideBattleFieldContainer() : hud->ShowBattleFieldContainer();
    if (const auto motions = SocialMotionManager::Instance()) motions->SetAvaliableState(!on);
    const auto house = GameScene_House::Shown();
    if (!house || !house->Stands()) return;
    house->SetEnableNPCInHouse(!on);
    if (const auto display = HousingSceneUI::OfField()) display->SetActiveMiniInfo(!on);
    for (const auto& node : house->GetPlacedNodeList()) {
        if (on && node->isPet) As<GamePetShower>(node->shower)->StopMoving();
        if (on) continue;
        node->Object().SetActive(true); // the thing's layer may have been hidden
        node->shower->SetTouchable(true);
    }
    if (on) return;
    house->GetGridShower().Hide();
    house->stageBatcher->SetDarkenEffectEnabled(false);
    house->LetPetsWalk();
}

HousingEditing::HousingEditing() {
    StopAutoPlay();
    SetEditing(true);
}

HousingEditing::~HousingEditing() { SetEditing(false); }
