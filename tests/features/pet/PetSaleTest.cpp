#include "tests/features/pet/PetWindowTest.h"

using testing::UnorderedElementsAre;

namespace {

struct PetSaleTest : PetWindowTest {};

TEST_F(PetSaleTest, PetsAreSoldTogetherAndCanBeBoughtBack) {
    Enter({9003}, {9001, 9011, 9031, 9001});
    Tap("sellBulkBtn");
    Wait(0.5);
    Picture("pets_bulk_sale");
    Tap("btnSelect");
    Wait(0.2);
    Tap("btnSell");
    WaitFor("Sell");
    Tap("OK");
    Wait(0.5);
    EXPECT_THAT(Kinds(Pets().UserPetList), UnorderedElementsAre(9031));
    EXPECT_EQ(Own().Gold(), 160);
    ExpectTheSameOnTheServer();
    Tap("Sold");
    Wait(0.5);
    Picture("pets_buy_back");
    Tap(Target("buyBtn").Nth(0));
    Wait(0.5);
    EXPECT_EQ(Pets().UserPetList.size(), 2u);
    ExpectTheSameOnTheServer();
    Back();
    Wait(0.3);
    EXPECT_EQ(page->listUI->Shown().size(), 3u);
}

TEST_F(PetSaleTest, RefusedSaleKeepsAllPets) {
    Enter({}, {9001, 9011});
    OnServer([](::User& user) { Belongings::Of(user).pets.clear(); });
    bool isSold = false;
    Pet_InventoryUI::SellBulkPets({Listed(9001)->m_nSeq}, [&] { isSold = true; });
    Wait(0.5);
    EXPECT_FALSE(isSold);
    EXPECT_EQ(Pets().UserPetList.size(), 2u);
}

TEST_F(PetSaleTest, PetCanBeReleased) {
    Enter({9003}, {9001, 9011});
    Back();
    Wait(0.3);
    Tap("Menu");
    Wait(0.3);
    Tap("Pets");
    Wait(0.5); // opens the window as a player would
    window = As<PetUI>(OrvaneUIManager::FindUIControlByUIView(UIControlType::WINDOW_PET));
    page = window->InventoryUI();
    page->SentDeletePetReq(Listed(9011), Own().CID);
    Wait(0.3);
    page->SentDeletePetReq(Listed(9003), Own().CID);
    Wait(0.3);
    EXPECT_THAT(Kinds(page->listUI->Shown()), UnorderedElementsAre(9001));
    ExpectTheSameOnTheServer();
}

} // namespace
