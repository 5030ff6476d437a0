/*
 * Keeps the enabled health components listed by faction and searches those lists for targets.
 * Enlist and Delist maintain the lists as components are enabled, disabled or change faction.
 * GetSortedHits filters the candidates, inserts them in key order and counts a hit only for those
 * it returns. Its working lists are shared by all searches, so a new search must not start while
 * an earlier result is still being read.
 */
#include "engine/PerRun.h"
#include "game/character/player/PlayerForce.h"
#include "game/character/player/health/ACharacterHealth.h"
#include "ground/data/tables/maps/cMap.h"

#include <map>

namespace {

using Healths = std::vector<Ref<ACharacterHealth>>;

constexpr Faction factions[] = {Faction::Player, Faction::Monster, Faction::OtherPlayer, Faction::NPC, Faction::Pet};

PerRun<std::map<Faction, Healths>> enlisted; // the enabled components, in the order in which they were enabled

/// Lists that each search uses again, to avoid allocations.
struct Scratch {
    struct Found {
        float key;
        Ref<ACharacterHealth> health;
    };
    std::vector<Found> sorted;
    std::vector<int> seenIds;
    Healths result;
};
PerRun<Scratch> scratch;

bool MayBeAttacked(int cid, bool checkEnemy, bool checkAlly) {
    // checkEnemy takes precedence: checkAlly matters only when it is false.
    return checkEnemy ? PlayerForce::isEnemy(cid) : !checkAlly || !PlayerForce::isAlly(cid);
}

bool IsInAny(const Rect& body, const std::vector<Rect>& areas) {
    return std::ranges::any_of(areas, [&](const Rect& area) { return cMap::RectCollision(area, body); });
}

} // namespace

void ACharacterHealth::Enlist(ACharacterHealth& item) {
    if (item._faction != Faction::None) (*enlisted)[item._faction].push_back(&item);
}

void ACharacterHealth::Delist(ACharacterHealth& item) {
    std::erase_if((*enlisted)[item._faction], [&](const auto& each) { return !each || each == &item; });
}

Ref<ACharacterHealth> ACharacterHealth::Find(Faction faction, int id) {
    for (const auto& each : (*enlisted)[faction])
        if (each->id == id) return each;
    return nullptr;
}

const Healths& ACharacterHealth::GetSortedHits(const CheckHitData& baseCheckHitData, Vector3 basePos, int count,
                                               Faction targetFactions, const std::vector<Rect>& areaList,
                                               bool checkEnemy, bool checkAlly) {
    auto& [sorted, seenIds, result] = *scratch;
    sorted.clear();
    seenIds.clear();
    result.clear();
    for (Faction faction : factions) {
        // targetFactions is a bit mask, so one search can cover several factions.
        if (!(static_cast<int>(faction) & static_cast<int>(targetFactions))) continue;
        for (const auto& each : (*enlisted)[faction]) {
            if (faction == Faction::OtherPlayer && !MayBeAttacked(each->id, checkEnemy, checkAlly)) continue;
            if (std::ranges::find(seenIds, each->id) != seenIds.end()) continue;
            // The id is noted before the remaining checks, so a later component with the same id
            // is skipped even if this one can't be hit.
            seenIds.push_back(each->id);
            if (!each->CanHit() || !each->hitCounter.CanHit(baseCheckHitData)) continue;
            if (!IsInAny(each->HitAreaWorldCoord(), areaList)) continue;
            // With basePos.x at 10, a target at 13 with 50 HP gets key 53 and one at 30 with 20 HP
            // gets key 40, so the farther one comes first.
            const float key = std::fabs(basePos.x - each->Object().Position().x) + static_cast<float>(each->hp);
            sorted.insert(std::ranges::upper_bound(sorted, key, {}, &Scratch::Found::key), {key, each});
        }
    }
    for (const auto& found : sorted) {
        if (std::ssize(result) >= count) break;
        found.health->hitCounter.HitCounting(baseCheckHitData);
        result.push_back(found.health);
    }
    return result;
}
