/*
 * Runs a character's social motions one at a time. A motion that is requested only sends a
 * command, while one that starts here becomes a record in m_NowPlayData, which lasts until the
 * motion is stopped, finished or replaced. Stopping and finishing both go through End, which puts
 * the character back, raises the matching signal and then drops the record. In a duo the record
 * also leads to the partner's component, so interrupting, finishing and looping deal with both
 * sides. SetupEvents must come first, because the other methods rely on m_Player.
 */
#include "game/character/player/PlayerSocialMotion.h"

#include "game/character/motion/MotionCommands.h"

#include "game/character/combat/CommonUtilCombat.h"
#include "game/character/model/animation/PlayerAnimation.h"
#include "game/character/model/animation/SocialmotionAnimation.h"
#include "game/character/motion/SocialMotionManager.h"
#include "game/character/motion/SocialMotionPlayData.h"
#include "game/character/player/AutoPlay.h"
#include "game/character/player/PlayerCharacterInit.h"
#include "game/character/player/health/PlayerHealth.h"
#include "game/character/player/movement/PlayerBaseMovement.h"
#include "game/hub/FieldEvents.h"
#include "game/hub/GameScene_Base.h"
#include "game/world/GameSettingsManager.h"
#include "ground/data/tables/constants/SocialValues.h"
#include "ground/ui/scenes/GameSceneManager.h"
#include "user/badges/Notices.h"
#include "user/character/OwnData.h"

COMPONENT(PlayerSocialMotion);

static constexpr int MovingAlreadyText = 240119;
// The same value goes into the range check and into the search for a place to walk to, so a change
// affects both.
static constexpr int Reach = Constants::D_SOCIALMOTION_INTERACTION_RANGE;

// The commands carry 16-bit ids, so motion ids must not exceed 32767.
static int16_t IdOf(const SocialMotionData& motion) { return static_cast<int16_t>(motion.m_nId()); }

void PlayerSocialMotion::SetupEvents(const Ref<PlayerCharacterInit>& root) {
    // This handler belongs to the component, whereas those in stopEvents belong to a single
    // motion.
    m_Player = root;
    InField().OnOtherPlayerExit.Add(this, &PlayerSocialMotion::OnExitFieldMap);
}

// Starting motions.

bool PlayerSocialMotion::CanPlaySocialMotion() const {
    const CharacterStateContainer& state = *m_Player->characterState;
    return !state.isAttacking && state.movementState == MovementStates::Idle &&
           !m_Player->playerAnimation->isPlayingMotion;
}

// `bForced` skips the checks here and so lets a request through in any state. Without a request it
// helps less: the overload for records checks CanPlaySocialMotion again and ignores the motion if
// the character is busy.
void PlayerSocialMotion::PlaySocialMotion(const SocialMotionData* data, bool bForced, bool bRequest) {
    if (!data) return;
    // Only a motion that is already playing is explained to the player. A character who is moving
    // or attacking is turned down by the next check without a text.
    if (!bForced && m_Player->playerAnimation->isPlayingMotion)
        SocialMotionManager::Instance()->OnRefuse(MovingAlreadyText);
    if (!bForced && !CanPlaySocialMotion()) return;
    if (bRequest) return MotionCommands::Send_SNS_MOTION(IdOf(*data));
    const int cid = m_Player->characterState->characterID;
    PlaySocialMotion(
        SocialMotionPlayData::Make(data->m_nId(), cid, -1, cid, E_SOCIAL_MOTION_PLAY_TYPE::MAIN, 1, {}, false));
}

void PlayerSocialMotion::PlaySocialMotion(Play record) {
    if (!record->m_Data || !CanPlaySocialMotion()) return;
    DropRecord(); // remove the previous motion, which a scripted motion may have interrupted
    SocialMotionPlayData::Init_SocialMotionAnimation(record);
    // Flags left over from the previous motion would make CheckFinishSocialMotion return at once,
    // or end a looping motion after its first round.
    m_bIsFinished = m_bIsLoopCheck = false;
    m_Player->playerAnimation->isPlayingMotion = true;
    m_NowPlayData = record;
    // The bubble leads to OnClickSlot of the character who plays the motion, not of the hero who
    // taps it.
    m_OnShowSocialMotionEffect(record, Bound(this, [this] { OnClickSlot(); }));
    // A zero vector means that the record sets no position. Only the model and the UI are moved,
    // so End can take the shift back by clearing their local positions.
    if (record->m_vPlayPos != Vector3{})
        for (const auto& part : {m_Player->modelRoot, m_Player->uiRoot}) part->SetPosition(record->m_vPlayPos);
    SetupStopEvents();
    // Comes last, so that listeners find the record, the flags and the stop handlers in place.
    m_OnPlaySocialMotion(record);
}

