/*
 * Offers one shared object for marriage checks and requests, all of which go through PENDING; the
 * marriage check passes false.
 */
#pragma once
#include "engine/Pending.h"
#include "ground/core/Singleton.h"

/// Proposals, the wedding hall and its ceremony.
class WeddingManager : public SingletonGameObject<WeddingManager> {
public:
    bool CheckMarryable() const { return PENDING("marriage", false); }
    void RequestExitWeddingHall() { PENDING("leaving the wedding hall"); }
    void RequestMarryInfoForRefreash() { PENDING("marriage"); }
};
