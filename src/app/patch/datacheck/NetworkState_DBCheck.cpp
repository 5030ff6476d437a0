#include "app/patch/datacheck/NetworkState_DBCheck.h"

#include "app/patch/MinigameLoader.h"
#include "app/patch/datacheck/DBDownloadInfo.h"
#include "app/patch/datacheck/GameScene_DataCheck.h"
#include "app/patch/datacheck/Installation.h"
#include "engine/net/WebRequest.h"
#include "ground/core/Debugs.h"
#include "ground/data/bundles/AssetBundleDownLoadInfo.h"
#include "ground/data/texts/CommonUtilText.h"
#include "ground/data/texts/CustomUtilsText.h"
#include "ground/data/texts/RefusalTexts.h"
#include "ground/data/texts/cText.h"
#include "ground/net/NetworkManager.h"
#include "ground/net/Protocol.h"
#include "ground/net/SocketInfo.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/scenes/GameSceneManager.h"
#include "user/services/InAppTracker.h"

static constexpr int PlayMeanwhileText = 264141;
static constexpr int DamagedListText = 263454;
static constexpr int WillDownloadText = 263983;
static constexpr int MobileChargesText = 263985;

using Info = std::shared_ptr<IDownloadInfo>;

static Observable<Info> FetchVersions() {
    const Observable<std::shared_ptr<GSObject>> reply([](const Observer<std::shared_ptr<GSObject>>& out) {
        const auto request = std::make_shared<GSObject>();
        request->PutShort("e", *DBVersionInfo::clientResVer);
        const auto answered = [out](bool isSuccess, const auto& body, const ResultCode*) {
            if (!isSuccess) return out.Fail(FormatError("the server names no versions"));
            out.Next(body);
            out.Complete();
        };
        if (!Protocol::RESOURCE_VERSION->Send(request, answered)) throw NotSupportedError("no connection");
    });
    return reply.Select(
        [](const auto& body) -> Info { return std::make_shared<DBDownloadInfo>(DBDownloadInfo::FromGSObject(*body)); });
}

static Observable<Info> FetchPatchList(const std::string& url) {
    return WebRequest::Get(CustomUtils::URLNoCache(url)).TimeOut(60).Select([](const std::string& text) -> Info {
        return std::make_shared<AssetBundleDownLoadInfo>(AssetBundleDownLoadInfo::FromText(text));
    });
}

void NetworkState_DBCheck::Init(NetworkManager& manager) {
    NetworkBaseState::Init(manager);
    lServer = manager.socketInfoDatas.Find(eSocketType::GAME);
    if (lServer)
        lServer->serverClient.OnConnectionLost.Add(this, [this](auto&) {
            netManager->SetNetState(NetworkStateType::None);
        });
    // The workers of a cancelled check may still be writing files.
    Installation::Idle().Then(this, [this] { Begin(); });
}

void NetworkState_DBCheck::End() {
    EndSteps();
    NetworkBaseState::End();
}

void NetworkState_DBCheck::Begin() {
    const auto scene = As<GameScene_DataCheck>(GameSceneManager::Instance()->GameScene_Base);
    scene->InitDownloadProgress();

    DBVersionInfo::dbList->clear();
    for (const OrvaneDataDBType& type : OrvaneDataDBType::GetValues())
        DBVersionInfo::dbList->push_back(std::make_shared<DBVersionInfo>(&type));
    *DBVersionInfo::clientResVer = static_cast<int16_t>(OrvaneMainDBType::mdbVer());
    MakeSteps(scene);

    WhenAll(std::vector{FetchVersions(), FetchPatchList(netManager->orvaneServerInfo.assetPatchListURL)})
        .Subscribe(this, &NetworkState_DBCheck::OnFinishFetchDownloadInfos,
                   [this](const Failure& failure) { OnFailToFetchDownloadInfos(failure); });
}

