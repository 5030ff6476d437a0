#include "game/menu/MenuActions.h"

#include "game/character/player/controls/AutoButtonUI.h"
#include "game/guild/GuildManager.h"
#include "game/hub/EnterHouse.h"
#include "game/tutorial/GuideTutorialData.h"
#include "game/world/GameSettingsManager.h"
#include "ground/data/tables/constants/BasisType.h"
#include "ground/data/tables/maps/MAPDATA.h"
#include "ground/data/texts/FilledText.h"
#include "ground/data/texts/RefusalTexts.h"
#include "ground/data/texts/cText.h"
#include "ground/ui/framework/manager/CreateData.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "user/account/AccountDataManager.h"
#include "user/character/OwnData.h"
#include "user/character/UserCharacterData.h"

using Control = Ref<OrvaneUIControl>;
using W = UIControlType;

static constexpr int MarketClosedText = 263345;

static Control OpenNightmareWindow(const UIControlType* type, const std::string& key) {
    const auto request = std::make_shared<CreateData>(type);
    INightmareQuestService* const service = &AccountDataManager::Instance()->NightmareInfo;
    request->Put(key, service);
    return OrvaneUIManager::OpenUIControl(request);
}

Control MenuActions::RefuseBelow(int level) {
    const auto own = FindOwnData();
    if (own && own->Level() >= level) return nullptr;
    return OrvaneUIManager::YesPopup(FilledText(RefusalTexts::OpensAtLevel, {{ReplacingValueType::LEVEL, level}}));
}

bool MenuActions::MayTrade() {
    const int limit = BasisType::MARKET_LEVEL_LIMIT->GetInt();
    return limit != -1 && LevelOfHero() >= limit;
}

Control MenuActions::RefuseMarket() {
    const int limit = BasisType::MARKET_LEVEL_LIMIT->GetInt();
    return limit == -1 ? OrvaneUIManager::YesPopup(cText::GetText(MarketClosedText)) : RefuseBelow(limit);
}

Control MenuActions::OpenNightmareQuest() {
    const MAPDATA* map = GameSettingsManager::Instance()->CurCurMapData();
    if (!map || !map->IsNightmareMap)
        return OrvaneUIManager::OpenUIControl(std::make_shared<CreateData>(W::GAME_POPUP_NIGHTMARE_NAVI));
    return OpenNightmareWindow(W::GAME_POPUP_NIGHTMARE_UI, "NIGHTMARE_SERVICE_QUEST");
}

Control MenuActions::OpenNightmareExchange() {
    return OpenNightmareWindow(W::GAME_POPUP_NIGHTMARE_EXCHANGE, "NIGHTMARE_SERVICE");
}

Control MenuActions::OpenOwnGuild() {
    const bool hasGuild = GuildManager::Instance()->g_ClientHasGuild();
    return OrvaneUIManager::OpenUIControl(hasGuild ? W::WINDOW_GUILD_PARTICIPANT : W::WINDOW_GUILD_NONE_PARTICIPANT);
}

void MenuActions::EnterOwnHouse() {
    const auto own = FindOwnData();
    if (!own) return;
    StopAutoPlay();
    HouseCommands::EnterHouse(AccountDataManager::Instance()->UserID, own->CID, "");
}
