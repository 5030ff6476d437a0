#include "engine/Scene.h"
#include "game/menu/BFMenuUI.h"
#include "ground/core/edition/Language.h"
#include "ground/ui/framework/manager/ScreenWrapper.h"
#include "ground/ui/widgets/toolkit/Kit2dUIToggleButton.h"
#include "sample/server/field/Veteran.h"
#include "tests/game/hud/menus/MenuWorld.h"

/// The windows of the menu in Korean. PICTURES=1 writes a picture of each of them.
class KoreanWindowsTest : public MenuWorld {
protected:
    KoreanWindowsTest() {
        UserGameSettings::SetLanguageSetting(Language::KOREAN->Key);
        SampleData::Load("KR");
    }

    void ExpectFits(const std::string& name) {
        // intentionally wider than the screen, as they can be dragged
        const std::vector<std::string> draggable{"m_CircleHolder"};
        if (std::getenv("PICTURES")) return Picture("korean-" + name, draggable);
        for (const std::string& fault : Faults(draggable)) ADD_FAILURE() << name << ": " << fault;
    }

    std::vector<Ref<Kit2dUIToggleButton>> Tabs() {
        std::vector<Ref<Kit2dUIToggleButton>> tabs;
        for (const auto& each : Scene::FindAll<Kit2dUIToggleButton>())
            if (each->IsInToggleGroup && CanTap(each)) tabs.push_back(each);
        return tabs;
    }

    void LookAtEach(const std::string& shape);
};

TEST_F(KoreanWindowsTest, HaveRoomForTheirTexts) {
    Join(Veteran());
    Wait(1);
    CloseAll();
    ExpectFits("field");
    LookAtEach("");
}

TEST_F(KoreanWindowsTest, HaveRoomInPortraitMode) {
    Join(Veteran());
    UseScreen(720, 1280);
    ScreenWrapper::SetMode(ScreenWrapper::ScreenMode::Portrait);
    Wait(1);
    CloseAll();
    LookAtEach("upright-");
}

void KoreanWindowsTest::LookAtEach(const std::string& shape) {
    for (int entry = 1; !EnumName(MenuItemType{entry}).empty(); entry++) {
        const MenuItemType type{entry};
        if (type == MenuItemType::MyRoom || !BFMenuUI::OpenUI(type)) continue; // the house has no menu
        Wait(0.5);
        const std::string name = shape + std::string(EnumName(type));
        ExpectFits(name);
        const auto window = Top<OrvaneUIControl>();
        int number = 0;
        for (const auto& tab : Tabs()) {
            if (!tab || !CanTap(tab) || Top<OrvaneUIControl>() != window) continue;
            Tap(tab);
            Wait(0.5);
            ExpectFits(name + "-" + std::to_string(++number));
        }
        CloseAll();
    }
}
