#include "sample/server/events/GoalEvents.h"

#include "ground/data/tables/events/AchieveData.h"
#include "ground/data/tables/events/AchieveDatas.h"
#include "sample/files/SampleTables.h"
#include "sample/server/account/AccountBlock.h"
#include "sample/server/account/Pay.h"
#include "sample/server/events/EventBoard.h"
#include "sample/server/field/Room.h"
#include "user/account/Gains.h"

static const AchieveData* GoalOf(int id) {
    const AchieveData* row = SampleTable<&AchieveData::achieve_id>().Find(id);
    return row && eAchieveCategoryType{row->achieve_category} == eAchieveCategoryType::Event ? row : nullptr;
}

GoalSeasons& GoalSeasons::Of(User& user) {
    GoalSeasons& own = user.account->Of<GoalSeasons>();
    for (const Record& event : EventCalendar::Of(user.world)) {
        if (event->GetByte("2") != static_cast<uint8_t>(E_GAME_EVENT_TYPE::Goal)) continue;
        if (user.world.Now() < event->GetLong("4")) continue;
        const int season = event->GetInt("7");
        const bool runs = user.world.Now() < event->GetLong("5");
        if (!runs) std::erase_if(own.all, [=](const GoalSeason& each) { return each.season == season; });
        else if (std::ranges::find(own.all, season, &GoalSeason::season) == own.all.end())
            own.all.push_back({.season = season, .next = event->GetInt("8")});
    }
    return own;
}

ACCOUNT_BLOCK(GoalEvents, WriteGoalSeasons) {
    constexpr size_t places = 5;
    auto seasons = GoalSeasons::Of(user).all;
    for (size_t i = 0; i < places; i++) block.WriteByte(i < seasons.size());
    seasons.resize(places);
    for (const GoalSeason& each : seasons)
        for (const int value : {each.season, each.next, each.reached}) block.WriteInt(value);
}

static bool PlaysTheHighest(User& user) {
    const int level = PlayedBy(user).level;
    return std::ranges::all_of(Belongings::Of(user).characters, [=](const auto& each) { return each.level <= level; });
}

void CountGoals(User& user, int content, int times) {
    constexpr int levelUp = 101;
    if (content == levelUp && !PlaysTheHighest(user)) return;
    for (GoalSeason& season : GoalSeasons::Of(user).all)
        if (const AchieveData* goal = GoalOf(season.next); goal && goal->contents_type == content)
            season.reached = Sum(season.reached, times);
}

COMMAND(REQUEST_GOAL_EVENT_REWARD) {
    auto& seasons = GoalSeasons::Of(user).all;
    const auto season = std::ranges::find(seasons, request.GetInt("1"), &GoalSeason::next);
    const AchieveData* goal = season == seasons.end() ? nullptr : GoalOf(season->next);
    if (!goal) throw Refused{ResultCode::NOT_EXISTS};
    // Levels count even if they were reached before the event.
    constexpr int levelUp = 101;
    int reached = season->reached;
    if (goal->contents_type == levelUp)
        for (const OwnedCharacter& each : Belongings::Of(user).characters) reached = std::max<int>(reached, each.level);
    if (reached < goal->count) throw Refused{ResultCode::NOT_ENOUGHT_COUNT};
    reply.PutGSObject("2", Pay(user, {{goal->gift_type, goal->gift, goal->item_count}})->GetGSObject(0));
    const AchieveData* next = GoalOf(goal->achieve_id + 1);
    season->next = next && next->group_id == goal->group_id ? next->achieve_id : -1;
    reply.PutInt("1", season->next);
}
