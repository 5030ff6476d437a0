#include "app/patch/MinigameLoader.h"
#include "app/patch/datacheck/DBDownloadInfo.h"
#include "app/patch/datacheck/GameScene_DataCheck.h"
#include "app/patch/datacheck/Installation.h"
#include "app/patch/datacheck/NetworkState_DBCheck.h"
#include "engine/Text.h"
#include "engine/net/WebRequest.h"
#include "ground/core/Debugs.h"
#include "ground/core/config/CustomConfig.h"
#include "ground/core/config/DefaultConfigSetting.h"
#include "ground/core/settings/UserGameSettings.h"
#include "ground/core/util/CustomUtils.h"
#include "ground/data/bundles/BundlePatchManager.h"
#include "ground/data/texts/cText.h"
#include "ground/net/NetworkManager.h"
#include "ground/net/Protocol.h"
#include "ground/net/SDKManager.h"
#include "ground/net/wire/RecordReader.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "user/services/InAppTracker.h"

static constexpr int QuitWithoutText = 290901, UnstableNetworkText = 261549, NotSavedText = 261551;

static constexpr float GroupTimeOut = 30 * 60;

static NetworkManager& Net() { return *NetworkManager::Instance(); }

DBDownloadState::DBDownloadState() : downloadCount(Net().orvaneServerInfo.maxDBSimultaneousDownload) {}

void DBDownloadState::Execute() {
    stateDis.Dispose();
    curGroupID = 0;
    if (!Net().changeLanguageOnly) return Internal_Download_Process();

    Protocol::RESOURCE_COUNTRY->Send(Bound(this, [this](bool isSuccess, const auto& reply, const ResultCode*) {
        try {
            if (!isSuccess) throw FormatError("the server names no language files");
            TakeLanguageFiles(*reply);
        } catch (const std::exception& error) {
            CountFailure(error.what());
            return onDataError();
        }
        Internal_Download_Process();
    }));
}

void DBDownloadState::TakeLanguageFiles(const GSObject& reply) {
    const RecordReader read("language files", reply);
    const auto versions = read.Objects("4"), files = read.Objects("6");
    for (const auto& db : *DBVersionInfo::dbList) {
        if (!db->IsLanguage() || !db->needUpdate) continue;
        const auto isOfType = [&](const auto& entry) { return entry->GetByte("1") == db->type->Key; };
        const auto version = std::ranges::find_if(versions, isOfType);
        const auto file = std::ranges::find_if(files, [&](const auto& entry) {
            return isOfType(entry) && CountryResInfo(*entry).CountryId == UserGameSettings::LanguageSetting();
        });
        if (version == versions.end() || file == files.end())
            throw FormatError("no " + db->type->tableName() + " in the chosen language");
        const CountryResInfo sizes(**file);
        db->Update((*version)->GetShort("2"), (*version)->ContainsKey("3"), sizes.DataSize, sizes.ZipDataSize);
    }
}

void DBDownloadState::Internal_Download_Process() {
    const auto bundles = BundlePatchManager::Instance();
    totalDownloadSize = bundles->GetSizeDownlaodAssets(bundles->GetDownloadPatchAssetDataList());
    totalDownloadList.clear();
    for (const auto& db : *DBVersionInfo::dbList)
        if (db->needUpdate) {
            totalDownloadList.push_back(db);
            totalDownloadSize += db->DownloadSize();
        }

    Ask();
}

void DBDownloadState::Ask() {
    const bool needMiniGame = totalDownloadSize > 0 && SDKManager::Instance()->IsTossServer &&
                              totalDownloadSize > CustomConfig::DefaultConfigSetting()->MinimumSizeForStartMiniGame();
    NetworkState_DBCheck::AlertAdditionalSize(
        totalDownloadSize, Bound(this, [=, this] { OnConfirm(needMiniGame); }), Bound(this, [this] { OnDecline(); }),
        needMiniGame);
}

void DBDownloadState::OnDecline() {
    OrvaneUIManager::YesNoPopup(cText::GetText(QuitWithoutText), Engine::Quit, Bound(this, [this] { Ask(); }));
}

void DBDownloadState::OnConfirm(bool needMiniGame) {
    if (needMiniGame) {
        if (*MinigameLoader::IsPlayingMinigame) MinigameLoader::DestoryLoader();
        NetworkState_DBCheck::StartMinigame();
    }
    if (totalDownloadSize > 0) InAppTracker::PatchPopupClick();
    downloadList = CustomUtils::splitList(totalDownloadList, std::max(downloadCount, 1));
    Net().isNewRes = !totalDownloadList.empty();
    DownloadProcess();
}

