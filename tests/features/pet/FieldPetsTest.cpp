/*
 * Checks that pets follow their owner, copy its jumps, hide while it climbs, go through portals
 * and show up for other players. The fixture puts the player on map 102 with pets prepared on the
 * server, steers with one finger on the pad and jumps with another, and reads the pets' state from
 * PetManager. Enter has to run before any steering, since it stores the pad's place. The last test
 * joins on its own and looks at the account's lists instead of the field.
 */
#include "game/character/player/movement/PlayerBaseMovement.h"
#include "game/pets/InitPet.h"
#include "game/pets/PetAI.h"
#include "game/pets/PetAnimation.h"
#include "game/pets/PetManager.h"
#include "ground/data/tables/pets/PetGameData.h"
#include "tests/support/FieldTest.h"
#include "tests/support/Pad.h"
#include "user/account/AccountDataManager.h"
#include "user/pets/AccountPetInfo.h"
#include "user/pets/UserPetData.h"

using testing::ElementsAre, testing::FieldsAre, testing::IsEmpty, testing::Pair, testing::Field;

namespace {

// Builds the setup step that prepares a hero's pets on the server. The lists are captured by
// value, because the step outlives this call. Worn pets belong to the character and are numbered
// from 1, so {9001, 9003, 9011} gets positions 1, 2 and 3; free pets are only given to the user.
std::function<void(::User&, OwnedCharacter&)> With(std::vector<int> worn, std::vector<int> free = {}) {
    return [=](::User& user, OwnedCharacter& character) {
        uint8_t position = 0;
        for (const int kind : worn) {
            OwnedPet& pet = Belongings::Of(user).GivePet(user.world, kind);
            pet.cid = character.cid;
            pet.position = ++position;
        }
        for (const int kind : free) Belongings::Of(user).GivePet(user.world, kind);
    };
}

class FieldPetsTest : public FieldTest {
protected:
    using Pets = PetManager::Pets;
    static constexpr int Thumb = 0, OtherThumb = 1;

    // Also gives an unworn 9021, which must not turn up among the pets on the field.
    void Enter(float x, std::vector<int> worn = {9001, 9003, 9011}) {
        UseScreen(1280, 720);
        Join({.level = 10, .map = 102, .x = x, .y = 784, .more = With(std::move(worn), {9021})});
        Wait(2.5); // until the map's name has disappeared
        pad = PadPlace();
    }
    // Puts the finger 40 units from the pad's centre; a zero vector brings it back to the centre
    // without lifting it.
    void Steer(Vector2 way) { Move(pad + way * 40, Thumb); }
    void Begin(Vector2 way) {
        Press(pad, Thumb);
        Steer(way);
    }
    void Jump() {
        Press(PlaceOf("Jump"), OtherThumb);
        Wait(0.06);
        Lift(OtherThumb);
    }

    static const Pets& Mine() { return PetManager::Instance()->OwnPets(); }
    static Vector2 Place(const Ref<InitPet>& pet) { return pet->characterState->playerPosition; }
    static Vector2 Place(const PlayerCharacterInit& owner) { return owner.characterState->playerPosition; }
    static Vector2 Place() { return Place(Me()); }
    static std::vector<int> Kinds(const Pets& pets) {
        std::vector<int> kinds;
        for (const auto& pet : pets) kinds.push_back(pet->petBookData->m_nId);
        return kinds;
    }
    static bool Shows(const Ref<InitPet>& pet) { return pet->modelRoot->ActiveInScene(); }

