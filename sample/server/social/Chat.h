#pragma once
#include "sample/server/field/Room.h"

/// Where a user reads and writes the channel's chat.
struct ChatPlace {
    static constexpr int Full = 13; // takes nobody
    int channel = 1;
};

/// What every client is shown on joining. It may hold a web address. Empty: nothing.
struct PinnedNotice {
    using OfThisRun = void;
    std::string text;
    int textId = 0; // or this, in the language of each
    int version = 1;
};

/// In the reply to a join, unless the client has it already.
void TellOfPinnedNotice(User& user, const Request& request, GSObject& reply);

/// Closes the chat to an account, and tells it.
void BanFromChat(User& user, int64_t milliseconds);
/// In the field's chat, to each player in his language.
void SayInField(User& speaker, int textId);
/// Tells everybody in the field but the finder.
void TellOfFind(User& finder, int itemId);
