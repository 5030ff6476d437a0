#include "features/events/banners/EventBannerUI.h"
#include "game/character/player/health/PlayerHealth.h"
#include "game/hud/BattleFieldUI.h"
#include "game/world/GameSettingsManager.h"
#include "ground/core/time/ServerTime.h"
#include "ground/data/tables/maps/MAPEVENT.h"
#include "ground/data/tables/monsters/RandomDataManager.h"
#include "sample/server/field/Channels.h"
#include "tests/support/FieldTest.h"
#include "user/account/AccountDataManager.h"
#include "user/badges/InducingObject.h"
#include "user/items/UserItemData.h"
#include "user/pets/AccountPetInfo.h"
#include "user/records/DCharSimpleInfo.h"
#include "user/saved/SaveDataManager.h"

using testing::ElementsAre, testing::EndsWith, testing::HasSubstr, testing::IsEmpty, testing::SizeIs;

class JoinTest : public FieldTest {
protected:
    /// Joins with a reply that was changed by the test.
    void JoinWith(std::function<void(GSObject& reply, GSObject& character)> change) {
        ChangeAnswer(Protocol::JOIN_GAME_MAP,
                     [change](auto&, auto&, GSObject& reply) { change(reply, *reply.GetGSObject("1")); });
        Join();
    }
    void Refuse(const Protocol* command, const ResultCode* code) {
        server.Do([=](World& world) { world.answers[command] = [=](auto&, auto&, auto&) { throw Refused{code}; }; });
    }
    /// Expects an error message that can only be confirmed, and then the title.
    void ExpectTheTitle(const std::string& reason = "") {
        ASSERT_TRUE(Until([] { return !PopupMessages().empty(); }));
        EXPECT_THAT(Popups(), ElementsAre(HasSubstr(reason)));
        Tap("OK");
        EXPECT_TRUE(UntilState(NetworkStateType::None));
        EXPECT_EQ(GameSceneManager::Instance()->CurScene(), GameScene::Login);
        EXPECT_FALSE(Masked());
    }
    static int MapNow() { return GameSettingsManager::Instance()->CurCurMapData()->MapIndex; }
    static constexpr int ToTheMeadow = 1, ToTown = 5;
};

TEST_F(JoinTest, CharacterAppearsOnItsMapWithAllItsData) {
    const auto& requests = Watch(Protocol::JOIN_GAME_MAP);
    Join({.name = "Bree", .job = 2, .gender = 2, .level = 7, .map = 102, .x = 400, .gold = 250, .items = {{3001, 5}},
          .more = [](::User& user, OwnedCharacter& bree) {
              OwnedPet& pet = Belongings::Of(user).GivePet(user.world, 9001);
              pet.cid = bree.cid;
              pet.position = 1;
          }});
    EXPECT_EQ(Own().Name(), "Bree");
    EXPECT_EQ(Own().Level(), 7);
    EXPECT_EQ(Own().Gold(), 250);
    EXPECT_GE(Own().CharItemInfo.GetUserItemCount(3001), 5);
    EXPECT_NE(Own().primaryWeaponItem, nullptr);
    EXPECT_THAT(AccountDataManager::Instance()->AccountPet().CurrentUserPetEquipDataList(), SizeIs(1));
    EXPECT_NEAR(PixelOf(Me()).x, 400, 1);
    EXPECT_NEAR(PixelOf(Me()).y, 800, 17);
    EXPECT_EQ(Net().NetState(), NetworkStateType::InGame);
    EXPECT_FALSE(Masked());

    ASSERT_THAT(requests, SizeIs(1));
    EXPECT_EQ(requests[0]->GetInt("1"), Own().CID);
    EXPECT_EQ(requests[0]->GetByte("5"), 0);
    EXPECT_FALSE(requests[0]->ContainsKey("3"));

    Wait(2);
    OnServer([](::User& user) {
        const Room& room = Room::Of(user);
        EXPECT_EQ(Hub().channelInfo.roomID, room.id);
        EXPECT_EQ(RandomDataManager::Instance()->Seed, room.seed);
        EXPECT_NEAR(Hub().channelInfo.realTimeSinceStartup(), room.UpTime() / 1000.0, 0.2);
    });
}

