#pragma once
#include "engine/Component.h"

/// The content of a tab in the friend window.
class FriendTab : public Component {
public:
    virtual void RefreshUpdateKey() {} // called each time the tab is shown
};
