/*
 * Decides which bundles of the server's list to fetch, asks the player about deferred groups, and
 * runs the downloads. PatchRun drives a full patch and DownloadAfter fetches chosen groups later;
 * both end in AssetsDownload, which starts single fetches and polls shared counters until they are
 * done. OnFetched raises the counter and stores the hash, while OnFetchFailed retries, asks or
 * passes the error on. SetDownloadInfo has to come first, since sizes, versions and names are all
 * read from its list.
 */
#include "engine/Text.h"
#include "engine/bundles/AssetBundle.h"
#include "engine/bundles/BundleCache.h"
#include "engine/device/Preferences.h"
#include "ground/core/Debugs.h"
#include "ground/core/util/StringUtils.h"
#include "ground/data/bundles/AssetBundleDownLoadInfo.h"
#include "ground/data/bundles/BundleQuestions.h"
#include "ground/data/texts/CommonUtilText.h"
#include "ground/data/texts/RefusalTexts.h"
#include "ground/data/texts/cText.h"

// The text contains the placeholders {list} for the group names and {size_mb} for the download
// size.
static constexpr int DownloadQuestionText = 269836;
static constexpr int FileInUseText = 261555;
static constexpr int AppTooOldText = 261556;

using Names = BundlePatchManager::Names;

// The server's list.

void BundlePatchManager::SetDownloadInfo(const std::vector<AssetBundleDownLoadItem>& items) {
    // Replaces the whole list, so pointers from VersionOf are no longer valid afterwards. A
    // repeated name keeps its first place but takes the last data: A1, B1, A2 becomes A2, B1.
    serverBundleVersionDataDic.clear();
    std::map<std::string_view, size_t> places;
    for (const auto& [name, data] : items) {
        // The size is read before the insertion, so a new name gets the index that emplace_back is
        // about to fill: 0, then 1, and so on.
        const auto [place, isNew] = places.emplace(name, places.size());
        if (isNew) serverBundleVersionDataDic.emplace_back(name, data);
        else serverBundleVersionDataDic[place->second].second = data;
    }
}

// Returns null for an unknown name. The pointer leads into the list itself, so OnFetched can
// update the entry through it.
BundlePatchManager::BundleVersionData* BundlePatchManager::VersionOf(std::string_view bundleName) {
    for (auto& [name, data] : serverBundleVersionDataDic)
        if (name == bundleName) return &data;
    return nullptr;
}

bool BundlePatchManager::HasServerBundleVersion(std::string_view bundleName) const {
    return std::ranges::any_of(serverBundleVersionDataDic, [&](const auto& each) { return each.first == bundleName; });
}

// Returns the bundles to fetch without a question, in the server's order. Bundles that need one
// are appended to the given list, without duplicates; with a null list they are left out.
Names BundlePatchManager::GetDownloadPatchAssetDataList(Names* assetFirstAfterDownList) {
    // If one bundle of a group was downloaded before, the player has agreed to the whole group, whatever the list's
    // order.
    for (const auto& [name, data] : serverBundleVersionDataDic)
        if (const auto* deferred = AfterDown::GetByKey(findAssetBundleName(name)))
            if (data.IsDownloadable() && data.HasLastHash()) deferred->SetAfterDownState(1);

    Names main;
    for (const auto& [name, data] : serverBundleVersionDataDic) {
        const Group group = findAssetBundleName(name);
        if (!group || !data.IsDownloadable()) continue;
        const auto* deferred = AfterDown::GetByKey(group);
        // Bundles of ordinary groups go to the main list. For a deferred group, a saved yes does
        // the same if FrontDownload is -1 or 0. A group with 1 goes to the second list even after
        // a yes, so that PatchRun fetches it in a step of its own. A group with -1 and no yes ends
        // up in neither list.
        if (!deferred || (deferred->AfterDownState() == 1 && deferred->FrontDownload != 1)) main.push_back(name);
        else if (deferred->FrontDownload >= 0 && assetFirstAfterDownList &&
                 !std::ranges::count(*assetFirstAfterDownList, name))
            assetFirstAfterDownList->push_back(name);
    }
    return main;
}

