#pragma once
#include "sample/server/field/Room.h"

/// The chat channel that a user is in.
struct ChatPlace {
    static constexpr int Full = 13; // this channel is always full
    int channel = 1;
};

/// A notice in the chat of every client that joins the field. The text can contain a web address. Empty: no notice.
struct PinnedNotice {
    using NotSaved = void;
    std::string text;
    int textId = 0; // if set, used instead of `text`, in each player's language
    int version = 1;
};

/// Adds the notice to the reply to a join, unless the client already has it.
void TellOfPinnedNotice(User& user, const Request& request, GSObject& reply);

/// Bans an account from the chat, and tells its client.
void BanFromChat(User& user, int64_t milliseconds);
/// Says a text in the field chat, in each player's language.
void SayInField(User& speaker, int textId);
/// Tells everyone in the field about an item that a player has found.
void TellOfFind(User& finder, int itemId);
