#pragma once
#include "app/patch/datacheck/DBVersionInfo.h"
#include "engine/Observable.h"

class GameScene_DataCheck;
class GSObject;
struct WebError;

/// A step of the data check. Each data check creates new steps.
class DataCheckStep : public Mortal {
public:
    virtual ~DataCheckStep() = default;
    Ref<GameScene_DataCheck> curScene;
    std::function<void()> onComplete;  // starts the next step
    std::function<void()> onDataError; // called for errors that a retry can't fix

    /// Starts or restarts the step.
    virtual void Execute() = 0;
    /// Stops the step; its callbacks aren't called any more.
    virtual void End() {
        stateDis.Dispose();
        EndLife();
    }

    static void RestartApp(int textId); // restarts the app after showing this text

protected:
    /// Stops the step and logs the reason. True for the first two failures.
    bool CountFailure(const std::string& why);
    /// Shows an error. OK calls `retry`; without `retry`, or after Cancel, the app returns to the title screen.
    void OfferRetry(int textId, std::function<void()> retry);
    std::function<void()> StartOver() { return [this] { Execute(); }; }

    Subscriptions stateDis;
    int errCnt = 0;
};

/// Deletes database files that have changed since they were installed, and marks what has to be downloaded.
class DBHashCheckState : public DataCheckStep {
public:
    void Execute() override;
    /// The hash of the current file, as it is saved; nullopt if there is no file. Can be called from any thread.
    static std::optional<std::string> HashText(const OrvaneMainDBType& db);

private:
    Observable<int> CheckDBHashAsObservable(const OrvaneMainDBType* db);
    void OnResults(const std::vector<int>& sound);
    void OnError(const Failure& failure);
    void ShowProgress();
    int progress = 0;
};

/// Asks the player, then downloads and installs the marked files in groups.
class DBDownloadState : public DataCheckStep {
public:
    DBDownloadState();
    void Execute() override;

private:
    void TakeLanguageFiles(const GSObject& reply);
    void Internal_Download_Process();
    void Ask();
    void OnConfirm(bool needMiniGame);
    void OnDecline();
    void DownloadProcess();
    void InstallGroup();
    void OnFinish();
    void OnWWWError(const WebError& error);
    void OnError(const Failure& failure);
    void OnWriteErrorLock(const Failure& failure);
    void ShowProgress();
    void ResetProgress();

    DBVersionInfo::List totalDownloadList;
    std::vector<DBVersionInfo::List> downloadList;
    size_t curGroupID = 0;
    int64_t totalDownloadSize = 0; // including the bundles
    int downloadCount;             // number of files in a group
};

/// Downloads all bundles, or takes them from the cache.
class AssetDownloadState : public DataCheckStep {
public:
    void Execute() override;
    void End() override;

private:
    void OnDownloadEndAssetBundles();
    void OnFailToDownloadAsset(const Failure& failure);
    bool running = false;
};

/// Loads all tables.
class DBPreloadState : public DataCheckStep {
public:
    void Execute() override;

private:
    void OnFinish();
    void OnErrorLock(const Failure& failure);
};
