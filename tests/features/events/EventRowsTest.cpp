#include "engine/Clock.h"
#include "game/events/AchieveDataManager.h"
#include "game/events/BingoDataManager.h"
#include "game/events/ConnectRewardDataManager.h"
#include "ground/data/tables/events/AccountBoardDataManager.h"
#include "ground/data/tables/events/AchieveContentType.h"
#include "ground/data/tables/events/AchieveData.h"
#include "ground/data/tables/events/AdvertisementDataManager.h"
#include "ground/data/tables/events/CollectDataManager.h"
#include "ground/data/tables/events/CostumeBookRewardData.h"
#include "ground/data/tables/events/ETCDataManager.h"
#include "ground/data/tables/housing/HousingDataManager.h"
#include "ground/data/tables/maps/MapDataManager.h"
#include "tests/support/ground/ChangedWorld.h"
#include "tests/support/ground/ColumnOrder.h"

namespace {

using testing::ElementsAre;
using testing::FieldsAre;
using EventsTest = ChangedWorld;

std::vector<int> Each(const auto& rows, auto field) {
    std::vector<int> values;
    for (const auto& row : rows) values.push_back(row.*field);
    return values;
}

TEST_F(EventsTest, ColumnsAreReadIntoTheirFields) {
    AllowError("no text");
    ExpectColumnOrder<LoginBonusData>();
    ExpectColumnOrder<ConnectRewardData>();
    ExpectColumnOrder<AchieveData>();
    ExpectColumnOrder<AccountBoradData>();
    ExpectColumnOrder<AdvertisementData>();
    ExpectColumnOrder<BinggoPanData>();
    ExpectColumnOrder<CollectData>();
    ExpectColumnOrder<LikeSeasonData>();

    const auto level = RowOfPlaces<CostumeBookRewardData>();
    EXPECT_THAT((std::vector{level.Level, level.Score, level.ItemType, level.ItemId, level.ItemNum}),
                ElementsAre(1, 2, 3, 4, 5));
    EXPECT_THAT(level.Buffs(), ElementsAre(FieldsAre(6, 7), FieldsAre(8, 9), FieldsAre(10, 11), FieldsAre(12, 13)));
    EXPECT_THAT(AchieveDatas(RowOfPlaces<AchieveData>()),
                FieldsAre(1, 2, "TEXT_ERROR", eAchieveCategoryType(3), 6, 4, 5, 7, GiftData(8, 9, 10), 9));
    EXPECT_THAT(CollectDatas(RowOfPlaces<CollectData>()),
                FieldsAre(1, "TEXT_ERROR", eGatherType::Logging, testing::FloatEq(0.004f), nullptr, 6, 7,
                          "Gathering_Logging", ElementsAre(8, 9, 10, 11, 12)));
}

TEST_F(EventsTest, RowsDeriveTheirValues) {
    const CostumeBookRewardData level{.stored = {{0, 1}, {47, 2}, {0, 3}, {9, 4}}};
    EXPECT_THAT(level.Buffs(), ElementsAre(FieldsAre(47, 2), FieldsAre(9, 4)));

    EXPECT_EQ(LoginBonusData{.effect = 1}.GetEffectName(), "UI_FX_ItemSlot_Bingo");
    EXPECT_EQ(LoginBonusData{.effect = 2}.GetEffectName(), "");
    EXPECT_EQ(LoginBonusData{.gift_type = 9}.GiftType(), &*GiftType::GOLD);
}

TEST_F(EventsTest, HouseSeasonExcludesItsStartAndEnd) {
    const std::pair<DateTime, int> cases[] = {{{2024, 12, 31, 23, 59, 58}, 1}, {{2024, 12, 31, 23, 59, 59}, 0},
                                              {{2025, 1, 1, 0, 0, 0}, 0},      {{2025, 1, 1, 0, 0, 1}, 2}};
    for (const auto& [date, id] : cases) {
        const LikeSeasonData* season = HousingDataManager::Instance()->GetSeasonDataByDate(date);
        EXPECT_EQ(season ? season->rank_id : 0, id) << date.ToString();
    }
}

TEST_F(EventsTest, RewardsAreSortedWhateverTheTableOrder) {
    constexpr auto attendance = OrvaneDataManager::etcDataManager;
    Change(attendance, Insert("LoginBonusData", "id, group_id", "(50, 2), (20, 2), (30, 3), (90, 2)"));
    EXPECT_THAT(Each(attendance->GetLoginBonusList(2), &LoginBonusData::id), ElementsAre(20, 50, 90));
    EXPECT_EQ(attendance->GetLoginBonusDataByID(30)->group_id, 3);

    constexpr auto board = OrvaneDataManager::connectRewardDataManager;
    Change(board, "DELETE FROM ConnectRewardData;" + Insert("ConnectRewardData", "connect_id, connect_type, pos",
                                                            "(1, 1, 2), (2, 2, 1), (3, 3, 0), (4, 1, 0), (5, 2, 0)"));
    EXPECT_THAT(Each(board->GetConnectRewardList_ByBoardCell(), &ConnectRewardData::connect_id), ElementsAre(4, 1));
    EXPECT_THAT(Each(board->GetConnectRewardList_ByFinishReward(), &ConnectRewardData::connect_id), ElementsAre(5, 2));
}

TEST_F(EventsTest, AchievementsAreFoundByCategoryAndGroup) {
    ExpectError("static field: AchieveContentType");
    using enum eAchieveCategoryType;
    constexpr auto achievements = OrvaneDataManager::achieveDataManager;
    const auto daily = achievements->GetAchieveDatasList(Daily, 1);
    ASSERT_THAT(Each(daily, &AchieveDatas::id), ElementsAre(1, 2, 11, 12));
    EXPECT_THAT(Each(achievements->GetAchieveDatasList(Always, 4), &AchieveDatas::id), ElementsAre(104));
    EXPECT_TRUE(achievements->GetAchieveDatasList(Daily, 3).empty());
    EXPECT_THAT(daily[0].name, testing::StartsWith("Day's Work\""));

    EXPECT_EQ(AchieveContentType::Rows().size(), 67u);
    EXPECT_EQ(daily[1].contentType(), &*AchieveContentType::DAILY_ITEM_ENCHANT);
    EXPECT_EQ(AchieveContentType::GetType(52)->Key, 0);
    EXPECT_EQ(AchieveContentType::GetType(52)->category, None);
}

TEST_F(EventsTest, BingoBoardIsTheFirstOneValidToday) {
    constexpr auto bingo = OrvaneDataManager::bingoDataManager;
    const auto board = [&] { return Each(bingo->CurrBingoDB(), &BinggoPanData::id); };
    const auto nextDay = [] { Clock::Advance(24 * 3600); };
    Clock::Hold(DateTime(2030, 5, 1, 23).ToUnixMilliseconds(), 0);
    Change(bingo,
           "DELETE FROM BinggoPanData;" + Insert("BinggoPanData", "id, group_id, collect_id, start_date, end_date",
                                                 "(1, 7, 4001, '2030-05-02', '2030-05-02'),"
                                                 "(2, 8, 4002, '2030-05-02', '2030-05-03'),"
                                                 "(3, 7, 4003, '2000-01-01', '2000-01-01')"));
    EXPECT_THAT(board(), ElementsAre());
    nextDay();
    EXPECT_THAT(board(), ElementsAre(1, 3));
    nextDay();
    EXPECT_THAT(board(), ElementsAre(1, 3));
    Change(bingo, "");
    EXPECT_THAT(board(), ElementsAre(2));
    EXPECT_TRUE(bingo->IsBingoItem(4002));
    EXPECT_FALSE(bingo->IsBingoItem(4001));
}

TEST_F(EventsTest, GatheringPointsAreFoundByIdAndFishingByMap) {
    AllowError("no text");
    constexpr auto points = OrvaneDataManager::collectDataManager;
    Change(points, Insert("CollectData", "collect_id, collect_type, collect_map_index, get_drop_id1, get_drop_id4",
                          "(7, 1, 104, 0, 0), (8, 1, 9999, 0, 0), (9, 77, 101, 5, 7)"));
    const CollectDatas* vein = points->GetCollectData(2);
    EXPECT_EQ(vein->name, "Iron Vein");
    EXPECT_EQ(vein->mapData, MapDataManager::Instance()->GetMAPData(1, 2));
    EXPECT_NE(vein->mapData, nullptr);
    EXPECT_EQ(vein->UseInventorySlotCount(), 1);
    EXPECT_EQ(points->GetCollectData(9)->UseInventorySlotCount(), 2);
    EXPECT_EQ(points->GetFishingData(104), points->GetCollectData(1));
    EXPECT_EQ(points->GetFishingData(102), nullptr);
    EXPECT_EQ(points->GetFishingData(9999), nullptr);
    EXPECT_EQ(points->GetCollectData(9)->resPath, "");
    EXPECT_THAT(errors.Take(), ElementsAre("Unknown GatherType. (CollectData.ID = 9, CollectData.collect_type = 77)"));
}

TEST_F(EventsTest, AdsAndStatCirclesAreRead) {
    constexpr auto ads = OrvaneDataManager::advertisemenetDataManager;
    Change(ads, Insert("AdvertisementData", "type, value", "(3, 1)"));
    EXPECT_EQ(ads->Get(AdRewardType::CHARGE_HOT_TIME)->value, 600000);
    EXPECT_EQ(ads->Get(AdRewardType::FREE_GACHA), nullptr);
    const AccountBoradData& circle = AccountBoardDataManager::Instance()->AccountBoardDataList()[3];
    EXPECT_EQ(std::tuple(circle.need_honor, circle.need_id1, circle.need_id2), std::tuple(50, 2, 3));
}

} // namespace
