/*
 * Plays a monster's cries, the sounds of hits and skills, and the music and announcements of
 * bosses. Init subscribes the attack and death cries to the monster's events, while hits and skill
 * casts are reported by direct calls. The boss methods are static and need no monster, but their
 * callers must pass the same kind to start and stop the music.
 */
#include "game/monster/body/MonsterSound.h"

#include "game/monster/MonsterAI.h"
#include "ground/data/tables/monsters/MonsterDataManager.h"
#include "ground/ui/sound/SpecialMusic.h"

COMPONENT(MonsterSound);

using Group = SoundManager::Group;
using Channel = SoundManager::Channel;
using Cache = SoundManager::Cache;

void MonsterSound::Init(MonsterAI& monster) {
    data = monster.monsterDatas.monsterData()->soundData();
    monster.OnAttack.Add(this, &MonsterSound::OnAttack);
    monster.OnDeath.Add(this, &MonsterSound::OnDeath);
}

void MonsterSound::Cry(Clip clip) {
    // A monster without a sound set has no voice, but its hit and skill sounds still play.
    if (!data) return;
    SoundManager::Instance()->Play(data, Group::InGame_Monster, Channel::SE, E_GROUP_PLAY_TYPE::SELECT, clip,
                                   Cache::Map, SFXRoot, false, "Monster", 1);
}

void MonsterSound::PlayHit(bool isPlayerMine, bool isCritical, bool bDead, bool bCasting) {
    using enum E_SOUND_PLAY_CONDITION;
    SoundManager::Instance()->Play(isCritical ? SE_CHAR_HITED_CRIT : SE_CHAR_HITED, Group::InGame_Monster, Channel::SE,
                                   Cache::Global, SFXRoot, false, "Hit", isPlayerMine ? 1 : 0.5f);
    // A killing hit gets no hurt cry, since OnDeath has a cry of its own. Casting suppresses it
    // too.
    if (!bDead && !bCasting) Cry(Hurt);
}

void MonsterSound::PlaySkillCast(int nSkillId) {
    if (const MonsterSkillGameData* skill = MonsterDataManager::Instance()->GetMobSkillData(nSkillId))
        SoundManager::Instance()->Play(skill->soundconditionid, Group::InGame_Monster, Channel::SE, Cache::Map, SFXRoot,
                                       false, "Skill", 1);
    // Cries even if the skill has no data. This calls the method, not the monster's event, so
    // other listeners aren't notified.
    OnAttack();
}

// Starting and stopping both look up the music here, so they always agree. Anything but Field
// counts as a dungeon boss, so None must be ruled out first.
static E_SOUND_PLAY_CONDITION MusicOf(BossSounds kind) {
    using enum E_SOUND_PLAY_CONDITION;
    return kind == BossSounds::Field ? BGM_FIELD_BOSS_APPEAR : BGM_DUNGEON_BOSS_APPEAR;
}
static void Announce(E_SOUND_PLAY_CONDITION condition) {
    SoundManager::Instance()->Play(condition, Group::InGame_Monster, Channel::UISE, Cache::Stop, nullptr, false,
                                   "Default", 1);
}

void MonsterSound::PlayBossAppear(BossSounds kind) {
    using enum E_SOUND_PLAY_CONDITION;
    if (kind == BossSounds::None) return;
    const bool inField = kind == BossSounds::Field;
    SpecialMusic::Play(MusicOf(kind));
    Announce(inField ? UI_FIELD_BOSS_APPEAR : UI_DUNGEON_BOSS_APPEAR);
}

void MonsterSound::PlayBossDeath(BossSounds kind) {
    using enum E_SOUND_PLAY_CONDITION;
    if (kind == BossSounds::None) return;
    StopBossMusic(kind);
    Announce(kind == BossSounds::Field ? UI_FIELD_BOSS_DEATH : UI_DUNGEON_BOSS_DEATH);
}

void MonsterSound::StopBossMusic(BossSounds kind) {
    if (kind == BossSounds::None) return;
    SpecialMusic::Stop(MusicOf(kind));
}
