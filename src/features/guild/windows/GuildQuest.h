#pragma once
#include "features/guild/windows/GuildTab.h"

/// The day's three quests.
class GuildQuest : public GuildTab {
public:
    void Init() override;
};
