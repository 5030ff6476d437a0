#pragma once
#include "user/requests/GachaShopService.h"

#include <cstdint>
#include <string>

struct CashShopData;

/// A free gacha draw, available again after a cooldown.
struct FreeDraw {
    uint8_t goodsType;                     // goods_type of the free product
    int product;                           // id of the free product
    int paidProduct;                       // id of the paid product whose button offers it; 0: none
    GachaShopService::GachaType gachaType; // type of the capsule machine that shows the prize
    uint8_t achievement;                   // goods type to count for achievements; 0: not counted
    bool (*isReady)();
    int64_t (*secondsLeft)();
    void (*wait)(); // starts the cooldown

    // These return null if there is no such free draw.
    static const FreeDraw* Of(const CashShopData& product);
    static const FreeDraw* BesidePaid(int product);

    void Drawn() const;              // updates the cooldown, the badge and the achievements
    std::string HoursLeft() const;   // "01:02:05"; empty if the draw is available now
    std::string MinutesLeft() const; // also says how many free draws are left today
};
