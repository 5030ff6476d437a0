#pragma once
#include "game/party/E_PARTY_INVITE_FAIL.h"
#include "game/party/Party.h"
#include "game/party/PartyFollowing.h"
#include "game/party/PartyInviteMember.h"
#include "ground/core/PerHero.h"
#include "ground/core/Singleton.h"
#include "ground/net/RequestGuard.h"

#include <map>

/// What the party's message bar says.
enum class E_PARTY_MSG : int { JOIN = 0, LEAVE = 1, KICK = 2, INVITE_FAIL = 3, FORBIDDEN_ACTION = 4 };

/// All that the client knows of parties: the own one in the field and, in a party dungeon, that one's. It checks each
/// request before it is sent; the party itself changes only with the server's answer (PartyPushes.cpp).
class PartyManager : public SingletonGameObject<PartyManager>, public PartyFollowing {
public:
    using Member = std::shared_ptr<PartyMember>;
    using Invite = std::shared_ptr<PartyInviteMember>;
    using PartyPtr = std::shared_ptr<Party>;

    // The parties. What isn't there is null.

    PartyPtr g_ClientParty; // the own one, and the own member in it
    Member g_ClientPartyMember;
    bool g_bClientIsOnParty() const { return g_ClientParty != nullptr; }
    bool g_bIsClientPartyLeader() const;
    PartyPtr GetClientFieldParty() const; // the first of the field
    PartyPtr FindParty(int cid) const;
    Member FindPartyMember(int cid) const;
    Member FindPartyMember(int cid, E_PARTY_TYPE type) const;
    Member FindClientPartyMember(int cid) const {
        return g_ClientParty ? g_ClientParty->FindPartyMember(cid) : nullptr;
    }
    /// By the order of the maps.
    static std::vector<Member> FilteringPartyMemberListByMapIndex(const PartyPtr& party, const std::vector<int>& maps);

    PartyPtr CreateParty(int partyId, const std::string& name, E_PARTY_TYPE type);
    void JoinParty(const Member& member, const PartyPtr& party) { member->Join_Party(party); }
    void DestroyParty(const PartyPtr& party); // all members leave it
    void DestroyAllPartys();
    // Each passes over one who is in no such party.
    void LeaveParty(const Member& member);
    void LeaveParty(int cid) { LeaveParty(FindPartyMember(cid)); }
    void LeaveParty(int cid, E_PARTY_TYPE type) { LeaveParty(FindPartyMember(cid, type)); }
    void KickParty(const Member& member);
    void KickParty(int cid) { KickParty(FindPartyMember(cid)); }
    void KickParty(int cid, E_PARTY_TYPE type) { KickParty(FindPartyMember(cid, type)); }
    Member ChangeJob(int cid, JobBaseType job, E_PARTY_TYPE type);
    Member ChangeLevel(int cid, int level, E_PARTY_TYPE type);
    Member ChangeHp(int cid, int hp, E_PARTY_TYPE type);
    Member ChangeMaxHp(int cid, int maxHp, E_PARTY_TYPE type);
    Member ChangeDeadState(int cid, bool dead, E_PARTY_TYPE type);
    void ChangePartyLeader(int cid);
    void ChangeNameOfPartyMember(int cid, const std::string& newName);
    // A player's character has come into the field, or is gone from it.
    void SetupTarget(int cid);
    void ClearTarget(int cid);
    bool g_bMapChanging = false; // from the reply to a join until the map begins

    // Requests. One that is refused here sends nothing, and says nothing unless told otherwise.

    bool g_bIsSingleMode = false;
    static bool CheckAvailableScene();
    static bool CanStartTutorial(); // the own character is far enough for parties
    void Request_CreateParty();
    void Request_LeaveParty();
    void Request_KickParty(const Member& member);
    void Request_ChangePartyName(const PartyPtr& party, const std::string& name);
    void Request_UpdatePartyMapInfo(const PartyPtr& party);
    void LookForMembers() { looksIn = 0; } // the same for the own party, with the next frame, and until all are found
    void Request_PromoteParty(const PartyPtr& party);
    bool PromoteAble() const { return m_bPartyPromoteKey; } // a minute after the last one
    void RecordPromoteTime();
    void ShowErrorMsg(E_PARTY_INVITE_FAIL reason);
    /// Ask before something that no party may do together: true, and the player is told, unless he is alone in his.
    bool CheckTryForbiddenAction();

