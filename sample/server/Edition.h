#pragma once

/// The server's settings for the clients' edition: `world.Of<Edition>()`.
struct Edition {
    using NotSaved = void;
    int number = 0;                   // 0: any
    bool hasFlatPrices = false;       // 1 to 4
    bool marketTakesDiamonds = false; // 5 to 8; other markets take blue ones
    bool hasDaysInUtc = false;        // 11, for the daily dungeon; in others, days begin 9 hours earlier

    bool sellsForMoney = true;        // all but 11
    bool hasFriendCodes = true;       // 3 to 9
    bool drawsTakeTickets = true;     // 12

    static Edition Of(int number) {
        return {number, number <= 4, number >= 5 && number <= 8, number == 11, number != 11,
                number >= 3 && number <= 9, number == 12};
    }
};
