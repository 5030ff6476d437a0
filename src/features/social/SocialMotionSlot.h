#pragma once
#include "engine/Component.h"
#include "engine/Pending.h"

struct SocialMotionData;

enum class E_SOCIALSLOT_STATE : int { OPEN = 0, EMPTY = 1, LOCK = 2, BANED = 3 };
enum class E_SOCIALSLOT_TYPE : int {
    QUICK_SLOT = 0, INVENTORY_SLOT = 1, FIELD_MAIN = 2, EDIT_SLOT = 3, FIELD_WAIT = 4,
};

/// The picture of a social motion, in a window or over a head.
class SocialMotionSlot : public Component {
public:
    void Init(const SocialMotionData* data, E_SOCIALSLOT_STATE state, E_SOCIALSLOT_TYPE type,
              std::function<void()> click = {}) {
        PENDING("the slots of social motions");
    }
    void SetOwnerCid(int cid) { PENDING("the slots of social motions"); }
    void StopSpriteAnimation() { PENDING("the slots of social motions"); }
};
