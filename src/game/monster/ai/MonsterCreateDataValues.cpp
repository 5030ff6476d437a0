#include "game/monster/ai/MonsterCreateDataValues.h"

MonsterCreateDataValues MonsterCreateDataValues::Of(MonsterAIType type, bool isEpic) {
    using enum MonsterAIType;
    using enum eAiControlType;
    using enum eAiGradeType;
    using B = eI_BroadCastType;
    using R = eI_RespawnType;
    using K = eI_AddKillCount;
    using D = eI_OnDeadAnimEnd;
    using C = eI_ChangeColor;
    using S = BossSounds;
    const eAiGradeType boss = isEpic ? EPIC_BOSS : BOSS;
    constexpr auto grows = eI_ScaleControlEffect::FIELD_RAID;
    constexpr auto entrance = eI_SpawnCameraEffect::DUNGEON_BOSS;
    constexpr auto finale = eI_deadCameraEffect::DUNGEON_BOSS;

    // clang-format off
    switch (type) {
    case NONE:
    case FIELD_NORMAL:        break;
    case FIELD_NORMAL_HYBRID: return {CLIENT, NORMAL, B::HYBRID, R::DEFAULT, K::USE_PLAYER_MINE, D::DEFAULT, C::LOCK};
    case FIELD_SPAWN_BOSS:    return {SERVER, BOSS, B::SERVER, R::WAIT_SIGNAL, K::DEFAULT, D::DEFAULT, C::DEFAULT};
    case FIELD_SPAWN_NORMAL:  return {SERVER, NORMAL, B::SERVER, R::WAIT_SIGNAL, K::DEFAULT, D::DEFAULT, C::DEFAULT};
    case FIELD_RAID_BOSS:     return {SERVER, boss, B::SERVER, R::NONE, K::USE_RANK, D::DESTROY, C::DEFAULT,
                                      S::Field, grows};
    case PVP_NORMAL:
    case DUNGEON_NORMAL:      return {SERVER, NORMAL, B::SERVER, R::NONE, K::DEFAULT, D::DESTROY, C::DEFAULT};
    case DUNGEON_BOSS:        return {SERVER, EPIC_BOSS, B::SERVER, R::NONE, K::DEFAULT, D::DESTROY, C::DEFAULT,
                                      S::Dungeon, {}, entrance, finale};
    case LOCAL_NORMAL:        return {CLIENT, NORMAL, B::LOCAL, R::NONE, K::LOCAL_REMOVESPAWN, D::LOCAL_DESTROY,
                                      C::DEFAULT};
    case LOCAL_BOSS:          return {CLIENT, boss, B::LOCAL, R::NONE, K::LOCAL_REMOVESPAWN, D::LOCAL_DESTROY, C::NONE,
                                      S::Dungeon, {}, entrance, finale};
    case TUTORIAL_NORMAL:     return {CLIENT, NORMAL, B::TUTORIAL, R::NONE, K::TUTORIAL, D::DESTROY, C::DEFAULT};
    case TUTORIAL_BOSS:       return {CLIENT, EPIC_BOSS, B::TUTORIAL, R::NONE, K::TUTORIAL, D::DESTROY, C::DEFAULT};
    }
    // clang-format on
    return {CLIENT, NORMAL, B::CLIENT, R::DEFAULT, K::USE_PLAYER_MINE, D::DEFAULT, C::LOCK};
}
