#include "game/party/PartyFollowing.h"

#include "engine/Clock.h"
#include "game/character/combat/CommonUtilCombat.h"
#include "game/character/player/AutoPlay.h"
#include "game/character/player/PlayerCharacterInit.h"
#include "game/character/player/controls/AutoButtonUI.h"
#include "game/character/player/health/PlayerHealth.h"
#include "game/hub/FieldEvents.h"
#include "game/hud/BattleFieldUI.h"
#include "game/party/PartyCommands.h"
#include "game/party/PartyManager.h"
#include "game/world/GameSettingsManager.h"
#include "ground/core/time/CoroutineManager.h"
#include "ground/data/tables/constants/SocialValues.h"
#include "ground/data/tables/maps/MapDataManager.h"
#include "ground/data/tables/maps/MapNodeTree.h"
#include "ground/net/wire/RecordReader.h"
#include "user/character/OwnData.h"

static void MoveTo(std::shared_ptr<MapNodeXYLeap> place) {
    if (const auto me = OwnCharacter()) me->playerAI->StartAutoMove(std::move(place), AUTO_TYPE::MOVING);
}
static void StopAuto() {
    if (const auto me = OwnCharacter()) me->playerAI->StopAuto();
}

static std::unique_ptr<Handlers> EndWhenInterrupted(PartyFollowing& following) {
    auto events = std::make_unique<Handlers>();
    const auto on = [&](auto& signal, auto handler) { signal.Add(events.get(), handler); };
    const auto ends = [&following](auto&&...) { following.StopFollowing(); };
    if (const auto party = following.g_CurrFollowingMember->m_CurrentParty.lock())
        on(party->m_OnLeavePartyMember, [&following](const auto& member, auto) {
            if (member == following.g_CurrFollowingMember || member->m_bIsClientCharacter()) following.StopFollowing();
        });
    if (const auto button = BattleFieldUI::Instance()->autoButtonUI) on(button->OnPlayerRequestStopAuto, ends);
    const auto me = OwnCharacter();
    if (!me) return events;
    on(me->playerHealth->OnDeath, ends);
    on(me->playerAI->OnErrorAutoMove, ends);
    return events;
}

void PartyFollowing::StartFollowing(const std::shared_ptr<PartyMember>& member) {
    if (g_CurrFollowingMember || !member) return;
    g_CurrFollowingMember = member;
    followEvents = EndWhenInterrupted(*this); // already while the server is asked for the way
    g_OnStartFollowing(member);
    OnCheckFollowing_Map();
}

void PartyFollowing::StopFollowing() {
    const auto member = std::exchange(g_CurrFollowingMember, nullptr);
    if (!member) return;
    ChangeFollowingStep(E_PARTY_FOLLOWING_STEP::NONE);
    g_OnStopFollowing(member);
}

static bool IsOnOwnMap(const PartyMember& member) {
    const auto own = Parties().g_ClientPartyMember;
    // m_PlayerCharInit is null if the member has left the map
    return own && member.m_PlayerCharInit && member.m_nLastMapIndex == own->m_nLastMapIndex;
}

void PartyFollowing::OnCheckFollowing_Map() {
    StopAuto();
    if (IsOnOwnMap(*g_CurrFollowingMember)) ChangeFollowingStep(E_PARTY_FOLLOWING_STEP::TARGET);
    else Request_ChangeFollowingStep_Map();
}

void PartyFollowing::Request_ChangeFollowingStep_Map() {
    using enum E_PARTY_FOLLOWING_STEP;
    const auto answered = [this, member = g_CurrFollowingMember, question = ++followQuestion](
                              bool isSuccess, const Record& reply, const ResultCode*) {
        if (question != followQuestion || member != g_CurrFollowingMember) return;
        const RecordReader read("way to a party member", *reply);
        if (isSuccess && !read.Has("1")) {
            const int map = read.Get<int>("2"), house = read.Or("3", -1);
            const MAPDATA* data = MapDataManager::Instance()->GetMAPDataByMapIndex(map);
            if (!data || (house == -1 && data->eMapInfoType == MapInfoType::HOUSE)) return StopFollowing();
            member->UpdateMapIndex(map);
            member->m_nHouseUid = house;
            // the hero may have gone there in the meantime
            return ChangeFollowingStep(IsOnOwnMap(*member) ? TARGET : MAP);
        }
        using enum E_PARTY_INVITE_FAIL;
        const E_PARTY_INVITE_FAIL reason{isSuccess ? read.Get<int>("1") : 0};
        const bool isCutOff = reason == USER_NOT_BEING_CONNECTED || reason == USER_CHAR_SESSION_IS_NULL;
        if (isCutOff) Parties().LookForMembers(); // the member stays in the party for a while, shown as away
        // the member can't be reached, or following hadn't started yet
        if (isCutOff || g_eFollowingStep == NONE) StopFollowing();
    };
    const bool sent =
        !Parties().g_bIsSingleMode && PartyManager::CanStartTutorial() &&
        PartyCommands::Send_REQUEST_PARTY_GOTO_PLAYER(*g_CurrFollowingMember, Bound(&Parties(), answered));
    if (!sent && g_eFollowingStep == NONE) StopFollowing();
}

