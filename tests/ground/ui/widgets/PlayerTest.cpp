/*
 * Checks the player that drives the UI in tests: how it finds a target by caption, name or path,
 * why it refuses a tap, and which faults it sees in a picture. PlayerTest works on small trees
 * made from JSON, while PlayerWithWindowsTest opens real popups through OrvaneUIManager. WhyNot
 * returns an empty string for a target that can be tapped, and Faults an empty list for a good
 * picture. Notes empties the record when read, so each check sees just the events since the last
 * one.
 */
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "tests/ground/ui/widgets/Stage.h"

#include <gtest/gtest-spi.h>

using PlayerTest = Stage;
using testing::ElementsAre, testing::HasSubstr, testing::IsEmpty;

TEST_F(PlayerTest, SaysWhyATargetCantBeTapped) {
    Make(R"({"children": {"ok": )" + Button("OK") + R"(, "hidden": )" + Button("Hidden", R"("active": false)") +
         R"(, "far": )" + Button("Far", R"("at": [600, 0, 0])") + R"(, "under": )" +
         Button("Under", R"("at": [0, 0, 5])") + R"(, "note": {"at": [0, 99, 0], "Label": {"text": "Note"}}}})");
    // Captions, node names and paths all work as targets. The camera looks along z from -100, so
    // "Under" at z = 5 lies behind "OK" at 0 and is covered by it.
    const std::pair<const char*, const char*> cases[] = {
        {"OK", ""},
        {"Top/ok", ""},
        {"Hidden", "Top/hidden is hidden: hidden is not active"},
        {"far", "Top/far is off screen"},
        {"Under", "Top/under is covered by Top/ok"},
        {"Note", "Top/note is no button"},
        {"Nothing", "nothing has that caption or name"},
    };
    for (const auto& [target, why] : cases) EXPECT_EQ(WhyNot(target), why);
    // Tap reports the same reason as a failure. The catch keeps an exception raised along with it
    // from ending this test.
    EXPECT_NONFATAL_FAILURE(try { Tap("far"); } catch (const testing::AssertionException&){}, "is off screen");
}

TEST_F(PlayerTest, DistinguishesEqualButtons) {
    const auto row = [](const std::string& ware) {
        return R"({"Row": {"space": 9}, "children": {"ware": {"Label": {"text": ")" + ware + R"("}}, "buy)" + ware +
               "\": " + Button("Buy") + "}}";
    };
    Make(R"({"Column": {}, "children": {"one": )" + row("Axe") + R"(, "two": )" + row("Bow") + "}}");
    Listen("buyAxe");
    Listen("buyBow");
    EXPECT_THAT(WhyNot("Buy"), HasSubstr("2 fit"));
    // Both buttons have the same caption, so the label in the same row tells them apart. Nth
    // counts from 0 in the order of the tree.
    Tap(Target("Buy").Beside("Bow"));
    EXPECT_THAT(Notes(), HasSubstr("buyBow click"));
    Tap(Target("Buy").Nth(0));
    EXPECT_THAT(Notes(), HasSubstr("buyAxe click"));
    EXPECT_EQ(Read("two"), "Bow Buy");
    EXPECT_EQ(Read(Target("ware").Nth(1)), "Bow");
}

TEST_F(PlayerTest, FindsFaultsInAPicture) {
    const auto label = [](const std::string& text, const std::string& at = "0, 0, 0") {
        return R"({"at": [)" + at + R"(], "Label": {"text": ")" + text + "\"}}";
    };
    // An empty fault stands for a picture without any. Something far away, at 3750, counts as
    // parked, but a button at 400 reaches to 460 and is cut off by the screen. A label hidden
    // behind a button doesn't overlap it, while two labels at the same depth do.
    const struct {
        std::string a, b, fault;
    } cases[] = {
        {Button("Fine"), R"({"at": [0, 0, 9], "Kit2dSprite": {"sprite": "dim", "size": [3000, 3000]}})", ""},
        {Button("Parked", R"("at": [3750, 0, 0])"), label("One"), ""},
        {label("One", "0, 0, 1"), Button("Over it"), ""},
        {Button("", R"("at": [400, 0, 0])"), "{}", "Top/a lies outside the screen"},
        {label("One"), label("Two", "8, 4, 0"), "overlap"},
        {Button("A caption that is far too long"), "{}", "runs out of Top/a"},
        {label("TEXT_ERROR"), "{}", "is a missing text"},
        {label("You got {count}"), "{}", "unfilled placeholder"},
        {Button(""), R"({"at": [0, 0, -1], "BoxCollider": {"size": [200, 200, 0]}})", "is covered by Top/b"},
    };
    for (const auto& each : cases) {
        Make(R"({"children": {"a": )" + each.a + R"(, "b": )" + each.b + "}}");
        if (each.fault.empty()) EXPECT_THAT(Faults(), IsEmpty()) << each.a;
        else EXPECT_THAT(Faults(), ElementsAre(HasSubstr(each.fault)));
        // Naming a node exempts it, even from a fault that involves b as well.
        EXPECT_THAT(Faults({"a"}), IsEmpty());
        // Make doesn't remove the tree before it, which would otherwise add its faults to the next
        // picture.
        DestroyNow(top);
    }
}

using PlayerWithWindowsTest = Playing<SampleWorld>;

TEST_F(PlayerWithWindowsTest, OnlyTheTopWindowCounts) {
    OrvaneUIManager::YesPopup("Lost {count}", [] {});
    EXPECT_THAT(Faults(), ElementsAre(HasSubstr("unfilled placeholder")));
    OrvaneUIManager::YesNoPopup("Leave?", [] {}, [] {}, "Go", "Stay");
    WaitFor("Leave?");
    EXPECT_FALSE(Sees("Lost"));
    // The lower window is still open with its unfilled placeholder, but neither its button nor its
    // fault counts until Back closes the upper one.
    EXPECT_THAT(WhyNot("OK"), HasSubstr("is covered by"));
    EXPECT_THAT(Faults(), IsEmpty());
    Back();
    WaitFor("Lost");
    Tap("OK");
    WaitUntilGone("Lost");
}

TEST_F(PlayerWithWindowsTest, ResizedScreenIsAPhoneOfThatSize) {
    OrvaneUIManager::YesPopup("Done.", [] {});
    Step(0);
    UseScreen(2340, 1080);
    const Rect screen = Kit2dCamera::OfUI()->ScreenExtents();
    // 480 layout pixels of height times 2340 / 1080 give a width of 1040. The tap below must then
    // hit the button at its place on the new screen.
    EXPECT_NEAR(screen.width * PixelsPerUnit, 1040, 0.1);
    Picture("player_wide");
    Tap("OK");
    EXPECT_FALSE(Sees("Done."));
}

TEST_F(PlayerTest, TypingReplacesTheOldText) {
    Make(R"({"like": "Kit/Input"})");
    Type("Top", "Isa");
    Type("Top", "Rowan");
    // Appending would give "IsaRowan".
    EXPECT_EQ(Read("inputLabel"), "Rowan");
}
