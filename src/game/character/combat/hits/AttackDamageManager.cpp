#include "game/character/combat/hits/AttackDamageManager.h"

#include "engine/Clock.h"
#include "game/character/combat/hits/GlobalDamageManager.h"
#include "game/character/player/health/ACharacterHealth.h"

AttackDamageManager::AttackDamageManager(const Ref<ACharacterHealth>& characterHealth, JudgementType judgementType)
    : faction(characterHealth->faction()), judgementType(judgementType) {
    GlobalDamageManager::Enlist(*this);
}

auto AttackDamageManager::GetHit(int SkillId, int AttackCount) -> std::vector<AttackDamage>::iterator {
    return std::ranges::find_if(
        entries, [&](const AttackDamage& each) { return each.skillId == SkillId && each.attackCount == AttackCount; });
}

// Applies all results that are due. Removes them from the queue first: applying a result may add to this queue, or
// destroy it.
void AttackDamageManager::Execute(const std::function<bool(const AttackDamage&)>& isDue) {
    Results landing;
    std::vector<AttackDamage> staying;
    for (AttackDamage& entry : entries) {
        if (isDue(entry)) std::ranges::move(entry.held, std::back_inserter(landing));
        else staying.push_back(std::move(entry));
    }
    entries = std::move(staying);
    for (const auto& [DoDamage, packetData] : landing) DoDamage(packetData);
}

void AttackDamageManager::OnCheckHit(int SkillId, int AttackCount) {
    entries.push_back({SkillId, AttackCount, Clock::Time() + TimeToLive});
}

void AttackDamageManager::OnDoHit(int SkillId, int AttackCount) {
    const auto hit = GetHit(SkillId, AttackCount);
    if (hit == entries.end()) return;
    hit->AlreadyDoHit = true;
    if (!hit->held.empty()) Execute([due = &*hit](const AttackDamage& each) { return &each == due; });
}

void AttackDamageManager::OnCheckAndDoHit(int SkillId, int AttackCount) {
    OnCheckHit(SkillId, AttackCount);
    OnDoHit(SkillId, AttackCount);
}

void AttackDamageManager::OnReceiveDamage(int SkillId, int AttackCount, DelDoDamage DoDamage,
                                          DamagePacketData packetData) {
    if (SkillId != 0 && faction == Faction::Monster) return DoDamage(packetData);
    const auto hit = GetHit(SkillId, AttackCount);
    if (judgementType == JudgementType::DamageFirst) {
        const bool overtakes = hit != entries.end() && !hit->held.empty();
        OnCheckHit(SkillId, AttackCount);
        entries.back().held.emplace_back(std::move(DoDamage), std::move(packetData));
        if (overtakes) OnDoHit(SkillId, AttackCount);
        return;
    }
    if (hit == entries.end()) return DoDamage(packetData);
    hit->held.emplace_back(std::move(DoDamage), std::move(packetData));
    if (hit->AlreadyDoHit) OnDoHit(SkillId, AttackCount);
}

void AttackDamageManager::Update() {
    const auto isDead = [](const AttackDamage& entry) { return entry.destroyTime <= Clock::Time(); };
    if (!entries.empty() && isDead(entries.front())) Execute(isDead);
}

void AttackDamageManager::PlayAllAttackDamage() {
    for (AttackDamage& entry : entries) entry.AlreadyDoHit = true;
    if (!entries.empty()) Execute([](const AttackDamage& entry) { return !entry.held.empty(); });
}

void AttackDamageManager::OnDestroy() {
    GlobalDamageManager::Delist(*this);
    PlayAllAttackDamage();
}
