/*
 * Tests the page on which characteristics are learned, with a small table that each test builds
 * itself. Add fills the table, then Host joins, creates the page and hands it pointers to the
 * rows, after which taps on slots learn levels. Levels travel as one 64-bit number with three bits
 * for each position. The last test is separate and checks the layout of the notice about
 * characteristics.
 */
#include "engine/Template.h"
#include "features/growth/characteristics/CharacteristicPage.h"
#include "game/hud/notices/NotificationBase.h"
#include "ground/data/bundles/BundlePatchManager.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "tests/support/FieldTest.h"

namespace {

class CharacteristicPageTest : public FieldTest {
protected:
    /// Adds a position with its levels. `cell` counts the cells of the page row by row.
    void Add(uint8_t pos, uint8_t cell, uint8_t need1 = 100, uint8_t need2 = 100, int needLevel = 1, int levels = 5) {
        for (uint8_t level = 1; level <= levels; level++)
            table.push_back({.name_id = 962000 + pos + 1,
                             .icon_in = static_cast<int16_t>(101 + pos),
                             .job = 1,
                             .level = level,
                             .pos = pos,
                             .page = 2,
                             .need_level = needLevel,
                             .need_characteristic_pos1 = need1,
                             .need_characteristic_pos2 = need2,
                             .ui_pos_x = cell});
    }
    void Host(int64_t levels) {
        Join({.level = 10});
        Wait(4);
        const auto original = BundlePatchManager::Instance()->ResourcesLoad<CharacteristicPage>(
            AssetBundleGroupName::PublicUI, "CharacteristicPage");
        page = Instantiate(original, OrvaneUIManager::Instance()->uiRoot);
        page->Object().SetLocalPosition({0, 0, -50});
        // Stands in for the player's confirmation: each tap on a slot that can be learned applies
        // one level at once.
        page->ShowPopup = [](auto, const auto& apply) { apply(1); };
        page->OnPressLvUp = [this] { told++; };
        CharacteristicPage::Rows rows;
        // The page gets pointers into `table`, so Add must not be called after Host: a growing
        // vector would move its rows.
        for (const CharacteristicData& row : table) rows.push_back(&row);
        page->Init(levels, rows);
        Wait(0.2);
    }
    // Takes the index in the slot list, which isn't always the position: with positions 0 and 14,
    // At(1) is position 14.
    CharacteristicSlot& At(int pos) { return *page->slotDataList.at(pos); }
    int Bars() {
        int shown = 0;
        for (const auto& bars : {page->VBars, page->HBars})
            shown += static_cast<int>(std::ranges::count_if(bars, [](const auto& bar) { return bar->ActiveSelf(); }));
        return shown;
    }

    std::vector<CharacteristicData> table;
    ::Ref<CharacteristicPage> page;
    int told = 0;
};

// The page has five cells in a row, so cell 16 lies three rows straight below cell 1. Position 4
// also needs level 11, while the character has level 10.
TEST_F(CharacteristicPageTest, PositionUnlocksWhenItsRequirementsAreLearned) {
    Add(0, 1);
    Add(1, 3);
    Add(2, 12, 0, 1);
    Add(3, 16, 0);
    Add(4, 19, 1, 100, 11);
    Add(5, 9, 2); // position 5 is above the one that it needs
    Host(PackedLevels{}.word);
    Picture("characteristics", {"BattleFieldUI"});
    EXPECT_TRUE(At(2).LockCover->ActiveSelf());
    EXPECT_EQ(At(5).connectionLine.size(), 0u) << "no line leads upwards";
    EXPECT_EQ(At(3).connectionLine.size(), 1u + 5u) << "straight down over three rows";
    // Its two requirements lie two rows higher, one column to the left and one to the right, so
    // both lines have the same number of pieces.
    EXPECT_EQ(At(2).connectionLine.size(), 2 * (1u + 1u + 3u));
    Tap(page->slotDataList[0]);
    Wait(0.2);
    EXPECT_TRUE(At(2).LockCover->ActiveSelf()) << "one requirement is still missing";
    Tap(page->slotDataList[1]);
    Tap(page->slotDataList[1]);
    Wait(0.2);
    EXPECT_FALSE(At(2).LockCover->ActiveSelf());
    // Its requirement, position 1, is learned by now, so only the character's level still locks
    // it.
    EXPECT_TRUE(At(4).LockCover->ActiveSelf());
    EXPECT_EQ(At(4).NeedLevel->Text(), "LV.11");
    // Three taps were reported and cost three points. Position 0 has level 1 and position 1 has
    // level 2, shifted by three bits: 1 + 2 * 8 = 17.
    EXPECT_EQ(std::tuple(told, int{page->currPageUsedPoint}, page->GetNewData()), std::tuple(3, 3, int64_t{1 + 2 * 8}));
    page->Refresh(page->GetNewData());
    Wait(0.2);
    Picture("characteristics_learned", {"BattleFieldUI"});
    EXPECT_EQ(Bars(), 16) << "some lines share a bar";
}

TEST_F(CharacteristicPageTest, LevelsAboveTheTableCountAsTheHighest) {
    Add(0, 0, 100, 100, 1, 3);
    Add(14, 24);
    // Position 0 gets level 7 although its table ends at 3. Position 14 starts at bit 14 * 3 = 42,
    // which needs a 64-bit operand.
    Host(7 | int64_t{5} << 42);
    EXPECT_EQ(std::pair(int{At(0).Lv}, int{At(0).Data->level}), std::pair(7, 3));
    EXPECT_EQ(At(1).UsedPoint->Text(), "MAX");
    // The 7 must come back unchanged, not cut to 3, or saving would lose levels.
    EXPECT_EQ(page->GetNewData(), 7 | int64_t{5} << 42);
}

TEST_F(CharacteristicPageTest, PositionStaysLearnedWhenItsRequirementIsLearnedLater) {
    Add(0, 1);
    Add(1, 6, 0);
    // Position 1 starts with level 2 although position 0, which it needs, has none.
    Host(int64_t{2} << 3);
    Tap(page->slotDataList[0]);
    Wait(0.2);
    EXPECT_TRUE(At(1).UsedPoint->Object().ActiveSelf());
    EXPECT_EQ(At(1).UsedPoint->Text(), "2/5");
}

TEST_F(CharacteristicPageTest, IconStaysLeftOfTheNoticesText) {
    Join();
    const auto original = BundlePatchManager::Instance()->ResourcesLoad<NotificationBase>(
        AssetBundleGroupName::PublicUI, "CharacteristicNotification");
    float last = 0;
    for (const char* text : {"Skill", "A skill can be learned now"}) {
        const auto box = Instantiate(original, OrvaneUIManager::Instance()->uiRoot);
        box->AddNotification({.showTime = 3, .text1 = text});
        Wait(0.5);
        const float x = box->Object().Find("Box")->Find("alarmIcon")->LocalPosition().x;
        // The longer text must push the icon further left. The first round compares with 0, so the
        // icon has to be left of the centre even for a short text.
        EXPECT_LT(x, last);
        last = x;
        DestroyNow(&box->Object());
    }
}

} // namespace
