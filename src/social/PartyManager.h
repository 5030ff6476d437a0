/*
 * Holds the shared party state as public fields of a singleton: the client's party, the member of
 * the current request, the map move flag and the following step. Lookups and target changes go by
 * cid.
 */
#pragma once
#include "core/Singleton.h"
#include "engine/Pending.h"
#include "engine/Signal.h"

enum class E_PARTY_FOLLOWING_STEP : int { NONE = 0 };

struct PartyMember {
    void ChangeMaxHp(int maxHp) { PENDING("parties"); }
};

struct PartyInviteMember {
    bool CheckSameMap() const { return PENDING("parties", false); }
};

/// The parties that the client knows.
class PartyManager : public SingletonGameObject<PartyManager> {
public:
    Signal<> g_OnFinishPartyMapMove;
    bool g_bMapChanging = false;
    E_PARTY_FOLLOWING_STEP g_eFollowingStep = E_PARTY_FOLLOWING_STEP::NONE;
    std::shared_ptr<PartyInviteMember> g_CurrAcceptRequestMember;
    // The result is null, so check it before calling ChangeMaxHp on it.
    std::shared_ptr<PartyMember> FindPartyMember(int cid) const { return PENDING("parties", nullptr); }
    // Writing "class Party" here also declares the type, which DestroyParty below relies on; keep
    // this line above it.
    std::shared_ptr<class Party> g_ClientParty;
    void DestroyParty(const std::shared_ptr<Party>& party) { PENDING("parties"); }
    void SetupTarget(int cid) { PENDING("parties"); }
    void ClearTarget(int cid) { PENDING("parties"); }
};
