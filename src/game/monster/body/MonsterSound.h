#pragma once

#include "game/character/player/ACharacterSound.h"

class MonsterAI;
enum class BossSounds : int;
struct SoundConditionData;

/// A monster's voice, and the sounds of hits on it.
class MonsterSound : public ACharacterSound {
public:
    void Init(MonsterAI& monster);
    void OnAttack() { Cry(Attack); }
    void OnDeath() { Cry(Death); }
    void PlayHit(bool isPlayerMine, bool isCritical, bool bDead, bool bCasting);
    void PlaySkillCast(int nSkillId);

    // Bosses have their own music.
    static void PlayBossAppear(BossSounds kind);
    static void PlayBossDeath(BossSounds kind);
    static void StopBossMusic(BossSounds kind);

private:
    enum Clip { Attack, Hurt, Death }; // index in the monster's sound set

    void Cry(Clip clip);

    const SoundConditionData* data = nullptr;
};
