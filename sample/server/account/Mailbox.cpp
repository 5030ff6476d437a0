#include "sample/server/account/Mailbox.h"

#include "sample/server/account/Alarms.h"

static constexpr int PostOffice = 100911, NoRoomText = 100912, GiftText = 100913;

static ServerAlarmContentsType AlarmOf(const GiftData& gift) {
    using enum E_GIFT_TYPE;
    switch (gift.Kind()) {
    case BUDDY_POINT: return ServerAlarmContentsType::MailBuddy;
    case PET_TICKET:
    case ITEM_TICKET:
    case CHOICE_PET:
    case CHOICE_ITEM: return ServerAlarmContentsType::MailTicket;
    default: return ServerAlarmContentsType::MailGift;
    }
}

namespace {
struct LastLetter {
    int64_t serial = 0;
};
} // namespace

void KeepInMail(User& user, GiftData gift) {
    gift.contents_id = NoRoomText;
    SendLetter(user.world, *user.account, std::move(gift));
}

void SendLetter(World& world, Account& account, GiftData gift) {
    gift.seq = ++world.Of<LastLetter>().serial;
    if (gift.whois_id == 0 && gift.senderName.empty()) gift.whois_id = PostOffice;
    if (gift.contents_id == 0 && gift.contents.empty()) gift.contents_id = GiftText;
    account.Of<Alarms>().Set(AlarmOf(gift), true);
    account.Of<Mailbox>().letters.push_front({std::move(gift)});
}