// Counts only bundles that still need a download. A result of 0 makes ShowMessageDownloadAfter
// skip its question.
int64_t BundlePatchManager::GetSizeDownlaodAssets(const Names& bundleNames) const {
    int64_t size = 0;
    for (const auto& [name, data] : serverBundleVersionDataDic)
        if (data.NeedsDownload() && std::ranges::count(bundleNames, name)) size += data.Size;
    return size;
}

bool BundlePatchManager::AssetBundleIsCached(const std::string& bundleName, Hash128 hash) const {
    return BundleCache::Holds(bundleName, hash);
}

// Patching.

Observable<> BundlePatchManager::PatchStart(int64_t startDownlaodSize) {
    return FromRoutine<Unit>(
        [self = Ref(this), startDownlaodSize](const auto& out) { return self->PatchRun(out, startDownlaodSize); });
}

Routine BundlePatchManager::PatchRun(Observer<Unit> out, int64_t startDownlaodSize) {
    StopAssetDownloads();
    // AssetsDownload skips bundles that are loaded, so they are unloaded before the patch goes
    // through its list.
    AssetBundle_AllUnload();
    uniqueProgress.clear();
    byteProgress.clear();
    OnStartDownloadPatchList();
    OnDownloadStartAssetBundles();
    assetDownCount = 0;
    while (!BundleCache::IsReady()) co_yield nullptr;

    Names deferred;
    const Names main = GetDownloadPatchAssetDataList(&deferred);
    // startDownlaodSize counts as already done, so the progress starts there and not at zero.
    co_yield AssetsDownload(main, GetSizeDownlaodAssets(main), startDownlaodSize);
    if (!deferred.empty()) {
        auto common = AfterDown::GetValueList();
        // Only groups with FrontDownload 0 share one question. Those with 1 follow one by one in
        // the loop below, and those with -1 aren't asked about here.
        std::erase_if(common, [](const AfterDown* each) { return each->FrontDownload != 0; });
        if (!common.empty()) co_yield AskAndFetch(common, deferred);
        for (const AfterDown* each : AfterDown::GetValueList())
            if (each->FrontDownload == 1) co_yield AskAndFetch({each}, deferred);
    }

    OnCachingStart();
    // Waits for every caching routine, including those that fail, before the remaining
    // subscriptions are stopped.
    co_yield RunCachingRoutines();
    StopAssetDownloads();
    OnCachingEnd();
    out.Next();
}

/// Asks once about all groups that the player hasn't decided on yet. Then downloads all of them if the answer for the
/// first group is yes.
Routine BundlePatchManager::AskAndFetch(std::vector<const AfterDown*> entries, Names deferred) {
    Names bundles;
    std::vector<const AfterDown*> undecided;
    std::string names;
    for (const AfterDown* entry : entries) {
        // A bundle belongs to the entry if its name contains the group's path, as
        // "Public/Voice/003" contains "Public/Voice".
        for (const std::string& name : deferred)
            if (StringUtils::Contains_Fast(name, entry->Key->Value)) bundles.push_back(name);
        // The bundles of a group with a saved answer are collected above, but its name stays out
        // of the question.
        if (entry->AfterDownState() != -1) continue;
        undecided.push_back(entry);
        names += (names.empty() ? "" : ", ") + entry->NameText();
    }
    const int64_t size = GetSizeDownlaodAssets(bundles);
    // Only the undecided groups get the new answer, so an earlier yes or no isn't overwritten.
    const auto record = [undecided](int answer) {
        for (const AfterDown* entry : undecided) entry->SetAfterDownState(answer);
    };
    if (!undecided.empty()) co_yield ShowMessageDownloadAfter(names, record, size);
    // Needs at least one entry. PatchRun ensures that by checking the shared list and by passing
    // single groups.
    if (entries[0]->AfterDownState() == 1 && !bundles.empty()) co_yield AssetsDownload(bundles, size, 0);
}

