#pragma once
#include "engine/Pending.h"

class IUserInfoService;

// What the windows of an NPC's shop trade through. Their requests hold each as a shared_ptr.

struct ItemShopBuyService {
    explicit ItemShopBuyService(IUserInfoService* user) { PENDING("shops of NPCs"); }
};
struct ItemShopReBuyService {
    explicit ItemShopReBuyService(IUserInfoService* user) { PENDING("shops of NPCs"); }
};
struct ItemShopSellService {
    explicit ItemShopSellService(IUserInfoService* user) { PENDING("shops of NPCs"); }
};
