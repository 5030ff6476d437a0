#include "sample/server/events/LoginRewards.h"

#include "game/events/E_GAME_EVENT_TYPE.h"
#include "ground/data/tables/events/LoginBonusData.h"
#include "sample/files/SampleTables.h"
#include "sample/server/account/AccountBlock.h"
#include "sample/server/account/Belongings.h"
#include "sample/server/account/Mailbox.h"
#include "sample/server/events/Achievements.h"
#include "sample/server/events/ServerDay.h"

using enum E_GIFT_TYPE;
using Gifts = std::vector<GiftData>;

static constexpr int Week = 7;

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

static void PutTimes(GSObject& event, long long firstDay) {
    event.PutLong("4", DayStart(firstDay));
    event.PutLong("5", DayStart(firstDay + 2 * Week));
}
static Record EventOf(E_GAME_EVENT_TYPE kind, int number, const char* name, const Gifts& gifts, long long firstDay) {
    auto days = std::make_shared<GSArray>();
    for (const GiftData& gift : gifts)
        days->AddGSObject(Keys({{"4", gift.gift_type}, {"5", gift.gift}, {"6", gift.item_count}}));
    const Record event =
        Keys({{"1", number}, {"2", static_cast<uint8_t>(kind)}, {"3", std::string(name)}, {"detail", std::move(days)}});
    PutTimes(*event, firstDay);
    return event;
}

// The seasons

static int NextSeason(const LoginRewards& own) { return (own.season + 1) % static_cast<int>(std::size(seasons)); }
static void MoveOn(LoginRewards& own) {
    own.season = NextSeason(own);
    own.seasonDays = 0;
}

/// The account's rewards, with a finished season replaced by the next one. A season starts with its first gift.
static LoginRewards& InSeason(User& user) {
    LoginRewards& own = user.account->Of<LoginRewards>();
    const long long today = ServerDay(user.world);
    if (!own.seasonBegan) own.seasonBegan = today - own.seasonDays; // older servers didn't save this date
    if (own.seasonDays > 0 && today >= own.seasonBegan + 2 * Week) MoveOn(own);
    if (own.seasonDays == 0) own.seasonBegan = today;
    return own;
}

void PutSeasonTimes(User& user, GSObject& event) { PutTimes(event, InSeason(user).seasonBegan); }

static Record SeasonOf(int number, long long firstDay) {
    return EventOf(E_GAME_EVENT_TYPE::AllocationLoginBonus, 100 + number, "Autumn Calendar", seasons[number], firstDay);
}

COMMAND(REQUEST_LOGIN_EVENT_INFO) {
    const LoginRewards& own = InSeason(user);
    reply.PutInt("1", own.bonusDays);
    reply.PutGSObject("2", EventOf(E_GAME_EVENT_TYPE::DailyReward, 100, "Welcome Week", bonus,
                                   own.day + 1 - own.bonusDays)); // days on which the player was away don't count
    reply.PutInt("3", own.seasonDays);
    reply.PutInt("4", own.seasonDays);
    reply.PutGSObject("6", SeasonOf(own.season, own.seasonBegan));
    reply.PutGSObject("5", SeasonOf(NextSeason(own), own.seasonBegan + Week));
}

COMMAND(REQUEST_ALLOC_LOGIN_EVENT_REALLOC) {
    LoginRewards& own = InSeason(user);
    if (ServerDay(user.world) < own.seasonBegan + Week) throw Refused{ResultCode::NOT_IN_PROGRESS};
    MoveOn(own);
}

// A new day

static bool GrantNext(User& user, const Gifts& gifts, int& days) {
    if (days >= std::ssize(gifts)) return false;
    SendLetter(user.world, *user.account, gifts[days++]);
    return true;
}

static void Attend(User& user, LoginRewards& own, GSObject& newDay) {
    const auto& days = SampleTable<&LoginBonusData::id>().Rows();
    const auto count = std::ranges::count(days, LoginRewards::Board, &LoginBonusData::group_id);
    own.attended = static_cast<uint8_t>(own.attended % count + 1); // the board starts over
    for (const LoginBonusData& row : days) {
        if (row.group_id != LoginRewards::Board || row.day != own.attended) continue;
        newDay.PutInt("1", row.id);
        SendLetter(user.world, *user.account, {static_cast<uint8_t>(row.gift_type), row.gift, row.item_count});
    }
}

bool GrantLoginRewards(User& user, GSObject& newDay) {
    LoginRewards& own = InSeason(user);
    const long long today = ServerDay(user.world);
    if (own.isPaused || std::exchange(own.day, today) == today) return false;
    Attend(user, own, newDay);
    if (std::exchange(own.isNew, false))
        return true; // new players get the other gifts from tomorrow on, so that only one window opens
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