Routine BundlePatchManager::RunCachingRoutines() {
    // Empty entries have to go before the count is taken, because the wait below expects one end
    // for each counted entry.
    std::erase(assetCachingList, nullptr);
    // Shared with the callbacks, so that it still exists if one of them runs after this routine
    // has gone. A failure lowers it just as a normal end does, so one broken routine doesn't block
    // the patch.
    const auto running = std::make_shared<size_t>(assetCachingList.size());
    const auto fail = [running](const Failure& failure) {
        Debugs::LogError(failure.Message());
        --*running;
    };
    // Loops over a copy, so a routine may change assetCachingList while the others are being
    // started.
    for (const auto& start : std::vector(assetCachingList))
        disposeList.Add(FromRoutine<Unit>([start](const auto&) { return start(); })
                            .Subscribe(this, [] {}, fail, [running] { --*running; }));
    while (*running > 0) co_yield nullptr;
}

Routine BundlePatchManager::ShowMessageDownloadAfter(std::string names, std::function<void(int)> selectExec,
                                                     int64_t downsize) {
    // -1 means that no answer has come yet. The value is shared because the two buttons may be
    // pressed long after this step of the routine.
    const auto answer = std::make_shared<int>(-1);
    // With nothing left to fetch there is no question, and the answer counts as yes. The caller's
    // selectExec then stores 1 for the groups.
    if (downsize == 0) {
        TellOfDeferredBundles(DeferredBundles::AreHere);
        *answer = 1;
    } else {
        const auto yes = [answer] {
            TellOfDeferredBundles(DeferredBundles::AreWanted);
            *answer = 1;
        };
        const auto no = [answer] {
            *answer = 0;
            TellOfDeferredBundles(DeferredBundles::AreRefused);
        };
        const std::string question = Text::Replace(Text::Replace(cText::GetText(DownloadQuestionText), "{list}", names),
                                                   "{size_mb}", CommonUtil::ConvertBytesToMBText(downsize));
        AskAboutBundles(question, yes, no);
    }
    while (*answer == -1) co_yield nullptr;
    if (selectExec) selectExec(*answer);
}

// Deferred bundles.

Names BundlePatchManager::GetAssetListForBundleVersion(const std::vector<Group>& clientAssetBundleGroupList,
                                                       bool isAfterDown) const {
    Names bundles;
    for (const auto& [name, data] : serverBundleVersionDataDic) {
        // Takes the first given group that lists exactly this name.
        const auto group = std::ranges::find_if(
            clientAssetBundleGroupList, [&](Group each) { return std::ranges::count(each->BundleNameList, name) > 0; });
        if (group == clientAssetBundleGroupList.end() || !data.IsDownloadable()) continue;
        // With isAfterDown set, only groups that have a consent row are kept.
        if (!isAfterDown || AfterDown::GetByKey(*group)) bundles.push_back(name);
    }
    return bundles;
}

Routine BundlePatchManager::DownloadAfter(std::vector<Group> bundleGroupNameList, OnError errorResponse,
                                          OnError fatalErrorResponse) {
    std::vector<const AfterDown*> entries;
    std::string names;
    for (const Group group : bundleGroupNameList) {
        const AfterDown* entry = AfterDown::GetByKey(group);
        // One group without a consent row ends the whole routine before any question, even if the
        // other groups have one.
        if (!entry) co_return;
        entries.push_back(entry);
        names += (names.empty() ? "" : ", ") + entry->NameText();
    }
    if (entries.empty()) co_return;

    const Names bundles = GetAssetListForBundleVersion(bundleGroupNameList, true);
    const int64_t size = GetSizeDownlaodAssets(bundles);
    const auto record = [entries](int answer) {
        for (const AfterDown* entry : entries) entry->SetAfterDownState(answer);
    };
    co_yield ShowMessageDownloadAfter(names, record, size);
    // All entries have just received the same answer, so the first one speaks for all.
    if (entries[0]->AfterDownState() == 1 && !bundles.empty())
        co_yield AssetsDownload(bundles, size, 0, errorResponse, fatalErrorResponse);
}

