#include "engine/Clock.h"
#include "engine/Fields.h"
#include "engine/Template.h"
#include "game/effects/EffectManager.h"
#include "game/effects/EffectPoolData.h"
#include "game/effects/EffectSettingValues.h"
#include "ground/data/tables/constants/EffectNames.h"

COMPONENT(EffectPoolData);

using PoolType = EffectManager::eEffectPoolType;
using enum EffectManager::eEffectPoolType;

static constexpr struct {
    const char *fieldName, *templateName;
    ObjPoolData EffectPoolData::*counts;
    Ref<SceneObject> EffectManager::*root;
} pools[] = {
#define ROW(type, field, root) {#field, Constants::field##_String, &EffectPoolData::field, &EffectManager::root},
    EFFECT_POOLS(ROW)
#undef ROW
};

void EffectPoolData::NameFields(Fields& f) {
    for (const auto& row : pools) f(row.fieldName, this->*row.counts);
}

void EffectManager::InitObjPool() {
    ClearPools();
    if (!objPoolData) return;
    for (const auto& row : pools) {
        const auto original = LoadEffect(row.templateName);
        const auto create = [original, root = this->*row.root] {
            const auto made = Instantiate(original, root);
            if (made) made->SetActive(false);
            return made;
        };
        effectPool.push_back(original ? std::make_unique<CObjectPool>((*objPoolData).*row.counts, create) : nullptr);
    }
}

void EffectManager::ClearPools() {
    RemoveDmgTxt();
    for (const auto& pool : std::exchange(effectPool, {}))
        if (pool) pool->Clear();
}

CObjectPool* EffectManager::Pool(PoolType type) const {
    const auto slot = static_cast<size_t>(type);
    return slot < effectPool.size() ? effectPool[slot].get() : nullptr;
}

bool EffectManager::CanPopEffectPool(PoolType type) const { return Pool(type) && Pool(type)->canPop(); }
Ref<SceneObject> EffectManager::PopEffectPool(PoolType type) { return Pool(type) ? Pool(type)->pop() : nullptr; }

void EffectManager::PushEffectPool(PoolType type, Ref<SceneObject> object) {
    if (object && Pool(type)) Pool(type)->push(object);
}

void EffectManager::PopEffectPool(PoolType type, Vector3 pos, Vector3 rot, float scale, Ref<SceneObject> parent) {
    const auto object = PopEffectPool(type);
    if (!object) return;
    object->SetLocalPosition(pos);
    object->SetLocalRotation(Quaternion::Euler(rot.x, rot.y, rot.z));
    const auto settings = object->Get<EffectSettingValues>();
    if (settings) settings->SetEffect(1, scale, 0);
    object->SetActive(true);
    StartRoutine(PushAfter(type, object, settings ? settings->ParticleTime() : 0, parent, pos));
}

Routine EffectManager::PushAfter(PoolType type, Ref<SceneObject> object, float dt, Ref<SceneObject> parent,
                                 Vector3 pos) {
    for (float elapsed = 0; elapsed < dt && object && Pool(type); elapsed += Clock::UnscaledDeltaTime()) {
        if (parent) object->SetPosition(pos + Scale(parent->Position(), {1, 1, 0}));
        co_yield nullptr;
    }
    if (object) object->SetActive(false);
    if (Pool(type)) PushEffectPool(type, object);
    else Destroy(object);
}

static int WeaponGroup(WeaponType type) {
    using enum WeaponType;
    switch (type) {
    case Mace: case Staff: case Guitar: return 1;
    case Dagger: case DualBlade: return 2;
    case Spear: return 3;
    case THS: return 4;
    case Bow: case CrossBow: case Gun: return 6;
    default: return 5;
    }
}

PoolType EffectManager::GetPlayerAtkPoolType(ePlayerAtkPoolType atkType, WeaponType weaponType) {
    const auto kind = static_cast<unsigned>(atkType);
    if (kind > 2 || weaponType < WeaponType::None || weaponType > WeaponType::Gun) return PLAYER_ATK_NORMAL01;
    return PoolType{static_cast<int>(PLAYER_ATK_NORMAL01) + 6 * static_cast<int>(kind) + WeaponGroup(weaponType) - 1};
}

PoolType EffectManager::GetMonsterAtkPoolType(AttributeType attribute) {
    switch (attribute) {
    case AttributeType::WATER: return MONSTER_ATK_WATER;
    case AttributeType::FIRE: return MONSTER_ATK_FIRE;
    case AttributeType::WIND: return MONSTER_ATK_WIND;
    case AttributeType::EARTH: return MONSTER_ATK_EARTH;
    case AttributeType::DARK: return MONSTER_ATK_DARK;
    default: return MONSTER_ATK_NONE;
    }
}

PoolType EffectManager::GetMonsterSkillAreaPoolType(std::string_view resourceName) {
    return resourceName == Constants::monsterSkillArea_Square_String ? MONSTER_SKILL_AREA_SQUARE
                                                                     : MONSTER_SKILL_AREA_CIRCLE;
}
