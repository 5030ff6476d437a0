#include "sample/server/events/DiceBoard.h"

#include "ground/data/tables/events/ConnectRewardData.h"
#include "sample/server/Basis.h"
#include "sample/server/account/AccountBlock.h"
#include "sample/server/account/Mailbox.h"
#include "sample/server/events/RestPoints.h"
#include "sample/server/events/ServerDay.h"
#include "sample/server/field/Veteran.h"
#include "sample/server/shop/Charge.h"

#include <random>

static constexpr int Cells = 20;

DiceBoard& DiceBoard::Of(User& user) {
    DiceBoard& own = user.account->Of<DiceBoard>();
    const long long today = ServerDay(user.world);
    if (std::exchange(own.day, today) != today) {
        own.freeUsed = own.paidUsed = 0;
        own.connected = 0;
        // after midnight, only the time played since then counts
        if (own.since) own.since = std::max(own.since, DayStart(today));
    }
    return own;
}

void DiceBoard::Restart(const World& world) {
    connected = 0;
    since = since ? world.Now() : 0;
}

int DiceBoard::Seconds(const World& world) const {
    return static_cast<int>((connected + (since ? world.Now() - since : 0)) / 1000);
}

ON_ENTER(StartPlayTime) { DiceBoard::Of(user).since = user.world.Now(); }
ON_LEAVE(StopPlayTime) {
    if (!user.account) return;
    DiceBoard& own = DiceBoard::Of(user);
    own.connected = own.Seconds(user.world) * 1000LL;
    own.since = 0;
}

ACCOUNT_BLOCK(PlayingAndResting, WritePlayTime) {
    const int seconds = DiceBoard::Of(user).Seconds(user.world);
    const RestPoints& rest = RestPoints::Of(user);
    block.WriteInt(seconds);
    block.WriteShort(rest.points);
    block.WriteShort(rest.takenToday);
    block.WriteInt(seconds);
}
ACCOUNT_BLOCK(Dice, WriteThrows) {
    block.WriteByte(DiceBoard::Of(user).freeUsed);
    block.WriteBytes(std::vector<uint8_t>(11));
}

static void TellCounts(User& user, GSObject& reply) {
    const DiceBoard& own = DiceBoard::Of(user);
    reply.PutInt("1", own.Seconds(user.world));
    reply.PutInt("3", Basis(BasisType::CONNECT_REWARD_FREE_DICE_MAX_COUNT) - own.freeUsed);
    reply.PutByte("4", own.pos);
    reply.PutInt("5", own.laps);
    reply.PutByte("6", static_cast<uint8_t>(Basis(BasisType::CONNECT_REWARD_DIA_DICE_MAX_COUNT) - own.paidUsed));
}

COMMAND(REQUEST_GET_CONNECT_INFO) {
    TellCounts(user, reply);
    reply.PutInt("2", DiceBoard::Of(user).Seconds(user.world));
}

/// Mails the reward of a cell (type 1) or a lap (type 2).
static void Mail(User& user, int type, int pos) {
    for (const ConnectRewardData& row : SampleTable<&ConnectRewardData::connect_id>().Rows())
        if (row.connect_type == type && row.pos == pos && row.reward_size > 0)
            SendLetter(user.world, *user.account,
                       {static_cast<uint8_t>(row.reward_type), row.reward_id, row.reward_size});
}

static void PayForThrow(User& user, DiceBoard& own, int offered) {
    if (offered == 0) {
        const bool isDue = own.Seconds(user.world) >= Basis(BasisType::CONNECT_REWARD_GET_MIN);
        if (!isDue || own.freeUsed >= Basis(BasisType::CONNECT_REWARD_FREE_DICE_MAX_COUNT))
            throw Refused{ResultCode::NOT_ENOUGHT_COUNT};
        own.freeUsed++;
        return own.Restart(user.world);
    }
    if (own.paidUsed >= Basis(BasisType::CONNECT_REWARD_DIA_DICE_MAX_COUNT))
        throw Refused{ResultCode::NOT_ENOUGHT_COUNT};
    const int price =
        Basis(BasisType::REWARD_DICE_DEFAULT_PRICE) + Basis(BasisType::CONNECT_REWARD_DICE_RATE_PRICE) * own.paidUsed;
    if (offered != price) throw Refused{ResultCode::NOT_VALUE};
    Charge(user, ePayType::DIA, price);
    own.paidUsed++;
}

COMMAND(RESULT_GET_CONNECT_REWARD) {
    DiceBoard& own = DiceBoard::Of(user);
    PayForThrow(user, own, request.GetInt("1"));
    const int number =
        own.next ? std::exchange(own.next, 0) : static_cast<int>(user.world.Of<std::mt19937>()() % 6) + 1;
    const bool isLap = own.pos + number >= Cells;
    own.pos = static_cast<uint8_t>((own.pos + number) % Cells);
    Mail(user, 1, own.pos);
    const auto laps =
        std::ranges::count(SampleTable<&ConnectRewardData::connect_id>().Rows(), 2, &ConnectRewardData::connect_type);
    if (isLap) Mail(user, 2, static_cast<int>(own.laps++ % laps));
    TellCounts(user, reply);
    reply.PutByte("d", static_cast<uint8_t>(number));
    reply.PutBool("f", isLap);
}

VETERAN(GiveThrow) { DiceBoard::Of(user).connected = Basis(BasisType::CONNECT_REWARD_GET_MIN) * 1000LL; }
