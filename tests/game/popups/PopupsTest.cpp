#include "app/title/intro/popups/ServerPopups.h"
#include "engine/Template.h"
#include "ground/core/edition/Language.h"
#include "ground/data/bundles/BundlePatchManager.h"
#include "ground/data/tables/sets/PayType.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/ScreenWrapper.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/framework/windows/AndroidBackButtonManager.h"
#include "ground/ui/language/LanguageChangeUIView.h"
#include "ground/ui/widgets/popups/Loading.h"
#include "ground/ui/widgets/popups/TextBoardUI.h"
#include "tests/support/OnlineTest.h"
#include "tests/support/ground/Player.h"

using testing::ElementsAre;
using T = UIControlType;
using Manager = OrvaneUIManager;

namespace {

class PopupsTest : public Playing<SampleWorld> {
protected:
    PopupAction Note(std::string what) {
        return [this, what] { heard += what; };
    }
    template <class Request, class... Args>
    static Ref<OrvaneUIControl> Open(const T* type, Args... args) {
        return Manager::OpenUIControl(type, std::make_shared<Request>(args...));
    }
    static bool AnyOpen() { return Manager::Instance()->IsActiveUIItem(); }
    std::string heard;
};

TEST_F(PopupsTest, EachButtonCallsItsCallbackOnceAndCloses) {
    const auto yes = [&] { Manager::YesPopup("Done.", Note("yes")); };
    const auto ask = [&] { Manager::YesNoPopup("Sure?", Note("yes"), Note("no")); };
    const auto skipping = [&] {
        Manager::YesNoPopup("Sure?", Note("yes"), Note("no"), "Go", "Stay", UIPriorType::normal, true);
    };
    const auto price = [&] {
        Open<CommonPopup_YesOrNo_Show_Price>(T::COMMON_POPUP_YESorNO_SHOW_PRICE, "Buy?", Note("yes"), "5",
                                             PayType::DIA);
    };
    const auto notice = [&] { Open<CommonPopup_Infor>(T::COMMON_POPUP_INFOR_POPUP, "Hello", 9.f, Note("closed")); };
    const auto lines = [&] {
        Open<CommonPopup_Infor_DoubleLine>(T::COMMON_POPUP_INFOR_DOUBLELINE_POPUP, "A", "B", 9.f, Note("closed"));
    };
    const std::tuple<PopupAction, std::string, std::string> cases[] = {
        {yes, "OK", "yes"},     {yes, "", "yes"},          {ask, "OK", "yes"},          {ask, "Cancel", "no"},
        {ask, "", "no"},        {skipping, "Stay", "no"},  {skipping, "", ""},          {price, "OK", "yes"},
        {price, "Close", ""},   {price, "", ""},           {notice, "Button", "closed"}, {notice, "", "closed"},
        {lines, "Button", "closed"}, {lines, "", ""},
    };
    for (const auto& [open, button, expected] : cases) {
        SCOPED_TRACE(button + " gives " + expected);
        open();
        button.empty() ? Back() : Tap(button);
        EXPECT_FALSE(AnyOpen());
        EXPECT_EQ(std::exchange(heard, ""), expected);
    }
}

TEST_F(PopupsTest, PopupNumber101ReplacesTheOldestWithoutItsCallbacks) {
    const auto oldest = Manager::YesNoPopup("first", Note("old yes"), Note("old no"));
    for (int i = 1; i < 100; i++) Manager::YesNoPopup("more");
    EXPECT_EQ(Manager::YesNoPopup("last", Note("new")), oldest);
    Tap(oldest->Object().Find("Panel/Sheet/Body/Buttons/NoButton"));
    EXPECT_EQ(heard, "");
    EXPECT_EQ(Manager::Instance()->CountActiveUIItem(), 99);
}

TEST_F(PopupsTest, NoticeUsesRealTimeAndItsTwoLineFormGameTime) {
    Clock::SetScale(0);
    Open<CommonPopup_Infor_DoubleLine>(T::COMMON_POPUP_INFOR_DOUBLELINE_POPUP, "Level up", "Now 12", 1.f, Note("game"));
    Open<CommonPopup_Infor>(T::COMMON_POPUP_INFOR_POPUP, "Your bag is full.", 1.5f, Note("real "));
    const double opened = Clock::RealTime();
    Picture("notice");
    Wait(opened + 1.4 - Clock::RealTime());
    EXPECT_TRUE(Sees("Your bag is full."));
    Wait(0.2);
    Clock::SetScale(1);
    Wait(1.1);
    EXPECT_EQ(heard, "real game");
}

TEST_F(PopupsTest, FitTheirTextsOnEveryScreen) {
    Manager::Instance();
    BundlePatchManager::Instance()->OnDownloadEndAssetBundles();
    const auto ask = [] {
        const auto request = std::make_shared<CommonPopup_YesOrNo_Show_Price>(
            "Go back to Brookfield?", "Your party stays behind.", PopupAction(), "12000", PayType::ELLY);
        request->titleName = "Return to town";
        return Manager::OpenUIControl(T::COMMON_POPUP_YESorNO_SHOW_PRICE, request);
    };
    const auto first = ask();
    Picture("popup-price");
    EXPECT_EQ(Read("Price"), "12,000");
    const auto buttonsApart = [&] { return PlaceOf("YesButton").x - PlaceOf("NoButton").x; };
    const float lying = buttonsApart();
    first->Close();

    UseScreen(2340, 1080);
    Manager::YesPopup("The connection to the server was lost while your items were being sorted. Nothing is gone: "
                      "sign in again, and you will find everything where you left it.\n[10004]");
    Picture("popup-wide");
    Tap("OK");

    ScreenWrapper::SetMode(ScreenWrapper::ScreenMode::Portrait);
    Wait(0.5);
    ask();
    Picture("popup-portrait", {"OrvaneUIBoundary"});
    EXPECT_GT(buttonsApart(), 1.5f * lying) << "it must be larger in portrait mode, or it would be too small to read";
    TapAt({0, 400});
    EXPECT_TRUE(AnyOpen()) << "ignores taps at first, as they may have been meant for the button below";
    Wait(0.5);
    TapAt({0, 400});
    EXPECT_FALSE(AnyOpen());
}

TEST_F(PopupsTest, TheTextBoardScrollsItsText) {
    std::string text;
    for (int i = 1; i <= 20; i++) text += Format("{0}. Each draw is made by itself, whatever came before it.\n", i);
    Manager::TextBoard("About draws", text);
    Picture("text-board");
    const Vector3 top = Scene::Find<TextBoardUI>()->text->Object().Position();
    Drag("Board", {0, 80});
    EXPECT_GT(Scene::Find<TextBoardUI>()->text->Object().Position().y, top.y + 5);
    Tap("OK");
    EXPECT_FALSE(AnyOpen());
}

TEST_F(PopupsTest, LoadingBubblesLightUpOneByOneAndIgnoreTheBackKey) {
    Manager::Instance()->TurnOnGameLoadingUI(true);
    const auto lit = [] {
        return std::ranges::count_if(Scene::Find<LoadingBubble>()->loadingIconMasks,
                                     [](const auto& mask) { return !mask->ActiveSelf(); });
    };
    Frame();
    for (const int expected : {1, 2, 3, 4, 5, 6, 7, 8, 0, 1, 2, 3}) {
        Frame(0.125);
        Frame();
        Frame();
        EXPECT_EQ(lit(), expected);
    }
    Picture("loading");
    EXPECT_EQ(AndroidBackButtonManager::Instance()->Count(), 0u);
}

TEST_F(PopupsTest, TheQueueCountsDownAndCloses) {
    const auto request = std::make_shared<GamePopup_AuthServerWaiting>(55, 128, 3, Note("gave up"));
    const auto popup = Manager::OpenUIControl(T::GAME_POPUP_AUTH_SERVER_WAITING, request, UIPriorType::high);
    Picture("queue");
    WaitFor("Next try in 1 s");
    Wait(1.2);
    EXPECT_FALSE(popup);
    Manager::OpenUIControl(T::GAME_POPUP_AUTH_SERVER_WAITING, request, UIPriorType::high);
    Tap("Stop waiting");
    EXPECT_EQ(heard, "gave up");
}

TEST_F(PopupsTest, MaintenanceNoticeOpensItsPages) {
    Device::SetUrlOpener([this](const std::string& page) { heard += page; });
    Open<GemePopup_ServerMaintenanceNotice>(T::COMMON_POPUP_SERVER_MAINTENANCE, "We are back at noon.", "file:///left",
                                            "https://right", Note(" restart"));
    Picture("maintenance");
    Tap("Support");
    EXPECT_EQ(heard, "https://right restart");
    Tap("Forum");
    EXPECT_EQ(heard, "https://right restart restart"); // a text that isn't an address isn't opened
    Back();
    EXPECT_EQ(heard, "https://right restart restart restart");
}

TEST_F(PopupsTest, LanguageListCanBeTapped) {
    const auto bundles = BundlePatchManager::Instance();
    const auto list = Instantiate(
        bundles->ResourcesLoad<LanguageChangeUIView>(AssetBundleGroupName::PublicUI, "LanguageChangeUIView"),
        Manager::Instance()->uiRoot);
    list->Init({{"en", 0, "English", true}, {"ko", 0, "한국어", true}, {"fr", 0, "Français", false}},
               [&](const Language* chosen) { heard += chosen->Value; }, Note(" closed"));
    Picture("languages");
    Tap("English");
    Tap("CloseButton");
    EXPECT_EQ(heard, "English closed");
}

class ConnectionPopupsTest : public Playing<OnlineTest> {};

TEST_F(ConnectionPopupsTest, LateReplyPopupAppearsEvenWhileInputIsBlocked) {
    ExpectError("[ResponseDelay]");
    EnterField();
    Unanswered({Protocol::FRIEND_LIST});
    Protocol::FRIEND_LIST->Send();
    for (int i = 0; i < 33; i++) Frame(1);
    ASSERT_EQ(Popups().size(), 1u);
    Picture("late-reply");
    Tap("Cancel");
    EXPECT_THAT(Popups(), ElementsAre());
}

} // namespace
