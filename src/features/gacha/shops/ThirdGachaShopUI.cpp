#include "features/gacha/shops/ThirdGachaShopUI.h"

#include "engine/Clock.h"
#include "engine/Numbers.h"
#include "features/gacha/GachaPromotionItemSetting.h"
#include "features/gacha/comet/ThirdGachaResultUI.h"
#include "features/gacha/draws/FreeDraw.h"
#include "features/gacha/info/GachaBooks.h"
#include "features/gacha/shops/DropEvents.h"
#include "game/Window.h"
#include "ground/data/bundles/BundlePatchManager.h"
#include "ground/data/tables/items/ItemDataManager.h"
#include "ground/data/tables/items/OptionDataManager.h"
#include "ground/data/tables/items/OptionGameData.h"
#include "ground/data/tables/jobs/CommonUtilJobs.h"
#include "ground/data/tables/shops/CashShopDataManager.h"
#include "ground/data/texts/FilledText.h"
#include "ground/data/texts/GameObjectUtilsFormats.h"
#include "ground/data/texts/ImproveTexts.h"
#include "ground/data/texts/TimeWords.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/framework/windows/Follow.h"
#include "user/account/Balance.h"
#include "user/items/OwnBag.h"
#include "user/items/UserItemData.h"
#include "user/services/ReviewFeedbackUI.h"
#include "user/slots/CommonUtilRewards.h"

COMPONENT(ThirdGachaShopButton);
COMPONENT(ThirdGachaShopUI);

using GachaShopService::Sold;

namespace {

/// All products of this shop. Each tab shows the first two that are on sale.
constexpr int ThirdShopProducts[] = {1,    2,    3,    4,    5,    6,    149,  258,  4001, 4002, 4003, 4004, 4006, 4007,
                                     4008, 4009, 4010, 4011, 4012, 4013, 4014, 4015, 4016, 4017, 4018, 4019, 4020};
constexpr int TutorialDummy = 4005;
constexpr int Tabs[] = {12, 80, 81, 82, 83, 84};

bool IsUnlocked(const UserItemData& item) { return !item.isLocked().value_or(false); }

/// An item that can pay for that draw; null if there is none.
std::shared_ptr<UserItemData> GetTicket(const CashShopData& product) {
    for (const auto& item : OwnData().CharItemInfo.UserItemList())
        if (item->m_Data && item->m_Data->m_eItemBaseType == ItemBaseType::GACHA_ITEM &&
            item->m_Data->m_nMinValue == product.id && IsUnlocked(*item))
            return item;
    return nullptr;
}

/// At most two draws per tab. While a free draw is available, it replaces the paid one.
std::vector<const CashShopData*> LoadGachaProductList(int tab) {
    std::vector<const CashShopData*> rows;
    for (const int product : ThirdShopProducts) {
        const FreeDraw* free = FreeDraw::BesidePaid(product);
        const bool isFree = free && Sold(free->product) && free->isReady();
        const CashShopData* row = Sold(isFree ? free->product : product);
        if (row && row->shop_tab == tab) rows.push_back(row);
        if (rows.size() == 2) break;
    }
    std::ranges::stable_sort(rows, {}, &CashShopData::tab_order);
    return rows;
}

void AskForReview() {
    if (*ReviewFeedbackUI::CompletedReview || !*ReviewFeedbackUI::GetReviewItem) return;
    if (const auto window = As<ReviewFeedbackUI>(OrvaneUIManager::OpenUIControl(UIControlType::REVIEW_FEED_BACK_UI)))
        window->RefreshTextUI(ReviewOpenType::Soul);
}

} // namespace

// Button.

void ThirdGachaShopButton::NameFields(Fields& f) {
    f("uiItem", uiItem);
    f("productCountText", productCountText);
    f("priceText", priceText);
    f("leftTimeText", leftTimeText);
    f("pricePannelRoot", pricePannelRoot);
    f("freeBuyText", freeBuyText);
    f("tokenSprite", tokenSprite);
}

