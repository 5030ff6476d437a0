#include "engine/Scene.h"
#include "game/chat/OpenChatting.h"
#include "game/world/GameSettingsManager.h"
#include "ground/core/config/OrvaneUISettings.h"
#include "ground/net/Protocol.h"
#include "ground/ui/framework/manager/CreateData.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/ScreenWrapper.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/framework/windows/AndroidBackButtonManager.h"
#include "ground/ui/framework/windows/OrvaneUITabWindow.h"
#include "ground/ui/scenes/GameSceneManager.h"
#include "ground/ui/widgets/toolkit/Kit2dCamera.h"
#include "ground/ui/widgets/toolkit/Kit2dUIManager.h"
#include "ground/ui/widgets/toolkit/Kit2dUIToggleButtonGroup.h"
#include "sample/files/SampleBundles.h"
#include "tests/support/ground/Player.h"
#include "tests/support/ground/Popups.h"

#include <fstream>

using testing::ElementsAre;
using T = UIControlType;
using Manager = OrvaneUIManager;

namespace {

struct Probe : OrvaneUIPopup {
    OpenRequest request;
    int events = 0;
    std::function<void()> onRequest;
    void SetScreen(const OpenRequest& data) override {
        request = data;
        if (onRequest) onRequest();
    }
    void AddEvents() override { events++; }
    void ClearEvents() override { events--; }
};
COMPONENT(Probe);

struct Page : OrvaneUIBase {};
COMPONENT(Page);

struct Tabbed : OrvaneUITabWindow {
    void GetView() override {
        tabView = viewObject->Get<OrvaneUITabView>();
        tabView->toggleGroup->OnChange.Add(this, &Tabbed::OnChangeMenuToggle);
    }
    void SetScreen(const OpenRequest&) override { OnChangeMenuToggle(tabView->toggleGroup); }
};
COMPONENT(Tabbed);

class WindowManagerTest : public Playing<SampleWorld> {
protected:
    WindowManagerTest() {
        const T* const types[] = {T::WINDOW_ITEM,
                                  T::WINDOW_PET,
                                  T::GAME_POPUP_MAIL,
                                  T::GAME_POPUP_PROPOSE_REQUEST,
                                  T::WINDOW_OPTION_DETAIL,
                                  T::WINDOW_ATTACK_ENCHANT_TREE,
                                  T::WINDOW_DUNGEON_WAITING_ROOM,
                                  T::PORTRAIT_CHATTING_POPUP_UI};
        for (const T* type : types) Write(type->Value, R"({"like": "Kit/Popup", "$width": 200, "Probe": {}})");
        Write(T::WINDOW_GUILD->Value, R"({"Tabbed": {"viewTemplate": "@Public/UI/WINDOW/TabsView"}})");
        Write("TabsView", R"({"like": "Kit/Tabs", "OrvaneUITabView": {"toggleGroup": ".",
            "viewTemplates": ["@Public/UI/WINDOW/Page", "@Public/UI/WINDOW/Page"]}, "children": {
            "First": {"like": "Kit/Tab"}, "Second": {"like": "Kit/Tab"}}})");
        Write("Page", R"({"Page": {}})");
        SampleBundles::MountFolder("Public/UI/WINDOW", folder + "/windows");
        Frame();
    }
    void Write(std::string_view name, const std::string& text) {
        std::filesystem::create_directories(folder + "/windows");
        std::ofstream(folder + "/windows/" + std::string(name) + ".json") << text;
    }
    static Ref<Probe> Open(const T* type, UIPriorType priority = UIPriorType::normal) {
        return As<Probe>(Manager::OpenUIControl(type, std::make_shared<CreateData>(type), priority));
    }
    /// Depths from the bottom window to the top one; 0 for hidden windows.
    std::vector<float> Depths(UIPriorType priority) const {
        std::vector<float> depths;
        for (const auto& each : manager->ItemList(priority))
            depths.push_back(each->IsActive() ? each->Object().LocalPosition().z : 0);
        return depths;
    }
    const Ref<Manager> manager = Manager::Instance();
};

