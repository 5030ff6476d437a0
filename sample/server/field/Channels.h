#pragma once
#include "sample/server/User.h"

/*
The field has two channels, which represent two game servers: players on one can't see those on the other. To switch, a
client connects again, to the same address:

    user.Send(Protocol::REQUEST_CHANGE_DUNGEONROOM, OrderToChannel(user, 2));
*/

/// From 1. It is also what a client knows as its server's key.
int ChannelOf(User& user);
/// What a client needs to connect again. The account's next game login is on that channel.
Record OrderToChannel(User& user, int channel);
/// At once, on the same map: for a bot, which has nothing to load.
void PutOnChannel(User& user, int channel);
