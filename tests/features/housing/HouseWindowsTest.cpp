/*
 * Plays through the windows of a house the way a user would, by tapping labels and node paths,
 * dragging pieces and waiting for texts, then compares the result on the client with what the
 * sample server has stored. Many tests describe a house to EnterFurnished(), which builds it on
 * the server while joining and then walks in. Fields such as hasMeans are read during that call
 * and must be set before it. Furniture added later with GiveFurniture() goes to the server's copy
 * first. The waits between steps let the client run frames and finish its requests before the next
 * input.
 */
#include "engine/Clock.h"
#include "engine/Layers.h"
#include "engine/Template.h"
#include "engine/device/AppFolders.h"
#include "engine/sprites/Kit2dSprite.h"
#include "features/housing/editing/EditingModeGridShower.h"
#include "features/housing/placement/FObjectSystem.h"
#include "features/housing/scene/HouseResizing.h"
#include "features/housing/windows/HousingPreviewUI.h"
#include "features/housing/windows/HousingRanking.h"
#include "game/hud/BattleFieldUI.h"
#include "game/menu/PushBarUI.h"
#include "game/world/stage/StageMapCamera.h"
#include "ground/core/time/ServerTime.h"
#include "ground/data/tables/housing/HousingDataManager.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "sample/files/Files.h"
#include "tests/features/housing/HouseWorld.h"
#include "user/badges/InducingObject.h"
#include "user/pets/AccountPetInfo.h"
#include "user/pets/UserPetData.h"

#include <random>

