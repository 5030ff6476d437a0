#pragma once
#include "engine/Component.h"
#include "engine/Pending.h"

/// The window of friends and their requests.
class FriendMainWindow : public Component {
public:
    enum class TabType : int { FriendList = 0, FriendRequest = 1, FriendRecommendation = 2 };
    static void SetInducing(TabType tabType) { PENDING("the marks on the friend window's tabs"); }
};
