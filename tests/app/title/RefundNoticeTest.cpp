#include "ground/core/edition/Language.h"
#include "ground/core/settings/UserGameSettings.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "tests/support/TitleWorld.h"

#include <atomic>

namespace {

class RefundNoticeTest : public TitleWorld {
protected:
    RefundNoticeTest() : TitleWorld({}, true) { Net().orvaneServerInfo.RefreshInfo(); }
    static void OpenNotice() { OrvaneUIManager::OpenUIControl(UIControlType::GAME_POPUP_PACKAGE_WARNNING); }
};

TEST_F(RefundNoticeTest, IsShownInThePlayersLanguage) {
    UserGameSettings::SetLanguageSetting(Language::KOREAN->Key);
    OpenNotice();
    ASSERT_TRUE(Until([&] { return Sees("환불할 것도 없습니다"); }));
    Picture("popup-refunds-korean");
    Tap("cancleBtn");
    UserGameSettings::SetLanguageSetting(Language::GERMAN->Key);
    OpenNotice();
    EXPECT_TRUE(Until([&] { return Sees("nothing to refund"); })) << "English, as there is no German text";
}

TEST_F(RefundNoticeTest, DownloadIsTriedUpToSixTimes) {
    OpenNotice();
    ASSERT_TRUE(Until([&] { return Sees("nothing to refund"); }));
    Picture("popup-refunds");
    Tap("cancleBtn");

    const auto asked = std::make_shared<std::atomic<int>>();
    files.SetPage("/resources/withdrawal.txt",
                  [asked](auto&) { return ++*asked < 6 ? Files::Page{"", 500} : Files::Page{"At last"}; });
    OpenNotice();
    EXPECT_TRUE(Until([&] { return Sees("At last"); }));
}

} // namespace