TEST_F(WindowManagerTest, OpenWindowIsReusedUnlessItHasAnotherType) {
    const auto first = Open(T::WINDOW_OPTION_DETAIL, UIPriorType::system);
    EXPECT_NE(Open(T::WINDOW_ATTACK_ENCHANT_TREE), first);
    const auto request = std::make_shared<CreateData>(T::WINDOW_OPTION_DETAIL);
    EXPECT_EQ(Manager::OpenUIControl(request), first.Get());
    EXPECT_EQ(first->request, request);
    EXPECT_EQ(first->events, 1);
    EXPECT_EQ(Manager::GetTopUIControlByUIView(), first.Get());
    EXPECT_TRUE(manager->SystemUIItemList().empty());
    EXPECT_EQ(AndroidBackButtonManager::Instance()->Count(), 2u);

    EXPECT_NE(Manager::OpenUIControl_Force(T::WINDOW_OPTION_DETAIL, request), first.Get());
    EXPECT_EQ(manager->nowShowingCount(T::WINDOW_OPTION_DETAIL), 2);
    EXPECT_NE(Open(T::WINDOW_PET, UIPriorType::high), Open(T::WINDOW_PET, UIPriorType::high));
}

TEST_F(WindowManagerTest, EachListShowsItsTopWindowsInItsDepthRange) {
    std::vector<Ref<Probe>> normal, system;
    for (int i = 0; i < 7; i++) normal.push_back(Open(T::GAME_POPUP_PROPOSE_REQUEST));
    for (int i = 0; i < 4; i++) system.push_back(Open(T::GAME_POPUP_PROPOSE_REQUEST, UIPriorType::system));
    for (int i = 0; i < 2; i++) Open(T::GAME_POPUP_PROPOSE_REQUEST, UIPriorType::high);
    EXPECT_THAT(Depths(UIPriorType::normal), ElementsAre(0, 0, -100, -200, -300, -400, -500));
    EXPECT_THAT(Depths(UIPriorType::high), ElementsAre(0, -600));
    EXPECT_THAT(Depths(UIPriorType::system), ElementsAre(0, -700, -800, -900));

    normal[4]->HideUI();
    normal[6]->Close();
    system[1]->HideUI();
    system[3]->Close();
    EXPECT_THAT(Depths(UIPriorType::normal), ElementsAre(0, -100, -200, -300, 0, -500));
    EXPECT_THAT(Depths(UIPriorType::system), ElementsAre(-700, 0, -800));

    Kit2dUIManager::Instance()->SetInputEnabled(false);
    Frame();
    EXPECT_TRUE(Kit2dUIManager::Instance()->InputFinalEnabled()); // system windows must always be usable
    manager->CloseAllUIWithoutException();
    Frame();
    EXPECT_FALSE(Kit2dUIManager::Instance()->InputFinalEnabled());
}

TEST_F(WindowManagerTest, ClosedWindowStaysHiddenUntilNoReplyIsPending) {
    const auto below = Open(T::WINDOW_PET), window = Open(T::WINDOW_ITEM);
    Protocol::SetResponseProtocolCount(1);
    Tap(window->Object().Find("Panel/CloseButton"));
    Back();
    EXPECT_TRUE(below->isDestroyed());
    EXPECT_FALSE(window->IsActive());
    Protocol::SetResponseProtocolCount(0);
    Frame();
    EXPECT_FALSE(window || below);
}

TEST_F(WindowManagerTest, CloseAllSkipsSomeWindowsAndReportsOnce) {
    std::string heard;
    manager->OnWindowUIShowingStateChanged.Add(nullptr, [&](bool any) { heard += any ? "first " : "last "; });
    const auto room = Open(T::WINDOW_DUNGEON_WAITING_ROOM), pet = Open(T::WINDOW_PET);
    pet->OnClose.Add(nullptr, [&] { heard += "pet "; });
    Open(T::WINDOW_ITEM)->OnClose.Add(nullptr, [&] { pet->Close(); });
    manager->OnCloseAll.Add(nullptr, [&] { heard += "all "; });
    manager->OnAfterChangeUI.Add(nullptr, [&] { heard += "changed "; });
    manager->CloseAllUI();
    EXPECT_EQ(heard, "first last pet all changed ");
    manager->CloseAllUIIfNeed(GameScene::Field);
    EXPECT_FALSE(room->isDestroyed());
    manager->CloseAllUIIfNeed(GameScene::Lobby);
    EXPECT_TRUE(room->isDestroyed());
}

