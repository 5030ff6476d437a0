#pragma once
#include "core/Singleton.h"

/// The pets in the field.
class PetManager : public SingletonGameObject<PetManager> {
public:
    bool showPet = true; // in the current scene
};
