#include "features/pvp/arena/PVPSeasonData.h"

#include "ground/core/time/ServerTime.h"
#include "ground/data/texts/cText.h"
#include "ground/net/wire/RecordReader.h"

bool PVPSeasonData::IsBetween(DateTime start, DateTime end) { return start < ServerTime() && ServerTime() < end; }
bool PVPSeasonData::HasEnded() const { return endTime < ServerTime(); }

static std::string TextOr(const RecordReader& read, const char* idKey, const char* textKey) {
    const int id = read.Get<int>(idKey);
    return id ? cText::GetText(id) : read.Get<std::string>(textKey);
}

void PVPSeasonData::TakeOpenInfo(const GSObject& reply) {
    const RecordReader top("season", reply);
    top("4", nextSchedule);
    if (!top.Has("3")) return;
    const RecordReader read("season", *top.Get<std::shared_ptr<GSObject>>("3"));
    pvpName = TextOr(read, "4", "2");
    pvpDesc = TextOr(read, "5", "3");
    read("1", seasonID)("j", preseasonID)("rt", rankType)("t", teamKillPoint)("h", dailyHonorLimit);
    const auto time = [&](const char* key) { return CommonUtil::LongToDateTime(read.Get<int64_t>(key)); };
    startTime = time("6");
    endTime = time("7");
    rewardStartTime = time("8");
    rewardEndTime = time("9");
    potionLimit = read.Get<uint8_t>("lp");
    pvpType = BrawlType{read.Get<uint8_t>("pt")};
    hpRate = read.Get<int>("r");
}

void PVPSeasonData::TakeTotalInfo(const GSObject& reply) {
    const RecordReader read("arena", reply);
    read("1", mapIndex);
    revivalTime = read.Get<int>("2");
    hasReward = read.Or("pr", hasReward);
}
