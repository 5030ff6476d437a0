/*
 * Turns the events of a character's components into calls to the sound manager. SetupEvents
 * subscribes to them and fixes the sound group, which separates the player's own character from
 * others. SetData then derives the attack and hit voices from job and gender and the swing sound
 * from the weapon, and the handlers play what it has stored. Effects go through Sound and speech
 * through the Voice overloads, which share the key "CV". Level-ups are subscribed separately,
 * because they come from the user data, and a timer regularly selects the pet that may speak.
 */
#include "game/character/player/PlayerSound.h"

#include "engine/Clock.h"
#include "engine/Numbers.h"
#include "game/character/combat/attacks/AChargeSkillProcess.h"
#include "game/character/combat/attacks/PlayerAttackData.h"
#include "game/character/combat/attacks/PlayerBaseAttack.h"
#include "game/character/motion/SocialMotionPlayData.h"
#include "game/character/player/PlayerCharacterInit.h"
#include "game/character/player/PlayerFever.h"
#include "game/character/player/PlayerSocialMotion.h"
#include "game/character/player/health/PlayerHealth.h"
#include "game/character/player/movement/PlayerBaseMovement.h"
#include "ground/data/tables/jobs/CommonUtilJobs.h"
#include "ground/data/tables/skills/SkillData.h"
#include "ground/data/tables/sound/SoundDataManager.h"

using Sounds = E_SOUND_PLAY_CONDITION;

COMPONENT(PlayerSound);

// Both numbers are also the distance from male to female entries: 12 among the skill voices, 4
// among the voices for social motions.
static constexpr int Jobs = 12, BaseJobs = 4;
static constexpr int VoicesOfAJob = 4;    // each job has four voices: for attacks, hits, skills and combos
// The voices for skills: add the job's number, and `Jobs` for a female character. The first three clips of a voice are
// for pet skills, the others for the job's skills.
static constexpr int SkillVoices = 80000;
// Also the number of pet skills, whose indexes 0 to 2 come before it.
static constexpr int JobSkillIndex = 3;

// Makes a job's number zero-based: 1 becomes 0. The number 0 becomes -1, which SetData rejects.
static int IndexOf(JobBaseType job) { return static_cast<int>(job) - 1; }

void PlayerSound::SetupEvents(const Ref<PlayerCharacterInit>& root) {
    playerInit = root;
    m_eGroupType = root->IsPlayer() ? Group::InGame_Player : Group::InGame_PlayerMulti;
    AddMovementEvents();

    PlayerBaseAttack& attack = *root->playerAttack;
    attack.OnPlayerAttackStart.Add(this, &PlayerSound::HandleOnPlayerAttack);
    // A continued attack is handled like a new one, so further swings of a series are heard as
    // well.
    attack.OnPlayerAttackContinue.Add(this, &PlayerSound::HandleOnPlayerAttack);
    // The casting sound has the key that OnStopCharge stops. HandleOnPlayerAttack plays the
    // charged attack under the same key, so that sound takes the place of the casting sound.
    attack.OnStartCharge.Add(this, [this](const Ref<AChargeSkillProcess>& charge) {
        Sound(Sounds::SE_CHAR_CHARGE_CASTING, "Charge", IndexOf(charge->JobType()));
    });
    attack.OnStopCharge.Add(this, [this](const auto&) { Stop(Channel::SE, "Charge"); });
    root->playerHealth->OnDeath.Add(this, [this] { Play(Sounds::SE_CHAR_DEATH, m_eGroupType, Channel::SE, "Death"); });
    root->playerHealth->OnRevival.Add(this,
                                      [this] { Play(Sounds::SE_CHAR_REVIVAL, m_eGroupType, Channel::SE, "Revival"); });
    root->playerFever->OnStartFever.Add(this, [this] { Sound(Sounds::SE_CHAR_FEVER, "Fever"); });
    root->playerSocialMotion->m_OnPlaySocialMotion.Add(this, &PlayerSound::HandleOnPlaySocialMotion);
}

