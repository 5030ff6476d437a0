#pragma once
#include "user/services/OutsideService.h"

#include <string>

/// The community forum, which covers the game until the player closes it.
class ForumService : public OutsideService<ForumService> {
public:
    /// Places its small button on the left or right edge, at this height from the top.
    virtual void SetButton(bool /*left*/, int /*percentDown*/) {}
    virtual void OpenPage(const std::string& /*page*/) {} // "home", "notice", "event", "menu" or "profile"
    virtual void OpenArticle(int /*id*/) {}
};
