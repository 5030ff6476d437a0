#include "features/dungeon/DungeonResetItemConsumer.h"

#include "features/dungeon/local/LocalGameCommands.h"
#include "game/Window.h"
#include "game/dungeon/PlayerLocalGameData.h"
#include "ground/data/tables/sets/ItemType.h"
#include "ground/data/texts/FilledText.h"
#include "ground/data/texts/RefusalTexts.h"
#include "ground/net/ResultCode.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "user/items/UserItemData.h"

ITEM_CONSUMER(RESET_DAY_DUNGEON_ITEM, DungeonResetItemConsumer);
ITEM_CONSUMER(RESET_INF_DUNGEON_ITEM, DungeonResetItemConsumer);
ITEM_CONSUMER(MULTIDUNGEON_TICKET, DungeonResetItemConsumer);
ITEM_CONSUMER(EVENT_MULTIDUNGEON_TICKET, DungeonResetItemConsumer);

static constexpr int TitleText = 260500, RenewedText = 260501;
static constexpr int FillUpText = 262862;

static std::string WithCount(int text, int count) { return FilledText(text, {{ReplacingValueType::COUNT, count}}); }

void DungeonResetItemConsumer::OnReceieve(bool isSuccess, const Reply&, const ResultCode* code) {
    const ItemType* type = kind->m_eItemType();
    if (!isSuccess) {
        if (type == ItemType::RESET_DAY_DUNGEON_ITEM && code == ResultCode::DAY_DUNGEON_ALREADY_CLEAR)
            OrvaneUIManager::YesPopup(WithCount(RefusalTexts::UseOthersFirst, OwnLocalGames->day.curPoint));
        return;
    }
    constexpr Color gold{0.9725f, 0.7568f, 0.1686f};
    OrvaneUIManager::OpenUIControl(
        UIControlType::COMMON_POPUP_INFOR_POPUP,
        std::make_shared<CommonPopup_Infor>(cText::GetText(TitleText), gold, cText::GetText(RenewedText), 1.f));
    if (type == ItemType::RESET_DAY_DUNGEON_ITEM) OwnLocalGames->day.ResetPoint();
    if (type == ItemType::RESET_INF_DUNGEON_ITEM) OwnLocalGames->tower.ResetPoint();
    if (type == ItemType::MULTIDUNGEON_TICKET) OwnData().DayResetMultiDungeon();
    if (type == ItemType::EVENT_MULTIDUNGEON_TICKET) OwnData().DayResetEventMultiDungeon();
}

static void OfferOnceNoneIsLeft(const ItemConsumer::Item& item, int left) {
    if (left != 0) OrvaneUIManager::YesPopup(WithCount(RefusalTexts::UseOthersFirst, left));
    else OrvaneUIManager::YesNoPopup(WithCount(FillUpText, left), [item] { item->ItemConsumer->Use(); });
}

void DungeonResetItemConsumer::Offer(const Item& item) {
    using enum eLocalGameType;
    const ItemType* type = item->m_Data->m_eItemType();
    const PlayerLocalGames& games = *OwnLocalGames;
    if (type == ItemType::RESET_DAY_DUNGEON_ITEM)
        return LocalGameCommands::RequestLocalGame_Info(
            DAY_DUNGEON, [item, &games] { OfferOnceNoneIsLeft(item, games.day.curPoint); });
    if (type == ItemType::RESET_INF_DUNGEON_ITEM)
        return LocalGameCommands::RequestLocalGame_Info(INFINITE_TOWER, [item, &games] {
            if (games.tower.InSeason) OfferOnceNoneIsLeft(item, games.tower.curPoint);
            else OrvaneUIManager::YesPopup(RefusalTexts::DungeonClosed);
        });
    const bool ofEvents = type == ItemType::EVENT_MULTIDUNGEON_TICKET;
    OfferOnceNoneIsLeft(item, ofEvents ? OwnData().EventMultiDungeonTicket() : OwnData().MultiDungeonTicket());
}