// All movement sounds have the same key, so each replaces the previous one, and one Stop is enough.
void PlayerSound::AddMovementEvents() {
    PlayerBaseMovement& m = *playerInit->playerMovement;
    for (Signal<>* event : {&m.OnEnterIdle, &m.OnExitIdle, &m.OnExitMove, &m.OnExitClimb, &m.OnClimbIdle})
        event->Add(this, [this] { Stop(Channel::SE, "Move"); });
    m.OnEnterMove.Add(this, [this] { Sound(Sounds::SE_CHAR_RUN, "Move"); });
    for (Signal<>* event : {&m.OnFirstJump, &m.OnSecondJump})
        event->Add(this, [this] { Sound(Sounds::SE_CHAR_JUMP, "Move"); });
    m.OnExitAirborne.Add(this, [this] { Sound(Sounds::SE_CHAR_JUMPLAND, "Move"); });
    const auto climb = [this](int clip) {
        // On a rope, climbing up or down uses the sound for moving sideways. The clip still gives
        // the direction: 1 for up, 0 for down.
        Sound(playerInit->characterState->isRope ? Sounds::SE_CHAR_CLIMB_HORI : Sounds::SE_CHAR_CLIMB, "Move", clip);
    };
    // `climb` is captured by value because the local variable is gone when the event is raised.
    m.OnVerticalClimbMoveUp.Add(this, [=] { climb(1); });
    m.OnVerticalClimbMoveDown.Add(this, [=] { climb(0); });
    m.OnHorizontalClimbMove.Add(this, [this] { Sound(Sounds::SE_CHAR_CLIMB_HORI, "Move", 0); });
}

// The handler stays with this data object. When a character gets another one, remove the handler
// from the old object and add it to the new one, or level-ups of the new object stay silent.
void PlayerSound::AddUserCharacterDataEvents(UserCharacterData& data) {
    data.OnLevelUp.Add(this, [this] { Play(Sounds::UI_CHAR_LEVEL_UP, m_eGroupType, Channel::SE, "LevelUp"); });
}

void PlayerSound::RemoveUserCharacterDataEvents(UserCharacterData& data) { data.OnLevelUp.RemoveOwner(this); }

void PlayerSound::SetData() {
    const UserCharacterData& data = *playerInit->userCharacterData;
    // Comes before the check, so the weapon sound is set even if job or gender is invalid. The
    // voices then keep their previous values.
    SetSFX(data);
    const int job = IndexOf(data.Job());
    if (job < 0 || job >= Jobs || (data.Gender != GenderType::MALE && data.Gender != GenderType::FEMALE)) return;
    const Condition first = data.Gender == GenderType::MALE ? Sounds::CV_M_WARRIOR_ATTACK : Sounds::CV_F_WARRIOR_ATTACK;
    // Relies on consecutive ids, four for each job, with the hit voice right after the attack
    // voice. Job number 3 has index 2, so its attack voice is the first id + 8 and its hit voice
    // the first id + 9.
    m_eCV_Attack = first.id + VoicesOfAJob * job;
    m_eCV_Hit = m_eCV_Attack + 1;
}

// The weapons share five swing sounds. A type without a case of its own, including one added
// later, sounds like a sword.
static Sounds SwingOf(WeaponType weapon) {
    switch (weapon) {
        using enum WeaponType;
    case None: case Knuckle: case Dagger: return Sounds::SE_CHAR_ATTACK_PUNCH;
    case Mace: case Staff: case Guitar: return Sounds::SE_CHAR_ATTACK_WAND;
    case Spear: return Sounds::SE_CHAR_ATTACK_SPEAR;
    case Bow: case CrossBow: case Gun: return Sounds::SE_CHAR_ATTACK_BOW;
    default: return Sounds::SE_CHAR_ATTACK_SWORD;
    }
}

void PlayerSound::SetSFX(const UserCharacterData& data) { m_eSoundPlayCondition = SwingOf(data.primaryWeaponType); }

void PlayerSound::HandleOnPlayerHit(bool isCritical) {
    Sound(isCritical ? Sounds::SE_CHAR_HITED_CRIT : Sounds::SE_CHAR_HITED, "Hit");
    // Attack and hit voices have the same key, so a cry of pain during an attack would cut off the
    // attack voice.
    if (!playerInit->characterState->isAttacking) Voice(m_eCV_Hit);
}

