#include "features/detail/CommonDetail.h"
#include "features/pet/window/PetInfoSlot.h"
#include "features/pet/window/PetServices.h"
#include "game/autoplay/PlayerAutoSettings.h"
#include "tests/features/pet/PetWindowTest.h"
#include "user/slots/lists/SlotListUI.h"

using testing::ElementsAre, testing::IsEmpty, testing::Pair;

namespace {

TEST_F(PetWindowTest, PetsAreSortedAndFilteredByElement) {
    Enter({9003}, {9001, 9031, 9021, 9014, 9041});
    EXPECT_THAT(Kinds(page->listUI->Shown()), ElementsAre(9003, 9001, 9031, 9021, 9014, 9041));
    EXPECT_EQ(Read("petListOwnCount"), "6/20");
    Picture("pet_window");
    Tap("As found");
    Wait(0.2);
    Tap("Rarest");
    Wait(0.2);
    EXPECT_THAT(Kinds(page->listUI->Shown()), ElementsAre(9003, 9041, 9031, 9014, 9021, 9001));
    Tap("Wind");
    Wait(0.2);
    EXPECT_THAT(Kinds(page->listUI->Shown()), ElementsAre(9041, 9001));
    Tap("Combine");
    WaitFor("available");
    Tap("OK");
    Wait(0.3);
    EXPECT_EQ(window->State(), E_PET_UI_STATE::Main);
    window->isPetUILocked = true;
    Back();
    Wait(0.3);
    EXPECT_TRUE(Sees("Rarest"));
    window->isPetUILocked = false;
    Back();
    Wait(0.3);
    EXPECT_FALSE(Sees("Rarest"));
}

TEST_F(PetWindowTest, NewPetAppearsInTheOpenList) {
    Enter({9003}, {9001});
    Pets().AddNewUserPetData(AccountPetInfo::MakeNewUserPetDataByPetID(9021, Listed(9001)), true);
    Wait(0.1);
    EXPECT_THAT(Kinds(page->listUI->Shown()), testing::UnorderedElementsAre(9003, 9001, 9021));
}

TEST_F(PetWindowTest, PetCanBeEquippedSwappedAndRemoved) {
    Enter({9003}, {9001, 9011, 9002, 9041});
    Choose(9001);
    Picture("pet_details");
    Tap("Equip");
    Wait(0.3);
    EXPECT_TRUE(page->infoUI->petInfoSlot[1]->IsPointedAt());
    EXPECT_TRUE(Sees("Tap the place"));
    Picture("pet_positions");
    const Vector2 second = PlaceOf(page->infoUI->petInfoSlot[1]);
    for (const double pause : {0.1, 0.5}) { // a double tap
        TapAt(second);
        Wait(pause);
    }
    EXPECT_EQ(page->listUI->Shown().size(), 5u) << "the list must show all pets again, not only those of one element";
    EXPECT_THAT(Kinds(Pets().CurrentUserPetEquipDataList()), ElementsAre(9003, 9001));
    EXPECT_TRUE(page->infoUI->petInfoSlot[0]->setMarkGO->ActiveSelf());
    EXPECT_TRUE(page->infoUI->petInfoSlot[1]->comboMarkGO->ActiveSelf());
    Picture("pets_worn");

    const auto& sent = Watch(Protocol::REQUEST_EQUIP_PET);
    Choose(9002);
    Tap("Equip");
    Wait(0.2);
    Tap(page->infoUI->petInfoSlot[2]); // this position isn't possible, as a pet of the same kind is worn
    WaitFor("already");
    Tap("OK");
    Wait(0.3);
    EXPECT_THAT(sent, IsEmpty());
    Tap("Equip");
    Wait(0.2);
    EXPECT_TRUE(page->infoUI->petInfoSlot[1]->IsPointedAt()) << "the new pet may replace the one of its kind";
    EXPECT_FALSE(page->infoUI->petInfoSlot[2]->IsPointedAt());
    Tap(page->infoUI->petInfoSlot[1]);
    Wait(0.5);
    EXPECT_THAT(Kinds(Pets().CurrentUserPetEquipDataList()), ElementsAre(9003, 9002));
    Choose(9011);
    Tap("Equip");
    Wait(0.2);
    Tap(page->infoUI->petInfoSlot[0]);
    Wait(0.5);
    ASSERT_EQ(sent.size(), 2u);
    EXPECT_TRUE(sent[1]->ContainsKey("4")) << "the request must name the replaced pet";
    EXPECT_THAT(Kinds(Pets().CurrentUserPetEquipDataList()), ElementsAre(9011, 9002));

    Choose(9002);
    Tap("Take off");
    Wait(0.5);
    EXPECT_THAT(Kinds(Pets().CurrentUserPetEquipDataList()), ElementsAre(9011));
    ExpectTheSameOnTheServer();
}

TEST_F(PetWindowTest, ButtonWorksAgainAfterARefusal) {
    Enter({}, {9001});
    const int64_t serial = Listed(9001)->m_nSeq;
    // On the server the pet is busy, so the request is refused.
    OnServer([&](::User& user) { Belongings::Of(user).Pet(serial).cid = -1; });
    Choose(9001);
    Tap("Equip");
    Wait(0.2);
    Tap(page->infoUI->petInfoSlot[0]);
    Wait(0.5);
    Tap("OK");
    Wait(0.3);
    EXPECT_THAT(Kinds(Pets().CurrentUserPetEquipDataList()), IsEmpty());
    OnServer([&](::User& user) { Belongings::Of(user).Pet(serial).cid = 0; });
    Tap(page->infoUI->petInfoSlot[0]);
    Wait(0.5);
    EXPECT_THAT(Kinds(Pets().CurrentUserPetEquipDataList()), ElementsAre(9001));
}

TEST_F(PetWindowTest, PetIsSoldUnlessLocked) {
    Enter({}, {9001, 9011});
    const auto press = [](int button) { return CommonDetail::Instance()->GetButtonHandle(button).UIItem; };
    constexpr int sell = 1, lock = 2;
    Choose(9001);
    Tap(press(lock));
    Wait(0.3);
    Tap(press(sell));
    Wait(0.3);
    EXPECT_FALSE(Sees("Sell Pip?"));
    Tap(press(lock));
    Wait(0.3);
    Tap(press(sell));
    WaitFor("Sell Pip?");
    Tap("OK");
    Wait(0.5);
    EXPECT_THAT(Kinds(Pets().UserPetList), ElementsAre(9011));
    EXPECT_EQ(Own().Gold(), 50);
    ExpectTheSameOnTheServer();
}

TEST_F(PetWindowTest, FirstExpansionIsFreeThenCostsDiamonds) {
    Enter({}, {9001}, [](::User& user) { Belongings::Of(user).freeDia = 100; });
    Tap("addItemBtn");
    Wait(0.3);
    EXPECT_EQ(Read("petListOwnCount"), "1/21");
    EXPECT_EQ(page->listUI->Object().GetInChildren<SlotListUI>()->SlotList().size(), 21u);
    EXPECT_EQ(PetServices::ExpansionPrice(), 60);
    Tap("addItemBtn");
    Wait(0.3);
    Picture("pet_room");
    Tap("OK");
    Wait(0.5);
    EXPECT_EQ(Read("petListOwnCount"), "1/22");
    EXPECT_EQ(AccountDataManager::Instance()->Dia(), 40);
}

TEST_F(PetWindowTest, OtherCharactersCanWearPetsToo) {
    int second = 0;
    Enter({9003}, {9041, 9021},
          [&](::User& user) { second = Belongings::Of(user).AddCharacter(user.world, "Second", 1, 1).cid; });
    AccountDataManager::Instance()->RequestCharList();
    Wait(0.3);
    Tap("Arrow_R");
    Wait(0.3);
    EXPECT_EQ(page->infoUI->Cid(), second);
    const auto order = [] {
        std::vector<int> order;
        for (const auto& skill : (*PlayerAutoSettings::Instance()->m_CurrAutoSetting)->m_AutoSettingList)
            order.push_back(skill.GetPriority());
        return order;
    };
    const std::vector<int> before = order();
    Choose(9021);
    Tap("Equip");
    Wait(0.2);
    Tap(page->infoUI->petInfoSlot[0]);
    Wait(0.5);
    EXPECT_THAT(Kinds(Pets().GetEquipPetListByCID(second)), ElementsAre(9021));
    EXPECT_EQ(order(), before) << "the skill order of the character who is playing must not change";
    EXPECT_THAT(Kinds(page->listUI->Shown()), ElementsAre(9003, 9021, 9041));
    Picture("pet_second_character");
    ExpectTheSameOnTheServer();

    LoseConnection();
    UntilPlaying(101);
    ExpectTheSameOnTheServer();
    EXPECT_TRUE(Pets().UnEpuipUserPet(Pets().GetEquipPetListByCID(second).at(0)));
}

} // namespace
