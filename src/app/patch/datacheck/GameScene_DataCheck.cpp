#include "app/patch/datacheck/GameScene_DataCheck.h"

#include "app/title/intro/IntroUI.h"
#include "engine/Format.h"
#include "engine/Lerp.h"
#include "ground/core/edition/Project.h"
#include "ground/data/bundles/BundlePatchManager.h"
#include "ground/data/texts/CommonUtilText.h"
#include "ground/data/texts/FilledText.h"
#include "ground/data/texts/cText.h"
#include "ground/net/NetworkManager.h"
#include "ground/ui/framework/manager/UIControlType.h"

static constexpr int UpToDateText = 261557;
static constexpr int DownloadingText = 262799;

COMPONENT(GameScene_DataCheck);

void GameScene_DataCheck::OnWake() {
    GameScene_Base::OnWake();
    sceneUI = As<IntroUI>(CreateUI(UIControlType::GetIntroUIType(Project::currentType())));
}

void GameScene_DataCheck::OnStart() {
    NetworkManager::Instance()->CheckResServer();
    NetworkManager::Instance()->SetNetState(NetworkStateType::DB_Check);
}

void GameScene_DataCheck::OnDestroy() {
    if (sceneUI) std::exchange(sceneUI, nullptr)->CloseIfNotDestoried();
}

void GameScene_DataCheck::InitDownloadProgress() {
    sceneUI->OnStartDownLoad();
    auto& bundleBytes = BundlePatchManager::Instance()->OnAssetByteProgressUpdate;
    bundleBytes.RemoveOwner(this); // the data check may have been restarted
    bundleBytes.Add(this, [this](int64_t current, int64_t total) { ChangeLoadingValue(current, total); });
    loadingTxt.SetValue("");
    loadingValue.SetValue("0%");
    loadingPer.SetValue(0);
}

void GameScene_DataCheck::ChangeLoadingValue(const std::string& s, float start, float cur, float total, float end) {
    const float done = std::fmin(std::fmax(cur, 0.f), total);
    loadingTxt.SetValue(total == 0 ? s : Format("{0} ({1:F0}/{2:F0})", s, done, total));
    loadingPer.SetValue(Clamp01(total == 0 ? start : cur / total * end + start));
    loadingValue.SetValue(Format(" {0:P2}", loadingPer.Value()));
}

void GameScene_DataCheck::ChangeLoadingValue(int64_t current, int64_t total) {
    if (current > total && sceneUI) sceneUI->SetDownloadTip(cText::GetText(1800015));
    if (total == 0) {
        loadingTxt.SetValue(cText::GetText(UpToDateText));
        loadingPer.SetValue(1);
        loadingValue.SetValue(Format("{0:P0}", 1));
        return;
    }
    loadingTxt.SetValue(FilledText(DownloadingText, {{"{count}", CommonUtil::ConvertBytesToMBText(current)},
                                                     {"{max_count}", CommonUtil::ConvertBytesToMBText(total)}}));
    loadingPer.SetValue(Clamp01(static_cast<float>(current) / static_cast<float>(total)));
    loadingValue.SetValue(Format("{0:P2}", loadingPer.Value()));
}
