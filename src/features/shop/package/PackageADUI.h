#pragma once
#include "engine/net/WebRequest.h"
#include "ground/core/NamedEnum.h"
#include "ground/ui/framework/windows/OrvaneUIPopup.h"

class CustomTextMesh;
class Kit2dSpriteFromTexture;

/// An advert for packages, shown when the player enters the game. Tapping its picture opens a shop.
class PackageADUI : public OrvaneUIPopup {
public:
    NAMED_MEMBER_ENUM(linkUI, int, BueatyShop, GachaShop, CashShop, PackageShop, EventPage)

    // Set by the template.
    std::string imageUrl; // the picture's file name on the server; empty: no advert
    bool closePackageUI = false;
    linkUI UILink = linkUI::PackageShop;
    int UITab = 0; // the tab to open in the beauty shop

    Ref<Kit2dSpriteFromTexture> packageImage;
    Ref<CustomTextMesh> loadingTMesh; // download progress in percent
    Ref<SceneObject> toggleButtonImage;

    void Init(const OpenRequest& data, bool bInitLocalPos) override;
    void Close() override;
    bool OnClickBackBtn() override;
    void NameFields(Fields& f) override;
    void OnFrame() override;

private:
    void ShowImage(const WebRequest& answer);
    void LinkPackage();
    void OnTouchDontSee();
    void OnClickClose();
    void Remember(bool skip) const;
    Ref<OrvaneUIControl> OpenLink() const;
    std::function<void()> CloseEvent;
    bool closeFlag = false; // so that only the first tap counts
    std::optional<WebRequest> curRequest;
};
