#include "ground/core/ValueSets.h"
#include "ground/data/tables/monsters/MonsterData.h"
#include "ground/data/tables/pets/PetDataManager.h"
#include "ground/data/tables/pets/PetGameData.h"
#include "ground/data/tables/skills/BuffData.h"
#include "sample/server/Packed.h"
#include "sample/server/field/FieldBot.h"
#include "sample/server/field/fight/Buffs.h"
#include "sample/server/field/fight/PetAdvantage.h"
#include "sample/server/pets/PetKinds.h"
#include "tests/support/OnlineTest.h"

namespace {

/// Pets on the server have the bonuses that the client shows.
struct PetAdvantageTest : OnlineTest {
    enum : int16_t { Pip = 9001, Pipkin = 9002, Dewdrop = 9003, Squire = 9041 };

    PetAdvantageTest() { owner.cid = 7; }
    /// Returns the bonus of the first of these pets, when the player has all of them equipped.
    PetAdvantage Strike(const std::vector<int16_t>& kinds, const MonsterData& victim = {}) {
        Belongings own;
        for (uint8_t place = 0; const int16_t kind : kinds)
            own.pets.push_back({.serial = place, .id = kind, .cid = owner.cid, .position = ++place});
        return PetAdvantage(own, owner, own.pets.front(), victim);
    }
    void Wield(int weapon) { owner.items = {{.id = weapon, .position = ITEM_POS::WEAPON}}; }
    OwnedCharacter owner;
};

TEST_F(PetAdvantageTest, PetIsStrongAgainstTheKindsOnItsPage) {
    for (const PetBookData_DB& row : SampleTable<&PetBookData_DB::pet_id>("PetBookData").Rows()) {
        const PetGameData& shown = *PetDataManager::Instance()->GetPetDataByID(row.pet_id);
        const auto kind = static_cast<int16_t>(row.pet_id);
        for (int element = 1; element <= 5; element++) {
            const bool isStrong = AttributeType{element} == shown.m_eVictimAttributeType();
            EXPECT_EQ(Strike({kind}, {.base_attr = element}).share, isStrong ? 300 : 0) << kind << " " << element;
        }
        for (uint8_t being = 1; being <= 8; being++) {
            const PetAdvantage more = Strike({kind}, {.monster_type = being});
            const bool isStrong = row.monster_type && MonsterType{being} == shown.m_eVictimMonsterType();
            EXPECT_EQ(more.share + more.flat, isStrong ? row.monster_type_add_dmg : 0) << kind << " " << being;
        }
    }
}

TEST_F(PetAdvantageTest, OwnersWeaponCounts) {
    constexpr int sword = 1001, staff = 1003;
    EXPECT_EQ(Strike({Pip}).share, 0);
    Wield(sword);
    EXPECT_EQ(Strike({Pip}).share, 155);
    EXPECT_EQ(Strike({Dewdrop}).flat, 0);
    Wield(staff);
    EXPECT_EQ(Strike({Pip}).share, 0);
    EXPECT_EQ(Strike({Dewdrop}).flat, 4) << "a fixed value, not a share of the attack";
}

TEST_F(PetAdvantageTest, OnlyTheRightPartnerInTheNextSlotHelps) {
    EXPECT_EQ(Strike({Pip, Dewdrop}).share, 20);
    EXPECT_EQ(Strike({Pipkin, Dewdrop}).share, 40);
    EXPECT_EQ(Strike({Pip, Squire, Dewdrop}).share, 0);
    EXPECT_EQ(Strike({Dewdrop, Pip}).share, 0);
}

TEST_F(PetAdvantageTest, SkillNextToItsPartnerProtectsTheOwner) {
    constexpr int teamwork = 12004;
    FieldBot isa(server, {.name = "Isa", .map = 102, .more = [](::User& user, OwnedCharacter& hero) {
                              for (uint8_t place = 0; const int kind : {Pip, Dewdrop}) {
                                  OwnedPet& pet = Belongings::Of(user).GivePet(user.world, kind);
                                  pet.cid = hero.cid;
                                  pet.position = ++place;
                              }
                          }});
    const auto buffsAfter = [&](int slot) {
        isa.Send(Protocol::REQUEST_ATTACK_FIELD_MONSTER,
                 Keys({{"1", uint8_t{2}}, {"2", slot}, {"3", std::vector<int>()}, {"4", Packed(400, -784, true)},
                       {"6", uint8_t{0}}}));
        isa.Settle();
        bool isGuarded = false;
        server.Do([&](World& world) {
            const auto* buff = PlayedBy(*WhoPlays(world, isa.cid)).Of<Buffs>().Find(world.Now(), OptionType::DFN);
            isGuarded = buff && buff->row->buff_id == teamwork;
        });
        return isGuarded;
    };
    EXPECT_FALSE(buffsAfter(1)) << "there is no partner next to the last pet";
    EXPECT_TRUE(buffsAfter(0));
}

} // namespace
