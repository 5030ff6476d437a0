#include "game/gathering/GatheringLook.h"

#include "engine/WrapMode.h"
#include "game/character/effects/PlayerEffect.h"
#include "game/character/model/CharacterGenerator.h"
#include "game/character/model/animation/PlayerAnimation.h"
#include "game/character/player/movement/PlayerBaseMovement.h"
#include "ground/data/tables/sets/AnimationDefaultGroup.h"
#include "ground/data/tables/sound/SoundConditionDBData.h"
#include "ground/ui/sound/SoundManager.h"

static constexpr char SoundKey[] = "Gathering", ClipBundle[] = "Public/ANI/Std";

GatheringLook::GatheringLook(Ref<PlayerCharacterInit> who, eGatherType type, bool leftOfPoint)
    : character(who), kind(GatheringKind::Of(type)), start(kind.StartClip(leftOfPoint)),
      loop(kind.LoopClip(leftOfPoint)), facing(leftOfPoint ? 1 : -1) {
    const auto animation = character->playerAnimation;
    animation->ShowWeapons(false);
    CharacterGenerator::AddFakeTool(character->charAssemblyData, type, leftOfPoint);
    if (!start.empty())
        character->SetAnimation(start, ClipBundle, AnimationLayers::AttackLayer, WrapMode::ClampForever);
    character->SetAnimation(loop, ClipBundle, AnimationLayers::AttackLayer, WrapMode::Loop);
    character->playerMovement->SetRotation(static_cast<float>(facing * kind.turn), 0, static_cast<float>(kind.depth),
                                           false);
    startLength = start.empty() ? 0 : animation->GetAnimationLength(start);
    if (!start.empty()) animation->PlayAnimation(start);
    Play(kind.startSound);
}

void GatheringLook::Play(int index) const {
    using enum E_AUDIO_GROUP_TYPE;
    const auto group = character->IsPlayer() ? InGame_Player : InGame_PlayerMulti;
    const auto channel = E_AUDIO_CHANNEL_TYPE::SE;
    const Ref<SceneObject> place = &character->Object();
    const auto sounds = SoundManager::Instance();
    if (index < 0) return sounds->Play(kind.sound, group, channel, SoundManager::Cache::Map, place, false, SoundKey, 1);
    sounds->Play(kind.sound, group, channel, E_GROUP_PLAY_TYPE::SELECT, index, SoundManager::Cache::Map, place, false,
                 SoundKey, 1);
}

void GatheringLook::Step(float elapsed) {
    if (loops || elapsed < startLength || !character) return;
    loops = true;
    character->playerAnimation->PlayAnimation(loop);
    if (!kind.effect) return;
    ParticleSystemData& effect = *character->playerEffect.*kind.effect;
    effect.ApplyFacingDirection(facing);
    effect.ActivateFromBegining(true);
}

void GatheringLook::End(bool isMoving) {
    if (!character) return;
    SoundManager::Instance()->Stop(&character->Object(), E_AUDIO_CHANNEL_TYPE::SE, SoundKey);
    if (kind.endSound >= 0) Play(kind.endSound);
    CharacterGenerator::RemoveFakeItems(character->charAssemblyData);
    const auto animation = character->playerAnimation;
    animation->ShowWeapons(true);
    character->playerMovement->SetCurrentFacingDirection(facing);
    character->playerMovement->SetRotation();
    if (!isMoving && !character->CharacterState().isBattleMode) animation->PlayIdleAnimation(1);
    for (const std::string& clip : {start, loop})
        if (!clip.empty()) animation->StopAnimation(clip);
    if (kind.effect) (*character->playerEffect.*kind.effect).Deactivate();
}
