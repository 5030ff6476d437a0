#include "game/tutorial/LocalProcessor.h"
#include "ground/data/tables/items/ItemGameData.h"
#include "tests/support/FieldTest.h"
#include "user/account/AccountDataManager.h"
#include "user/pets/AccountPetInfo.h"
#include "user/pets/UserPetData.h"

using LocalProcessor::CalculateDamage;
using LocalProcessor::Fighter;

class LocalDamageTest : public FieldTest {
protected:
    LocalDamageTest() {
        weapon.m_nMinValue = 10;
        weapon.m_nMaxValue = 20;
        hero.faction = Faction::Player;
        hero.level = 10;
        hero.attack = 100;
        hero.weapon = &weapon;
        slime.faction = Faction::Monster;
    }
    ItemGameData weapon;
    Fighter hero, slime;
};

TEST_F(LocalDamageTest, DamageIsTheWeaponsAverageMinusDefence) {
    slime.defense = 200;
    EXPECT_EQ(CalculateDamage(hero, slime, 0, 112), 13);
    EXPECT_EQ(CalculateDamage(hero, slime, 0, 11002), 15) << "magic damage is reduced by magic defence";
    slime.isImmune = true;
    EXPECT_EQ(CalculateDamage(hero, slime, 0, 11002), 0);
    EXPECT_EQ(CalculateDamage(hero, slime, 0, 424242), 0);
    hero.level = 0;
    EXPECT_EQ(CalculateDamage(hero, slime, 0, 112), 0) << "the attack misses";

    slime.level = 1;
    slime.attack = 50;
    hero.defense = 885;
    EXPECT_EQ(CalculateDamage(slime, hero, 0, 0), 25);
}

// Pip's peck does 8 damage plus 120% of the attack. It has attribute 3, a bonus of 10% against type 2, and 15.5% with a
// one-handed sword.
TEST_F(LocalDamageTest, PetAddsItsSkillAndBonuses) {
    Join();
    const auto pip = std::make_shared<UserPetData>(0, 9001, 1);
    pip->Equip(2, Own().CID);
    AccountDataManager::Instance()->AccountPet().AddUserEquipPetData(pip);
    weapon.m_nMinValue = 20; // now the weapon always does the same damage
    const auto peck = [&] { return CalculateDamage(hero, slime, 2, 1); };
    EXPECT_EQ(peck(), 148);
    slime.weakness_attr = 3;
    EXPECT_EQ(peck(), 178);
    slime.weakness_type = 2;
    weapon.m_eWeaponType = WeaponType::OHS;
    EXPECT_EQ(peck(), 203);
    pip->m_nAttrStone = 5;
    slime.weakness_attr = 5;
    EXPECT_EQ(peck(), 173);

    ExpectError("Cannot find petdata");
    EXPECT_EQ(CalculateDamage(hero, slime, 1, 11001), 0);
}
