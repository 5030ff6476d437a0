#pragma once

#include "game/character/player/ACharacterSound.h"

class MonsterAI;
enum class BossSounds : int;
struct SoundConditionData;

/// A monster's cries, and the blows that it takes.
class MonsterSound : public ACharacterSound {
public:
    void Init(MonsterAI& monster);
    void OnAttack() { Cry(Attack); }
    void OnDeath() { Cry(Death); }
    void PlayHit(bool isPlayerMine, bool isCritical, bool bDead, bool bCasting);
    void PlaySkillCast(int nSkillId);

    // A boss brings its own music.
    static void PlayBossAppear(BossSounds kind);
    static void PlayBossDeath(BossSounds kind);
    static void StopBossMusic(BossSounds kind);

private:
    enum Clip { Attack, Hurt, Death }; // of its sound set

    void Cry(Clip clip);

    const SoundConditionData* data = nullptr;
};
