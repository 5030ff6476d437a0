#pragma once
#include "engine/Component.h"

/// A tab's content in the friend window. It wakes when it is first shown.
class FriendTab : public Component {
public:
    virtual void RefreshUpdateKey() {} // each time that it is shown
};
