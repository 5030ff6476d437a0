// A monster's target and distances, and the server's records of its actions.
#include "engine/Numbers.h"
#include "game/character/player/PlayerCharacterInit.h"
#include "game/monster/MonsterAI.h"
#include "game/monster/body/MonsterMovement.h"
#include "game/world/grid/CommonUtilGround.h"
#include "ground/data/tables/skills/SkillTypes.h"

void MonsterAI::GetEnemyDistance() {
    // Cleared before the early return, so a dead or respawning monster keeps no old distances:
    // isNull is true and SqrD is 99999.
    playerDis = aggroDis = syncDis = {};
    if (aiStateType == eAiStateType::DEAD || aiStateType == eAiStateType::RESPAWNING) return;
    const Vector2 here = Object().Position().XY();
    if (const auto own = CharacterManager::Instance()->PlayerCharacterTrans())
        playerDis.updateInfo(here, own->Position().XY());
    MeasureAggroDistance();
    // Measures to the point the monster is heading for, which comes from the server's record or
    // from its own movement pattern, depending on who controls it.
    syncDis.updateInfo(here, IsServerControlled() ? serverAIDatas.nextPos : monsterMovement->nPatternDatas.NextPos());
}

// Separate from GetEnemyDistance so that a server record can refresh this distance alone, right
// after it has changed the target.
void MonsterAI::MeasureAggroDistance() {
    if (aggro.isExist()) aggroDis.updateInfo(Object().Position().XY(), aggro.playerInit->Object().Position().XY());
    else aggroDis.reset();
}

void MonsterAI::SetNewAggro(eAiStateType targetState, int aggroCID, int skillID) {
    if (aiStateType == eAiStateType::DEAD) return;
    const auto character = CharacterManager::Instance()->GetPlayerCharacterInit(aggroCID);
    // A dying character can't become the target. The old target is dropped too, and the state
    // isn't changed here.
    if (character && character->CharacterState().isDying) return aggro.RemoveAggro(*this);

    aggro.AddAggro(*this, aggroCID);
    if (character && !character->IsPlayer()) { // that player's client has chosen the attack
        curSkillNum = GetSkillNum(skillID);
        curAtkData().Aim(aggroDis.horzDir());
    }
    // Adding a target can leave the monster without one, in which case it stays in its present
    // state.
    if (aggro.isExist()) SetAiStateType(targetState);
}

void MonsterAI::OnRecvGiveUpData() {
    // Another client's message can't end a fight that belongs to this client's player.
    if (aggro.isExist() && !aggro.isPlayerMine()) SetAiStateType(eAiStateType::GIVE_UP);
}

void MonsterAI::OnRecvExitData(int removeCid) {
    if (aggro.isExist() && aggro.cid() == removeCid) SetAiStateType(eAiStateType::GIVE_UP);
}

// Turns hundredths into world units, so 250 becomes 2.5. Flyers keep both coordinates. For the
// others x is limited to the spawn area, so 1250 becomes 10 if the area ends at 10, and y is taken
// from the ground there while posY is ignored.
Vector2 MonsterAI::GetFixedPosition(float posX, float posY) const {
    if (monsterDatas.flies()) return {posX * 0.01f, posY * 0.01f};
    const Rect area = monsterMovement->MSpawnArea;
    const float x = std::max(area.x, std::min(posX * 0.01f, area.Right()));
    return {x, CommonUtil::GetNearestGround(x, area, 0)};
}

namespace {

/// The content of a record. It is read completely before anything is changed.
struct ServerRecord {
    Vector2 position;
    int milliseconds = 0;
    std::optional<Vector2> next;
    HORIZONTALINPUT direction{};
    int skillNum = 0, cid = 0;
    std::optional<std::array<int, 4>> area; // left, top, right, bottom