TEST_F(JoinTest, AutomaticRequestsDontBlockInput) {
    Unanswered({Protocol::REQUEST_MONSTER_TOWER_INFO, Protocol::EG_DUNGEON_INFO, Protocol::REQUEST_EVENT_BANNER_LIST,
                Protocol::REQUEST_FIRST_VISIT_MAP_REWARD, Protocol::REQUEST_REGISTER_PET_BOOK});
    Join({.firstVisits = true});
    Wait(7);
    SaveDataManager::Instance()->AddPetBookDic(9002, 1);
    EXPECT_TRUE(Protocol::REQUEST_FIRST_VISIT_MAP_REWARD->IsRequesting());
    EXPECT_TRUE(Protocol::EG_DUNGEON_INFO->IsRequesting());
    EXPECT_FALSE(Masked());
}

TEST_F(JoinTest, EachFeatureReadsItsPartOfTheReply) {
    AllowError("CAPE, Code: 7"); // there is no such cape
    JoinWith([](GSObject& reply, GSObject& character) {
        // The number of resets, then the costume's helmet, cape, upper, lower and weapon, the beauty level, a time and
        // two unused bytes.
        std::vector<uint8_t> packed(35);
        packed[0] = 2;
        packed[8] = 7;
        packed[24] = 40;
        character.PutByteArray("by", std::make_shared<ByteArray>(packed));
        character.PutInt("h_1", 30);
        character.PutLong("h_2", 1999);
        character.PutByte("60", 3);
        character.PutByte("61", 1);
        character.PutByte("62", 4);
        character.PutShort("64", 5);
        character.PutInt("66", 12);
        character.PutInt("37", 8001);
        character.PutByte("38", 1);
        character.PutInt("41", 987654);
        reply.PutByte("c_r", 2);
        reply.PutInt("v", 8);
    });
    const auto account = AccountDataManager::Instance();
    EXPECT_EQ(account->multiDungeonInitCount, 2);
    EXPECT_EQ(Own().ACostume_Cape(), 7);
    EXPECT_EQ(Own().ACostume_Helmet() + Own().ACostume_Upper_Armor(), 0);
    EXPECT_EQ(account->GetBeautyScore(), 40);
    EXPECT_EQ(Own().HealthEXP, 30);
    EXPECT_EQ(account->hot_pay_cnt, 3);
    EXPECT_TRUE(account->IsFreeHotTime());
    EXPECT_EQ(Own().MultiDungeonTicket(), 4);
    EXPECT_EQ(Own().levelRwdPackageRwdStep, 5);
    EXPECT_EQ(Own().CharQuestInfo.rwdPackageRwdStep, -1);
    EXPECT_EQ(Own().CurrentUserMarryInfo.MarryID, 12);
    EXPECT_EQ(Own().CostumeRank, 2);
    EXPECT_FALSE(Hub().IsBannerRefreshRequired()) << "the new banners were already requested";
    const auto quest = Own().CharQuestInfo.GetDCharQuest(eQuestPositionType::SUB_1, false);
    ASSERT_TRUE(quest);
    EXPECT_EQ(quest->leftSec, -1);
    EXPECT_FALSE(Own().CharQuestInfo.GetDCharQuest(eQuestPositionType::SUB_2, false));
}

TEST_F(JoinTest, UnreadablePartOfAJoinDoesntAffectTheRest) {
    ExpectError("joined character");
    JoinWith([](GSObject&, GSObject& character) {
        character.PutByteArray("by", std::make_shared<ByteArray>(std::vector<uint8_t>(3)));
        character.PutByte("62", 4);
    });
    EXPECT_EQ(Own().MultiDungeonTicket(), 4);
    EXPECT_TRUE(Hub().doDataMonitoring);
}

TEST_F(JoinTest, RefusedJoinChangesNothingAndCanBeRetried) {
    const DCharSimpleInfo chosen = MakeCharacter();
    DCharSimpleInfo foreign = chosen;
    foreign.cid = FieldBot(server, {.name = "Isa"}).cid;
    Hub().SendJoinGameMap(foreign);
    Hub().SendJoinGameMap(chosen); // ignored, as a join is already running
    Wait(0.2);
    EXPECT_THAT(Popups(), SizeIs(1));
    EXPECT_FALSE(Hub().doDataMonitoring || Hub().firstUI_flag);
    EXPECT_NE(GameSceneManager::Instance()->CurScene(), GameScene::Field);
    Tap("OK");
    EXPECT_FALSE(Masked());

    Hub().SendJoinGameMap(chosen);
    UntilPlaying(101);
}