namespace {

/// The owner's windows, opened from the HUD of the house.
class HouseWindowsTest : public HouseWorld {};

// Edits stay on the client until the editor is left: placing a sofa and cancelling the move of a
// table send nothing, and closing then sends a single batch request.
TEST_F(HouseWindowsTest, FurnitureChangesAreSavedTogether) {
    EnterFurnished({{Table, 20, 18, MidFloor}, {Rug_, 19, 23, Rug}});
    GiveFurniture({Vase, Sofa});
    // Must stay a reference, because the list grows as requests arrive; a copy would keep the size
    // it has here.
    const auto& saved = Watch(Protocol::REQUEST_BATCH_FURNITURE);
    Tap("Furnish");
    // The counter includes placed pieces: the table and rug that stand in the house plus the vase
    // and sofa in storage.
    WaitFor("4/40");
    Wait(0.5);
    Picture("house_placing_drawer");
    // Nth() counts from 0, so 3 is the last of the four pieces, the sofa.
    Tap(Target("LV.1").Nth(3));
    Wait(0.5);
    EXPECT_FALSE(CanTap("Put"));
    DragTo(Node("FurniPref_13"), {28, 18});
    EXPECT_EQ(Node("FurniPref_13")->Cell(), (XY{28, 18}));
    Picture("house_placing_sofa");
    Tap("Place");
    Wait(0.5);
    ASSERT_TRUE(Standing(Sofa));
    Picture("house_placed_sofa");
    Tap("Drawer/Handle");
    Wait(0.5);
    Tap(Standing(Table)->shower);
    Wait(0.5);
    Picture("house_placed_info");
    Tap("Move");
    Wait(0.5);
    // Backing out of a move asks for confirmation first. After OK the table must be on its old
    // cell (20, 18) again.
    Back();
    WaitFor("Don't place it");
    Tap("OK");
    Wait(0.5);
    EXPECT_EQ(Standing(Table)->Cell(), (XY{20, 18}));
    // The sofa has been placed by now, so a size of 0 shows that placing alone doesn't reach the
    // server.
    EXPECT_EQ(saved.size(), 0u);
    Tap("Leave/Close");
    Wait(1);
    EXPECT_EQ(saved.size(), 1u);
    WaitFor("Your house has become nicer");
    Wait(1);
    Picture("house_nicer");
    Wait(3);
    EXPECT_TRUE(Sees("Furnish"));
    OnServer([](::User& user) {
        // The three are the table, the rug and the new sofa. The vase still belongs to the house
        // but isn't placed.
        EXPECT_EQ(std::ranges::count(House::Of(user).furniture, true, &House::Furniture::isPlaced), 3);
    });
}

TEST_F(HouseWindowsTest, ViewScrollsAtTheEdgeAndLostPointsAreAnnounced) {
    // 72 columns give the view room to scroll sideways, and the second width, 40, provides the
    // upper floor that the Up arrow needs later.
    EnterFurnished({{Table, 20, 18, MidFloor}, {Sofa, 28, 18, MidFloor}}, {72, 40, 0}, 3);
    Tap("Furnish");
    WaitFor("2/40");
    Wait(0.5);
    Tap("Drawer/Handle");
    Wait(0.5);
    Tap(Standing(Sofa)->shower);
    Wait(0.3);
    Tap("Move");
    Wait(0.5);
    const auto sofa = Node("FurniPref_13");
    Press(PlaceOf(sofa->shower->uiItem));
    Wait(0.1);
    Move({500, -80});
    Wait(0.1);
    // Positions count from the middle of the 1280 wide screen, so 620 is 20 short of the right
    // edge. The finger then rests there for 1.5 seconds without moving, and returns to 400 before
    // it lifts.
    Move({620, -80});
    Wait(1.5);
    Move({400, -80});
    Wait(0.2);
    Lift();
    Wait(0.5);
    // The sofa starts at column 28, so passing column 50 takes more than 22 columns, or about 563
    // units of finger travel at the 25.6 units a column that DragTo() uses.
    EXPECT_GT(sofa->Cell().x, 50) << "the view must keep moving while the finger stays at the edge";
    Picture("house_edge");
    Tap("Arrows/Up");
    Wait(1);
    // Floors count from 0, so 1 is the floor above the ground floor.
    EXPECT_EQ(sofa->Floor(), 1);
    Tap(sofa->shower);
    Wait(0.5);
    // Taking the sofa out of the house costs the points whose loss is announced once the editor
    // closes.
    Tap("Put away");
    Wait(0.5);
    Tap("Leave/Close");
    WaitFor("lost some of its charm");
    Wait(1);
    Picture("house_plainer");
}

// Index 0 of the placed nodes is expected to be the chair: the wait for its name fails if the
// painting gets selected instead.
TEST_F(HouseWindowsTest, TappedFurnitureIsSelected) {
    EnterFurnished({{Chair, 22, 18, MidFloor}, {Painting, 28, 8, Wall}});
    Tap("Edit");
    Wait(0.5);
    Tap(Home().GetPlacedFurniNodeList()[0]->shower);
    WaitFor("Oak Chair");
    Wait(0.5);
    Picture("house_edit");
    Back();
    Wait(0.5);
    EXPECT_TRUE(Sees("Furnish"));
}

TEST_F(HouseWindowsTest, FurnitureIsSoldOneByOneOrTogether) {
    EnterFurnished({{Table, 20, 18, MidFloor}});
    GiveFurniture({Vase, Vase, Sofa, Chair});
    const auto gold = Own().Gold();
    Tap("Sell");
    WaitFor("Sell 0");
    Wait(0.3);
    // The first entry is the table, which stands in the house. It must be refused and must not
    // count towards the selection.
    Tap(Target("LV.1").Nth(0));
    WaitFor("Only what is put away");
    Tap("OK");
    Wait(0.3);
    Tap(Target("LV.1").Nth(1));
    Wait(0.3);
    Tap(Target("LV.1").Nth(3));
    WaitFor("Sell 2");
    Picture("house_selling");
    Tap("SellAll");
    WaitFor("Sell 0");
    EXPECT_GT(Own().Gold(), gold);
    // Five pieces, the placed table and four in storage, less the two sold leave three.
    OnServer([](::User& user) { EXPECT_EQ(House::Of(user).furniture.size(), 3u); });
}

TEST_F(HouseWindowsTest, FurnitureUpgradeCanBeFinishedWithDiamonds) {
    // Has to come before EnterFurnished(), whose join callback hands out the materials, the three
    // pets and the 100 diamonds only if this is set.
    hasMeans = true;
    EnterFurnished({{Chair, 22, 18, MidFloor}, {Sofa, 28, 18, MidFloor}});
    Tap("Edit");
    Wait(0.5);
    const auto begin = [&](int piece) {
        Tap(Home().GetPlacedFurniNodeList()[piece]->shower);
        Wait(0.5);
        Tap("Info/Idle/Upgrade");
        Wait(0.5);
    };
    begin(0);
    // The first attempt is made without choosing a pet, to see it turned down. The second one
    // below, with a pet selected, goes through.
    Tap("Start");
    WaitFor("More pets must help");
    Tap("OK");
    Wait(0.3);
    Tap(Target("LV.1").Nth(0));
    Wait(0.3);
    Picture("house_furniture_upgrade");
    // Read after the refused attempt, so the later comparison measures only what the accepted
    // start costs.
    const auto gold = Own().Gold();
    Tap("Start");
    WaitFor("Have it done at once");
    Wait(0.5);
    EXPECT_LT(Own().Gold(), gold);
    Picture("house_furniture_progress");
    Tap("Buy");
    Wait(1);
    // Goes from the node to the stored piece by its seq, so this checks the inventory's data
    // rather than what the scene shows.
    EXPECT_EQ(Home().FindFurniture(Home().GetPlacedFurniNodeList()[0]->seq)->furniData->furni_level, 2);
    // GiveMeans() sets 100 diamonds, so finishing at once has cost exactly one.
    EXPECT_EQ(AccountDataManager::Instance()->Dia(), 99);
}

TEST_F(HouseWindowsTest, HouseCanBeUpgradedAndExpanded) {
    hasMeans = true;
    EnterFurnished({{Chair, 22, 18, MidFloor}});
    Tap("Own/Upgrade");
    Wait(0.5);
    Tap(Target("LV.1").Nth(1));
    Wait(0.3);
    Tap("Materials/One/CommonSlotUI");
    Wait(0.3);
    Picture("house_upgrade");
    TapAt({0, 210});
    Wait(0.3); // the tap has closed the tooltip
    Tap("Start");
    WaitFor("Have it done at once");
    Wait(0.5);
    Picture("house_progress");
    Tap("CloseButton");
    // Lets the upgrade run out by itself instead of paying; the result window is expected when the
    // upgrade is opened again.
    Wait(61);
    Tap("Own/Upgrade");
    WaitFor("Your house has been upgraded");
    Wait(0.5);
    Picture("house_result");
    EXPECT_FALSE(Sees("See what it can hold now.")) << "this notice would cover the result window";
    Tap("OK");
    // The notice held back so far must appear once the result window is closed, so it is delayed
    // and not lost.
    WaitFor("See what it can hold now.");
    EXPECT_EQ(Home().houseData().houseGrade, 2);

    Tap("Own/Expand");
    Wait(0.5);
    Picture("house_expansion");
    Tap("New floor");
    WaitFor("Floor 2, with room");
    Wait(0.3);
    Picture("house_expansion_floor");
    Tap("Buttons/Ok");
    WaitFor("Your house has another floor");
    Wait(0.5);
    // The house began with widths {40, 0, 0}, where 0 stands for a floor that doesn't exist yet.
    EXPECT_EQ(Home().FloorCount(), 2);
    Tap("Own/Expand");
    Wait(0.5);
    // Compares only the horizontal position, with a tolerance of 1 unit: the check mark has to be
    // in the same column as the first floor's button.
    EXPECT_NEAR(PlaceOf("FloorCheck/Icon").x, PlaceOf("Floors/First").x, 1)
        << "the checked floor must be the one to be widened";
    Tap("Floor 1");
    Tap("Widen");
    Wait(0.2);
    Tap("Buttons/Ok");
    Wait(1);
    // Widening adds 8 columns, from 40 to 48. Index 0 is the ground floor, which the window calls
    // "Floor 1".
    EXPECT_EQ(Home().houseData().floorWidth[0], 48);
}

TEST_F(HouseWindowsTest, HouseInfoIsShownAndSkinCanBeChanged) {
    // Uses the full set of ten pieces from Room(), on which the 405 points below depend. Changing
    // a piece there changes this total.
    EnterFurnished(Room());
    // Gives the house two skins directly on the server, so that there is another one to change to.
    OnServer([](::User& user) { House::Of(user).skins = {1, 2}; });
    Tap("Describe");
    WaitFor("405 points");
    Wait(0.5);
    Picture("house_described");
    Tap("Next");
    Wait(0.3);
    Picture("house_described_deco", {"More", "CommonSlotUI"});
    Back();
    Wait(0.3);
    Tap("Floors");
    Wait(0.5);
    Tap(Target("LV.1").Nth(0));
    Wait(0.3);
    Picture("house_described_floors");
    Tap("Looks");
    Wait(0.5);
    Tap("Fields");
    WaitFor("This isn't available yet");
    Tap("OK");
    Wait(0.3);
    Tap("Skins");
    Wait(0.5);
    Picture("house_described_skins");
    // The third slot must lead to skin 1, one of the two given above.
    Tap(Target("Looks/CommonSlotUI").Nth(2));
    Wait(0.3);
    Tap("Use");
    WaitFor("Your house looks different now");
    EXPECT_EQ(Home().houseData().skin, 1);
}

TEST_F(HouseWindowsTest, PetsMoveInAndOutAgain) {
    hasMeans = true;
    EnterFurnished({{Chair, 26, 18, MidFloor}});
    Tap("Pets");
    Wait(0.7);
    Picture("house_pets_drawer");
    Tap(Target("LV.1").Nth(0));
    Wait(0.7);
    // The pet is already in the list of placed nodes while it is still being positioned, so index
    // 0 can be dragged before "Place" confirms it.
    DragTo(Home().GetPlacedPetNodeList()[0], {20, 21});
    Picture("house_pet_placing");
    Tap("Place");
    Wait(1);
    ASSERT_EQ(Home().GetPlacedPetNodeList().size(), 1u);
    OnServer([](::User& user) { EXPECT_EQ(House::Of(user).pets.size(), 1u); });
    // One pet fills this house of grade 1, so choosing a second must bring the notice and leave
    // the first alone.
    Tap(Target("LV.1").Nth(1));
    WaitFor("No more pets can live here");
    Wait(0.5);
    Tap("Drawer/Handle");
    Wait(0.5);
    Tap(Home().GetPlacedPetNodeList()[0]->shower);
    Wait(0.5);
    Picture("house_pet_placed");
    Wait(61); // the pet learns something meanwhile
    Tap("Claim");
    WaitFor("Your pet has learned");
    Wait(0.5);
    Tap(Home().GetPlacedPetNodeList()[0]->shower);
    Wait(0.5);
    Tap("Send back");
    Wait(1);
    // Checks that sending back removes the node from the scene as well. The HUD returns only after
    // the selection is left with Back().
    EXPECT_EQ(Home().GetPlacedPetNodeList().size(), 0u);
    Back();
    Wait(0.5);
    EXPECT_TRUE(Sees("Furnish"));
}

// The craft card leads nowhere yet and must say so, while the buy card takes the player out of the
// house and up to the seller, whose greeting ends the test.
TEST_F(HouseWindowsTest, PlayerIsLedToTheFurnitureSeller) {
    EnterFurnished({{Chair, 26, 18, MidFloor}});
    Tap("Find more");
    Wait(0.5);
    Picture("house_get");
    Tap("CraftCard/Go");
    WaitFor("This isn't available yet");
    Tap("OK");
    Wait(0.3);
    Tap("BuyCard/Go");
    Wait(8);
    ASSERT_TRUE(UntilScene(GameScene::Field));
    UntilPlaying(101);
    WaitFor("Four walls, a roof"); // the seller speaks
}

TEST_F(HouseWindowsTest, CancelledTripToTheSellerDoesNotContinue) {
    EnterFurnished({});
    Tap("Find more");
    Wait(0.5);
    Tap("BuyCard/Go");
    Wait(0.3);
    // Opening another window shortly after "Go" is what cancels the trip. The player must then
    // still be at home after two seconds.
    Tap("Edit");
    Wait(0.5);
    Back();
    Wait(2); // the player has cancelled the trip
    ASSERT_TRUE(Home().isMyHouse());
    Home().ExitHouse();
    UntilPlaying(101);
    Wait(1);
    const auto place = [] { return CharacterManager::Instance()->PlayerCharacter()->characterState->playerPosition.x; };
    // Leaving the house by hand must not revive the trip. The two readings are a second apart and
    // compared exactly, since a character who stands still keeps the same x.
    const float before = place();
    Wait(1);
    EXPECT_EQ(place(), before);
}

TEST_F(HouseWindowsTest, ClosedLikeSeasonIsExplained) {
    EnterFurnished({});
    // The server refuses the list with the code for a closed season, which both ranking windows
    // have to turn into an explanation.
    SetAnswer(Protocol::REQUEST_LIKE_RANK_LIST, [](auto&&...) { throw Refused{ResultCode::NOT_LIKE_SEASON}; });
    // Expects two notices in a row and confirms only the first. The second stays open, so the
    // caller has to tap OK itself or, as at the end, take the picture with it.
    const auto hear = [this] {
        WaitFor("Couldn't load the best-liked");
        Tap("OK");
        WaitFor("Houses aren't ranked at the moment");
    };
    OrvaneUIManager::OpenUIControl(UIControlType::GAME_POPUP_HOUSING_RANKING);
    Wait(1);
    Tap("Liked");
    hear();
    Tap("OK");
    Wait(0.5);
    Picture("house_ranking_no_season");
    Tap("CloseButton");
    Wait(0.5);
    OrvaneUIManager::OpenUIControl(UIControlType::GAME_POPUP_RANKING);
    Wait(1);
    Tap("HouseTab");
    Wait(1);
    Tap("Popular");
    hear();
    Picture("ranking_houses_no_season");
}

TEST_F(HouseWindowsTest, LikeSeasonIsShownInThePlayersTimeZone) {
    EnterFurnished({});
    // The row is const for the game, but the test needs fixed dates. The cast changes the shared
    // table row itself, so the windows opened below read these values.
    auto& season = const_cast<LikeSeasonData&>(*HousingDataManager::Instance()->GetSeasonDataByDate(ServerTime()));
    season.start_date = "2026-06-01 00:00:00"; // server time, which is nine hours ahead of UTC
    season.end_date = "2026-07-01 00:00:00";
    struct Phone {
        int zone; // hours ahead of UTC
        const char *first, *last;
    };
    // The season starts at 15:00 UTC on May 31, which is still May 31 in zone 0 but 03:00 on June
    // 1 in zone 12. The end is exclusive: midnight on July 1 shows as June 30 in zone 9, while in
    // zone 12 the last moment falls at about 03:00 on July 1.
    constexpr Phone phones[] = {
        {9, "2026-06-01", "2026-06-30"}, {0, "2026-05-31", "2026-06-30"}, {12, "2026-06-01", "2026-07-01"}};
    for (const Phone& phone : phones) {
        // Keeps the current instant and changes only the offset, given in seconds: zone 12 becomes
        // 43200.
        Clock::Hold(Clock::UtcMilliseconds(), phone.zone * 3600);
        OrvaneUIManager::OpenUIControl(UIControlType::GAME_POPUP_RANKING);
        Wait(1);
        Tap("HouseTab");
        Wait(1);
        Tap("Popular");
        Wait(1);
        EXPECT_EQ(Read("Season/Start"), phone.first) << phone.zone;
        EXPECT_EQ(Read("Season/End"), phone.last) << phone.zone;
        Tap("CloseButton");
        Wait(0.5);
    }
}

TEST_F(HouseWindowsTest, OpenRankingsStartOverInTheNewYear) {
    // 14:59 UTC is 23:59 in the server's zone, nine hours ahead. Joining and opening both windows
    // must take less than the minute that is left, or the first checks would already see the new
    // year.
    Clock::Hold(DateTime(2026, 12, 31, 14, 59).ToUnixMilliseconds(), 0); // a minute before midnight on the server
    EnterFurnished({});
    OnServer([](::User& user) { House::Of(user).SeasonLikes(3) = 777; });
    OrvaneUIManager::OpenUIControl(UIControlType::GAME_POPUP_HOUSING_RANKING);
    Wait(1);
    Tap("Liked");
    Wait(1);
    EXPECT_TRUE(Sees("777"));
    // Opens on top of the other ranking, which stays open, so both lists are on display when the
    // year changes.
    OrvaneUIManager::OpenUIControl(UIControlType::GAME_POPUP_RANKING);
    Wait(1);
    Tap("HouseTab");
    Wait(1);
    Tap("Popular");
    Wait(1);
    EXPECT_TRUE(Sees("777"));
    // Computes the time left until the server's next midnight, because the steps above have used
    // up part of the minute.
    Step((ServerTime().Date().AddDays(1) - ServerTime()).TotalSeconds());
    Wait(5);
    EXPECT_FALSE(Sees("777"));
    Picture("ranking_houses_new_year");
    Tap("CloseButton");
    Wait(0.5);
    // With the upper window closed, the one below must have dropped the old likes too, without
    // being reopened.
    EXPECT_FALSE(Sees("777"));
    Picture("house_ranking_new_year");
}

TEST_F(HouseWindowsTest, HousesAreRankedAndCanBeVisited) {
    EnterFurnished({{Chair, 26, 18, MidFloor}});
    OrvaneUIManager::OpenUIControl(UIControlType::GAME_POPUP_HOUSING_RANKING);
    Wait(1);
    Picture("house_ranking");
    // The order is Liked, Nicest, Liked, so each list is also shown right after the other one, and
    // the last pass leaves the Liked tab open for the picture.
    for (int i = 0; i < 3; i++) { // both tabs have the same number of rows
        Tap(i == 1 ? "Nicest" : "Liked");
        Wait(1);
        EXPECT_TRUE(Sees("Barley")) << i;
    }
    Picture("house_ranking_liked");
    Tap("CloseButton");
    Wait(0.5);
    OrvaneUIManager::OpenUIControl(UIControlType::GAME_POPUP_RANKING);
    Wait(1);
    Tap("HouseTab");
    Wait(1);
    Picture("ranking_houses");
    Tap("Popular");
    Wait(1);
    Picture("ranking_houses_liked");
    const auto rows = [] {
        return OrvaneUIManager::FindUIControlByUIView(UIControlType::GAME_POPUP_RANKING)
            ->Object().GetAllInChildren<HousingRankingTemplate>().size();
    };
    // The counts mean 46 other houses in pages of 20, 20 and 6, plus the own one. The repeated 47
    // shows that pulling at the end of the list adds no rows twice.
    for (const size_t expected : {21u, 41u, 47u, 47u}) { // 20 houses a page, and the player's own house at the top
        EXPECT_EQ(rows(), expected);
        // Scrolls down to the end with the wheel, then drags the list further up, which is what
        // must bring the next page before the following count.
        for (int i = 0; i < 24; i++) TurnWheel("Liked", -50);
        Drag("Liked", {0, 120});
        Wait(0.5);
    }
    for (int i = 0; i < 24; i++) TurnWheel("Liked", 50);
    Tap(Target("Visit").Nth(1));
    Wait(1);
    UntilHome();
    EXPECT_FALSE(Home().isMyHouse());
}

TEST_F(HouseWindowsTest, ShopSellsTheHouseThenFurnitureAndSkins) {
    UseScreen(1280, 720);
    Join({.level = 30, .gold = 5000});
    Wait(3);
    const auto open = [] { OrvaneUIManager::OpenUIControl(UIControlType::GAME_POPUP_HOUSING_SHOP); };
    open();
    WaitFor("A house of your own");
    Wait(0.5);
    // Without a house the furniture tab is closed, so the test has to buy the house first.
    Tap("Furniture");
    WaitFor("You have no house yet");
    Tap("OK");
    Wait(0.3);
    Tap("A house of your own");
    Wait(0.3);
    Picture("house_shop_house");
    Tap("Buy");
    WaitFor("The house is yours");
    Tap("OK");
    Wait(0.5);
    // 5000 less 3000 makes the house cost 2000 gold.
    EXPECT_EQ(Own().Gold(), 3000);
    // Edits the shared table row before the shop is opened again, so that the chair becomes an
    // offer that ends in 30 minutes.
    auto& chair = const_cast<HouseShopData&>(
        *HousingDataManager::Instance()->GetHouseShopDataByID(Chair, HouseShopData::Furniture));
    chair.end_time = ServerTime().AddMinutes(30).ToString("yyyy-MM-dd HH:mm:ss");
    open();
    WaitFor("Oak Chair");
    Wait(0.5);
    Tap("Oak Chair");
    Wait(0.3);
    Picture("house_shop");
    // Less than a second or so has passed since the end was set, and the started second is not
    // counted: 30 minutes read as 29 min 59 s. Two seconds later it must be 57, so the text counts
    // down while the window is open.
    EXPECT_TRUE(Sees("29 min 59 s left"));
    Wait(2);
    EXPECT_TRUE(Sees("29 min 57 s left"));
    Tap("Buy");
    WaitFor("It's all yours");
    Tap("OK");
    Wait(0.3);
    Tap("Oak Chair");
    // The chair is selected while the offer still runs and bought after 1800 more seconds, so the
    // end has to be checked on buying and not just on display.
    Step(30 * 60);
    Tap("Buy");
    WaitFor("This offer has ended.");
    Tap("OK");
    Wait(0.3);
    Tap("House");
    WaitFor("Log Lodge");
    Wait(0.3);
    Picture("house_shop_looks");
    Tap("Mint cottage");
    Wait(0.3);
    Tap("Buy");
    WaitFor("It's all yours");
    Tap("OK");
    Wait(0.5);
    EXPECT_FALSE(Sees("Mint cottage")) << "a look that is already owned must not be offered";
    // Only the first chair counts. The late attempt must not have added a second one, and the skin
    // isn't furniture.
    OnServer([](::User& user) { EXPECT_EQ(House::Of(user).furniture.size(), 1u); });

    // What doesn't fit into the storage is sent by mail.
    InducingObject::StopInducing(E_SHORTCUT_ORDER_TYPE::MAIL);
    // Marks the reply instead of filling up the storage. Guidance to the mailbox was stopped just
    // before, so the last check holds only if this purchase starts it.
    ChangeAnswer(Protocol::REQUEST_BUY_HOUSE_SHOP, [](auto&, auto&, GSObject& reply) { reply.PutByte("m", 1); });
    Tap("Furniture");
    Wait(0.3);
    Tap("Flower Vase");
    Wait(0.3);
    Tap("Buy");
    WaitFor("your mailbox");
    EXPECT_TRUE(InducingObject::IsNowInducing(E_SHORTCUT_ORDER_TYPE::MAIL));
}

// The gold would be enough for the 2000 the house costs, so the level is the only thing in the
// way. Confirming the notice must not leave the shop open.
TEST_F(HouseWindowsTest, HouseNeedsLevelTwenty) {
    Join({.level = 5, .gold = 5000});
    Wait(3);
    OrvaneUIManager::OpenUIControl(UIControlType::GAME_POPUP_HOUSING_SHOP);
    WaitFor("before level 20");
    Tap("OK");
    Wait(0.5);
    EXPECT_FALSE(Sees("Housing shop"));
}

/// An edition in which diamonds have another icon.
class JapaneseHouseTest : public HouseWorld {
protected:
    JapaneseHouseTest() : HouseWorld(Start{.edition = ProjectType::Halden_Japan}) {}
};

// Buys the house on the server during the join, so the shop opens with furniture at once. At least
// two sprites must use the edition's icon; a single one isn't enough.
TEST_F(JapaneseHouseTest, ShopShowsTheEditionsDiamondIcon) {
    UseScreen(1280, 720);
    Join({.level = 30, .more = [](::User& user, OwnedCharacter&) { House::Of(user).Buy(50001); }});
    Wait(3);
    OrvaneUIManager::OpenUIControl(UIControlType::GAME_POPUP_HOUSING_SHOP);
    Wait(1);
    Tap("Paper Lantern");
    Wait(0.5);
    Picture("house_shop_japan");
    const auto window = OrvaneUIManager::FindUIControlByUIView(UIControlType::GAME_POPUP_HOUSING_SHOP);
    const auto sprites = window->Object().GetAllInChildren<Kit2dSprite>();
    EXPECT_GT(std::ranges::count(sprites, "jpn_dia", [](const auto& each) { return each->SpriteName(); }), 1);
}

TEST_F(HouseWindowsTest, PreviewPictureIsDownloadedOrReportedMissing) {
    UseScreen(1280, 720);
    Join({.level = 30});
    Wait(3);
    Files files({0, identity.certificate, identity.key, "sample/web"});
    files.SetFolder("/webimages", AppFolders::Assets() + "/HousePreviews");
    Net().orvaneServerInfo.webImgFormat2 = files.Url("/webimages/{0}_{1}.png");
    // Creates the preview by itself under the UI root, without the shop around it. The whole tree
    // then gets the UI layer, children included.
    const auto object = Instantiate(Resources::Load<SceneObject>("Public/UI/POPUP/housing/HousingPreviewUI"),
                                    OrvaneUIManager::Instance()->uiRoot);
    object->SetLayerOfTree(Layers::ByName("UI"));
    const auto preview = object->Get<HousingPreviewUI>();
    const auto show = [&](int kind) {
        preview->StartLoadPreview(*HousingDataManager::Instance()->GetHouseShopDataByID(kind, 0));
        // Waits for the first text other than "0%", which may be progress, an empty text or an
        // error. The extra 0.3 seconds let it settle before it is read.
        Until([&] { return Read("Progress") != "0%"; });
        Wait(0.3);
    };
    show(Chair);
    Picture("house_preview", {"uiItem"});
    EXPECT_EQ(Read("Progress"), "");
    // Nothing is served under this path, so the download fails. The rug is used because the
    // chair's picture has been loaded already and could hide the failure.
    Net().orvaneServerInfo.webImgFormat2 = files.Url("/elsewhere/{0}_{1}.png");
    show(Rug_);
    Picture("house_preview_missing", {"uiItem"});
    EXPECT_EQ(Read("Progress"), "There is no picture of it.");
}

TEST_F(HouseWindowsTest, HudStaysInTheCornersOnAnyScreen) {
    EnterFurnished({{Chair, 26, 18, MidFloor}});
    UseScreen(1024, 768);
    Wait(1);
    Picture("house_tablet");
    // Goes from a narrow 4:3 screen to a very wide one without leaving the house, so the HUD has
    // to rearrange itself while it is shown.
    UseScreen(1600, 720);
    Tap("Furnish");
    Wait(1);
    Picture("house_wide_drawer");
    Tap("Drawer/Handle");
    Wait(1);
    Picture("house_wide_editing");
    EXPECT_LT(PlaceOf("Arrows/Left").x, -450) << "the arrow should be near the edge";
}

TEST_F(HouseWindowsTest, FurnitureFollowsASwipeFasterThanAFrame) {
    EnterFurnished({});
    GiveFurniture({Lantern});
    // Fetches the storage again, since GiveFurniture() changed it on the server after the client
    // had entered the house.
    Home().GetHousingInven({});
    Wait(0.3);
    Tap("Furnish");
    Wait(0.5);
    Tap("LV.1");
    Wait(0.5);
    const auto lantern = Node("FurniPref_3");
    Press(PlaceOf(lantern->shower->uiItem));
    const Vector2 from = Input::Touches().at(0).position;
    // Both events arrive before a frame runs, so the whole movement must be taken from the
    // position of the final touch. 250 units are about 19 rows at 12.8 each, which lifts the
    // lantern towards the ceiling, its layer in Room(). If the movement were lost, "Place" would
    // stay disabled.
    Input::Feed({0, Touch::Phase::Moved, from + Vector2{0, 250}});
    Input::Feed({0, Touch::Phase::Ended, from + Vector2{0, 250}});
    Wait(0.3);
    EXPECT_TRUE(CanTap("Place"));
}

// Places twelve pieces at random on two floors, saves, leaves and comes back. The house rebuilt
// from the server's data must match the one that was left.
TEST_F(HouseWindowsTest, RandomLayoutIsRestoredExactly) {
    EnterFurnished({}, {48, 40, 0}, 3);
    GiveFurniture({Table, Vase, Sofa, Chair, Lamp, Rug_, Shelf, Clock, Fern, Lantern, Curtains, Painting});
    Home().GetHousingInven({});
    Wait(0.3);
    // The seed is fixed and the numbers are reduced by hand, because std::uniform_int_distribution
    // may give different results on different platforms while std::mt19937 doesn't.
    std::mt19937 random(7);
    // Both ends are included: pick(18, 45) takes the remainder by 28, which gives 0 to 27, and
    // adds 18.
    const auto pick = [&](int from, int to) {
        return from + static_cast<int>(random() % static_cast<unsigned>(to - from + 1));
    };
    for (const auto& piece : *AccountDataManager::Instance()->AccountHouse->furnitureInvenDataList) {
        const auto node = FObjectSystem::Instance()->CreateFurniture(piece->seq, *piece->furniData, piece->appearanceID,
                                                                     {20, 10}, 0, None, false);
        HousingLayerType layer = None;
        // Tries random cells on either floor until a layer accepts the piece; None means it
        // doesn't fit there. The limit turns a piece without room into a failed assertion instead
        // of an endless loop.
        for (int tries = 0; tries < 3000 && layer == None; tries++) {
            node->MoveTo({pick(18, 45), pick(0, 30)}, pick(0, 1), node->Layer());
            layer = EditingModeGridShower::ChooseLayer(*node->physicsComp);
        }
        ASSERT_NE(layer, None) << piece->GetName();
        node->MoveTo(node->Floor(), layer);
        // Has to happen before the next piece is tried, because this is what makes the cells count
        // as taken.
        node->physicsComp->PutInNode();
    }
    // Also checks that each piece is valid, both before saving and after the return. The vectors
    // are compared element by element, so the order of the nodes must survive as well.
    const auto layout = [] {
        std::vector<std::tuple<int64_t, int, int, int, HousingLayerType>> places;
        for (const auto& node : Home().GetPlacedFurniNodeList()) {
            EXPECT_TRUE(node->physicsComp->IsValid) << node->Object().name;
            places.emplace_back(node->seq, node->Floor(), node->Cell().x, node->Cell().y,
                                node->physicsComp->LayerNodePlaced());
        }
        return places;
    };
    const auto left = layout();
    bool isSaved = false;
    Home().ApplyFurniturePlacing([&](int, int) { isSaved = true; });
    Wait(1);
    EXPECT_TRUE(isSaved);
    Home().ExitHouse();
    UntilPlaying(101);
    Wait(1);
    GoHome();
    EXPECT_EQ(layout(), left);
}

// Breaks the connection in the middle of a move, when the editor has replaced the usual controls.
// After a new login the normal HUD must be back, with nothing left of the editor.
TEST_F(HouseWindowsTest, LostConnectionRestoresTheControls) {
    EnterFurnished({{Table, 20, 18, MidFloor}});
    Tap("Furnish");
    WaitFor("1/40");
    Wait(0.5);
    Tap("Drawer/Handle");
    Wait(0.5);
    Tap(Standing(Table)->shower);
    Wait(0.3);
    Tap("Move");
    Wait(0.3);
    // in a house, a restart of the connection leads to the title screen
    Net().Execute_RestartApp(eNetworkConnectType::DEFAULT);
    ASSERT_TRUE(UntilScene(GameScene::Login));
    Wait(1);
    Join({.level = 30});
    Wait(3);
    EXPECT_TRUE(Sees("Quests") && !Sees("Put away"));
    const float before = StageMapCamera::Main()->Object().Position().x;
    // Shifts the character by 3 units and gives the camera two seconds. A camera still held by the
    // editor would keep its old x.
    Me().playerMovement->Init(Me().Object().Position() + Vector3{3, 0, 0});
    Wait(2);
    EXPECT_NE(StageMapCamera::Main()->Object().Position().x, before) << "the camera must follow the character again";
}

TEST_F(HouseWindowsTest, FloorCanBeResizedAtItsEnd) {
    EnterFurnished({{Table, 20, 18, MidFloor}});
    // Columns of this floor run from 0 to 39, so 38 is right before its end, where the buttons for
    // resizing appear.
    StandAt(38, 22);
    Wait(2);
    Picture("house_end");
    BattleFieldUI::Instance()->m_pushBarUI->AddOrder({E_PUSHBAR_ORDER_TYPE::ITEM, {4}});
    WaitFor("Free slots: 4");
    Wait(0.5);
    Tap("Size/Widen"); // the notice doesn't cover this button
    WaitFor("Widen floor 1?");
    // Server and client each keep their own count of gold, and both have to be set: one decides
    // whether the purchase is possible, the other what the windows show.
    const auto haveGold = [&](int gold) {
        OnServer([=](::User& user) { PlayedBy(user).gold = gold; });
        Own().SetGold(gold);
    };
    haveGold(HouseResizing::Price(HouseResizing::Change::Widen)); // exactly the price
    Wait(0.3);
    Tap("OK");
    WaitFor("The floor is wider now");
    Wait(1);
    EXPECT_EQ(Home().houseData().floorWidth[0], 48);
    haveGold(HouseResizing::Price(HouseResizing::Change::Narrow));
    // Column 37 is within the 40 columns that remain after narrowing, so the character keeps
    // ground under its feet.
    StandAt(37, 22);
    Wait(2);
    Tap("Size/Narrow");
    WaitFor("Narrow floor 1?");
    Wait(0.3);
    Tap("OK");
    WaitFor("The floor is narrower now");
    EXPECT_EQ(Home().houseData().floorWidth[0], 40);
}

TEST_F(HouseWindowsTest, EditorChangesFloorsHidesLayersAndExtendsStorage) {
    hasMeans = true;
    // The shelf is on floor 1, one above the ground. EnterFurnished() stores its row as 32 + 12 =
    // 44.
    EnterFurnished({{Table, 20, 18, MidFloor}, {Painting, 22, 8, Wall}, {Shelf, 22, 12, BackFloor, 1}}, {48, 40, 0}, 3);
    Tap("Furnish");
    WaitFor("3/40");
    Wait(0.5);
    Tap("More");
    WaitFor("Make more room at once?");
    Wait(0.3);
    Tap("OK");
    // The number of pieces stays at 3 while the limit grows by 5, without leaving the drawer.
    WaitFor("3/45");
    Tap("Filter/dropDownButton");
    Wait(0.3);
    Tap("Floor 2");
    Wait(0.3);
    Picture("house_filter");
    EXPECT_EQ(Read("Filter/dropDownButton"), "Floor 2");
    // Only the shelf is upstairs, so the filter must leave one entry marked as placed out of
    // three.
    EXPECT_EQ(std::ranges::count(Shown(), "Placed"), 1);
    Tap("Drawer/Handle");
    Wait(0.5);
    Tap("Arrows/Up");
    WaitFor("2F");
    Wait(1);
    // Hides the layers at the back, the shelf's BackFloor among them. Its node becomes inactive
    // but stays placed, and leaving the editor must show it again.
    Tap("Buttons/Back");
    Wait(0.3);
    Picture("house_upstairs");
    EXPECT_FALSE(Standing(Shelf)->Object().ActiveSelf());
    Back();
    Wait(1);
    EXPECT_TRUE(Standing(Shelf)->Object().ActiveSelf()) << "all layers are visible again";
}

} // namespace
