#include "game/hud/ExtraDownloadUI.h"

#include "engine/Fields.h"
#include "engine/PerRun.h"
#include "engine/sprites/Kit2dSprite.h"
#include "game/hud/BattleFieldUI.h"
#include "ground/core/Debugs.h"
#include "ground/data/bundles/BundlePatchManager.h"
#include "ground/data/texts/ClientText.h"
#include "ground/data/texts/RefusalTexts.h"
#include "ground/data/texts/cText.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/scenes/GameSceneManager.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "ground/ui/widgets/toolkit/Kit2dUIItem.h"
#include "user/badges/Notices.h"
#include "user/services/InAppTracker.h"

COMPONENT(ExtraDownloadUI);

using ClientTextExtensions::GetText;

static constexpr int VoicesReadyText = 264060;

IMPLEMENT_HOOK(TellOfDeferredBundles, [](DeferredBundles now) {
    if (now == DeferredBundles::AreHere) return WarnInField(VoicesReadyText);
    if (now == DeferredBundles::AreWanted) return InAppTracker::DownloadVoiceFromLogin();
    if (const auto widget = BattleFieldUI::Instance()->ExtraDownloadUI) widget->CancelUpdate();
});

void ExtraDownloadUI::NameFields(Fields& f) {
    f("startBtn", _startBtn);
    f("progressRoot", _progressRoot);
    f("progressText", _progressText);
    f("progressBar", _progressBar);
}

void ExtraDownloadUI::OnWake() {
    if (orgBarDim == Vector2{}) orgBarDim = _progressBar->Dimensions();
    _startBtn->OnClick.Add(this, &ExtraDownloadUI::UpdateNewBundle);
}

void ExtraDownloadUI::OnStart() {
    if (!CheckUpdate()) {
        _startBtn->Object().SetActive(false);
        return _progressRoot->SetActive(false);
    }
    BeforeDestroy();
    BundlePatchManager::Instance()->OnAssetByteProgressUpdate.Add(this, &ExtraDownloadUI::UpdateProgress);
}

void ExtraDownloadUI::BeforeDestroy() {
    if (const auto bundles = BundlePatchManager::Instance()) bundles->OnAssetByteProgressUpdate.RemoveOwner(this);
}

std::vector<std::string> ExtraDownloadUI::GetExistList() {
    auto names = AssetBundleGroupName::PublicCVScenario->GetBundleNameToList();
    std::erase_if(names,
                  [](const auto& name) { return !BundlePatchManager::Instance()->HasServerBundleVersion(name); });
    return names;
}

static std::vector<std::string> Missing() {
    auto names = ExtraDownloadUI::GetExistList();
    std::erase_if(names, [](const auto& name) { return BundlePatchManager::Instance()->AssetBundle_Contains(name); });
    return names;
}

bool ExtraDownloadUI::CheckUpdate() { return !Missing().empty(); }
int64_t ExtraDownloadUI::GetNeedSize() { return BundlePatchManager::Instance()->GetSizeDownlaodAssets(Missing()); }

void ExtraDownloadUI::UpdateNewBundle() {
    if (isInUpdate) {
        WarnInField(GetText(ClientText::EXTRA_SOUND_005));
        return;
    }
    const GameScene* scene = GameSceneManager::Instance()->CurScene();
    if (scene == GameScene::Login || scene == GameScene::DataCheck) InAppTracker::DownloadVoiceFromLogin();
    else InAppTracker::DownloadVoiceFromSetting();

    Run(BundlePatchManager::Instance()->DownloadAfter({AssetBundleGroupName::PublicCVScenario}, AskToTryAgain));
}

static PerRun<Routine> download;

void ExtraDownloadUI::Run(Routine routine) {
    isInUpdate = true;
    UpdateProgress(0, 1);
    BundlePatchManager::SetBackgroundLoadPriority(ThreadPriority::Low);
    *download = std::move(routine);
    BundlePatchManager::Instance()->StartRoutine(*download);
}

/// Stops the download until the player agrees to try again. Files that are complete are kept.
void ExtraDownloadUI::AskToTryAgain(const std::string& bundle, const std::string& error) {
    Debugs::LogError("error: ", error, " ", bundle);
    const auto bundles = BundlePatchManager::Instance();
    bundles->StopRoutine(*download);
    bundles->StopAssetDownloads();
    const auto widget = BattleFieldUI::Instance()->ExtraDownloadUI;
    if (!widget) return;
    widget->CancelUpdate();
    const auto again = Bound(widget.Get(), [widget, bundles] {
        if (!widget->isInUpdate) widget->Run(bundles->AssetsDownload(Missing(), GetNeedSize(), 0, AskToTryAgain));
    });
    OrvaneUIManager::YesNoPopup(cText::GetText(RefusalTexts::DownloadFailed) + "\n\n" + bundle, again);
}

void ExtraDownloadUI::UpdateProgress(int64_t progressBytes, int64_t totalBytes) {
    if (!_progressRoot->ActiveSelf()) {
        _startBtn->Object().SetActive(false);
        _progressRoot->SetActive(true);
    }
    const double ratio = totalBytes == 0 ? 1 : static_cast<double>(progressBytes) / static_cast<double>(totalBytes);
    _progressBar->SetDimensions({static_cast<float>(ratio) * orgBarDim.x, orgBarDim.y});
    _progressText->SetText(Format(GetText(ClientText::EXTRA_SOUND_001), static_cast<int>(ratio * 100)));
    if (totalBytes == 0 || progressBytes == totalBytes) HideImmediately();
}

void ExtraDownloadUI::CancelUpdate() {
    HideImmediately();
    _startBtn->Object().SetActive(CheckUpdate());
}

void ExtraDownloadUI::HideImmediately() {
    _progressRoot->SetActive(false);
    isInUpdate = false;
    BundlePatchManager::SetBackgroundLoadPriority(ThreadPriority::BelowNormal);
}
