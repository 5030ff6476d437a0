#include "sample/server/field/Veteran.h"

#include "sample/server/events/LoginRewards.h"
#include "tests/support/FieldTest.h"

/// Who strolls about in the town takes neither the hero nor his name.
TEST_F(FieldTest, OnlyAPlayerIsGivenTheVeteran) {
    server.Do([](World& world) { world.Of<VeteransOnly>().on = true; });
    const FieldBot isa(server, {.name = "Isa"});
    SignIn();
    Protocol::USER_INFO->Send(Keys({{"1", uint8_t{2}}}), [](bool, const auto&, const ResultCode*) {});
    Settle();
    std::vector<std::string> names;
    int attended = 0;
    server.Do([&](World& world) {
        for (auto& [id, account] : world.accounts) attended += account.Of<LoginRewards>().attended;
        for (auto& [id, account] : world.accounts)
            for (const OwnedCharacter& each : account.Of<Belongings>().characters) names.push_back(each.name);
    });
    EXPECT_THAT(names, testing::UnorderedElementsAre("Isa", "Rowan"));
    EXPECT_EQ(attended, 1) << "so that there is something to check in for";
}
