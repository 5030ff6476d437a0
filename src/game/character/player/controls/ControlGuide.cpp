#include "game/character/player/controls/ControlGuide.h"

#include "engine/Clock.h"
#include "engine/Rects.h"
#include "game/character/player/Gathering.h"
#include "game/character/player/PlayerCharacterInit.h"
#include "game/character/player/PlayerSocialMotion.h"
#include "game/character/player/controls/ButtonHandlers.h"
#include "game/character/player/controls/VPad.h"
#include "game/character/player/controls/VPadView.h"
#include "game/character/player/health/PlayerHealth.h"
#include "game/character/player/movement/PlayerBaseMovement.h"
#include "game/world/GameSettingsManager.h"
#include "ground/core/config/ContentsActivationSetting.h"
#include "ground/core/config/CustomConfig.h"
#include "ground/core/config/OrvaneUISettings.h"
#include "ground/data/tables/events/CollectDataManager.h"
#include "ground/data/tables/maps/MAPDATA.h"
#include "ground/net/wire/MovementPacket.h"
#include "ground/ui/framework/manager/Reading.h"
#include "user/account/AccountDataManager.h"
#include "user/character/Lessons.h"
#include "user/character/OwnData.h"
#include "user/character/UserCharacterData.h"

void ControlGuide::ReadSettings() {
    doControlGuide = CustomConfig::ContentsActivationSetting()->ActivateControlGuide();
    controlGuideTime = CustomConfig::OrvaneUISettings()->ControlGuideTime;
    controlGuideLevel = CustomConfig::OrvaneUISettings()->ControlGuideLevel;
}

void ControlGuide::OnMapChanged() {
    using enum MapInfoType;
    const MAPDATA* map = GameSettingsManager::Instance()->CurCurMapData();
    const MapInfoType kind = map ? map->eMapInfoType : NONE;
    attackMapCondition = kind != SAFETY_ZONE && kind != HOUSE && kind != WEDDING;
    leverMapCondition = kind != WEDDING;

    const bool fishing = map && CollectDataManager::Instance()->GetFishingData(map->MapIndex);
    leverAnimType = fishing ? LeverAnimType::Fishing : LeverAnimType::Moving;

    attackGuide.timer = leverGuide.timer = 0;
    attackLevelCondition = AccountDataManager::Instance()->GetMostLevel() <= controlGuideLevel;
    leverETCCondition = true;
}

void ControlGuide::UpdateUICondition() {
    uiCondition = !IsReading();
}

bool ControlGuide::Hint::Step(bool conditions, float idleTime, bool showing) {
    const bool wasArmed = std::exchange(armed, conditions);
    if (!armed) return showing && !wasArmed; // a hint that other code has started stays visible
    timer = (wasArmed ? timer : 0) + Clock::DeltaTime();
    return showing || timer > idleTime;
}

void ControlGuide::Update(VPad& pad, AttackButtonViewLayer& attackButton) {
    if (!doControlGuide || Lessons::isPlayingTutorial()) return;
    const auto own = OwnCharacter();
    if (!own) return;

    const bool gathers = IsHeroGathering();
    const bool isFree = autoCondition && uiCondition && !own->playerSocialMotion->m_NowPlayData && !gathers;
    const bool fishing = leverAnimType == LeverAnimType::Fishing;
    if (gathers) leverETCCondition = false; // a player who gathers knows how the joystick works
    const Vector2 at = own->playerMovement->PlayerPosition();
    const Rect body = RectAround({at.x, -at.y}, SizeOf(own->playerHealth->HitArea()));
    const bool atPoint = IsAtGatheringPoint(body, fishing);
    const bool toWalk = !fishing && attackLevelCondition;
    const bool fights = own->characterState->isBattleMode; // a player who fights knows how to walk

    const bool leverIdle =
        isFree && !fights && leverMapCondition && leverETCCondition && (atPoint || toWalk) && !pad.IsTouching();
    const bool swings = leverGuide.Step(leverIdle, atPoint ? 0.3f : controlGuideTime, pad.IsDoingGuideAnimation());
    if (swings != pad.IsDoingGuideAnimation())
        pad.SetActiveLeverAnimation(swings, swings && !atPoint ? HORIZONTALINPUT::RIGHT : HORIZONTALINPUT::NONE,
                                    swings && atPoint ? VERTICALINPUT::UP : VERTICALINPUT::NONE,
                                    fishing ? "operating_guide_fishing" : VPadView::HandleIcon);

    const bool attackIdle = isFree && attackMapCondition && attackLevelCondition && attackButtonCondition;
    attackButton.SetActiveGuidAnimation(
        attackGuide.Step(attackIdle, controlGuideTime, attackButton.IsDoingGuideAnimation()));
}