void PlayerSound::HandleOnPlayerAttack(const std::shared_ptr<PlayerAttackData>& attack) {
    const PlayerAttackGroup& group = *attack->attackGroup;
    const UserCharacterData& data = *playerInit->userCharacterData;
    const auto skill = [&](int index, std::optional<int> clip) {
        // A sound_id of 0 means that the skill has no effect sound; its voice is played all the
        // same.
        if (group.skillData->sound_id != 0) Sound(group.skillData->sound_id, "Skill", clip, VoiceCache());
        // Here the job's number is used as it is, not as an index: number 5 gives 80005 for a male
        // and 80005 + 12 = 80017 for a female character.
        Voice(SkillVoices + static_cast<int>(data.Job()) + (data.Gender == GenderType::FEMALE ? Jobs : 0), index);
    };
    switch (group.protocolType) {
    // A charged attack has no voice, and its clip depends on the job.
    case eAttackProtocolType::CHARGESKILL:
        return Sound(Sounds::SE_CHAR_CHARGE_ACTION, "Charge", IndexOf(data.Job()), VoiceCache());
    case eAttackProtocolType::NORMAL:
        // Counter values up to 2 use clip 0, and from 3 on the swing changes to clip 1.
        Sound(m_eSoundPlayCondition, "Attack", attack->normalAttackCounter > 2 ? 1 : 0);
        return Voice(m_eCV_Attack);
    case eAttackProtocolType::JOBSKILL: return skill(JobSkillIndex, JobSkillIndex);
    default:
        // Pet skills leave the clip to the condition, but their index selects the voice. Any other
        // index stays silent.
        if (group.index >= 0 && group.index < JobSkillIndex) skill(group.index, {});
    }
}

void PlayerSound::HandleOnPlaySocialMotion(const std::shared_ptr<SocialMotionPlayData>& play) {
    const UserCharacterData& data = *playerInit->userCharacterData;
    // The group lists the base jobs of male characters first, then those of female ones: the
    // second base job has index 1, or 1 + 4 = 5 if female. PlayerSocialMotion raises its event
    // only for records with m_Data, so there is no check here.
    Voice(play->m_Data->m_nSoundConditionGroupId(),
          IndexOf(CommonUtil::GetJobBaseType(data.Job())) + (data.Gender == GenderType::FEMALE ? BaseJobs : 0));
}

void PlayerSound::PublishVoiceKey() {
    // The previous key stays in use while there is no user data.
    if (playerInit && playerInit->userCharacterData)
        m_nPetVoiceKey = Random::Range(0, static_cast<int>(playerInit->userCharacterData->UserPetList.size()));
}

void PlayerSound::OnLateFrame() {
    constexpr float pause = 10;
    m_fTimer += Clock::DeltaTime();
    if (m_fTimer < pause) return;
    // Subtracting keeps the remainder, so the rhythm doesn't drift: 10.3 seconds leave 0.3. After
    // a frame of 25 seconds, 15 remain, and the next frame selects a pet again.
    m_fTimer -= pause;
    PublishVoiceKey();
}

// Other players' voices are unloaded with the map.
PlayerSound::Cache PlayerSound::VoiceCache() const { return playerInit->IsPlayer() ? Cache::Global : Cache::Map; }

void PlayerSound::Sound(Condition condition, const char* key, std::optional<int> clip, Cache cache) {
    const auto sound = SoundManager::Instance();
    // This asks whether a clip was given at all; clip 0 is a valid choice and goes to the call
    // below.
    if (!clip) return sound->Play(condition, m_eGroupType, Channel::SE, cache, SFXRoot, false, key, 1);
    sound->Play(condition, m_eGroupType, Channel::SE, E_GROUP_PLAY_TYPE::SELECT, *clip, cache, SFXRoot, false, key, 1);
}

void PlayerSound::Voice(Condition condition) {
    SoundManager::Instance()->Play(condition, m_eGroupType, Channel::CV_3D, VoiceCache(), SFXRoot, false, "CV", 1);
}

void PlayerSound::Voice(int conditionGroup, int index) {
    // An unknown group or an index without an entry means silence, so tables needn't have a voice
    // for all combinations.
    const SoundConditionDataGroup* voices = SoundDataManager::Instance()->GetSoundConditionDataGroup(conditionGroup);
    if (const SoundConditionData* voice = voices ? voices->GetSoundConditionData(index) : nullptr)
        SoundManager::Instance()->Play(voice, m_eGroupType, Channel::CV_3D, voice->m_eGroupPlayType,
                                       voice->m_nGroupPlayIndex, VoiceCache(), SFXRoot, false, "CV", 1);
}
