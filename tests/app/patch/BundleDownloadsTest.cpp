/*
 * Tests how bundles are downloaded, checked, cached and loaded, using a file server that runs
 * inside the test. Offer puts a bundle into the patch list and on the server, TakeList hands the
 * list to the manager, and Start runs the patch until `ended` is set. The results are then read
 * from three sides: Asked tells what the server was asked for, Cached what lies on the disk, and
 * NoteOf what the game would load.
 */
#include "app/patch/datacheck/DBVersionInfo.h"
#include "engine/Crypto.h"
#include "engine/Text.h"
#include "engine/bundles/AssetBundle.h"
#include "engine/bundles/BundleCache.h"
#include "engine/device/Files.h"
#include "engine/device/Preferences.h"
#include "engine/net/WebRequest.h"
#include "game/hud/BattleFieldUI.h"
#include "game/hud/NotificationUI.h"
#include "ground/data/bundles/AssetBundleDownLoadInfo.h"
#include "ground/net/AssetbundleQuality.h"
#include "sample/files/Files.h"
#include "sample/files/SampleBundles.h"
#include "tests/support/NoticeLog.h"
#include "tests/support/OnlineTest.h"
#include "tests/support/ground/FullDisk.h"
#include "tools/pack/Disk.h"
#include "tools/pack/Pack.h"

namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::UnorderedElementsAre;
using Names = std::vector<std::string>;
using Group = AssetBundleGroupName;

const std::string icons = "Public/ICON", npcs = "Public/NPC", zeros(32, '0');

class BundleDownloadsTest : public FirstStartTest {
protected:
    // The server picks its port as it starts, so the addresses have to be worked out again from
    // it.
    BundleDownloadsTest() {
        Net().orvaneServerInfo.ResDownPORT = files.Port();
        Net().orvaneServerInfo.RefreshInfo();
        Manager().OnAssetByteProgressUpdate.Add(
            nullptr, [this](int64_t done, int64_t total) { reports.emplace_back(done, total); });
    }
    static BundlePatchManager& Manager() { return *BundlePatchManager::Instance(); }

    // The note tells versions of a bundle apart. Equal arguments must give equal bytes, as tests
    // compare cached files with a bundle that they build again.
    static std::string Bundle(const std::string& name, const std::string& note) {
        return Pack::Zip(name, {{"notes/Note.txt", note}});
    }
    /// Adds a bundle to the list and to the server.
    void Offer(const std::string& name, const std::string& bytes) {
        // A line reads like Public@ICON:<MD5>:1:<size>, with @ in place of the slash. Offering a
        // name again replaces its line.
        list[name] = Format("{0}:{1}:1:{2}\n", Text::Replace(name, "/", "@"),
                            Crypto::ToHex(Crypto::Md5(BytesOf(bytes))), bytes.size());
        Answer(name, {bytes});
    }
    // Changes only the server, not the list, so a test can answer with something other than what
    // the list promises. The path is in lower case, but the name is recorded as it was given.
    void Answer(const std::string& name, Files::Page page) {
        files.SetPage("/assetbundles/1/android/" + Text::ToLower(name), [=, this](const auto&) {
            std::lock_guard guard(lock);
            asked.push_back(name);
            return page;
        });
    }
    // Empties the record, so each call returns only the requests since the last one.
    Names Asked() {
        std::lock_guard guard(lock);
        return std::exchange(asked, {});
    }
    /// Returns the download size that the player would be told.
    int64_t TakeList(std::string text = {}) {
        // A test that passes its own text leaves `list` empty, so that nothing is added to it.
        for (const auto& [name, line] : list) text += line;
        Manager().SetDownloadInfo(AssetBundleDownLoadInfo::FromText(text).Items);
        return Manager().GetSizeDownlaodAssets(Manager().GetDownloadPatchAssetDataList());
    }
    void Start() {
        ended = false;
        reports.clear();
        Manager().PatchStart(DBVersionInfo::BytesToFetch()).Subscribe(nullptr, [this] { ended = true; });
    }
    bool UntilEnded() { return UntilInNoTime([this] { return ended; }); }
    // The commas run the three steps from left to right, and the last one gives the result.
    bool Patch() { return TakeList(), Start(), UntilEnded(); }
    bool UntilPopup() { return UntilInNoTime([this] { return !Popups().empty(); }); }
    static std::string NoteOf(const Group* group) {
        const auto note = Manager().ResourcesLoad<TextResource>(group, "note");
        return note ? note->text : "none";
    }
    Names Cached() { return Pack::FilesBelow(folder + "/cache/bundles"); }

