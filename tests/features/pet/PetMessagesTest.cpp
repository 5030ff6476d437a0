// Whatever the server sends about pets, the game stays playable.
#include "features/shop/npc/ShopReBuyService.h"
#include "features/shop/sale/PetShopServices.h"
#include "game/pets/PetCommands.h"
#include "tests/features/pet/PetWindowTest.h"
#include "tests/support/ground/Mutated.h"

namespace {

struct PetMessagesTest : PetWindowTest {
    PetMessagesTest() { AllowUnreadable(); }
    std::mt19937 random{28};

    void MutateAnswers(const Protocol* command) {
        ChangeAnswer(command, [this](::User&, const GSObject&, GSObject& reply) { reply = *Mutated(reply, random); });
    }
    /// Once the answers are valid again, the client must list all pets.
    void ExpectPlayable(size_t owned) {
        PetCommands::GetUserPetInvenList({});
        Wait(0.3);
        EXPECT_EQ(Pets().UserPetList.size() + Pets().GetUserEquipPetCount(), owned);
    }
};

TEST_F(PetMessagesTest, MutatedListsLeaveTheGamePlayable) {
    Enter({9003}, {9001, 9011, 9041}, [](::User& user) {
        Belongings::Of(user).pets.back().weapon = 5101;
        Belongings::Of(user).pets.back().cid = -1;
    });
    bool isMutated = true;
    ChangeAnswer(Protocol::REQUEST_USER_PET_INVEN_LIST, [&](::User&, const GSObject&, GSObject& reply) {
        if (isMutated) reply = *Mutated(reply, random);
    });
    for (int round = 0; round < 150; round++) {
        PetCommands::GetUserPetInvenList({});
        Settle();
        Frame(0.03);
    }
    isMutated = false;
    ExpectPlayable(4);
}

TEST_F(PetMessagesTest, MutatedSalesLeaveTheGamePlayable) {
    Enter({}, {9001, 9011, 9041});
    PetShopSellService::SellPet({Listed(9001)->m_nSeq, Listed(9011)->m_nSeq}, {});
    Wait(0.3);
    ChangeAnswer(Protocol::REQUEST_REBUY_PET_LIST,
                 [&](::User&, const GSObject&, GSObject& reply) { reply = *Mutated(reply, random); });
    for (int round = 0; round < 100; round++) {
        PetShopReBuyService().RequestList([](auto&&) {});
        Settle();
        Frame(0.03);
    }
    ExpectPlayable(1);
}

TEST_F(PetMessagesTest, MutatedPushesAboutOtherPetsLeaveTheGamePlayable) {
    Enter({9003}, {});
    FieldBot isa(server, {.name = "Isa", .map = 101});
    Wait(0.5);
    const std::pair<const Protocol*, Record> pushes[] = {
        {Protocol::RESULT_EQUIP_PET, Keys({{"1", isa.cid}, {"2", int16_t{9001}}, {"3", int16_t{9011}}})},
        {Protocol::RESULT_UNEQUIP_PET, Keys({{"1", isa.cid}, {"2", int16_t{9001}}})},
    };
    for (int round = 0; round < 200; round++)
        for (const auto& [command, sound] : pushes) {
            Push(command, Mutated(*sound, random));
            Frame(0.03);
        }
    ExpectPlayable(1);
}

} // namespace
