/*
 * Loads animation clips on demand, adjusts their hit events once, and keeps them for all
 * characters until the dictionary is cleared.
 */
#include "engine/models/AnimationClip.h"
#include "game/character/model/CharacterGenerator.h"
#include "ground/data/bundles/BundlePatchManager.h"

std::shared_ptr<AnimationClip> CharacterGenerator::GetAnimationClip(const std::string& clipName,
                                                                    std::string_view subBundleName) {
    // The key is the clip name alone, without the sub-bundle. Failed loads aren't stored, so the
    // next call tries again.
    if (const auto known = animationClipDictionary.find(clipName); known != animationClipDictionary.end())
        return known->second;
    const auto bundles = BundlePatchManager::Instance();
    const auto group = AssetBundleGroupName::PublicAnimation;
    const auto clip = subBundleName.empty() ? bundles->ResourcesLoad<AnimationClip>(group, clipName)
                                            : bundles->ResourcesLoad<AnimationClip>(group, subBundleName, clipName);
    if (!clip) return nullptr;
    SetAnimationEvents(clip.get());
    return animationClipDictionary[clipName] = clip;
}

void CharacterGenerator::SetAnimationEvents(AnimationClip* clip) {
    if (!clip) return;
    const auto count = [&](std::string_view name) {
        return std::ranges::count(clip->events, name, &AnimationEvent::functionName);
    };
    // Signed: 3 CheckHit and 1 DoHit give 2, so the last two CheckHit events change. 1 and 2 give
    // -1, so the last DoHit changes.
    const auto spareChecks = count(CheckHitEvent) - count(DoHitEvent);
    const char* spare = spareChecks > 0 ? CheckHitEvent : DoHitEvent;
    auto left = std::abs(spareChecks);
    // Needs no check for the end, since `left` never exceeds the number of spare events.
    for (auto event = clip->events.rbegin(); left > 0; ++event)
        if (event->functionName == spare) {
            event->functionName = CheckAndDoHitEvent;
            left--;
        }
}
