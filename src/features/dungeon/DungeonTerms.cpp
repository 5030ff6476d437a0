#include "features/dungeon/DungeonTerms.h"

#include "engine/Numbers.h"
#include "features/dungeon/DungeonCommands.h"
#include "game/character/player/AutoPlay.h"
#include "ground/core/edition/Project.h"
#include "ground/data/tables/constants/BasisType.h"
#include "ground/data/tables/sets/PayType.h"
#include "ground/data/texts/FilledText.h"
#include "ground/net/Protocol.h"
#include "ground/net/RequestGuard.h"
#include "ground/net/wire/RecordReader.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/widgets/popups/AskWithPrice.h"
#include "ground/ui/widgets/popups/CommonPopupRequests.h"
#include "user/account/AccountDataManager.h"
#include "user/account/Balance.h"
#include "user/character/OwnData.h"
#include "user/character/UserCharacterData.h"

std::string DungeonTerms::EntriesText(int textId, int left, int full) {
    const std::string count = left > 0 ? std::to_string(left) : "[f42][f00ff00f]0[-]";
    return FilledText(textId, {{ReplacingValueType::COUNT, count}, {ReplacingValueType::MAX_COUNT, full}});
}

bool DungeonTerms::HoldsWeapon() {
    if (OwnData().PrimaryWeapon() != 0) return true;
    OrvaneUIManager::YesPopup(AutoPlay::NoWeaponText);
    return false;
}

// Rewards of a run.

int DungeonTerms::WithBonus(int amount) {
    const auto plain = static_cast<float>(amount);
    return ToInt(plain + plain * static_cast<float>(BasisType::MULTI_DUNGEON_BONUS_PER->GetInt()) / 1000);
}

std::vector<GiftData> DungeonTerms::Gifts(const DungeonData& dungeon, bool isBonus) {
    std::vector<GiftData> gifts;
    const auto add = [&](E_GIFT_TYPE kind, int amount) {
        if (amount >= 1) gifts.emplace_back(kind, 0, isBonus ? WithBonus(amount) : amount);
    };
    add(E_GIFT_TYPE::GOLD, dungeon.get_gold);
    add(E_GIFT_TYPE::EXP, dungeon.get_exp);
    return gifts;
}

// Buying new entries.

static bool IsOfEvent(const DungeonData& dungeon) {
    return dungeon.DungeonType() == DungeonData::Type::EventMultiDungeon;
}

static bool HasFlatPrice() {
    using enum ProjectType;
    return Project::ContainProjectType(Tessary_KR, Tessary_KR_OneStore, Pollworth_TW, Pollworth_TW_WebShop);
}

int DungeonTerms::ResetPrice(int resetsToday, bool ofEventDungeon) {
    if (ofEventDungeon) return BasisType::EVENT_MULTI_DUNGEON_TICKET_DIA->GetInt();
    return BasisType::MULTI_DUNGEON_TICKET_DIA->GetInt() * (HasFlatPrice() ? 1 : resetsToday + 1);
}

int DungeonTerms::ResetPrice(const DungeonData& dungeon) {
    return ResetPrice(AccountDataManager::Instance()->getDungeonInitCount(dungeon.DungeonType()), IsOfEvent(dungeon));
}

void DungeonTerms::OfferReset(const DungeonData& dungeon) {
    constexpr int noneLeftText = 262059;
    AskWithPrice(noneLeftText, ResetPrice(dungeon), PayType::DIA,
                 IsOfEvent(dungeon) ? DungeonCommands::ResetEventDungeonTicket : DungeonCommands::ResetDungeonTicket);
}

namespace {

struct Kind {
    bool ofEvents;
    const Protocol* command;
    int AccountDataManager::*resets; // number of resets today
    void (UserCharacterData::*setTickets)(uint8_t);
    void (UserCharacterData::*fillUp)();
};
PerRun<RequestGuard> asking;

void Reset(const Kind& kind) {
    const auto account = AccountDataManager::Instance();
    const int price = DungeonTerms::ResetPrice(*account.*kind.resets, kind.ofEvents);
    if (!HasEnough(PayType::DIA, price)) return;
    asking->Ask(kind.command, Keys({{"1", price}}), [kind, price](const Record& reply) {
        const auto account = AccountDataManager::Instance();
        DeductPrice(PayType::DIA, price);
        if (HasFlatPrice()) {
            *account.*kind.resets += 1; // the reply doesn't contain the new number of resets
            return (OwnData().*kind.fillUp)();
        }
        const RecordReader read("new entries", *reply);
        *account.*kind.resets = read.Get<int>("1");
        (OwnData().*kind.setTickets)(static_cast<uint8_t>(read.Get<int>("2")));
    });
}

} // namespace

void DungeonCommands::ResetDungeonTicket() {
    Reset({false, Protocol::REQUEST_MULTI_DUNGEON_TICKET_BUY, &AccountDataManager::multiDungeonInitCount,
           &UserCharacterData::SetMultiDungeonTicket, &UserCharacterData::DayResetMultiDungeon});
}
void DungeonCommands::ResetEventDungeonTicket() {
    Reset({true, Protocol::REQUEST_EVENT_MULTI_DUNGEON_TICKET_BUY, &AccountDataManager::eventMultiDungeonInitCount,
           &UserCharacterData::SetEventMultiDungeonTicket, &UserCharacterData::DayResetEventMultiDungeon});
}
