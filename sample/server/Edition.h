#pragma once

/// What the server has to know of the clients' edition: `world.Of<Edition>()`.
struct Edition {
    bool hasFlatPrices = false;       // 1 to 4
    bool marketTakesDiamonds = false; // 5 to 8; the others' takes blue ones
};
