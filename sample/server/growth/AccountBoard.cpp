#include "sample/server/growth/AccountBoard.h"

#include "ground/data/tables/events/AccountBoradData.h"
#include "sample/files/SampleTables.h"
#include "sample/server/account/AccountBlock.h"
#include "sample/server/field/Room.h"
#include "sample/server/field/Veteran.h"

AccountBoard& AccountBoard::Of(User& user) { return user.account->Of<AccountBoard>(); }

ACCOUNT_BLOCK(Honour, WriteHonour) { block.WriteInt(AccountBoard::Of(user).honour); }
ACCOUNT_BLOCK(Board, WriteBoard) {
    for (const int word : AccountBoard::Of(user).learned) block.WriteInt(word);
}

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
