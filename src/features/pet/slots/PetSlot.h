#pragma once
#include "engine/Component.h"
#include "engine/Pending.h"

#include <functional>

struct PetGameData;

/// A pet of the table in a slot of its own.
class PetSlot : public Component {
public:
    void Init(const PetGameData* data, std::function<void(const PetGameData*)> touchAction = {}) {
        petBookData = data;
        PENDING("the pet slot");
    }
    const PetGameData* Data() const { return petBookData; }
    void SetBackGroundSprite(bool on) { PENDING("the pet slot"); }
    void SetGradeSprite(bool on) { PENDING("the pet slot"); }

private:
    const PetGameData* petBookData = nullptr;
};
