#pragma once

/// What the server has to know of the clients' edition: `world.Of<Edition>()`.
struct Edition {
    bool hasFlatPrices = false; // 1 to 4
};
