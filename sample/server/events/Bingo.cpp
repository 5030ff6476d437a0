#include "engine/DateTime.h"
#include "ground/data/tables/events/BinggoPanData.h"
#include "sample/files/SampleTables.h"
#include "sample/server/account/Pay.h"
#include "sample/server/events/Happened.h"
#include "sample/server/events/ServerDay.h"
#include "sample/server/field/Veteran.h"
#include "sample/server/improve/Materials.h"
#include "sample/server/shop/Charge.h"

#include <set>

namespace {

constexpr int Size = 5, Lines = 7; // cells per row of the board; lines that messages have room for

/// The account's progress on the board of this group.
struct Bingo {
    int group = 0;
    std::map<int, uint8_t> registered;     // by cell
    std::set<std::pair<int, int>> claimed; // lines, by row and column, from 1
    static Bingo& Of(User& user);
};

std::vector<const BinggoPanData*> CurrentRows(const World& world) {
    const DateTime today = DateTime::FromUnixMilliseconds(ServerDay(world) * DayLength);
    const auto& table = SampleTable<&BinggoPanData::group_id>();
    std::vector<const BinggoPanData*> rows;
    for (const BinggoPanData& row : table.Rows())
        if (rows.empty() && DateTime::Parse(row.start_date) <= today && today <= DateTime::Parse(row.end_date))
            for (const BinggoPanData& each : table.All(row.group_id)) rows.push_back(&each);
    return rows;
}

Bingo& Bingo::Of(User& user) {
    Bingo& own = user.account->Of<Bingo>();
    const auto rows = CurrentRows(user.world);
    const int group = rows.empty() ? 0 : rows[0]->group_id;
    if (own.group != group) own = {.group = group};
    return own;
}

const BinggoPanData& CellOf(User& user, int id) {
    const auto rows = CurrentRows(user.world);
    if (rows.empty()) throw Refused{ResultCode::BINGGO_TIME_OUT};
    const auto cell = std::ranges::find_if(rows, [=](const auto* row) { return row->id == id && row->collect_id; });
    if (cell == rows.end()) throw Refused{ResultCode::NOT_EXISTS};
    return **cell;
}

bool IsComplete(User& user, int row, int column) { // 0: all
    for (const BinggoPanData* cell : CurrentRows(user.world))
        if (cell->collect_id && (!row || cell->binggo_y == row) && (!column || cell->binggo_x == column) &&
            Bingo::Of(user).registered[cell->id] < cell->collect_size)
            return false;
    return true;
}

} // namespace

COMMAND(REQUEST_BINGO_INFO) {
    Bingo& own = Bingo::Of(user);
    const Record board = Keys({{"1", Belongings::Of(user).uid}});
    const auto flags = std::make_shared<ByteArray>();
    for (int column = 1; column <= Lines; column++) flags->WriteByte(own.claimed.contains({0, column}));
    for (int row = 1; row <= Lines; row++) flags->WriteByte(own.claimed.contains({row, 0}));
    flags->WriteByte(own.claimed.contains({0, 0}));
    board->PutByteArray("3", flags);
    for (int row = 0; row < Size; row++) {
        const auto counts = std::make_shared<ByteArray>();
        for (int column = 0; column < Size; column++) counts->WriteByte(own.registered[row * Size + column + 1]);
        board->PutByteArray("b" + std::to_string(row + 1), counts);
    }
    reply.PutInt("1", own.group);
    reply.PutGSObject("2", board);
}

COMMAND(REQUEST_REGISTER_BINGO) {
    const BinggoPanData& cell = CellOf(user, request.GetInt("1"));
    uint8_t& registered = Bingo::Of(user).registered[cell.id];
    const int price = request.GetInt("3"), count = request.GetInt("4"), missing = cell.collect_size - registered;
    if (missing <= 0 || price < 0) throw Refused{ResultCode::ALREADY_EXISTS};
    if (price > 0) {
        if (price != cell.cash) throw Refused{ResultCode::NOT_VALUE};
        Charge(user, ePayType::DIA, price);
        registered = 255;
    } else {
        if (count <= 0 || count > missing) throw Refused{ResultCode::NOT_VALUE};
        TakeFrom(PlayedBy(user), request.GetLongArray("2"), cell.collect_id, count);
        registered = static_cast<uint8_t>(registered + count);
    }
    Happened(user, Deeds::BingoRegistration);
}

COMMAND(REQUEST_REWARD_BINGO) {
    const int column = request.GetInt("x"), row = request.GetInt("y");
    const auto rows = CurrentRows(user.world);
    if (rows.empty()) throw Refused{ResultCode::BINGGO_TIME_OUT};
    const auto reward = std::ranges::find_if(
        rows, [=](const auto* each) { return !each->collect_id && each->binggo_x == column && each->binggo_y == row; });
    if (reward == rows.end() || (row && column)) throw Refused{ResultCode::NOT_EXISTS};
    Bingo& own = Bingo::Of(user);
    if (!IsComplete(user, row, column)) throw Refused{ResultCode::NOT_ENOUGHT_COUNT};
    if (own.claimed.contains({row, column})) throw Refused{ResultCode::ALREADY_EXISTS};
    const std::vector gifts{
        GiftData(static_cast<uint8_t>((*reward)->reward_type), (*reward)->reward_id, (*reward)->reward_size)};
    CheckRoom(user, gifts);
    own.claimed.emplace(row, column);
    const Record paid = Pay(user, gifts)->GetGSObject(0);
    if (gifts[0].Kind() == E_GIFT_TYPE::HP_POTION)
        // the new number of potions, from which the popup subtracts the old one
        paid->PutShort("3", static_cast<int16_t>(PlayedBy(user).potions));
    reply.PutGSObject("2", paid);
}

VETERAN(GiveBingoItems) {
    for (const BinggoPanData* cell : CurrentRows(user.world))
        if (cell->collect_id && cell->binggo_y <= 2)
            hero.Give(user.world, cell->collect_id, static_cast<int16_t>(cell->collect_size));
}
