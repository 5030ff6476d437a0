#pragma once
#include "engine/Component.h"

/// The content of a tab in the window of the player's guild. Subscribe to GuildManager's events in each Init, since
/// changing the tab removes most subscriptions.
class GuildTab : public Component {
public:
    virtual void Init() = 0; // called each time the tab is shown
};
