#include "features/gacha/shops/GachaProductCard.h"

#include "features/gacha/draws/FreeDraw.h"
#include "features/gacha/shops/DropEvents.h"
#include "game/Window.h"
#include "ground/data/tables/shops/CashShopDataManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/framework/windows/Follow.h"
#include "ground/ui/widgets/toolkit/Kit2dSpriteFromTexture.h"
#include "user/account/Balance.h"
#include "user/character/Lessons.h"

void GachaProductCard::NameFields(Fields& f) {
    f("ProductTMesh", ProductTMesh);
    f("DescribeTMesh", DescribeTMesh);
    f("leftTimeTMash", leftTimeTMash);
    f("Product", Product);
    f("GachaButton", GachaButton);
    f("freeIcon", freeIcon);
    f("newIcon", newIcon);
    f("freeBtn", freeBtn);
    f("dropEventSprite", dropEventSprite);
}

void GachaProductCard::OnWake() {
    Follow(this, [this] { return free && free->isReady(); }, &GachaProductCard::RefreashFreeBtn);
}

void GachaProductCard::Init(const CashShopData& row) {
    data = &row;
    constexpr int withoutButton = 6; // id of a product that has a free draw, for which these shops have no button
    free = row.id == withoutButton ? nullptr : FreeDraw::BesidePaid(row.id);
    ProductTMesh->SetText(cText::GetText(row.goods_explain_id));
    DescribeTMesh->SetText(cText::GetText(row.desc_id));
    GachaButton->SetPrice(row.payType(), row.pay);
    SetLook(row);
    GachaButton->Init(this, &GachaProductCard::OnClick);
    freeBtn->OnClick.Add(this, &GachaProductCard::OnClickFree);
    RefreashFreeBtn();
    OnFrame();
}

// Free draws.

void GachaProductCard::RefreashFreeBtn() {
    const bool isTutorial = Lessons::isPlayingMainTutorial();
    const bool isReady = free && free->isReady() && !isTutorial;
    freeBtn->Object().SetActive(isReady);
    freeIcon->SetActive(isReady);
    newIcon->SetActive(!isTutorial);
    leftTimeTMash->Object().SetActive(free && !isTutorial);
}

void GachaProductCard::OnFrame() {
    constexpr uint8_t normalPets = 33;
    if (!free) return;
    leftTimeTMash->SetText(free->goodsType == normalPets ? free->MinutesLeft() : free->HoursLeft());
}

void GachaProductCard::OnClickFree() {
    if (!free->isReady()) return;
    const auto& rows = CashShopDataManager::Instance()->CashShopDataList();
    const auto product = std::ranges::find(rows, free->goodsType, &CashShopData::goods_type);
    if (product != rows.end()) onFreeDraw(*product);
}

// Paid draws.

void GachaProductCard::OnClick() {
    const PayType* currency = data->payType();
    const ePayType key = currency ? currency->Key : ePayType::NONE;
    const bool isTaken = key == ePayType::DIA || key == ePayType::ELLY || key == ePayType::BUDDY ||
                         (key == ePayType::BLUE_DIA && TakesBlueDia());
    if (!isTaken) return;
    if (!HasEnough(currency, data->pay)) return;
    AskToPay(cText::GetText(data->desc_id), data->pay, currency, Bound(this, [this] { OnGachaButtonEvent(*data); }));
}

void GachaProductCard::SetDropEvent(E_GAME_EVENT_TYPE kind) {
    const auto picture = DropEvents::Picture(kind);
    if (picture) DropEvents::Show(*dropEventSprite, picture);
    else dropEventSprite->Object().SetActive(false);
}
