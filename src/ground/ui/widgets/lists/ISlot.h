#pragma once
#include "engine/Ref.h"

#include <vector>

class Kit2dUIItem;

/// The interface of components that SlotPoolManager pools.
class ISlot {
public:
    virtual ~ISlot() = default;
    virtual void OnInitInPoolMng() {}    // called when the slot leaves the pool
    virtual void OnDestroyInPoolMng() {} // resets the slot; called when it is returned or reused
    /// The touch items that must find their parent item again when the slot has moved to another parent.
    virtual std::vector<Ref<Kit2dUIItem>> GetPoolButtonList() { return {}; }
};
