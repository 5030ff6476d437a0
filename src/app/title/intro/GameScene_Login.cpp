#include "app/title/intro/GameScene_Login.h"

#include "app/title/intro/IntroUIStateData.h"
#include "engine/device/Device.h"
#include "engine/device/KeepsUniqueId.h"
#include "engine/device/ProtectedStorage.h"
#include "ground/core/ValueSets.h"
#include "ground/core/config/CustomConfig.h"
#include "ground/core/config/DefaultConfigSetting.h"
#include "ground/data/tables/cResource.h"
#include "ground/data/texts/cText.h"
#include "ground/net/NetworkManager.h"
#include "ground/net/SDKManager.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "user/requests/AccountInputRequests.h"
#include "user/services/InAppTracker.h"
#include "user/services/SocialNetworkManager.h"

static constexpr int UseLinkedEmailText = 262452, CantSaveText = 290855;

COMPONENT(GameScene_Login);

static constexpr auto GoBack = &IntroUIStateData::PrevState;

static void SignIn(const auto&... who) {
    SDKManager::Instance()->SetUserSdkInfo(std::make_shared<OrvaneUserSDKInfo>(who...));
}

void GameScene_Login::OnStart() { NetworkManager::Instance(); }

bool GameScene_Login::HasUnlinkedAccount() {
    return !SDKManager::IsNewAccount() && SocialNetworkManager::userSocialNetworks().empty();
}

void GameScene_Login::ConnectToServer() {
    using enum ePlatformType;
    if (!Device::KeepsUniqueId()) // without a saved id, the guest account would be lost at the next start
        return NetworkManager::Instance()->Execute_ErrorPopup(cText::GetText(CantSaveText),
                                                              Bound(this, [this] { ConnectToServer(); }), GoBack);
    switch (const ePlatformType type = selectedPlatformType.Value()) {
    case LINE: case FACE_BOOK: case GOOGLE_PLAY: case GAME_CENTER: case POLL_WORTH: case TWITTER:
        return SignInWith({type});
    case INPUT_LOGIN:
        return SignIn(OrvaneUserSDKInfo::SavedLoginID(), ProtectedStorage::GetText(cResource::LatestLoginPWDKey), type);
    case EMAIL:
        OrvaneUIManager::YesNoPopup(cText::GetText(UseLinkedEmailText), Bound(this, [this] { AskForEmailAccount(); }),
                                    GoBack);
        return;
    case GUEST_MIGRATE:
        if (!CustomConfig::DefaultConfigSetting()->EnableDeviceChange()) return;
        OrvaneUIManager::OpenUIControl(
            UIControlType::COMMON_POPUP_INPUT_LOGIN_ACCOUNT_KEY,
            std::make_shared<CommonPopup_Input_LoginAccountKey>(
                [](auto key, auto passKey) { SignIn(key, passKey, GUEST_MIGRATE); }, GoBack));
        return;
    case GUEST_LOGIN: SignIn(type); return InAppTracker::SignUp(TextOf(type));
    case NONE:
    case GUEST_INPUT:
    case LOGIN_TXT: return;
    }
}

void GameScene_Login::AskForEmailAccount() {
    const auto commit = Bound(this, [this](const std::string& id, const std::string& password) {
        SignInWith({ePlatformType::EMAIL, {id, password}});
    });
    OrvaneUIManager::OpenUIControl(UIControlType::COMMON_POPUP_INPUT_LOGIN_ACCOUNT,
                                   std::make_shared<CommonPopup_Input_LoginAccount>(commit, GoBack));
}

void GameScene_Login::SignInWith(const SocialNetworkConfiguration& config) {
    const auto answered = [type = config.type](bool result, const std::string& msg, const auto&) {
        if (result || type == ePlatformType::EMAIL) InAppTracker::SignUp(TextOf(type));
        if (result) SignIn(type);
        else NetworkManager::Instance()->Execute_ErrorPopup(msg, GoBack, {});
    };
    SocialNetworkManager::AddSocialNetwork(config, Bound(this, answered));
}
