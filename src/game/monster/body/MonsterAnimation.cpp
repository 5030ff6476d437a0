/*
 * Assigns a monster's clips to layers, plays them, and defines the interchangeable reactions to a
 * hit and to the end of the death clip. Init has to set up the roles before a clip can be played
 * by role. The reactions are function pointers without state of their own, so the monster or its
 * animation is passed to each call.
 */
#include "game/monster/body/MonsterAnimation.h"

#include "game/monster/MonsterAI.h"
#include "game/monster/MonsterSpawnManager.h"

COMPONENT(MonsterAnimation);

void MonsterAnimation::Init(Ref<Animation> animation, Clips animationClips) {
    using enum AnimationLayers;
    using enum WrapMode;
    // The position in this table is the role's number, so the rows must stay in the order of
    // MonsterAnimationNames. Death clips hold their last frame, which keeps the body down until
    // the model is hidden.
    static constexpr RoleSetup roles[] = {
        {BasicMovementLayer, Loop}, // WALK
        {BasicMovementLayer, Loop}, // IDLE
        {AttackLayer, Once},        // ATTACK
        {DeathLayer, ClampForever}, // DIE
        {HitLayer, Once},           // DAMAGE
        {AttackLayer, Once},        // SKILL1
        {AttackLayer, Once},        // SKILL2
        {AttackLayer, Once},        // SKILL3
        {AttackLayer, Once},        // SKILL4
        {DeathLayer, ClampForever}, // FDIE
    };
    InitRoles(animation, std::move(animationClips), roles);
    CheckAnimationEvent(GetAnimationString(ATTACK), animEvent_DoHit, true, 0.5f);
    PlayIdleAnimation(1);
}

std::string MonsterAnimation::GetAttackAnimationString(int skillID) const {
    // Skill 3 gives SKILL1 + 2, which is SKILL3. Other numbers, including 0 for the normal attack,
    // use the ATTACK clip.
    if (skillID < 1 || skillID > 4) return GetAnimationString(ATTACK);
    return GetAnimationString(static_cast<int>(SKILL1) + skillID - 1);
}

void MonsterAnimation::PlayAttackAnimation(int skillID) {
    const std::string clip = GetAttackAnimationString(skillID);
    if (!IsPlayingAnimation(clip)) PlayAnimation(clip);
}

void MonsterAnimation::PlayMonsterDeadAnimation(Action action, bool isFDeath) {
    StopAllAnimations();
    PlayAnimation(GetAnimationString(isFDeath ? FDIE : DIE), std::move(action));
}

void MonsterAnimation::PlayMonsterHitAnimation(bool isDead, bool isCasting) {
    // A hit must not disturb the death clip or a cast in progress.
    if (!isDead && !isCasting) PlayRole(DAMAGE);
}

const I_PlayHitAnim PlayHitAnim_DEFAULT{[](MonsterAnimation& monsterAnimation, bool isDead, bool isCasting) {
    monsterAnimation.PlayMonsterHitAnimation(isDead, isCasting);
}};
const I_PlayHitAnim PlayHitAnim_NONE{[](MonsterAnimation&, bool, bool) {}};

static void HideModel(MonsterAI& monAI) { monAI.prefabDatas.SetCharActive(monAI, false, 0); }

const I_OnDeadAnimEnd OnDeadAnimEnd_DEFAULT{[](MonsterAI& monAI) {
    HideModel(monAI);
    monAI.monsterAnimation->StopAllAnimations();
    // Does nothing for a monster whose respawn type is NONE, which then just stays hidden.
    monAI.startRespawn();
}};
const I_OnDeadAnimEnd OnDeadAnimEnd_DESTROY{[](MonsterAI& monAI) {
    HideModel(monAI);
    MonsterSpawnManager::Instance()->ClearMonster(&monAI);
}};
const I_OnDeadAnimEnd OnDeadAnimEnd_LOCAL_DESTROY{[](MonsterAI& monAI) {
    HideModel(monAI);
    MonsterSpawnManager::Instance()->DestroyMonster(monAI);
}};
