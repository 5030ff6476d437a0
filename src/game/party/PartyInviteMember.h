#pragma once
#include "engine/Signal.h"
#include "ground/data/tables/sets/JobType.h"

class CommonButton;
class UserCharacterData;
enum class GenderType : int;
struct ChatData;
struct FriendData;
struct GuildMember;
struct PartyNearbyPromoteData;

/// Where the record of an invitable player came from. Friends and guild members are invited by their ids, all others by
/// name.
enum class E_PARTY_INVITE_MEMBER_INIT_TYPE : int {
    UCD = 0, FRIEND = 1, GUILD = 2, CUSTOM = 3, SERVER = 4, CHAT = 5, NEARBY_PROMOTE = 6, NONE = 7,
};

/// A player who can be invited, or who invites. All lists and windows that show one share it: the button that invites
/// him is blocked while an invitation waits (PartyInviteMemberDataManager.h).
struct PartyInviteMember : Mortal {
    using enum E_PARTY_INVITE_MEMBER_INIT_TYPE;

    explicit PartyInviteMember(const UserCharacterData& character);
    explicit PartyInviteMember(const FriendData& friendData);
    explicit PartyInviteMember(const GuildMember& member);
    explicit PartyInviteMember(const ChatData& line);
    explicit PartyInviteMember(const PartyNearbyPromoteData& party);
    PartyInviteMember(int uid, int cid); // of a friend
    /// Of one who invites. A server key other than -1 says that he is on another server.
    PartyInviteMember(int uid, int cid, std::string name, int roomIndex, int partyId, std::string accountKey,
                      int serverKey);
    std::shared_ptr<PartyInviteMember> Clone() const;

    int m_nUid = 0, m_nCid = 0;
    std::string m_strName;
    int m_nLevel = 0;
    GenderType m_eGender{};
    JobBaseType m_eJobBaseType{};
    E_PARTY_INVITE_MEMBER_INIT_TYPE m_eInitType = NONE;
    bool m_bIsOn = true; // online

    // Of one who invites, or promotes a party.
    int m_nRoomIndex = 0, m_nPartyId = 0;
    std::string m_strAccountKey;
    int m_nServerKey = -1;
    bool m_bIsDifferentServer = false;
    bool m_bServerChanging = false; // the player has moved to his server to join him
    bool m_bWaitingServer = false;  // the server hasn't answered the acceptance yet
    int m_nMapIndex = 0;            // where the player accepted

    // While an invitation to him can't be repeated, in seconds.
    float m_fReSendWaitingTimer = 0, m_fReSendWaitingTime = 0;
    Ref<CommonButton> m_CurrBtn; // that shows him now
    Signal<> m_OnResendTimerStart, m_OnResendTimerEnd;
    void SetCurrBtn(Ref<CommonButton> button) { m_CurrBtn = button; }

    std::string DecoratedName() const; // as it was typed
    std::string GetNameWithLevel() const;
    const JobType* m_eJobType() const { return JobType::GetJobType(m_eJobBaseType); }
    uint8_t m_nServerState() const { return m_bIsDifferentServer ? 0 : m_bServerChanging ? 2 : 1; }
    void RecordMapIndex();
    bool CheckSameMap() const; // whether the map that is being joined is the one where the player accepted

private:
    PartyInviteMember() = default;
    void Init_Event();
};
