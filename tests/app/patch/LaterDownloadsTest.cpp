#include "engine/Text.h"
#include "engine/device/AppFolders.h"
#include "engine/device/Files.h"
#include "engine/draw/Texture.h"
#include "engine/net/WebRequest.h"
#include "game/hud/BattleFieldUI.h"
#include "game/hud/ExtraDownloadUI.h"
#include "ground/data/bundles/AssetBundleDownLoadInfo.h"
#include "ground/data/bundles/AsyncImageLoader.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "sample/files/SampleBundles.h"
#include "tests/support/TitleWorld.h"

namespace {

using Group = AssetBundleGroupName;

class LaterDownloadsTest : public TitleWorld {
protected:
    LaterDownloadsTest() : TitleWorld({}, true) {}
    static BundlePatchManager& Bundles() { return *BundlePatchManager::Instance(); }
};

TEST_F(LaterDownloadsTest, VoicesAreDownloadedOnlyWithThePlayersConsent) {
    SampleBundles::Offer(files);
    Net().orvaneServerInfo.RefreshInfo();
    Bundles().AssetBundle_Unload(Group::PublicCVScenario);
    WebRequest::Get(Net().orvaneServerInfo.assetPatchListURL).Subscribe(nullptr, [](const std::string& list) {
        Bundles().SetDownloadInfo(AssetBundleDownLoadInfo::FromText(list).Items);
    });
    ASSERT_TRUE(Until(ExtraDownloadUI::CheckUpdate));
    EXPECT_GT(ExtraDownloadUI::GetNeedSize(), 0);
    const auto widget = BattleFieldUI::Instance()->ExtraDownloadUI =
        Instantiate(Bundles().ResourcesLoad<ExtraDownloadUI>(Group::PublicUI, "ExtraDownloadUI"),
                    OrvaneUIManager::Instance()->uiRoot);
    const auto* voices = Group::AssetBundleGroupAfterDown::GetByKey(Group::PublicCVScenario);

    Bundles().StartRoutine(Bundles().DownloadAfter({Group::PublicCVScenario, Group::PublicSound}));
    EXPECT_TRUE(Popups().empty()); // sounds are never deferred

    OrvaneUIManager::OpenUIControl(UIControlType::DiskSpaceAlertPopup);
    Tap("Cancel");
    Wait(0.1);
    EXPECT_EQ(voices->AfterDownState(), 0);
    EXPECT_FALSE(widget->IsInUpdate());
    EXPECT_TRUE(widget->Object().Find("startBtn")->ActiveSelf()) << "the player can still start the download later";

    ExpectError("error: ");
    const std::string lost = ExtraDownloadUI::GetExistList().front(), address = "/assetbundles/1/android/";
    files.SetPage(address + Text::ToLower(lost), [](auto&) { return Files::Page{"", 500}; });
    OrvaneUIManager::OpenUIControl(UIControlType::DiskSpaceAlertPopup);
    Tap("OK");
    ASSERT_TRUE(Until([&] { return Sees("could not be downloaded"); }));
    Tap("Cancel");
    Wait(1);
    EXPECT_FALSE(widget->IsInUpdate() || Sees("Voices")) << "the progress bar disappears when the attempt ends";
    EXPECT_TRUE(widget->Object().Find("startBtn")->ActiveSelf());

    OrvaneUIManager::OpenUIControl(UIControlType::DiskSpaceAlertPopup);
    Tap("OK");
    ASSERT_TRUE(Until([&] { return Sees("could not be downloaded"); }));
    files.SetPage(address + Text::ToLower(lost),
                  [=](auto&) { return Files::Page{ReadFile(AppFolders::Packaged() + "/" + Text::ToLower(lost))}; });
    Tap("OK");
    EXPECT_TRUE(widget->IsInUpdate());
    ASSERT_TRUE(Until([&] { return !widget->IsInUpdate(); }));
    EXPECT_EQ(voices->AfterDownState(), 1);
    // the bundle opens a moment after its last bytes have arrived
    ASSERT_TRUE(Until([] { return !ExtraDownloadUI::CheckUpdate(); }));
    Wait(1);
    EXPECT_FALSE(Sees("Voices"));

    widget->UpdateProgress(1023, 1024);
    EXPECT_EQ(Read("progressText"), "Voices 99%");
    widget->UpdateProgress(0, 0);
    EXPECT_FALSE(Sees("Voices"));
}

TEST_F(LaterDownloadsTest, PictureLoadsFromFileWebOrBundleAndTheLastRequestWins) {
    const std::string png = Texture::White()->Pixels().ToPng(), file = folder + "/picture.png";
    WriteFile(file, png);
    files.SetPage("/good", [=](auto&) { return Files::Page{png}; });
    files.SetPage("/garbled", [](auto&) { return Files::Page{"no picture"}; });
    files.SetPage("/slow", [=](auto&) { return Files::Page{png, 200, true}; });
    AsyncImageLoader loader;
    loader.OnLoadFinish = [this](const AsyncImageLoader::Response& got) {
        heard.push_back(Format("{0} {1}", got.LoadType, got.Texture ? "texture" : got.SpriteName));
    };
    loader.OnLoadError = [this] { heard.push_back("error"); };

    ExpectError("파상에 실패");
    ExpectError("collection이 없습니다");
    const std::tuple<std::string, std::string, std::string> cases[] = {
        {file, files.Url("/garbled"), "1 texture"},
        {file + "x", files.Url("/good"), "2 texture"},
        {"", files.Url("/garbled"), "error"},
        {"", "sprite://UI_Icon_Skill/173101", "3 Start"}, // a number is a text id
        {"", "sprite://a/b/c", "error"},
        {"", "sprite://nowhere/b", "error"},
    };
    for (const auto& [local, web, result] : cases) {
        loader.StartLoad_WWW(files.Url("/slow"));
        loader.StartLoad(local, web);
        ASSERT_TRUE(Until([this] { return !heard.empty(); }));
        Frame(61); // the slow download would have timed out by now
        EXPECT_EQ(Heard(), std::vector{result}) << web;
    }
    loader.StartLoad_WWW(files.Url("/slow"));
    Frame(61);
    EXPECT_EQ(Heard(), std::vector<std::string>{"error"});
}

} // namespace
