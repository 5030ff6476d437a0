/*
 * Sends the requests of a house through its buttons and checks that neither a refusal nor a double
 * tap does harm. Ask does this for one button: it has the request refused, then repeats it with a
 * slow server and two taps, and finally compares the balances of both sides. The tests are chains
 * of such calls, and each starts from the window and the state the last one left, so their order
 * can't be changed freely. Visiting and opening the shop have no button of that kind and are
 * refused by hand.
 */
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "tests/features/housing/HouseWorld.h"
#include "user/pets/AccountPetInfo.h"
#include "user/pets/UserPetData.h"

namespace {

/// Every request in a house can be refused, and is sent only once however often its button is tapped.
class HouseRequestsTest : public HouseWorld {
protected:
    using Deed = std::function<void()>;
    using Test = std::function<bool()>;

    /// `lead` brings the button to the screen. First the server refuses the request; then it answers late, and the
    /// button is tapped again meanwhile.
    void Ask(const Protocol* command, const Deed& lead, const Target& button, const Test& isDone) {
        SCOPED_TRACE(command->Key);
        // A refused request must cost nothing, so the client's balance is compared with this
        // afterwards.
        const auto before = Purse();
        WhileRefused(command, [&] {
            lead();
            Tap(button);
            Wait(0.5);
            // Some refusals bring up a message, which would cover the button in the second part.
            if (!Popups().empty()) {
                Back();
                Wait(0.3);
            }
        });
        EXPECT_FALSE(isDone()) << "the request was refused";
        EXPECT_EQ(Purse(), before);

        // The window may have closed after the refusal. It is opened again only if the button is
        // out of reach.
        if (!CanTap(button)) lead();
        // The place is kept because the button may vanish with the first tap, and the second has
        // to hit the same spot all the same.
        const Vector2 place = PlaceOf(button);
        // Watching starts after the refusal, so the refused request isn't counted.
        const auto& asked = Watch(command);
        // The server holds its answers back until CatchUp, so the second tap falls into the time
        // when the first request is still open.
        OnServer([](::User& user) { user.Lag(); });
        TapAt(place);
        TapAt(place);
        Wait(0.2);
        OnServer([](::User& user) { user.CatchUp(); });
        Wait(0.7);
        EXPECT_EQ(asked.size(), 1u);
        EXPECT_TRUE(isDone());

        std::pair<int, int> paid;
        OnServer([&](::User& user) { paid = {PlayedBy(user).gold, Belongings::Of(user).freeDia}; });
        EXPECT_EQ(Purse(), paid) << "client and server must have the same balance";
    }
    // This is what the client believes it has. The server's amounts are read separately in Ask.
    static std::pair<int, int> Purse() {
        return {static_cast<int>(Own().Gold()), AccountDataManager::Instance()->Dia()};
    }
    static int WidthOf(int floor) { return Home().houseData().floorWidth[floor]; }
};

TEST_F(HouseRequestsTest, HouseRequestsHandleRefusalsAndDoubleTaps) {
    hasMeans = true;
    EnterFurnished({{Chair, 22, 18, MidFloor}});
    Ask(
        Protocol::REQUEST_UPGRADE_HOUSE,
        [&] {
            Tap("Own/Upgrade");
            Wait(0.5);
            Tap(Target("LV.1").Nth(1));
            Wait(0.3);
        },
        "Start", [] { return Home().IsUpgradingHouse(); });
    OnServer([](::User& user) {
        EXPECT_EQ(std::ranges::count(PlayedBy(user).items, Hat, &OwnedItem::id), 1)
            << "the hat isn't a material, so it must not be used up";
    });
    // The window with the button is already open after the last step, so nothing has to lead to
    // it.
    Ask(
        Protocol::REQUEST_UPGRADE_HOUSE_COMP, [] {}, "Buy", [] { return Home().houseData().houseGrade == 2; });
    WaitFor("Your house has been upgraded");
    Tap("OK");
    Wait(0.5);

    Ask(
        Protocol::REQUEST_HOUSE_EXTEND,
        [&] {
            Tap("Own/Expand");
            Wait(0.3);
            Tap("New floor");
            Wait(0.3);
        },
        "Buttons/Ok", [] { return Home().FloorCount() == 2; });
    // The steps are returned and run later, so the button's name is captured by value. It would be
    // gone if it were captured by reference.
    const auto choose = [&](const char* change) {
        return [=, this] {
            Tap("Own/Expand");
            Wait(0.3);
            Tap(change);
            Wait(0.2);
        };
    };
    // Widening takes the first floor from 40 to 48 cells, and narrowing takes it back, so the
    // second call depends on the first.
    Ask(Protocol::REQUEST_HOUSE_EXTEND, choose("Widen"), "Buttons/Ok", [] { return WidthOf(0) == 48; });
    Ask(Protocol::REQUEST_HOUSE_EXTEND, choose("Narrow"), "Buttons/Ok", [] { return WidthOf(0) == 40; });

    // The server is given this background directly, and the client learns of it through the
    // window.
    OnServer([](::User& user) { House::Of(user).backgrounds = {1}; });
    const auto background = [&] {
        Tap("Describe");
        Wait(0.3);
        Tap("Looks");
        Wait(0.3);
        Tap(Target("Looks/CommonSlotUI").Nth(2));
        Wait(0.3);
    };
    Ask(Protocol::REQUEST_SELECT_HOUSE_SKIN, background, "Use", [] { return Home().houseData().bg == 1; });
    Picture("house_background");
}

TEST_F(HouseRequestsTest, FurnitureRequestsHandleRefusalsAndDoubleTaps) {
    hasMeans = true;
    EnterFurnished({{Chair, 22, 18, MidFloor}});
    GiveFurniture({Vase, Sofa});
    const auto chair = Home().GetPlacedFurniNodeList()[0];
    // The piece is looked up again by its number each time, so the check sees the data as they are
    // after the request.
    const auto piece = [seq = chair->seq] { return Home().FindFurniture(seq); };
    Tap("Edit");
    Wait(0.5);
    Ask(
        Protocol::REQUEST_UPGRADE_FURNI,
        [&] {
            Tap(chair->shower);
            Wait(0.5);
            Tap("Info/Idle/Upgrade");
            Wait(0.5);
            Tap(Target("LV.1").Nth(0));
            Wait(0.3);
        },
        "Start", [&] { return piece()->IsUpgrading(); });
    Ask(Protocol::REQUEST_UPGRADE_FURNI_COMPLETE, [] {}, "Buy", [&] { return piece()->furniData->furni_level == 2; });
    Back();
    Wait(0.5);

    const auto count = [] { return AccountDataManager::Instance()->AccountHouse->furnitureInvenDataList->size(); };
    Ask(
        Protocol::REQUEST_SELL_FURNITURE,
        [&] {
            Tap("Sell");
            Wait(0.5);
            Tap(Target("LV.1").Nth(0));
            Wait(0.3);
        },
        "SellAll", [&] { return count() == 2; });
    // Of three pieces one has been sold, which leaves the two shown as 2/40 below. Expanding adds
    // five places.
    Back();
    Wait(0.5);
    Tap("Furnish");
    WaitFor("2/40");
    Wait(0.5);
    Ask(
        Protocol::REQUEST_FURNI_INVEN_EXPAND,
        [&] {
            Tap("More");
            Wait(0.5);
        },
        "OK", [&] { return Sees("2/45"); });
}

TEST_F(HouseRequestsTest, PetRequestsHandleRefusalsAndDoubleTaps) {
    hasMeans = true;
    EnterFurnished({{Chair, 30, 18, MidFloor}});
    const auto pets = [] { return Home().GetPlacedPetNodeList(); };
    const auto exp = [&] { return Home().FindPet(pets()[0]->seq)->m_nLevelExp; };
    Tap("Pets");
    Wait(0.7);
    Tap(Target("LV.1").Nth(0));
    Wait(0.7);
    // The pet has to be over a free place before it can be put down, so it is dragged there before
    // the request is tested.
    DragTo(pets()[0], {20, 21});
    Ask(Protocol::REQUEST_GROWTH_PET, [] {}, "Place", [&] { return pets()[0]->physicsComp->IsPlaced(); });
    Tap("Drawer/Handle");
    Wait(0.5);
    Tap(pets()[0]->shower);
    Wait(0.5);
    Tap("Move");
    Wait(0.5);
    DragTo(pets()[0], {24, 21});
    Ask(Protocol::REQUEST_GROWTH_PET_MOVE, [] {}, "Place", [&] { return pets()[0]->physicsComp->IsPlaced(); });
    OnServer([](::User& user) { EXPECT_EQ(House::Of(user).pets.front().column, 24); });
    // The pet has to grow for a while before anything can be claimed, and just over a minute is
    // enough.
    Wait(61);
    Tap("Drawer/Handle");
    Wait(0.5);
    // The experience is read only now, right before the claim, so that the comparison shows what
    // the claim itself has added.
    const int before = exp();
    Ask(
        Protocol::REQUEST_GROWTH_PET_COMPLETE,
        [&] {
            Tap(pets()[0]->shower);
            Wait(0.5);
        },
        "Claim", [&] { return exp() > before; });
    Ask(
        Protocol::REQUEST_GROWTH_PET_END,
        [&] {
            Tap(pets()[0]->shower);
            Wait(0.5);
        },
        "Send back", [&] { return pets().empty(); });
}

TEST_F(HouseRequestsTest, ShopRequestsHandleRefusalsAndDoubleTaps) {
    UseScreen(1280, 720);
    Join({.level = 30, .gold = 5000, .more = [](::User& user, OwnedCharacter&) { House::Of(user).Buy(50001); }});
    Wait(3);
    const auto open = [&] {
        OrvaneUIManager::OpenUIControl(UIControlType::GAME_POPUP_HOUSING_SHOP);
        Wait(0.5);
    };
    // The shop asks for this list while it opens. After the refusal it is closed and opened again,
    // so that the list is requested a second time.
    WhileRefused(Protocol::REQUEST_MY_HOUSE_SKIN_LIST, open);
    if (!Popups().empty()) {
        Back();
        Wait(0.3);
    }
    Tap("CloseButton");
    Wait(0.5); // without the seller's list there is nothing else to do here
    open();
    // The pieces are counted on the server, because the client's inventory needn't have been
    // loaded here.
    const auto owned = [&] {
        size_t pieces = 0;
        OnServer([&](::User& user) { pieces = House::Of(user).furniture.size(); });
        return pieces;
    };
    Ask(
        Protocol::REQUEST_BUY_HOUSE_SHOP,
        [&] {
            Tap("Oak Chair");
            Wait(0.3);
        },
        "Buy", [&] { return owned() == 1; });
}

TEST_F(HouseRequestsTest, VisitRequestsHandleRefusalsAndDoubleTaps) {
    EnterFurnished({});
    constexpr int best = 900'000;
    const auto visit = [] { HouseCommands::EnterHouse(best, best, "Barley"); };
    WhileRefused(Protocol::REQUEST_ENTER_HOUSE, [&] {
        visit();
        Wait(1);
    });
    // After a refused visit the player must still be in their own house, with its buttons working.
    EXPECT_TRUE(Home().isMyHouse() && Sees("Furnish"));
    // Two visits in a row stand for a double tap, and the player must still arrive properly in the
    // other house.
    visit();
    visit();
    UntilHome();
    EXPECT_FALSE(Home().isMyHouse());
    const int likes = Home().houseData().likePoint;
    Ask(Protocol::REQUEST_LIKE_HOUSE, [] {}, "Like", [&] { return Home().houseData().likePoint == likes + 1; });
}

} // namespace
