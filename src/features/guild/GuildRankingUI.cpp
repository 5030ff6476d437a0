/*
 * Declares the guild ranking component, whose window hooks go through PENDING and which names no
 * fields.
 */
#include "features/guild/GuildRankingUI.h"

#include "engine/Pending.h"

COMPONENT(GuildRankingUI);

void GuildRankingUI::Init() { PENDING("the ranking of guilds"); }
void GuildRankingUI::Activate() { PENDING("the ranking of guilds"); }
void GuildRankingUI::DeActivate() { PENDING("the ranking of guilds"); }
void GuildRankingUI::NameFields(Fields&) {}
