/*
 * Keeps a hit count for each attack in use and refuses further hits once the skill's target count
 * is reached; a count lasts until its attack is destroyed.
 */
#include "game/character/combat/hits/HitCounter.h"

#include "game/character/combat/hits/AttackHit.h"
#include "game/character/combat/hits/CheckHitData.h"
#include "ground/data/tables/skills/SkillData.h"

bool HitCounter::CanHit(const CheckHitData& check) const {
    return check.isForcedHit() || GetHitCount(check.baseAttackHit) < check.skillData.dul_target_count;
}

void HitCounter::HitCounting(const CheckHitData& check) {
    if (check.isForcedHit()) return;
    AttackHit& use = check.baseAttackHit;
    // Subscribes on the first hit only, as one removal per attack is enough.
    if (++counts[use.key] == 1) use.OnDestroy.Add(this, &HitCounter::RemoveHit);
}

int HitCounter::GetHitCount(const AttackHit& use) const {
    const auto found = counts.find(use.key);
    return found == counts.end() ? 0 : found->second;
}

void HitCounter::RemoveHit(const AttackHit& use) { counts.erase(use.key); }
