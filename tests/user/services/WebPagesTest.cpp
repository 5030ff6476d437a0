#include "app/title/intro/TermsWindow.h"
#include "engine/device/Files.h"
#include "engine/draw/Jpeg.h"
#include "engine/draw/Screen.h"
#include "features/sharing/ScreenShot.h"
#include "game/menu/BFMenuUI.h"
#include "ground/core/edition/Language.h"
#include "ground/core/settings/UserGameSettings.h"
#include "ground/ui/framework/manager/ScreenWrapper.h"
#include "sample/server/services/ReviewState.h"
#include "tests/user/services/PhoneTest.h"
#include "user/services/NaverSDKHelper.h"
#include "user/services/ReviewFeedbackUI.h"
#include "user/services/WebViewManager.h"
#include "user/services/WebViewPopup.h"

using testing::ElementsAre, testing::HasSubstr, testing::IsEmpty;
using Mood = StandIn::Mood;

class WebPagesTest : public PhoneTest {
protected:
    WebPagesTest() : PhoneTest(ProjectType::Halden_Japan) {}
};

TEST_F(WebPagesTest, NoticeButtonOpensAPageAndRotatingThePhoneClosesIt) {
    Join();
    Tap("NoticeWebViewButton");
    Wait(0.5);
    EXPECT_TRUE(Sees("The well is open again"));
    Picture("web_notices");
    WebViewPopup::Open("Terms", "https://example.com/legal/trade");
    Wait(0.5);
    EXPECT_TRUE(Sees("About our shop") && !Sees("The well is open again")) << "the same window now shows the new page";
    EXPECT_THAT(phone.web->calls, ElementsAre("load https://news.halden.example/notices", "show",
                                              "load https://example.com/legal/trade"));
    Back();
    Wait(0.2);
    EXPECT_FALSE(Sees("About our shop"));

    Tap("NoticeWebViewButton");
    Wait(0.5);
    ScreenWrapper::SetMode(ScreenWrapper::ScreenMode::Portrait);
    Wait(0.5);
    EXPECT_FALSE(IsOpen(UIControlType::GAME_POPUP_WEBVIEW));
}

TEST_F(WebPagesTest, ImmediatelyHiddenPageStaysHidden) {
    const auto manager = SceneObject::Create("Page")->Add<WebViewManager>();
    manager->Init("orvane.example/a b", nullptr, nullptr);
    EXPECT_EQ(manager->URL(), "http://orvane.example/a%20b");
    manager->ShowWebView(true, true);
    manager->ShowWebView(false, false);
    Wait(0.5);
    EXPECT_EQ(phone.web->calls.back(), "hide");
    manager->ShowWebView(true, true);
    manager->ShowWebView(true, true);
    Wait(0.5);
    EXPECT_EQ(std::ranges::count(phone.web->calls, "load http://orvane.example/a%20b"), 2);
    Destroy(::Ref(&manager->Object()));

    TermsWindow::ShowTerms();
    Wait(0.5);
    EXPECT_TRUE(TermsWindow::GetState() && Sees("Terms of service"));
    Picture("web_terms");
    TermsWindow::HideTerms();
    Wait(0.1);
    EXPECT_FALSE(Sees("Terms of service"));
    UserGameSettings::SetLanguageSetting(Language::KOREAN->Key);
    TermsWindow::ShowTerms();
    Wait(0.5);
    EXPECT_TRUE(Sees("이용약관"));
    Picture("web_terms_korean");
}

TEST_F(WebPagesTest, QuitConfirmationHidesTheTerms) {
    Join();
    TermsWindow::ShowTerms();
    Back();
    EXPECT_TRUE(Sees("Do you want to quit the game?"));
    EXPECT_FALSE(TermsWindow::GetState());
    Back(); // answers "No"
    EXPECT_TRUE(TermsWindow::GetState());
}

TEST_F(WebPagesTest, EveryPageGetsItsBridgeToTheApp) {
    const auto manager = SceneObject::Create("Page")->Add<WebViewManager>();
    for (const bool isApple : {false, true}) {
        phone.web->isApple = isApple;
        for (const char* page : {"one", "two"}) {
            manager->SetURL(page);
            manager->ShowWebView(true, true);
            Wait(0.1);
            EXPECT_THAT(phone.web->scripts,
                        ElementsAre(HasSubstr(isApple ? "frame.src = 'orvane:'" : "send('Page', msg)"),
                                    HasSubstr("App.call('ua=")));
        }
        manager->ShowWebView(false, false);
    }
}

TEST_F(WebPagesTest, PagesLinkedInTheSettingsExistInEachEdition) {
    Join();
    for (const char* address :
         {"legal.example/personal_html2.php", "legal.example/CH/serviceterms.html", "legal.example/term/",
          "legal.example/download/legal/service_us.html", "legal.example/download/legal/privacy_us.html",
          "legal.example/orvane/privacy/", "help.example/hc/en-us/requests/new", "www.halden.example/faq/",
          "www.halden.example/", "community.castor.example/", "community.tessary.example/kr"}) {
        OpenInSampleBrowser(std::string("https://") + address);
        Wait(0.2);
        EXPECT_TRUE(Sees("Sample browser") && !Sees("Nothing is here")) << address;
        Tap("Close");
        Wait(0.2);
    }
}

