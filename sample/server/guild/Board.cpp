/*
 * Lets guild members reach each other through the master's notice, a board of stored posts and a
 * chat that is passed on without being stored. Posts stand newest first, and listing or writing
 * them moves the member's readAt forward. After a change to the notice or the board, the other
 * members get only a short signal without the new content.
 */
#include "engine/Text.h"
#include "sample/server/field/PageOf.h"
#include "sample/server/guild/Guilds.h"

// The members' messages to each other

COMMAND(GUILD_CHANGE_NOTICE) {
    const OwnGuild own(user, eGuildPosition::Master);
    if (request.GetString("1").empty()) throw Refused{ResultCode::NOT_VALUE};
    own->notice = request.GetString("1");
    own->TellOfChange(user.world, own.self.cid);
}

COMMAND(GUILD_BOARD_LIST) {
    const OwnGuild own(user);
    const auto [page, hasNext] = PageOf(own->posts, request.GetInt("1") - 1, ServerGuild::PageSize);
    const auto listed = std::make_shared<GSArray>();
    // Kind 0 is a post written by a member. Other kinds, such as the entries for joining and
    // leaving, are stored with an empty text and send the name in key 2 instead.
    for (const ServerGuild::Post& each : page)
        listed->AddGSObject(Keys({{"1", each.name}, {"2", each.kind ? each.name : each.text.For(user)},
                                  {"3", int64_t{each.time}}, {"4", each.seq}, {"5", each.kind}, {"ci", each.cid},
                                  {"ui", each.uid}}));
    reply.PutGSArray("1", listed);
    reply.PutByte("2", hasNext);
    own.self.readAt = user.world.Now();
}

COMMAND(GUILD_BOARD_WRITE) {
    const OwnGuild own(user);
    const std::string& text = request.GetString("1");
    if (text.empty() || Text::Length(text) > 128) throw Refused{ResultCode::NOT_VALUE};
    own->Write(user.world, FindCharacter(user.world, own.self.cid), text);
    own.self.readAt = user.world.Now();
    // Write inserts at the front, so the new post and its number are found there.
    reply.PutInt("1", own->posts.front().seq);
    own->TellOfChange(user.world, own.self.cid);
}

COMMAND(GUILD_BOARD_DELETE) {
    const OwnGuild own(user);
    const auto post = std::ranges::find(own->posts, request.GetInt("1"), &ServerGuild::Post::seq);
    if (post == own->posts.end()) throw Refused{ResultCode::NOT_EXISTS};
    // Members may delete their own posts; those of others need at least ViceMaster. The comparison
    // relies on the positions being ordered by rank.
    if (post->cid != own.self.cid && own.self.position < eGuildPosition::ViceMaster)
        throw Refused{ResultCode::NOT_VALUE};
    own->posts.erase(post);
    own->TellOfChange(user.world, own.self.cid);
}

COMMAND(GUILD_ROOM_CHAT) {
    const OwnGuild own(user);
    own->Tell(user.world, Protocol::GUILD_ROOM_CHAT,
              Keys({{"1", own.self.cid}, {"2", PlayedBy(user).name}, {"3", request.GetString("1")},
                    {"4", Belongings::Of(user).uid}}),
              own.self.cid);
}
