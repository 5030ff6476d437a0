#include "engine/draw/Texture.h"
#include "game/events/EventData.h"
#include "game/events/EventImageCache.h"
#include "game/events/EventManager.h"
#include "ground/net/NetworkManager.h"
#include "tests/support/ground/SampleWorld.h"

#include <filesystem>

namespace {

using testing::ElementsAre;
using testing::Field;
using enum E_GAME_EVENT_TYPE;
using EventRecordsTest = SampleWorld;

Record EventOf(int kind, std::vector<GSObject::Entry> more = {}) {
    const Record record = Keys({{"1", 7},
                                {"2", static_cast<uint8_t>(kind)},
                                {"3", std::string("Fair")},
                                {"4", int64_t{0}},
                                {"5", int64_t{3'600'000}},
                                {"6", std::string("a/b:c?d")},
                                {"15", uint8_t{3}}});
    for (auto& [key, value] : more) record->Put(key, std::move(value));
    return record;
}
std::shared_ptr<GSArray> Rows(std::vector<Record> records) {
    auto rows = std::make_shared<GSArray>();
    for (Record& each : records) rows->AddGSObject(std::move(each));
    return rows;
}
template <class T>
std::shared_ptr<T> Made(const Record& record) {
    return std::dynamic_pointer_cast<T>(EventData::Make(*record));
}

TEST_F(EventRecordsTest, EachKindCreatesItsRecord) {
    for (const int kind : {0, 7, 14, 15, 17, 255}) EXPECT_FALSE(EventData::Make(*EventOf(kind))) << kind;
    for (const int kind : {1, 2, 3, 4, 5, 6, 8, 9, 10, 11, 12, 13, 16}) {
        const auto event = EventData::Make(*EventOf(kind));
        ASSERT_TRUE(event) << kind;
        EXPECT_EQ(static_cast<int>(event->eventType), kind);
        EXPECT_EQ(event->startTime, DateTime(1970, 1, 1, 9)) << "in the server's time zone, not the device's";
    }
    EXPECT_THROW(EventData::Make(*Keys({{"2", 1}})), FormatError);
}

TEST_F(EventRecordsTest, BoxDetailsAreSorted) {
    const auto box = Made<BoxGachaEventData>(EventOf(5, {{"detail", Rows({
        Keys({{"2", 3}, {"4", uint8_t{9}}, {"5", 0}, {"6", 100}, {"13", uint8_t{2}}, {"14", 3001}, {"15", 2}}),
        Keys({{"2", 1}, {"3", 4}}),
        Keys({{"2", 2}}),
    })}}));
    EXPECT_THAT(box->details, ElementsAre(Field(&EventDetailData::DetailSeq, 1), Field(&EventDetailData::DetailSeq, 2),
                                          Field(&EventDetailData::DetailSeq, 3)));
    EXPECT_EQ(box->details[0].DetailValue, 4);
    EXPECT_THAT(box->details[2].GiftDatas,
                ElementsAre(GiftData(E_GIFT_TYPE::GOLD, 0, 100), GiftData(E_GIFT_TYPE::ITEM, 3001, 2)));
}

TEST_F(EventRecordsTest, StepsOmitEmptyRewards) {
    const auto row = [](int seq, int score, int secondKind) {
        return Keys({{"2", seq}, {"3", score}, {"4", uint8_t{7}}, {"5", 0}, {"6", 5},
                     {"7", static_cast<uint8_t>(secondKind)}, {"8", 0}, {"9", 8}});
    };
    const auto event = Made<PaybackEventData>(EventOf(8, {{"detail", Rows({row(0, 100, 0), row(5, 300, 9)})}}));
    ASSERT_EQ(event->stepList.size(), 2);
    EXPECT_EQ(event->stepList[0]->rewardList.size(), 1);
    EXPECT_EQ(event->stepList[1]->rewardList.size(), 2);

    StepByStepEvent steps(AccumulatedCharge);
    EXPECT_TRUE(steps.isOverFinalStep());
    steps.Init(*event);
    steps.currScore = 100;
    EXPECT_TRUE(steps.canGotoNextStep());
    int changes = 0;
    steps.OnStepChange.Add(nullptr, [&] { changes++; });
    steps.StepComplete(5);
    EXPECT_EQ(steps.currStepLevel, 0);
    steps.StepComplete(0);
    steps.CalcCurrStep();
    EXPECT_EQ(changes, 2);
    EXPECT_EQ(steps.nextScore(), 0);
    EXPECT_TRUE(steps.isOverFinalStep());
}

TEST_F(EventRecordsTest, PicturesAreCachedByKindAndVersion) {
    NetworkManager::Instance()->orvaneServerInfo.imageURL = "http://x/";
    const std::string url = EventData::Make(*EventOf(1))->localUrl();
    EXPECT_EQ(url, "http^^____x__a__b^^c@@d");
    EXPECT_EQ(EventImageCache::EncodeURLFileSafe(url), url);
    EXPECT_FALSE(EventImageCache::IsExist(BoxGacha, 11, url));
    EXPECT_FALSE(EventImageCache::LoadImage(BoxGacha, 11, url));

    const auto picture = [](int side) { return std::make_shared<Texture>(side, side); };
    for (const int version : {-1, 11, 12}) EventImageCache::SaveImage(BoxGacha, version, "http://x/a", *picture(2));
    EventImageCache::SaveImage(Payback, 11, "a", *picture(2));
    EventImageCache::SaveImage(BoxGacha, 12, "http^^____x__a", *picture(3)); // results in the same file name
    EXPECT_EQ(EventImageCache::LoadImage(BoxGacha, 12, "http://x/a")->Width(), 3);

    EventManager::Instance()->curEventVer = 12;
    EventImageCache::DeleteImageFolder(BoxGacha);
    EventImageCache::DeleteImageFolder(CafeLink); // there is no such folder
    const auto held = [](E_GAME_EVENT_TYPE kind, int version) {
        return std::filesystem::exists(EventImageCache::GetLocalImagePath(kind, version, ""));
    };
    EXPECT_THAT((std::vector{held(BoxGacha, -1), held(BoxGacha, 11), held(BoxGacha, 12), held(Payback, 11)}),
                ElementsAre(false, false, true, true));
}

} // namespace
