#include "ground/data/tables/sets/PayType.h"

#include "features/guild/GuildManager.h"
#include "features/social/friends/FriendManager.h"
#include "game/user/account/AccountDataManager.h"
#include "game/user/character/OwnData.h"
#include "game/user/character/UserCharacterData.h"
#include "ground/core/edition/Project.h"
#include "ground/data/texts/cText.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"

#define ROW(name, description, ...) {{{ePayType::name, description}}, __VA_ARGS__},
DEFINE_ENUM_WITH(PayType, PAY_TYPES, ROW)
#undef ROW

namespace {

const PayType::Icons& IconsOf(const PayType& type) {
    for (const auto& [edition, icons] : type.editionIcons)
        if (edition == Project::currentType()) return icons;
    return type.icons;
}

Ref<AccountDataManager> Account() { return AccountDataManager::Instance(); }

std::shared_ptr<UserCharacterData> Character() {
    const auto character = FindOwnData();
    if (!character) throw AbsentError("No character is playing");
    return character;
}

struct Balance {
    int64_t amount;
    int shortageText;
};

Balance BalanceOf(ePayType type) {
    switch (type) {
    case ePayType::DIA: return {Account()->Dia(), 260400};
    case ePayType::BUDDY: return {FriendManager::Instance()->FriendPoint(), 260484};
    case ePayType::MILEAGE: return {Account()->Mileage(), 260831};
    case ePayType::ELLY: return {Character()->Gold(), 260416};
    case ePayType::GUILD_COIN: return {GuildManager::Instance()->GuildCoin(), 263429};
    case ePayType::MORPH_SEED: return {Account()->NightmareInfo.GetMorpSeedCount(), 269452};
    case ePayType::BLUE_DIA: return {Account()->BlueDia(), 263391};
    default: throw NotSupportedError(TextOf(type));
    }
}

} // namespace

std::string PayType::imgId() const { return std::string(IconsOf(*this).SceneResourceIconName); }
std::string PayType::imgId2() const { return std::string(IconsOf(*this).CashShopResourceIconName); }

bool PayType::Covers(int price) const {
    using enum ePayType;
    if (Key == ELLY && !FindOwnData()) return price <= 0;
    constexpr std::array balances{DIA, BUDDY, MILEAGE, ELLY, GUILD_COIN, MORPH_SEED, BLUE_DIA};
    return std::ranges::find(balances, Key) == balances.end() || BalanceOf(Key).amount >= price;
}

bool PayType::IsBuyable(int price, std::string& message, bool showPopup) const {
    message.clear();
    if (Key == ePayType::NONE) return false;
    const Balance balance = BalanceOf(Key);
    message = cText::GetText(balance.shortageText);
    if (balance.amount >= price) return true;
    if (showPopup && !message.empty()) OrvaneUIManager::YesPopup(message, {});
    return false;
}

bool PayType::IsBuyable(int price, bool showPopup) const {
    std::string message;
    return IsBuyable(price, message, showPopup);
}

void PayType::DeductPrice(int price) const {
    if (Key == ePayType::NONE) return;
    const int64_t left = BalanceOf(Key).amount - price;
    switch (Key) {
    case ePayType::DIA: return Account()->UseDia(price);
    case ePayType::BUDDY: return FriendManager::Instance()->SetFriendPoint(static_cast<int>(left));
    case ePayType::MILEAGE: return Account()->SetMileage(static_cast<int>(left));
    case ePayType::ELLY: return Character()->SetGold(static_cast<int>(left));
    case ePayType::GUILD_COIN: return GuildManager::Instance()->SetGuildCoin(static_cast<int>(left));
    case ePayType::MORPH_SEED: return Account()->NightmareInfo.SetMorpSeedCount(static_cast<int>(left));
    case ePayType::BLUE_DIA: return Account()->SetBlueDia(left);
    default: return; // BalanceOf has refused it
    }
}
