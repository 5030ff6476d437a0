#pragma once
#include "game/guild/GuildData.h"
#include "ground/ui/framework/manager/UICreateData.h"

/// What the window of a found guild is opened with.
struct Game_Popup_GuildSearchResultUI : UICreateData {
    explicit Game_Popup_GuildSearchResultUI(GuildData guild) : guildData(std::move(guild)) {}
    GuildData guildData;
};
