#pragma once
#include "engine/Pending.h"
#include "engine/Signal.h"
#include "ground/core/Singleton.h"

enum class E_PARTY_FOLLOWING_STEP : int { NONE = 0 };

enum class E_PARTY_TYPE : int { FIELD_MY = 0, DUNGEON = 1, FIELD_OTHER = 2 };
enum class E_PARTY_LEAVE_TYPE : int;

struct Party {
    E_PARTY_TYPE m_ePartyType{};
    std::vector<std::shared_ptr<struct PartyMember>> m_PartyMemberList;
};

struct PartyMember {
    std::weak_ptr<Party> m_CurrentParty;
    bool m_bIsClientCharacter = false;
    int m_nLastMapIndex = 0;
    Vector2 GetMiniMapPos() const { return PENDING("parties", Vector2{}); } // y downwards
    void ChangeMaxHp(int maxHp) { PENDING("parties"); }
};

struct PartyInviteMember {
    std::string DecoratedName;
    bool CheckSameMap() const { return PENDING("parties", false); }
};

/// The parties that the client knows.
class PartyManager : public SingletonGameObject<PartyManager> {
public:
    using Member = std::shared_ptr<PartyMember>;
    std::shared_ptr<Party> g_ClientParty;
    Signal<const Member&> g_OnClientPartyMemberSetup, g_OnClientPartyMemberCleared;
    Signal<const Member&> g_OnClientJoinPartyMember, g_OnClientPartyMemberMapIndexUpdated;
    Signal<const Member&, E_PARTY_LEAVE_TYPE> g_OnClientLeavePartyMember;
    Signal<> g_OnClientPartyDestroy, g_OnPartyInviteRequestCancel;
    bool g_bClientIsOnParty() const { return PENDING("parties", false); }
    void Request_CreateParty() { PENDING("parties"); }
    void Request_AcceptParty(const std::shared_ptr<PartyInviteMember>& invitation) { PENDING("parties"); }
    void Request_UpdatePartyMapInfo(const std::shared_ptr<Party>& party) { PENDING("parties"); }
    static std::vector<Member> FilteringPartyMemberListByMapIndex(const std::shared_ptr<Party>& party,
                                                                  const std::vector<int>& mapIndexes) {
        return PENDING("parties", std::vector<Member>());
    }

    Signal<> g_OnFinishPartyMapMove;
    bool g_bMapChanging = false;
    E_PARTY_FOLLOWING_STEP g_eFollowingStep = E_PARTY_FOLLOWING_STEP::NONE;
    void StopFollowing() { PENDING("parties"); }
    std::shared_ptr<PartyInviteMember> g_CurrAcceptRequestMember;
    std::shared_ptr<PartyMember> FindPartyMember(int cid) const { return PENDING("parties", nullptr); }
    void DestroyParty(const std::shared_ptr<Party>& party) { PENDING("parties"); }
    void ChangeNameOfPartyMember(int cid, const std::string& newName) { PENDING("parties"); }
    void SetupTarget(int cid) { PENDING("parties"); }
    void ClearTarget(int cid) { PENDING("parties"); }
};