    std::mutex lock;
    Names asked;
    // Port 0 lets the system choose a free one. The lock and the names are declared before the
    // server so that they outlive it, as its handlers use them.
    Files files{{0, identity.certificate, identity.key}};
    std::map<std::string, std::string> list;
    std::vector<std::pair<int64_t, int64_t>> reports;
    bool ended = false;
};

TEST_F(BundleDownloadsTest, FirstStartDownloadsEverythingExceptVoices) {
    SampleBundles::Offer(files);
    AssetbundleQualityConfig::Set(AssetbundleQualityConfig::DecideByMemory(3000));
    EXPECT_THAT(Net().orvaneServerInfo.assetDownURL, testing::EndsWith("/android_mid/"));
    int64_t size = 0;
    WebRequest::Get(Net().orvaneServerInfo.assetPatchListURL).Subscribe(nullptr, [&](const std::string& text) {
        size = TakeList(text);
    });
    ASSERT_TRUE(UntilInNoTime([&] { return size > 0; }));
    // Besides the bundles, 100 bytes of tables have to be fetched: 70 for the first, which is
    // needed and zipped, 30 for the second, which is needed but plain, and nothing for the third,
    // which is up to date.
    for (const auto& [needed, zipped, plain, packed] :
         {std::tuple{true, true, 900, 70}, {true, false, 30, 5}, {false, false, 8000, 0}}) {
        const auto each = std::make_shared<DBVersionInfo>(OrvaneDataDBType::ITEM);
        each->needUpdate = needed;
        each->Update(1, zipped, plain, packed);
        DBVersionInfo::dbList->push_back(each);
    }

    Start();
    ASSERT_TRUE(UntilEnded());
    for (const std::string& name : Group::GetAllAssetbundleNames())
        EXPECT_NE(Manager().AssetBundle_Contains(name), name.starts_with("Public/Voice")) << name;
    EXPECT_TRUE(Manager().ContainsObject(Group::PublicCustomConfig, "languagesetting"));
    EXPECT_GE(reports.front(), std::pair(int64_t{100}, size + 100)); // the first bytes may have come already
    EXPECT_EQ(reports.back(), std::pair(size + 100, size + 100));
    // Pairs compare by their first number first, so this proves that the progress never goes back.
    EXPECT_TRUE(std::ranges::is_sorted(reports));
    EXPECT_GT(std::set(reports.begin(), reports.end()).size(), 10u);
    EXPECT_EQ(Manager().GetBytesDownloaded(), size);
    EXPECT_EQ(Manager().GetSubProgress(), 87);
}

TEST_F(BundleDownloadsTest, LaterStartsDownloadOnlyChangedOrDamagedBundles) {
    Offer(icons, Bundle(icons, "one"));
    Offer(npcs, Bundle(npcs, "two"));
    ASSERT_TRUE(Patch());
    EXPECT_THAT(Asked(), UnorderedElementsAre(icons, npcs));
    // The list is unchanged and both bundles are cached, so nothing is left to fetch.
    EXPECT_EQ(TakeList(), 0);
    ASSERT_TRUE(Patch());
    EXPECT_THAT(Asked(), ElementsAre());
    EXPECT_EQ(NoteOf(Group::PublicIcon), "one");

    Offer(icons, Bundle(icons, "newer"));
    EXPECT_EQ(TakeList(), std::ssize(Bundle(icons, "newer")));
    ASSERT_TRUE(Patch());
    EXPECT_THAT(Asked(), ElementsAre(icons));
    EXPECT_EQ(NoteOf(Group::PublicIcon), "newer");
    EXPECT_TRUE(Manager().AssetBundleIsCached(icons, Hash128::Parse(Preferences::GetText(icons))));
    ASSERT_EQ(Cached().size(), 2u); // the older version was deleted

    ExpectError("CRC Mismatch.");
    for (const std::string& entry : Cached())
        if (std::string bytes = ReadFile(entry); bytes == Bundle(npcs, "two")) {
            // Flips one bit shortly after the file name inside the bundle. The size stays the
            // same, so only the checksum can reveal the damage.
            bytes[bytes.find("Note.txt") + 9] ^= 1;
            WriteFile(entry, bytes);
        }
    ASSERT_TRUE(Patch());
    EXPECT_THAT(Asked(), ElementsAre(npcs));
    EXPECT_EQ(NoteOf(Group::PublicNPC), "two");
}

