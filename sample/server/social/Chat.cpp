#include "sample/server/social/Chat.h"

#include "engine/Text.h"
#include "sample/server/account/Texts.h"
#include "sample/server/social/Parties.h"

namespace {

constexpr int NobodyThere = 260854, NotToOneself = 260415; // text ids
constexpr uint8_t FoundItem = 1;

struct ChatBan {
    long long until = 0;
};

int64_t BannedFor(User& user) { return std::max(0LL, user.account->Of<ChatBan>().until - user.world.Now()); }

/// Texts are sent unchanged: the clients have to handle them safely.
Record Said(User& user, const std::string& text) {
    return Keys({{"1", PlayedBy(user).cid}, {"2", PlayedBy(user).name}, {"3", text}, {"4", Belongings::Of(user).uid}});
}
Record Said(User& user, const Request& request) { return Said(user, request.GetString("1")); }

// Chat commands have no automatic reply, so answers are sent separately.

void Refuse(User& user, const Protocol* command, const ResultCode* code, const char* key, const auto& value) {
    user.Send(command, Keys({{"0", static_cast<uint8_t>(code->Key)}, {key, value}}));
}

bool IsBanned(User& user, const Protocol* command) {
    const int64_t left = BannedFor(user);
    if (left > 0) Refuse(user, command, ResultCode::REPORT_LIMIT, "cl", left);
    return left > 0;
}

User* Receiver(World& world, const Request& request) {
    for (User& each : world.users) {
        if (!Room::Find(each)) continue;
        const OwnedCharacter& played = PlayedBy(each);
        if (request.ContainsKey("3") ? played.cid == request.GetInt("3")
                                     : Text::EqualsIgnoreCase(played.name, request.GetString("2")))
            return &each;
    }
    return nullptr;
}

} // namespace

void BanFromChat(User& user, int64_t milliseconds) {
    user.account->Of<ChatBan>().until = user.world.Now() + milliseconds;
    user.Send(Protocol::RESULT_CHAT_LIMIT, Keys({{"1", milliseconds}}));
}

void SayInField(User& speaker, int textId) {
    for (User* each : Room::Of(speaker).Members())
        if (IsPlayer(*each)) each->Send(Protocol::REQUEST_FIELD_CHAT_MSG, Said(speaker, TextFor(*each, textId)));
}

void TellOfFind(User& finder, int itemId) {
    const auto found = Keys({{"1", PlayedBy(finder).cid}, {"2", PlayedBy(finder).name}, {"3", FoundItem}, {"4", itemId},
                             {"5", Belongings::Of(finder).uid}});
    for (User& each : finder.world.users)
        if (&each != &finder && Room::Find(each)) each.Send(Protocol::REQUEST_CHAT_ITEM_MSG, found);
}

// Also requested before a character is selected.
COMMAND(REQUEST_JOIN_CHANNEL_CHAT) {
    ChatPlace& place = user.Of<ChatPlace>();
    const int wanted = request.GetInt("1");
    if (wanted == ChatPlace::Full) throw Refused{ResultCode::RESULT_PROTOCOL_FAIL_OK};
    if (wanted != 0) place.channel = wanted;
    reply.PutInt("1", place.channel);
}

COMMAND(REQUEST_CHANNEL_CHAT_MSG) {
    if (IsBanned(user, Protocol::REQUEST_CHANNEL_CHAT_MSG)) return;
    const Record line = Said(user, request);
    for (User& each : user.world.users)
        if (&each != &user && Room::Find(each) && each.Of<ChatPlace>().channel == user.Of<ChatPlace>().channel)
            each.Send(Protocol::REQUEST_CHANNEL_CHAT_MSG, line);
}

COMMAND(REQUEST_FIELD_CHAT_MSG) {
    if (IsBanned(user, Protocol::REQUEST_FIELD_CHAT_MSG)) return;
    Room::Of(user).Tell(Protocol::REQUEST_FIELD_CHAT_MSG, Said(user, request), &user);
}

COMMAND(REQUEST_PARTY_CHATTING) {
    if (const ServerParty* party = Parties::Of(user))
        party->Tell(user.world, Protocol::REQUEST_PARTY_CHATTING, Said(user, request), PlayedBy(user).cid);
}

COMMAND(REQUEST_CHAT_WISPER_MSG) {
    if (IsBanned(user, Protocol::REQUEST_CHAT_WISPER_MSG)) return;
    User* receiver = Receiver(user.world, request);
    if (receiver == &user) {
        Refuse(user, Protocol::REQUEST_CHAT_WISPER_MSG, ResultCode::RESULT_CODE_MESSAGE, "1", NotToOneself);
    } else if (receiver) {
        receiver->Send(Protocol::RESULT_CHAT_WISPER_MSG, Said(user, request));
        user.Send(Protocol::REQUEST_CHAT_WISPER_MSG, Keys({{"2", PlayedBy(*receiver).name}}));
    } else Refuse(user, Protocol::REQUEST_CHAT_WISPER_MSG, ResultCode::RESULT_CODE_MESSAGE, "1", NobodyThere);
}

void TellOfPinnedNotice(User& user, const Request& request, GSObject& reply) {
    const PinnedNotice& notice = user.world.Of<PinnedNotice>();
    const std::string text = notice.textId ? TextFor(user, notice.textId) : notice.text;
    if (text.empty() || (request.ContainsKey("4") && request.GetInt("4") == notice.version)) return;
    reply.PutInt("4", 0);
    reply.PutString("5", text);
    reply.PutInt("6", notice.version);
}
