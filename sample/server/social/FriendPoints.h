#pragma once

/// `user.account->Of<FriendPoints>()`
struct FriendPoints {
    int points = 0;
};
