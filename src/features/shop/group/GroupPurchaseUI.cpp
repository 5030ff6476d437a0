#include "features/shop/group/GroupPurchaseUI.h"

#include "features/shop/ShopCommands.h"
#include "game/Window.h"
#include "game/field/MultiGameManager.h"
#include "game/hud/BattleFieldUI.h"
#include "game/hud/InducingObject.h"
#include "game/hud/PushBarUI.h"
#include "game/user/account/GroupPurcaseInfo.h"
#include "ground/data/tables/items/ItemDataManager.h"
#include "ground/ui/widgets/controls/ProgressBars.h"

COMPONENT(GroupPurchaseSideTemplate);
COMPONENT(GroupPurchaseUI);

using namespace TextLocalizerExtensions;
using GroupPurchase::NoLimit;

static std::string WithCount(int textId, int count, int most = 0) {
    return GetReplacer(cText::GetText(textId)).AddValue("{count}", count).AddValue("{max_count}", most).Replace();
}

/// Earlier seasons were settled: the payback is in the mailbox.
static void TellOfSettlement(const Record& reply) {
    if (RecordReader("group purchase", *reply).Get<int>("1") <= 0) return;
    const auto hud = BattleFieldUI::Instance();
    if (const auto bar = hud ? hud->m_pushBarUI : nullptr) bar->AddOrder({E_PUSHBAR_ORDER_TYPE::GROUP_PURCHASE_CALCULATION, {0}});
}

void ShopCommands::RequestGroupPurchaseRewardInfo() {
    const auto info = AccountDataManager::Instance()->groupPurcaseInfo;
    if (!info || !std::exchange(info->needRequestRewardInfo, false)) return;
    Protocol::REQUEST_GROUP_BUYING_REWARD->Send([](bool isSuccess, const Record& reply, const ResultCode*) {
        if (!isSuccess || !reply->ContainsKey("1")) return;
        TellOfSettlement(reply);
        if (RecordReader("group purchase", *reply).Get<int>("2") != 0)
            InducingObject::StartInducing(E_SHORTCUT_ORDER_TYPE::MAIL);
    });
}

// ---- The list at the side

void GroupPurchaseSideTemplate::NameFields(Fields& f) {
    f("text", text);
    f("focus", focus);
    f.Action("Select", &GroupPurchaseSideTemplate::Select);
}
void GroupPurchaseSideTemplate::SetData(const SideSlotData& data) {
    action = data.Action;
    text->SetText(data.Text);
    focus->SetActive(data.IsFocus);
}
void GroupPurchaseSideTemplate::Select() {
    if (const auto select = action) select();
}

// ---- The window

void GroupPurchaseUI::NameFields(Fields& f) {
    OrvaneUIPopup::NameFields(f);
    f("showsRest", showsRest);
    f("mainRoot", mainRoot);
    f("emptyRoot", emptyRoot);
    f("sideList", sideList);
    f("leftTime", leftTime);
    f("product", product);
    f("productName", productName);
    f("tradable", tradable);
    f("description", description);
    f("soldCount", soldCount);
    f("myCount", myCount);
    f("payback", payback);
    f("steps", steps);
    f("progress", progress);
    f("buyButton", buyButton);
    f.Action("OnClickBuyBtn", &GroupPurchaseUI::OnClickBuyBtn);
}

void GroupPurchaseUI::SetScreen(const OpenRequest&) {
    InducingObject::StopInducing(E_SHORTCUT_ORDER_TYPE::GROUP_PURCHASE);
    sides = sideList->ToHelper<GroupPurchaseSideTemplate, SideSlotData>();
    mainRoot->SetActive(false);
    emptyRoot->SetActive(false);
    guard.Ask(Protocol::REQUEST_GROUP_BUYING_INFO, Keys({}), {}, [this](const RequestGuard::Answer& answer) {
        if (answer) TakeSeason(answer.reply);
        const bool isOpen = season.IsValid() && !season.productInfos.empty();
        mainRoot->SetActive(isOpen);
        emptyRoot->SetActive(!isOpen);
        if (isOpen) OnClickSideBtn(0);
    });
}

void GroupPurchaseUI::TakeSeason(const Record& reply) {
    TellOfSettlement(reply);
    const RecordReader read("group purchase", *reply);
    if (!read.Has("2")) return;
    const auto left = static_cast<double>(read.Get<int64_t>("4"));
    season.SeasonID = read.Get<int>("2");
    season.EndTime = MultiGameManager::Instance()->GetServerDayTime().AddMilliseconds(left);
    for (const Record& each : read.Objects("3")) season.productInfos.emplace_back(each);
    std::ranges::stable_sort(season.productInfos, {}, &ProductInfo::SortOrder);
    leftTime->Until(season.EndTime);
    auto& info = AccountDataManager::Instance()->groupPurcaseInfo;
    if (left > 0 && (!info || info->currentSeasonId != season.SeasonID))
        info = std::make_shared<GroupPurcaseInfo>(true, season.SeasonID, DateTime::Now().AddMilliseconds(left));
}

