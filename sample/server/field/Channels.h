#pragma once
#include "sample/server/User.h"

/*
The field has two channels, which represent two game servers: players on one can't see those on the other. To switch, a
client connects again, to the same address:

    user.Send(Protocol::REQUEST_CHANGE_DUNGEONROOM, OrderToChannel(user, 2));
*/

/// The user's channel, from 1. Clients call it the server key.
int ChannelOf(User& user);
/// The data that a client needs to connect again. The account's next login to the game will be on that channel.
Record OrderToChannel(User& user, int channel);
/// Switches immediately, on the same map. Only for bots, which have nothing to load.
void PutOnChannel(User& user, int channel);
