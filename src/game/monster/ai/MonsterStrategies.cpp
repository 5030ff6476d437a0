// Behaviour that depends on a monster's type (MonsterCreateDataValues).
#include "game/character/combat/hits/CombatPacketData.h"
#include "game/character/player/CharacterManager.h"
#include "game/hub/GameScene_Base.h"
#include "game/hub/MonsterRelays.h"
#include "game/hud/BattleFieldUI.h"
#include "game/monster/MonsterAI.h"
#include "game/monster/MonsterSpawnManager.h"
#include "game/monster/body/MonsterHealth.h"
#include "game/monster/display/MonsterHealthUI.h"
#include "game/monster/display/RaidBossUI.h"
#include "ground/ui/scenes/GameSceneManager.h"
#include "user/character/OwnData.h"

// For the types that send a request, true only means that it was sent. The local types pick a
// target at once and return whether one now exists.
bool MonsterAI::broadCast_Aggro() {
    switch (createDatas.broadCastType) {
        using enum eI_BroadCastType;
    case NONE: break;
    case CLIENT:
    case HYBRID:
        MonsterRelays::Request_BroadCast_Normal_Target(*this, OwnCharacter());
        // Makes the present position both start and goal, so the monster has no old destination to
        // move to before a server record replaces it.
        serverAIDatas.Init(Object().Position().XY());
        return true;
    case SERVER: MonsterRelays::Request_BroadCast_AI_Target(*this); return true;
    case LOCAL:
    case TUTORIAL: aggro.AddAggro(*this); return aggro.isExist();
    }
    return false;
}

void MonsterAI::broadCast_Casting(const MonsterSkillGameData& skill) {
    if (createDatas.broadCastType == eI_BroadCastType::CLIENT)
        MonsterRelays::Send_Cast_Monster_Skill(monsterKey(), aggro.isPlayerMine(), skill);
}

void MonsterAI::broadCast_GiveUp() {
    const eI_BroadCastType kind = createDatas.broadCastType;
    if (kind == eI_BroadCastType::CLIENT || kind == eI_BroadCastType::LOCAL)
        MonsterRelays::Send_BroadCast_AI_GiveUp(*this);
    // The two kinds of boss have separate displays, and either display may be absent.
    const MonsterAIType type = monsterDatas.monsterAIType();
    const auto hud = BattleFieldUI::Instance();
    if (type == MonsterAIType::FIELD_RAID_BOSS && hud->raidBossUI) hud->raidBossUI->OnBossGiveUp();
    if (type == MonsterAIType::FIELD_SPAWN_BOSS && hud->monsterHealthUI)
        hud->monsterHealthUI->OnBossGiveUp(monsterHealth);
}

void MonsterAI::startRespawn() {
    if (createDatas.respawnType == eI_RespawnType::NONE) return;
    // The state is entered first, because the time below is set on the state object that is then
    // current. Respawn types other than DEFAULT don't take their time from the spawn table.
    SetAiStateType(eAiStateType::RESPAWNING);
    if (createDatas.respawnType == eI_RespawnType::DEFAULT)
        aiState->SetTotalStateTime(static_cast<float>(monsterDatas.respawnTime()));
}

// Only monsters of normal grade are pushed, and only if the attacker's transform is found, as the
// direction depends on it. A monster at x 5 hit from x 3 gets 1, away from the attacker; equal
// positions give -1.
void MonsterAI::startKnockBack(const AttackerPacketData& attacker) {
    const auto from = CharacterManager::Instance()->GetPlayerTransform(attacker.id);
    if (aiGradeType != eAiGradeType::NORMAL || !from) return;
    monsterHealth->ApplyKnockBack(attacker.faction != Faction::Monster, attacker.skillID,
                                  Object().Position().x > from->Position().x ? 1 : -1);
}

// A rank of 0 means unranked. Without the raid display or the player's own data the answer is also
// false.
static bool IsRankedInRaid() {
    const auto raid = BattleFieldUI::Instance()->raidBossUI;
    const auto own = FindOwnData();
    return raid && own && raid->GetRankDataByCID(own->CID).userRank != 0;
}

void MonsterAI::addKillCount(const AttackerPacketData& attacker) {
    const auto countIf = [this](bool counts) {
        if (counts) MonsterSpawnManager::Instance()->OnMonsterDead(monsterKey());
    };
    // Decides whose kills count: everybody's, only those by this client's player, or only if that
    // player is ranked in the raid.
    switch (createDatas.addKillCount) {
        using enum eI_AddKillCount;
    case NONE: return;
    case DEFAULT: return countIf(true);
    case USE_PLAYER_MINE: return countIf(attacker.isPlayerMine());
    case USE_RANK: return countIf(IsRankedInRaid());
    case LOCAL_REMOVESPAWN: countIf(true); return MonsterSpawnManager::RemoveMonsterFromSpawnList(*this);
    case TUTORIAL:
        // The scene is told of the death in any case, and its answer decides whether the kill
        // counts and OnDeath runs.
        if (const auto scene = GameScene_Base::Current(); scene && scene->OnMonsterDie()) {
            countIf(true);
            OnDeath();
        }
    }
}

// Local and tutorial monsters ignore the target type in their table row. SetAIData stores the
// result, so a later change of broadcast type needs another call.
MonsterTargetType MonsterAI::getTargetType() const {
    switch (createDatas.broadCastType) {
    case eI_BroadCastType::LOCAL: return MonsterTargetType::Aggressive;
    case eI_BroadCastType::TUTORIAL: return MonsterTargetType::NonAggressive;
    default: return monsterDatas.monsterData()->targetType;
    }
}
