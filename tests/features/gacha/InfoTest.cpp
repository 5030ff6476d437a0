#include "features/gacha/info/GachaHistory.h"
#include "features/gacha/info/GachaProbabilityInfo.h"
#include "sample/server/Packed.h"

#include <gmock/gmock.h>

namespace {

TEST(GachaInfoTest, UnreadablePrizesInTheHistoryAreSkipped) {
    const struct {
        const char* text;
        std::vector<int> ids;
        int count;
    } cases[] = {{"2:1001,,4:30", {1001, 30}, 2}, {"2:1001,x", {1001}, 2}, {" 2 : +7 ", {7}, 1},
                 {"2:1:3,4:99999999999", {}, 2},  {"", {}, 0}};
    for (const auto& [text, ids, count] : cases) {
        GachaHistoryItem item;
        item.SetGoods(text);
        std::vector<int> read;
        for (const GiftData& gift : item.Infos) read.push_back(gift.gift);
        EXPECT_EQ(read, ids) << text;
        EXPECT_EQ(item.InfoCount, count) << text;
    }
}

TEST(GachaInfoTest, OddsAreReadAndTruncated) {
    const auto percent = [](int64_t part, int64_t total) { return GachaProbabilityInfo{total, {}}.Percent(part); };
    EXPECT_EQ(percent(2, 3), "66.66%");
    EXPECT_EQ(percent(1, 200), "0.5%");
    EXPECT_EQ(percent(1, 2), "50%");
    EXPECT_EQ(percent(1, 1'000'000), "0.00%");
    EXPECT_EQ(percent(0, 0), "0%");

    const auto entries = Packed(uint8_t{2}, 10001, int64_t{500});
    const auto info = GachaProbabilityInfo::Of(Keys({{"1", int64_t{1000}}, {"2", 1}, {"3", entries}}));
    ASSERT_EQ(info.WeightInfos.size(), 1u);
    EXPECT_EQ(info.WeightInfos[0].gift, GiftData(E_GIFT_TYPE::ITEM, 10001, 1));
    EXPECT_EQ(info.WeightInfos[0].Weight, 500);
    EXPECT_THROW(GachaProbabilityInfo::Of(Keys({{"1", int64_t{1000}}, {"2", 2'000'000'000}, {"3", entries}})),
                 FormatError);
    EXPECT_TRUE(GachaProbabilityInfo::Of(Keys({{"1", int64_t{7}}, {"2", 0}, {"3", std::make_shared<ByteArray>()}}))
                    .WeightInfos.empty());
}

} // namespace
