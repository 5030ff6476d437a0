#pragma once
#include "user/requests/GachaShopService.h"

#include <cstdint>
#include <string>

struct CashShopData;

/// A draw that costs nothing, once it is ready again.
struct FreeDraw {
    uint8_t goodsType;                     // of its product
    int product;                           // the free one
    int paidProduct;                       // whose button offers it; 0: none
    GachaShopService::GachaType gachaType; // its machine
    uint8_t achievement;                   // as which goods type it counts; 0: it doesn't
    bool (*isReady)();
    int64_t (*secondsLeft)();
    void (*wait)(); // one was drawn: until the next

    // Null if there is none.
    static const FreeDraw* Of(const CashShopData& product);
    static const FreeDraw* BesidePaid(int product);

    void Drawn() const;              // the waiting time, the badge and the achievements
    std::string HoursLeft() const;   // "01:02:05"; empty when it is ready
    std::string MinutesLeft() const; // with how many of the day are left
};
