#include "features/guild/GuildCommands.h"
#include "features/guild/GuildManager.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "sample/server/guild/Guilds.h"
#include "sample/server/guild/Neighbours.h"
#include "tests/support/FieldTest.h"

using testing::ElementsAre, testing::HasSubstr;

/// Players of a guild, played through its windows.
class GuildFieldTest : public FieldTest {
protected:
    static GuildManager& Guild() { return *GuildManager::Instance(); }
    static Hero Rich(const std::string& name = "Arin") { return {.name = name, .level = 30, .gold = 1'000'000}; }
    /// The player's guild as the server keeps it.
    void WithGuild(const std::function<void(World&, ServerGuild&)>& work) {
        OnServer([&](::User& user) { work(user.world, *Guilds::In(user.world).Of(PlayedBy(user).cid)); });
    }
    void HaveGuild(const std::string& name = "Owls", uint8_t type = 0) {
        OnServer([&](::User& user) {
            GuildEmblem emblem;
            emblem.type = type, emblem.bg = 3, emblem.bgColor = 5, emblem.icon = 2, emblem.iconColor = 3;
            Guilds::In(user.world).Found(user.world, PlayedBy(user).cid, name, emblem, "Come in!");
            user.Send(Protocol::GUILD_MESSAGE, Keys({{"1", uint8_t{0}}}));
        });
        Settle(), Wait(0.3);
    }
    void OpenGuild() { Tap("Menu"), Tap("People"), Tap("Guild"), Wait(0.4); }
};

TEST_F(GuildFieldTest, AGuildIsFoundedWithItsEmblem) {
    Join(Rich());
    OpenGuild(), Picture("guild_none");
    Tap(Target("Found").Beside("Found a guild")), Wait(0.2), Picture("guild_types");
    Tap(Target("Choose").Beside("Harmony")), Wait(0.2);
    Tap("foundButton"), WaitFor("at least two letters"), Tap("OK");
    Picture("guild_create");
}
