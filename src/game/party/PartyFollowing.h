#pragma once
#include "engine/Routine.h"
#include "engine/Signal.h"

class PartyMember;
class PlayerCharacterInit;

/// The step of following a member: first to the member's map, then to the member.
enum class E_PARTY_FOLLOWING_STEP : int { NONE = 0, MAP = 1, TARGET = 2 };

/// Follows a member of the hero's party: to their map by auto play, then to the member, until both stand together. Part
/// of the PartyManager.
class PartyFollowing {
public:
    E_PARTY_FOLLOWING_STEP g_eFollowingStep = E_PARTY_FOLLOWING_STEP::NONE;
    std::shared_ptr<PartyMember> g_CurrFollowingMember;
    void StartFollowing(const std::shared_ptr<PartyMember>& member); // ignored while already following a member
    void StopFollowing();
    static bool CheckNearTarget(const Ref<PlayerCharacterInit>& follower, const Ref<PlayerCharacterInit>& target);
    Signal<const std::shared_ptr<PartyMember>&> g_OnStartFollowing, g_OnStopFollowing;

private:
    void OnCheckFollowing_Map();
    void Request_ChangeFollowingStep_Map();
    void ChangeFollowingStep(E_PARTY_FOLLOWING_STEP step);
    void OnCheckPlayerEnter(int cid);
    void OnCheckPlayerExit(int cid);

    std::unique_ptr<Handlers> followEvents; // event handlers of the current step
    int followQuestion = 0;                 // number of the latest request; replies to older ones are ignored
    Routine m_FollowingTargetRoutine;
};
