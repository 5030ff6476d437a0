#include "engine/Layers.h"
#include "engine/Template.h"
#include "features/events/titles/Item_Info_CallNameUI.h"
#include "features/items/use/CommonDetailPresenter.h"
#include "ground/data/bundles/BundlePatchManager.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "sample/server/events/Titles.h"
#include "tests/support/FieldTest.h"
#include "user/character/UserCharacterData.h"
#include "user/items/UserItemData.h"
#include "user/requests/Window_Character_Info.h"

class TitleWindowTest : public FieldTest {
protected:
    static constexpr int HarvestGuest = 301, DragonsFriend = 402, Scroll = 3421;
    /// Opens the panel in the same way as the character sheet.
    void Open() {
        if (panel) DestroyNow(::Ref(&panel->Object()));
        panel = Instantiate(BundlePatchManager::Instance()->ResourcesLoad<SceneObject>(
                                AssetBundleSubName::PublicUi::BundleNames(), "Item_Info_CallNameUI", false),
                            OrvaneUIManager::Instance()->uiRoot)->Get<Item_Info_CallNameUI>();
        panel->Init(nullptr, true);
        panel->ShowUI();
        Wait(0.5);
    }
    int WornOnTheServer() {
        int worn = 0;
        OnServer([&](::User& user) { worn = PlayedBy(user).Of<Titles>().worn; });
        return worn;
    }
    ::Ref<Item_Info_CallNameUI> panel;
};

TEST_F(TitleWindowTest, TitleCanBeWornAndTakenOff) {
    Join({.level = 12});
    Wait(5);
    FieldBot isa(server, {.name = "Isa"});
    Open();
    Picture("titles");
    const int hp = Own().MaxHP();
    Tap("Wear");
    WaitFor("You wear the title");
    Tap("OK");
    Wait(0.5);
    EXPECT_EQ(Own().CallName(), "Wanderer");
    EXPECT_EQ(WornOnTheServer(), 1);
    EXPECT_EQ(Own().MaxHP(), hp + 20);
    OnServer([&](::User& user) { EXPECT_EQ(PlayedBy(user).MaxHp(), Own().MaxHP()); });
    Tap("Take off");
    WaitFor("You took");
    Tap("OK");
    Wait(0.5);
    EXPECT_EQ(Own().CallName(), "");
    EXPECT_EQ(Own().MaxHP(), hp);

    Tap("Seasoned Traveller");
    Wait(0.2);
    EXPECT_FALSE(CanTap("applyBtn"));
    EXPECT_TRUE(Sees("Not earned"));
}

TEST_F(TitleWindowTest, NewlyGrantedTitleAppearsWhenReopened) {
    Join({.level = 12});
    Wait(4);
    Open();
    const auto earned = [] {
        bool isEarned = false;
        UserCharacterData::CheckAlreadyAchievedTitle(Own().achievedTitleInfo, HarvestGuest,
                                                     [&](bool is) { isEarned = is; });
        return isEarned;
    };
    EXPECT_FALSE(earned());
    OnServer([](::User& user) { PlayedBy(user).Of<Titles>().Grant(HarvestGuest); });
    Open();
    EXPECT_TRUE(earned());
}

TEST_F(TitleWindowTest, CharacterSheetHasATitleTab) {
    Join({.level = 12});
    Wait(4);
    Window_Character_Info::Open(0, false);
    Wait(1);
    Tap(261047);
    Wait(0.5);
    Picture("titles-sheet");
    Tap("Wear");
    WaitFor("You wear the title");
    Tap("OK");
    Wait(0.5);
    EXPECT_EQ(Own().CallName(), "Wanderer");
    Tap("Life");
    Wait(0.3);
    EXPECT_TRUE(Sees("Devoted"));
    Tap("CloseButton");
    Wait(0.5);
}

TEST_F(TitleWindowTest, ScrollGrantsItsTitleOnce) {
    Join({.items = {{Scroll, 2}}});
    Wait(5);
    Open();
    Tap("Legends");
    Wait(0.3);
    Tap("Dragon's Friend");
    Wait(0.2);
    EXPECT_FALSE(CanTap("applyBtn"));
    const auto use = [&] {
        CommonDetailPresenter::UseConsumableItem(Own().CharItemInfo.GetUserItem(Scroll));
        Tap("OK");
        Wait(0.2);
    };
    use();
    WaitFor("earned a new title");
    Wait(2);
    use();
    WaitFor("have this title already");
    Wait(2);
    EXPECT_EQ(Own().CharItemInfo.GetUserItemCount(Scroll), 1);
    Open();
    Tap("Legends");
    Wait(0.3);
    Tap("Dragon's Friend");
    Wait(0.2);
    Tap("Wear");
    WaitFor("You wear the title");
    Tap("OK");
    Wait(0.5);
    EXPECT_EQ(WornOnTheServer(), DragonsFriend);
    Open();
    EXPECT_TRUE(Sees("Dragon's Friend")) << "the tab of the current title is opened first";
    Picture("titles-worn");
}
