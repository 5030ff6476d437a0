/*
 * Checks what improving items and pets costs in two editions, first in the bare formulas and then
 * through the helpers that look prices up in the game's tables. ItemPrices gets a handmade row, so
 * each expected number can be worked out from it. CostHelper and DungeonTerms are asked inside a
 * SampleWorld of the chosen edition, where prices are either flat or follow the item's level and
 * kind and the number of resets.
 */
#include "features/dungeon/DungeonTerms.h"
#include "features/items/improve/CostHelper.h"
#include "features/items/improve/ItemPrices.h"
#include "game/guild/GuildManager.h"
#include "ground/data/tables/items/ItemDataManager.h"
#include "ground/data/tables/pets/PetDataManager.h"
#include "ground/data/tables/pets/PetGameData.h"
#include "ground/data/tables/pets/PetGradeData.h"
#include "tests/support/ground/LoggedErrors.h"
#include "tests/support/ground/SampleWorld.h"
#include "user/items/UserItemData.h"
#include "user/pets/UserPetData.h"

namespace {

TEST(ItemPricesTest, PricesDependOnKindAndLevelUnlessFlat) {
    PetGradeData row{};
    row.item_enchant = 50;
    row.item_enchant_2 = 10;
    row.item_enchant_soul = 100;
    row.item_enchant_soul_2 = 20;
    row.item_enchant_valkyrie = 150;
    row.item_enchant_valkyrie_2 = 30;
    row.item_upgrade_enchant = 200;
    row.item_upgrade_enchant_2 = 20;
    row.item_upgrade_enchant_soul = 400;
    row.item_upgrade_enchant_valkyrie = 600;
    row.item_grinding = 40;
    row.item_grinding_2 = 8;
    row.item_grinding_soul = 80;
    row.item_grinding_soul_2 = 16;
    row.item_grinding_valkyrie = 120;
    row.item_grinding_valkyrie_2 = 24;
    // Flat enchanting costs 50 * 3 = 150 whatever the level. Otherwise a normal item at level 5
    // with 2 enchants costs (50 * 5 + 10 * 2) * 3 = 810, while a soul item leaves the level out:
    // (100 + 20 * 2) * 3 = 420. Grinding counts sit on both sides of a step: flat prices double
    // from 2 to 3, and at level 5 the price goes from 40 * 5 = 200 at 5 grindings to 200 + 8 * 2 =
    // 216 at 6.
    const struct {
        bool flat;
        decltype(ItemPrices::kind) kind;
        int level, enchants, grindings, enchant, upgrade, grinding;
    } cases[] = {
        {true, ItemPrices::Soul, 7, 3, 0, 150, 200, 40},
        {true, ItemPrices::Normal, 7, 3, 2, 150, 200, 40},
        {true, ItemPrices::Normal, 7, 3, 3, 150, 200, 80},
        {false, ItemPrices::Normal, 4, 0, 0, 600, 200, 160},
        {false, ItemPrices::Normal, 5, 2, 5, 810, 220, 200},
        {false, ItemPrices::Normal, 5, 2, 6, 810, 220, 216},
        {false, ItemPrices::Soul, 5, 2, 11, 420, 400, 432},
        {false, ItemPrices::Valkyrie, 5, 2, 1, 630, 600, 600},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(testing::Message() << &c - cases);
        const ItemPrices prices{c.flat, row, c.kind, c.level, c.enchants, c.grindings};
        EXPECT_EQ(prices.Enchant(3), c.enchant);
        EXPECT_EQ(prices.Enchant(0), 0);
        EXPECT_EQ(prices.Upgrade(), c.upgrade);
        EXPECT_EQ(prices.Grinding(), c.grinding);
    }
}

// The edition is a template parameter so that the same item and pet can be priced under both
// rules. TEST_F builds class names from the fixture's name, hence the aliases below.
template <ProjectType Edition>
struct CostsIn : SampleWorld {
    CostsIn() : SampleWorld({.edition = Edition}) {
        data.m_nItemGrade = 1;
        data.ItemLevel = 4;
        // The item points to the fixture's own data, so a test can change `data` and the next
        // price follows.
        item.m_Data = &data;
        item.m_nEnchantCount = 1;
    }
    ItemGameData data;
    UserItemData item;
    const UserPetData pet{0, 9001};
};
using KoreanCosts = CostsIn<ProjectType::Pollworth_TW_WebShop>;
using GlobalCosts = CostsIn<ProjectType::Castor_Global>;

TEST_F(KoreanCosts, AreFlat) {
    EXPECT_EQ(CostHelper::ItemEnchantCost(item, 3), 150);
    EXPECT_EQ(CostHelper::PetLevelupCost(pet, 2), (100 * pet.m_nLevel() + 400 * pet.m_PetData()->m_nGrade - 100) * 2);
    EXPECT_EQ(CostHelper::PetSkillupCost(pet, 2), (pet.m_nSkillLevel() * 100 + 100) * 2);
    EXPECT_EQ(CostHelper::PetTransendenceCost(pet), 800 * pet.m_PetData()->m_nGrade);
    EXPECT_EQ(DungeonTerms::ResetPrice(2, false), DungeonTerms::ResetPrice(0, false));
}

TEST_F(GlobalCosts, DependOnTheImprovedItem) {
    // Level 4 and one enchant give (50 * 4 + 10 * 1) * 3 = 630 with the numbers of the handmade
    // row above.
    EXPECT_EQ(CostHelper::ItemEnchantCost(item, 3), 630);
    // Both flags are set at once to find out which kind wins.
    data.m_bIsSoul = data.isValkyrie = true;
    EXPECT_EQ(CostHelper::ItemUpgradeCost(item), 400) << "the soul price comes before the valkyrie price";
    EXPECT_EQ(CostHelper::PetLevelupCost(pet, 2), 40 * pet.m_PetData()->m_nGrade);
    EXPECT_EQ(DungeonTerms::ResetPrice(2, false), 3 * DungeonTerms::ResetPrice(0, false));
    EXPECT_EQ(DungeonTerms::ResetPrice(2, true), DungeonTerms::ResetPrice(0, true));
}

TEST_F(GlobalCosts, GrowWithAPetsTranscendence) {
    OrvaneDB::Instance().GameDB()->ExecQuery("UPDATE PetBookData SET max_lv = 68");
    // The manager has to read the table again, as it works with what it loaded earlier. The update
    // has no condition, so it reaches this pet's row whichever it is.
    PetDataManager::Instance()->ReadData(OrvaneDB::Instance());
    EXPECT_EQ(CostHelper::PetTransendenceCost(pet), 3 * 800);
}

TEST_F(GlobalCosts, GuildSkillLowersOnlyGrindingCosts) {
    EXPECT_EQ(CostHelper::ItemGrindingCost(item), 160);
    const auto guild = GuildManager::Instance();
    guild->SetSkillList({guild->GetGuildSkillData(51)});
    // The skill takes a tenth off: 160 becomes 144.
    EXPECT_EQ(CostHelper::ItemGrindingCost(item), 144);
    EXPECT_EQ(CostHelper::ItemUpgradeCost(item), 200);
}

TEST_F(GlobalCosts, MissingPricesAreUnaffordable) {
    ExpectError("Cannot find pet grade data");
    // No price row exists for this grade. The answer must be a price nobody can pay, since 0 would
    // make the improvement free; even a count of 0 must not multiply it away.
    data.m_nItemGrade = 77;
    for (const int cost :
         {CostHelper::ItemEnchantCost(item, 0), CostHelper::ItemUpgradeCost(item), CostHelper::ItemGrindingCost(item),
          CostHelper::ItemUpgradeCost(UserItemData()), CostHelper::PetLevelupCost(UserPetData(), 1),
          CostHelper::PetTransendenceCost(UserPetData())})
        EXPECT_EQ(cost, 99999999);
}

} // namespace
