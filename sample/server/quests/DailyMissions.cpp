#include "sample/server/quests/DailyMissions.h"

#include "ground/data/tables/quests/QuestData.h"
#include "sample/files/SampleTables.h"
#include "sample/server/account/AccountBlock.h"
#include "sample/server/events/ServerDay.h"
#include "sample/server/field/Veteran.h"
#include "sample/server/quests/Quests.h"

static const QuestData& MissionRow(DailyMissionType type) {
    constexpr int ids[] = {50004, 50000, 50001, 50002, 50003};
    const QuestData* row = SampleTable<&QuestData::quest_id>().Find(ids[static_cast<size_t>(type)]);
    if (!row) throw Refused{ResultCode::NOT_EXISTS};
    return *row;
}

DailyMissions& DailyMissions::Of(User& user) {
    DailyMissions& own = user.account->Of<DailyMissions>();
    const long long today = ServerDay(user.world);
    if (std::exchange(own.day, today) != today) own.counts = {};
    return own;
}

int DailyMissions::Count(DailyMissionType type) {
    int& count = counts[static_cast<size_t>(type)];
    if (count != Claimed) count = std::min(count + 1, MissionRow(type).quest_complete_count_01);
    return count;
}

ACCOUNT_BLOCK(DailyMissions, WriteMissions) {
    for (const int count : DailyMissions::Of(user).counts) block.WriteByte(static_cast<uint8_t>(count));
}

COMMAND(REQUEST_MISSION_REWARD) {
    auto& counts = DailyMissions::Of(user).counts;
    const auto type = static_cast<size_t>(request.GetByte("1"));
    if (type >= counts.size()) throw Refused{ResultCode::NOT_VALUE};
    const QuestData& row = MissionRow(DailyMissionType(type));
    const bool isForAll = DailyMissionType(type) == DailyMissionType::All;
    if (counts[type] == DailyMissions::Claimed) throw Refused{ResultCode::ALREADY_EXISTS};
    const auto reached = isForAll ? std::count(counts.begin() + 1, counts.end(), DailyMissions::Claimed) : counts[type];
    if (reached < row.quest_complete_count_01) throw Refused{ResultCode::NOT_ENOUGHT_COUNT};
    PayReward(user, row, reply);
    counts[type] = DailyMissions::Claimed;
}

VETERAN(FinishMissions) {
    for (const auto type : {DailyMissionType::MultDungeon, DailyMissionType::Collect})
        DailyMissions::Of(user).counts[static_cast<size_t>(type)] = MissionRow(type).quest_complete_count_01;
}
