#pragma once
#include "features/guild/windows/GuildTab.h"

/// What the guild has learned.
class GuildSkill : public GuildTab {
public:
    void Init() override;
};
