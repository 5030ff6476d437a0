#include "engine/device/Preferences.h"
#include "features/housing/placement/GamePetShower.h"
#include "features/housing/scene/HouseWorkNotice.h"
#include "game/character/player/health/PlayerHealth.h"
#include "game/hud/BattleFieldUI.h"
#include "game/hud/HudWidget.h"
#include "game/travel/map/MapUIController.h"
#include "ground/core/time/ServerTime.h"
#include "ground/data/tables/housing/HouseThemeData.h"
#include "ground/data/tables/maps/MAPDATA.h"
#include "ground/data/tables/quests/QuestDataManager.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/ScreenWrapper.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "sample/server/quests/Quests.h"
#include "tests/features/housing/HouseWorld.h"
#include "tests/support/Pad.h"
#include "user/badges/InducingObject.h"
#include "user/pets/AccountPetInfo.h"
#include "user/pets/UserPetData.h"
#include "user/records/DCharSimpleInfo.h"

using testing::ElementsAre, testing::IsEmpty;

namespace {

class HouseTest : public HouseWorld {};

TEST_F(HouseTest, RoomIsAsTheOwnerLeftIt) {
    EnterFurnished(Room());
    Picture("house_room");
    for (const auto& node : Home().GetPlacedFurniNodeList())
        EXPECT_TRUE(node->physicsComp->IsValid)
            << node->Object().name << " doesn't fit at " << node->Cell().x << ", " << node->Cell().y;
    EXPECT_EQ(Home().GetPlacedFurniNodeList().size(), 10u);
    EXPECT_EQ(Home().HousingDecoPoint, 405);
}

class HouseOfTheStoryTest : public HouseWorld {
protected:
    static std::shared_ptr<DCharQuest> Goal() {
        return Own().CharQuestInfo.GetDCharQuest(eQuestPositionType::MAIN, false);
    }
    void JoinWithTheGoal(bool hasHouse) {
        constexpr int aRoof = 144901182;
        Join({.level = 20, .more = [=](::User& user, OwnedCharacter& hero) {
                  hero.Of<QuestLog>().Take(eQuestPositionType::MAIN, aRoof);
                  if (hasHouse) House::Of(user).Buy(50001);
              }});
        Wait(4);
    }
};

TEST_F(HouseOfTheStoryTest, QuestIsFulfilledByEnteringTheHouse) {
    JoinWithTheGoal(true);
    EXPECT_EQ(Goal()->StateType, eQuestState::PROCESS);
    Tap("[Main] A Roof of One's Own");
    UntilHome();
    EXPECT_EQ(Goal()->StateType, eQuestState::FULFILL_CONDITION);
}

TEST_F(HouseOfTheStoryTest, TrackerLeadsToTheHouseSeller) {
    JoinWithTheGoal(false);
    EXPECT_TRUE(Sees("Go to My House"));
    Picture("house-of-the-story");
    Tap("[Main] A Roof of One's Own");
    WaitFor("You have no house yet.");
    Tap("OK");
    for (int i = 0; i < 60 && !CanTap("Buy"); i++) CanTap("Next") ? Tap("Next") : Wait(0.5);
    Tap("Buy");
    WaitFor("2,000");
}

TEST_F(HouseTest, CharacterCanStandOnAndBehindFurniture) {
    EnterFurnished({{Table, 20, 18, MidFloor},
                    {Lamp, 26, 20, FrontFloor},
                    {Bed, 28, 17, MidFloor},
                    {Pendulum, 36, 13, BackFloor}});
    StandAt(22, 18);
    Picture("house_on_table");
    EXPECT_EQ(Me().playerMovement->CurrentY(), 68 + 18);
    StandAt(27, 22);
    Picture("house_behind");
}

TEST_F(HouseTest, QuestsAndPartyListDoNotCoverTheDoor) {
    EnterFurnished(Room());
    for (const auto& [place, id] : {std::pair(eQuestPositionType::SUB_1, 8051), {eQuestPositionType::SUB_2, 8101}})
        Own().CharQuestInfo.AcceptQuest(
            std::make_shared<DCharQuest>(place, QuestDataManager::Instance()->GetQuestData_ByQuestID(id), -1, 0));
    Wait(0.5);
    Picture("house_quests");
    EXPECT_TRUE(Sees("Swallowed Nails") && !Sees("Too Many Slimes")) << "the third quest would cover the door";
    Home().ExitHouse();
    UntilPlaying(101);
    BattleFieldUI::Instance()->mapUIController->SetActiveMapUI(true);
    GoHome(); // while the map is open
    Tap("Party");
    Tap("Create a party");
    Wait(0.5);
    Back();
    Wait(0.5);
    Picture("house_party");
    UseScreen(1024, 768);
    Wait(1);
    Picture("house_party_tablet");
    UseScreen(1280, 720);
    Wait(1);
    const auto isBesideItsTab = [this] { return PlaceOf(Target("Invite").Nth(0)).x > PlaceOf("PartyTab").x + 80; };
    EXPECT_TRUE(isBesideItsTab()) << "the door is below, so the list is next to its tab again";
    Home().ExitHouse();
    UntilPlaying(101);
    Wait(1);
    Picture("field_party");
    EXPECT_FALSE(isBesideItsTab());
}

TEST_F(HouseTest, ExitLeadsBackToTheField) {
    EnterFurnished({{Chair, 26, 18, MidFloor}});
    EXPECT_TRUE(HousingSceneUI::OfField());
    Back();
    Wait(0.3);
    Tap("OK");
    ASSERT_TRUE(UntilScene(GameScene::Field));
    UntilPlaying(101);
    EXPECT_EQ(GameSettingsManager::Instance()->CurCurMapData()->MapIndex, 101);
    EXPECT_FALSE(GameScene_House::Shown());
    OnServer([](::User& user) { PlayedBy(user).hp = 1; });
    GoHome();
    EXPECT_EQ(Home().GetPlacedFurniNodeList().size(), 1u);
    OnServer(
        [&](::User& user) { EXPECT_EQ(PlayedBy(user).hp, Me().playerHealth->HP()) << "wounds heal in the house"; });
}

TEST_F(HouseTest, PreviousMapIsNotAnnouncedInTheHouse) {
    EnterFurnished({});
    HouseCommands::ExitHouse();
    UntilPlaying(101);
    OrvaneUIManager::OpenUIControl(UIControlType::WINDOW_ITEM);
    Wait(6);
    GoHome();
    for (int second = 0; second < 4; second++, Wait(1)) EXPECT_FALSE(Sees("Safe zone"));
}

TEST_F(HouseTest, PortraitModeReturnsAfterLeaving) {
    EnterFurnished({});
    const auto goOut = [this] {
        Home().ExitHouse();
        UntilPlaying(101);
        Wait(1);
    };
    goOut();
    using enum ScreenWrapper::ScreenMode;
    for (const auto chosen : {Portrait, Landscape}) {
        Tap("Turn");
        Wait(1);
        GoHome();
        EXPECT_EQ(ScreenWrapper::CurScreenMode(), Landscape);
        goOut();
        EXPECT_EQ(ScreenWrapper::CurScreenMode(), chosen);
    }
}

TEST_F(HouseTest, RefusedExitLeavesTheHouseUnchanged) {
    EnterFurnished({{Chair, 26, 18, MidFloor}});
    WhileRefused(Protocol::REQUEST_OUT_HOUSE, [&] {
        Home().ExitHouse();
        Wait(1);
    });
    EXPECT_EQ(Home().GetPlacedFurniNodeList().size(), 1u);
    Home().ExitHouse();
    Home().ExitHouse();
    EXPECT_TRUE(UntilScene(GameScene::Field));
}

TEST_F(HouseTest, PlayerLeavesAfterASecondRefusal) {
    EnterFurnished({});
    WhileRefused(Protocol::REQUEST_OUT_HOUSE, [&] {
        for (int tries = 0; tries < 2; tries++) {
            Home().ExitHouse();
            Settle();
        }
        UntilPlaying(101);
    });
}

TEST_F(HouseTest, PlayerCanReturnAfterLosingTheConnectionAtTheDoor) {
    EnterFurnished({});
    const int cid = Own().CID;
    const Answer honest = SetAnswer(Protocol::REQUEST_OUT_HOUSE, [](auto&&...) { throw NoAnswer{}; });
    Home().ExitHouse();
    Wait(0.5);
    ASSERT_TRUE(GameScene_House::Shown());
    SetAnswer(Protocol::REQUEST_OUT_HOUSE, honest);
    Net().Execute_RestartApp(eNetworkConnectType::RECONNECT, "");
    ASSERT_TRUE(UntilScene(GameScene::Login));
    WaitFor("The connection is gone.");
    Tap("OK");
    SignIn();
    Hub().SendJoinGameMap(Listed(cid));
    UntilPlaying(101);
    Wait(3);
    GoHome();
    Home().ExitHouse();
    UntilPlaying(101);
}

TEST_F(HouseTest, OnlyTheOwnersAccountIsNotifiedOfUpgrades) {
    Join({.level = 20});
    const auto notice = HouseWorkNotice::Instance();
    const std::string own = HouseWorkNotice::UpgradeDateKey();
    const DateTime past = ServerTime();
    Preferences::SetText(own, past.ToString()); // as if it was saved before the game was restarted
    notice->SetNotRequiredDate(past.AddSeconds(60));
    JoinFromAnotherAccount({.name = "Bo", .level = 20});
    EXPECT_NE(HouseWorkNotice::UpgradeDateKey(), own);
    Wait(70);
    EXPECT_FALSE(InducingObject::IsNowInducing(E_SHORTCUT_ORDER_TYPE::HOUSING));
    Preferences::SetText(HouseWorkNotice::UpgradeDateKey(), past.ToString());
    JoinFromAnotherAccount({.name = "Cleo", .level = 20}); // another character of the same account
    Wait(1);
    EXPECT_TRUE(InducingObject::IsNowInducing(E_SHORTCUT_ORDER_TYPE::HOUSING));
}

TEST_F(HouseTest, OwnerWhoClosesTheGameAtHomeIsNotifiedOfFinishedWork) {
    const auto isNotified = [] { return InducingObject::IsNowInducing(E_SHORTCUT_ORDER_TYPE::HOUSING); };
    petAt = 20;
    EnterFurnished({});
    const auto comeWhileThePetLearns = [this] {
        Home().ExitHouse();
        UntilPlaying(101);
        OnServer([](::User& user) { House::Of(user).pets.front().grownAt = user.world.Now() + 600'000; });
        GoHome();
    };
    const auto endAndReturn = [this, cid = Own().CID](End end, double hours) {
        Sleep(hours, end);
        SignIn();
        Hub().SendJoinGameMap(Listed(cid));
        UntilPlaying(101);
    };
    for (const End end : {End::Closed, End::Killed}) {
        SCOPED_TRACE(end == End::Killed ? "killed" : "closed");
        comeWhileThePetLearns();
        endAndReturn(end, 0.15);
        Wait(10);
        EXPECT_FALSE(isNotified()) << "a minute early";
        Wait(60);
        EXPECT_TRUE(isNotified());
        GoHome();
    }

    comeWhileThePetLearns();
    Home().ExitHouse();
    UntilPlaying(101);
    OnServer([](::User& user) { House::Of(user).pets.clear(); });
    GoHome();
    endAndReturn(End::Closed, 1);
    Wait(5);
    EXPECT_FALSE(isNotified()) << "no pet lives there any more";
}

TEST_F(HouseTest, UnreadableHouseReturnsToTheField) {
    ExpectError("");
    EnterFurnished({{Chair, 26, 18, MidFloor}});
    for (const Record& contents : {Keys({{"7", 99999}}), Keys({{"7", std::string("?")}})}) {
        Push(Protocol::RESULT_HOUSE_ALL_CHARINFO, contents);
        UntilPlaying(101);
        Wait(1);
        GoHome();
    }
    Home().ExitHouse();
    UntilPlaying(101);
    Wait(1);

    const Answer honest = SetAnswer(Protocol::REQUEST_ENTER_HOUSE, {});
    SetAnswer(Protocol::REQUEST_ENTER_HOUSE, [honest](::User& user, const Request& request, GSObject& reply) {
        honest(user, request, reply);
        reply.PutString("1", "?");
    });
    HouseCommands::EnterHouse(AccountDataManager::Instance()->UserID, Own().CID, "");
    Settle();
    UntilPlaying(101);
    Wait(1);
    SetAnswer(Protocol::REQUEST_ENTER_HOUSE, honest);
    GoHome();
    EXPECT_EQ(Home().GetPlacedFurniNodeList().size(), 1u);
}

TEST_F(HouseTest, HudHiddenInTheHouseIsVisibleOutside) {
    EnterFurnished({{Chair, 26, 18, MidFloor}});
    const auto shows = [] { return BattleFieldUI::Instance()->ObjectOf(HudWidget::ExpBar)->ActiveInScene(); };
    Tap("Panel/Toggle");
    Wait(0.3);
    Picture("house_without_display");
    EXPECT_FALSE(shows() || CanTap("Jump") || Sees("Furnish") || Sees("Quests"));
    Home().ExitHouse();
    UntilPlaying(101);
    Wait(1);
    EXPECT_TRUE(shows() && CanTap("Jump"));
}

TEST_F(HouseTest, LaddersLeadUpstairs) {
    EnterFurnished({}, {48, 40, 0}, 3);
    StandAt(12, 22);
    const Vector2 pad = PadPlace();
    Press(pad);
    Move(pad + Vector2{0, 40});
    Wait(1);
    Picture("house_ladder");
    Wait(3);
    Lift();
    Wait(0.5);
    EXPECT_EQ(GameScene_House::FloorOfRow(Me().playerMovement->CurrentY()), 1);
}

/// Returns furniture and pets in the byte format that the server sends to the owner of a house.
static Record Contents(std::vector<uint8_t> furniture, std::vector<uint8_t> pets = {},
                       std::vector<uint8_t> upgrades = {}) {
    const auto bytes = [](const std::vector<uint8_t>& all) { return std::make_shared<ByteArray>(all); };
    return Keys({{"s2", static_cast<int16_t>(furniture.size() / 17)},
                 {"2", bytes(furniture)},
                 {"s3", static_cast<int16_t>(pets.size() / 16)},
                 {"3", bytes(pets)},
                 {"s4", static_cast<int16_t>(upgrades.size() / 40)},
                 {"4", bytes(upgrades)}});
}

TEST_F(HouseTest, UnknownContentsOfAHouseAreSkipped) {
    Join({.level = 30, .more = [](::User& user, OwnedCharacter&) { House::Of(user).Buy(50001); }});
    Wait(3);
    Record contents;
    ChangeAnswer(Protocol::REQUEST_ENTER_HOUSE, [&](auto&, auto&, GSObject& reply) {
        for (const char* key : {"s2", "s3", "s4"}) reply.PutShort(key, contents->GetShort(key));
        for (const char* key : {"2", "3", "4"}) reply.PutByteArray(key, contents->GetByteArray(key));
    });
    constexpr uint8_t high = Chair >> 8, low = Chair & 255, fourthFloor = 3 << 5 | 18, noLayer = 9;
    contents = Contents({0, 0, 0, 0, 0, 0, 0, 7, high, low, 0, 0, 0, 22, 0, fourthFloor, noLayer},
                        {0, 0, 0, 0, 0, 0, 0, 99, 0x23, 0x29, 10, 20, 0, 0, 0, 0}, std::vector<uint8_t>(40, 5));
    GoHome();
    EXPECT_EQ(Home().GetPlacedNodeList().size(), 1u);
    ExpectError("Cannot find player character");
    for (int i = 0; i < 2; i++) Push(Protocol::RESULT_EXIT_HOUSE, Keys({{"1", 4711}}));
    Wait(1);
    Home().ExitHouse();
    UntilPlaying(101);
    Wait(1);

    // The player can't enter a house with unknown furniture, as changing the house could lose it.
    ExpectError("a house has furniture without a look");
    contents = Contents({0, 0, 0, 0, 0, 0, 0, 7, 1, 1, 0, 0, 0, 22, 0, 18, 4});
    HouseCommands::EnterHouse(AccountDataManager::Instance()->UserID, Own().CID, "");
    ASSERT_TRUE(UntilScene(GameScene::House));
    UntilPlaying(101);
}

TEST_F(HouseTest, LayoutIsSavedOrRestored) {
    EnterFurnished({{Table, 20, 18, MidFloor}, {Vase, 22, 16, MidFloor}, {Rug_, 24, 22, Rug}});
    Home().GetHousingInven({});
    Wait(0.3);
    const auto move = [&](int kind, XY cell) {
        const auto node = Standing(kind);
        node->physicsComp->PutOutNode();
        node->MoveTo(cell);
        ASSERT_TRUE(node->physicsComp->IsPlaceable(node->Layer()));
        node->physicsComp->PutInNode();
    };
    std::vector<std::pair<int, int>> told;
    const auto save = [&] {
        Home().ApplyFurniturePlacing([&](int before, int after) { told.emplace_back(before, after); });
        Wait(0.5);
    };
    const auto& sent = Watch(Protocol::REQUEST_BATCH_FURNITURE);
    save();
    EXPECT_EQ(sent.size(), 0u);
    move(Vase, {30, 20});
    move(Table, {32, 18});
    move(Table, {20, 18});
    save();
    ASSERT_EQ(sent.size(), 1u);
    EXPECT_EQ(sent[0]->GetGSArray("2")->Size(), 1u) << "the table is back in its old place, so it isn't sent";

    WhileRefused(Protocol::REQUEST_BATCH_FURNITURE, [&] {
        for (const int kind : {Rug_, Vase}) {
            const auto node = Standing(kind);
            node->physicsComp->PutOutNode();
            node->DestroyObj();
        }
        save();
    });
    EXPECT_EQ(Home().GetPlacedFurniNodeList().size(), 3u) << "the server refused, so everything is as before";
    EXPECT_THAT(told, ElementsAre(std::pair(100, 100), std::pair(100, 100), std::pair(100, 100)));
    const auto rug = Standing(Rug_);
    rug->physicsComp->PutOutNode();
    rug->DestroyObj();
    save();
    EXPECT_EQ(told.back(), std::pair(100, 70));
    OnServer([](::User& user) { EXPECT_EQ(House::Of(user).DecoPoints(), 70); });
}

TEST_F(HouseTest, FloorWidthsLimitEachOther) {
    EnterFurnished({{Sofa, 20, 18, MidFloor}, {Shelf, 22, 12, BackFloor, 1}, {Lamp, 27, 16, MidFloor, 1}}, {56, 48, 40},
                   3);
    StandAt(22, 22, 1);
    Picture("house_first_floor");
    EXPECT_EQ(Home().IsContractable(0), ExpansionCheckResult::Accepted);
    EXPECT_EQ(Home().IsContractable(2), ExpansionCheckResult::TooShort);
    EXPECT_EQ(Home().IsExpandable(1), ExpansionCheckResult::Accepted);
    Home().ContractFloorWidth(0);
    Wait(0.3);
    EXPECT_EQ(Home().IsContractable(0), ExpansionCheckResult::ShorterThanUpstairs);
    EXPECT_EQ(Home().IsExpandable(1), ExpansionCheckResult::LongerThanDownstairs);
}

TEST_F(HouseTest, TappedFurnitureShowsInfoAndFinishesItsUpgrade) {
    EnterFurnished({{Chair, 22, 18, MidFloor}, {Painting, 16 + 2, 8, Wall}});
    Home().GetHousingInven({});
    Wait(0.3);
    const auto chair = Home().GetPlacedFurniNodeList()[0];
    Tap(chair->shower);
    WaitFor("Oak Chair");
    Wait(0.5);
    EXPECT_TRUE(Sees("Deco points 40") && Sees("Floor") && !Sees("Finish"));
    Picture("house_info");

    OnServer([&](::User& user) {
        House::Of(user).Piece(chair->seq).upgrade = House::Work{user.world.Now() + 2000, {}};
    });
    Home().StartFurnitureUpgrade(*Home().FindFurniture(chair->seq), {});
    EXPECT_TRUE(Home().FindFurniture(chair->seq)->IsUpgrading());
    Tap("Info/Close");
    Wait(0.5);
    Tap(chair->shower);
    Wait(1);
    WaitFor("1 min");
    Picture("house_upgrading");
    Wait(61);
    Tap("Finish");
    Wait(1);
    EXPECT_EQ(Home().FindFurniture(chair->seq)->furniData->furni_level, 2);
    EXPECT_EQ(Home().HousingDecoPoint, 135);
    EXPECT_FALSE(Sees("Finish"));
}

TEST_F(HouseTest, PetWalksAndLearns) {
    petAt = 20;
    EnterFurnished({{Chair, 25, 18, MidFloor}}); // the pet turns round at the chair
    ASSERT_EQ(Home().GetPlacedPetNodeList().size(), 1u);
    const auto pet = Home().GetPlacedPetNodeList()[0];
    const auto x = [&] { return pet->shower->visualPosTrans()->Position().x; };
    const float before = x();
    Wait(1);
    EXPECT_NE(x(), before);
    Picture("house_pet");
    Tap(pet->shower->visualPosTrans());
    Wait(1);
    Picture("house_pet_info");
    const int exp = Home().FindPet(pet->seq)->m_nLevelExp;
    Tap("Claim");
    Wait(1);
    EXPECT_GT(Home().FindPet(pet->seq)->m_nLevelExp, exp);
}

TEST_F(HouseTest, PetIsAtTheSamePlaceForEveryVisitor) {
    petAt = 20;
    EnterFurnished({{Chair, 25, 18, MidFloor}});
    const auto pet = As<GamePetShower>(Home().GetPlacedPetNodeList()[0]->shower);
    const auto begin = [&] {
        pet->StopMoving();
        pet->StartMoving(Home().GetATRQuery(0).GetUnusedPlaceableList(MidFloor), true);
    };
    const auto x = [&] { return pet->visualPosTrans()->LocalPosition().x; };
    begin();
    for (const double seconds : {1.3, 4., 7.7}) {
        Wait(seconds);
        const float seen = x();
        begin();
        EXPECT_NEAR(x(), seen, 0.15) << "after " << seconds;
    }
}

TEST_F(HouseTest, RankingCountsOnlyLikesOfTheSeason) {
    // midnight in the server's time zone, nine hours ahead of UTC
    const long long newYear = DateTime(2026, 12, 31, 15).ToUnixMilliseconds(), minute = 60'000;
    server.Hold(newYear - minute);
    FieldBot isa(server, {.name = "Isa", .level = 30}), ben(server, {.name = "Ben", .level = 30});
    int uid = 0;
    const auto house = [&](World& world) -> House& { return House::Of(*WhoPlays(world, isa.cid)); };
    server.Do([&](World& world) {
        house(world).Buy(50001);
        uid = Belongings::Of(*WhoPlays(world, isa.cid)).uid;
    });
    const auto like = [&] { ben.Ask(Protocol::REQUEST_LIKE_HOUSE, Keys({{"1", uid}})); };
    const auto ranked = [&] {
        return isa.Ask(Protocol::REQUEST_LIKE_RANK_LIST, Keys({{"1", 1}, {"2", true}}))->GetGSObject("1")->GetInt("ls");
    };
    like();
    like();
    EXPECT_EQ(ranked(), 2);
    server.Hold(newYear + minute);
    EXPECT_EQ(ranked(), 0);
    like();
    EXPECT_EQ(ranked(), 1);
    server.Do([&](World& world) { EXPECT_EQ(house(world).likes, 3) << "the house keeps them all"; });
}

TEST_F(HouseTest, GuestCanLikeAHouseAndSeeItsOwner) {
    FieldBot isa(server, {.name = "Isa", .level = 30});
    int uid = 0;
    server.Do([&](World& world) {
        ::User& user = *WhoPlays(world, isa.cid);
        House& house = House::Of(user);
        house.Buy(50001);
        house.skin = 2;
        House::Furniture& sofa = house.Give(world, Sofa);
        sofa.isPlaced = true;
        sofa.x = 22;
        sofa.y = 18;
        sofa.layer = 4;
        uid = Belongings::Of(user).uid;
    });
    Join({.level = 30});
    Wait(3);
    HouseCommands::EnterHouse(AccountDataManager::Instance()->UserID, Own().CID, "");
    WaitFor("You have no house yet.");
    Tap("OK");
    Wait(0.5);
    HouseCommands::EnterHouse(uid, isa.cid, "Isa");
    UntilHome();
    EXPECT_FALSE(Home().isMyHouse() || Sees("Furnish"));
    isa.Ask(Protocol::REQUEST_ENTER_HOUSE, Keys({{"1", uid}, {"2", false}}));
    Wait(2);
    isa.y = 1408;
    ASSERT_TRUE(Seen(isa.cid));
    isa.Walk(HORIZONTALINPUT::RIGHT);
    Wait(1);
    isa.Stop();
    Wait(0.5);
    Picture("house_visit");
    for (int i = 0; i < 6; i++) {
        Tap("Like");
        Wait(1);
    }
    EXPECT_EQ(Home().houseData().likePoint, 5);
    EXPECT_EQ(cText::GetText(isa.Await(Protocol::ID_CHAT_MESSAGE)->GetInt("1")), "{0} likes your house!");
    OnServer([](::User& user) {
        constexpr long long week = 7LL * 24 * 3'600'000;
        EXPECT_EQ(House::Of(user).LikesGiven(user.world.Now()), 5);
        EXPECT_EQ(House::Of(user).LikesGiven(user.world.Now() + week), 0)
            << "the likes can be given again after a week";
    });
    isa.Ask(Protocol::REQUEST_OUT_HOUSE);
    Wait(1);
    EXPECT_FALSE(Seen(isa.cid));
}

TEST_F(HouseTest, GuestWhoArrivesDuringAnExitDoesNotAppearElsewhere) {
    FieldBot isa(server, {.name = "Isa", .level = 30, .map = 102});
    int hers = 0;
    server.Do([&](World& world) {
        ::User& user = *WhoPlays(world, isa.cid);
        House::Of(user).Buy(50001);
        hers = Belongings::Of(user).uid;
    });
    EnterFurnished({});
    const auto leaveAsSheComes = [&](const std::function<void()>& leave) {
        OnServer([](::User& user) { user.Lag(); });
        leave();
        isa.Ask(Protocol::REQUEST_ENTER_HOUSE, Keys({{"1", AccountDataManager::Instance()->UserID}, {"2", false}}));
        Wait(0.2);
        OnServer([](::User& user) { user.CatchUp(); });
    };
    leaveAsSheComes([&] {
        isa.Ask(Protocol::REQUEST_LIKE_HOUSE, Keys({{"1", AccountDataManager::Instance()->UserID}}));
        HouseCommands::EnterHouse(hers, isa.cid, "Isa");
    });
    UntilHome();
    EXPECT_FALSE(Home().isMyHouse());
    EXPECT_EQ(Home().houseData().likePoint, 0) << "that like belonged to the other house";
    EXPECT_FALSE(Seen(isa.cid));
    isa.Ask(Protocol::REQUEST_OUT_HOUSE);
    GoHome();
    leaveAsSheComes(HouseCommands::ExitHouse);
    UntilPlaying(101);
    Wait(1);
    EXPECT_FALSE(Seen(isa.cid));
}

TEST_F(HouseTest, OwnerCanVisitAGuestWhileFurnishing) {
    FieldBot isa(server, {.name = "Isa", .level = 30});
    server.Do([&](World& world) { House::Of(*WhoPlays(world, isa.cid)).Buy(50001); });
    EnterFurnished({{Chair, 34, 18, MidFloor}});
    for (const char* window : {"Furnish", "Edit"}) {
        SCOPED_TRACE(window);
        if (!Home().isMyHouse()) GoHome();
        isa.Ask(Protocol::REQUEST_ENTER_HOUSE, Keys({{"1", AccountDataManager::Instance()->UserID}, {"2", false}}));
        Wait(1);
        Tap(window);
        Wait(1);
        Tap(Seen(isa.cid)->modelRoot);
        Wait(0.5);
        Tap("Details");
        Wait(0.5);
        Tap("visitHouse");
        UntilHome();
        EXPECT_FALSE(Home().isMyHouse());
        EXPECT_TRUE(CanTap("Like")) << "the HUD must return";
        isa.Ask(Protocol::REQUEST_OUT_HOUSE);
    }
}

TEST_F(HouseTest, DuelOrVisitWhileFurnishingKeepsTheNewLayout) {
    FieldBot isa(server, {.name = "Isa", .level = 30});
    EnterFurnished({{Chair, 34, 18, MidFloor}, {Table, 20, 18, MidFloor}});
    const auto furnish = [this](int column) {
        Tap("Furnish");
        Wait(1);
        const auto chair = Standing(Chair);
        chair->physicsComp->PutOutNode();
        chair->MoveTo({column, 18});
        chair->physicsComp->PutInNode();
    };
    const auto saved = [this] {
        std::vector<int> columns;
        OnServer([&](::User& user) {
            for (const auto& piece : House::Of(user).furniture) columns.push_back(piece.isPlaced ? piece.x : -1);
        });
        return columns;
    };
    isa.Ask(Protocol::REQUEST_ENTER_HOUSE, Keys({{"1", AccountDataManager::Instance()->UserID}, {"2", false}}));
    Wait(1);
    furnish(30);
    isa.Ask(Protocol::REQUEST_FIELD_PVP_REQUEST, Keys({{"1", Own().CID}, {"2", Own().UID}, {"3", Own().Name()}}));
    Wait(1);
    Tap("Accept");
    Wait(4);
    EXPECT_THAT(saved(), testing::ElementsAre(30, 20));
    isa.Ask(Protocol::REQUEST_OUT_HOUSE); // ends the duel
    Wait(5);

    furnish(28);
    Tap("Drawer/Handle");
    Wait(0.5);
    Tap(Standing(Table)->shower);
    Wait(0.5);
    Tap("Move"); // the table is in the player's hand
    Wait(0.5);
    constexpr int neighbour = 900'000;
    HouseCommands::EnterHouse(neighbour, neighbour, "");
    UntilHome();
    EXPECT_FALSE(Home().isMyHouse());
    EXPECT_THAT(saved(), testing::ElementsAre(28, 20));
}

TEST_F(HouseTest, RefusedVisitWhileFurnishingIsExplained) {
    FieldBot isa(server, {.name = "Isa", .level = 30}); // has no house
    EnterFurnished(Room());
    isa.Ask(Protocol::REQUEST_ENTER_HOUSE, Keys({{"1", AccountDataManager::Instance()->UserID}, {"2", false}}));
    Wait(1);
    Tap("Furnish");
    Wait(1);
    const auto rug = Standing(Rug_);
    rug->physicsComp->PutOutNode();
    rug->DestroyObj(); // the house loses a bonus, which the player is also told
    Tap(Seen(isa.cid)->modelRoot);
    Wait(0.5);
    Tap("Details");
    Wait(0.5);
    Tap("visitHouse");
    Wait(2);
    EXPECT_TRUE(OrvaneUIManager::CheckUIControl(UIControlType::GAME_POPUP_HOUSING_DECO_CHANGING_RESULT));
    EXPECT_THAT(Shown(), ElementsAre("There is no house yet.", "OK")) << "in front of the news about the bonus";
    Picture("house_visit_refused");
    Tap("OK");
    Wait(4);
    Back(); // closes the window about Isa
    Wait(0.5);
    EXPECT_TRUE(Home().isMyHouse());
    EXPECT_TRUE(CanTap("Furnish")) << "the HUD must return";
}

TEST_F(HouseTest, GuestWhoArrivesWhileTheHouseLoadsIsVisible) {
    EnterFurnished({});
    AllowError("Recieved previous exit packet"); // she leaves the town just after the player
    FieldBot isa(server, {.name = "Isa", .level = 30, .x = 700});
    for (const double later : {0.0, 0.04, 0.5}) {
        SCOPED_TRACE(later);
        HouseCommands::ExitHouse();
        UntilPlaying(101);
        Wait(1);
        EXPECT_TRUE(Seen(isa.cid));
        HouseCommands::EnterHouse(AccountDataManager::Instance()->UserID, Own().CID, "");
        if (later > 0) Wait(later);
        isa.Ask(Protocol::REQUEST_ENTER_HOUSE, Keys({{"1", AccountDataManager::Instance()->UserID}, {"2", false}}));
        UntilHome();
        EXPECT_TRUE(Seen(isa.cid) && Seen(isa.cid)->Object().ActiveInScene());
        isa.Ask(Protocol::REQUEST_OUT_HOUSE);
    }
}

TEST_F(HouseTest, SkinsAndBackgroundsChangeWhileThePlayerIsInside) {
    EnterFurnished({{Shelf, 22, 12, BackFloor}, {Sofa, 28, 18, MidFloor}}, {56, 48, 0}, 3);
    Home().ChangeHouseSkin(2);
    Home().ChangeBGSkin(1);
    StandAt(14, 22, 1);
    Picture("house_lodge");
    std::vector<int> owned;
    Home().GetHousingSkin([&](const auto& skins, const auto& backgrounds) {
        for (const auto& each : skins) owned.push_back(each.data->id);
        EXPECT_EQ(backgrounds.size(), 1u);
    });
    Wait(0.5);
    EXPECT_THAT(owned, ElementsAre(0));
}

TEST_F(HouseTest, FinishedUpgradeIsAnnouncedOutside) {
    EnterFurnished({{Chair, 22, 18, MidFloor}});
    Home().GetHousingInven({});
    Wait(0.3);
    Home().StartFurnitureUpgrade(*Home().FindFurniture(Home().GetPlacedFurniNodeList()[0]->seq), {});
    Home().ExitHouse();
    UntilPlaying(101);
    Wait(40);
    EXPECT_FALSE(Sees("News from your house"));
    for (int i = 0; i < 30 && !Sees("News from your house"); i++) Wait(1); // the notice is visible only briefly
    EXPECT_TRUE(Sees("News from your house"));
    Picture("house_news");
}

TEST_F(HouseTest, VisitorsSeeTheOwnersChanges) {
    FieldBot isa(server, {.name = "Isa", .level = 30});
    int uid = 0;
    int64_t sofa = 0, lamp = 0, chair = 0, pip = 0;
    server.Do([&](World& world) {
        ::User& user = *WhoPlays(world, isa.cid);
        House& house = House::Of(user);
        house.Buy(50001);
        const House::Spot there[] = {{Sofa, 22, 18, 4}};
        house.Furnish(world, there);
        house.grade = 3;
        house.skins = {2};
        PlayedBy(user).gold = 10'000;
        sofa = house.furniture.front().serial;
        lamp = house.Give(world, Lamp).serial;
        chair = house.Give(world, Chair).serial;
        house.Piece(chair).upgrade = House::Work{};
        pip = Belongings::Of(user).GivePet(world, 9001).serial;
        uid = Belongings::Of(user).uid;
    });
    Join({.level = 30});
    Wait(3);
    HouseCommands::EnterHouse(uid, isa.cid, "Isa");
    UntilHome();
    FieldBot corin(server, {.name = "Corin"});
    corin.Ask(Protocol::REQUEST_LIKE_HOUSE, Keys({{"1", uid}}));
    const auto at = [](int64_t serial, int16_t x) {
        return Keys({{"1", serial}, {"2", x}, {"3", int16_t{18}}, {"4", uint8_t{4}}});
    };
    const auto moved = std::make_shared<GSArray>(), added = std::make_shared<GSArray>();
    moved->AddGSObject(at(sofa, 26));
    added->AddGSObject(at(lamp, 18));
    added->AddGSObject(at(chair, 32));
    isa.Ask(Protocol::REQUEST_BATCH_FURNITURE, Keys({{"1", std::vector<int64_t>()}, {"2", moved}, {"3", added}}));
    Wait(1);
    Picture("house_refurnished");
    const auto find = [](int kind) {
        for (const auto& node : Home().GetPlacedFurniNodeList())
            if (Home().FindFurniture(node->seq)->furniData->furni_id == kind) return node;
        return Ref<FObject>();
    };
    Tap(find(Lamp)->shower->uiItem);
    Wait(1);
    Picture("house_guest_asks");
    EXPECT_TRUE(Sees(Home().FindFurniture(find(Lamp)->seq)->furniData->furni_name()));
    EXPECT_EQ(Home().houseData().likePoint, 1);
    std::set<int> columns;
    for (const auto& node : Home().GetPlacedFurniNodeList()) columns.insert(node->Cell().x);
    EXPECT_THAT(columns, ElementsAre(18, 26, 32));
    isa.Ask(Protocol::REQUEST_UPGRADE_FURNI_COMPLETE, Keys({{"1", chair}, {"2", 0}}));
    Wait(0.5);
    EXPECT_TRUE(find(Chair + 1)) << "the chair has become the next one";

    isa.Ask(Protocol::REQUEST_HOUSE_EXTEND, Keys({{"1", uint8_t{1}}, {"2", uint8_t{1}}}));
    isa.Ask(Protocol::REQUEST_HOUSE_EXTEND, Keys({{"1", uint8_t{2}}, {"2", uint8_t{2}}}));
    isa.Ask(Protocol::REQUEST_SELECT_HOUSE_SKIN, Keys({{"1", uint8_t{1}}, {"2", int16_t{2}}}));
    Wait(0.5);
    Picture("house_rebuilt");
    EXPECT_EQ(std::tuple(Home().FloorCount(), Home().HouseWidth(), Home().houseData().skin), std::tuple(2, 48, 2));
    isa.Ask(Protocol::REQUEST_HOUSE_EXTEND, Keys({{"1", uint8_t{3}}, {"2", uint8_t{1}}}));
    Wait(0.5);
    EXPECT_EQ(Home().HouseWidth(), 40);

    const auto petStandsAt = [&](const Protocol* command, uint8_t column) {
        isa.Ask(command, Keys({{"1", pip}, {"2", uint8_t{13}}, {"3", column}}));
        Wait(0.2);
        const auto pets = Home().GetPlacedPetNodeList();
        return pets.size() == 1 ? pets[0]->Cell().x : -1;
    };
    EXPECT_EQ(petStandsAt(Protocol::REQUEST_GROWTH_PET, 20), 20);
    EXPECT_EQ(petStandsAt(Protocol::REQUEST_GROWTH_PET_MOVE, 24), 24);
    EXPECT_TRUE(Home().GetPlacedPetNodeList()[0]->shower->onTouchDown);
    isa.Ask(Protocol::REQUEST_GROWTH_PET_END, Keys({{"1", pip}}));
    Wait(0.2);
    EXPECT_TRUE(Home().GetPlacedPetNodeList().empty());
}

TEST_F(HouseTest, NeighboursHousesAreRankedAndFurnished) {
    Join({.level = 30});
    FieldBot isa(server, {.name = "Isa"});
    const auto page = [&](int number) {
        return isa.Ask(Protocol::REQUEST_LIKE_RANK_LIST, Keys({{"1", number}}))->GetGSArray("a");
    };
    EXPECT_EQ(page(1)->Size() + page(2)->Size() + page(3)->Size(), 45u);
    const Record best = page(1)->GetGSObject(0);
    HouseCommands::EnterHouse(best->GetInt("1"), best->GetInt("ci"), best->GetString("4"));
    UntilHome();
    for (const auto& node : Home().GetPlacedFurniNodeList())
        EXPECT_TRUE(node->physicsComp->IsValid) << node->Object().name;
    EXPECT_EQ(Home().GetPlacedFurniNodeList().size(), 5u);
    EXPECT_EQ(page(3)->Size(), 5u);
}

} // namespace