void ThirdGachaShopButton::Init(const CashShopData& row) {
    shopData = &row;
    const bool isFree = FreeDraw::Of(row), isDummy = row.id == TutorialDummy;
    productCountText->SetText(cText::GetText(row.goods_explain_id));
    pricePannelRoot->SetActive(!isFree && !isDummy);
    freeBuyText->SetActive(isFree);
    leftTimeText->Object().SetActive(!isDummy && FreeDraw::BesidePaid(row.id));
    if (!isFree && !isDummy) ShowPrice();
    OnFrame();
}

void ThirdGachaShopButton::ShowPrice() {
    const auto ticket = GetTicket(*shopData);
    const int count = ticket ? OwnData().CharItemInfo.GetUserItemCount(ticket->m_nItemId(), IsUnlocked) : 0;
    const auto windows = OrvaneUIManager::Instance();
    tokenSprite->Object().SetActive(true); // may have been hidden for the tutorial's draw
    if (count > 0) tokenSprite->SetSprite(windows->EtcCollectionData(), ticket->m_Data->m_nIconSpriteId);
    else tokenSprite->SetSprite(windows->SceneUICollectionData(), shopData->PayIcon());
    priceText->SetText(Format("x{0:n0}", count > 0 ? count : shopData->pay));
}

void ThirdGachaShopButton::OnFrame() {
    const FreeDraw* free = shopData ? FreeDraw::BesidePaid(shopData->id) : nullptr;
    if (free) leftTimeText->SetText(free->HoursLeft());
}

// Shop.

void ThirdGachaShopUI::Tab::NameFields(Fields& f) {
    f("button", button);
    f("sprite", sprite);
    f("text", text);
}
void ThirdGachaShopUI::Panel::NameFields(Fields& f) {
    f("root", root);
    f("title", title);
    f("main", main);
    f.Optional("sub", sub);
}
void ThirdGachaShopUI::NameFields(Fields& f) {
    GachaShopWindow::NameFields(f);
    f("tabs", tabs);
    f("gachaButtons", gachaButtons);
    f("panels", panels);
    f("bannerSprite", bannerSprite);
    f("popupOnRoot", popupOnRoot);
    f("popupOffROot", popupOffROot);
    f("popupDateRoot", popupDateRoot);
    f("popupDateText", popupDateText);
    f("popupSlots", popupSlots);
    f("closeButton", closeButton);
    f("jobGachaTabButtonNameIDs", jobGachaTabButtonNameIDs);
    f.Action("OpenPromotion", &ThirdGachaShopUI::OpenPromotion);
    f.Action("ClosePromotion", &ThirdGachaShopUI::ClosePromotion);
    f.Action("OpenNotice", &ThirdGachaShopUI::OpenNotice);
    f.Action("OpenShownOdds", &ThirdGachaShopUI::OpenShownOdds);
}

const GachaShopWindow::Rules& ThirdGachaShopUI::Way() const {
    static constexpr Rules way{
        .holdsNotices = true,
        .countsPets = true,
        .countsEmpty = true,
        .alwaysThanks = true,
        .eventOf = DropEvents::OfLaterProducts,
        .asksForEvents = false,
        .show = [](const Prizes& prizes, const CashShopData&) -> Ref<OrvaneUIControl> {
            const auto show = As<ThirdGachaResultUI>(OrvaneUIManager::OpenUIControl(UIControlType::THIRD_GACHA_RESULT));
            if (show) show->ShowResult(prizes);
            return show;
        },
        .afterThanks = AskForReview};
    return way;
}

void ThirdGachaShopUI::Init(const OpenRequest& data, bool bInitLocalPos) {
    GachaShopWindow::Init(data, bInitLocalPos);
    InitTabView();
    for (size_t i = 0; i < tabs.size(); i++)
        tabs[i].button->OnClick.Add(this, [this, i] {
            if (i != curTab) SelectTab(i);
        });
    for (const auto& button : gachaButtons)
        button->uiItem->OnClick.Add(this, [this, button] {
            if (const CashShopData* row = button->Data()) OnClickProductButton(*row);
        });
    // a draw can be paid for with a ticket from the bag
    Follow(this, [] { return OwnBagState(); }, &ThirdGachaShopUI::ShowProducts);
    SelectTab(0);
}

