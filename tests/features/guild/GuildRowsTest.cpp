/*
 * Checks how the guild tables are read and queried. Most tests replace a table with a few rows
 * through SetRows, call Read so that the manager takes them in, and then query it; without Read
 * the manager would still answer from the earlier rows. The rows are deliberately out of order or
 * mixed, so that sorting, filtering and limits show in the results.
 */
#include "game/guild/GuildManager.h"

#include "ground/data/tables/constants/BasisDataManager.h"
#include "tests/support/ground/ChangedWorld.h"
#include "tests/support/ground/ColumnOrder.h"

namespace {

using testing::ElementsAre, testing::IsEmpty, testing::Pair;

// Takes one field out of each row and keeps the order of the rows, so that ElementsAre also checks
// the sorting.
template <class Row, class T>
std::vector<int> Column(const std::vector<const Row*>& rows, T Row::*field) {
    std::vector<int> values;
    for (const Row* row : rows) values.push_back(row->*field);
    return values;
}

class GuildTest : public ChangedWorld {
protected:
    static constexpr auto guild = OrvaneDataManager::guildDataManager;
};

TEST(GuildRecordTest, ColumnsAreReadIntoTheirFields) {
    ExpectColumnOrder<GuildAttendanceRewardData>();
    ExpectColumnOrder<GuildDonateRewardData>();
    ExpectColumnOrder<GuildStatusData>();
    ExpectColumnOrder<GuildSkillData>();
    ExpectColumnOrder<GuildQuestData>();
    ExpectColumnOrder<GuildShopData>();
    ExpectColumnOrder<GuildCropsExpData>();
    // The fields of this record are named differently from their columns, so each pair gives the
    // field and then the column it is read from.
    ExpectColumnOrder<GuildCropsData>(
        "GuildCropsData",
        {{"CropID", "id"}, {"CompleteTime", "complete_time"}, {"MinCompleteTime", "min_complete_time"},
         {"DungeonOpenDay", "dungeon_open_day"}, {"NameID", "name_id"}, {"DescID", "desc_id"}});
}

TEST(GuildRecordTest, ProductContainsOnlyItemsWithAType) {
    // Each field holds the number of its place, so the three gifts are the consecutive places 7 to
    // 15.
    auto product = RowOfPlaces<GuildShopData>();
    EXPECT_THAT(product.GetGiftList(), ElementsAre(GiftData(7, 8, 9), GiftData(10, 11, 12), GiftData(13, 14, 15)));
    // A type of 0 means there is no gift in that place. The gifts after it are kept and move up.
    product.product_type2 = 0;
    EXPECT_THAT(product.GetGiftList(), ElementsAre(GiftData(7, 8, 9), GiftData(13, 14, 15)));
    product.product_type1 = product.product_type3 = 0;
    EXPECT_THAT(product.GetGiftList(), IsEmpty());
    EXPECT_EQ(product.iconName(), "21");
}

TEST_F(GuildTest, RealMoneyPricesShowTheLocalCurrency) {
    SetRows("BasisData", "id, data_unit, data", "(127, 1, '7')"); // local prices are in baht
    Read(OrvaneDataManager::basisDataManager);
    EXPECT_EQ(GuildShopData{.pay_type = 5}.PayIcon(), "Currency_thb");
    // This 7 is a way to pay and has nothing to do with the 7 that stands for baht above.
    EXPECT_EQ(GuildShopData{.pay_type = 7}.PayIcon(), "Shop_icon_13");
}

TEST_F(GuildTest, LevelIsReachedAtItsExperience) {
    SetRows("GuildStatusData", "level, exppoint", "(1, 0), (2, 100), (3, 300)");
    Read(guild);
    // A level lasts until the next row's experience: 299 is still level 2. At 300 no higher row is
    // left, and the answer is then the top level 30, not the 3 of the last row.
    for (const auto& [experience, level] : {std::pair(0, 1), {99, 1}, {100, 2}, {299, 2}, {300, 30}})
        EXPECT_EQ(guild->LevelOfExperience(experience), level) << experience;
}

TEST_F(GuildTest, RewardsAreSortedAndFiltered) {
    SetRows("GuildAttendanceRewardData", "member_count, reward_type", "(10, 0), (1, 1), (5, 0)");
    SetRows("GuildDonateRewardData", "guild_attr, donate_reward_step", "(2, 3), (1, 2), (2, 1)");
    Read(guild);
    // The row with reward type 1 is left out, and the others are sorted by member count.
    EXPECT_THAT(Column(guild->AttendRewardList(), &GuildAttendanceRewardData::member_count), ElementsAre(5, 10));
    EXPECT_THAT(Column(guild->DonateRewardsOf(2), &GuildDonateRewardData::donate_reward_step), ElementsAre(1, 3));
}

TEST_F(GuildTest, GuildHasTheFirstThreeQuestsOfItsType) {
    SetRows("GuildQuestData", "guild_quest_id, guild_attr", "(9, 1), (2, 0), (7, 1), (8, 1), (1, 1)");
    Read(guild);
    // Quests stay in the order of the table: sorted by id, they would be 1, 7, 8. Quest 1 is the
    // fourth of its type and is cut off.
    EXPECT_THAT(Column(guild->QuestsOf(1), &GuildQuestData::guild_quest_id), ElementsAre(9, 7, 8));
}

TEST_F(GuildTest, SkillsChangePricesByWholeCoins) {
    const auto prices = [](int price) {
        return std::pair(guild->GetApplySellPrice(price), guild->GetApplyGrindingPrice(price));
    };
    EXPECT_EQ(prices(1000), std::pair(1000, 1000));
    guild->SetSkillList({guild->GetGuildSkillData(11), guild->GetGuildSkillData(41), guild->GetGuildSkillData(51)});
    EXPECT_EQ(prices(1000), std::pair(1050, 900));
    // The change is cut to whole coins, not the resulting price: 49.95 more becomes 49, giving
    // 1048, and 99.9 less becomes 99, giving 900. For a price of 7 both changes are below one coin
    // and vanish.
    EXPECT_EQ(prices(999), std::pair(1048, 900));
    EXPECT_EQ(prices(7), std::pair(7, 7));

    // A negative value doesn't lower the sale price.
    const GuildSkillData negative{.guild_skill_type = 4, .value = -50};
    guild->SetSkillList({&negative, guild->GetGuildSkillData(50)});
    EXPECT_EQ(prices(1000), std::pair(1000, 1000));
}

TEST_F(GuildTest, ShopIsSortedIntoTabsAndFilteredByGuildType) {
    // These read the sample's own table, so they must come before SetRows replaces it.
    EXPECT_EQ(guild->GetGuildShopData(1)->productName(), "Potion Crate");
    EXPECT_EQ(guild->GetGuildShopData(1)->description(), "Ten HP potions.");
    SetRows("GuildShopData", "shop_id, tab, tab_order, tendency, tab_lid",
            "(1, 2, 1, 3, 108022), (5, 1, 2, 3, 0), (3, 1, 2, 1, 0), (4, 1, 1, 2, 108021)");
    Read(guild);
    // The arguments are the tab and the guild's type. Tendency 3 suits both types, 1 and 2 just
    // their own. Products 5 and 3 share a tab order and so keep the order of the table.
    EXPECT_THAT(Column(guild->GetGuildShopDataList(1, 1), &GuildShopData::shop_id), ElementsAre(5, 3));
    EXPECT_THAT(Column(guild->GetGuildShopDataList(1, 2), &GuildShopData::shop_id), ElementsAre(4, 5));
    EXPECT_THAT(guild->GetGuildShopDataList(3, 1), IsEmpty());
    // Two rows of tab 1 have no name id; its name comes from product 4.
    EXPECT_THAT(guild->GetTabNameList(), ElementsAre(Pair(1, "Supplies"), Pair(2, "Garden")));
}

TEST_F(GuildTest, EachCropHasItsOwnLevels) {
    // Both times are too large for 32 bits.
    SetRows("GuildCropsData", "id, complete_time, min_complete_time", "(1, 5000000000, 3000000000)");
    SetRows("GuildCropsExpData", "CropsID, CorpsLevel, NeedExp", "(1, 1, 0), (2, 2, 10), (1, 2, 100), (2, 3, 20)");
    Read(guild);
    EXPECT_EQ(guild->GetCropData(1)->CompleteTime, 5'000'000'000);
    EXPECT_EQ(guild->GetCropData(1)->MinCompleteTime, 3'000'000'000);
    // The rows of the two crops are mixed. If crop 2's rows counted here, 99 would already be
    // beyond its level 3, which needs 20.
    const GuildCropsExpData *first = guild->CropLevelOf(1, 99), *second = guild->CropLevelOf(1, 100);
    EXPECT_EQ(std::pair(first->CorpsLevel, second->CorpsLevel), std::pair(1, 2));
    EXPECT_EQ(guild->NextCropLevel(*first), second);
    // Crop 2 has a level 3, but crop 1 ends at level 2.
    EXPECT_FALSE(guild->NextCropLevel(*second));
    // Crop 2 starts at 10, so 9 reaches no level and the result is null.
    EXPECT_FALSE(guild->CropLevelOf(2, 9));
}

} // namespace
