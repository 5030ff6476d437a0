#pragma once
#include "engine/Ref.h"

#include <vector>

class Kit2dUIItem;

/// What a component needs to come from the SlotPoolManager.
class ISlot {
public:
    virtual ~ISlot() = default;
    virtual void OnInitInPoolMng() {}    // it is handed out
    virtual void OnDestroyInPoolMng() {} // it is handed back, or used again: it resets itself
    /// The touch items that look for the item above them anew when it has moved.
    virtual std::vector<Ref<Kit2dUIItem>> GetPoolButtonList() { return {}; }
};
