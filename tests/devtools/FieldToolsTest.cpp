/*
 * Plays through the tools that work inside the running field: pets, market, speed and talk
 * triggers, screen captures and map regions. The tests tap the tool's panel, then look at the
 * hero, the scene or the tool's own fields for the effect. Many buttons act over time, so the
 * waits are a little longer than the action they wait for. The panel is folded where it would hide
 * what is tapped or pictured next.
 */
#include "devtools/field/AIMapTest.h"
#include "devtools/field/PlayingCaptureConfig.h"
#include "devtools/market/ExchangeUITestModel.h"
#include "devtools/samples/SamplePetManager.h"
#include "devtools/triggers/FieldTriggers.h"
#include "features/market/ui/ExchangeUI.h"
#include "game/world/GameSettingsManager.h"
#include "tests/devtools/ToolTest.h"

namespace {

TEST_F(FieldTool, pets) {
    auto& pets = The<SamplePetManager>();
    Tap("HidePets");
    // Fatal on failure, because the lines below use the indices 0 and 2.
    ASSERT_EQ(pets.petList.size(), 3u);
    EXPECT_FALSE(pets.petList[0]->ActiveSelf());
    Tap("ShowPets");
    const Vector3 hero = Me().Object().Position();
    EXPECT_NEAR(pets.petList[2]->Position().x, hero.x, 0.1);
    EXPECT_EQ(pets.petList[2]->Position().z, -3);
    Tap("ClearPets");
    // The second tap meets an empty list and must change nothing.
    Tap("ClearPets");
    EXPECT_TRUE(pets.petList.empty());
    // Announced before the taps that lead to this error.
    ExpectError("Not find key: 0");
    Tap("LoadModels");
    Tap("ShowPets");
    Fold();
}

TEST_F(FieldTool, market) {
    const auto& groups = Watch(Protocol::REQUEST_MARKET_SEARCH);
    const auto& offers = Watch(Protocol::REQUEST_USER_MARKET_LIST);
    Tap("OpenMarket");
    Fold();
    const auto model = Scene::Find<ExchangeUITestModel>();
    Tap("Pet");
    Tap("All weapons"); // the market has no items of this type
    // The answer arrives with a delay: the model is still busy right after the tap and has
    // finished 1.2 seconds later.
    EXPECT_TRUE(model->IsBusy());
    Wait(1.2);
    EXPECT_FALSE(model->IsBusy());

    Tap("Weapon");
    Tap("One-handed sword");
    Wait(1.5);
    Picture("tool_market_groups", {"FieldsPanel"});
    const auto shown = Shown();
    // The row is found by the end of its text, so the test does not depend on the number in front
    // of it.
    const auto row = std::ranges::find_if(shown, [](const auto& text) { return text.ends_with(" on sale"); });
    ASSERT_NE(row, shown.end());
    Tap(Target(*row).Nth(0));
    Wait(1.2);
    EXPECT_TRUE(Sees("Sword"));
    model->RequestItemList(1, static_cast<uint8_t>(E_GIFT_TYPE::PET), 2, 0, 0, false); // returns twenty empty rows
    Wait(1.2);
    // Both lists have been watched since before the market was opened, so they cover the whole
    // test.
    EXPECT_TRUE(groups.empty() && offers.empty()); // no request was sent to a server
}

TEST_F(FieldTool, triggers) {
    // The panel is longer than its visible part, so a button is scrolled into view before the tap.
    const auto press = [this](const char* name) {
        ScrollTo(name, "FieldsPanel/Body");
        Tap(name);
    };
    Tap("send");
    WaitFor("Is anybody here?");
    EXPECT_FALSE(The<ChattingTest>().send);

    press("DecreaseAutoSpeed");
    press("DecreaseAutoSpeed");
    press("IncreaseManualSpeed");
    // Each tap changes a speed by 0.1 from the default of 3.0: two down give 2.80, one up gives
    // 3.10.
    EXPECT_EQ(Read("Speeds"), "Auto:2.80 Manual:3.10 Default:3.0");

    const float before = Me().Object().Position().x;
    press("setOverride");
    Wait(1);
    EXPECT_NEAR(std::abs(Me().Object().Position().x - before), 0.49, 0.1); // 0.7 seconds at 0.7 units
    Picture("tool_triggers_before_talk", exceptNodes);

    ScrollTo("id/Input", "FieldsPanel/Body", {0, -60});
    Type("id/Input", "7002");
    Tap("Show");
    WaitFor("Tobin");
}

TEST_F(FieldTool, capture) {
    const auto isShown = [](const char* name) {
        return GameSettingsManager::Instance()->Object().Find(name)->ActiveSelf();
    };
    const auto background = [] { return Scene::Find("Main Camera")->Get<Camera>()->background; };
    const Color own = background();
    // Each tap hides one thing more: first the background, then the tiles, then the characters
    // with their names. The fourth tap, near the end of the test, brings them all back.
    Tap("ToggleBG");
    EXPECT_FALSE(isShown("MAP_BACKGROUND"));
    EXPECT_TRUE(isShown("MAP_BACKTILE"));
    Tap("ToggleBG");
    EXPECT_FALSE(isShown("MAP_BACKTILE"));
    EXPECT_TRUE(Sees("Elder Tobin"));
    Tap("ToggleBG");
    EXPECT_FALSE(Sees("Elder Tobin"));
    Tap("ToggleUI");
    EXPECT_FALSE(Sees("HP"));
    Tap("ToggleUI");
    Tap("ToggleBGColor");
    // Folds the panel for the picture. The Fold after the picture opens it again, since the next
    // button is on it.
    Fold();
    Picture("tool_capture_green");
    Fold();
    Tap("ToggleBGColor");
    Fold();
    Picture("tool_capture_magenta");
    Fold();

    // The third tap on ToggleBGColor returns to the camera's own colour, after green and magenta.
    Tap("ToggleBGColor");
    Tap("ToggleBG");
    Tap("ToggleUI"); // everything is visible again
    EXPECT_EQ(background(), own);
    EXPECT_TRUE(isShown("MAP_BACKGROUND") && isShown("MAP_BACKTILE"));
    EXPECT_TRUE(Sees("HP") && Sees("Elder Tobin") && Sees("Rowan"));
}

TEST_F(FieldTool, regions) {
    auto& test = *GameSettingsManager::Instance()->Object().Get<AIMapTest>();
    Tap("ChangeMap");
    Wait(3);
    EXPECT_FALSE(test.mapChanging);
    ASSERT_EQ(std::ssize(test.atrData), GameSettingsManager::Instance()->mapWidth + 1);

    // The first tile gets 0 and its neighbour 1. The tile after that gets no number.
    for (auto& column : test.atrData) std::ranges::fill(column, 0);
    int count = 0;
    for (const auto& [x, number] : {std::pair(5u, 0), {6u, 1}, {7u, 0}}) {
        // The result is stored before the next tile is checked, so that call already finds its
        // neighbour's number in the grid. The counter is passed on from call to call and ends at
        // 2, as two tiles got a number.
        test.atrData[x][7] = test.Check(static_cast<int>(x), 7, count);
        EXPECT_EQ(test.atrData[x][7], number);
    }
    EXPECT_EQ(count, 2);
    test.DivideArea();

    Type("stageID/Input", "99");
    Tap("ChangeMap");
    Wait(3);
    EXPECT_FALSE(test.mapChanging); // there is no such map, but the tool can still load another one
}

} // namespace
