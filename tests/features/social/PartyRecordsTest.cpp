#include "tests/features/social/PartyTest.h"

#include "game/friends/FriendManager.h"
#include "game/guild/GuildManager.h"
#include "game/party/PartyInviteMemberDataManager.h"
#include "game/world/GameSettingsManager.h"
#include "sample/server/field/TownBots.h"

using testing::ElementsAre;
using testing::IsEmpty;

class PartyRecordsTest : public PartyTest {
protected:
    static PartyManager::Member Someone(int cid) {
        return std::make_shared<PartyMember>(cid, -1, 5, "M" + std::to_string(cid), JobBaseType{1}, GenderType{1});
    }
    static std::vector<std::string> Listed(E_PARTY_INVITE_MEMBER_TYPE type) {
        std::vector<std::string> names;
        for (const auto& each : PartyInviteMemberDataManager::g_PartyInviteMemberDic().at(type))
            names.push_back(each->m_strName);
        return names;
    }
};

TEST_F(PartyRecordsTest, PartyEventsAreReportedInOrder) {
    Join(Grown("Arin"));
    std::vector<std::string> events;
    const auto note = [&](std::string name) { return [&events, name](auto&&...) { events.push_back(name); }; };
    Parties().g_OnPartyCreate.Add(nullptr, note("made"));
    Parties().g_OnClientPartyCreate.Add(nullptr, note("own"));
    Parties().g_OnShowPartyMsg.Add(nullptr, note("said"));
    Parties().g_OnClientJoinPartyMember.Add(nullptr, note("joined"));
    Parties().g_OnClientLeavePartyMember.Add(nullptr, note("left"));
    Parties().g_OnClientPartyDestroy.Add(nullptr, note("ended"));
    Parties().Request_CreateParty();
    Parties().Request_CreateParty();
    Settle();
    EXPECT_THAT(events, ElementsAre("made", "own", "said", "joined"));

    const auto party = Parties().g_ClientParty;
    std::vector<std::pair<int, int>> moves;
    for (const int cid : {901, 902, 903}) {
        const auto member = Someone(cid);
        Parties().JoinParty(member, party);
        member->m_OnPartyPosChange.Add(
            nullptr, [&](int from, const auto& each) { moves.emplace_back(from, each->m_nPartyPos); });
    }
    Parties().LeaveParty(901);
    EXPECT_THAT(moves, ElementsAre(std::pair(3, 2), std::pair(4, 3)));
    party->ChangePartyLeader(902);
    EXPECT_FALSE(Parties().g_bIsClientPartyLeader());

    events.clear();
    Parties().DestroyParty(party);
    EXPECT_THAT(events, ElementsAre("left", "said", "left", "left", "ended"));
    EXPECT_FALSE(Parties().FindPartyMember(902) || Parties().g_ClientPartyMember);
}

TEST_F(PartyRecordsTest, DungeonPartyIsSeparateFromTheFieldParty) {
    Join(Grown("Arin"));
    const auto party = Parties().CreateParty(-1, "Cellar", E_PARTY_TYPE::DUNGEON);
    Parties().JoinParty(std::make_shared<PartyMember>(FieldTest::Own()), party);
    Parties().JoinParty(Someone(901), party);
    EXPECT_FALSE(Parties().g_bClientIsOnParty() || Sees("You have joined"));
    FieldTest::Own().SetLevel(21);
    EXPECT_EQ(party->m_PartyMemberList[0]->m_nLevel, 21);
    Parties().LeaveParty(FieldTest::Own().CID, E_PARTY_TYPE::DUNGEON);
    Wait(0.1);
    EXPECT_FALSE(Parties().FindPartyMember(901) || Sees("You have left"));
}

TEST_F(PartyRecordsTest, PartyNeedsLevelThreeAndAnAllowedMap) {
    Join({.name = "Arin", .level = 2});
    const auto& sent = Watch(Protocol::REQUEST_PARTY_CREATE);
    Parties().Request_CreateParty();
    InvitedBy(Isa());
    Wait(0.5);
    EXPECT_FALSE(Sees("invites you"));
    EXPECT_FALSE(Parties().Request_AcceptParty(nullptr));
    Wait(0.1);
    EXPECT_TRUE(Sees("from level 3 on"));
    FieldTest::Own().SetLevel(3);
    GameSettingsManager::Instance()->IsTimeLimitField = true;
    Parties().Request_CreateParty();
    Settle();
    EXPECT_THAT(sent, IsEmpty());
    GameSettingsManager::Instance()->IsTimeLimitField = false;
    Parties().Request_CreateParty();
    Settle();
    EXPECT_EQ(sent.size(), 1u);
}

TEST_F(PartyRecordsTest, ListsContainOnlyPlayersWhoCanBeInvited) {
    using enum E_PARTY_INVITE_MEMBER_TYPE;
    Join(Grown("Arin"));
    Isa();
    Wait(0.1);
    const auto friendOf = [](int cid, const char* name, uint8_t on) {
        return std::make_shared<FriendData>(FriendData{.m_nCid = cid, .m_strName = name, .m_nOn = on});
    };
    *FriendManager::Instance()->m_OnlineFriendList.MainList = {friendOf(901, "Ada", 1), friendOf(902, "Ben", 0),
                                                               friendOf(903, "Cleo", 1)};
    GuildManager::Instance()->OnlineGuildMemberList = {{.cid = 904, .name = "Dov", .connect = 1},
                                                       {.cid = 905, .name = "Eli"}};
    Parties().JoinParty(std::make_shared<PartyMember>(FieldTest::Own()),
                        Parties().CreateParty(1, "", E_PARTY_TYPE::FIELD_MY));
    Parties().JoinParty(Someone(903), Parties().g_ClientParty);

    const std::pair<E_PARTY_INVITE_MEMBER_TYPE, std::vector<std::string>> lists[] = {
        {NEARBY, {"Isa"}}, {FRIENDS, {"Ada"}}, {GUILD, {"Dov"}}, {ALL, {}}};
    for (const auto& [type, names] : lists) {
        PartyInviteMemberDataManager::UpdateMemberList(type);
        EXPECT_EQ(Listed(type), names);
        EXPECT_EQ(Listed(ALL), names);
    }
    EXPECT_FALSE(PartyInviteMemberDataManager::CheckInviteAble(PartyInviteMember(*friendOf(902, "Ben", 0))));
    EXPECT_FALSE(PartyInviteMemberDataManager::CheckInviteAble(PartyInviteMember(1, 903)));
}

TEST_F(PartyRecordsTest, TownBotsAcceptPartyInvitations) {
    TownBots townBots(server);
    Join(Grown("Arin"));
    Wait(0.1);
    for (const auto& each : CharacterManager::Instance()->GetNearbyUserCharacterDatas()) {
        Parties().Request_InviteParty(std::make_shared<PartyInviteMember>(*each));
        Wait(0.1);
    }
    for (int tenth = 0; tenth < 5; tenth++) {
        townBots.Step();
        Wait(0.1);
    }
    EXPECT_THAT(Names(), testing::UnorderedElementsAre("Arin", "Isa", "Corin"));
}
