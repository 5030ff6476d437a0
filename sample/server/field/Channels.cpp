#include "sample/server/field/Channels.h"

#include "sample/server/field/Room.h"

namespace {
struct Way {
    using NotSaved = void;
    int next = 1;
};
struct Place {
    int channel = 1;
};
} // namespace

int ChannelOf(User& user) { return user.Of<Place>().channel; }

Record OrderToChannel(User& user, int channel) {
    user.account->Of<Way>().next = channel;
    user.account->isSentOver = true;
    const Record order = user.world.nextServer.ToGSObject();
    order->PutInt("3", user.account->sessionKey); // the client sends this key from then on
    return order;
}

void PutOnChannel(User& user, int channel) {
    user.Of<Place>().channel = channel;
    const OwnedCharacter& character = PlayedBy(user);
    if (Room::Find(user)) Room::Enter(user, character.map, character.x, character.y);
}

// Signing in from the title leads to channel 1.
ON_ENTER(EnterTheChannel) { user.Of<Place>().channel = std::exchange(user.account->Of<Way>().next, 1); }

COMMAND(REQUEST_MY_SERVER_KEY) { reply.PutInt("1", ChannelOf(user)); }
