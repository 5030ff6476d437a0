#include "game/character/combat/hits/AttackHit.h"

#include "engine/Clock.h"
#include "engine/Format.h"
#include "engine/PerRun.h"
#include "game/character/combat/attacks/PlayerAttackData.h"
#include "ground/data/tables/skills/AttackTimeData.h"
#include "ground/data/tables/skills/SkillData.h"

#include <climits>

static PerRun<int> SUID;

bool AttackEventData::CanExecute() const { return Clock::Time() >= executeTime; }

AttackHit::AttackHit(const AttackTimeDataGroup* events, std::shared_ptr<PlayerAttackGroup> group, int step)
    : attackGroup(std::move(group)), skill_id(attackGroup->skillData->skill_id), normalAttackCounter(step),
      suid(std::exchange(*SUID, (*SUID + 1) % INT_MAX)), key(Format("s{0}c{1}u{2}", skill_id, 0, suid)) {
    if (!events) return;
    for (const AttackTimeData* row : events->attackTimeDataList) {
        const double time = Clock::Time() + static_cast<float>(row->time) * 0.001f;
        eventList.push_back({row, time});
        if (row->eEventType() == AttackEventType::AttackContinue) {
            CanAttackConnect = true;
            attackConnectTime = time;
        }
    }
}

int AttackHit::totalAttackCount() const { return attackGroup->skillData->total_attack_count; }

std::string AttackHit::ToString() const {
    return Format("[AttackHit] Id : {0} Name : {1} AttackCount {2}/{3}", skill_id, attackGroup->skillData->m_strName(),
                  attackCounter, totalAttackCount());
}

std::shared_ptr<AttackHit> AttackHitManager::CreateHit(const AttackTimeDataGroup* events,
                                                       std::shared_ptr<PlayerAttackGroup> group, int step) {
    return attackHitList.emplace_back(std::make_shared<AttackHit>(events, std::move(group), step));
}

void AttackHitManager::Update() {
    for (const auto& hit : std::vector(attackHitList)) {
        Advance(*hit);
        if (hit->IsDead()) Destroy(hit);
    }
}

void AttackHitManager::Advance(AttackHit& hit) {
    for (auto& events = hit.eventList;;) {
        const auto due = std::ranges::find_if(events, &AttackEventData::CanExecute);
        if (due == events.end()) return;
        const AttackEventType type = due->timeData->eEventType();
        events.erase(due);
        switch (type) {
        case AttackEventType::CheckHit: OnCheckHit(hit); break;
        case AttackEventType::DoHit: OnDoHit(hit); break;
        case AttackEventType::CheckAndDoHit: OnCheckAndDoHit(hit); break;
        case AttackEventType::AttackContinue: OnAttackContinue(hit); break;
        case AttackEventType::SkillConnect: OnSkillConnect(hit); break;
        default: break;
        }
    }
}

void AttackHitManager::Destroy(std::shared_ptr<AttackHit> hit) {
    hit->eventList.clear();
    if (std::erase(attackHitList, hit)) hit->OnDestroy(*hit);
}

void AttackHitManager::DestroyHit(int skill_id) {
    const auto found = std::ranges::find(attackHitList, skill_id, &AttackHit::skill_id);
    if (found != attackHitList.end()) Destroy(*found);
}

void AttackHitManager::DestroyAllHit() {
    while (!attackHitList.empty()) Destroy(attackHitList.front());
}
