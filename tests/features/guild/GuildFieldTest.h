#pragma once
#include "game/guild/GuildManager.h"
#include "sample/server/guild/Guilds.h"
#include "tests/support/FieldTest.h"

/// Tests of guilds, played through their windows.
class GuildFieldTest : public FieldTest {
protected:
    using FieldTest::FieldTest;
    static GuildManager& Guild() { return *GuildManager::Instance(); }
    static Hero Rich(const std::string& name = "Arin") { return {.name = name, .level = 30, .gold = 1'000'000}; }

    /// The player founds a guild on the server; the client is told as if the player had been admitted to it.
    void HaveGuild(uint8_t type = 0) {
        OnServer([=](::User& user) {
            Guilds::In(user.world).Found(user.world, PlayedBy(user).cid, "Owls", Emblem(type), "Come in!");
            user.Send(Protocol::GUILD_MESSAGE, Keys({{"1", uint8_t{0}}}));
        });
        Wait(0.5);
    }
    static GuildEmblem Emblem(uint8_t type = 0) {
        GuildEmblem emblem;
        emblem.type = type;
        emblem.bg = 3;
        emblem.bgColor = 5;
        emblem.icon = 2;
        emblem.iconColor = 3;
        return emblem;
    }
    /// Runs `work` on the player's guild on the server.
    void InGuild(const std::function<void(World&, ServerGuild&)>& work) {
        OnServer([&](::User& user) { work(user.world, *Guilds::In(user.world).Of(PlayedBy(user).cid)); });
    }
    /// Adds `count` members, who never play.
    void HaveMembers(int count) {
        InGuild([=](World& world, ServerGuild& guild) {
            Belongings& others = world.accounts["others"].Of<Belongings>();
            others.uid = 5000;
            for (int i = 0; i < count; i++)
                guild.members.push_back(
                    {.cid = others.AddCharacter(world, "M" + std::to_string(i), static_cast<uint8_t>(1 + i % 4), 1).cid,
                     .joinedAt = 1,
                     .seenAt = world.Now() - i * 50'000'000LL});
        });
    }
    void OpenGuild() {
        TryTap("Menu"); // otherwise the menu is already open, below the last window
        Tap("People");
        Tap("Guild");
        Wait(0.4);
    }
};
