#include "features/guild/shop/GuildShopUI.h"

#include "game/Window.h"
#include "game/guild/GuildCommands.h"
#include "game/guild/GuildManager.h"
#include "game/hud/NotificationUI.h"
#include "game/hud/notices/WindowAnswers.h"
#include "ground/core/Resubscribe.h"
#include "ground/data/texts/FilledText.h"
#include "ground/data/texts/PurchaseTexts.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/widgets/popups/AskWithPrice.h"
#include "ground/ui/widgets/toolkit/Kit2dUIToggleButton.h"
#include "user/account/Balance.h"
#include "user/goods/IOrvaneGoods.h"

COMPONENT(GuildShopUI);

void GuildShopUI::NameFields(Fields& f) {
    OrvaneUIWindow::NameFields(f);
    f("goodsTypeTab", goodsTypeTab);
    goods.NameFields(f);
}

void GuildShopUI::OnWake() {
    tabInfoList = Guilds()->GetTabNameList();
    const auto& tabs = goodsTypeTab->ToggleBtns();
    for (size_t i = 0; i < tabs.size(); i++) {
        tabs[i]->Object().SetActive(i < tabInfoList.size());
        if (i < tabInfoList.size()) tabs[i]->SetText(tabInfoList[i].second);
    }
    goodsTypeTab->OnChange.Add(this, [this](auto&&) { OnTabChanged(); });
}

void GuildShopUI::SetScreen(const OpenRequest&) {
    itemPurchasesCountDic = nullptr;
    Resubscribe(Guilds()->OnRefreshGuild, Ref(this), &GuildShopUI::Paint);
    Resubscribe(AccountDataManager::Instance()->AccountLimitInfo().OnDayResetAccount, Ref(this),
                &GuildShopUI::ShowGoodsList);
    GuildCommands::Guild_RequestMyGuild();
}

void GuildShopUI::Paint() {
    if (!Guilds()->MyGuild()) return Close();
    AccountDataManager::Instance()->AccountLimitInfo().GetGuildLimitInfo(
        Bound(this, [this](const AccountLimitInfo::Counts& counts) {
            itemPurchasesCountDic = &counts;
            SelectTab(curSelectedTabIndex);
            ShowGoodsList();
        }),
        Bound(this, [this] { Close(); }));
}

// Tabs.

void GuildShopUI::SelectTab(int index) {
    curSelectedTabIndex = index;
    goodsTypeTab->SetSelectedIndex(index); // this calls OnTabChanged
}

void GuildShopUI::OnTabChanged() {
    const int index = goodsTypeTab->SelectedIndex();
    if (index < 0 || index == curSelectedTabIndex) return;
    if (!itemPurchasesCountDic) return SelectTab(curSelectedTabIndex);
    curSelectedTabIndex = index;
    ShowGoodsList();
    goods.scrollArea->SetValue(0);
}

void GuildShopUI::ShowGoodsList() {
    const GuildData* guild = Guilds()->MyGuild();
    const bool isKnown = guild && itemPurchasesCountDic && curSelectedTabIndex < std::ssize(tabInfoList);
    if (!isKnown) return;
    const int tab = tabInfoList[static_cast<size_t>(curSelectedTabIndex)].first;
    goods.Show(Guilds()->GetGuildShopDataList(tab, guild->GuildEmblem().type), *itemPurchasesCountDic,
               GuildShopSlotTemplate::OnBuy(
                   Bound(this, [this](const GuildShopData& product) { OnBuyButtonClicked(product); })));
}

// Buying.

void GuildShopUI::OnBuyButtonClicked(const GuildShopData& product) {
    if (!itemPurchasesCountDic) return;
    const std::string question =
        FilledText(PurchaseTexts::Sure, {{ReplacingValueType::ITEM_NAME, product.productName()}});
    AskWithPrice(question, product.pay, product.payType(),
                 Bound(this, [this, row = &product] { StartBuyingProcess(*row); }));
}

/// Updates everything that a purchase changes, even if the shop has closed in the meantime.
static void TakeBought(const GuildShopData& product, const Record& reply) {
    for (const auto& gained : TakeGains(reply, {.goods = reply->ContainsKey("1") ? "1" : nullptr}))
        gained->ReplaceGainedItem()->PutNotificationItem();
    const auto notices = NotificationUI::OfField();
    if (Guilds()->g_ClientHasGuild() && product.guild_point > 0) {
        if (notices) notices->PutItem(GiftData(E_GIFT_TYPE::GUILD_POINT, 0, product.guild_point));
        Guilds()->CountDonation(product.guild_point);
    }
    DeductPrice(product.payType(), product.pay);
    if (product.limit_count != 0)
        AccountDataManager::Instance()->AccountLimitInfo().RegisterLimitInfo(E_LIMIT_TYPE::GUILD,
                                                                             static_cast<int16_t>(product.shop_id), 1);
    WindowAnswers::ShowItems(cText::GetText(PurchaseTexts::YoursNow), 3);
}

void GuildShopUI::StartBuyingProcess(const GuildShopData& product) {
    if (!HasEnoughInShop(product.payType(), product.pay)) return;
    if (!itemPurchasesCountDic) return OrvaneUIManager::YesPopup(PurchaseTexts::UnderWay);
    GuildCommands::Guild_ShopBuy(
        product.shop_id, [row = &product, refresh = Bound(this, [this] { ShowGoodsList(); })](const Record& reply) {
            TakeBought(*row, reply);
            refresh();
        });
}

void GuildShopUI::Close() {
    Guilds()->OnRefreshGuild.RemoveOwner(this);
    AccountDataManager::Instance()->AccountLimitInfo().OnDayResetAccount.RemoveOwner(this);
    OrvaneUIWindow::Close();
}