/// Downloads a file into `db->bytes`, and notifies the observer whenever the progress changes.
static Routine FetchBytes(std::shared_ptr<DBVersionInfo> db, Observer<Unit> out) {
    WebRequest request(db->downURL);
    request.AddHeader("Cache-Control: no-cache");
    request.AddHeader("Accept: */*");
    request.Send();
    for (; !request.IsDone(); co_yield nullptr)
        if (request.Progress() > db->downloadProgress) {
            db->downloadProgress = request.Progress();
            out.Next();
        }
    if (!request.Error().empty()) throw WebError(request);
    db->bytes.assign(request.Bytes().begin(), request.Bytes().end());
    db->downloadProgress = 1;
    out.Next();
}

void DBDownloadState::DownloadProcess() {
    stateDis.Dispose();
    if (curGroupID >= downloadList.size()) return OnFinish();

    std::vector<Observable<>> downloads;
    for (const auto& db : downloadList[curGroupID]) {
        if (db->downURL.empty()) {
            CountFailure("the server offers no " + db->type->tableName());
            return onDataError();
        }
        downloads.push_back(FromRoutine<Unit>([db](const Observer<Unit>& out) { return FetchBytes(db, out); })
                                .Do([this](Unit) { ShowProgress(); }));
    }
    const auto failed = [this](const Failure& failure) {
        if (const auto* error = failure.As<WebError>()) OnWWWError(*error);
        else OnError(failure);
    };
    stateDis.Add(WhenAll(downloads).TimeOut(GroupTimeOut).Subscribe(this, &DBDownloadState::InstallGroup, failed));
}

void DBDownloadState::InstallGroup() {
    const auto progress = [this](const Installation::Progress& report) {
        report.db->parsingProgress = report.fraction;
        ShowProgress();
    };
    stateDis.Add(Installation::Of(downloadList[curGroupID], Net().AES_IV())
                     .Subscribe(
                         this, progress, [this](const Failure& failure) { OnWriteErrorLock(failure); },
                         [this] {
                             curGroupID++;
                             DownloadProcess();
                         }));
}

void DBDownloadState::OnFinish() {
    if (!downloadList.empty()) {
        *DBVersionInfo::clientResVer = *DBVersionInfo::serverResVer;
        OrvaneMainDBType::SetmdbVer(*DBVersionInfo::clientResVer);
    }
    Net().changeLanguageOnly = false;
    onComplete();
}

// Half of a file's progress is its download, the other half its installation.
void DBDownloadState::ShowProgress() {
    int64_t current = 0;
    for (const auto& db : totalDownloadList)
        current += static_cast<int64_t>(db->DownloadSize() * (db->downloadProgress + db->parsingProgress) * 0.5f);
    curScene->ChangeLoadingValue(std::min(current, totalDownloadSize), totalDownloadSize); // floats may round up
}

void DBDownloadState::ResetProgress() {
    for (const auto& db : totalDownloadList) db->downloadProgress = db->parsingProgress = 0;
}

static std::string Describe(const WebRequest& request) {
    std::string text = Format("{0} {1}", request.Error(), request.Url());
    if (request.Status() != 0) text += Format(" ({0})", request.Status());
    for (const std::string& header : request.Headers()) {
        const std::string name = Text::ToLower(header.substr(0, header.find(':')));
        const bool isSecret = name.find("cookie") != name.npos || name.find("auth") != name.npos;
        if (!isSecret) text += "\n" + header;
    }
    return text;
}

void DBDownloadState::OnWWWError(const WebError& error) {
    ResetProgress();
    CountFailure(Describe(error.request));
    if (errCnt > 1) return OfferRetry(UnstableNetworkText, [this] { DownloadProcess(); });
    downloadCount = 1; // on a slow connection, download one file at a time
    Execute();
}

void DBDownloadState::OnError(const Failure& failure) {
    ResetProgress();
    if (CountFailure(failure.Message())) OfferRetry(UnstableNetworkText, StartOver());
    else onDataError();
}

void DBDownloadState::OnWriteErrorLock(const Failure& failure) {
    ResetProgress();
    OfferRetry(NotSavedText, CountFailure(failure.Message()) ? StartOver() : nullptr);
}