void NetworkState_DBCheck::MakeSteps(Ref<GameScene_DataCheck> scene) {
    steps.clear();
    const auto add = [&](std::unique_ptr<DataCheckStep> step, std::function<void()> onDataError) {
        step->curScene = scene;
        step->onDataError = std::move(onDataError);
        step->onComplete = [this] { GotoNextState(); };
        if (!steps.empty()) steps.back()->onComplete = [next = step.get()] { next->Execute(); };
        steps.push_back(std::move(step));
    };
    const auto giveUp = [] { DataCheckStep::RestartApp(RefusalTexts::SomethingWentWrong); };
    add(std::make_unique<DBHashCheckState>(), [this] { OnDBError(); });
    add(std::make_unique<DBDownloadState>(), giveUp);
    add(std::make_unique<AssetDownloadState>(), giveUp);
    add(std::make_unique<DBPreloadState>(), giveUp);
}

void NetworkState_DBCheck::EndSteps() {
    for (const auto& step : steps) step->End();
}

void NetworkState_DBCheck::OnFinishFetchDownloadInfos(const Infos& infos) {
    try {
        SetResourceInfo(dynamic_cast<DBDownloadInfo&>(*infos[0]));
        BundlePatchManager::Instance()->SetDownloadInfo(dynamic_cast<AssetBundleDownLoadInfo&>(*infos[1]).Items);
    } catch (...) {
        return OnFailToFetchDownloadInfos(Failure::Current());
    }
    steps.front()->Execute();
}

void NetworkState_DBCheck::OnFailToFetchDownloadInfos(const Failure& failure) {
    Debugs::LogError("Data check: ", failure.Message());
    DataCheckStep::RestartApp(failure.As<CannotParseAssetPatchList>() ? DamagedListText
                                                                      : RefusalTexts::SomethingWentWrong);
}

void NetworkState_DBCheck::SetResourceInfo(const DBDownloadInfo& info) {
    netManager->SetAES_KEY(lServer->GetDecrypt(info.AESKey));
    netManager->SetAES_IV(lServer->GetDecrypt(info.AESIV));
    *DBVersionInfo::serverResVer = info.ResourceVersion;
    for (const DBDownloadInfo::Item& item : info.Items) {
        const auto db = DBVersionInfo::Find(item.Type);
        db->isServerDB = item.IsServerDB;
        db->Update(item.ServerVersion, item.IsUseZip(), item.Size, item.ZipSize);
    }
}

void NetworkState_DBCheck::OnDBError() {
    Debugs::LogError("DB_ERROR");
    EndSteps();
    Engine::Post(Bound(this, [this] { Begin(); })); // in the next frame, as one of the steps is calling this
}

void NetworkState_DBCheck::GotoNextState() {
    OrvaneMainDBType::GameDB->CloseDB();
    OrvaneMainDBType::ClientDB->CloseDB();
    Resources::ReleaseUnused();
    if (*MinigameLoader::IsPlayingMinigame) netManager->OnEndOfDownloadResourcesForMiniGame();
    else netManager->SetNetState(NetworkStateType::Lobby);
    netManager->OnEndOfDownloadResourcesForMiniGame.Clear();
}

void NetworkState_DBCheck::AlertAdditionalSize(int64_t size, std::function<void()> onConfirm,
                                               std::function<void()> onCancel, bool needMiniGame) {
    if (size == 0) return onConfirm();
    std::string message = Format(cText::GetText(needMiniGame ? PlayMeanwhileText : WillDownloadText),
                                 CommonUtil::ConvertBytesToMBText(size));
    if (Device::NetworkReachability() == Device::Reachability::MobileData)
        message += "\n" + cText::GetText(MobileChargesText);
    InAppTracker::ShowPatchDownloadPopup();
    if (needMiniGame) OrvaneUIManager::YesPopup(message, std::move(onConfirm));
    else OrvaneUIManager::YesNoPopup(message, std::move(onConfirm), std::move(onCancel));
}

void NetworkState_DBCheck::StartMinigame() { SceneObject::Create("MinigameLoader")->Add<MinigameLoader>(); }
