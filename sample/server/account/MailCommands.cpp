#include "sample/server/account/Alarms.h"
#include "sample/server/account/Mailbox.h"
#include "sample/server/account/Pay.h"
#include "sample/server/events/ServerDay.h"
#include "sample/server/field/PageOf.h"
#include "sample/server/field/Room.h"
#include "sample/server/social/FriendPoints.h"

using enum E_GIFT_TYPE;
using Letter = Mailbox::Letter;

namespace {

enum View : uint8_t { Gifts, Friendship, Tickets };
constexpr size_t PageSize = 10;

/// The list as it was when its first page was requested, so that taking gifts doesn't shift the other pages.
struct Pages {
    std::vector<int64_t> serials;
};

View ViewOf(const GiftData& gift) {
    switch (gift.Kind()) {
    case BUDDY_POINT: return Friendship;
    case PET_TICKET:
    case ITEM_TICKET:
    case CHOICE_PET:
    case CHOICE_ITEM: return Tickets;
    default: return Gifts;
    }
}

std::list<Letter>& Letters(User& user) {
    auto& letters = user.account->Of<Mailbox>().letters;
    for (Letter& each : letters)
        if (!each.endsAt) each.endsAt = user.world.Now() + 30 * DayLength;
    letters.remove_if([now = user.world.Now()](const Letter& letter) { return letter.endsAt <= now; });
    return letters;
}

Letter& Find(User& user, int64_t serial, View view) {
    for (Letter& letter : Letters(user))
        if (letter.gift.seq == serial && ViewOf(letter.gift) == view) return letter;
    throw Refused{ResultCode::NOT_EXISTS};
}

void Remove(User& user, int64_t serial) {
    Letters(user).remove_if([=](const Letter& letter) { return letter.gift.seq == serial; });
}

Record Written(const Letter& letter, long long now) {
    const GiftData& gift = letter.gift;
    const int64_t left = letter.endsAt - now;
    if (gift.Kind() == BUDDY_POINT)
        return Keys({{"0", gift.contents},
                     {"1", gift.seq},
                     {"2", gift.uid},
                     {"3", gift.contents_id},
                     {"4", gift.senderName},
                     {"5", static_cast<int16_t>(gift.item_count)},
                     {"6", left}});
    return Keys({{"0", gift.contents}, {"1", gift.seq}, {"2", gift.uid}, {"3", gift.whois_id}, {"4", gift.contents_id},
                 {"5", gift.gift_type}, {"6", gift.gift}, {"7", gift.gift_option}, {"8", gift.item_count}, {"9", left},
                 {"10", gift.lid}, {"11", gift.senderName}});
}

/// Gives the gift to the player. The result also contains the number of items, which the client's notice shows.
std::shared_ptr<GSArray> Taken(User& user, const GiftData& gift) {
    const auto goods = Pay(user, {gift});
    for (const GSDataWrapper& each : *goods)
        if (gift.Kind() == ITEM || gift.Kind() == COSTUME) each.GetGSObject()->PutInt("55", gift.item_count);
    return goods;
}

} // namespace

COMMAND(REQUEST_MAIL_LIST) {
    constexpr ServerAlarmContentsType alarms[] = {ServerAlarmContentsType::MailGift, ServerAlarmContentsType::MailBuddy,
                                                  ServerAlarmContentsType::MailTicket};
    const int page = std::max<int>(request.GetShort("1"), 1);
    const View view{request.GetByte("2")};
    if (view > Tickets) throw Refused{ResultCode::NOT_VALUE};
    std::vector<int64_t>& serials = user.Of<Pages>().serials;
    if (page == 1) {
        serials.clear();
        for (const Letter& letter : Letters(user))
            if (ViewOf(letter.gift) == view) serials.push_back(letter.gift.seq);
        user.account->Of<Alarms>().Set(alarms[view], false);
    }
    const auto [listed, hasNext] = PageOf(serials, page - 1, PageSize);
    const auto letters = std::make_shared<GSArray>();
    for (const Letter& letter : Letters(user))
        if (std::ranges::count(listed, letter.gift.seq)) letters->AddGSObject(Written(letter, user.world.Now()));
    reply.PutGSArray("1", letters);
    reply.PutByte("2", hasNext);
    reply.PutInt("3", user.account->Of<Alarms>().Bits());
}

COMMAND(REQUEST_MAIL_GET_GIFT) {
    const GiftData gift = Find(user, request.GetLong("1"), Gifts).gift;
    if (!HasRoomFor(user, gift)) return reply.PutInt("3", 1);
    Remove(user, gift.seq);
    reply.PutLong("1", gift.seq);
    reply.PutGSArray("2", Taken(user, gift));
}

COMMAND(REQUEST_MAIL_GET_ALL) {
    std::vector<GiftData> gifts;
    for (const Letter& letter : Letters(user))
        if (ViewOf(letter.gift) == Gifts) gifts.push_back(letter.gift);
    std::vector<int64_t> serials;
    const auto goods = std::make_shared<GSArray>();
    for (const GiftData& gift : gifts) {
        if (!HasRoomFor(user, gift)) continue;
        Remove(user, gift.seq);
        serials.push_back(gift.seq);
        const auto taken = Taken(user, gift);
        for (const GSDataWrapper& each : *taken) goods->Add(each);
    }
    reply.PutLongArray("1", serials);
    reply.PutGSArray("2", goods);
}

COMMAND(REQUEST_MAIL_GET_BUDDY) {
    const GiftData gift = Find(user, request.GetLongArray("1").at(0), Friendship).gift;
    Remove(user, gift.seq);
    reply.PutLong("1", gift.seq);
    reply.PutInt("2", user.account->Of<FriendPoints>().points += gift.item_count);
}

COMMAND(REQUEST_MAIL_GET_BUDDY_ALL) {
    int gained = 0;
    for (const Letter& letter : Letters(user))
        if (ViewOf(letter.gift) == Friendship) gained += letter.gift.item_count;
    Letters(user).remove_if([](const Letter& letter) { return ViewOf(letter.gift) == Friendship; });
    user.account->Of<FriendPoints>().points += gained;
    reply.PutLong("1", 1);
    reply.PutInt("2", gained);
}

/// A ticket can be exchanged for a pet or an item, chosen by the server.
COMMAND(REQUEST_MAIL_GET_TICKET) {
    constexpr int pip = 9001, ironSword = 1002;
    const GiftData ticket = Find(user, request.GetLongArray("1").at(0), Tickets).gift;
    const bool isPet = ticket.Kind() == PET_TICKET || ticket.Kind() == CHOICE_PET;
    const std::vector<GiftData> drawn{isPet ? GiftData(PET, pip, 1) : GiftData(ITEM, ironSword, 1)};
    CheckRoom(user, drawn);
    Remove(user, ticket.seq);
    reply.PutGSArray("1", Pay(user, drawn));
}