    // Each read moves on in the buffer, so the order of the reads is the format of the record.
    // Which fields follow depends on the state, and one read too many or too few shifts all the
    // later ones.
    ServerRecord(const MonsterAI& monAI, ServerAI_State state, ByteArray& bytes) {
        const auto point = [&] {
            // Two declarations in sequence guarantee that x is read before y; as arguments of one
            // call their order would be unspecified.
            const int x = bytes.ReadInt(), y = bytes.ReadInt();
            return monAI.GetFixedPosition(static_cast<float>(x), static_cast<float>(y));
        };
        position = point();
        milliseconds = bytes.ReadInt();
        // MOVE has a second point in any case, while IDLE has a byte first that tells whether one
        // follows. The byte must not be read for other states.
        if (state == ServerAI_State::MOVE || (state == ServerAI_State::IDLE && bytes.ReadByte() == 1)) next = point();
        if (state == ServerAI_State::CHASE) {
            bytes.ReadByte();
            cid = bytes.ReadInt();
        }
        if (state != ServerAI_State::CASTING && state != ServerAI_State::ATTACK) return;
        direction = bytes.ReadByte() == 1 ? HORIZONTALINPUT::RIGHT : HORIZONTALINPUT::LEFT;
        skillNum = monAI.GetSkillNum(bytes.ReadShort());
        // The skill has to be known by now, since its attack type decides whether a character id
        // comes next.
        const bool onTarget = monAI.atkDatas[skillNum].dat->attackType == eMonsterAttackType::TARGET_RANGE_ATTACK;
        if (onTarget) cid = bytes.ReadInt();
        // Values in braces are evaluated from left to right, which keeps the four reads in order.
        // An ATTACK record has an area only for a ranged attack on a target.
        if (onTarget || state == ServerAI_State::CASTING)
            area = {bytes.ReadInt(), bytes.ReadInt(), bytes.ReadInt(), bytes.ReadInt()};
    }
};

} // namespace

// Applies one server record and returns the id of the current attack, or 0 if updates are stopped,
// in which case nothing is read.
int MonsterAI::RecvMonsterSendData(ServerAI_State cur, ServerAI_State prev, ByteArray& stateData) {
    using enum ServerAI_State;
    if (StopUpdate) return 0;
    const ServerRecord record(*this, cur, stateData);
    // The record has been read from the buffer, but a dead monster isn't changed by it. skillNum
    // is 0 here if the record names no skill.
    if (aiStateType == eAiStateType::DEAD) return atkDatas[record.skillNum].dat->id;

    const bool swoops = cur == CHASE && monsterDatas.flies();
    aiControlType = eAiControlType::SERVER;
    serverAIDatas.cur_ServerAIState = cur;
    serverAIDatas.prev_ServerAIState = prev;
    serverAIDatas.currentPos = record.position;
    // Milliseconds become seconds, and a flyer chases in half the time: 800 gives 0.4 instead of
    // 0.8, before SetStateTime adds its frame.
    serverAIDatas.SetStateTime(static_cast<float>(record.milliseconds) * (swoops ? 0.0005f : 0.001f));
    // A reference, so the random shift of a flyer below also changes serverAIDatas.nextPos.
    // Without a second point the goal is the reported position itself.
    Vector2& next = serverAIDatas.nextPos = record.next.value_or(record.position);
    if (swoops) next = next + Vector2{static_cast<float>(Random::Range(-1, 2)), Random::Range(0.f, 0.5f)};
    syncDis.updateInfo(Object().Position().XY(), next);
    aggro.AddAggro(*this, record.cid);

    // Must come before curAtkData(), so that the area and direction below go to the attack that
    // the server named.
    if (cur == CASTING || cur == ATTACK) curSkillNum = record.skillNum;
    AttackDataValues& attack = curAtkData();
    if (record.area) {
        // The area is placed relative to syncDis.targetPos, which is why syncDis is updated
        // beforehand.
        const auto [left, top, right, bottom] = *record.area;
        attack.CreateRectArea(left, top, right, bottom, syncDis.targetPos, record.direction);
    }
    switch (cur) {
    case MOVE: SetAiStateType(eAiStateType::PATROL); break;
    // An idle record with a second point sends the monster back there; without one it goes on
    // patrolling.
    case IDLE: SetAiStateType(record.next ? eAiStateType::GIVE_UP : eAiStateType::PATROL); break;
    case CHASE: SetAiStateType(eAiStateType::CHASE); break;
    case CASTING: SetAiStateType(eAiStateType::CASTING); break;
    case ATTACK:
        // The target may have changed above, and a flyer's direction is taken from this distance.
        MeasureAggroDistance();
        if (!attack.dat->isSkill) attack.curAtkDir = monsterDatas.flies() ? aggroDis.horzDir() : record.direction;
        SetAiStateType(eAiStateType::ATTACK);
        break;
    // a monster only dies from a hit, not because of this record
    case DEAD: SetAiStateType(eAiStateType::GIVE_UP); break;
    default: break;
    }
    return attack.dat->id;
}
