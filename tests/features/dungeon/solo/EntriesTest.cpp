#include "features/dungeon/DungeonCommands.h"
#include "game/dungeon/DungeonEntries.h"
#include "ground/data/tables/constants/BasisType.h"
#include "sample/server/Edition.h"
#include "sample/server/dungeon/PartyTickets.h"
#include "sample/server/dungeon/ResourceDungeons.h"
#include "tests/features/dungeon/solo/SoloTest.h"
#include "user/account/AccountDataManager.h"
#include "user/badges/InducingObject.h"
#include "user/items/ItemConsumer.h"
#include "user/items/UserItemData.h"
#include "user/records/DCharSimpleInfo.h"

using testing::ElementsAre;
using enum eLocalGameType;

class EntriesTest : public SoloTest {
protected:
    using SoloTest::SoloTest;
    static Record Info(std::vector<GSObject::Entry> entries) { return Keys(std::move(entries)); }
    static Record TowerInfo(int cleared, int points, int secondsToNext) {
        const auto clears = std::make_shared<GSArray>();
        for (int16_t floor = 1; floor <= cleared; floor++) clears->AddGSObject(Keys({{"3", floor}, {"4", 1234}}));
        return Keys({{"1", Keys({{"3", 10}, {"5", int64_t{4'000'000'000'000}}})},
                     {"2", clears},
                     {"5", points},
                     {"6", secondsToNext}});
    }
};

TEST_F(EntriesTest, EntriesAreReadFromTheServersReply) {
    Join({.level = 5});
    Wait(8); // until the requests after joining are finished
    PlayerLocalGames& games = *OwnLocalGames;
    for (auto* each : {&games.exp, &games.elly}) each->Update(Info({{"1", int16_t{1234}}}));
    EXPECT_THAT((std::vector{games.elly.buyCnt, games.exp.buyCnt, games.elly.curPoint, games.exp.curPoint}),
                ElementsAre(1, 2, 3, 4));
    EXPECT_FALSE(games.exp.canBuyCnt()); // entries can't be bought while some are left

    games.day.Update(Info({{"1", 9}, {"2", uint8_t{3}}, {"4", 0b010'001'000}}));
    EXPECT_EQ(games.day.curPoint, games.day.maxPoint);
    EXPECT_THAT((std::vector{games.day.Unlocked(1), games.day.Unlocked(2), games.day.Unlocked(3)}),
                ElementsAre(0, 1, 2));
    EXPECT_TRUE(games.day.CheckPoint(2, false));
    EXPECT_FALSE(games.day.CheckPoint(3, false));
    EXPECT_ANY_THROW(games.day.Update(Info({{"1", std::string("nine")}})));
    EXPECT_EQ(games.day.Unlocked(3), 2);
}

TEST_F(EntriesTest, TowerEntriesRefillOverTime) {
    Join({.level = 5});
    Wait(8);
    auto& tower = OwnLocalGames->tower;
    tower.Update(TowerInfo(3, 0, 60));
    EXPECT_TRUE(tower.CheckPoint(3, false)); // the next floor costs nothing
    EXPECT_FALSE(tower.CheckPoint(2, false));
    EXPECT_FALSE(tower.CheckPoint(4, false));
    EXPECT_EQ(tower.BestTime(3), 1234);
    EXPECT_FALSE(tower.GetTicketIfReloaded());
    Clock::Advance(60 + tower.TicketReloadTime * 2.5);
    EXPECT_TRUE(tower.GetTicketIfReloaded());
    EXPECT_EQ(tower.curPoint, 3);
    EXPECT_FALSE(tower.GetTicketIfReloaded());
}

TEST_F(EntriesTest, NewDayReloadsEntriesWithOneRequest) {
    Join({.level = 5});
    Wait(8);
    auto& day = OwnLocalGames->day;
    EXPECT_FALSE(day.needUpdate());
    day.updatedTime = {};
    EXPECT_TRUE(day.needUpdate()); // a missing date counts as outdated, even on the 1st of a month
    const auto& asked = Watch(Protocol::REQUEST_DAY_DUNGEON_INFO);
    int answers = 0;
    for (int i = 0; i < 2; i++) LocalGameCommands::RequestLocalGame_Info(DAY_DUNGEON, [&] { answers++; });
    Wait(0.5);
    EXPECT_EQ(answers, 2);
    EXPECT_EQ(asked.size(), 1u);
}

TEST_F(EntriesTest, ReconnectReloadsEntries) {
    Join(Veteran());
    const int cid = Own().CID, map = Own().MapIndex;
    const auto left = [this] {
        int entries = -1;
        LocalGameCommands::RequestLocalGame_Resource([&] { entries = OwnLocalGames->exp.curPoint; });
        Wait(0.5);
        return entries;
    };
    const auto leave = [this](int entries) {
        OnServer([=](::User& user) { ResourceDungeons::Of(user).exp.left = entries; });
    };
    leave(0);
    LocalGameCommands::RequestLocalGame_Resource({}, true);
    Wait(0.5);
    leave(2);
    EXPECT_EQ(left(), 0);
    LoseConnection();
    UntilPlaying(map);
    EXPECT_EQ(left(), 2);

    leave(3);
    Net().Execute_RestartApp(eNetworkConnectType::DEFAULT);
    EXPECT_TRUE(UntilScene(GameScene::Login));
    SignIn();
    Hub().SendJoinGameMap(Listed(cid));
    UntilPlaying(map);
    EXPECT_EQ(left(), 3);
}

