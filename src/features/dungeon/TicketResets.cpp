// New entries for party dungeons, bought with diamonds.
#include "features/dungeon/DungeonCommands.h"
#include "features/items/improve/CostHelper.h"
#include "game/user/account/AccountDataManager.h"
#include "game/user/character/OwnData.h"
#include "game/user/character/UserCharacterData.h"
#include "ground/core/edition/Project.h"
#include "ground/net/Protocol.h"
#include "ground/net/RequestGuard.h"
#include "ground/net/wire/RecordReader.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"

namespace {

struct Kind {
    bool ofEvents;
    const Protocol* command;
    int AccountDataManager::* resets; // of today
    void (UserCharacterData::*setTickets)(uint8_t);
    void (UserCharacterData::*fillUp)();
};
PerRun<RequestGuard> asking;

void Reset(const Kind& kind) {
    using enum ProjectType;
    const auto account = AccountDataManager::Instance();
    const int price = CostHelper::DungeonResetCost(*account.*kind.resets, kind.ofEvents);
    if (account->Dia() <= price) return void(OrvaneUIManager::OpenCostUIControl(UIControlType::GAME_POPUP_BUY_DIA));
    asking->Ask(kind.command, Keys({{"1", price}}), [kind, price](const Record& reply) {
        const auto account = AccountDataManager::Instance();
        account->UseDia(price);
        if (Project::ContainProjectType(Tessary_KR, Tessary_KR_OneStore, Pollworth_TW, Pollworth_TW_WebShop)) {
            *account.*kind.resets += 1; // the server doesn't tell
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