// Tabs.

void ThirdGachaShopUI::InitTabView() {
    for (size_t i = 1; i < tabs.size(); i++) tabs[i].button->Object().SetActive(false);
    for (const int product : ThirdShopProducts) {
        const CashShopData* row = Sold(product);
        const size_t tab = row ? static_cast<size_t>(std::ranges::find(Tabs, int{row->shop_tab}) - Tabs) : 0;
        if (tab == 0 || tab >= tabs.size()) continue;
        const std::string name = NameOfTab(*row);
        if (name.empty()) continue;
        tabs[tab].button->Object().SetActive(true);
        tabs[tab].text->SetText(name);
    }
}

/// Draws for a particular job are only for heroes who haven't advanced yet.
std::string ThirdGachaShopUI::NameOfTab(const CashShopData& row) const {
    if (row.icon == "1") {
        const JobBaseType job = OwnData().Job();
        if (CommonUtil::GetJobTier(job) != 1) return "";
        return cText::GetText(jobGachaTabButtonNameIDs.at(static_cast<size_t>(std::max(static_cast<int>(job) - 1, 0))));
    }
    int text = 0;
    return TryParse(row.ExtraIcon, text) ? cText::GetText(text) : "Parse Error";
}

void ThirdGachaShopUI::SelectTab(size_t index) {
    curTab = index;
    for (size_t i = 0; i < tabs.size(); i++) tabs[i].sprite->SetSprite(i == index ? "Gacha_Tab" : "gacha_list");
    ShowProducts();
    SetBanner();
}

// Drawing.

void ThirdGachaShopUI::ShowProducts() {
    if (isShowingForcedList) return;
    curShowingShopDatas = LoadGachaProductList(Tabs[curTab]);
    for (size_t i = 0; i < gachaButtons.size(); i++) {
        gachaButtons[i]->Object().SetActive(i < curShowingShopDatas.size());
        if (i < curShowingShopDatas.size()) gachaButtons[i]->Init(*curShowingShopDatas[i]);
    }
}

void ThirdGachaShopUI::OnFrame() {
    timer -= Clock::DeltaTime();
    if (curTab != 0 || isShowingForcedList || timer > 0) return;
    timer = 1;
    if (LoadGachaProductList(Tabs[curTab]) != curShowingShopDatas) ShowProducts();
}

void ThirdGachaShopUI::OnClickProductButton(const CashShopData& row) {
    constexpr int useTicketText = 934146;
    const std::string name = cText::GetText(row.desc_id);
    if (const FreeDraw* free = FreeDraw::Of(row)) {
        if (free->isReady()) RequestFreeGacha(row);
    } else if (GetTicket(row)) {
        OrvaneUIManager::YesNoPopup(FilledText(useTicketText, {{"{item_name}", name}}), Bound(this, [this, &row] {
            if (const auto ticket = GetTicket(row)) RequestChoiceItemShop(row, ticket);
        }));
    } else if (IsBuyable(row.payType(), row.pay, true)) {
        AskToPay(name, row.pay, row.payType(), Bound(this, [this, &row] { RequestChoiceItemShop(row); }));
    }
}

void ThirdGachaShopUI::ShowTutorialDummy() {
    isShowingForcedList = true;
    gachaButtons.at(0)->Init(*CashShopDataManager::Instance()->GetCashShopData(TutorialDummy));
    for (size_t i = 1; i < gachaButtons.size(); i++) gachaButtons[i]->Object().SetActive(false);
}

void ThirdGachaShopUI::OpenShownOdds() {
    if (!curShowingShopDatas.empty()) CommonUtil::OpenProbabilityDetail(false, curShowingShopDatas.back()->id);
}

