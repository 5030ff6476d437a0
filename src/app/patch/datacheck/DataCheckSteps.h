#pragma once
#include "app/patch/datacheck/DBVersionInfo.h"
#include "engine/Observable.h"

class GameScene_DataCheck;
class GSObject;
struct WebError;

/// One step of the data check. Each start of the check makes its steps anew.
class DataCheckStep : public Mortal {
public:
    virtual ~DataCheckStep() = default;
    Ref<GameScene_DataCheck> curScene;
    std::function<void()> onComplete;  // the next step
    std::function<void()> onDataError; // when trying again won't help

    /// Starts it, or starts it over.
    virtual void Execute() = 0;
    /// Nothing more is heard of it.
    virtual void End() {
        stateDis.Dispose();
        EndLife();
    }

    static void RestartApp(int textId); // after the player has read why

protected:
    /// Stops the step's work and logs why; true for the first two failures.
    bool CountFailure(const std::string& why);
    /// Confirming runs `retry`; cancelling, or confirming without one, leads to the title.
    void OfferRetry(int textId, std::function<void()> retry);
    std::function<void()> StartOver() { return [this] { Execute(); }; }

    Subscriptions stateDis;
    int errCnt = 0;
};

/// Drops the main files that have changed since they were installed, and marks what must be downloaded.
class DBHashCheckState : public DataCheckStep {
public:
    void Execute() override;
    /// Of the file as it is, in the form in which it is saved; none without a file. For any thread.
    static std::optional<std::string> HashText(const OrvaneMainDBType& db);

private:
    Observable<int> CheckDBHashAsObservable(const OrvaneMainDBType* db);
    void OnResults(const std::vector<int>& sound);
    void OnError(const Failure& failure);
    void ShowProgress();
    int progress = 0;
};

/// Asks the player, then downloads and installs the marked files, group by group.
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
    int64_t totalDownloadSize = 0; // with the bundles
    int downloadCount;             // files in a group
};

/// Fetches every bundle, from the network or the cache.
class AssetDownloadState : public DataCheckStep {
public:
    void Execute() override;
    void End() override;

private:
    void OnDownloadEndAssetBundles();
    void OnFailToDownloadAsset(const Failure& failure);
    bool running = false;
};

/// Reads all tables.
class DBPreloadState : public DataCheckStep {
public:
    void Execute() override;

private:
    void OnFinish();
    void OnErrorLock(const Failure& failure);
};
