#include "engine/Pixels.h"
#include "engine/Rects.h"
#include "engine/Scene.h"
#include "features/items/bag/ItemUI.h"
#include "features/items/bag/Item_Inventory_ListUI.h"
#include "features/items/use/panel/CommonDetail.h"
#include "game/hud/BFMenuUI.h"
#include "game/slots/CommonSlot.h"
#include "ground/ui/framework/manager/ScreenWrapper.h"
#include "ground/ui/widgets/controls/CommonButton.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "ground/ui/widgets/toolkit/Kit2dUIItem.h"
#include "sample/server/field/Veteran.h"
#include "tests/game/hud/menus/MenuWorld.h"
#include "tests/support/ground/Sight.h"

#include <set>

using M = MenuItemType;

/// Whether the menu's windows can be read and tapped on a phone that is held upright: ten pixels are a millimetre.
class UprightWindowsTest : public MenuWorld {
protected:
    /// In pixels: the middle one of the lines and of the buttons, and the smallest line.
    struct Sizes {
        float text = 0, button = 0, smallest = 0;
        bool Suffice() const { return text >= 15 && button >= 44 && smallest >= 9; }
        friend void PrintTo(const Sizes& s, std::ostream* out) {
            *out << "text " << s.text << ", buttons " << s.button << ", smallest text " << s.smallest;
        }
    };

    void JoinUpright() {
        Join(Veteran());
        UseScreen(720, 1280);
        ScreenWrapper::SetMode(ScreenWrapper::ScreenMode::Portrait);
        Wait(1);
    }

    /// No "-" on a button, and no count on an item's picture.
    static bool IsLine(const Sight::Text& text) {
        return text.mesh->GetLineCount() == 1 && !text.mesh->Object().GetInParents<CommonSlot>() &&
               std::ranges::any_of(text.shown, [](unsigned char c) { return std::isalnum(c) || c > 127; });
    }

    Sizes Measure(Ref<SceneObject> window) {
        std::vector<float> lines, buttons;
        for (const Sight::Text& each : Sight::SeenTexts())
            if (each.mesh->Object().IsBelow(*window) && IsLine(each))
                lines.push_back(RectOf(each.mesh->DrawnBounds()).height * PixelsPerUnit * Sight::LayoutPixel());
        for (const auto& item : Scene::FindAll<Kit2dUIItem>())
            if (item->Object().IsBelow(*window) && item->Object().Get<CommonButton>() &&
                Sight::ReachOf(*item).whyNot.empty())
                buttons.push_back(Sight::TouchArea(*item).height);
        std::ranges::sort(lines), std::ranges::sort(buttons);
        if (lines.empty() || buttons.empty()) return {};
        return {lines[lines.size() / 2], buttons[buttons.size() / 2], lines[0]};
    }
};

/// PICTURES=1 writes each of them.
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
        const Sizes sizes = Measure(&Top<OrvaneUIControl>()->Object());
        EXPECT_TRUE(sizes.Suffice()) << name << ": " << testing::PrintToString(sizes);
    }
}

TEST_F(UprightWindowsTest, AnItemsDetailsAreToo) {
    JoinUpright();
    BFMenuUI::OpenUI(M::ItemInven);
    Wait(0.6);
    const auto bag = Top<ItemUI>();
    const auto panel = CommonDetail::Instance();
    Tap(bag->ListUI()->GetSlot(Own().PrimaryWeapon()));
    Wait(0.3);
    Picture("upright-details", {"ItemUI"}); // it covers the pages' tabs
    const Sizes sizes = Measure(&panel->Object());
    EXPECT_TRUE(sizes.Suffice() && sizes.smallest >= 14) << testing::PrintToString(sizes);
    EXPECT_TRUE(CanTap(bag->ListUI()->GetSlot(Own().PrimaryWeapon()))); // the list stays free
    Back();
    Wait(0.3);
    EXPECT_FALSE(panel->IsShowing());
    EXPECT_EQ(Top<ItemUI>(), bag);
}