void PlayerSocialMotion::ChangeSocialMotion(Play record) {
    // The new record is accepted only if isPlayingMotion is false again after the stop and the
    // state is Idle, which is why the state is set in between.
    StopSocialMotion();
    m_Player->characterState->movementState = MovementStates::Idle;
    PlaySocialMotion(std::move(record));
}

// Ending motions.

void PlayerSocialMotion::SetupStopEvents() {
    // The handlers are registered under this object instead of the component, so DropRecord can
    // give them all up by resetting one pointer.
    stopEvents = std::make_unique<Handlers>();
    const auto stop = [this](auto...) { CheckStopSocialMotion(); };
    const auto motions = SocialMotionManager::Instance();
    for (Signal<>* event : {&motions->OnPartyMapMove, &motions->OnDuelCountdown, &m_Player->playerHealth->OnHit,
                            &m_Player->playerHealth->OnEnterBattle})
        event->Add(stopEvents.get(), stop);
    GameSceneManager::Instance()->OnStartSceneChange.Add(stopEvents.get(), stop);
    m_Player->playerMovement->OnChangeState.Add(stopEvents.get(), [stop](MovementStates state) {
        // A motion starts in Idle, and End still expects None during a kept motion, so neither
        // counts as moving.
        if (state != MovementStates::None && state != MovementStates::Idle) stop();
    });
}

void PlayerSocialMotion::CheckStopSocialMotion() {
    if (!m_NowPlayData) {
        // Without a record, a motion that is playing is a scripted one. End isn't called for it
        // here; the listeners of this signal have to stop it.
        if (m_Player->playerAnimation->isPlayingMotion) m_OnCheckStopMotion();
        return;
    }
    // The partner gets StopSocialMotion and not this method, because its record may point back
    // here and the two would call each other endlessly. It comes first, since stopping this side
    // drops the record that leads to the partner.
    if (const auto partner = m_NowPlayData->PartnerSocialMotion) partner->StopSocialMotion();
    StopSocialMotion();
}

void PlayerSocialMotion::OnExitFieldMap(int cid) {
    const Play play = m_NowPlayData;
    if (play && play->IsDuoMain() && play->m_nPlayPartnerCid == cid) CheckStopSocialMotion();
}

void PlayerSocialMotion::StopSocialMotion() {
    if (m_Player->playerAnimation->isPlayingMotion) End(m_OnStoppedSocialMotion);
}

void PlayerSocialMotion::End(const Signal<const Play&>& event) {
    // The copy keeps the record alive while the listeners run. It is null for a scripted motion.
    const Play play = m_NowPlayData;
    if (play && play->m_SocialMotionAnimation && play->m_SocialMotionAnimation->m_bKeep &&
        m_Player->characterState->movementState == MovementStates::None)
        // otherwise the character could never move again
        m_Player->characterState->movementState = MovementStates::Idle;
    for (const auto& part : {m_Player->modelRoot, m_Player->uiRoot}) part->SetLocalPosition({});
    m_Player->playerMovement->SetRotation();
    m_OnHideSocialMotionEffect(play);
    event(play);
    // The record may be destroyed only after both signals, which still pass it on.
    DropRecord();
}

void PlayerSocialMotion::DropRecord() {
    // The member is cleared before Destroy runs, so anything called from there sees no current
    // motion, and a second call finds nothing to destroy.
    if (const Play play = std::exchange(m_NowPlayData, nullptr)) play->Destroy();
    stopEvents.reset();
}