TEST_F(EntriesTest, EachCharacterHasItsOwnEntries) {
    const auto bea = MakeCharacter({.name = "Bea", .level = 30});
    Join(Veteran());
    Wait(8);
    for (int* left : {&OwnLocalGames->exp.curPoint, &OwnLocalGames->day.curPoint}) *left = 0;
    PlayInstead(bea);
    Wait(8);
    EXPECT_EQ(OwnLocalGames->exp.curPoint, OwnLocalGames->exp.maxPoint);
    EXPECT_EQ(OwnLocalGames->day.curPoint, OwnLocalGames->day.maxPoint);
}

TEST_F(EntriesTest, MenuBadgeShowsRemainingEntries) {
    Join({.level = 5});
    Wait(8);
    const auto isLit = [] { return InducingObject::IsNowInducing(E_SHORTCUT_ORDER_TYPE::DUNGEON); };
    PlayerLocalGames& games = *OwnLocalGames;
    EXPECT_TRUE(isLit());
    for (PlayerLocalGameData* each :
         std::initializer_list<PlayerLocalGameData*>{&games.tower, &games.day, &games.exp, &games.elly})
        each->curPoint = 0;
    Own().SetMultiDungeonTicket(0);
    Own().SetEventMultiDungeonTicket(0);
    EXPECT_FALSE(isLit());
    games.exp.curPoint = 1;
    DungeonEntries::UpdateDungeonInducing();
    EXPECT_TRUE(isLit());
}

TEST_F(EntriesTest, RefilledTowerEntryShowsTheBadge) {
    Join({.level = 5});
    Wait(8);
    const auto isLit = [] { return InducingObject::IsNowInducing(E_SHORTCUT_ORDER_TYPE::DUNGEON); };
    PlayerLocalGames& games = *OwnLocalGames;
    games.tower.Update(TowerInfo(3, 0, 60));
    for (int* left : {&games.day.curPoint, &games.exp.curPoint, &games.elly.curPoint}) *left = 0;
    Own().SetMultiDungeonTicket(0);
    Own().SetEventMultiDungeonTicket(0);
    DungeonEntries::UpdateDungeonInducing();
    EXPECT_FALSE(isLit());
    Wait(61);
    EXPECT_TRUE(isLit());
}

TEST_F(EntriesTest, TicketsAndDiamondsRestoreEntries) {
    Join(Veteran());
    Wait(8);
    OnServer([](::User& user) { PartyTickets::Of(user).party = 0; });
    Own().SetMultiDungeonTicket(0);
    const int dia = AccountDataManager::Instance()->Dia();
    DungeonCommands::ResetDungeonTicket();
    DungeonCommands::ResetDungeonTicket(); // a double tap
    Wait(0.5);
    EXPECT_EQ(Own().MultiDungeonTicket(), BasisType::MULTI_DUNGEON_TICKET->GetInt());
    EXPECT_EQ(AccountDataManager::Instance()->Dia(), dia - 30);

    OnServer([](::User& user) { PartyTickets::Of(user).party = 0; });
    DungeonCommands::ResetDungeonTicket();
    Wait(0.5);
    EXPECT_EQ(AccountDataManager::Instance()->Dia(), dia - 90); // the second purchase costs more

    Own().SetEventMultiDungeonTicket(0);
    Own().CharItemInfo.GetUserItem(3244)->ItemConsumer->Use();
    WaitFor("You can enter again!");
    EXPECT_EQ(Own().EventMultiDungeonTicket(), BasisType::EVENT_MULTI_DUNGEON_TICKET->GetInt());
}

class KoreanEntriesTest : public EntriesTest {
protected:
    KoreanEntriesTest() : EntriesTest({.edition = ProjectType::Tessary_KR}) {
        server.Do([](World& world) { world.Of<Edition>().hasFlatPrices = true; });
    }
};

TEST_F(KoreanEntriesTest, EveryResetHasTheSamePrice) {
    Join(Veteran());
    Wait(8);
    const int dia = AccountDataManager::Instance()->Dia();
    for (int resets = 1; resets <= 2; resets++) {
        OnServer([](::User& user) { PartyTickets::Of(user).party = 0; });
        Own().SetMultiDungeonTicket(0);
        DungeonCommands::ResetDungeonTicket();
        Wait(0.5);
        EXPECT_EQ(Own().MultiDungeonTicket(), BasisType::MULTI_DUNGEON_TICKET->GetInt());
        EXPECT_EQ(AccountDataManager::Instance()->Dia(), dia - 30 * resets);
    }
}
