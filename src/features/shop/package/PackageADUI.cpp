#include "features/shop/package/PackageADUI.h"

#include "engine/draw/Texture.h"
#include "engine/draw/WebPicture.h"
#include "game/Window.h"
#include "ground/core/edition/Project.h"
#include "ground/core/edition/ProjectSettingInfo.h"
#include "ground/core/settings/UserGameSettings.h"
#include "ground/net/NetworkManager.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/widgets/toolkit/Kit2dSpriteFromTexture.h"
#include "user/requests/CashShopService.h"
#include "user/requests/CostumeWindows.h"
#include "user/requests/GachaShopService.h"
#include "user/requests/Game_Popup_PackageAD.h"

COMPONENT(PackageADUI);

void PackageADUI::NameFields(Fields& f) {
    OrvaneUIPopup::NameFields(f);
    f("imageUrl", imageUrl);
    f("closePackageUI", closePackageUI);
    f("UILink", UILink);
    f("UITab", UITab);
    f("packageImage", packageImage);
    f("loadingTMesh", loadingTMesh);
    f("toggleButtonImage", toggleButtonImage);
    f.Action("LinkPackage", &PackageADUI::LinkPackage);
    f.Action("OnTouchDontSee", &PackageADUI::OnTouchDontSee);
    f.Action("OnClickClose", &PackageADUI::OnClickClose);
}

void PackageADUI::Remember(bool skip) const {
    UserGameSettings::SetSkipPackageAD(skip);
    UserGameSettings::SetPackageADLink(imageUrl);
    UserGameSettings::SetPackageADDate(UserGameSettings::Today());
    UserGameSettings::SaveSettings();
}

void PackageADUI::Init(const OpenRequest& data, bool) {
    OrvaneUIPopup::Init(data, true);
    CloseEvent = data ? RequestAs<Game_Popup_PackageAD>(data).onClose : nullptr;
    // "Don't show again" applies only to the current picture and day.
    if (UserGameSettings::PackageADLink() != imageUrl || UserGameSettings::PackageADDate() != UserGameSettings::Today())
        Remember(false);
    if (UserGameSettings::SkipPackageAD() || closePackageUI || imageUrl.empty()) return Close();
    curRequest.emplace(Format(NetworkManager::Instance()->orvaneServerInfo.packageImgFormat, imageUrl));
    curRequest->Send();
}

void PackageADUI::OnFrame() {
    if (!curRequest) return;
    const int percent = static_cast<int>(std::max(curRequest->Progress(), 0.f) * 100);
    loadingTMesh->SetText(Format("{0}%", percent));
    if (curRequest->IsDone()) ShowImage(*std::exchange(curRequest, {}));
}

/// If the picture can't be loaded, closes the advert, so that the next window can open.
void PackageADUI::ShowImage(const WebRequest& answer) {
    if (!answer.Error().empty()) return Close();
    std::shared_ptr<Texture> picture;
    try {
        picture = TextureFromWeb(answer.Bytes());
    } catch (const std::exception&) {
        return Close();
    }
    loadingTMesh->Object().SetActive(false);
    packageImage->Object().SetActive(true);
    packageImage->Create({.pixelsPerMeter = 7.5f}, picture, SpriteAnchor::MiddleCenter);
}

Ref<OrvaneUIControl> PackageADUI::OpenLink() const {
    switch (UILink) {
    case linkUI::BueatyShop: return Window_Beauty_Shop::Open(BeautyShopType{UITab});
    case linkUI::GachaShop: return OrvaneUIManager::OpenUIControl(GachaShopService::GetCurrentGachaShopUIType());
    case linkUI::CashShop: return OrvaneUIManager::OpenUIControl(CashShopService::GetCurrentCashShopUIType());
    case linkUI::PackageShop: return OrvaneUIManager::OpenUIControl(UIControlType::WINDOW_PACKAGESHOP);
    case linkUI::EventPage: return OrvaneUIManager::OpenUIControl(UIControlType::GAME_POPUP_EVENTBOARD);
    }
    return nullptr;
}

void PackageADUI::LinkPackage() {
    constexpr int webShopText = 263398;
    const auto edition = Project::curProjectInfo();
    if (edition && edition->isWebShop && UILink == linkUI::PackageShop) return OrvaneUIManager::YesPopup(webShopText);
    if (std::exchange(closeFlag, true)) return;
    if (const auto window = OpenLink()) window->OnClose.Add(nullptr, std::exchange(CloseEvent, {}));
    Close();
}

void PackageADUI::OnTouchDontSee() {
    if (std::exchange(closeFlag, true)) return;
    toggleButtonImage->SetActive(true);
    Remember(true);
    Close();
}

void PackageADUI::OnClickClose() {
    if (!std::exchange(closeFlag, true)) Close();
}

bool PackageADUI::OnClickBackBtn() {
    OnClickClose();
    return false;
}

void PackageADUI::Close() {
    curRequest.reset();
    const auto next = std::exchange(CloseEvent, {});
    OrvaneUIPopup::Close();
    if (next) next();
}
