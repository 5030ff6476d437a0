#pragma once

/// The server's settings for the clients' edition: `world.Of<Edition>()`.
struct Edition {
    using NotSaved = void;
    int number = 0;                   // 0: any edition
    bool hasFlatPrices = false;       // true in editions 1 to 4
    bool marketTakesDiamonds = false; // true in editions 7 and 8; in the others, the market takes blue diamonds
    // whether the daily dungeon changes at midnight UTC: true in edition 11; in the others, it changes 9 hours earlier
    bool hasDaysInUtc = false;

    bool sellsForMoney = true;        // true in all editions but 11
    bool hasFriendCodes = true;       // true in editions 3 to 9
    bool drawsTakeTickets = true;     // true in edition 12

    static Edition Of(int number) {
        return {number, number <= 4, number >= 5 && number <= 8, number == 11, number != 11,
                number >= 3 && number <= 9, number == 12};
    }
};
