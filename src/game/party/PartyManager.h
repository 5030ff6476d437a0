#pragma once
#include "game/party/E_PARTY_INVITE_FAIL.h"
#include "game/party/Party.h"
#include "game/party/PartyFollowing.h"
#include "game/party/PartyInviteMember.h"
#include "ground/core/PerHero.h"
#include "ground/core/Singleton.h"
#include "ground/net/RequestGuard.h"

#include <map>

/// Messages for the party's message bar.
enum class E_PARTY_MSG : int { JOIN = 0, LEAVE = 1, KICK = 2, INVITE_FAIL = 3, FORBIDDEN_ACTION = 4 };

/// All parties that the client knows: the hero's party in the field and, in a party dungeon, the dungeon's party.
/// Requests are checked before they are sent; the party itself only changes when the server replies (PartyPushes.cpp).
class PartyManager : public SingletonGameObject<PartyManager>, public PartyFollowing {
public:
    using Member = std::shared_ptr<PartyMember>;
    using Invite = std::shared_ptr<PartyInviteMember>;
    using PartyPtr = std::shared_ptr<Party>;

    // Parties. These functions return null if there is no such party.

    PartyPtr g_ClientParty; // the hero's party, and the hero as its member
    Member g_ClientPartyMember;
    bool g_bClientIsOnParty() const { return g_ClientParty != nullptr; }
    bool g_bIsClientPartyLeader() const;
    PartyPtr GetClientFieldParty() const; // the first party of type FIELD_MY
    PartyPtr FindParty(int cid) const;
    Member FindPartyMember(int cid) const;
    Member FindPartyMember(int cid, E_PARTY_TYPE type) const;
    Member FindClientPartyMember(int cid) const {
        return g_ClientParty ? g_ClientParty->FindPartyMember(cid) : nullptr;
    }
    /// Returns the members on these maps, in the order of `maps`.
    static std::vector<Member> FilteringPartyMemberListByMapIndex(const PartyPtr& party, const std::vector<int>& maps);

    PartyPtr CreateParty(int partyId, const std::string& name, E_PARTY_TYPE type);
    void JoinParty(const Member& member, const PartyPtr& party) { member->Join_Party(party); }
    void DestroyParty(const PartyPtr& party); // removes all members first
    void DestroyAllPartys();
    // These do nothing if the player isn't in a party of that type.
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
    // Call when a player's character has entered or left the field.
    void SetupTarget(int cid);
    void ClearTarget(int cid);
    bool g_bMapChanging = false; // true from the arrival of a room's contents until play starts there

    // Requests. The client checks a request before sending it. If the check fails, nothing is sent and, unless noted,
    // the player isn't told.

    bool g_bIsSingleMode = false;
    static bool CheckAvailableScene();
    static bool CanStartTutorial(); // whether the hero's level is high enough for parties
    void Request_CreateParty();
    void Request_LeaveParty();
    void Request_KickParty(const Member& member);
    void Request_ChangePartyName(const PartyPtr& party, const std::string& name);
    void Request_UpdatePartyMapInfo(const PartyPtr& party);
    // requests the places of the party's members, from the next frame on, until all are known
    void LookForMembers() { looksIn = 0; }
    void Request_PromoteParty(const PartyPtr& party);
    bool PromoteAble() const { return m_bPartyPromoteKey; } // false for a minute after the party was advertised
    void RecordPromoteTime();
    void ShowErrorMsg(E_PARTY_INVITE_FAIL reason);
    /// Call before an action that isn't allowed in a party. If the hero is in a party with others, returns true and
    /// tells the player.
    bool CheckTryForbiddenAction();

    // Invitations (PartyInvites.cpp).

    void Request_InviteParty(const Invite& invite); // if the player can't be invited, says why
    /// The invitation to that player, if it is too early to repeat it; otherwise null.
    Invite Search_PartyInviteSendList(int cid) const;
    float GetReSendWaitingTime(int cid) const;
    void RecordInviteSendList(const Invite& invite);
    void RemoveInviteSendList(int cid);
    void ReleaseButton(const Ref<CommonButton>& button); // call when the button will show another player
    void ClearInviteSendList();
    void RecordReserveParty(int cid, int partyId) { (*g_ReservePartyList)[cid] = partyId; }
    int FindPartyId(int cid) const; // the party that this player was invited to, or -1

    void RequestParty(const Invite& invite); // call when an invitation has arrived
    /// Accepts an invitation. If that isn't possible, tells the player why and returns false.
    bool Request_AcceptParty(const Invite& invite);
    Invite g_CurrAcceptRequestMember; // null unless an acceptance is being processed
    void SetupAcceptMember(const Invite& invite);
    void ClearAcceptMember();
    void EndAccept(); // also closes its loading popup

    bool CanJoinPartyByChat(int partyId) const { return !g_ChatReservePartyList->contains(partyId); }
    void RecordChatReservePartyList(int partyId) { (*g_ChatReservePartyList)[partyId] = 0; }

    // Events.

    Signal<const PartyPtr&> g_OnClientPartyCreate, g_OnPartyCreate;
    Signal<> g_OnClientPartyDestroy, g_OnPartyDestroy;
    Signal<const Member&> g_OnClientJoinPartyMember, g_OnClientPartyMemberMapIndexUpdated;
    Signal<const Member&, E_PARTY_LEAVE_TYPE> g_OnClientLeavePartyMember;
    // a member's character has entered or left the field
    Signal<const Member&> g_OnClientPartyMemberSetup, g_OnClientPartyMemberCleared;
    Signal<E_PARTY_MSG> g_OnShowPartyMsg;
    Signal<E_PARTY_INVITE_FAIL> g_OnPartyInviteFail;
    Signal<const Invite&> g_OnPartyRequestAccept_End;
    // invitations can't be accepted any more: the hero is in a party, or parties aren't allowed
    Signal<> g_OnPartyInviteRequestCancel;
    Signal<> g_OnUpdatedPromoteKey, g_OnTryForbiddenAction;
    Signal<> g_OnFinishPartyMapMove; // the hero has moved within the current map
    Signal<> g_OnHidePartyMsgBar, g_OnShowPartyMsgBar;

    void OnWake() override;
    void OnStart() override;
    void OnFrame() override;

private:
    void ClearAll();
    int WhyNoParties() const; // text id of the reason, or 0 if parties are possible here
    bool CanRequest() const { return !WhyNoParties(); }
    PartyPtr FoundOwnParty(int partyId);

    void AdvanceInvites(float seconds);
    void AdvanceLooking(float seconds);
    void Remove_SendList(const Invite& invite);

    std::vector<PartyPtr> g_PartyList;
    RequestGuard creating, leaving; // ignores further taps until the reply arrives
    PerHero<float> m_fLastPartyPromoteTimer = 0;
    PerHero<bool> m_bPartyPromoteKey = true;

    PerHero<std::vector<Invite>> g_PartyInviteSendList;
    PerHero<std::map<int, int>> g_PartyInviteInfoList; // how often each player was invited, by cid
    PerHero<std::map<int, int>> g_ReservePartyList;    // the party to which each player was invited, by cid
    // seconds since the hero requested to join a party that was advertised in the chat, by party
    PerHero<std::map<int, float>> g_ChatReservePartyList;
    // seconds until the next request for the members' places; -1: none is planned
    float looksIn = -1;
    float acceptWaits = 0; // how many seconds an acceptance has waited for its reply
};

inline PartyManager& Parties() { return *PartyManager::Instance(); }
