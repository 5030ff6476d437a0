/*
 * Writes a guild's emblem, name and type into a template's widgets. The overload for a whole
 * GuildData builds on the one for a name and an emblem, then adds the level and, where the
 * template has labels for them, the member count and the master.
 */
#include "features/guild/windows/GuildSummary.h"

#include "game/Window.h"
#include "game/guild/EmblemSlot.h"
#include "game/guild/GuildManager.h"
#include "ground/data/texts/FilledText.h"
#include "user/character/PlayerNames.h"
#include "user/chat/ChatData.h"

COMPONENT(GuildSummary);

void GuildSummary::NameFields(Fields& f) {
    f("emblem", emblem);
    f("guildName", guildName);
    f("typeName", typeName);
    f("typeIcon", typeIcon);
    f.Optional("memberCount", memberCount);
    f.Optional("masterName", masterName);
}

void GuildSummary::Show(const std::string& name, const GuildEmblem& shown) {
    emblem->Init(shown);
    guildName->SetText(ChatText::ShownName(name));
    typeName->SetText(GetGuildType(shown));
    typeIcon->SetSprite(GetGuildTypeIconName(shown));
}

void GuildSummary::Show(const GuildData& guild) {
    static constexpr int membersText = 262729;
    const GuildInfo& info = guild.GuildInfo;
    Show(info.name, guild.GuildEmblem());
    // Overwrites the plain name that the call above has set, so it must come after it. A guild of
    // level 7 gets "LV.7" in front of its name.
    guildName->SetText(Format("LV.{0}  {1}", info.level, ChatText::ShownName(info.name)));
    // This label and the master's are optional fields, so each is tested before use.
    if (memberCount)
        memberCount->SetText(FilledText(membersText, {{ReplacingValueType::COUNT, info.member_count},
                                                      {ReplacingValueType::MAX_COUNT, Guilds()->MaxMemeberCount()}}));
    if (masterName) masterName->SetText(PlayerNames::Shown(info.master_name, info.masterCid));
}
