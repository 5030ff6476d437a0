#include "features/shop/package/HotPackageUI.h"

#include "engine/Numbers.h"
#include "features/shop/package/ShopRoutes.h"
#include "game/Window.h"
#include "ground/core/Debugs.h"
#include "ground/core/settings/UserGameSettings.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/widgets/controls/CheckBox.h"
#include "ground/ui/widgets/toolkit/Kit2dSpriteFromTexture.h"
#include "user/requests/IShop.h"

COMPONENT(HotPackageSlot);
COMPONENT(HotPackageUI);

// A row.

void HotPackageSlot::NameFields(Fields& f) {
    f("spriteMain", spriteMain);
    f("nameText", nameText);
    f("selected", selected);
    f.Action("Select", &HotPackageSlot::Select);
}

void HotPackageSlot::SetData(const HotPackageLine& data) {
    onSelect = data.onSelect;
    int text = 0; // a number is the id of a text, which contains the sprite's name
    spriteMain->SetSprite(TryParse(data.item.icon, text) ? cText::GetText(text) : data.item.icon);
    nameText->SetText(data.item.name);
    selected->SetActive(data.isSelected);
}

void HotPackageSlot::Select() {
    const auto select = onSelect;
    if (select) select();
}

// The window.

void HotPackageUI::NameFields(Fields& f) {
    OrvaneUIPopup::NameFields(f);
    f("scrollArea", scrollArea);
    f("sprite", sprite);
    f("spriteBackGround", spriteBackGround);
    f("textRemainingTime", textRemainingTime);
    f("shopText", shopText);
    f("checkBoxNotSeenToday", checkBoxNotSeenToday);
    f.Action("GoToShop", &HotPackageUI::GoToShop);
}

void HotPackageUI::SetScreen(const OpenRequest&) {
    const auto packages = HotPackageManager::Instance();
    packages->reserved = false;
    items = *packages->HotPackageList;
    if (items.empty()) return Close();
    checkBoxNotSeenToday->Init(UserGameSettings::HotPackageNotSeenToday());
    asyncImageLoader.OnLoadFinish = [this](const auto& response) { ShowPicture(pictures[current] = response); };
    lines = scrollArea->ToHelper<HotPackageSlot, HotPackageLine>();
    SelectSlot(0);
}

void HotPackageUI::SelectSlot(int index) {
    constexpr int daysText = 263528, alwaysText = 263529, toShopText = 936911, toEventText = 936912;
    current = index;
    std::vector<HotPackageLine> shown;
    for (int i = 0; i < static_cast<int>(items.size()); i++)
        shown.push_back({items[i], i == index, Bound(this, [this, i] { SelectSlot(i); })});
    lines->SetData(std::move(shown), false);

    const HotPackageItem& item = items[index];
    const int days = std::max(ToInt(item.Left().TotalDays()), 1);
    textRemainingTime->SetText(Format(cText::GetText(item.always ? alwaysText : daysText), item.always ? 1 : days));
    shopText->SetText(cText::GetText(item.noticeType == HotPackageItem::EVENT_SEQ ? toEventText : toShopText));
    sprite->Object().SetActive(false);
    spriteBackGround->Object().SetActive(false);
    asyncImageLoader.Destroy(); // stops loading the previous picture
    if (const auto fetched = pictures.find(index); fetched != pictures.end()) ShowPicture(fetched->second);
    else asyncImageLoader.StartLoad_WWW(item.imageUrl);
}

void HotPackageUI::ShowPicture(const AsyncImageLoader::Response& response) {
    const bool isOfBundle = response.LoadType == AsyncImageLoader::LoadType::AssetBundle;
    sprite->Object().SetActive(isOfBundle);
    spriteBackGround->Object().SetActive(!isOfBundle);
    if (isOfBundle) sprite->SetSprite(response.Collection, response.SpriteName);
    else spriteBackGround->Create({.pixelsPerMeter = 7.5f}, response.Texture, SpriteAnchor::MiddleCenter);
}

/// The shop opens on top; this window stays open.
void HotPackageUI::GoToShop() {
    const HotPackageItem& item = items[current];
    const ShopTabType tab{item.shop_tab};
    if (item.noticeType != HotPackageItem::EVENT_SEQ) return GoToShopWithShopTab(tab);
    if (const auto board =
            dynamic_cast<IShop*>(OrvaneUIManager::OpenUIControl(UIControlType::GAME_POPUP_EVENTBOARD).Get()))
        board->ChangeShop(tab);
}

void HotPackageUI::Close() {
    if (!items.empty()) HotPackageManager::Instance()->NotSeenToday(checkBoxNotSeenToday->IsChecked());
    asyncImageLoader.Destroy();
    OrvaneUIPopup::Close();
}