TEST_F(BundleDownloadsTest, FailedDownloadKeepsTheOldFileAndOffersARetry) {
    ExpectError("error: ");
    ExpectError("can't write");
    Offer(icons, Bundle(icons, "older"));
    ASSERT_TRUE(Patch());
    const Names before = Cached();
    // The other bundle's name has as many letters as the right one, so its size gives nothing
    // away.
    const std::string good = Bundle(icons, "newer"), other = Bundle("Public/ICOM", "newer");
    Offer(icons, good);
    TakeList();

    // Each row is one way to fail. The third and fourth differ in what can give them away: one has
    // a byte too many, the other has the right size but isn't a bundle. The last row sends the
    // right bytes, but they can't be stored.
    const std::pair<const char*, Files::Page> answers[] = {
        {"refused", {"", 404}},      {"cut", {good.substr(0, good.size() / 2)}},
        {"too long", {good + "x"}},  {"no bundle", {std::string(good.size(), 'x')}},
        {"another bundle", {other}}, {"a full disk", {good}},
    };
    // This first failure only brings up a popup. Each round of the loop then sets its answer and
    // taps retry, so every row is met by a new attempt.
    Answer(icons, {"", 500});
    Start();
    ASSERT_TRUE(UntilPopup());
    for (const auto& [what, page] : answers) {
        Answer(icons, page);
        {
            std::optional<FullDisk> full;
            // Only the last row has the right body. The disk is full just within this block, so
            // there is space again for the final retry.
            if (page.body == good) full.emplace(100);
            Popup().OnClickEvent();
            ASSERT_TRUE(UntilPopup()) << what;
        }
        EXPECT_THAT(Popups(), ElementsAre(Text(263455) + "\n\n" + icons)) << what;
        EXPECT_FALSE(ended) << what;
        EXPECT_EQ(Preferences::GetText(icons), zeros) << what;
        // The old file survives each failure, although the remembered hash has been reset.
        ASSERT_EQ(Cached(), before) << what;
        EXPECT_EQ(ReadFile(before[0]), Bundle(icons, "older")) << what;
    }
    // The server still has the right bundle from the last row, so this attempt succeeds.
    Popup().OnClickEvent();
    ASSERT_TRUE(UntilEnded());
    EXPECT_EQ(NoteOf(Group::PublicIcon), "newer");
}

TEST_F(BundleDownloadsTest, UntrustedServerIsRefused) {
    const ThrowAwayCertificate stranger;
    // From here on the run accepts only a certificate that the server doesn't use, so the
    // connection fails before any data is sent.
    TrustedAuthority::SetFile(stranger.certificate);
    Offer(icons, Bundle(icons, "one"));
    TakeList();
    std::string error;
    Manager().DownAssetBundle(icons, [&](const auto& name, const auto& text) { error = name + text; });
    ASSERT_TRUE(UntilInNoTime([&] { return !error.empty(); }));
    EXPECT_THAT(error, HasSubstr("certificate"));
    // The caller passed a handler for errors, so the player sees no popup.
    EXPECT_THAT(Popups(), ElementsAre());
}

TEST_F(BundleDownloadsTest, StalledDownloadShowsProgressAndRestartsAfterAnHour) {
    ExpectError("error: ");
    const std::string good = Bundle(icons, "one"), half = good.substr(0, good.size() / 2);
    list[icons] = Format("Public@ICON:{0}:1:{1}\n", std::string(32, 'a'), good.size());
    // The server sends the first half and then leaves the connection open without sending more.
    Answer(icons, {half, 200, true});
    TakeList();
    Start();
    ASSERT_TRUE(UntilInNoTime([&] { return reports.back().first == std::ssize(half); }));
    // Affects only the next request; the one that hangs keeps the answer it was given.
    Answer(icons, {good});
    // After 3599 seconds there is still just one request. Two more seconds pass the hour, and the
    // download starts again and gets the whole bundle.
    Frame(3599);
    EXPECT_EQ(Asked().size(), 1u);
    Frame(2);
    ASSERT_TRUE(UntilEnded());
    EXPECT_EQ(NoteOf(Group::PublicIcon), "one");
}

