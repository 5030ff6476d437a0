#include "features/detail/CommonDetail.h"
#include "features/items/bag/ItemUI.h"
#include "features/items/bag/Item_Inventory_ListUI.h"
#include "game/menu/BFMenuUI.h"
#include "ground/ui/framework/manager/ScreenWrapper.h"
#include "sample/server/field/Veteran.h"
#include "tests/game/hud/menus/MenuWorld.h"
#include "tests/support/Legible.h"

#include <set>

using M = MenuItemType;

/// The windows of the menu in portrait mode.
class UprightWindowsTest : public MenuWorld {
protected:
    void JoinUpright() {
        Join(Veteran());
        UseScreen(720, 1280);
        ScreenWrapper::SetMode(ScreenWrapper::ScreenMode::Portrait);
        Wait(1);
    }
};

/// PICTURES=1 writes a picture of each window.
TEST_F(UprightWindowsTest, AreLargeEnough) {
    const std::set<M> withoutWindow{M::MyRoom, M::ReturnMap};
    JoinUpright();
    for (int entry = 1; !EnumName(M{entry}).empty(); entry++) {
        const M type{entry};
        CloseAll();
        if (!withoutWindow.contains(type)) BFMenuUI::OpenUI(type);
        Wait(0.6);
        if (!AnyOpen()) continue;
        const std::string name(EnumName(type));
        if (std::getenv("PICTURES")) Picture("upright-" + name);
        const Legible sizes(Top<OrvaneUIControl>()->Object());
        EXPECT_TRUE(sizes.text && sizes.button && sizes.Suffices()) << name << ": " << testing::PrintToString(sizes);
    }
}

TEST_F(UprightWindowsTest, DetailsAfterAConfirmationAreLargeEnough) {
    JoinUpright();
    BFMenuUI::OpenUI(M::PetInven);
    Tap("sellBulkBtn");
    Tap(Target("contentContainer/CommonSlotUI").Nth(0));
    WaitFor("This is a precious pet.");
    Tap("OK");
    Wait(0.5);
    Picture("upright-details-of-a-precious-pet", {"BulkSellFilterPopup"});
    const Legible sizes(CommonDetail::Instance()->Object());
    EXPECT_GE(sizes.text, 15);
}

TEST_F(UprightWindowsTest, ItemDetailsAreLargeEnough) {
    JoinUpright();
    BFMenuUI::OpenUI(M::ItemInven);
    Wait(0.6);
    const auto bag = Top<ItemUI>();
    const auto panel = CommonDetail::Instance();
    Tap(bag->ListUI()->GetSlot(Own().PrimaryWeapon()));
    Wait(0.3);
    Picture("upright-details", {"ItemUI"}); // intentionally covers the tabs
    const Legible sizes(panel->Object());
    EXPECT_TRUE(sizes.Suffices() && sizes.smallest >= 14) << testing::PrintToString(sizes);
    EXPECT_TRUE(CanTap(bag->ListUI()->GetSlot(Own().PrimaryWeapon()))); // the list isn't covered
    EXPECT_FALSE(CanTap("ItemUI/CloseButton")) << "covered, as it would be confused with the panel's own close button";
    for (const auto& leave : {std::function([&] { Back(); }), std::function([&] { TapAt({0, -750}); })}) {
        leave(); // the back key, and a tap outside the window
        Wait(0.3);
        EXPECT_FALSE(panel->IsShowing());
        EXPECT_EQ(Top<ItemUI>(), bag);
        Tap(bag->ListUI()->GetSlot(Own().PrimaryWeapon()));
        Wait(0.3);
        EXPECT_TRUE(panel->IsShowing());
    }
}
