#pragma once
#include "engine/net/WebRequest.h"
#include "ground/core/NamedEnum.h"
#include "ground/ui/framework/windows/OrvaneUIPopup.h"

class CustomTextMesh;
class Kit2dSpriteFromTexture;

/// Advertises packages on entering the game with a picture, which leads to a shop.
class PackageADUI : public OrvaneUIPopup {
public:
    NAMED_MEMBER_ENUM(linkUI, int, BueatyShop, GachaShop, CashShop, PackageShop, EventPage)

    // Of the template.
    std::string imageUrl; // the picture's file name on the server; empty: there is nothing to advertise
    bool closePackageUI = false;
    linkUI UILink = linkUI::PackageShop;
    int UITab = 0; // of the beauty shop

    Ref<Kit2dSpriteFromTexture> packageImage;
    Ref<CustomTextMesh> loadingTMesh; // how much of the picture has come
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
    bool closeFlag = false; // only the first touch counts
    std::optional<WebRequest> curRequest;
};
