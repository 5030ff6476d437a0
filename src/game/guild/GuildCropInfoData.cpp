#include "game/guild/GuildCropInfoData.h"

#include "ground/net/wire/ReadRows.h"
#include "user/items/UserItemData.h"

CropState CropInfo::GuildCropState() const {
    return State == CropState::Harvest && RemainSeconds <= 0 ? CropState::Break : State;
}

CropInfo CropInfo::Read(const GSObject& record) {
    CropInfo crop;
    const RecordReader read("crop", record);
    crop.State = CropState{read.Get<uint8_t>("1")};
    read("2", crop.SeasonNo)("3", crop.CropID)("4", crop.TotalExp)("5", crop.Exp)("6", crop.RemainSeconds);
    return crop;
}

GuildCropInfoData GuildCropInfoData::Read(const GSObject& reply) {
    GuildCropInfoData data;
    const RecordReader read("crop information", reply);
    if (read.Has("1")) data.Info = CropInfo::Read(*read.Get<Record>("1"));
    if (read.Has("2")) {
        UserContribute& own = data.Contribute.emplace();
        const RecordReader given("contribution to a crop", *read.Get<Record>("2"));
        given("1", own.Exp)("2", own.TotalExp);
        own.HasBroughtIn = given.Or("h", false);
    }
    if (read.Has("3")) {
        const Record ranking = read.Get<Record>("3");
        RecordReader("crop ranking", *ranking)("1", data.RankingSize);
        data.Ranking = ReadRows<GuildCropRankingInfo>("crop ranking", *ranking, "2");
    }
    return data;
}

void GuildCropInfoData::RefreshRankingInfo(const GSObject& page) {
    const auto rows = ReadRows<GuildCropRankingInfo>("crop ranking", page, "2");
    Ranking.insert(Ranking.end(), rows.begin(), rows.end());
    RecordReader("crop ranking", page)("1", RankingSize)("3", HasNextRankingPage);
}

GuildCropRankingInfo GuildCropRankingInfo::Read(const GSObject& record) {
    GuildCropRankingInfo row;
    RecordReader("crop ranking", record)("1", row.CID)("2", row.Name)("3", row.Job)("4", row.Gender)("5", row.Level)(
        "6", row.CropsExp)("7", row.CropsTotalExp);
    return row;
}

GuildMember GuildCropRankingInfo::ToGuildMember() const {
    return {.cid = CID, .name = Name, .job = Job, .gender = Gender, .level = Level, .CropsExp = CropsExp,
            .CropsTotalExp = CropsTotalExp};
}

// Replies.

static std::shared_ptr<UserItemData> UsedItem(const RecordReader& read) {
    return std::make_shared<UserItemData>(read.Get<Record>("1"));
}

SeedGuildCropInfo SeedGuildCropInfo::FromGSObject(const GSObject& reply) {
    const RecordReader read("planting", reply);
    SeedGuildCropInfo seed{.ItemData = UsedItem(read), .CropState = ::CropState{read.Get<uint8_t>("5")}};
    read("2", seed.CropID)("3", seed.SeasonNo)("4", seed.Exp)("6", seed.EndTime);
    return seed;
}

ResponseGuildCropGrowthUp ResponseGuildCropGrowthUp::FromGSObject(const GSObject& reply) {
    const RecordReader read("feeding", reply);
    ResponseGuildCropGrowthUp grown{.ItemData = UsedItem(read)};
    read("2", grown.CropExp)("3", grown.CropTotalExp);
    return grown;
}

ResponseGuildCropSpeedUp ResponseGuildCropSpeedUp::FromGSObject(const GSObject& reply) {
    const RecordReader read("speeding up", reply);
    ResponseGuildCropSpeedUp faster{.ItemData = UsedItem(read)};
    read("2", faster.Coin)("3", faster.Point)("4", faster.EndTime);
    return faster;
}