TEST_F(WindowManagerTest, FailedOpeningLeavesNothingBehind) {
    ExpectError("Not find key: 6");
    ExpectError("Load Error!! UIControlType is NULL. (0:NONE)!!");
    ExpectError(
        "The window 105:Prefabs/OrvaneUI/Popup/CommonPopup/YesPopuopImageTextNormal opens only with its request");
    EXPECT_FALSE(Manager::OpenUIControl(6));
    EXPECT_FALSE(Manager::OpenUIControl(T::COMMON_POPUP_YES_NORMAL->Key));
    const auto others = std::make_shared<CreateData>(T::WINDOW_PET);
    ExpectError("CommonPopup_Yes_Normal is absent");
    EXPECT_FALSE(Manager::OpenUIControl(T::COMMON_POPUP_YES_NORMAL, others));
    DestroyNow(Ref(&Open(T::WINDOW_PET)->Object()));
    Frame();
    EXPECT_FALSE(manager->IsActiveUIItem());
    EXPECT_FALSE(Scene::Find<OrvaneUIControl>(true));
}

TEST_F(WindowManagerTest, AWindowThatEndsWhileOpenedAgainIsReportedAsClosed) {
    bool hidesField = false;
    manager->OnWindowUIShowingStateChanged.Add(nullptr, [&](bool any) { hidesField = any; });
    const auto closes = Open(T::WINDOW_PET);
    EXPECT_TRUE(hidesField);
    closes->onRequest = [&] { closes->Close(); };
    Open(T::WINDOW_PET);
    EXPECT_FALSE(hidesField);

    Open(T::WINDOW_PET)->onRequest = [] { throw std::runtime_error("no such page"); };
    ExpectError("no such page");
    EXPECT_FALSE(Open(T::WINDOW_PET));
    EXPECT_FALSE(hidesField);
}

TEST_F(WindowManagerTest, HundredOpeningsLeaveNoExtraObjects) {
    const auto left = [&](int times) {
        for (int i = 0; i < times; i++) {
            Manager::YesNoPopup("Again?");
            Open(T::WINDOW_ITEM);
            Open(T::WINDOW_ITEM)->AddTo(manager->uiRoot);
            manager->TurnOnGameLoadingUI(true);
            Frame();
            manager->CloseAllUIWithoutException();
            Frame();
        }
        return std::tuple(Scene::All(true).size(), AndroidBackButtonManager::Instance()->Count(),
                          manager->uiCamera->OnScreenExtentsChange.Count(), manager->OnUIListChange.Count(),
                          Kit2dUIManager::Instance()->OnInputUpdate.Count());
    };
    const auto once = left(1);
    EXPECT_EQ(left(100), once);
}

TEST_F(WindowManagerTest, BackKeyClosesTheTopWindowThenAsksToQuit) {
    const auto first = Open(T::WINDOW_ITEM), second = Open(T::WINDOW_PET);
    manager->TurnOnNetworkLoadingUI(true);
    Back();
    manager->TurnOnNetworkLoadingUI(false);
    GameSettingsManager::Instance()->isDuringMapProcess = true;
    Back();
    GameSettingsManager::Instance()->isDuringMapProcess = false;
    EXPECT_EQ(manager->CountActiveUIItem(), 2);

    Back();
    EXPECT_TRUE(first && !second);
    Back();
    Back();
    EXPECT_THAT(PopupMessages(), ElementsAre("Do you want to quit the game?"));
    const auto behind = Open(T::GAME_POPUP_PROPOSE_REQUEST);
    Back();
    EXPECT_THAT(PopupMessages(), ElementsAre());
    EXPECT_TRUE(behind) << "a window that was hidden behind the question stays open";
}

TEST_F(WindowManagerTest, TheNetworkIndicatorStaysOffWhenItsListIsSorted) {
    manager->TurnOnNetworkLoadingUI(false);
    Open(T::WINDOW_PET, UIPriorType::high)->Close();
    EXPECT_THAT(Depths(UIPriorType::high), ElementsAre(0));
    manager->CloseAllUIWithoutException();
    manager->TurnOnNetworkLoadingUI(true); // while the closed window still exists
    Frame();
    EXPECT_THAT(Depths(UIPriorType::high), ElementsAre(-700));
}

