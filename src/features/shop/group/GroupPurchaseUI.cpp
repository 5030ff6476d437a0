#include "features/shop/group/GroupPurchaseUI.h"

#include "engine/Pixels.h"
#include "features/shop/ShopCommands.h"
#include "game/Window.h"
#include "game/field/JoinReply.h"
#include "game/hud/PushBarOrder.h"
#include "ground/core/time/ServerTime.h"
#include "ground/data/tables/items/ItemDataManager.h"
#include "ground/data/texts/FilledText.h"
#include "ground/data/texts/GameObjectUtilsFormats.h"
#include "ground/data/texts/PurchaseTexts.h"
#include "ground/net/Protocol.h"
#include "ground/ui/widgets/controls/ProgressBars.h"
#include "ground/ui/widgets/popups/AskWithPrice.h"
#include "ground/ui/widgets/text/CountdownText.h"
#include "user/account/Balance.h"
#include "user/account/GroupPurcaseInfo.h"
#include "user/badges/InducingObject.h"
#include "user/goods/IOrvaneGoods.h"

COMPONENT(GroupPurchaseProgressPair);
COMPONENT(GroupPurchaseSideTemplate);
COMPONENT(GroupPurchaseUI);

using namespace TextLocalizerExtensions;
using GroupPurchase::NoLimit;

static std::string WithCount(int textId, int count, int most = 0) {
    return FilledText(textId, {{"{count}", count}, {"{max_count}", most}});
}

static std::string DescriptionOf(const GiftData& good) {
    using enum E_GIFT_TYPE;
    const auto kinds = {ITEM, COSTUME, BUFF, USE_ITEM, CHOICE_PET, CHOICE_ITEM};
    const ItemGameData* item =
        std::ranges::count(kinds, good.Kind()) ? ItemDataManager::Instance()->GetItemData(good.gift) : nullptr;
    return item ? item->m_strDescription : "";
}

/// If earlier seasons have been settled, tells the player that the payback is in the mailbox.
static void TellOfSettlement(const Record& reply) {
    if (RecordReader("group purchase", *reply).Get<int>("1") > 0)
        AddPushBarOrder({E_PUSHBAR_ORDER_TYPE::GROUP_PURCHASE_CALCULATION});
}

void ShopCommands::RequestGroupPurchaseRewardInfo() {
    const auto info = AccountDataManager::Instance()->groupPurcaseInfo;
    if (!info || !std::exchange(info->needRequestRewardInfo, false)) return;
    static PerRun<RequestGuard> guard;
    guard->Ask(Protocol::REQUEST_GROUP_BUYING_REWARD, Keys({}), [](const Record& reply) {
        if (!reply->ContainsKey("1")) return;
        TellOfSettlement(reply);
        if (RecordReader("group purchase", *reply).Get<int>("2") != 0)
            InducingObject::StartInducing(E_SHORTCUT_ORDER_TYPE::MAIL);
    });
}

static const bool asksAtJoins = OnJoin.Add(ShopCommands::RequestGroupPurchaseRewardInfo);

// Side list.

void GroupPurchaseSideTemplate::NameFields(Fields& f) {
    f("text", text);
    f("focus", focus);
    f.Action("Select", &GroupPurchaseSideTemplate::Select);
}
void GroupPurchaseSideTemplate::SetData(const GroupPurchase::SideSlotData& data) {
    action = data.Action;
    text->SetText(data.Text);
    focus->SetActive(data.IsFocus);
}
void GroupPurchaseSideTemplate::Select() {
    if (const auto select = action) select();
}

// Marks on the bar.

void GroupPurchaseProgressPair::NameFields(Fields& f) {
    f("top", top);
    f("bottom", bottom);
    f("line", line);
}
void GroupPurchaseProgressPair::Show(const GroupPurchase::DiscountPair& step, bool isCurrent, bool isLast) {
    const char* color = isCurrent ? "[F00FF00F]{0}[/c]" : "[000F000F]{0}[/c]";
    const float size = isCurrent ? 1.2f : 1;
    top->SetText(Format(color, step.NeedCount));
    bottom->SetText(Format(color, Format("{0}%", step.DiscountPercent)));
    for (const auto& text : {top, bottom}) text->Object().SetLocalScale({size, size, 1});
    line->SetActive(!isLast);
}

// The window.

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
    sides = sideList->ToHelper<GroupPurchaseSideTemplate, GroupPurchase::SideSlotData>();
    mainRoot->SetActive(false);
    emptyRoot->SetActive(false);
    guard.Ask(Protocol::REQUEST_GROUP_BUYING_INFO, Keys({}), {}, [this](const RequestGuard::Answer& answer) {
        if (answer) TakeSeason(answer.reply);
        ShowWhetherOpen();
        if (mainRoot->ActiveSelf()) OnClickSideBtn(0);
    });
}

void GroupPurchaseUI::ShowWhetherOpen() {
    const bool isOpen = season.IsValid() && !season.productInfos.empty();
    mainRoot->SetActive(isOpen);
    emptyRoot->SetActive(!isOpen);
}

void GroupPurchaseUI::TakeSeason(const Record& reply) {
    TellOfSettlement(reply);
    const RecordReader read("group purchase", *reply);
    if (!read.Has("2")) return;
    const auto left = static_cast<double>(read.Get<int64_t>("4"));
    season.SeasonID = read.Get<int>("2");
    season.EndTime = ServerTime().AddMilliseconds(left);
    for (const Record& each : read.Objects("3")) season.productInfos.emplace_back(each);
    std::ranges::stable_sort(season.productInfos, {}, &ProductInfo::SortOrder);
    leftTime->Until(season.EndTime, [this] { ShowWhetherOpen(); });
    auto& info = AccountDataManager::Instance()->groupPurcaseInfo;
    if (left > 0 && (!info || info->currentSeasonId != season.SeasonID))
        info = std::make_shared<GroupPurcaseInfo>(true, season.SeasonID, DateTime::UtcNow().AddMilliseconds(left));
}