// Each check adds only one frame's time to the timer, so that a new path is calculated only every few seconds.
static Routine FollowingTargetRoutine() {
    constexpr float interval = Constants::D_PARTY_CHASING_UPDATE_TIME;
    for (float timer = interval;;) {
        timer += Clock::SmoothDeltaTime();
        const auto target = Parties().g_CurrFollowingMember, own = Parties().g_ClientPartyMember;
        if (!target || !own || PartyFollowing::CheckNearTarget(own->m_PlayerCharInit, target->m_PlayerCharInit))
            co_return Parties().StopFollowing();
        if (timer >= interval) {
            const auto& at = *target->m_PlayerCharInit->characterState;
            StopAuto();
            MoveTo(std::make_shared<MapNodeXYLeap>(target->m_nLastMapIndex, at.currentX, at.currentY,
                                                   target->m_nHouseUid));
            timer -= interval;
        }
        co_yield CoroutineManager::Wait(Constants::D_PARTY_CHECK_TARGET_UPDATE_TIME);
    }
}

void PartyFollowing::ChangeFollowingStep(E_PARTY_FOLLOWING_STEP step) {
    using enum E_PARTY_FOLLOWING_STEP;
    if (m_FollowingTargetRoutine)
        CoroutineManager::Instance()->RemoveCoroutine(&Parties(), std::exchange(m_FollowingTargetRoutine, nullptr));
    g_eFollowingStep = step;
    followEvents = nullptr;
    followQuestion++;
    if (step == NONE) return StopAuto();

    followEvents = EndWhenInterrupted(*this);
    if (step == TARGET) {
        InField().OnOtherPlayerExit.Add(followEvents.get(), [this](int cid) { OnCheckPlayerExit(cid); });
        m_FollowingTargetRoutine = FollowingTargetRoutine();
        CoroutineManager::Instance()->AddCoroutine(&Parties(), m_FollowingTargetRoutine);
    } else {
        GameSettingsManager::Instance()->OnStartGame.Add(followEvents.get(), [this] { OnCheckFollowing_Map(); });
        InField().OnOtherPlayerEnter.Add(followEvents.get(), [this](int cid) { OnCheckPlayerEnter(cid); });
        MoveTo(std::make_shared<MapNodeXYLeap>(g_CurrFollowingMember->m_nLastMapIndex,
                                               g_CurrFollowingMember->m_nHouseUid));
    }
}

void PartyFollowing::OnCheckPlayerEnter(int cid) {
    if (cid != g_CurrFollowingMember->m_nCid) return;
    if (const MAPDATA* map = GameSettingsManager::Instance()->CurCurMapData())
        g_CurrFollowingMember->UpdateMapIndex(map->MapIndex);
    ChangeFollowingStep(E_PARTY_FOLLOWING_STEP::TARGET);
}

void PartyFollowing::OnCheckPlayerExit(int cid) {
    if (cid != g_CurrFollowingMember->m_nCid) return;
    CoroutineManager::Instance()->RemoveCoroutine(&Parties(), std::exchange(m_FollowingTargetRoutine, nullptr));
    Request_ChangeFollowingStep_Map();
}

bool PartyFollowing::CheckNearTarget(const Ref<PlayerCharacterInit>& follower, const Ref<PlayerCharacterInit>& target) {
    return !follower || !target ||
           CommonUtil::CheckNearTarget(*target, *follower, Constants::D_PARTY_CHASING_RANGE_X,
                                       Constants::D_PARTY_CHASING_RANGE_Y);
}