TEST_F(JoinTest, NewArrivalAppearsNextToAnotherPlayer) {
    FieldBot isa(server, {.name = "Isa"});
    Join();
    EXPECT_NEAR(std::abs(PixelOf(Me()).x - static_cast<float>(isa.X())), 40, 1);
}

TEST_F(JoinTest, PortalsLeadThereAndBack) {
    Join();
    int exits = 0;
    Hub().OnPlayerExit.Add(nullptr, [&] { exits++; });
    const int town = Hub().channelInfo.roomID;
    TakePortal(ToTheMeadow);
    EXPECT_EQ(MapNow(), 102);
    EXPECT_NE(Hub().channelInfo.roomID, town);
    EXPECT_NEAR(PixelOf(Me()).x, 400, 1);
    TakePortal(ToTown);
    EXPECT_EQ(Hub().channelInfo.roomID, town);
    EXPECT_NEAR(PixelOf(Me()).x, 1680, 1);
    EXPECT_EQ(exits, 2);
}

TEST_F(JoinTest, PortalWithinAMapOnlyMovesTheCharacter) {
    Join();
    server.Do([cid = Own().CID](World& world) {
        world.answers[Protocol::REQUEST_MOVE_FIELD_PORTAL] = [=](auto&, const Request& request, GSObject& reply) {
            reply = *Keys({{"1", request.GetInt("1") == 77 ? 1400.9f : 0.f}, {"2", 784.f}, {"3", 101}, {"4", cid}});
        };
    });
    MAPEVENT portal{};
    portal.No = 77;
    Hub().Request_Move_FieldPortal(portal);
    Wait(0.5);
    EXPECT_NEAR(PixelOf(Me()).x, 1400, 0.5);
    EXPECT_NEAR(PixelOf(Me()).y, 800, 1);
    EXPECT_FALSE(Masked());
}

TEST_F(JoinTest, RefusedMapChangeLeavesThePlayerInTheRoom) {
    Join();
    const int room = Hub().channelInfo.roomID;
    const auto roomOpenedAt = [] { return Clock::RealTime() - Hub().channelInfo.realTimeSinceStartup(); };
    const double openedAt = roomOpenedAt();
    TakePortal(ToTown); // this portal is on another map
    Tap("OK");
    EXPECT_NEAR(roomOpenedAt(), openedAt, 1e-6);
    EXPECT_EQ(Hub().channelInfo.roomID, room);
    EXPECT_FALSE(Masked());
    const FieldBot isa(server, {.name = "Isa"});
    Wait(0.2);
    EXPECT_TRUE(Seen(isa.cid));

    OnServer([](::User& user) { PlayedBy(user).hp = 0; });
    TakePortal(ToTheMeadow);
    EXPECT_EQ(MapNow(), 101);
    EXPECT_TRUE(Me().characterState->isDying);
}

TEST_F(JoinTest, RejoinTakesPositionHealthAndItemsFromTheServer) {
    Join();
    const FieldBot isa(server, {.name = "Isa", .map = 102});
    const auto& requests = Watch(Protocol::JOIN_GAME_MAP);
    const int health = Me().playerHealth->MaxHP();
    OnServer([](::User& user) {
        OwnedCharacter& own = PlayedBy(user);
        own.level = 9;
        own.gold = 1234;
        own.hp = 17;
        own.map = 102;
        own.x = 420;
        own.Give(user.world, 4001, 3);
    });
    LoseConnection();
    UntilPlaying(102);
    EXPECT_EQ(Own().HP, 17);
    EXPECT_TRUE(Sees("1,234") && Sees("LV.9"));
    EXPECT_GT(Me().playerHealth->MaxHP(), health) << "the maximum of the new level";
    EXPECT_EQ(Own().CharItemInfo.GetUserItemCount(4001), 3);
    EXPECT_NEAR(PixelOf(Me()).x, 420, 1);
    EXPECT_TRUE(Seen(isa.cid));
    EXPECT_FALSE(Masked());
    ASSERT_THAT(requests, SizeIs(1));
    EXPECT_FALSE(requests[0]->ContainsKey("5"));
}