TEST_F(BundleDownloadsTest, ErrorsThatARetryCantFixAreFatal) {
    Offer(icons, Bundle(icons, "one"));
    Offer(npcs, Pack::Zip(npcs, {}, 2));
    TakeList();
    // Something else is mounted under the name of this bundle, so the downloaded one can't be
    // loaded.
    AssetBundle::Mount(icons, FileSet::OfFolder(folder + "/none", FileSet::By::Name));
    Names fatal;
    for (const std::string& name : {icons, npcs})
        Manager().DownAssetBundle(name, {}, [&](const auto& which, const auto&) { fatal.push_back(which); });
    ASSERT_TRUE(UntilInNoTime([&] { return fatal.size() == 2; }));

    ExpectError("not compatible");
    // Without handlers, the same failure is shown to the player.
    Manager().DownAssetBundle(npcs);
    ASSERT_TRUE(Until([&] { return !Popups().empty(); }));
    EXPECT_THAT(Popups(), ElementsAre(HasSubstr(Text(261556))));
}

TEST_F(BundleDownloadsTest, DownloadsRunInListOrderUpToTheLimitPlusOne) {
    // The list is in the reverse order of the group, so that the result shows which of the two
    // orders the downloads follow.
    const Names monsters(Group::PublicMonster->BundleNameList.rbegin(), Group::PublicMonster->BundleNameList.rend());
    std::string text;
    for (const std::string& name : monsters) {
        Offer(name, Bundle(name, "x"));
        // Replaces the answer with one that never finishes, so no download ends and makes room for
        // another.
        Answer(name, {"x", 200, true});
        // Takes the line out of `list`, or TakeList would add it a second time.
        text += list.extract(name).mapped();
    }
    TakeList(text);
    Start();
    Names seen;
    ASSERT_TRUE(UntilInNoTime([&] {
        // Asked forgets what it returns, so the names are gathered over all rounds of the wait.
        std::ranges::copy(Asked(), std::back_inserter(seen));
        return Manager().GetBytesDownloaded() >= 6 * (std::ssize(Bundle(monsters[0], "x")) / 2 - 2);
    }));
    // Collects requests that arrived after the last round. There must be six in all, the first six
    // of the list, but they may reach the server in any order.
    std::ranges::copy(Asked(), std::back_inserter(seen));
    EXPECT_THAT(seen, testing::UnorderedElementsAreArray(monsters.begin(), monsters.begin() + 6));
}

TEST_F(BundleDownloadsTest, CacheDeletesLeastRecentlyUsedBundles) {
    // Room for two and a half bundles, so two fit, even if their names make them differ by a few
    // bytes, and a third pushes one out.
    BundleCache::SetLimit(std::ssize(Bundle(icons, "x")) * 5 / 2);
    const auto fetch = [&](const std::string& name) {
        Offer(name, Bundle(name, "x"));
        TakeList();
        // Otherwise the bundle would still be loaded, and neither the cache nor the server would
        // be used.
        Manager().AssetBundle_Unload(name);
        Manager().DownAssetBundle(name);
        EXPECT_TRUE(UntilInNoTime([&] { return Manager().AssetBundle_Contains(name); }));
    };
    // The second use of the icons makes the NPCs the oldest entry, so COMMON pushes those out. The
    // icons then come from the cache again, and the NPCs have to be downloaded a second time.
    for (const std::string& name : {icons, npcs, icons, std::string("Public/COMMON"), icons, npcs}) fetch(name);
    EXPECT_THAT(Asked(), ElementsAre(icons, npcs, "Public/COMMON", npcs));
    EXPECT_EQ(Cached().size(), 2u);
}

TEST_F(BundleDownloadsTest, PackagedBundlesArentCopiedToTheCache) {
    Net().orvaneServerInfo.assetBundleMode = E_AssetBundleType::StreamingAsset;
    TakeList(ReadFile(AppFolders::Packaged() + "/android_patch_list.txt"));
    Start();
    ASSERT_TRUE(UntilEnded());
    // The first test finds the same object by its name in lower case, so the lookup must ignore
    // case.
    EXPECT_TRUE(Manager().ContainsObject(Group::PublicCustomConfig, "LanguageSetting"));
    EXPECT_THAT(Cached(), ElementsAre());
}

