#pragma once
#include "engine/Component.h"

/// A tab's content in the window of the player's guild. It wakes when it is first shown. Of GuildManager's events it
/// has to take those that it needs in each Init: a change of the tab drops most of them.
class GuildTab : public Component {
public:
    virtual void Init() = 0; // each time it is shown
};