// Downloading several bundles.

Routine BundlePatchManager::AssetsDownload(Names list, int64_t assetDownSize, int64_t startDownlaodSize,
                                           OnError errorResponse, OnError fatalErrorResponse) {
    // Counts the downloads started, while assetDownCount counts those finished. Only OnFetched
    // raises the latter, so a failed bundle still counts as running until a retry succeeds.
    int downDataMaxCount = 0;
    assetDownCount = 0;
    // With 100 bytes done before and 400 to fetch, the reports run from 100 to 500.
    const int64_t totalBytes = assetDownSize + startDownlaodSize;
    uniqueProgress.clear();
    byteProgress.clear();
    const auto report = [&] { OnAssetByteProgressUpdate(startDownlaodSize + GetBytesDownloaded(), totalBytes); };

    for (const std::string& name : list) {
        // DownAssetBundle enters the name in uniqueProgress at once, so a name that appears twice
        // in the list is started only once.
        if (AssetBundle_Contains(name) || uniqueProgress.contains(name)) continue;
        for (; downDataMaxCount - assetDownCount > SourceOfBundles().mostAtOnce; co_yield nullptr) report();
        DownAssetBundle(name, errorResponse, fatalErrorResponse);
        downDataMaxCount++;
    }
    for (; assetDownCount < downDataMaxCount; co_yield nullptr) report();
    StopAssetDownloads();
    // Bundles skipped above add no bytes, so the sum can stay below the total. This last report
    // fills the bar.
    OnAssetByteProgressUpdate(totalBytes, totalBytes);
}

int64_t BundlePatchManager::GetBytesDownloaded() const {
    int64_t sum = 0;
    for (const auto& [name, bytes] : byteProgress) sum += bytes;
    return sum;
}

// Adds up the fractions and cuts off the rest: two finished bundles and one at 0.7 give 2.
int BundlePatchManager::GetSubProgress() const {
    float sum = 0;
    for (const auto& [name, fraction] : uniqueProgress) sum += fraction;
    return static_cast<int>(sum);
}

// Downloading one bundle.

struct BundlePatchManager::Fetch {
    std::string name, address;
    // A copy, because the server's list may be replaced while the download runs.
    BundleVersionData version;
    OnError errorResponse, fatalErrorResponse;
};

void BundlePatchManager::DownAssetBundle(const std::string& bundleName, OnError errorResponse,
                                         OnError fatalErrorResponse) {
    // Only names of known groups may become part of the URL.
    const BundleVersionData* version = findAssetBundleName(bundleName) ? VersionOf(bundleName) : nullptr;
    // Also reached by a retry if the name has left the server's list in the meantime.
    if (!version) throw KeyError(bundleName + " is no bundle of the server's list");
    // Only the address is in lower case. The cache, the preferences and the progress maps use the
    // name as listed.
    const Fetch fetch{bundleName, SourceOfBundles().address + Text::ToLower(bundleName), *version,
                      std::move(errorResponse), std::move(fatalErrorResponse)};
    // The size is a double because a float holds whole numbers exactly only up to 16777216, which
    // a bundle's size in bytes can exceed. At 0.25, a bundle of 2000000 bytes counts as 500000.
    const auto progress = Bound(this, [this, bundleName, size = static_cast<double>(version->Size)](float fraction) {
        uniqueProgress[bundleName] = fraction;
        byteProgress[bundleName] = static_cast<int64_t>(size * fraction);
    });
    // Registers the name before the request starts, and sets a retried bundle back to zero.
    progress(0);
    disposeList.Add(BundleCache::Fetch({bundleName, fetch.address, version->HASH, version->Size}, progress)
                        .TimeOut(60 * 60)
                        .Subscribe(this, [this, fetch](const auto& bundle) { OnFetched(fetch, bundle); },
                                   [this, fetch](const Failure& failure) { OnFetchFailed(fetch, failure); }));
}