TEST_F(WindowManagerTest, WorkBehindTheLoadingPopupEndsWithItsWindow) {
    std::string done;
    const auto window = Open(T::WINDOW_ITEM);
    window->ProcessWithLoadingUI([&] { done += "work "; }, [&] { done += "end"; });
    EXPECT_TRUE(manager->isLoadingOn());
    Wait(0.1);
    EXPECT_EQ(done, "work end");
    window->ProcessWithLoadingUI([&] { done += " more"; });
    window->Close();
    Wait(0.1);
    EXPECT_EQ(done, "work end");
    EXPECT_FALSE(manager->isLoadingOn() || manager->IsActiveUIItem());
}

TEST_F(WindowManagerTest, DockedPopupShiftsBothWindowsAndClosesWithItsParent) {
    const auto parent = Open(T::WINDOW_ITEM), child = Open(T::WINDOW_PET), third = Open(T::GAME_POPUP_MAIL);
    Frame();
    parent->AddChildPanel_Right(child);
    EXPECT_NEAR(parent->m_trPanel->LocalPosition().x, -(216 + 75) / 15.f, 1e-3);
    EXPECT_NEAR(child->m_trPanel->LocalPosition().x, (216 + 75) / 15.f, 1e-3);
    EXPECT_FALSE(child->m_Blind->ActiveSelf());
    child->AddChildPanel(third);
    child->m_spriteBackground->SetDimensions({100, 100}); // the panel's content is smaller now
    child->ClosePanel();
    EXPECT_NEAR(parent->m_trPanel->LocalPosition().x, 0, 1e-3);
    EXPECT_EQ(manager->CountActiveUIItem(), 1);
}

TEST_F(WindowManagerTest, TabIsCreatedOnceAndStaysWhenSelectedAgain) {
    const auto window = As<Tabbed>(Manager::OpenUIControl(T::WINDOW_GUILD));
    const auto first = Scene::Find<Page>();
    Tap("Second");
    EXPECT_FALSE(first->IsActive());
    Tap("First");
    Manager::OpenUIControl(T::WINDOW_GUILD);
    Scene::Find<Kit2dUIToggleButtonGroup>()->SetSelectedIndex(-1);
    EXPECT_THAT(Scene::FindAll<Page>(), ElementsAre(first));
    EXPECT_EQ(Scene::FindAll<Page>(true).size(), 2u);
    EXPECT_EQ(first->ParentUI(), window.Get());
}

TEST_F(WindowManagerTest, PortraitScreenFoldsBeforeTheChatOpens) {
    using enum ScreenWrapper::ScreenMode;
    UseScreen(800, 800);
    int heard = 0;
    ScreenWrapper::OnScreenChanged().Add(nullptr, [&](auto...) { heard++; });
    ScreenWrapper::SetMode(Portrait);
    Wait(0.2);
    EXPECT_EQ(heard, 1); // the new mode is reported, although the screen is square
    ScreenWrapper::RequestOpenChatting();
    EXPECT_EQ(ScreenWrapper::CurScreenMode(), PortraitFolded);
    EXPECT_FALSE(manager->IsActiveUIItem());
    Wait(0.5);
    EXPECT_TRUE(Manager::CheckUIControl(T::PORTRAIT_CHATTING_POPUP_UI));
    ScreenWrapper::OnPortraitChattingDestoryed();
    EXPECT_EQ(ScreenWrapper::CurScreenMode(), Portrait);
}

TEST(WindowTypeTest, KeysAndSettings) {
    EXPECT_EQ(T::GetUIControlTypeByKey(74), T::WINDOW_OPTION_DETAIL);
    OrvaneUISettings settings;
    settings.Init();
    const auto given = settings.GetSettings(T::WINDOW_CASH_SHOP->RequiredSettings);
    EXPECT_THAT(given,
                ElementsAre(settings.GetSetting(UISettingType::History), settings.GetSetting(UISettingType::CashShop)));
    EXPECT_FALSE(settings.GetSetting(UISettingType::None));
}

} // namespace