TEST_F(JoinTest, DueWorkContinuesAfterEveryKindOfReconnect) {
    using enum E_SHORTCUT_ORDER_TYPE;
    Join();
    for (const auto way : {eNetworkConnectType::RECONNECT, eNetworkConnectType::SERVER_CHANGE_MOVE,
                           eNetworkConnectType::SERVER_CHANGE}) {
        const bool withParty = way == eNetworkConnectType::SERVER_CHANGE;
        if (way == eNetworkConnectType::RECONNECT) LoseConnection();
        else {
            std::shared_ptr<GSObject> next;
            OnServer([&](::User& user) { next = OrderToChannel(user, 1); });
            Net().Execute_ChangeServer(next, withParty);
        }
        if (withParty) { // done by the party's code in the game
            Hub().channelInfo.OnRequest();
            Net().OnCompleteChangeServer.Add(nullptr,
                                             [] { GameSceneManager::Instance()->LoadScene(GameScene::Field); });
        }
        UntilPlaying(101);
        InducingObject::StopInducing(GACHA);
        Wait(4);
        EXPECT_TRUE(InducingObject::IsNowInducing(GACHA)) << "the badge for a free draw";
    }
}

TEST_F(JoinTest, ManyReconnectsLeaveNoExtraListeners) {
    Join({.level = 10});
    Wait(8);
    const auto& greeted = Watch(Protocol::REQUEST_BINGO_INFO);
    const auto heard = [] {
        const auto world = GameSettingsManager::Instance();
        const auto characters = CharacterManager::Instance();
        CharacterQuestInfo& quests = Own().CharQuestInfo;
        return std::vector{DayResetAction().Count(),
                           Hub().OnCurrCharDataLoaded.Count(),
                           world->OnStartMapChange.Count(),
                           world->OnCompletedMapChange.Count(),
                           world->OnProcessAfterMapChangeComplete.Count(),
                           world->OnStartGame.Count(),
                           characters->OnCreatePlayerCharacter.Count(),
                           characters->OnLevelUp.Count(),
                           Own().OnLevelUp.Count(),
                           Own().OnGainJobLevel.Count(),
                           Own().CharItemInfo.OnAddItem.Count(),
                           quests.OnQuestChanged.Count(),
                           quests.OnAcceptQuest.Count(),
                           quests.OnCompleteQuest.Count()};
    };
    std::vector<size_t> first;
    for (int time = 0; time < 3; time++) {
        LoseConnection();
        UntilPlaying(101);
        Wait(8);
        if (first.empty()) first = heard();
        EXPECT_EQ(heard(), first);
        EXPECT_THAT(Popups(), IsEmpty());
        EXPECT_THAT(greeted, SizeIs(time + 1));
    }
    EXPECT_FALSE(Hub().firstUI_flag);
}

TEST_F(JoinTest, RefusedRejoinReturnsToTheTitleWithItsMessage) {
    Join();
    Refuse(Protocol::JOIN_GAME_MAP, ResultCode::NOT_EXISTS);
    LoseConnection();
    ExpectTheTitle(Text(ResultCode::NOT_EXISTS->msgID()));
}

TEST_F(JoinTest, AccountRefusedDuringAReconnectReturnsToTheTitle) {
    Join();
    Refuse(Protocol::USER_INFO, ResultCode::NOT_EXISTS);
    LoseConnection();
    ExpectTheTitle(Text(ResultCode::NOT_EXISTS->msgID()));
}

TEST_F(JoinTest, AccountRefusedBeforeTheLobbyReturnsToTheTitle) {
    SignIn();
    Refuse(Protocol::USER_INFO, ResultCode::NOT_EXISTS);
    Net().SetNetState(NetworkStateType::DB_Check); // done by the data check in the game
    Net().SetNetState(NetworkStateType::Lobby);
    ExpectTheTitle(Text(ResultCode::NOT_EXISTS->msgID()));
}

TEST_F(JoinTest, MissingJobOrGenderReturnsToTheTitle) {
    ExpectError("No character can have job");
    for (const auto& [key, value] : {std::pair("3", 0), {"3", 255}, {"4", 0}}) {
        const DCharSimpleInfo chosen = MakeCharacter();
        ChangeAnswer(Protocol::JOIN_GAME_MAP, [=](auto&, auto&, GSObject& reply) {
            reply.GetGSObject("1")->PutByte(key, static_cast<uint8_t>(value));
        });
        Hub().SendJoinGameMap(chosen);
        ExpectTheTitle();
    }
}

