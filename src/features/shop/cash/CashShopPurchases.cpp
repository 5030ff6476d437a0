#include "features/shop/ShopCommands.h"
#include "features/shop/cash/CashShopUI.h"
#include "features/shop/cash/PurchasePopups.h"
#include "game/Window.h"
#include "game/character/combat/buffs/BuffIconUIManager.h"
#include "game/hud/BattleFieldUI.h"
#include "ground/core/time/ServerTime.h"
#include "ground/data/texts/FilledText.h"
#include "ground/data/texts/PurchaseTexts.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/widgets/popups/AskWithPrice.h"
#include "user/account/AccountLimitInfo.h"
#include "user/account/Balance.h"
#include "user/goods/Currency.h"
#include "user/goods/HpPotionGoods.h"
#include "user/goods/MailGoods.h"
#include "user/items/UserItemData.h"

using namespace TextLocalizerExtensions;

namespace {

/// Shows one message after another; OK leads to the next.
void ShowMessages(std::vector<std::string> messages) {
    if (messages.empty()) return;
    const std::string first = messages.front();
    messages.erase(messages.begin());
    OrvaneUIManager::YesPopup(first, [messages] { ShowMessages(messages); });
}

/// Adds goods that the reply doesn't contain, because the product's tab already determines them.
void GainByTab(const CashShopData& product, const RecordReader& reply) {
    const auto account = AccountDataManager::Instance();
    switch (ShopTabType{product.shop_tab}) {
    case ShopTabType::CashShop_Dia:
        if (product.drop_value >= 1)
            AccountDataManager::GainGoods(
                std::make_shared<DiaGoods>(int64_t{account->FreeDia()} + product.drop_value, product.drop_value));
        return;
    case ShopTabType::CashShop_Gold: return GainGold(product.drop_value);
    case ShopTabType::CashShop_BluDia: return account->SetBlueDia(account->BlueDia() + product.drop_value);
    case ShopTabType::CashShop_Potion:
        if (reply.Has("h1"))
            AccountDataManager::GainGoods(std::make_shared<HpPotionGoods>(reply.Get<int>("h1"), reply.Get<int>("4")));
        return;
    case ShopTabType::CashShop_Key:
        if (const auto box = OrvaneUIManager::FindUIControlByUIView(UIControlType::GAME_POPUP_TRESUREBOX))
            box->RefreshUI();
        return;
    default: return;
    }
}

} // namespace

void ShopCommands::TakeBought(const CashShopData& product, const Record& reply) {
    constexpr int mileageText = 260487;
    const RecordReader read("purchase", *reply);
    const int mileage = read.Get<int>("m");
    std::vector<std::string> messages;
    bool isShown = false, isMailed = false;
    for (const auto& goods : TakeGains(reply, {.goods = "1"})) {
        const auto item = std::dynamic_pointer_cast<UserItemData>(goods);
        if (goods->GetOrvaneGoodsType() == E_GIFT_TYPE::PET || (item && item->IsEquipment())) {
            goods->CreateGachaEffect();
            isShown = true;
        }
        isMailed |= std::dynamic_pointer_cast<MailGoods>(goods) != nullptr;
    }
    if (isMailed) messages.push_back(cText::GetText(PurchaseTexts::RestMailed));
    if (mileage) {
        const auto account = AccountDataManager::Instance();
        account->SetMileage(Sum(account->Mileage(), mileage));
        messages.push_back(cText::GetText(mileageText));
    }
    DeductPrice(product.payType(), product.pay);
    if (!isShown) messages.push_back(cText::GetText(PurchaseTexts::Bought));
    if (product.limit_count > 0)
        AccountDataManager::Instance()->AccountLimitInfo().RegisterLimitInfo(E_LIMIT_TYPE::CASH_ITEM,
                                                                             static_cast<int16_t>(product.id), 1);
    GainByTab(product, read);
    if (const auto hud = BattleFieldUI::Instance(); hud && read.Has("b"))
        hud->BuffIconUI->AddBuffList(*reply->GetGSArray("b"));
    ShowMessages(std::move(messages));
}

// Buying with in-game currency.

void CashShopUI::OnBuyButtonClicked(const CashShopData& product) {
    if (IsBusy()) return;
    if (ePayType(product.pay_type) == ePayType::MONEY) return checkout.Buy(product);
    const std::string question = FilledText(PurchaseTexts::Sure, {{"{item_name}", CashShopTexts::NameOf(product)}});
    AskWithPrice(question, product.pay, product.payType(),
                 Bound(this, [this, row = &product] { StartBuyingProcess(*row); }));
}

void CashShopUI::StartBuyingProcess(const CashShopData& product) {
    if (!HasEnoughInShop(product.payType(), product.pay)) return;
    if (IsBusy()) return OrvaneUIManager::YesPopup(PurchaseTexts::UnderWay);
    ShopCommands::Send_REQUEST_CHOICE_ITEMSHOP(
        guard, product.id, product.payType(), product.pay, false,
        [row = &product](const Record& reply) { ShopCommands::TakeBought(*row, reply); },
        [this, row = &product](const RequestGuard::Answer& answer) {
            answer ? AddNewRemainTime(*row) : ShopCommands::ExplainRefusal(answer);
            ShowGoodsList();
        });
}

// After a purchase.

void CashShopUI::AddNewRemainTime(const CashShopData& product) {
    const DateTime now = ServerTime();
    const DateTime nextMonth = DateTime(now.Year(), now.Month(), 1).AddMonths(1);
    const auto [next, isNew] = nextBonuses.try_emplace(product.id, now);
    // this purchase brings no bonus, so the time until the next bonus stays the same
    if (!isNew && next->second > now) return;
    switch (product.first_day_type) {
    case 1: next->second = now.AddDays(1); break;
    case 2: next->second = now.AddDays(7); break;
    case 3: next->second = nextMonth; break;
    default: break; // the bonus is given only once, or never
    }
}
