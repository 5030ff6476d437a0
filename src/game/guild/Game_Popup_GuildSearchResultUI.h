#pragma once
#include "game/guild/GuildData.h"
#include "ground/ui/framework/manager/UICreateData.h"

/// The request that opens the window of a guild found by a search.
struct Game_Popup_GuildSearchResultUI : UICreateData {
    explicit Game_Popup_GuildSearchResultUI(GuildData guild) : guildData(std::move(guild)) {}
    GuildData guildData;
};
