#include "user/account/Balance.h"

#include "game/friends/FriendManager.h"
#include "game/guild/GuildManager.h"
#include "game/hub/Gains.h"
#include "ground/data/texts/PurchaseTexts.h"
#include "ground/data/texts/cText.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/widgets/controls/PriceButton.h"
#include "user/account/AccountDataManager.h"
#include "user/character/OwnData.h"
#include "user/character/UserCharacterData.h"

namespace {

struct Held {
    int64_t amount;
    int shortageText;
};

Held BalanceOf(ePayType type) {
    const auto account = AccountDataManager::Instance();
    switch (type) {
    case ePayType::DIA: return {account->Dia(), PurchaseTexts::TooFewDiamonds};
    case ePayType::BUDDY: return {FriendManager::Instance()->FriendPoint(), 260484};
    case ePayType::MILEAGE: return {account->Mileage(), 260831};
    case ePayType::ELLY: return {OwnData().Gold(), PurchaseTexts::TooLittleGold};
    case ePayType::GUILD_COIN: return {GuildManager::Instance()->GuildCoin(), 263429};
    case ePayType::MORPH_SEED: return {account->NightmareInfo.GetMorpSeedCount(), 269452};
    case ePayType::BLUE_DIA: return {account->BlueDia(), 263391};
    default: throw NotSupportedError(TextOf(type));
    }
}

} // namespace

static const bool tellsWhatIsTooDear =
    IsTooDear.Is([](const PayType* currency, int price) { return !Covers(currency, price); });

bool Covers(const PayType* currency, int price) {
    using enum ePayType;
    if (currency->Key == ELLY && !FindOwnData()) return price <= 0;
    constexpr std::array balances{DIA, BUDDY, MILEAGE, ELLY, GUILD_COIN, MORPH_SEED, BLUE_DIA};
    return std::ranges::find(balances, currency->Key) == balances.end() || BalanceOf(currency->Key).amount >= price;
}

bool IsBuyable(const PayType* currency, int price, std::string& message, bool showPopup) {
    message.clear();
    if (currency->Key == ePayType::NONE) return false;
    const Held balance = BalanceOf(currency->Key);
    message = cText::GetText(balance.shortageText);
    if (balance.amount >= price) return true;
    if (showPopup && !message.empty()) OrvaneUIManager::YesPopup(message, {});
    return false;
}

bool IsBuyable(const PayType* currency, int price, bool showPopup) {
    std::string message;
    return IsBuyable(currency, price, message, showPopup);
}

void DeductPrice(const PayType* currency, int price) {
    if (currency->Key == ePayType::NONE || price <= 0) return;
    const auto account = AccountDataManager::Instance();
    const int64_t left = BalanceOf(currency->Key).amount - price;
    switch (currency->Key) {
    case ePayType::DIA: return account->UseDia(price);
    case ePayType::BUDDY: return FriendManager::Instance()->SetFriendPoint(static_cast<int>(left));
    case ePayType::MILEAGE: return account->SetMileage(static_cast<int>(left));
    case ePayType::ELLY: return OwnData().SetGold(static_cast<int>(left));
    case ePayType::GUILD_COIN: return GuildManager::Instance()->SetGuildCoin(static_cast<int>(left));
    case ePayType::MORPH_SEED: return account->NightmareInfo.SetMorpSeedCount(static_cast<int>(left));
    case ePayType::BLUE_DIA: return account->SetBlueDia(left);
    default: return; // BalanceOf has refused it
    }
}

void GainGold(int amount) { OwnData().SetGold(Sum(OwnData().Gold(), amount)); }

/// What sells more of a currency; null where nothing does.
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
    else IsBuyable(currency, price, true); // it says so
    return false;
}

bool HasEnoughInShop(const PayType* currency, int price) {
    return currency == PayType::ELLY ? HasEnough(currency, price) : IsBuyable(currency, price, true);
}
