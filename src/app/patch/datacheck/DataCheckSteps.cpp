#include "app/patch/datacheck/DataCheckSteps.h"

#include "app/patch/datacheck/DBVersionInfo.h"
#include "app/patch/datacheck/GameScene_DataCheck.h"
#include "ground/core/Debugs.h"
#include "ground/data/bundles/BundlePatchManager.h"
#include "ground/data/bundles/BundledConfig.h"
#include "ground/data/db/TableLoading.h"
#include "ground/data/texts/cText.h"
#include "ground/net/NetworkManager.h"
#include "user/services/InAppTracker.h"

static constexpr int PreparingWorldText = 261552;
static constexpr int NotLoadedText = 261553;

void DataCheckStep::RestartApp(int textId) {
    NetworkManager::Instance()->Execute_RestartApp(eNetworkConnectType::DEFAULT, cText::GetText(textId));
}

bool DataCheckStep::CountFailure(const std::string& why) {
    stateDis.Dispose();
    Debugs::LogError("Data check: ", why);
    return ++errCnt <= 2;
}

void DataCheckStep::OfferRetry(int textId, std::function<void()> retry) {
    const std::function<void()> giveUp = [] {
        NetworkManager::Instance()->Execute_RestartApp(eNetworkConnectType::DEFAULT);
    };
    const std::function<void()> confirm = retry ? Bound(this, std::move(retry)) : giveUp;
    NetworkManager::Instance()->Execute_ErrorPopup(cText::GetText(textId), confirm, giveUp);
}

// The bundles.

void AssetDownloadState::Execute() {
    stateDis.Dispose();
    running = true;
    stateDis.Add(BundlePatchManager::Instance()
                     ->PatchStart(DBVersionInfo::BytesToFetch())
                     .Subscribe(this, &AssetDownloadState::OnDownloadEndAssetBundles,
                                [this](const Failure& failure) { OnFailToDownloadAsset(failure); }));
}

void AssetDownloadState::End() {
    if (const auto bundles = BundlePatchManager::Instance(); bundles && std::exchange(running, false))
        bundles->StopAssetDownloads();
    DataCheckStep::End();
}

void AssetDownloadState::OnDownloadEndAssetBundles() {
    running = false;
    try {
        CustomConfig::Init();
    } catch (...) {
        return OnFailToDownloadAsset(Failure::Current());
    }
    NetworkManager::Instance()->isNewRes = false;
    InAppTracker::PatchComplete();
    onComplete();
}

void AssetDownloadState::OnFailToDownloadAsset(const Failure& failure) {
    CountFailure(failure.Message());
    onDataError();
}

// The tables.

void DBPreloadState::Execute() {
    stateDis.Dispose();
    // Read the text now: the workers are about to reload the texts too.
    const auto show = [this, progressString = cText::GetText(PreparingWorldText)](float read) {
        curScene->ChangeLoadingValue(progressString, 0, read, static_cast<float>(eDataManagerType::Count), 1);
    };
    stateDis.Add(ReadAllTables().Subscribe(
        this, show, [this](const Failure& failure) { OnErrorLock(failure); }, [this] { OnFinish(); }));
}

void DBPreloadState::OnFinish() {
    InAppTracker::DataLoadComplete();
    BundlePatchManager::Instance()->OnDownloadEndAssetBundles();
    onComplete();
}

void DBPreloadState::OnErrorLock(const Failure& failure) {
    const bool mayHelp = CountFailure(failure.Message());
    if (!mayHelp) NetworkManager::Instance()->ResetResVer(); // the next check then downloads the tables again
    OfferRetry(NotLoadedText, mayHelp ? StartOver() : nullptr);
}
