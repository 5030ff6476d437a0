#include "user/slots/UserItemSlot.h"

#include "tests/user/PlayingCharacter.h"
#include "user/slots/CommonSlot.h"

namespace {

class UserItemSlotTest : public PlayingCharacter {};

TEST_F(UserItemSlotTest, OutlineAndCountFollowGrindingStackAndKind) {
    using enum E_OUTLINE_OPTION;
    const struct {
        int id, count, ground;
        E_OUTLINE_OPTION outline;
        const char* text;
    } cases[] = {{Sword, 1, 0, NONE, ""},  {Sword, 1, 2, NONE, "+2"},     {Sword, 1, 3, BLUE, "+3"},
                 {Sword, 1, 7, RED, "+7"}, {Sword, 1, 15, YELLOW, "+15"}, {Ore, 2, 0, NONE, "2"},
                 {Hat, 5, 0, RAINBOW, ""}};
    for (const auto& each : cases) {
        const UserItemSlot slot(Make(each.id, 1, each.count));
        slot.ItemData->m_nGrindingCount = each.ground;
        EXPECT_EQ(slot.GetFXOutlineStyle(), each.outline) << each.text;
        EXPECT_EQ(slot.GetLowerRightTextStyle().text.value_or(""), each.text);
    }
}

TEST_F(UserItemSlotTest, ItemIsComparedWithTheEquippedOneAndShowsWhyItCantBeUsed) {
    const auto view = [](int id) { return UserItemSlot(Make(id, 99), {true, true}); };
    constexpr int wizardsStaff = 1003;
    EXPECT_EQ(view(Greatsword).ShowDeco_Arrow(), 1);
    EXPECT_EQ(view(wizardsStaff).ShowDeco_Arrow(), 0);
    Wear(Sword);
    EXPECT_LT(view(Greatsword).ShowDeco_Arrow(), 0);
    EXPECT_EQ(view(Sword).ShowDeco_Arrow(), 0);
    EXPECT_EQ(view(Ore).ShowDeco_Arrow(), 0);
    EXPECT_EQ(view(Sword).GetCenterTextStyle().text, "Level");
}

} // namespace
