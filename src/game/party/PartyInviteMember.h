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

/// The source of this player's data. Friends and guild members are invited by their ids, all others by name.
enum class E_PARTY_INVITE_MEMBER_INIT_TYPE : int {
    UCD = 0, FRIEND = 1, GUILD = 2, CUSTOM = 3, SERVER = 4, CHAT = 5, NEARBY_PROMOTE = 6, NONE = 7,
};

/// A player who can be invited, or who has sent an invitation. All lists and windows that show the same player share
/// one object: their invite button is blocked while an invitation is waiting (PartyInviteMemberDataManager.h).
struct PartyInviteMember : Mortal {
    using enum E_PARTY_INVITE_MEMBER_INIT_TYPE;

    explicit PartyInviteMember(const UserCharacterData& character);
    explicit PartyInviteMember(const FriendData& friendData);
    explicit PartyInviteMember(const GuildMember& member);
    explicit PartyInviteMember(const ChatData& line);
    explicit PartyInviteMember(const PartyNearbyPromoteData& party);
    PartyInviteMember(int uid, int cid); // for a friend
    /// For a player who sent an invitation. If serverKey isn't -1, that player is on another server.
    PartyInviteMember(int uid, int cid, std::string name, int roomIndex, int partyId, std::string accountKey,
                      int serverKey);
    std::shared_ptr<PartyInviteMember> Clone() const;

    int m_nUid = 0, m_nCid = 0;
    std::string m_strName;
    int m_nLevel = 0;
    GenderType m_eGender{};
    JobBaseType m_eJobBaseType{};
    E_PARTY_INVITE_MEMBER_INIT_TYPE m_eInitType = NONE;
    bool m_bIsOn = true; // whether the player is online

    // Only for a player who sent an invitation or advertised a party.
    int m_nRoomIndex = 0, m_nPartyId = 0;
    std::string m_strAccountKey;
    int m_nServerKey = -1;
    bool m_bIsDifferentServer = false;
    bool m_bServerChanging = false; // the hero has changed to this player's server to join the party
    bool m_bWaitingServer = false;  // no reply to the acceptance yet
    int m_nMapIndex = 0;            // the hero's map when accepting

    // Time until the player can be invited again, in seconds.
    float m_fReSendWaitingTimer = 0, m_fReSendWaitingTime = 0;
    Ref<CommonButton> m_CurrBtn; // the button that currently shows this player
    Signal<> m_OnResendTimerStart, m_OnResendTimerEnd;
    void SetCurrBtn(Ref<CommonButton> button) { m_CurrBtn = button; }

    std::string DecoratedName() const; // the name exactly as it was typed
    std::string GetNameWithLevel() const;
    const JobType* m_eJobType() const { return JobType::GetJobType(m_eJobBaseType); }
    uint8_t m_nServerState() const { return m_bIsDifferentServer ? 0 : m_bServerChanging ? 2 : 1; }
    void RecordMapIndex();
    bool CheckSameMap() const; // whether the map that the hero is entering is the one where the hero accepted

private:
    PartyInviteMember() = default;
    void Init_Event();
};