TEST_F(BundleDownloadsTest, InvalidListIsRejectedCompletely) {
    const std::string hash = "0123456789abcdef0123456789ABCDEF";
    // Blank lines, spaces around the name and a doubled colon are tolerated, and the hash may be
    // in either case.
    const auto items = AssetBundleDownLoadInfo::FromText("\r\n Public@MONSTER@001 ::" + hash + ":12:512\r\n").Items;
    ASSERT_EQ(items.size(), 1u);
    EXPECT_EQ(items[0].FileName, "Public/MONSTER/001");
    EXPECT_EQ(items[0].BundleVersionData.HASH.ToString(), Text::ToLower(hash));
    EXPECT_EQ(items[0].BundleVersionData.Version, 12);
    // Three or five fields instead of four make the whole text fail, as does a version that isn't
    // a number.
    EXPECT_THROW(AssetBundleDownLoadInfo::FromText("a:b:1"), CannotParseAssetPatchList);
    EXPECT_THROW(AssetBundleDownLoadInfo::FromText("a:b:1:2:3"), CannotParseAssetPatchList);
    EXPECT_THROW(AssetBundleDownLoadInfo::FromText("a:b:one:2"), FormatError);

    // Each valid size is a different power of two, so the total shows which lines counted: 40 is 8
    // for COMMON and 32 for the second NPC line, which replaces the first. The name in the wrong
    // case, the hash of zeros, the negative size and the unknown name add nothing.
    EXPECT_EQ(TakeList(Format("Public@NPC:{0}:1:1\npublic@icon:{0}:1:2\nPublic@ICON:{1}:1:4\nPublic@EFFECT:{0}:1:-1\n"
                              "Public@COMMON:{0}:1:8\n..@x:{0}:1:16\nPublic@NPC:{0}:1:32", hash, zeros)), 40);
    EXPECT_THAT(Manager().GetDownloadPatchAssetDataList(), ElementsAre(npcs, "Public/COMMON"));
    // A name that isn't in the list can't be downloaded at all.
    EXPECT_THROW(Manager().DownAssetBundle("../x"), KeyError);
}

TEST_F(BundleDownloadsTest, AfterOneVoiceBundleAllVoicesAreDownloaded) {
    const std::string hash(32, 'a'), voices = Format("Public@Voice@000:{0}:1:1\nPublic@Voice@001:{0}:1:2", hash);
    EXPECT_EQ(TakeList(voices), 0);
    // A remembered hash for one voice bundle, even an outdated one, shows that the player wanted
    // voices. Both bundles now count, 1 + 2 bytes.
    Preferences::SetText("Public/Voice/001", std::string(32, 'b'));
    EXPECT_EQ(TakeList(voices), 3);
    EXPECT_EQ(Preferences::GetInt("AssetDownState_Public/Voice", -1), 1);
}

TEST_F(BundleDownloadsTest, DeferredDownloadAsksFirstUnlessEmpty) {
    std::vector<int> answers;
    const auto ask = [&](int64_t size) {
        Manager().StartRoutine(Manager().ShowMessageDownloadAfter(
            "Voices", [&](int is) { answers.push_back(is); }, size));
    };
    // 3 << 19 is 1,572,864 bytes, or 1.5 times 1024 * 1024.
    ask(3 << 19);
    EXPECT_THAT(Popups(), ElementsAre("Download Voices now? It takes 1.50 MB."));
    Popup().OnNoClickEvent();
    // The routine waits for the popup and needs a frame to pass the answer on.
    Frame();
    ask(1);
    Popup().OnClickEvent();
    Frame();
    const auto notifications = SceneObject::Create("Notifications")->Add<NotificationUI>();
    const auto lines = notifications->Object().Add<NoticeLog>();
    // Records the notices in place of the real upper line.
    notifications->notification_Upper = lines;
    BattleFieldUI::Instance()->notificationUI = notifications;
    // With nothing to download there is no question: the answer is 1 at once, and a notice appears
    // instead of a popup.
    ask(0);
    EXPECT_THAT(lines->texts, ElementsAre(Text(264060)));
    EXPECT_THAT(Popups(), ElementsAre());
    EXPECT_THAT(answers, ElementsAre(0, 1, 1));
}

} // namespace
