#pragma once
#include "user/services/OutsideService.h"

#include <string>

/// The community's forum, which lies over the game until the player closes it.
class ForumService : public OutsideService<ForumService> {
public:
    /// Its small button: at which side, and how high, from the top.
    virtual void SetButton(bool /*left*/, int /*percentDown*/) {}
    virtual void OpenPage(const std::string& /*page*/) {} // "home", "notice", "event", "menu" or "profile"
    virtual void OpenArticle(int /*id*/) {}
};