TEST_F(JoinTest, ServerChangeIsIgnoredOutsideTheGame) {
    const DCharSimpleInfo chosen = MakeCharacter();
    OnServer([](::User& user) { user.Send(Protocol::DEBUG_MOVE_SERVER_INFO, OrderToChannel(user, 1)); });
    Hub().SendJoinGameMap(chosen);
    UntilPlaying(101);
}

TEST_F(JoinTest, ServerCanRedirectThePlayer) {
    Join();
    const auto& requests = Watch(Protocol::JOIN_GAME_MAP);
    OnServer([](::User& user) { user.Send(Protocol::DEBUG_MOVE_SERVER_INFO, OrderToChannel(user, 1)); });
    UntilPlaying(101);
    ASSERT_THAT(requests, SizeIs(1));
    EXPECT_FALSE(requests[0]->ContainsKey("2"));
    EXPECT_TRUE(Net().OnCompleteChangeServer.Empty());
}

TEST_F(JoinTest, SignInElsewhereIsReportedEvenWhileDisconnected) {
    ExpectError("[260809]");
    AllowError("[10005]");
    for (const bool isOnHisWay : {false, true}) {
        Join();
        OnServer([=](::User& user) {
            Account& account = *user.account;
            if (isOnHisWay) user.Send(Protocol::DEBUG_MOVE_SERVER_INFO, OrderToChannel(user, 1));
            else user.ShowOut("idle");
            account.sessionKey++;
        });
        ExpectTheTitle(Text(260526));
    }
}

TEST_F(JoinTest, TownGivesItsGiftOnlyOnce) {
    const auto& claims = Watch(Protocol::REQUEST_FIRST_VISIT_MAP_REWARD);
    Join({.map = 102, .firstVisits = true});
    EXPECT_THAT(claims, IsEmpty());
    for (const int portal : {ToTown, ToTheMeadow, ToTown}) {
        TakePortal(portal);
        Wait(0.1);
    }
    EXPECT_THAT(claims, SizeIs(1));
    EXPECT_EQ(Own().Gold(), 300);
    EXPECT_EQ(AccountDataManager::Instance()->firstVisitMapBitFlag, 1);
}

TEST_F(JoinTest, RoomSendsHotTimeAndTimeLimit) {
    Join();
    const auto enter = [&](const std::shared_ptr<GSObject>& contents) {
        Hub().channelInfo.OnRequest();
        OnServer([&](::User& user) { Room::Enter(user, 101, 320, 784, contents); });
        UntilPlaying(101);
    };
    enter(Keys({{"h", 1999}, {"bt", int64_t{90000}}}));
    EXPECT_EQ(AccountDataManager::Instance()->hot_left_time, 1);
    EXPECT_TRUE(GameSettingsManager::Instance()->IsTimeLimitField);
    enter(Keys({}));
    EXPECT_EQ(AccountDataManager::Instance()->hot_left_time, 0);
    EXPECT_FALSE(GameSettingsManager::Instance()->IsTimeLimitField);
}

TEST_F(JoinTest, BannersAreDownloadedOnceAndOpenOnlyWebPages) {
    Join();
    const auto hud = BattleFieldUI::Instance()->eventBannerUI;
    Hub().curEventServerVer++;
    ChangeAnswer(Protocol::REQUEST_EVENT_BANNER_LIST, [](auto&, auto&, GSObject& reply) {
        const auto banners = std::make_shared<GSArray>();
        for (const auto& [image, link] :
             {std::pair<std::string, std::string>{"s:banner_s:draws", "HTTPS://shop.example/"},
              {"", "https://no-picture.example/"},
              {"s:", "file:///etc/passwd"}})
            banners->AddGSObject(Keys({{"3", image}, {"u", link}}));
        reply.PutGSArray("1", banners);
    });
    const auto& requests = Watch(Protocol::REQUEST_EVENT_BANNER_LIST);
    for (int i = 0; i < 2; i++) {
        hud->RequestEventBannerInfo();
        Settle();
    }
    EXPECT_THAT(requests, SizeIs(1));
    ASSERT_THAT(hud->banners, SizeIs(2));
    EXPECT_EQ(hud->banners[0].spriteName, "banner_draws");
    EXPECT_EQ(hud->banners[0].linkURL, "HTTPS://shop.example/");
    EXPECT_THAT(hud->banners[1].imageURL, EndsWith("s:"));
    EXPECT_EQ(hud->banners[1].linkURL, "");
}
