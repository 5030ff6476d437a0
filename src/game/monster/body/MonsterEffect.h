#pragma once

#include <array>

#include "game/effects/EffectManager.h"
#include "game/effects/ParticleHandle.h"
#include "ground/data/tables/constants/MonsterShaderColors.h"

class MonsterAI;
struct AttackerPacketData;
struct VictimPacketData;

/// Shows a monster's spawning and death, its state, hits on it, and the areas that its skills will hit.
class MonsterEffect : public Component {
public:
    static constexpr float colorChangeOnHitDuration = 0.3f, colorChangeOnDeadDuration = 10;

    void Init(MonsterAI& owner);
    void OnSpawn();
    void PlaySpawnCameraEffect(); // a dungeon boss stands still during its entrance
    void OnSkill() const;
    void OnDead(const AttackerPacketData& attacker, const VictimPacketData& victim);

    // Tints.

    void ChangeColor(); // the monster is grey while it can't be attacked
    void ChangeMonsterColor(Constants::MonsterShaderColorType type);
    void StartColorChangeOnHit(float seconds, float strength); // gets brighter with each frame

    // Warning areas on the floor.

    int Init_SkillEffectArea(std::string_view effectName); // returns the area's number, or -1
    void Activate_AreaFloor(int id, float width, Vector2 position);
    void HideAreaFloors();
    void ClearAllEffect(); // returns the effects to their pools

private:
    struct Skin {
        std::shared_ptr<Material> material;
        const Constants::MonsterShaderColors* colors;
    };
    struct AreaFloor {
        EffectManager::eEffectPoolType poolType{};
        Ref<SceneObject> go;
        std::vector<ParticleHandle> ps;

        void SetScale(float scale);
    };

    void ShowBossPointers() const;
    Routine ControlMonsterScale(float targetScale, float durationTime);
    Routine Brighten(float seconds, float strength);

    Ref<MonsterAI> monAI;
    std::vector<Skin> skins; // the model's materials before the first one with a different shader
    std::array<AreaFloor, 4> skillArea;
    Routine colorChangeOnHitRoutine;
};
