#include "ground/data/tables/dungeons/InfiniteTowerData.h"
#include "sample/server/Basis.h"
#include "sample/server/Edition.h"
#include "sample/server/account/ItemUses.h"
#include "sample/server/dungeon/DailyEntries.h"
#include "sample/server/dungeon/SoloStages.h"
#include "sample/server/events/Happened.h"
#include "sample/server/field/Room.h"
#include "sample/server/field/Veteran.h"

namespace {

struct DayDungeon {
    DailyEntries entries;
    int unlocked = 0; // three bits per weekday: the highest difficulty

    static DayDungeon& Of(User& user) {
        DayDungeon& own = PlayedBy(user).Of<DayDungeon>();
        own.entries.Renew(user.world, Basis(BasisType::DAY_DUNGEON_MAX_TICKET));
        return own;
    }
    int Unlocked(int weekday) const { return unlocked >> 3 * (weekday - 1) & 7; }
    void Unlock(int weekday, int difficulty) {
        const int shift = 3 * (weekday - 1);
        unlocked = (unlocked & ~(7 << shift)) | std::min(difficulty, 7) << shift;
    }
};

/// The current weekday, from 1 for Sunday. Days start at midnight UTC in edition 11, and at midnight UTC+9 in all
/// others.
int Weekday(World& world) {
    constexpr int thursday = 4; // the weekday of 1970-01-01
    const long long shift = world.Of<Edition>().hasDaysInUtc ? 0 : ZoneShift;
    return static_cast<int>(((world.Now() + shift) / DayLength + thursday) % 7) + 1;
}

void StartDayDungeon(User& user, const Request& request, GSObject& reply) {
    const InfiniteTowerData& stage = SoloStages::Named(request.GetInt("1"), 1001, 2000);
    const DayDungeon& own = DayDungeon::Of(user);
    if (stage.day_of_week != Weekday(user.world) || stage.day_dungeon_diff > own.Unlocked(stage.day_of_week))
        throw Refused{ResultCode::DAY_DUNGEON_DIFF};
    if (own.entries.left < 1) throw Refused{ResultCode::DAILY_TRY_LIMIT};
    SoloStages::Start(user, stage, reply);
    Happened(user, Deeds::DayDungeonEntry);
}

} // namespace

COMMAND(REQUEST_DAY_DUNGEON_INFO) {
    const DayDungeon& own = DayDungeon::Of(user);
    reply.PutInt("1", own.entries.left);
    reply.PutByte("2", static_cast<uint8_t>(Weekday(user.world)));
    reply.PutInt("4", own.unlocked);
}

COMMAND(REQUEST_DAY_DUNGEON_START) { StartDayDungeon(user, request, reply); }
COMMAND(REQUEST_DAY_DUNGEON_RESTART) { StartDayDungeon(user, request, reply); }

COMMAND(REQUEST_DAY_DUNGEON_END) {
    const InfiniteTowerData* stage = SoloStages::End(user, request, reply);
    if (!stage) return;
    DayDungeon& own = DayDungeon::Of(user);
    own.entries.left = std::max(own.entries.left - 1, 0);
    if (stage->day_dungeon_diff == own.Unlocked(stage->day_of_week))
        own.Unlock(stage->day_of_week, stage->day_dungeon_diff + 1);
    SoloStages::Pay(user, *stage, reply);
    Happened(user, Deeds::DayDungeonClear);
}

ITEM_USE(RESET_DAY_DUNGEON_ITEM) {
    DayDungeon& own = DayDungeon::Of(user);
    if (own.entries.left > 0) throw Refused{ResultCode::DAY_DUNGEON_ALREADY_CLEAR};
    own.entries.left = Basis(BasisType::DAY_DUNGEON_MAX_TICKET);
}
