#pragma once
#include "engine/Ref.h"

#include <map>
#include <string>

struct AttackHit;
struct CheckHitData;

/// Counts how often each current attack has hit one character. Forced hits are always possible, and aren't counted.
class HitCounter : public Mortal {
public:
    bool CanHit(const CheckHitData& check) const;
    void HitCounting(const CheckHitData& check);
    int GetHitCount(const AttackHit& use) const;
    void RemoveHit(const AttackHit& use);

private:
    std::map<std::string, int> counts; // number of hits, by AttackHit::key
};
