#pragma once
#include "app/patch/datacheck/DataCheckSteps.h"
#include "ground/net/NetworkBaseState.h"

struct DBDownloadInfo;

/// The data check between sign-in and lobby: requests the versions, checks the installed files, downloads tables and
/// bundles, and loads the tables.
class NetworkState_DBCheck : public NetworkBaseState {
public:
    void Init(NetworkManager& manager) override;
    void End() override;

    /// Asks whether to download this many bytes. If the minigame is going to start, the player can only confirm. For 0
    /// bytes the player isn't asked, and `onConfirm` is called immediately.
    static void AlertAdditionalSize(int64_t size, std::function<void()> onConfirm, std::function<void()> onCancel,
                                    bool needMiniGame);
    static void StartMinigame();

private:
    using Infos = std::vector<std::shared_ptr<struct IDownloadInfo>>;
    void Begin();
    void MakeSteps(Ref<GameScene_DataCheck> scene);
    void EndSteps();
    void OnFinishFetchDownloadInfos(const Infos& infos);
    void OnFailToFetchDownloadInfos(const Failure& failure);
    void SetResourceInfo(const DBDownloadInfo& info);
    void OnDBError();
    void GotoNextState();

    std::vector<std::unique_ptr<DataCheckStep>> steps; // in the order of their execution
};
