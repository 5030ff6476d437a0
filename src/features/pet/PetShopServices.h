#pragma once
#include "engine/Pending.h"

class IUserInfoService;

// What an NPC's shop trades pets through. Its request holds each as a shared_ptr.

struct PetShopReBuyService {
    explicit PetShopReBuyService(IUserInfoService* user) { PENDING("selling pets"); }
};
struct PetShopSellService {
    explicit PetShopSellService(IUserInfoService* user) { PENDING("selling pets"); }
};
