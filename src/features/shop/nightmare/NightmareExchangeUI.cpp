#include "features/shop/nightmare/NightmareExchangeUI.h"

#include "features/shop/ShopCommands.h"
#include "features/shop/cash/ItemListInfoPopup.h"
#include "game/Window.h"
#include "ground/data/tables/shops/CashShopDataManager.h"
#include "ground/data/texts/FilledText.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/widgets/text/RemainTimeText.h"
#include "ground/ui/widgets/toolkit/Kit2dUIToggleButton.h"
#include "user/account/AccountLimitInfo.h"
#include "user/account/Balance.h"

COMPONENT(NightmareExchangeUI);
COMPONENT(NightmareExchangeUISlot);

static constexpr int FirstGoodsType = 40, LimitText = 269462, LimitReachedText = 269463, QuestionText = 269464;

// A product.

void NightmareExchangeUISlot::NameFields(Fields& f) {
    f("goodsSprite", goodsSprite);
    f("goodsName", goodsName);
    f("morpSeedCount", morpSeedCount);
    f("LimitCount", LimitCount);
    f.Action("Buy", &NightmareExchangeUISlot::Buy);
    f.Action("ShowDetail", &NightmareExchangeUISlot::OnClickDetail);
}

void NightmareExchangeUISlot::SetData(const CashShopData& goods, int bought, std::function<void()> buy) {
    data = &goods;
    onBuy = std::move(buy);
    goodsSprite->SetSprite(goods.icon);
    goodsName->SetText(cText::GetText(goods.desc_id, "TEXT_ERROR"));
    morpSeedCount->SetText(Format("{0:n0}", goods.pay));
    LimitCount->Object().SetActive(goods.limit_count > 0);
    LimitCount->SetText(FilledText(LimitText, {{"{count}", bought}, {"{max_count}", goods.limit_count}}));
}

void NightmareExchangeUISlot::OnClickDetail() {
    ItemListInfoPopup::Open(UIControlType::GAME_POPUP_NIGHTMARE_DETAIL_ITEM_LIST, *data, false, onBuy);
}

// Window.

void NightmareExchangeUI::NameFields(Fields& f) {
    OrvaneUIWindow::NameFields(f);
    f("tabMenu", tabMenu);
    list.NameFields(f, "scroll");
    f("morpSeedCount", morpSeedCount);
    f("remainTimeText", remainTimeText);
}

void NightmareExchangeUI::OnWake() {
    tabMenu->OnChange.Add(this, [this](auto) {
        const int tab = tabMenu->SelectedIndex();
        if (tab < 0 || tab == curTab) return;
        if (IsBusy()) return tabMenu->SetSelectedIndex(curTab);
        curTab = tab;
        ShowList();
    });
}

void NightmareExchangeUI::SetScreen(const OpenRequest& data) {
    const bool isNew = !service;
    service = RequestAs<CreateData>(data).GetValue<INightmareQuestService*>("NIGHTMARE_SERVICE");
    if (isNew) service->GetNMSeqChangeObservable().Subscribe(this, [this] { Load(); });
    Load();
}

void NightmareExchangeUI::Load() {
    remainTimeText->Until(service->GetNextShopPeriodTime());
    goodsList.clear();
    for (const CashShopData& row : CashShopDataManager::Instance()->CashShopDataList())
        if (row.IsMorphGoodsType() && row.visable == 1) goodsList.push_back(&row);
    isLoading = true;
    const auto take = Bound(this, [this](const AccountLimitInfo::Counts& counts) {
        purchaseCounts.clear();
        for (const CashShopData* goods : goodsList)
            if (const auto found = counts.find(static_cast<int16_t>(goods->id)); found != counts.end())
                purchaseCounts[goods->id] = found->second;
        isLoading = false;
        ShowTabs();
    });
    AccountDataManager::Instance()->AccountLimitInfo().GetItemShopLimitInfo(take, Bound(this, [this] { Close(); }));
}

void NightmareExchangeUI::ShowTabs() {
    const auto& tabs = tabMenu->ToggleBtns();
    int first = -1;
    for (int tab = 0; tab < std::ssize(tabs); tab++) {
        const bool hasGoods = std::ranges::count(goodsList, FirstGoodsType + tab, &CashShopData::goods_type) > 0;
        tabs[static_cast<size_t>(tab)]->Object().SetActive(hasGoods);
        if (hasGoods && first < 0) first = tab;
    }
    curTab = first < 0 ? static_cast<int>(tabs.size()) - 1 : first;
    tabMenu->SetSelectedIndex(curTab);
    ShowList();
}

int NightmareExchangeUI::Bought(const CashShopData& goods) const {
    const auto found = purchaseCounts.find(goods.id);
    return found == purchaseCounts.end() ? 0 : found->second;
}

void NightmareExchangeUI::ShowList() {
    std::vector<const CashShopData*> ofTab;
    std::ranges::copy_if(goodsList, std::back_inserter(ofTab),
                         [this](const CashShopData* goods) { return goods->goods_type == FirstGoodsType + curTab; });
    list.Fill(ofTab, [this](NightmareExchangeUISlot& slot, const CashShopData* goods) {
        slot.SetData(*goods, Bought(*goods), Bound(this, [this, goods] { AskToBuy(*goods); }));
    });
    morpSeedCount->SetText(Format("{0:n0}", service->GetMorpSeedCount()));
}

void NightmareExchangeUI::AskToBuy(const CashShopData& goods) {
    if (IsBusy()) return;
    if (goods.limit_count > 0 && Bought(goods) >= goods.limit_count)
        return void(OrvaneUIManager::YesNoPopup(cText::GetText(LimitReachedText)));
    OrvaneUIManager::YesNoPopup(cText::GetText(QuestionText),
                                Bound(this, [this, row = &goods] { StartBuyingProcess(*row); }));
}

void NightmareExchangeUI::StartBuyingProcess(const CashShopData& goods) {
    if (!IsBuyable(goods.payType(), goods.pay, true)) return;
    ShopCommands::Send_REQUEST_CHOICE_ITEMSHOP(
        guard, goods.id, goods.payType(), goods.pay, false,
        [row = &goods](const Record& reply) { ShopCommands::TakeBought(*row, reply); },
        [this, row = &goods](const RequestGuard::Answer& answer) {
            if (answer && row->limit_count > 0) purchaseCounts[row->id]++;
            ShopCommands::ExplainRefusal(answer);
            ShowList();
        });
}

bool NightmareExchangeUI::OnClickBackBtn() { return IsBusy() ? false : OrvaneUIWindow::OnClickBackBtn(); }
