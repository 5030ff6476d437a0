#pragma once
#include "features/guild/windows/GuildTab.h"

/// An empty tab.
class GuildHouse : public GuildTab {
public:
    void Init() override {}
};
