#include "sample/server/field/FieldBot.h"
#include "sample/server/field/Room.h"
#include "tests/support/OnlineTest.h"

namespace {

struct ChargeTest : OnlineTest {
    FieldBot isa{server, {.name = "Isa", .job = 2, .level = 30, .items = {{4001, 20}, {1026}, {1026}}}};

    /// Calls `use` with Isa's character, and returns everything that her account then owns.
    std::string Owned(const std::function<void(OwnedCharacter&)>& use = [](auto&) {}) {
        std::string owned;
        server.Do([&](World& world) {
            use(PlayedBy(*WhoPlays(world, isa.cid)));
            owned = world.Saved()["accounts"].Dump();
        });
        return owned;
    }
    int64_t Serial(int kind, int index = 0) {
        int64_t serial = 0;
        Owned([&](OwnedCharacter& own) {
            for (const OwnedItem& each : own.items)
                if (each.id == kind && index-- == 0) serial = each.serial;
        });
        return serial;
    }
};

TEST_F(ChargeTest, PlayerWithTooLittleGoldLosesNothing) {
    // the first return and the first bag expansion are free
    isa.Ask(Protocol::REQUEST_RETURN_TOWN, Keys({{"1", 0}}));
    isa.Ask(Protocol::INVEN_EXPAND, Keys({{"1", 0}}));

    constexpr int plenty = 1'000'000;
    const std::pair<const Protocol*, Bot::Payload> purchases[] = {
        {Protocol::REQUEST_MAKE_ITEM, Keys({{"1", 1}, {"2", std::vector{Serial(4001)}}})},
        {Protocol::REQUEST_ITEM_ENCHANT, Keys({{"1", Serial(1026)}, {"2", std::vector{Serial(1026, 1)}}})},
        {Protocol::INVEN_EXPAND, Keys({{"1", plenty}})},
        {Protocol::REQUEST_HEAL_TOWN, Keys({{"1", plenty}})},
        {Protocol::REQUEST_RETURN_TOWN, Keys({{"1", plenty}})},
    };
    for (const auto& [command, request] : purchases) {
        SCOPED_TRACE(std::string(command->Key));
        const std::string before = Owned([](OwnedCharacter& own) { own.gold = 0, own.hp = 1; });
        EXPECT_EQ(isa.Ask(command, request)->GetByte("0"), ResultCode::NOT_ENOUGHT_GOLD->Key);
        EXPECT_EQ(Owned(), before);
        Owned([=](OwnedCharacter& own) { own.gold = plenty; });
        isa.Ask(command, request);
        Owned([=](OwnedCharacter& own) { EXPECT_LT(own.gold, plenty); });
    }
}

} // namespace
