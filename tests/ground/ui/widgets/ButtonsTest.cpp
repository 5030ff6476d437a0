#include "engine/sprites/Kit2dSprite.h"
#include "ground/ui/widgets/controls/CheckBox.h"
#include "ground/ui/widgets/controls/CommonButton.h"
#include "ground/ui/widgets/controls/Dropdown.h"
#include "ground/ui/widgets/controls/OrvaneUIDropDownMenu.h"
#include "ground/ui/widgets/controls/SimpleToggleButton.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "ground/ui/widgets/text/styles/CommonButtonStyle.h"
#include "ground/ui/widgets/toolkit/Kit2dUIComponentExtensions.h"
#include "ground/ui/widgets/toolkit/Kit2dUIToggleButton.h"
#include "ground/ui/widgets/toolkit/Kit2dUIToggleButtonGroup.h"
#include "tests/ground/ui/widgets/Stage.h"

using ButtonsTest = Stage;
using enum E_COMMON_BUTTON_STYLE;

TEST_F(ButtonsTest, ButtonHasOneHandlerAndBlocksByItsStyle) {
    CommonButton& button = *Make(Button("Go", R"("CommonButton": {"g_Style": "COMMON_YES"})"))->Get<CommonButton>();
    Kit2dSprite& look = *top->Get<Kit2dSprite>();
    button.Init(nullptr, [&](Ref<Kit2dUIItem>) { Note("old"); });
    button.SetBlock(true);
    EXPECT_EQ(look.SpriteName(), "c_btn_7");
    EXPECT_EQ(WhyNot("Go"), "Top is blocked");
    button.Init(nullptr, [&] { Note("new"); });
    Tap("Go");
    EXPECT_EQ(Notes(), "new");
    EXPECT_EQ(look.SpriteName(), "c_btn_6");

    button.SetStyle(COMMON_RED_OUTLINE_2);
    button.SetBlock(true);
    EXPECT_EQ(look.Color(), (Color{0.4f, 0.4f, 0.4f, 1}));
    button.SetStyle(COMMON_RADIO_ON); // a button with this style can't be blocked, only unblocked
    button.SetBlock(false);
    button.SetBlock(true);
    EXPECT_TRUE(CanTap("Go"));
    EXPECT_EQ(look.Color(), Color{});
}

TEST_F(ButtonsTest, ClicksArriveUntilDisposed) {
    const auto button = Make(Button("Go", R"("CommonButton": {})"))->Get<CommonButton>();
    int count = 0;
    const auto clicks = SubscribeToCustomTextMesh(OnClickAsObservable(button).Select([&](Unit) { return ++count; }),
                                                  The<CustomTextMesh>("Caption"));
    Tap("Top");
    Tap("Top");
    clicks.Dispose();
    Tap("Top");
    EXPECT_EQ(Read("Top"), "2");
}

TEST_F(ButtonsTest, CheckBoxAndSimpleToggleSwitchOncePerClick) {
    Make("{" + Touchable(40, 40) + R"(, "CommonButton": {}, "CheckBox": {"btnBox": "."}, "SimpleToggleButton": {},
        "children": {"spriteCheck": {"Kit2dSprite": {"sprite": "check_on"}},
                     "onStateObject": {"Label": {"text": "On"}}, "offStateObject": {"Label": {"text": "Off"}}}})");
    top->Get<CheckBox>()->Init(false);
    Step(0);
    top->Get<CheckBox>()->OnCheckChange.Add(nullptr, [&](bool on) { Note(on ? "on" : "off"); });
    Tap("Off");
    Tap("On"); // a double tap counts as one tap
    EXPECT_TRUE(Node("spriteCheck")->ActiveSelf());
    Wait(0.3);
    Tap("On");
    EXPECT_EQ(Notes(), "on, off");
}

