#include "features/gacha/shops/FourthGachaShopUI.h"
#include "game/events/FreeDrawTimers.h"

#include "engine/Clock.h"
#include "engine/sprites/Kit2dSprite.h"
#include "features/gacha/draws/FreeDraw.h"
#include "features/gacha/shops/DropEvents.h"
#include "game/Window.h"
#include "ground/data/tables/shops/CashShopDataManager.h"
#include "user/account/Balance.h"
#include "user/slots/CommonUtilRewards.h"

COMPONENT(FourthGachaShopButton);
COMPONENT(FourthGachaShopUI);

using GachaShopService::Sold;

namespace {

constexpr int FourthShopProducts[] = {4004, 4006, 1, 2};
constexpr int FreePet = 200, PaidPet = 1, TutorialGacha = 4005;

GachaShopService::GachaType GetGachaType(int product) {
    using enum GachaShopService::GachaType;
    return product == 1 || product == 2 || product == FreePet ? Tier_Gacha2 : Tier_Gacha1;
}

} // namespace

// Button.

void FourthGachaShopButton::NameFields(Fields& f) {
    f("pricePanelRoot", pricePanelRoot);
    f("freeBuyText", freeBuyText);
    f("descRoot", descRoot);
    f("priceIconSprite", priceIconSprite);
    f("descSprite", descSprite);
    f("priceText", priceText);
    f("nameText", nameText);
    f("descText", descText);
    f("leftTimeText", leftTimeText);
    f("uiItem", uiItem);
    f("odds", odds);
}

void FourthGachaShopButton::Init(const CashShopData& row) {
    cashShopData = &row;
    const bool isFree = row.id == FreePet || row.id == TutorialGacha; // the tutorial's draw costs nothing
    nameText->SetText(cText::GetText(row.desc_id));
    descRoot->SetActive(row.goods_explain_id > 0);
    Describe(row.goods_explain_id > 0 ? cText::GetText(row.goods_explain_id) : "");
    pricePanelRoot->SetActive(!isFree);
    freeBuyText->SetActive(isFree);
    priceIconSprite->SetSprite(row.PayIcon());
    priceText->SetText(Format("{0:n0}", row.pay));
    leftTimeText->Object().SetActive(row.id == PaidPet);
    OnFrame();
}

/// Replaces "<sprite>" in the text with that sprite.
void FourthGachaShopButton::Describe(std::string text) {
    constexpr const char* gap = "[t]\u3000\u3000[/t]";
    size_t used = 0;
    for (size_t start; (start = text.find('<')) != text.npos;) {
        const size_t end = text.find('>', start);
        if (end == text.npos) break;
        const std::string name = text.substr(start + 1, end - start - 1);
        text.replace(start, end - start + 1, gap);
        if (name.empty()) continue;
        if (used == descSpriteList.size())
            descSpriteList.push_back(Instantiate(descSprite, descSprite->Object().Parent()));
        descSpriteList[used++]->SetSprite(name);
    }
    descText->SetText(text);
    descText->ForceRebuild();
    for (size_t i = 0; i < descSpriteList.size(); i++) {
        descSpriteList[i]->Object().SetActive(i < used);
        if (i < used) descText->SetSprite(static_cast<int>(i), descSpriteList[i]);
    }
}

void FourthGachaShopButton::OnFrame() {
    if (cashShopData && cashShopData->id == PaidPet) leftTimeText->SetText(FreeDraw::BesidePaid(PaidPet)->HoursLeft());
}

// Shop.

void FourthGachaShopUI::NameFields(Fields& f) {
    GachaShopWindow::NameFields(f);
    f("productButtons", productButtons);
    f("closeButton", closeButton);
}

const GachaShopWindow::Rules& FourthGachaShopUI::Way() const {
    static constexpr Rules way{.holdsNotices = true, .countsPets = true, .countsEmpty = false, .alwaysThanks = true,
                               .eventOf = DropEvents::OfLaterProducts, .asksForEvents = true,
                               .show = [](const Prizes& prizes, const CashShopData& product) {
                                   return ShowInMachine(prizes.Cards(true), GetGachaType(product.id));
                               }};
    return way;
}

void FourthGachaShopUI::Init(const OpenRequest& data, bool bInitLocalPos) {
    GachaShopWindow::Init(data, bInitLocalPos);
    useFreeProduct = Sold(FreePet);
    for (const auto& button : productButtons) {
        button->uiItem->OnClick.Add(this, [this, button] {
            if (const CashShopData* row = button->Data()) OnClickProductButton(*row);
        });
        button->odds->OnClick.Add(this, [this, button] {
            if (const CashShopData* row = button->Data()) OpenOddsOf(*row);
        });
    }
    SetButtons(LoadGachaProductList());
}

std::vector<const CashShopData*> FourthGachaShopUI::LoadGachaProductList() {
    freeProductFlags = useFreeProduct && FreeDrawTimers::Instance()->IsPetGachaActive();
    std::vector<const CashShopData*> rows;
    for (const int product : FourthShopProducts)
        if (const CashShopData* row = Sold(product == PaidPet && freeProductFlags ? FreePet : product))
            rows.push_back(row);
    return rows;
}

void FourthGachaShopUI::SetButtons(const std::vector<const CashShopData*>& rows) {
    for (size_t i = 0; i < std::min(rows.size(), productButtons.size()); i++) productButtons[i]->Init(*rows[i]);
}

void FourthGachaShopUI::OnFrame() {
    timer -= Clock::DeltaTime();
    if (isShowingForcedList || timer > 0) return;
    timer = 1;
    if (useFreeProduct && FreeDrawTimers::Instance()->IsPetGachaActive() != freeProductFlags)
        SetButtons(LoadGachaProductList());
}

void FourthGachaShopUI::OnClickProductButton(const CashShopData& row) {
    if (row.id == FreePet) {
        if (FreeDrawTimers::Instance()->IsPetGachaActive()) RequestFreeGacha(row);
    } else if (IsBuyable(row.payType(), row.pay, true)) {
        AskToPay(cText::GetText(row.desc_id), row.pay, row.payType(),
                 Bound(this, [this, &row] { RequestChoiceItemShop(row); }));
    }
}

void FourthGachaShopUI::OpenOddsOf(const CashShopData& row) {
    CommonUtil::OpenProbabilityDetail(true, row.id == FreePet ? PaidPet : row.id);
}

void FourthGachaShopUI::ShowTutorialDummy() {
    isShowingForcedList = true;
    auto rows = LoadGachaProductList();
    rows.at(0) = CashShopDataManager::Instance()->GetCashShopData(TutorialGacha);
    SetButtons(rows);
    // the odds would open behind the tutorial
    for (const auto& button : productButtons) button->odds->Object().SetActive(false);
    productButtons.at(0)->Object().Find("Art")->GetInChildren<Kit2dSprite>()->SetSprite("prize_pet");
}
