#include "sample/server/field/Channels.h"

namespace {
struct Way {
    int next = 1;
};
struct Place {
    int channel = 1;
};
} // namespace

int ChannelOf(User& user) { return user.Of<Place>().channel; }

Record OrderToChannel(User& user, int channel) {
    user.account->Of<Way>().next = channel;
    return user.world.nextServer.ToGSObject();
}

// A sign-in from the title leads to the first one.
ON_ENTER(EnterTheChannel) { user.Of<Place>().channel = std::exchange(user.account->Of<Way>().next, 1); }

COMMAND(REQUEST_MY_SERVER_KEY) { reply.PutInt("1", ChannelOf(user)); }