TEST_F(ButtonsTest, OnlyOneTabIsSelectedAndTabsShareAWidth) {
    std::string tabs;
    for (const std::string name : {"a", "b", "c", "d"})
        tabs += (tabs.empty() ? "\"" : ", \"") + name + "\": {" + Touchable(50, 30) + R"(, "Kit2dUIToggleButton": {},
            "children": {"onStateGO": {"Label": {"text": "on )" + name + R"("}}}})";
    Make(R"({"Kit2dUIToggleButtonGroup": {}, "children": {)" + tabs + "}}");
    auto& group = *top->Get<Kit2dUIToggleButtonGroup>();
    group.OnChange.Add(nullptr, [&](auto) { Note(std::to_string(group.SelectedIndex())); });
    group.SetDynamicTab(4, 530, 60, false);
    EXPECT_NEAR(Node("a")->LocalPosition().x, -26.9, 1e-3);
    EXPECT_NEAR(Node("b")->LocalPosition().x, -26.9 + 17.9333, 1e-3);

    Tap("a");
    Tap("d");
    Tap("d");
    EXPECT_THAT(Shown(), testing::ElementsAre("on d"));
    group.SetDynamicTab(2, 530, 60, false);
    group.SetDynamicTab(4, 530, 60, false);
    EXPECT_THAT(Shown(), testing::IsEmpty());
    group.SetSelectedIndex(1);
    group.SetSelectedIndex(1);
    group.SetSelectedIndex(5);
    EXPECT_EQ(Notes(), "3, -1, 1, -1");
    group.SetBlock(2, true);
    group.SetBlock(9, true);
    EXPECT_EQ(WhyNot("c"), "Top/c is blocked");
}

struct FruitItem : DropdownItem<std::string> {
    void OnAfterSetData() override { Object().GetInChildren<CustomTextMesh>(true)->SetText(Data()); }
};
COMPONENT(FruitItem);

TEST_F(ButtonsTest, DropdownReportsIndexesOfItsLatestRecords) {
    Dropdown& dropdown = *Make(R"({"Dropdown": {"_content": "list", "_toggleButton": "open"}, "children": {
        "open": )" + Button("Fruit", R"("at": [0, 100, 0], "Kit2dUIToggleButton": {"onStateGO": "list"})") + R"(,
        "list": {"Kit2dUIScrollableArea": {"size": [120, 100]}, "WrapContent": {"distance": [120, 40]},
                 "children": {"contentContainer": {"children": {"row": )" + Button("", R"("FruitItem": {})") + "}}}}}}")
                              ->Get<Dropdown>();
    const auto note = [&](int index) { Note(std::to_string(index)); };
    dropdown.Initialize<std::string>({"Fig", "Plum"}, note);
    dropdown.InitializeWithIndex<std::string>(2, {"Plum", "Fig", "Lime", "Date", "Kiwi", "Pear"}, note);
    EXPECT_FALSE(Sees("Plum"));
    Tap("Fruit");
    Tap("Fruit"); // a double tap
    Tap("Fig");
    EXPECT_FALSE(Sees("Fig"));
    Tap("Fruit");
    Back();
    EXPECT_FALSE(Sees("Fig"));
    Wait(0.3);
    Tap("Fruit");
    ScrollTo("Pear", "list");
    Tap("Pear");
    EXPECT_EQ(Notes(), "2, 1, 5");
}

TEST_F(ButtonsTest, FixedMenuShowsItsSelection) {
    const auto line = [](const std::string& text) {
        return "{" + Touchable(120, 30) + R"(, "OrvaneUIDropDownItem": {}, "children": {"selectGO": {},
            "tMesh": {"Label": {"text": ")" + text + R"("}}}})";
    };
    auto& menu = *Make(R"({"OrvaneUIDropDownMenu": {"startIndex": 1, "currSelectTMesh": "Caption"}, "children": {
        "dropDownButton": )" + Button("", R"("at": [0, 100, 0])") + R"(,
        "dropDownObjects": {"Column": {}, "children": {
            "one": )" + line("Name") + R"(, "two": )" + line("Level") + "}}}}")
                      ->Get<OrvaneUIDropDownMenu>();
    menu.OnChangeSelectIndex.Add(nullptr, [&](int index) { Note(std::to_string(index)); });
    Tap("Level");
    Tap("Name");
    EXPECT_THAT(Shown(), testing::ElementsAre("Name"));
    EXPECT_EQ(Notes(), "0");
    Tap("Name");
    EXPECT_TRUE(top->Find("dropDownObjects/one/selectGO")->ActiveSelf());
    EXPECT_FALSE(top->Find("dropDownObjects/two/selectGO")->ActiveSelf());
    Back();
    EXPECT_FALSE(Sees("Level"));
    Wait(0.3);
    Tap("Name");
    Tap("dropDownButton"); // a double tap
    EXPECT_TRUE(Sees("Level"));
    TapAt({0, -200});
    EXPECT_FALSE(Sees("Level")) << "a tap outside closes it";
}
