#include "engine/Engine.h"
#include "engine/Json.h"
#include "engine/device/Files.h"
#include "features/social/friends/FriendMainWindow.h"
#include "game/friends/FriendManager.h"
#include "game/friends/NearbyMsgManager.h"
#include "game/party/PartySidebar.h"
#include "ground/core/config/ContentsActivationSetting.h"
#include "ground/core/config/CustomConfig.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "sample/services/SampleNearby.h"
#include "tests/features/social/PartyTest.h"
#include "user/requests/Window_Friend_UI_Bluetooth.h"

#include <filesystem>
#include <random>

using testing::HasSubstr;
using testing::IsEmpty;

/// The player's phone is next to Isa's.
class NearbyTest : public PartyTest {
protected:
    enum Type : char { Account = 1, Invite, Answer, Party };
    static NearbyMsgManager& Nearby() { return *NearbyMsgManager::Instance(); }
    void SetUpWorld() {
        Join(Grown("Arin"));
        FromJson(*CustomConfig::ContentsActivationSetting(), Json::Map{{"openBlutooth", true}}, "test");
        Isa();
        NearbyMessagesService::Install(phones);
        phones->isAlone = true; // the phone receives only what a test sends
    }
    std::string Packet(Type type, const Json& json, const std::string& sender = "isa's phone") {
        return std::to_string(passKey++) + "\n" + sender + "\n" + static_cast<char>(type) + json.Dump();
    }
    Json IsasAccount(const std::string& name = "Isa") {
        return Json::Map{{"m_nCid", Isa().cid}, {"m_nJobBaseType", 2}, {"m_nGenderType", 2}, {"m_nLevel", 20},
                         {"m_strName", name}, {"m_nUid", uid}, {"m_strDeviceUUID", "phone-7"}};
    }
    Json IsasParty(int id, int members, const std::string& account = "isa") {
        return Json::Map{{"m_Data", Json::Map{{"m_ePartyLeader_JobBaseType", 2}, {"m_nPartyLeader_Level", 20},
                                              {"m_strPartyLeader_Name", "Isa"}, {"m_strPartyName", "[f99]WWWWWWWWWWW"},
                                              {"m_nPartyMemberCount", members}, {"m_nCid", Isa().cid}, {"m_nUid", 1},
                                              {"m_strName", "Isa"}, {"m_nPartyId", id}, {"m_strAccountKey", account},
                                              {"m_nServerKey", SDKManager::Instance()->g_nServerKey}}}};
    }
    void Hear(Type type, const Json& json) {
        Nearby().ReceiveFindMessages(Packet(type, json));
        Wait(0.1);
    }
    void OpenTab() {
        OrvaneUIManager::OpenUIControl(std::make_shared<Window_Friend_UI_Bluetooth>());
        Wait(0.3);
    }
    void Search() {
        Tap("Look around");
        WaitFor("This looks for players");
        Tap("OK");
        Wait(1.5);
    }
    const std::shared_ptr<SampleNearby> phones = std::make_shared<SampleNearby>();
    int passKey = 0, uid = 0;
};

TEST_F(NearbyTest, PlayersWhoInviteEachOtherBecomeFriends) {
    SetUpWorld();
    server.Do([&](World& world) { uid = Belongings::Of(*WhoPlays(world, Isa().cid)).uid; });
    OpenTab();
    Picture("nearby_main");
    Search();
    ASSERT_EQ(phones->published.size(), 1u) << "only the player's own account is published";
    EXPECT_THAT(phones->published.front(), HasSubstr("Arin"));
    EXPECT_THAT(phones->published.front(), testing::Not(HasSubstr(User().Uuid())))
        << "with this id, anyone could log in";
    Hear(Account, IsasAccount("[f99]Isa"));
    Hear(Account, IsasAccount());
    EXPECT_TRUE(Sees("[f99]Isa"));
    Picture("nearby_search");
    for (const bool isAway : {true, false}) {
        Engine::SetPaused(isAway);
        Wait(0.1);
    }
    EXPECT_TRUE(Sees("[f99]Isa"));
    Tap("Invite");
    Wait(0.1);
    EXPECT_NE(WhyNot("Invited"), "");
    Hear(Invite, Json::Map{{"m_nSenderCid", Isa().cid}, {"m_nTargetCid", FieldTest::Own().CID}});
    WaitFor("You have made a friend nearby.");
    Tap("OK");
    EXPECT_TRUE(Sees("Friends"));
    Isa().Await(Protocol::REQUEST_BLUETOOTH_FRIEND);
    Nearby().ReceiveLostMessages(Packet(Account, IsasAccount()));
    Wait(0.2);
    EXPECT_FALSE(Sees("[f99]Isa"));
    Tap("My friends");
    Wait(0.3);
    EXPECT_TRUE(Nearby().NeedInitApi()) << "opening another tab ends the search";
    EXPECT_EQ(FriendManager::Instance()->m_AllFriendList.MainList->size(), 1u);
}