void BundlePatchManager::OnFetched(const Fetch& fetch, std::shared_ptr<AssetBundle> bundle) {
    const BundleVersionData& version = fetch.version;
    // The saved hash records which version this device has. The list entry gets the same hash
    // below, so the bundle also counts as downloaded before without a new list.
    Preferences::SetText(fetch.name, version.HASH.ToString());
    Preferences::Save();
    uniqueProgress[fetch.name] = 1;
    // The same condition decides in GetSizeDownlaodAssets whether the size is part of the total.
    if (version.NeedsDownload()) byteProgress[fetch.name] = version.Size;
    assetDownCount++;
    if (!AssetBundle_Contains(fetch.name)) AssetBundle_Add(std::move(bundle), fetch.name);
    // Looked up again because the list may have changed during the download, and the name may be
    // gone from it.
    if (BundleVersionData* listed = VersionOf(fetch.name))
        *listed = {version.Version, version.HASH, version.Size, version.HASH.ToString()};
    OnAssetDownloadSuccessEvent(fetch.name);
}

// The default hash replaces the saved one first, whatever the cause. The order of the cases
// matters: fatal errors come before the automatic retries, and errorResponse hears only of what is
// left, not of CRC mismatches or timeouts.
void BundlePatchManager::OnFetchFailed(const Fetch& fetch, const Failure& failure) {
    Preferences::SetText(fetch.name, defaultHashValue.ToString());
    const std::string error = failure.Message();
    const auto says = [&](std::string_view part) { return error.find(part) != error.npos; };
    const auto log = [&](const char* start) { Debugs::LogError(start, error, " ", fetch.address); };
    // Keeps both handlers but reads the version anew, so a retry uses the list as it is by then.
    const auto again =
        Bound(this, [this, fetch] { DownAssetBundle(fetch.name, fetch.errorResponse, fetch.fatalErrorResponse); });

    // Neither of these two errors is retried. A fatalErrorResponse takes over completely; without
    // one, the error is logged and RestartForBundles is called with a matching text.
    const bool isLoadedTwice = says("A file of the same name is already loaded from another AssetBundle.");
    if (isLoadedTwice || says("could not be loaded because it references scripts that are not compatible with the "
                              "currently loaded ones.")) {
        if (fetch.fatalErrorResponse) return fetch.fatalErrorResponse(fetch.name, error);
        log("error: ");
        RestartForBundles(isLoadedTwice ? cText::GetTextMessage(FileInUseText, error) : cText::GetText(AppTooOldText));
    } else if (error.starts_with("CRC Mismatch.")) { // only at the start: a text from the server may contain it
        log("삭제??? error: ");
        Debugs::Log("CRC mismatch error for bundleName ", fetch.name);
        again();
    } else if (failure.As<TimeOutError>()) {
        log("error: ");
        Debugs::Log("진행도 변화가 없어, 자동으로 다운로드를 재시도 합니다.");
        again();
    } else if (fetch.errorResponse) {
        // With a handler, neither a question nor a retry happens here; the caller decides what
        // comes next.
        fetch.errorResponse(fetch.name, error);
    } else {
        log("error: ");
        // Agreeing starts the same bundle again, and declining has no action of its own. The
        // finished count doesn't change meanwhile, so AssetsDownload keeps waiting.
        AskAboutBundles(Format("{0}\n\n{1}", cText::GetText(RefusalTexts::DownloadFailed), fetch.name), again, {});
    }
}
