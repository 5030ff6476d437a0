#include "sample/server/growth/AccountBoard.h"

#include "ground/data/tables/events/AccountBoradData.h"
#include "ground/data/tables/items/OptionType.h"
#include "ground/data/tables/jobs/HealthData.h"
#include "sample/server/SampleTables.h"
#include "sample/server/account/AccountBlock.h"
#include "sample/server/field/Room.h"
#include "sample/server/field/Veteran.h"
#include "sample/server/items/Meals.h"

namespace {
/// A character's way to its account's board.
struct SharedBoard {
    const AccountBoard* board = nullptr;
};
} // namespace

AccountBoard& AccountBoard::Of(User& user) {
    AccountBoard& board = user.account->Of<AccountBoard>();
    for (OwnedCharacter& character : Belongings::Of(user).characters) character.Of<SharedBoard>().board = &board;
    return board;
}

int BonusOf(const OwnedCharacter& character, OptionType stat) {
    int sum = 0;
    if (const SharedBoard* shared = character.Kept<SharedBoard>(); shared && shared->board)
        for (const AccountBoradData& circle : SampleTable<&AccountBoradData::id>().Rows())
            if (OptionType{circle.option_type} == stat && shared->board->Has(circle.id)) sum += circle.option_value;
    const Meals* meals = character.Kept<Meals>();
    for (const HealthData& level : SampleTable<&HealthData::Level>().Rows())
        if (level.NeedExp <= (meals ? meals->health : 0))
            for (const HealthData::Buff& buff : level.options)
                if (buff.OptionType() == stat) sum += buff.Value;
    return sum;
}

ACCOUNT_BLOCK(Honour, WriteHonour) { block.WriteInt(AccountBoard::Of(user).honour); }
ACCOUNT_BLOCK(Board, WriteBoard) {
    for (const int word : AccountBoard::Of(user).learned) block.WriteInt(word);
}
ON_FIELD(Join, ShareTheBoard) { AccountBoard::Of(user); }

COMMAND(REQUEST_REGISTER_ACC_BORAD) {
    AccountBoard& board = AccountBoard::Of(user);
    const AccountBoradData* circle = SampleTable<&AccountBoradData::id>().Find(request.GetInt("1"));
    if (!circle) throw Refused{ResultCode::NOT_EXISTS};
    if (board.Has(circle->id)) throw Refused{ResultCode::ALREADY_EXISTS};
    for (const int need : {circle->need_id1, circle->need_id2})
        if (need != 0 && !board.Has(need)) throw Refused{ResultCode::IMPOSSIBLE};
    if (board.honour < circle->need_honor) throw Refused{ResultCode::NOT_ENOUGHT_COUNT};
    board.honour -= circle->need_honor;
    board.Learn(circle->id);
    reply.PutInt("po", board.honour);
}

VETERAN(GiveHonour) { AccountBoard::Of(user).honour += 2000; }
