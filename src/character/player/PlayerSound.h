/*
 * Declares the sound component of a character, which is given the character's root and its data
 * separately.
 */
#pragma once
#include "engine/Component.h"
#include "engine/Pending.h"

class PlayerCharacterInit;
class UserCharacterData;

/// The steps, blows and voice of a player's character.
class PlayerSound : public Component {
public:
    Ref<SceneObject> SFXRoot;
    void SetupEvents(const Ref<PlayerCharacterInit>& root) { PENDING("characters' sounds"); }
    void SetData() { PENDING("characters' sounds"); }
    void SetSFX(const UserCharacterData& data) { PENDING("characters' sounds"); }
    // Takes a non-const reference, unlike SetSFX, as subscribing changes the signals' owner. Pass
    // the same object to the Remove method below.
    void AddUserCharacterDataEvents(UserCharacterData& data) { PENDING("characters' sounds"); }
    void RemoveUserCharacterDataEvents(UserCharacterData& data) { PENDING("characters' sounds"); }
    void PublishVoiceKey() { PENDING("characters' sounds"); }
    void HandleOnPlayerHit(bool isCrit) { PENDING("characters' sounds"); }
};