TEST_F(WebPagesTest, ParametersFollowTheQuery) {
    const WebViewPopup::Parameters two{{"a", "1"}, {"b c", "2&"}};
    const std::pair<const char*, const char*> addresses[] = {
        {"x.example", "x.example?a=1&b%20c=2%26&"}, {"x.example?", "x.example?a=1&b%20c=2%26&"},
        {"x.example?x=1", "x.example?x=1&a=1&b%20c=2%26&"}, {"x.example?x=1&", "x.example?x=1&a=1&b%20c=2%26&"}};
    for (const auto& [from, to] : addresses) EXPECT_EQ(WebViewPopup::AddParameterToUrl(from, two), to);
    EXPECT_EQ(WebViewPopup::AddParameterToUrl("x.example", {}), "x.example");
}

TEST_F(WebPagesTest, ScreenshotAndThumbnailAreSaved) {
    Join();
    Wait(1);
    Screen::Open({.visible = false});
    ScreenShot::Instance()->CreateScreenshot("shot1", true);
    Wait(0.2);
    Screen::Close();
    const ::Picture whole = ::Picture::FromPng(ReadFile(ScreenShot::Folder() + "shot1.png"));
    const ::Picture small = Jpeg::Decode(ReadFile(ScreenShot::Folder() + "Thumbnails/shot1.jpg"));
    EXPECT_EQ(std::pair(whole.width, whole.height), std::pair(1280, 720));
    EXPECT_EQ(std::pair(small.width, small.height), std::pair(320, 180));
    const Color32 sky = whole.At(640, 600), smallSky = small.At(160, 150);
    EXPECT_NEAR(sky.b, smallSky.b, 12);
    EXPECT_NE(whole.At(640, 20), sky);
}

/// The popup that asks for a review, which appears after a special reward.
class ReviewTest : public WebPagesTest {
protected:
    void Ask(ReviewOpenType opening) {
        *ReviewFeedbackUI::GetReviewItem = true;
        As<ReviewFeedbackUI>(OrvaneUIManager::OpenUIControl(UIControlType::REVIEW_FEED_BACK_UI))
            ->RefreshTextUI(opening);
        Wait(0.2);
        EXPECT_FALSE(*ReviewFeedbackUI::GetReviewItem);
    }
};

TEST_F(ReviewTest, EachOutcomeIsReportedOnceAndOpensItsPage) {
    Join();
    EXPECT_FALSE(*ReviewFeedbackUI::CompletedReview);
    struct Case {
        ReviewOpenType opening;
        const char *first, *second;
        std::vector<std::string> opened;
    };
    const Case cases[] = {
        {ReviewOpenType::BossPet,
         "confirmButton",
         "confirmButton",
         {"opened market://details?id=example.halden.client.jp"}},
        {ReviewOpenType::Soul,
         "cancelButton",
         "confirmButton",
         {"opened https://help.halden.example/hc/ja/requests/new?ticket_form_id=360000412345"}},
        {ReviewOpenType::Soul, "confirmButton", "cancelButton", {}},
        {ReviewOpenType::Soul, "cancelButton", "cancelButton", {}},
    };
    const auto& sent = Watch(Protocol::REQUEST_REVIEW_EVENT);
    for (const Case& each : cases) {
        *ReviewFeedbackUI::CompletedReview = false;
        Ask(each.opening);
        if (&each == cases) Picture("review_first");
        Tap(each.first);
        Wait(0.3);
        if (&each == cases) Picture("review_second");
        Tap(each.second);
        Wait(0.3);
        EXPECT_TRUE(*ReviewFeedbackUI::CompletedReview);
        EXPECT_FALSE(IsOpen(UIControlType::REVIEW_FEED_BACK_UI));
        EXPECT_EQ(Heard(), each.opened);
    }
    EXPECT_EQ(sent.size(), 4u);
}

TEST_F(ReviewTest, RefusedReviewIsAskedForAgain) {
    Join();
    ChangeAnswer(Protocol::REQUEST_REVIEW_EVENT, [](auto&, auto&, auto&) { throw Refused{ResultCode::NOT_EXISTS}; });
    Ask(ReviewOpenType::Soul);
    Tap("confirmButton");
    Wait(0.3);
    Tap("confirmButton");
    Wait(0.3);
    EXPECT_FALSE(*ReviewFeedbackUI::CompletedReview);
    EXPECT_THAT(Heard(), IsEmpty());
}

class ForumTest : public PhoneTest {
protected:
    ForumTest() : PhoneTest(ProjectType::Tessary_KR) {}
};
TEST_F(ForumTest, MenuEntryOpensTheForum) {
    Join();
    BFMenuUI::OpenUI(MenuItemType::NaverCafe);
    Wait(0.5);
    EXPECT_TRUE(Sees("Today in the forum"));
    Picture("sample_forum", {"BattleFieldUI"});
    Tap("Close");
    NaverSDKHelper::OpenNaverView(NaverPageType::Profile, {});
    NaverSDKHelper::OpenNaverView(NaverPageType{7}, {});
    NaverSDKHelper::OpenNaverView_Article(12, {});
    EXPECT_THAT(phone.forum->calls,
                ElementsAre("right 60", "home", "right 60", "profile", "right 60", "home", "right 60", "article 12"));
}
