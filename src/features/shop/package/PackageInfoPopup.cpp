#include "features/shop/package/PackageInfoPopup.h"

#include "engine/Numbers.h"
#include "engine/sprites/SpriteCollection.h"
#include "features/shop/cash/CashShopGoodsTemplate.h"
#include "features/shop/cash/ItemListInfoPopup.h"
#include "game/Window.h"
#include "ground/core/Debugs.h"
#include "ground/core/time/ServerTime.h"
#include "ground/data/bundles/AsyncImageLoader.h"
#include "ground/data/texts/FilledText.h"
#include "ground/data/texts/PurchaseTexts.h"
#include "ground/data/texts/TimeWords.h"
#include "ground/ui/framework/manager/UIControlType.h"

COMPONENT(PackageInfoPopup);
COMPONENT(LimitPackageInfoPopup);

using namespace TextLocalizerExtensions;

// Ordinary packages.

void PackageInfoPopup::NameFields(Fields& f) {
    OrvaneUIPopup::NameFields(f);
    f("titleTMesh", titleTMesh);
    f("descTMesh", descTMesh);
    f("packageTMesh", packageTMesh);
    f("syncPurchaseTMesh", syncPurchaseTMesh);
    f("iconSprite", iconSprite);
    f("okBtn", okBtn);
    f("syncPurchaseBtn", syncPurchaseBtn);
    f.Action("Buy", &PackageInfoPopup::Buy);
}

void PackageInfoPopup::SetScreen(const OpenRequest& data) {
    const auto& request = RequestAs<Game_Popup_PackageDetail>(data);
    const CashShopData& product = *request.data;
    onBuy = request.OnClickBuy;
    titleTMesh->SetText(CashShopTexts::NameOf(product));
    // The text is "description/contents"; without a slash, it is only the description.
    const std::string text = cText::GetText(product.goods_explain_id);
    const size_t stroke = text.find('/');
    descTMesh->SetText(text.substr(0, stroke));
    packageTMesh->SetText(stroke == std::string::npos ? "" : text.substr(stroke + 1));
    iconSprite->Object().SetActive(!product.icon.empty());
    if (!product.icon.empty()) iconSprite->SetSprite(product.icon);
    const ProductPurchaseState state = PurchaseManager::Instance()->GetProductPurchaseState(product);
    const bool canBuy = state == ProductPurchaseState::Purchasable;
    okBtn->Object().SetActive(canBuy && request.buyPopup);
    ShowPrice(*okBtn, product);
    syncPurchaseBtn->Object().SetActive(!canBuy);
    syncPurchaseTMesh->SetText(PurchaseManagerHelper::GetcText(state));
}

void PackageInfoPopup::Buy() {
    const auto buy = onBuy;
    Close();
    if (buy) buy();
}

// Limited-time packages.

namespace {
struct LimitedPackageRequest : UICreateData {
    const CashShopData* product = nullptr;
    LimitedPackage offer;
    std::function<void()> onPurchase;
};
} // namespace

void LimitPackageInfoPopup::Open(const CashShopData& product, const LimitedPackage& offer,
                                 std::function<void()> onPurchase) {
    const auto request = std::make_shared<LimitedPackageRequest>();
    request->product = &product;
    request->offer = offer;
    request->onPurchase = std::move(onPurchase);
    OrvaneUIManager::OpenUIControl(UIControlType::GAME_POPUP_LIMIT_PACKAGE_DETAIL, request);
}

void LimitPackageInfoPopup::NameFields(Fields& f) {
    OrvaneUIPopup::NameFields(f);
    f("titleTMesh", titleTMesh);
    f("_countText", _countText);
    f("_remainTimeText", _remainTimeText);
    f("syncPurchaseTMesh", syncPurchaseTMesh);
    f("_centerImage", _centerImage);
    f("gifts", gifts);
    f("_purchaseButton", _purchaseButton);
    f("_syncPurchaseButton", _syncPurchaseButton);
    f.Action("Purchase", &LimitPackageInfoPopup::Purchase);
}

void LimitPackageInfoPopup::SetScreen(const OpenRequest& data) {
    constexpr int countText = 269550;
    const auto& request = RequestAs<LimitedPackageRequest>(data);
    const CashShopData& product = *request.product;
    limitedPackage = request.offer;
    onPurchase = request.onPurchase;
    pruchaseState = PurchaseManager::Instance()->GetProductPurchaseState(product);
    titleTMesh->SetText(CashShopTexts::NameOf(product));
    gifts->Show(ItemListInfoPopup::GetProducts(UIControlType::GAME_POPUP_PACKAGE_DETAIL_ITEM_LIST, product, false));
    _countText->SetText(
        FilledText(countText, {{"{count}", limitedPackage.IsSoldOut ? 1 : 0}, {"{max_count}", product.limit_count}}));
    const bool canBuy = pruchaseState == ProductPurchaseState::Purchasable;
    _remainTimeText->SetText("");
    _purchaseButton->Object().SetActive(canBuy);
    ShowPrice(*_purchaseButton, product);
    _syncPurchaseButton->Object().SetActive(!canBuy);
    syncPurchaseTMesh->SetText(PurchaseManagerHelper::GetcText(pruchaseState));

    AsyncImageLoader loader; // a sprite from the asset bundles is shown immediately
    loader.OnLoadFinish = [this](const AsyncImageLoader::Response& response) {
        if (response.LoadType == AsyncImageLoader::LoadType::AssetBundle)
            _centerImage->SetSprite(response.Collection, response.SpriteName);
        else Debugs::LogError("A limited package's picture must be a sprite of a bundle");
    };
    int picture = 0;
    if (TryParse(product.ExtraIcon, picture)) loader.StartLoad_WWW(cText::GetText(picture));
    else Debugs::LogError(Format("The extra icon of product {0} is no text id", product.id));
}

void LimitPackageInfoPopup::OnFrame() {
    constexpr int leftText = 269551;
    if (pruchaseState != ProductPurchaseState::Purchasable) return;
    const TimeSpan left = limitedPackage.LimitTime - ServerTime();
    if (left.Ticks() < 0) {
        OrvaneUIManager::YesPopup(PurchaseTexts::OfferEnded);
        return Close();
    }
    _remainTimeText->SetText(
        FilledText(leftText, {{"{time}", TimeWords::Lasting(left)},
                              {"{hour}", ToInt(left.TotalHours())}, {"{minute}", left.Minutes()}}));
}

void LimitPackageInfoPopup::Purchase() {
    const auto purchase = onPurchase;
    Close();
    if (purchase) purchase();
}
