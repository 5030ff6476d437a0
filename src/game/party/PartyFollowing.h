#pragma once
#include "engine/Routine.h"
#include "engine/Signal.h"

class PartyMember;
class PlayerCharacterInit;

/// On the way to a member: to its map, then to itself.
enum class E_PARTY_FOLLOWING_STEP : int { NONE = 0, MAP = 1, TARGET = 2 };

/// Walks after a member of the own party: to its map by auto play, there to itself, until they stand together. One of
/// the PartyManager's parts.
class PartyFollowing {
public:
    E_PARTY_FOLLOWING_STEP g_eFollowingStep = E_PARTY_FOLLOWING_STEP::NONE;
    std::shared_ptr<PartyMember> g_CurrFollowingMember;
    void StartFollowing(const std::shared_ptr<PartyMember>& member); // nothing while it follows one
    void StopFollowing();
    static bool CheckNearTarget(const Ref<PlayerCharacterInit>& follower, const Ref<PlayerCharacterInit>& target);
    Signal<const std::shared_ptr<PartyMember>&> g_OnStartFollowing, g_OnStopFollowing;

private:
    void OnCheckFollowing_Map();
    void Request_ChangeFollowingStep_Map();
    void ChangeFollowingStep(E_PARTY_FOLLOWING_STEP step);
    void OnCheckPlayerEnter(int cid);
    void OnCheckPlayerExit(int cid);

    std::unique_ptr<Handlers> followEvents; // of the step that is on
    int followQuestion = 0;                 // only the answer to the latest one counts
    Routine m_FollowingTargetRoutine;
};
