#include "engine/Numbers.h"
#include "engine/Rects.h"
#include "game/character/combat/ComboCounter.h"
#include "game/character/combat/hits/CombatPacketData.h"
#include "game/character/combat/hits/GamePhysics2DUtility.h"
#include "game/character/player/health/PlayerHealth.h"
#include "game/character/player/movement/PlayerBaseMovement.h"
#include "game/director/BattleDisplay.h"
#include "game/effects/EffectManager.h"
#include "game/field/fight/Fighters.h"
#include "game/monster/body/MonsterHealth.h"
#include "game/monster/body/MonsterMovement.h"
#include "ground/data/tables/monsters/MonsterDataManager.h"

using PoolType = EffectManager::eEffectPoolType;
using enum DirectorTypes::eOrvaneCameraType;

namespace {

struct Body {
    Rect area;
    float facing = 0, x = 0;
};

Body BodyOf(Faction faction, int id) {
    const auto of = [](const auto& health, const auto& movement, const SceneObject& object) {
        return Body{health->HitAreaWorldCoord(), static_cast<float>(movement->CurrentFacingDirection()),
                    object.Position().x};
    };
    if (faction == Faction::Monster) {
        if (const auto it = Fighters::Monster(id)) return of(it->monsterHealth, it->monsterMovement, it->Object());
    } else if (faction == Faction::Player || faction == Faction::OtherPlayer) {
        if (const auto it = Fighters::Character(id)) return of(it->playerHealth, it->playerMovement, it->Object());
    }
    return {};
}

std::optional<PoolType> SparksOf(const AttackerPacketData& attacker, const VictimPacketData& victim) {
    if (attacker.faction == Faction::Player || attacker.faction == Faction::OtherPlayer) {
        using enum EffectManager::ePlayerAtkPoolType;
        return EffectManager::GetPlayerAtkPoolType(victim.isCrit ? CRITICAL : attacker.isSKill ? SKILL : NORMAL,
                                                   attacker.weaponType);
    }
    if (attacker.faction != Faction::Monster) return {};
    if (!attacker.isSKill) return PoolType::MONSTER_ATK_NORMAL;
    const auto* skill = MonsterDataManager::Instance()->GetMobSkillData(attacker.skillID);
    return EffectManager::GetMonsterAtkPoolType(skill ? skill->attributeType : AttributeType{});
}

Routine PushLater(PoolType type, Ref<SceneObject> sparks) {
    co_yield Yield{Yield::Until::Seconds, 5};
    if (!sparks) co_return;
    sparks->SetActive(false);
    EffectManager::Instance()->PushEffectPool(type, sparks);
}

} // namespace

BattleDisplay::HitPlace BattleDisplay::Get_HitEffect_Transform(const AttackerPacketData& attacker,
                                                               const VictimPacketData& victim) {
    const Body from = BodyOf(attacker.faction, attacker.id), to = BodyOf(victim.faction, victim.id);
    Vector2 at = CenterOf(to.area);
    if (victim.faction == Faction::Monster) {
        const auto within = [](float value, float low, float high) {
            return std::max(low, std::min(value + Random::Range(-0.35f, 0.35f), high));
        };
        const float x = GamePhysics2DUtility::RectCollision(from.area, to.area)
                            ? CenterOf(from.area).x + from.facing * from.area.width * 1.5f
                            : at.x - to.facing * to.area.width * 0.25f;
        at = {within(x, to.area.x, to.area.Right()), within(CenterOf(from.area).y, to.area.y, to.area.Top())};
    }
    return {{at.x, at.y, -8}, {0, from.x < to.x ? 0.f : 180.f, Random::Range(-5.f, 5.f)}};
}

void BattleDisplay::HandleOnHit(const AttackerPacketData& attacker, const VictimPacketData& victim) {
    if (victim.damageAmount < 1) return;
    if (attacker.faction == Faction::Player) {
        ComboCounter::Instance()->AddCombo(1);
        if (victim.isCrit) bd_FlashEffect.Play(MAIN, AnimCurveType::POSITIVE_SKEW, 0.2f, 0.f, 0.3f);
    }
    const auto type = SparksOf(attacker, victim);
    const auto sparks = type ? EffectManager::Instance()->PopEffectPool(*type) : nullptr;
    if (!sparks) return;
    const auto [hitPos, hitRot] = Get_HitEffect_Transform(attacker, victim);
    sparks->SetPosition(hitPos);
    sparks->SetLocalRotation(Quaternion::Euler(hitRot.x, hitRot.y, hitRot.z));
    sparks->SetLocalScale({1, 1, 1});
    sparks->SetActive(true);
    StartRoutine(PushLater(*type, sparks));
}