TEST_F(NearbyTest, PlayersOnTheMapAreFoundWithTheirParty) {
    SetUpWorld();
    phones->isAlone = false;
    Isa().Ask(Protocol::REQUEST_PARTY_CREATE);
    Isa().Ask(Protocol::REQUEST_PARTY_PROMOTE_CHAT);
    const FieldBot corin(server, Grown("Corin"));
    Wait(0.2);
    OpenTab();
    Search();
    Tap(Target("Invite").Beside("Isa"));
    WaitFor("You have made a friend nearby.");
    Tap("OK");
    Picture("nearby_friend");
    Tap(Target("Invite").Beside("Corin"));
    WaitFor("2 friends nearby!");
    Picture("nearby_milestone");
    Tap("OK");
    if (Sees("You have made a friend nearby.")) Tap("OK");
    EXPECT_TRUE(Sees("Friends"));
    Tap("CloseButton");
    Wait(0.3);

    Tap("Party");
    for (const bool agrees : {false, true}) {
        Tap("m_btnPartyNearbyPromote");
        WaitFor("This looks for players");
        agrees ? Tap("OK") : OrvaneUIManager::Instance()->CloseAllUI();
        Wait(1.5);
    }
    Tap("m_btnJoin");
    Wait(0.5);
    EXPECT_EQ(Names().size(), 2u);
    EXPECT_FALSE(OrvaneUIManager::CheckUIControl(UIControlType::GAME_POPUP_PARTY_NEARBY)) << "the search must be over";
}

TEST_F(NearbyTest, AdvertisedPartyIsFoundWhileItsClientRuns) {
    SetUpWorld();
    phones->isAlone = false;
    const std::string folder = testing::TempDir() + "air";
    std::filesystem::remove_all(folder);
    std::filesystem::create_directories(folder);
    phones->air.emplace(folder);
    SampleNearby others;
    others.air.emplace(folder);
    const int party = Isa().Ask(Protocol::REQUEST_PARTY_CREATE)->GetInt("1");
    WriteFile(folder + "/crashed", Packet(Party, IsasParty(party, 1)));
    std::string account;
    server.Do([&](World& world) { account = WhoPlays(world, Isa().cid)->account->id; });

    Tap("Party");
    Tap("m_btnPartyNearbyPromote");
    WaitFor("This looks for players");
    Tap("OK");
    Wait(1.5);
    const auto& around = Nearby().g_PromotePartyList;
    EXPECT_THAT(around, IsEmpty()) << "the client that advertised this party isn't running any more";
    others.Publish(Packet(Party, IsasParty(party, 4, account)));
    Wait(1.5);
    EXPECT_NE(WhyNot("m_btnJoin"), "");
    others.Stop();
    Wait(1.5);
    EXPECT_THAT(around, IsEmpty());
    for (const int members : {4, 1}) others.Publish(Packet(Party, IsasParty(party, members, account)));
    Wait(1.5);
    Tap("m_btnJoin");
    Wait(0.5);
    EXPECT_EQ(Names().size(), 2u);

    BattleFieldUI::Instance()->m_PartySidebar->OnClickNearby();
    WaitFor("This looks for players");
    Tap("OK");
    Wait(1.5);
    EXPECT_THAT(phones->published.back(), HasSubstr("\"m_nPartyMemberCount\": 2"));
    Isa().Ask(Protocol::REQUEST_PARTY_AWAY);
    Wait(0.2);
    EXPECT_THAT(phones->published.back(), HasSubstr("\"m_nPartyMemberCount\": 1")) << "its leader has left";
}