    // Invitations (PartyInvites.cpp).

    void Request_InviteParty(const Invite& invite); // who can't is told why
    /// The invitation to him that can't be repeated yet; null if there is none.
    Invite Search_PartyInviteSendList(int cid) const;
    float GetReSendWaitingTime(int cid) const;
    void RecordInviteSendList(const Invite& invite);
    void RemoveInviteSendList(int cid);
    void ReleaseButton(const Ref<CommonButton>& button); // it shows another player from now on
    void ClearInviteSendList();
    void RecordReserveParty(int cid, int partyId) { (*g_ReservePartyList)[cid] = partyId; }
    int FindPartyId(int cid) const; // the party that he was invited into, or -1

    void RequestParty(const Invite& invite); // one has come
    /// False: refused, and the player has been told why.
    bool Request_AcceptParty(const Invite& invite);
    Invite g_CurrAcceptRequestMember; // while an acceptance is under way
    void SetupAcceptMember(const Invite& invite);
    void ClearAcceptMember();
    void EndAccept(); // with its loading popup

    bool CanJoinPartyByChat(int partyId) const { return !g_ChatReservePartyList->contains(partyId); }
    void RecordChatReservePartyList(int partyId) { (*g_ChatReservePartyList)[partyId] = 0; }

    // Events.

    Signal<const PartyPtr&> g_OnClientPartyCreate, g_OnPartyCreate;
    Signal<> g_OnClientPartyDestroy, g_OnPartyDestroy;
    Signal<const Member&> g_OnClientJoinPartyMember, g_OnClientPartyMemberMapIndexUpdated;
    Signal<const Member&, E_PARTY_LEAVE_TYPE> g_OnClientLeavePartyMember;
    Signal<const Member&> g_OnClientPartyMemberSetup, g_OnClientPartyMemberCleared; // its character in the field
    Signal<E_PARTY_MSG> g_OnShowPartyMsg;
    Signal<E_PARTY_INVITE_FAIL> g_OnPartyInviteFail;
    Signal<const Invite&> g_OnPartyRequestAccept_End;
    Signal<> g_OnPartyInviteRequestCancel; // he can accept none any more: he has company, or enters such a place
    Signal<> g_OnUpdatedPromoteKey, g_OnTryForbiddenAction;
    Signal<> g_OnFinishPartyMapMove; // in the map that is loaded already
    Signal<> g_OnHidePartyMsgBar, g_OnShowPartyMsgBar;

    void OnWake() override;
    void OnStart() override;
    void OnFrame() override;

private:
    void ClearAll();
    int WhyNoParties() const; // a text; 0 where there are some
    bool CanRequest() const { return !WhyNoParties(); }
    PartyPtr FoundOwnParty(int partyId);

    void AdvanceInvites(float seconds);
    void AdvanceLooking(float seconds);
    void Remove_SendList(const Invite& invite);

    std::vector<PartyPtr> g_PartyList;
    RequestGuard creating, leaving; // a second tap waits for the answer to the first
    PerHero<float> m_fLastPartyPromoteTimer = 0;
    PerHero<bool> m_bPartyPromoteKey = true;

    PerHero<std::vector<Invite>> g_PartyInviteSendList;
    PerHero<std::map<int, int>> g_PartyInviteInfoList;    // how often each player was invited
    PerHero<std::map<int, int>> g_ReservePartyList;       // into which party
    PerHero<std::map<int, float>> g_ChatReservePartyList; // seconds since each was joined from a chat line
    float looksIn = -1;                                   // seconds until it asks where the members are; -1: not at all
    float acceptWaits = 0;                                // seconds that an acceptance has waited for the server
};

inline PartyManager& Parties() { return *PartyManager::Instance(); }