void ThirdGachaShopUI::OpenNotice() {
    constexpr int title = 264184, about = 264185, aboutOutfits = 264234;
    constexpr uint8_t outfitTab = 81;
    const bool sellsOutfits =
        std::ranges::any_of(curShowingShopDatas, [](const auto* row) { return row->shop_tab == outfitTab; });
    OrvaneUIManager::TextBoard(cText::GetText(title), cText::GetText(sellsOutfits ? aboutOutfits : about));
}

// Advertised prizes.

static const GachaPromotionItemSetting::PromotionElementPerJob* Promotion(size_t tab) {
    const auto setting = GachaPromotionItemSetting::Instance();
    return setting ? setting->Get(OwnData().Job(), Tabs[tab]) : nullptr;
}

/// The banner is black if it has no picture.
void ThirdGachaShopUI::SetBanner() {
    const std::string name = Format("A_Banner_{0}_{1}", Tabs[curTab], static_cast<int>(OwnData().Job()));
    const auto pictures = BundlePatchManager::Instance()->ResourcesLoad<SpriteCollection>(
        AssetBundleSubName::PublicEvent::BundleNames(), name, true);
    if (pictures) bannerSprite->SetSprite(pictures, 0);
    bannerSprite->SetColor(pictures ? Color(1, 1, 1, 1) : Color(0, 0, 0, 1));
    ClosePromotion();
    SetMainItems();
}

void ThirdGachaShopUI::SetMainItems() {
    constexpr int untilText = 263992;
    const auto* entry = Promotion(curTab);
    popupDateRoot->SetActive(entry && !entry->IsAlways());
    popupOffROot->SetActive(entry);
    for (const Panel& panel : panels) panel.root->SetActive(false);
    if (!entry) return;
    const DateTime last = TimeWords::LastDay(entry->DateTime());
    popupDateText->SetText(
        FilledText(untilText, {{"{year}", last.Year()}, {"{month}", last.Month()}, {"{day}", last.Day()}}));
    const auto& items = entry->MainItemList;
    const std::vector<size_t> order = items.size() == 3 ? std::vector<size_t>{0, 1, 2}
                                      : items.size() == 2 ? std::vector<size_t>{3, 2} : std::vector<size_t>();
    for (size_t i = 0; i < order.size(); i++)
        FillPanel(panels.at(order[i]), ItemDataManager::Instance()->GetItemData(items[i].ElementId));
}

void ThirdGachaShopUI::FillPanel(const Panel& panel, const ItemGameData* item) const {
    constexpr int attackText = 260953, defenceText = 260952;
    if (!item) return;
    panel.root->SetActive(true);
    panel.title->SetText(item->m_strName);
    const auto range = [item] {
        return Format("{0}: {1:n0} ~ {2:n0}", cText::GetText(attackText), item->m_nMinValue, item->m_nMaxValue);
    };
    panel.main->SetText(item->IsWeapon()         ? range()
                        : item->m_nMinValue <= 0 ? "" // a costume has no minimum value
                                                 : Format("{0}: {1:n0}", cText::GetText(defenceText), item->m_nMinValue));
    if (!panel.sub) return;
    const auto* option =
        item->m_bIsSoul ? OptionDataManager::Instance()->GetOptionData(item->m_nItemRandOptionId) : nullptr;
    panel.sub->SetText(option ? cText::GetText(ImproveTexts::EachPieceGets) + "\n" + option->GetOptionRangeString()
                              : "");
}

void ThirdGachaShopUI::OpenPromotion() {
    const auto* entry = Promotion(curTab);
    if (!entry) return;
    popupOnRoot->SetActive(true);
    popupOffROot->SetActive(false);
    std::vector<GiftData> gifts;
    for (const auto& each : entry->SubItemList) gifts.emplace_back(each.ElementType, each.ElementId, each.ElementCount);
    popupSlots->Show(gifts);
    for (size_t i = 0; i < gifts.size(); i++)
        popupSlots->Slots()[i]->Init(std::optional(gifts[i]),
                                     [gift = gifts[i]](Ref<CommonSlot>) { GachaBooks::Open(gift); });
}

void ThirdGachaShopUI::ClosePromotion() {
    popupOnRoot->SetActive(false);
    popupOffROot->SetActive(true);
}
