#include "features/market/ui/ExchangeUIView.h"

#include "features/detail/CommonDetail.h"
#include "features/market/MarketCurrency.h"
#include "features/market/ui/ExchangeUIViewPurchase.h"
#include "features/market/ui/OwnListings.h"
#include "game/Window.h"
#include "ground/core/edition/Project.h"
#include "ground/data/texts/FilledText.h"
#include "user/account/DailyTradeInfo.h"

COMPONENT(ExchangeUIView);

void ExchangeUIView::NameFields(Fields& f) {
    f("ui", ui);
    f("taskTab", taskTab);
    f("taskPageRoots", taskPageRoots);
    f("settlePopup", settlePopup);
    f("guideRoot", guideRoot);
    f("guideTMesh", guideTMesh);
    f("guideSprite", guideSprite);
    f("diaGoods", diaGoods);
    f("blueDiaGoods", blueDiaGoods);
    f.Action("OpenSettled", &ExchangeUIView::OpenSettledItemListShower);
    f.Action("HideGuide", &ExchangeUIView::HideGuide);
}

void ExchangeUIView::OnWake() {
    taskTab->OnChange.Add(this, [this](const auto& tabs) {
        if (curTaskTabIndex >= 0) OpenTaskPage(tabs->SelectedIndex()); // ignored until the window opens
    });
    const bool inDiamonds = MarketCurrency::UsingPriceTokenType() == PayType::DIA;
    diaGoods->SetActive(inDiamonds);
    blueDiaGoods->SetActive(!inDiamonds);
    guideSprite->SetSprite(Project::ContainProjectType(ProjectType::Halden_Japan) ? "trade_NPC_JPN" : "trade_NPC");
    AccountDataManager::Instance()->DailyTradeCount().OnUpdate.Add(this, &ExchangeUIView::SetGuide);
    settlePopup->onHide = Bound(this, [this] { ui->RemoveSettlePageContext(); });
    settlePopup->onScrollEnd = Bound(this, [this] { ui->RequestItemList(); });
}

void ExchangeUIView::Open() {
    SetGuide(AccountDataManager::Instance()->DailyTradeCount().Count);
    guideRoot->SetActive(true);
    OpenTaskPage(std::max(taskTab->SelectedIndex(), 0));
}

void ExchangeUIView::OnClose() {
    if (curTaskTabIndex >= 0) Page().OnExitState();
    curTaskTabIndex = -1;
}

// Pages.

ExchangeUIView::ViewState& ExchangeUIView::Page() {
    SceneObject& root = *taskPageRoots[static_cast<size_t>(curTaskTabIndex)];
    if (curTaskTabIndex == Purchase) return *root.Get<ExchangeUIViewPurchase>();
    if (curTaskTabIndex == Regist) return *root.Get<ExchangeUIViewRegist>();
    return *root.Get<ExchangeUIViewBookmark>();
}

void ExchangeUIView::OpenTaskPage(int task) {
    if (curTaskTabIndex >= 0) Page().OnExitState();
    curTaskTabIndex = task;
    for (int i = 0; i < static_cast<int>(taskPageRoots.size()); i++) taskPageRoots[i]->SetActive(i == task);
    Page().OnEnterState();
}

void ExchangeUIView::ShowProductShortCut(const IGroupSlotItem& group) {
    taskTab->SetSelectedIndex(Purchase); // this opens the page
    taskPageRoots[Purchase]->Get<ExchangeUIViewPurchase>()->ShortCut(group);
}

bool ExchangeUIView::BackbtnEventHandler() {
    const auto panel = CommonDetail::Instance();
    if (panel->IsShowing()) panel->Hide();
    else if (settlePopup->Object().ActiveSelf()) settlePopup->Hide();
    else return Page().BackBtnEventHandler();
    return true;
}

// Panels in front of the pages.

void ExchangeUIView::SetGuide(int count) {
    constexpr int guideText = 263784;
    guideTMesh->SetText(FilledText(guideText, {{"{count}", count}}));
}
void ExchangeUIView::HideGuide() { guideRoot->SetActive(false); }

void ExchangeUIView::OpenSettledItemListShower() {
    settlePopup->Show();
    ui->AddSettlePageContext();
}
void ExchangeUIView::ShowSettledItems(const std::vector<MyProductData>& sold) { settlePopup->ShowItems(sold); }
