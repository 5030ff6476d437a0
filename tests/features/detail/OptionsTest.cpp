#include "features/items/bag/options/ObtainableOptions.h"
#include "features/items/bag/options/OptionDetailPopup.h"
#include "ground/data/tables/sets/Tier.h"
#include "tests/features/detail/DetailWorld.h"
#include "tests/user/PlayingCharacter.h"
#include "user/slots/ItemSlotShowableData.h"

namespace {

class OptionsTest : public DetailWorld<PlayingCharacter> {
protected:
    static Ref<OptionDetailPopup> Open(int item) {
        return As<OptionDetailPopup>(OrvaneUIManager::OpenUIControl(std::make_shared<Window_Option_Detail>(Row(item))));
    }
};

TEST_F(OptionsTest, PopupListsAllPossibleOptions) {
    const auto popup = Open(1002);
    EXPECT_EQ(Read(Target("textOption").Nth(0)), "Each piece gets: 2 of these, 1 of these");
    EXPECT_TRUE(Sees("With One-handed sword: Attack"));
    Picture("options");

    std::string closed;
    popup->SetCloseEvent([&] { closed += "closed "; });
    popup->InitByData(Row(2001)); // a docked popup stays open and shows the next item
    EXPECT_EQ(Read(Target("textOption").Nth(0)), "Each piece gets: 1 of these");
    EXPECT_FALSE(Sees("Strength"));
    EXPECT_TRUE(Sees("HP"));
    popup->InitByData(Row(4001));
    EXPECT_EQ(Read(Target("textOption").Nth(0)), "Each piece gets: None");
    Back();
    EXPECT_EQ(closed, "closed ");
    EXPECT_FALSE(OrvaneUIManager::CheckUIControl(UIControlType::WINDOW_OPTION_DETAIL));
}

TEST_F(OptionsTest, SlotCanShowACountAndAnotherGrade) {
    using Slot = ItemSlotShowableData;
    const ItemGameData& sword = *Row(1002); // grade 2, tier R
    const struct {
        Slot slot;
        std::string frame, badge, count;
    } cases[] = {
        {Slot(sword), "slot_window_7", Tier::R->SpriteName, ""},
        {Slot(sword, false, 0), "slot_window_7", "", "0"},
        {Slot(sword, {.itemCount = 12, .gradeOverride = 3}), "slot_window_8", Tier::SR->SpriteName, "12"},
        {Slot(sword, {.gradeOverride = 3, .backgroundGradeOverride = 1}), "slot_window_6", Tier::SR->SpriteName, ""},
    };
    for (const auto& each : cases) {
        EXPECT_EQ(each.slot.GetBackgroundStyle(), each.frame);
        EXPECT_EQ(each.slot.GetGradeStyle(), each.badge);
        EXPECT_EQ(each.slot.GetLowerRightTextStyle().text.value_or(""), each.count);
    }
    EXPECT_EQ(Slot::GetSlotData(nullptr), nullptr);
}

} // namespace