TEST_F(NearbyTest, OldInvitationIsIgnored) {
    SetUpWorld();
    Hear(Account, IsasAccount());
    const std::string invitation =
        Packet(Invite, Json::Map{{"m_nSenderCid", Isa().cid}, {"m_nTargetCid", FieldTest::Own().CID}});
    const auto player = Nearby().FindUserByCid(Isa().cid);
    Nearby().ReceiveFindMessages(invitation);
    EXPECT_EQ(player->m_eFriendState(), E_NEARBY_FRIEND_INVITE_STATE::INVITED);
    player->SetFriendState({});
    Nearby().ReceiveFindMessages(invitation);
    EXPECT_EQ(player->m_eFriendState(), E_NEARBY_FRIEND_INVITE_STATE::NONE);
}

TEST_F(NearbyTest, EndOfTheServiceReturnsToTheStart) {
    SetUpWorld();
    OpenTab();
    for (const auto& [mood, text] :
         {std::pair(StandIn::Mood::Cancels, "The app isn't allowed"), {StandIn::Mood::Fails, "couldn't be started"}}) {
        phones->mood = mood;
        Search();
        WaitFor(text);
        Tap("OK");
        EXPECT_TRUE(Sees("Look around"));
    }
    phones->mood = StandIn::Mood::Works;
    for (int i = 0; i < 2; i++) {
        Search();
        Hear(Account, IsasAccount());
        EXPECT_EQ(Read("searchStyle/m_ScrollArea"), "LV.20 Isa 1 Invite");
        Nearby().ReceiveOnExpired("");
        Wait(0.2);
        EXPECT_TRUE(Sees("Look around"));
    }
    phones->mood = StandIn::Mood::Hangs;
    Search();
    Wait(31);
    WaitFor("couldn't be started");
    Tap("OK");
    EXPECT_EQ(WhyNot("Look around"), "");
}

TEST_F(NearbyTest, NearbyPartyCanBeJoinedFromTheList) {
    SetUpWorld();
    const int party = Isa().Ask(Protocol::REQUEST_PARTY_CREATE)->GetInt("1");
    Isa().Ask(Protocol::REQUEST_PARTY_PROMOTE_CHAT);
    Nearby().ReceiveApiConnectionResult("1");
    OrvaneUIManager::OpenUIControl(UIControlType::GAME_POPUP_PARTY_NEARBY);
    Wait(0.2);
    Hear(Party, IsasParty(party, 4));
    EXPECT_TRUE(Sees("4/4"));
    EXPECT_NE(WhyNot("m_btnJoin"), "");
    Hear(Party, IsasParty(party, 1));
    Picture("nearby_parties");
    EXPECT_TRUE(Sees("[f99]WWWWWWWWWWW"));
    Tap("m_btnJoin");
    Wait(0.5);
    EXPECT_EQ(Names().size(), 2u);
    Nearby().StopNearby();
    Wait(0.2);
    EXPECT_FALSE(OrvaneUIManager::CheckUIControl(UIControlType::GAME_POPUP_PARTY_NEARBY));
}

TEST_F(NearbyTest, DamagedPacketsBreakNothing) {
    SetUpWorld();
    OpenTab();
    Search();
    const std::string packets[] = {
        Packet(Account, IsasAccount()), Packet(Invite, Json::Map{{"m_nSenderCid", 1}, {"m_nTargetCid", 2}}),
        Packet(Party, Json::Map{{"m_Data", Json::Map{{"m_nPartyId", 3}, {"m_strPartyName", "Larks"}}}})};
    std::mt19937 random(7);
    for (int i = 0; i < 1000; i++) {
        std::string packet = packets[random() % std::size(packets)];
        for (int n = 0; n < 3; n++) packet[random() % packet.size()] = static_cast<char>(random());
        if (i % 3 == 0) packet.resize(random() % packet.size());
        i % 5 ? Nearby().ReceiveFindMessages(packet) : Nearby().ReceiveLostMessages(packet);
        if (i % 100 == 0) Frame(0.1);
    }
}
