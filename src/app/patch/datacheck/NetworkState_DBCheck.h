#pragma once
#include "app/patch/datacheck/DataCheckSteps.h"
#include "ground/net/NetworkBaseState.h"

struct DBDownloadInfo;

/// Between the sign-in and the lobby: asks for the versions, checks the installed files, downloads tables and bundles,
/// and reads the tables.
class NetworkState_DBCheck : public NetworkBaseState {
public:
    void Init(NetworkManager& manager) override;
    void End() override;

    /// Asks whether so many bytes may be downloaded; with the minigame it only tells. Nothing is asked for 0.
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

    std::vector<std::unique_ptr<DataCheckStep>> steps; // in their order
};
