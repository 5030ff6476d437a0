#pragma once

/// What the server has to know of the clients' edition: `world.Of<Edition>()`.
struct Edition {
    using OfThisRun = void;
    int number = 0;                   // 0: any
    bool hasFlatPrices = false;       // 1 to 4
    bool marketTakesDiamonds = false; // 5 to 8; the others' takes blue ones
    bool hasDaysInUtc = false;        // 11, for the day dungeon; the others' days begin nine hours earlier

    bool sellsForMoney = true;        // all but 11
    bool hasFriendCodes = true;       // 3 to 9
    bool drawsTakeTickets = true;     // 12

    static Edition Of(int number) {
        return {number, number <= 4, number >= 5 && number <= 8, number == 11, number != 11,
                number >= 3 && number <= 9, number == 12};
    }
};
