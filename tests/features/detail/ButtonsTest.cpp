#include "engine/Fields.h"
#include "engine/sprites/Kit2dSprite.h"
#include "ground/data/tables/sets/GiftType.h"
#include "ground/ui/widgets/controls/CommonButton.h"
#include "tests/features/detail/DetailWorld.h"
#include "tests/user/PlayingCharacter.h"

namespace {

class DetailButtonsTest : public DetailWorld<PlayingCharacter> {
protected:
    enum class Do { Sell, Lock, Wear, Register, Buy };
    static std::string Background(int index) {
        return Panel().GetButtonHandle(index).cbutton->m_spriteButton->SpriteName();
    }
};

TEST_F(DetailButtonsTest, TappedButtonIsReportedToTheWindow) {
    CommonDetailViewSetting setting;
    setting.showUsage = true;
    EXPECT_EQ(setting.AddButton(false, setting.Icon, false, "c_icon_107", Do::Sell), 0);
    EXPECT_EQ(setting.AddButton(true, setting.Text, true, "Wear", Do::Wear), 1);
    EXPECT_EQ(setting.AddPinkButton(true, setting.Text, false, "Register", Do::Register), 2);
    EXPECT_EQ(setting.AddButton(false, setting.Icon, true, "c_icon_34", Do::Lock), 3);
    Panel().Show(Own(1002), setting, Noting());
    Picture("detail_buttons");

    Tap("Wear");
    Tap(Panel().GetButtonHandle(0).UIItem); // looks disabled, but reacts
    ASSERT_EQ(events.size(), 2u);
    EXPECT_TRUE(events[0].IsButton(Do::Wear));
    EXPECT_TRUE(events[1].IsButton(Do::Sell));
    EXPECT_TRUE(Panel().IsShowing());

    EXPECT_EQ(Background(2), "c_btn_4");
    Panel().GetButtonHandle(2).SetEnable(false).SetLabelValue("Registered").SetPrice(5);
    EXPECT_NE(Background(2), "c_btn_4");
    EXPECT_TRUE(Sees("Registered"));
    for (const int none : {-1, 4}) EXPECT_FALSE(Panel().GetButtonHandle(none).SetEnable(true).UIItem);

    Tap("closeButton");
    EXPECT_FALSE(Panel().IsShowing());
    EXPECT_EQ(events.back().eventType, CommonDetailEvent::Close);
}

TEST_F(DetailButtonsTest, PriceButtonShowsThePrice) {
    CommonDetailViewSetting setting;
    const int buy = setting.AddButton(false, true, GiftType::GOLD, 1234567, "Buy", Do::Buy);
    Panel().Show(Own(4001, 3), setting, Noting());
    Picture("detail_price");
    EXPECT_TRUE(Sees("1,234,567"));
    Panel().GetButtonHandle(buy).SetPrice(2500).SetTokenType(GiftType::DIA).SetLabelValue("Take").SetEnable(false);
    Tap("Take");
    EXPECT_TRUE(Sees("2,500"));
    ASSERT_EQ(events.size(), 1u);
    EXPECT_TRUE(events[0].IsButton(Do::Buy));
}

TEST_F(DetailButtonsTest, NextItemHasItsOwnButtonsAndHandler) {
    CommonDetailViewSetting first, second;
    first.AddButton(true, first.Text, true, "First", 1);
    first.AddButton(true, first.Text, true, "Second", 2);
    second.AddButton(false, second.Text, true, "Third", 3);
    // The event handler shows another item, which replaces the handler while it runs.
    Panel().Show(Own(1001), first, [&](const CommonDetailEvent& e) {
        Panel().Show(Own(1002), second, Noting());
        events.push_back(e);
    });
    Tap("Second");
    EXPECT_FALSE(Sees("First"));
    Tap("Third");
    ASSERT_EQ(events.size(), 2u);
    EXPECT_TRUE(events[0].IsButton(2));
    EXPECT_TRUE(events[1].IsButton(3));

    Panel().Hide();
    Panel().EquipSkinEventHandler(5, 23); // there is no handler any more
    Panel().Show(Own(1001), {}, Noting());
    Panel().UnequipSkinEventHandler(5, 23);
    ASSERT_EQ(events.size(), 3u);
    EXPECT_EQ(events[2].specificEventType, CommonDetailEvent::SkinUnequip);
    EXPECT_EQ(std::any_cast<CDEventChangeSkin>(events[2].userData).appearId, 5);
}

TEST_F(DetailButtonsTest, PanelAppearsWhereRequestedInFrontOfTheWindow) {
    const auto root = [] { return Panel().Object().Find("root"); };
    CommonDetailViewSetting setting;
    Panel().Show(Own(1001), setting, {});
    const float windowDepth = OrvaneUIManager::Instance()->GetTopPositionZ();
    EXPECT_EQ(root()->LocalPosition(), (Vector3{-33, -5.3f, windowDepth + 40}));
    EXPECT_FALSE(CanTap("maskObject"));

    const Vector3 place = Panel().Object().Matrix().Point({20, 3, -7});
    setting.SetPosition(place);
    setting.SetMask(true);
    Panel().Show(Own(1001), setting, {});
    EXPECT_NEAR(root()->LocalPosition().x, 20, 0.01f);
    EXPECT_NEAR(root()->LocalPosition().z, windowDepth + 50, 0.01f);
    EXPECT_TRUE(Panel().Object().Find("maskObject")->ActiveSelf());
    setting.SetPositionWithOverWriteZ(place);
    EXPECT_NEAR(setting.position.z, -7, 0.01f);
}

} // namespace