    Vector2 pad;
};

TEST_F(FieldPetsTest, ThreePetsFollowThePlayer) {
    Enter(700);
    ASSERT_THAT(Kinds(Mine()), ElementsAre(9001, 9003, 9011));
    Begin({1, 0});
    Wait(1.5);
    EXPECT_EQ(Mine()[2]->characterState->movementState, MovementStates::Move);
    Picture("pets_walk");
    Lift(Thumb);
    Wait(1);
    std::vector<Vector2> rest;
    // Keeps the resting places for the exact comparison below, which fails if a pet still drifts
    // after a second.
    for (const auto& pet : Mine()) rest.push_back(Place(pet));
    for (int i = 0; i < 3; i++) {
        // The player walked to the right, so the pets stand to its left at about 0.7, 1.4 and 2.1.
        EXPECT_NEAR(Place().x - rest[i].x, 0.7f * (i + 1), 0.11f) << i;
        EXPECT_NEAR(rest[i].y, Place().y, 0.01f);
    }
    Picture("pets_rest");
    Wait(1);
    for (int i = 0; i < 3; i++) EXPECT_EQ(Place(Mine()[i]), rest[i]);
}

TEST_F(FieldPetsTest, PetsCopyADoubleJump) {
    Enter(700);
    std::vector<int> jumps(3);
    for (int i = 0; i < 3; i++) {
        // Adds 1 for a first jump and 10 for a second, so 11 means one of each, while a repeated
        // first jump would give 12.
        Mine()[i]->petMovement->OnFirstJump.Add(nullptr, [&jumps, i] { jumps[i] += 1; });
        Mine()[i]->petMovement->OnSecondJump.Add(nullptr, [&jumps, i] { jumps[i] += 10; });
    }
    Begin({1, 0});
    Wait(0.5);
    Jump();
    Wait(0.64);
    Jump();
    Wait(0.2);
    Picture("pets_jump");
    Wait(1.5);
    Lift(Thumb);
    Wait(1.5);
    EXPECT_THAT(jumps, ElementsAre(11, 11, 11));
    for (int i = 0; i < 3; i++) EXPECT_NEAR(Place().x - Place(Mine()[i]).x, 0.7f * (i + 1), 0.11f) << i;
}

TEST_F(FieldPetsTest, PetsHideWhileThePlayerClimbs) {
    Enter(30 * 32 + 16);
    Begin({0, 1});
    Wait(0.25);
    // Centring the finger stops the climb on the way, so the pets are checked while the character
    // still hangs there.
    Steer({0, 0});
    Wait(0.1);
    ASSERT_EQ(Me().characterState->movementState, MovementStates::Climb);
    Picture("pets_climb");
    for (const auto& pet : Mine()) EXPECT_FALSE(Shows(pet));
    Steer({0, 1});
    Wait(2);
    Lift(Thumb);
    Wait(1);
    ASSERT_LT(Place().y, 6.6f) << "the character should be on the platform";
    for (const auto& pet : Mine()) {
        EXPECT_TRUE(Shows(pet));
        EXPECT_NEAR(Place(pet).y, Place().y, 0.2f);
    }
    Picture("pets_platform"); // the platform's edge keeps some pets from their usual positions
}

TEST_F(FieldPetsTest, PetPlaysItsAnimationWhenUsed) {
    Enter(700);
    Tap("Pet2");
    Wait(0.2);
    EXPECT_TRUE(Mine()[1]->petAnimation->IsPlayingAnimation("Casting"));
    EXPECT_FALSE(Mine()[0]->petAnimation->IsPlayingAnimation("Casting"));
    Picture("pets_cast");
}

TEST_F(FieldPetsTest, PetsFollowThroughPortals) {
    Enter(700);
    TakePortal(5);
    ASSERT_THAT(Kinds(Mine()), ElementsAre(9001, 9003, 9011));
    Wait(1);
    for (const auto& pet : Mine()) {
        EXPECT_TRUE(Shows(pet) && pet->pet.petModel);
        EXPECT_LT((Place(pet) - Place()).Length(), 2.5f);
    }
    Wait(2);
    Picture("pets_portal");
}

TEST_F(FieldPetsTest, OtherPlayersPetsAppearChangeAndLeave) {
    Enter(700, {9001});
    auto isa = std::make_unique<FieldBot>(
        server,
        Hero{.name = "Isa", .level = 10, .map = 102, .x = 850, .y = 784, .more = With({9021, 9041}, {9031, 9002})});
    // Looks the list up anew at each call, since it changes as Isa's pets come and go.
    const auto pets = [&]() -> const Pets& { return PetManager::Instance()->PetsOf(isa->cid); };
    const auto serialOf = [&](int kind) {
        int64_t serial = 0;
        server.Do([&](World& world) {
            // The last match wins. Both the player and Isa own a 9021, so for that kind the result
            // depends on Isa coming after the player in world.users.
            for (::User& user : world.users)
                for (const OwnedPet& pet : Belongings::Of(user).pets)
                    if (pet.id == kind) serial = pet.serial;
        });
        return serial;
    };
    Wait(1);
    EXPECT_THAT(Kinds(pets()), ElementsAre(9021, 9041));
    for (int i = 0; i < 2; i++) {
        EXPECT_TRUE(pets()[i]->pet.petModel);
        EXPECT_NEAR(Place(*Seen(isa->cid)).x - Place(pets()[i]).x, 0.7f * (i + 1), 0.11f) << i;
    }
    Picture("pets_of_others");

    const auto equip = [&](int kind, uint8_t position) {
        isa->Ask(Protocol::REQUEST_EQUIP_PET, Keys({{"1", serialOf(kind)}, {"2", position}, {"3", isa->cid}}));
        Settle();
    };
    // Takes position 2 from 9041, which therefore vanishes from the list.
    equip(9031, 2);
    equip(9002, 3); // the second pet is put on while the first is still loading
    Wait(1);
    EXPECT_THAT(Kinds(pets()), ElementsAre(9021, 9031, 9002));
    isa->Ask(Protocol::REQUEST_UNEQUIP_PET, Keys({{"1", serialOf(9021)}, {"2", uint8_t{1}}}));
    Wait(0.5);
    EXPECT_THAT(Kinds(pets()), ElementsAre(9031, 9002));

    // Held to show that the pet itself is destroyed and not merely dropped from the list: the
    // reference tests false once its object is gone.
    const Ref<InitPet> last = pets()[0];
    const int cid = isa->cid;
    CutOff(isa);
    Wait(0.5);
    EXPECT_FALSE(last);
    EXPECT_TRUE(PetManager::Instance()->PetsOf(cid).empty());
}

TEST_F(FieldPetsTest, PetsAreAssignedToCharactersOrTheHouse) {
    int other = 0;
    // Covers four cases: a pet on the player's character, one on a second character, one placed in
    // the house with -2 as its cid, and one that is free. UserPetList must hold just the last two.
    Join({.level = 10, .map = 102, .more = [&](::User& user, OwnedCharacter& own) {
              Belongings& all = Belongings::Of(user);
              OwnedCharacter& second = all.AddCharacter(user.world, "Second", 1, 1);
              other = second.cid;
              all.GivePet(user.world, 9001).cid = own.cid;
              // The pet from the line before is the last in the list, so back() has to be used
              // before another one is given.
              all.pets.back().position = 1;
              all.pets.back().skillExp = 30;
              all.GivePet(user.world, 9003).cid = other;
              all.pets.back().position = 2;
              all.GivePet(user.world, 9011).cid = -2;
              all.GivePet(user.world, 9021);
          }});
    AccountPetInfo& pets = AccountDataManager::Instance()->AccountPet();
    ASSERT_EQ(pets.UserPetList.size(), 2u);
    EXPECT_THAT(std::pair(pets.UserPetList[0]->m_nId, pets.UserPetList[0]->m_nHousingState), Pair(9011, -2));
    EXPECT_THAT(std::pair(pets.UserPetList[1]->m_nId, pets.UserPetList[1]->IsUsedForHousing()), Pair(9021, false));
    ASSERT_EQ(pets.GetEquipPetListByCID(other).size(), 1u);
    EXPECT_EQ(pets.GetEquipPetListByCID(other)[0]->m_nEquipIndex, 2);
    EXPECT_EQ(pets.CurrentUserPetEquipDataList()[0]->m_nExp_Skill, 30);
}

} // namespace
