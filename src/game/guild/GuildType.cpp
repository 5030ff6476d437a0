#include "game/guild/GuildType.h"

#include "ground/data/texts/cText.h"

#include <algorithm>
#include <iterator>

/// The guild types, indexed by their number in an emblem.
static constexpr struct {
    E_GUILD_TYPE type;
    int name;
    const char* icon;
} Types[] = {
    {E_GUILD_TYPE::NEUTRAL, 260263, "guild_icon_12"},
    {E_GUILD_TYPE::CHAOS, 260264, "guild_icon_14"},
    {E_GUILD_TYPE::HARMONY, 260265, "guild_icon_13"},
};

// The emblem's format has room for a fourth type, but there are only three.
std::string GetGuildType(const GuildEmblem& e) {
    return e.type < std::size(Types) ? cText::GetText(Types[e.type].name) : "";
}
std::string GetGuildTypeIconName(const GuildEmblem& e) { return e.type < std::size(Types) ? Types[e.type].icon : ""; }
E_GUILD_TYPE GetGuildEType(const GuildEmblem& e) {
    return e.type < std::size(Types) ? Types[e.type].type : E_GUILD_TYPE::NEUTRAL;
}

uint8_t ConvertGuildType(E_GUILD_TYPE type) {
    return static_cast<uint8_t>(std::ranges::find(Types, type, [](const auto& row) { return row.type; }) - Types);
}
