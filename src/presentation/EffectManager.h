/*
 * Offers one singleton for the effects of characters, weapons, the interface, draws and drops.
 * Methods that create an effect return a Ref to it, which can be null, so callers have to check
 * it. The others return nothing and give no handle to stop the effect with.
 */
#pragma once
#include "core/Singleton.h"
#include "data/tables/ValueSets.h"
#include "engine/Pending.h"

// These types are used here just through Ref or references, so declaring them is enough and keeps
// their headers out.
class EffectPlayer;
class UserCharacterData;
struct CharacterAssemblyData;

enum class eTokenDropType : int { Exp };

/// Makes and pools the visual effects.
class EffectManager : public SingletonGameObject<EffectManager> {
public:
    void CharacterLevelUp(int cid) { PENDING("the level-up effect"); }
    // The build can be changed by this call, while the character is read-only.
    void InitWeapon(CharacterAssemblyData& build, const UserCharacterData& character) { PENDING("weapon glow"); }
    // Takes the weapon's values one by one, so it needs no character, unlike InitWeapon.
    void CreateWeaponEffect(bool rightHand, Ref<SceneObject> targetWeapon, int weaponID, WeaponType weaponType,
                            int grade, int grind) {
        PENDING("weapon glow");
    }
    Ref<SceneObject> worldEffectRoot;
    Ref<SceneObject> CreateUIEffectIncludingAssets(const std::string& name, Ref<SceneObject> parent, bool autoPlay) {
        return PENDING("effects", nullptr);
    }
    // Two flags stand before the parent here, while the UI variants take the parent second.
    Ref<EffectPlayer> CreateEffect(const std::string& effectResName, bool autoPlay, bool autoDestroy,
                                   Ref<SceneObject> parent) {
        return PENDING("effects", nullptr);
    }

    // The last flag is about pooling, where CreateUIEffectIncludingAssets has autoPlay. Mixing up
    // the two still compiles.
    Ref<SceneObject> CreateUIEffect(const std::string& name, Ref<SceneObject> parent, bool usePool) {
        return PENDING("effects", nullptr);
    }
    // The shows of what a draw gave.
    void CreateItemGachaUI(const std::vector<int>& itemIDs, int additionalItemID, const std::vector<bool>& isTradables,
                           std::function<void()> afterWork) {
        PENDING("the show of drawn items");
    }
    void CreatePetGachaUI(const std::vector<int>& petIDs, int additionalPetID, const std::vector<bool>& isTradables,
                          std::function<void()> afterWork) {
        PENDING("the show of drawn pets");
    }
    void CreateTeleportEffect(int cid) { PENDING("the teleport effect"); }
    // The position is a copy, so it doesn't follow an object that moves on.
    void StartTokenDropEffect(eTokenDropType type, int amount, int amount2, Vector3 position) { PENDING("drops"); }
};
