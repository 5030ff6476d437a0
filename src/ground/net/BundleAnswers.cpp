#include "engine/device/AppFolders.h"
#include "ground/data/bundles/BundleQuestions.h"
#include "ground/data/texts/ButtonTexts.h"
#include "ground/data/texts/cText.h"
#include "ground/net/NetworkManager.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"

IMPLEMENT_HOOK(SourceOfBundles, [] {
    const OrvaneServerInfo& server = NetworkManager::Instance()->orvaneServerInfo;
    const bool isPackaged = server.assetBundleMode == E_AssetBundleType::StreamingAsset;
    return BundleSource{isPackaged ? "file:///" + AppFolders::Packaged() + "/" : server.assetDownURL,
                        server.maxAssetSimultaneousDownload};
});

using Tap = std::function<void()>;
IMPLEMENT_HOOK(AskAboutBundles, [](const std::string& message, Tap yes, Tap no) {
    const std::string ok = cText::GetText(ButtonTexts::Ok), cancel = cText::GetText(ButtonTexts::Cancel);
    if (no) OrvaneUIManager::YesNoPopup(message, yes, no, ok, cancel, UIPriorType::system);
    else OrvaneUIManager::YesPopup(message, yes, UIPriorType::system);
});

IMPLEMENT_HOOK(RestartForBundles, [](const std::string& message) {
    NetworkManager::Instance()->Execute_RestartApp(eNetworkConnectType::DEFAULT, message);
});
