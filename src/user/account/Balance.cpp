#include "user/account/Balance.h"

#include "ground/data/texts/PurchaseTexts.h"
#include "ground/data/texts/cText.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/widgets/controls/PriceButton.h"
#include "user/account/AccountDataManager.h"
#include "user/account/Gains.h"
#include "user/character/OwnData.h"
#include "user/character/UserCharacterData.h"
#include "user/goods/Purse.h"

namespace {

/// A currency that has a balance.
struct Balance {
    ePayType currency;
    E_GIFT_TYPE purse;
    int shortageText;
};
constexpr Balance Balances[] = {
    {ePayType::DIA, E_GIFT_TYPE::DIA, PurchaseTexts::TooFewDiamonds}, // free and paid diamonds together
    {ePayType::BUDDY, E_GIFT_TYPE::BUDDY_POINT, 260484},
    {ePayType::MILEAGE, E_GIFT_TYPE::MILEAGE, 260831},
    {ePayType::ELLY, E_GIFT_TYPE::GOLD, PurchaseTexts::TooLittleGold},
    {ePayType::GUILD_COIN, E_GIFT_TYPE::GUILD_COIN, 263429},
    {ePayType::MORPH_SEED, E_GIFT_TYPE::MORPH_SEED, 269452},
    {ePayType::BLUE_DIA, E_GIFT_TYPE::BLUE_DIA, 263391},
};

const Balance* FindBalance(ePayType currency) {
    const auto found = std::ranges::find(Balances, currency, &Balance::currency);
    return found == std::end(Balances) ? nullptr : found;
}

const Balance& BalanceOf(ePayType currency) {
    if (const Balance* balance = FindBalance(currency)) return *balance;
    throw NotSupportedError(TextOf(currency));
}

int64_t AmountOf(const Balance& balance) {
    if (balance.currency == ePayType::DIA) return AccountDataManager::Instance()->Dia();
    if (balance.currency == ePayType::ELLY) return OwnData().Gold(); // throws if there is no character
    return Purse::Of(balance.purse).read();
}

} // namespace

IMPLEMENT_HOOK(IsTooExpensive, [](const PayType* currency, int price) { return !Covers(currency, price); });

bool Covers(const PayType* currency, int price) {
    if (currency->Key == ePayType::ELLY && !FindOwnData()) return price <= 0;
    const Balance* balance = FindBalance(currency->Key);
    return !balance || AmountOf(*balance) >= price;
}

bool IsBuyable(const PayType* currency, int price, std::string& message, bool showPopup) {
    message.clear();
    if (currency->Key == ePayType::NONE) return false;
    const Balance& balance = BalanceOf(currency->Key);
    message = cText::GetText(balance.shortageText);
    if (AmountOf(balance) >= price) return true;
    if (showPopup && !message.empty()) OrvaneUIManager::YesPopup(message, {});
    return false;
}

bool IsBuyable(const PayType* currency, int price, bool showPopup) {
    std::string message;
    return IsBuyable(currency, price, message, showPopup);
}

void DeductPrice(const PayType* currency, int price) {
    if (currency->Key == ePayType::NONE || price <= 0) return;
    const Balance& balance = BalanceOf(currency->Key);
    if (currency->Key == ePayType::DIA) return AccountDataManager::Instance()->UseDia(price);
    Purse::Of(balance.purse).write(AmountOf(balance) - price);
}

void GainGold(int amount) { OwnData().SetGold(Sum(OwnData().Gold(), amount)); }

/// The window that sells more of a currency; null if there is none.
static const UIControlType* SellerOf(ePayType currency) {
    switch (currency) {
    case ePayType::DIA: return UIControlType::GAME_POPUP_BUY_DIA;
    case ePayType::ELLY: return UIControlType::GAME_POPUP_BUY_ELLY;
    case ePayType::BLUE_DIA: return UIControlType::GAME_POPUP_BUY_BLUE_DIA;
    default: return nullptr;
    }
}

bool HasEnough(const PayType* currency, int price) {
    if (Covers(currency, price)) return true;
    if (const auto* seller = SellerOf(currency->Key)) OrvaneUIManager::OpenCostUIControl(seller);
    else IsBuyable(currency, price, true); // shows a message
    return false;
}

bool HasEnoughInShop(const PayType* currency, int price) {
    return currency == PayType::ELLY ? HasEnough(currency, price) : IsBuyable(currency, price, true);
}
