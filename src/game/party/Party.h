#pragma once
#include "engine/Signal.h"
#include "engine/Vector.h"
#include "ground/data/tables/sets/JobType.h"

class PlayerCharacterInit;
class UserCharacterData;
enum class GenderType : int;

enum class E_PARTY_TYPE : int {
    FIELD_MY = 0, // created by the server
    DUNGEON = 1,  // created by a party dungeon's scene, from the players in its room
    FIELD_OTHER = 2,
};
enum class E_PARTY_CLASS : int { NORMAL = 0, LEADER = 1 };
enum class E_PARTY_LEAVE_TYPE : int { LEAVE = 0, KICKED = 1 };

/// A member of a party. While their character is in the field, HP, level and death are read from it; otherwise the
/// server sends them.
class PartyMember : public Mortal, public std::enable_shared_from_this<PartyMember> {
public:
    using Member = std::shared_ptr<PartyMember>;

    explicit PartyMember(const UserCharacterData& character);
    PartyMember(int cid, int uid, int level, std::string name, JobBaseType job, GenderType gender);

    const int m_nCid, m_nUid; // uid is -1 if the server didn't send it
    const GenderType m_eGender;
    int m_nLevel;
    std::string m_strName;
    JobBaseType m_eJobBaseType;
    int m_nHp = 1, m_nMaxHp = 1;
    bool m_bDead = false;
    E_PARTY_CLASS m_eClass = E_PARTY_CLASS::NORMAL;
    int m_nPartyPos = 1; // from 1, in order of joining
    int m_nLastMapIndex = 0;
    std::string m_strLastMapName;
    int m_nHouseUid = 0; // owner of the house where the member was last; -1: not in a house
    // true if the server doesn't know where the member is, perhaps because of a lost connection
    bool isAway = false;
    std::weak_ptr<class Party> m_CurrentParty; // the current or last party
    Ref<PlayerCharacterInit> m_PlayerCharInit; // null unless the member's character is in the field

    Signal<const Member&> OnChangeName, m_OnHpChange, m_OnClassChange, m_OnMapIndexUpdate, m_OnChangeLevel,
        m_OnChangeJob, m_OnDeath, m_OnRevive, OnAwayChange;
    Signal<int, const Member&> m_OnPartyPosChange; // passes the previous position and the member

    bool m_bIsClientCharacter() const;
    const JobType* m_eJobType() const { return JobType::GetJobType(m_eJobBaseType); }
    float m_fHpPercent() const { return m_nMaxHp > 0 ? static_cast<float>(m_nHp) / static_cast<float>(m_nMaxHp) : 0; }
    Vector2 GetMiniMapPos() const; // y points downwards; zero if the member isn't in the field

    void SetName(const std::string& name);
    void ChangePos(int position);
    void ChangeClass(E_PARTY_CLASS partyClass);
    void ChangeJob(JobBaseType job);
    void ChangeLevel(int level);
    void ChangeHp(int hp);
    void ChangeMaxHp(int maxHp);
    void SetDeadState(bool dead);
    void UpdateMapIndex(int mapIndex);
    void SetAway(bool away);

    void Join_Party(const std::shared_ptr<Party>& party);
    void Leave_Party();
    void Kicked_Party();

    void SetPlayerCharInit();     // call after their character has entered the field
    void ClearPlayerCharEvents(); // only removes the event handlers; m_PlayerCharInit stays
    void ClearPlayerCharData();   // also clears m_PlayerCharInit
    void ClearAllEvents();
    void ClearAll() {
        ClearAllEvents();
        ClearPlayerCharData();
    }

    // These show names exactly as they were typed.
    std::string GetInfoString() const;
    std::string GetPlaceString() const;
    std::string GetFollowString() const;
    std::string ToString() const;

private:
    Member Self() { return shared_from_this(); }
    bool IsOfClientParty() const;
    void SetPlayerHp();
    void OnHpChange();
    void OnCharacterDeath();
    void OnCharacterRevival();
    void OnCharacterLevelUp();
    void OnCharacterJobAdvance();
    void OnStartMapChange();
};

class Party : public Mortal, public std::enable_shared_from_this<Party> {
public:
    using Member = PartyMember::Member;

    Party(int partyId, const std::string& name, E_PARTY_TYPE type);

    const int m_nPartyId; // the server's id; -1 for a dungeon's party
    const E_PARTY_TYPE m_ePartyType;
    std::string m_strPartyName;            // never empty
    std::vector<Member> m_PartyMemberList; // in order of joining
    Member m_PartyLeader;
    bool m_bAlreadyDestroyed = false;
    bool m_bIsClientParty = false;      // the hero is a member
    bool m_bAlreadyClientParty = false; // the hero is a member, or will join after the others
    // the party was restored after a reconnect: for the player, the hero never left it
    bool isGivenBack = false;

    Signal<const Member&> m_OnJoinPartyMember;
    // raised before the members after the leaving one move up
    Signal<const Member&, E_PARTY_LEAVE_TYPE> m_OnLeavePartyMember;
    Signal<const std::shared_ptr<Party>&> m_OnChangePartyName, m_OnChangePartyLeader;

    static std::string GetDefaultPartyName();
    void ChangePartyName(const std::string& name); // an empty name sets the default one
    int m_nPartyMemberCount() const { return static_cast<int>(m_PartyMemberList.size()); }
    Member FindPartyMember(int cid) const;
    void ChangePartyLeader(int cid) { ChangePartyLeader(FindPartyMember(cid)); }
    void ChangePartyLeader(const Member& member);
    void Add_PartyMember(const Member& member);
    void Remove_PartyMember(const Member& member, E_PARTY_LEAVE_TYPE type);
    std::string ToString() const;

private:
    void BecomeClientParty(const Member& own);
};