void GroupPurchaseUI::OnClickSideBtn(int index) {
    curSelectedIndex = index;
    std::vector<GroupPurchase::SideSlotData> shown;
    for (int i = 0; i < static_cast<int>(season.productInfos.size()); i++)
        shown.push_back(
            {season.productInfos[i].ProductName(), i == index, Bound(this, [this, i] { OnClickSideBtn(i); })});
    sides->SetData(std::move(shown), false);
    Refresh();
}

void GroupPurchaseUI::Refresh() {
    constexpr int tradableText = 262063, notTradableText = 262062;
    const ProductInfo& shown = season.productInfos[curSelectedIndex];
    product->Show({shown.Product});
    productName->SetText(shown.ProductName());
    const std::string canTrade = shown.IsTradable ? Format("[280F280F]({0})[/c]", cText::GetText(tradableText))
                                                  : Format("[C20FC20F]({0})[/c]", cText::GetText(notTradableText));
    tradable->SetText(shown.Product.IsTradableType() ? canTrade : "");
    description->SetText(showsRest ? DescriptionOf(shown.Product) : "");
    ShowCounts(shown);
    ShowSteps(shown);
    buyButton->SetPrice(shown.PayType, shown.PayValue);
    buyButton->SetBlock(!shown.CanBuyProduct(1) || !season.IsValid());
}

void GroupPurchaseUI::ShowCounts(const ProductInfo& shown) {
    constexpr int endlessText = 264289, leftForAllText = 264287, endlessForYouText = 264290, leftForYouText = 264288,
                  soldText = 263751, boughtText = 263780, boughtOfText = 263752;
    const bool isFree = shown.MaxSellCountPerUser == NoLimit;
    if (showsRest) {
        soldCount->SetText(shown.MaxSellCount == NoLimit
                               ? cText::GetText(endlessText)
                               : WithCount(leftForAllText, shown.MaxSellCount - shown.ToTalSoldCount));
        myCount->SetText(isFree ? cText::GetText(endlessForYouText)
                                : WithCount(leftForYouText, shown.MaxSellCountPerUser - shown.MyPurchaseCount));
        return;
    }
    soldCount->SetText(WithCount(soldText, shown.ToTalSoldCount));
    myCount->SetText(isFree ? WithCount(boughtText, shown.MyPurchaseCount)
                            : WithCount(boughtOfText, shown.MyPurchaseCount, shown.MaxSellCountPerUser));
}

void GroupPurchaseUI::ShowSteps(const ProductInfo& shown) {
    constexpr int paybackText = 936921;
    constexpr float barWidth = 376 / PixelsPerUnit;
    progress->Object().SetActive(!showsRest);
    progress->SetValue(shown.Progress());
    const int count = showsRest ? 0 : static_cast<int>(shown.DiscountSteps.size());
    for (int i = 0; i < static_cast<int>(steps.size()); i++) {
        steps[i]->Object().SetActive(i < count);
        if (i >= count) continue;
        steps[i]->Object().SetLocalPosition(
            {barWidth * (static_cast<float>(i + 1) / static_cast<float>(count) - 0.5f), 0, 0});
        steps[i]->Show(shown.DiscountSteps[i], i == shown.GetCurrentStep(), i == count - 1);
    }
    const std::string sum = Format("[F00FF00F]{0:n0}[/c]", shown.CalculatePayback());
    payback->SetText(showsRest ? "" : Format(cText::GetText(paybackText), sum));
}

void GroupPurchaseUI::OnClickBuyBtn() {
    constexpr int overText = 263753;
    const ProductInfo& wanted = season.productInfos[curSelectedIndex];
    if (!wanted.CanBuyProduct(1) || !season.IsValid()) {
        OrvaneUIManager::YesPopup(overText);
        return buyButton->SetBlock(true);
    }
    if (!IsBuyable(wanted.PayType, wanted.PayValue, true)) return;
    AskWithPrice(FilledText(PurchaseTexts::Sure, {{"{item_name}", wanted.ProductName()}}), wanted.PayValue,
                 wanted.PayType, Bound(this, [this, index = curSelectedIndex] { Buy(index); }));
}

void GroupPurchaseUI::Buy(int index) {
    constexpr int nothingText = 263757;
    static constexpr int boughtText = 263781;
    const ProductInfo& wanted = season.productInfos[index];
    const auto toAccount = [type = wanted.PayType, price = wanted.PayValue](const Record& reply) {
        TellOfSettlement(reply);
        if (!reply->ContainsKey("2")) return;
        DeductPrice(type, price);
        const auto goods = AccountDataManager::GainGoods(reply->GetGSObject("2"));
        const bool isMailed = goods->GetOrvaneGoodsType() == E_GIFT_TYPE::MAIL;
        goods->ReplaceGainedItem()->ShowNotification(
            cText::GetText(isMailed ? PurchaseTexts::RewardMailed : boughtText));
    };
    const auto toWindow = [this, index](const RequestGuard::Answer& answer) {
        if (answer.code == ResultCode::LIMITED_GOODS) OrvaneUIManager::YesPopup(PurchaseTexts::LimitReached);
        if (!answer) return;
        if (!answer.reply->ContainsKey("2")) return OrvaneUIManager::YesPopup(nothingText);
        season.productInfos[index].ToTalSoldCount++;
        season.productInfos[index].MyPurchaseCount++;
        Refresh();
    };
    guard.Ask(Protocol::REQUEST_GROUP_BUYING, Keys({{"1", season.SeasonID}, {"2", wanted.ID}}), toAccount, toWindow);
}
