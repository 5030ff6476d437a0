/*
 * A singleton that shares two things with the rest of the game: a public flag for pet visibility,
 * true until someone changes it, and a signal without arguments, so its listeners must look up the
 * equipped pet themselves.
 */
#pragma once
#include "engine/Pending.h"
#include "engine/Signal.h"
#include "ground/core/Singleton.h"

class UserCharacterData;

/// The pets in the field.
class PetManager : public SingletonGameObject<PetManager> {
public:
    bool showPet = true; // in the current scene
    void ClearPets() { PENDING("pets in the field"); }
    void ChangeEquipPet() { PENDING("pets in the field"); }
    void AddPlayerMultiPet(const std::shared_ptr<UserCharacterData>& owner, bool async) {
        PENDING("pets in the field");
    }
    Signal<> OnChangeEquipPet;
    void RemovePetGameObject(int cid) { PENDING("pets in the field"); }
    void SetForwardSpeed(float speed, bool isPlayer, int cid) { PENDING("pets in the field"); }
    void SetAnimationSpeed(float speed, bool isPlayer, int cid) { PENDING("pets in the field"); }
};
