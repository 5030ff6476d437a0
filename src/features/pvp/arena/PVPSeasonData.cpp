#include "features/pvp/arena/PVPSeasonData.h"

#include "ground/core/time/ServerTime.h"
#include "ground/core/time/Times.h"
#include "ground/data/texts/cText.h"
#include "ground/net/wire/RecordReader.h"

DateTime PVPSeasonData::Moment::Shown() const { return Times::TranslateUTCToLocalTime(milliseconds); }
DateTime PVPSeasonData::Moment::OnServer() const { return CommonUtil::LongToDateTime(milliseconds); }

bool PVPSeasonData::IsBetween(const Moment& start, const Moment& end) {
    return start.OnServer() < ServerTime() && ServerTime() < end.OnServer();
}

bool PVPSeasonData::HasEnded() const { return endTime.OnServer() < ServerTime(); }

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
    read("1", seasonID)("6", startTime.milliseconds)("7", endTime.milliseconds)("8", rewardStartTime.milliseconds);
    read("9", rewardEndTime.milliseconds)("j", preseasonID)("rt", rankType)("t", teamKillPoint)("h", dailyHonorLimit);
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
