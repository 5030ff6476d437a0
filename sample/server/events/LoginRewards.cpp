#include "sample/server/events/LoginRewards.h"

#include "game/events/E_GAME_EVENT_TYPE.h"
#include "ground/data/tables/events/LoginBonusData.h"
#include "sample/files/SampleTables.h"
#include "sample/server/account/AccountBlock.h"
#include "sample/server/account/Belongings.h"
#include "sample/server/account/Mailbox.h"
#include "sample/server/events/Achievements.h"
#include "sample/server/events/EventBoard.h"
#include "sample/server/events/ServerDay.h"

using enum E_GIFT_TYPE;
using Gifts = std::vector<GiftData>;

static constexpr int64_t Day = 24LL * 3'600'000;

static const Gifts bonus{{GOLD, 0, 500},  {HP_POTION, 0, 5}, {DIA, 0, 10},   {GOLD, 0, 1500},
                         {ITEM, 3003, 1}, {DIA, 0, 20},      {ITEM, 3002, 1}};
static const Gifts seasons[] = {
    {{HP_POTION, 0, 5},
     {GOLD, 0, 1000},
     {ITEM, 3411, 3},
     {BLUE_DIA, 0, 10},
     {GOLD, 0, 2500},
     {ITEM, 3204, 2},
     {ITEM, 3003, 2}},
    {{GOLD, 0, 2000},
     {ITEM, 3411, 5},
     {DIA, 0, 15},
     {ITEM, 3002, 2},
     {GOLD, 0, 4000},
     {ITEM, 3422, 1},
     {BLUE_DIA, 0, 40}},
};

/// All begin with the calendar of the events; each season a week after the one before.
static Record EventOf(World& world, E_GAME_EVENT_TYPE kind, const char* name, const Gifts& gifts, int week) {
    const int64_t start = EventCalendar::Of(world).front()->GetLong("4") + week * 7 * Day;
    auto days = std::make_shared<GSArray>();
    for (const GiftData& gift : gifts)
        days->AddGSObject(Keys({{"4", gift.gift_type}, {"5", gift.gift}, {"6", gift.item_count}}));
    return Keys({{"1", 100 + week}, {"2", static_cast<uint8_t>(kind)}, {"3", std::string(name)}, {"4", start},
                 {"5", start + 14 * Day}, {"detail", days}});
}
static Record LoginSeason(World& world, int number) {
    return EventOf(world, E_GAME_EVENT_TYPE::AllocationLoginBonus, "Autumn Calendar", seasons[number], number);
}

COMMAND(REQUEST_LOGIN_EVENT_INFO) {
    const LoginRewards& own = user.account->Of<LoginRewards>();
    reply.PutInt("1", own.bonusDays);
    reply.PutGSObject("2", EventOf(user.world, E_GAME_EVENT_TYPE::DailyReward, "Welcome Week", bonus, 0));
    reply.PutInt("3", own.seasonDays);
    reply.PutInt("4", own.seasonDays);
    const bool isLast = own.season + 1 == std::ssize(seasons);
    reply.PutGSObject(isLast ? "5" : "6", LoginSeason(user.world, own.season));
    if (!isLast) reply.PutGSObject("5", LoginSeason(user.world, own.season + 1));
}

COMMAND(REQUEST_ALLOC_LOGIN_EVENT_REALLOC) {
    LoginRewards& own = user.account->Of<LoginRewards>();
    if (own.season + 1 == std::ssize(seasons) ||
        user.world.Now() < LoginSeason(user.world, own.season + 1)->GetLong("4"))
        throw Refused{ResultCode::NOT_IN_PROGRESS};
    own.season++;
    own.seasonDays = 0;
}

static bool GrantNext(User& user, const Gifts& gifts, int& days) {
    if (days >= std::ssize(gifts)) return false;
    SendLetter(user.world, *user.account, gifts[days++]);
    return true;
}

static void Attend(User& user, LoginRewards& own, GSObject& newDay) {
    const auto& days = SampleTable<&LoginBonusData::id>().Rows();
    const auto count = std::ranges::count(days, LoginRewards::Board, &LoginBonusData::group_id);
    own.attended = static_cast<uint8_t>(own.attended % count + 1); // the board begins anew
    for (const LoginBonusData& row : days) {
        if (row.group_id != LoginRewards::Board || row.day != own.attended) continue;
        newDay.PutInt("1", row.id);
        SendLetter(user.world, *user.account, {static_cast<uint8_t>(row.gift_type), row.gift, row.item_count});
    }
}

bool GrantLoginRewards(User& user, GSObject& newDay) {
    LoginRewards& own = user.account->Of<LoginRewards>();
    const long long today = ServerDay(user.world);
    if (own.isPaused || std::exchange(own.day, today) == today) return false;
    Attend(user, own, newDay);
    if (std::exchange(own.isNew, false))
        return true; // the others begin tomorrow, or a row of windows would greet who is new
    if (GrantNext(user, bonus, own.bonusDays)) newDay.PutBool("e", true);
    else if (GrantNext(user, seasons[own.season], own.seasonDays)) newDay.PutInt("ea", own.seasonDays);
    return true;
}

void GreetNewDay(User& user) {
    const Record news = Keys({});
    if (Belongings::Of(user).characters.empty()) return;
    Achievements::Of(user).TellOfNewGroups(*news);
    if (!GrantLoginRewards(user, *news) && news->Size() == 0) return;
    user.AfterReply([&user, news] { user.Send(Protocol::RESULT_USER_DAILY_CALC, news); });
}

ACCOUNT_BLOCK(Attendance, WriteAttendance) {
    block.WriteByte(user.account->Of<LoginRewards>().attended);
    block.WriteShort(LoginRewards::Board);
}

COMMAND(RESULT_LOGIN_BONUS_INFO) {
    reply.PutInt("1", LoginRewards::Board);
    reply.PutInt("2", user.account->Of<LoginRewards>().attended);
}
