#include "tests/game/chat/ChatTest.h"

#include "game/hud/NotificationUI.h"
#include "game/hud/notices/NotificationBase.h"
#include "game/party/PartyManager.h"
#include "ground/data/tables/dungeons/DungeonDataManager.h"
#include "user/records/DCharSimpleInfo.h"

using testing::Contains;
using testing::ElementsAre;

// Links in chat lines, and the notices above the lines.

TEST_F(ChatTest, ReconnectDoesntRepeatTheNotice) {
    server.Do([](World& world) { world.Of<PinnedNotice>().text = "Welcome!"; });
    Join({.name = "Arin", .level = 5});
    LoseConnection();
    EXPECT_TRUE(Sees("Connecting again..."));
    Picture("reconnecting");
    UntilPlaying(101);
    EXPECT_EQ(std::ranges::count(Chat().lists.GetChatDataList(E_CHAT_TYPE::SYSTEM), Chat().fixedNotiData), 1);
}

TEST_F(ChatTest, AnotherHeroStartsWithAnEmptyChat) {
    server.Do([](World& world) { world.Of<PinnedNotice>().text = "Welcome!"; });
    const auto other = MakeCharacter({.name = "Bea", .level = 5});
    Join({.name = "Arin", .level = 5});
    Chat().AddChatDic(ChatData::System("Only for Arin"));
    Chat().whisperTargetInfo.SetTarget(WhisperTargetData(1, 2, "Corin"));
    Wait(0.2);
    EXPECT_TRUE(Sees("Only for Arin"));
    PlayInstead(other);
    Wait(1);
    EXPECT_FALSE(Sees("Only for Arin"));
    EXPECT_TRUE(Sees("Welcome!"));
    EXPECT_FALSE(Chat().whisperTargetInfo.IsValid());
    Chat().AddChatDic(ChatData::System("For Bea"));
    Wait(0.2);
    EXPECT_TRUE(Sees("For Bea"));
}

TEST_F(ChatTest, FoundItemsAndNewsAppearAboveTheLines) {
    server.Do([](World& world) { world.Of<PinnedNotice>().text = "Read more at https://news.example/pinned"; });
    Join({.name = "Arin", .level = 5});
    EXPECT_EQ(Chat().fixedNotiVersion, 1);
    OpenChat();
    EXPECT_TRUE(Sees("Read more at https://news.example/pinned"));
    const auto find = [&](int kind, int id) {
        Push(Protocol::REQUEST_CHAT_ITEM_MSG,
             Keys({{"1", 77}, {"2", std::string("[b]Isa")}, {"3", static_cast<uint8_t>(kind)}, {"4", id}, {"5", 7}}));
        Wait(0.1);
    };
    for (const int item : {1001, 1002, 1003}) find(1, item);
    find(3, 9001);
    Picture("chat_finds");
    const auto strips = OrvaneUIManager::GetTopUIControlByUIView()->Object().Find("Panel/strips");
    for (const auto& text : strips->GetAllInChildren<CustomTextMesh>()) EXPECT_LE(text->GetLineCount(), 1);
    const auto lines = Read("m_trDropList");
    EXPECT_THAT(lines, testing::ContainsRegex("Isa has found .*Isa has found .*Isa has found "));

    Tap("m_btnExtend_Drop");
    Wait(0.3);
    Picture("chat_all_finds");
    Tap(Link());
    Wait(0.2);
    EXPECT_TRUE(Sees("This opens at level 6."));
    Tap("OK");
    Wait(0.2);
    Tap("m_btnReduce");
    Wait(0.2);
    Push(Protocol::REQUEST_SYSTEM_MSG,
         Keys({{"1", uint8_t{0}}, {"2", std::string("See https://news.example/today now")}}));
    Wait(0.2);
    Tap("m_btnExtend_System");
    Wait(0.2);
    Picture("chat_news");
    Tap(Link());
    EXPECT_THAT(heard, Contains("opened https://news.example/today"));
}

TEST_F(ChatTest, OldItemNewsIsntShownWhenTheHudReturns) {
    Join({.name = "Arin", .level = 5});
    const auto find = [&](const char* finder) {
        Push(Protocol::REQUEST_CHAT_ITEM_MSG,
             Keys({{"1", 77}, {"2", std::string(finder)}, {"3", uint8_t{1}}, {"4", 1001}, {"5", 7}}));
    };
    Tap("Bag");
    find("Isa");
    Wait(61);
    find("Corin");
    Wait(1);
    Back();
    Wait(0.5);
    EXPECT_THAT(Read(NotificationUI::OfField()->serverNotification), testing::HasSubstr("Corin"));
}

TEST_F(ChatTest, PromotedPartyCanBeJoinedFromItsLine) {
    Join(Grown("Arin"));
    Isa().Ask(Protocol::REQUEST_PARTY_CREATE);
    Isa().Ask(Protocol::REQUEST_PARTY_CHANGE_NAME, Keys({{"1", std::string("Join! {count}")}}));
    OpenChat();
    Isa().Send(Protocol::REQUEST_PARTY_PROMOTE_CHAT);
    Isa().Settle();
    Settle();
    Wait(0.2);
    Picture("chat_promotion", {"text"});
    EXPECT_TRUE(Sees("Join! {count} (1/4) is looking for company. Join!"));
    for (const auto& text : Scene::FindAll<CustomTextMesh>()) text->ForceRebuild(); // as when the font texture grows
    Tap(Link());
    Wait(0.5);
    ASSERT_TRUE(PartyManager::Instance()->g_ClientParty);
    EXPECT_EQ(PartyManager::Instance()->g_ClientParty->m_PartyMemberList.size(), 2u);
}

TEST_F(ChatTest, PromotedDungeonRequiresALevelAndATicket) {
    Join({.name = "Arin", .level = 1});
    OpenChat();
    const DungeonData* dungeon = nullptr;
    for (int id = 0; id < 20'000 && !dungeon; id++) {
        dungeon = DungeonDataManager::Instance()->GetDungeonInfoDataByID(id);
        if (dungeon && dungeon->level_limit < 2) dungeon = nullptr;
    }
    ASSERT_TRUE(dungeon);
    Chat().AddChatDic(ChatData::DungeonPromotion({dungeon, 5, "Isa", 2, 7, 77, {}}));
    Wait(0.2);
    Tap(Link());
    Wait(0.2);
    EXPECT_TRUE(Sees("Your level is too low."));
}