void GroupPurchaseUI::OnClickSideBtn(int index) {
    curSelectedIndex = index;
    std::vector<SideSlotData> shown;
    for (int i = 0; i < static_cast<int>(season.productInfos.size()); i++)
        shown.push_back({season.productInfos[i].ProductName(), i == index,
                         Bound(this, [this, i] { OnClickSideBtn(i); })});
    sides->SetData(std::move(shown), false);
    Refresh();
}

void GroupPurchaseUI::Refresh() {
    constexpr int TradableText = 262063, NotTradableText = 262062;
    const ProductInfo& shown = season.productInfos[curSelectedIndex];
    product->Show({shown.Product});
    productName->SetText(shown.ProductName());
    tradable->SetText(shown.Product.IsTradableType()
                          ? Format("({0})", cText::GetText(shown.IsTradable ? TradableText : NotTradableText))
                          : "");
    const ItemGameData* item = ItemDataManager::Instance()->GetItemData(shown.Product.gift);
    const bool isItem = shown.Product.Kind() == E_GIFT_TYPE::ITEM && item;
    description->SetText(showsRest && isItem ? item->m_strDescription : "");
    ShowCounts(shown);
    ShowSteps(shown);
    buyButton->SetPrice(shown.PayType, shown.PayValue);
    buyButton->SetBlock(!shown.CanBuyProduct(1) || !season.IsValid());
}

void GroupPurchaseUI::ShowCounts(const ProductInfo& shown) {
    const bool isFree = shown.MaxSellCountPerUser == NoLimit;
    if (showsRest) {
        soldCount->SetText(shown.MaxSellCount == NoLimit
                               ? cText::GetText(264289)
                               : WithCount(264287, shown.MaxSellCount - shown.ToTalSoldCount));
        myCount->SetText(isFree ? cText::GetText(264290)
                                : WithCount(264288, shown.MaxSellCountPerUser - shown.MyPurchaseCount));
        return;
    }
    soldCount->SetText(WithCount(263751, shown.ToTalSoldCount));
    myCount->SetText(isFree ? WithCount(263780, shown.MyPurchaseCount)
                            : WithCount(263752, shown.MyPurchaseCount, shown.MaxSellCountPerUser));
}

void GroupPurchaseUI::ShowSteps(const ProductInfo& shown) {
    constexpr int PaybackText = 936921, StepText = 936922;
    progress->Object().SetActive(!showsRest);
    progress->SetValue(shown.Progress());
    std::string line;
    for (const auto& step : shown.DiscountSteps)
        line += (line.empty() ? "" : "    ") + Format(cText::GetText(StepText), step.NeedCount, step.DiscountPercent);
    steps->SetText(showsRest ? "" : line);
    payback->SetText(showsRest ? "" : Format(cText::GetText(PaybackText), shown.CalculatePayback()));
}

void GroupPurchaseUI::OnClickBuyBtn() {
    constexpr int OverText = 263753, NothingText = 263757, SoldOutText = 262471;
    const ProductInfo& wanted = season.productInfos[curSelectedIndex];
    if (!wanted.CanBuyProduct(1) || !season.IsValid()) {
        OrvaneUIManager::YesPopup(cText::GetText(OverText));
        return buyButton->SetBlock(true);
    }
    if (!wanted.PayType->IsBuyable(wanted.PayValue, true)) return;
    const auto toAccount = [type = wanted.PayType, price = wanted.PayValue](const Record& reply) {
        TellOfSettlement(reply);
        if (!reply->ContainsKey("2")) return;
        const auto gained = std::make_shared<GSArray>();
        gained->AddGSObject(reply->GetGSObject("2"));
        const Record gains = Keys({});
        gains->PutGSArray("1", gained);
        type->DeductPrice(price);
        TakeGains(gains, {.goods = "1"});
    };
    const auto toWindow = [this, index = curSelectedIndex](const RequestGuard::Answer& answer) {
        if (answer.code == ResultCode::LIMITED_GOODS) OrvaneUIManager::YesPopup(cText::GetText(SoldOutText));
        if (!answer) return;
        if (!answer.reply->ContainsKey("2")) return void(OrvaneUIManager::YesPopup(cText::GetText(NothingText)));
        season.productInfos[index].ToTalSoldCount++;
        season.productInfos[index].MyPurchaseCount++;
        Refresh();
    };
    guard.Ask(Protocol::REQUEST_GROUP_BUYING, Keys({{"1", season.SeasonID}, {"2", wanted.ID}}), toAccount, toWindow);
}