void PlayerSocialMotion::CheckFinishSocialMotion() {
    const Play play = m_NowPlayData;
    if (!play || m_bIsFinished) return;
    const auto partner = play->PartnerSocialMotion;
    // A looping motion also gets here if this method is called again while m_bIsLoopCheck is set,
    // before the partner was ready to repeat.
    if (!play->m_bLoop || m_bIsLoopCheck) {
        m_bIsFinished = true;
        // The first of two partners stops here with m_bIsFinished set. When the second one
        // finishes, it finds that flag and ends both sides, so they finish together.
        if (play->IsDuo() && !(partner && partner->m_bIsFinished)) return;
        if (partner) partner->End(partner->m_OnFinishSocialMotion);
        End(m_OnFinishSocialMotion);
    } else if (play->IsDuoMain()) {
        m_Player->playerAnimation->PlayIdleAnimation(1);
        m_bIsLoopCheck = true;
        CheckPartnerLoop();
    } else if (play->m_bIsCasterPlay()) {
        // The animation restarts without waiting for an answer. The command depends on
        // m_bIsCasterClient, so that other devices showing this motion don't send it too.
        if (play->m_bIsCasterClient()) MotionCommands::Send_SNS_MOTION(IdOf(*play->m_Data));
        play->m_SocialMotionAnimation->Play();
    }
}

// Restarts the motion when both partners have finished it. The player who joined sends it to the server again.
void PlayerSocialMotion::CheckPartnerLoop() {
    const Play play = m_NowPlayData;
    const auto partner = play->PartnerSocialMotion;
    // Whoever finishes first returns here, as the partner's flag isn't set yet. The second call
    // finds both flags and restarts both sides.
    if (!m_bIsLoopCheck || !partner || !partner->m_bIsLoopCheck || !partner->m_NowPlayData) return;
    for (PlayerSocialMotion* side : {this, partner.Get()}) {
        // Clearing both flags makes the next end of the animation start a new wait instead of
        // finishing the motion.
        side->m_bIsLoopCheck = false;
        side->m_NowPlayData->m_SocialMotionAnimation->Play();
    }
    if (play->m_bIsTargetClient()) MotionCommands::Send_DUO_SNS_MOTION(IdOf(*play->m_Data), play->m_nCatserCid);
}

// Joining motions.

bool PlayerSocialMotion::CheckCanPlayDuo(const PlayerCharacterInit& target, const PlayerCharacterInit& own) {
    return CommonUtil::CheckNearTarget(target, own, Reach, Reach) && target.playerAnimation->isPlayingMotion;
}

void PlayerSocialMotion::OnClickSlot() {
    const auto own = OwnCharacter();
    if (!own || own == m_Player || !m_NowPlayData) return;
    const auto scene = GameScene_Base::Current();
    if (scene && !scene->CanPlayerSocialMotion()) return;
    // Remembered because m_NowPlayData may have changed by the time the hero arrives.
    m_TargetMotionData = m_NowPlayData->m_Data;
    CheckCanPlayDuo(*m_Player, *own) ? OnArriveEvent() : WalkTo(*own);
}

void PlayerSocialMotion::WalkTo(PlayerCharacterInit& own) {
    const int x = m_Player->playerMovement->CurrentX(), y = m_Player->playerMovement->CurrentY();
    // Picks the side on which the hero stands: with this character at x = 5, a hero at 8 gives 1,
    // and a hero at 5 or less gives -1.
    const int side = x < own.playerMovement->CurrentX() ? 1 : -1;
    const MapCell place = GameSettingsManager::Instance()->GetNearestFlatLand(side, Reach, false, x, y);
    own.playerAI->StartAutoMove(place.x, place.y);
    // Replaces the handlers of an earlier tap, so that one arrival doesn't send the command twice.
    arrival = std::make_unique<Handlers>();
    own.playerAI->OnCompleteAutoMove.Add(arrival.get(), [this](auto) { OnArriveEvent(); });
    own.playerAI->OnErrorAutoMove.Add(arrival.get(), [this](const auto&) { arrival.reset(); });
}

void PlayerSocialMotion::OnArriveEvent() {
    // Given up first, otherwise the hero's later walks would count as arrivals, too.
    arrival.reset();
    const auto own = OwnCharacter();
    // Checked again after the walk: meanwhile the hero may be gone, or this character may have
    // moved away or ended the motion.
    if (own && CheckCanPlayDuo(*m_Player, *own))
        MotionCommands::Send_DUO_SNS_MOTION(IdOf(*m_TargetMotionData), m_Player->characterState->characterID);
}

bool IsKeptByMotion() {
    constexpr int inMotionText = 262571;
    const auto player = OwnCharacter();
    if (!player || !player->playerAnimation->isPlayingMotion) return false;
    TellInField(inMotionText);
    return true;
}
