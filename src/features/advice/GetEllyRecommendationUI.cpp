/*
 * Handles the four shortcuts of a popup and finds the NPC that the Sell shortcut leads to.
 * NameFields binds the actions by name, and each one opens another window or, for Sell, may send
 * the character walking. Sell relies on GetCacheData, which searches the map tables once and then
 * answers from a cache kept for the run.
 */
#include "features/advice/GetEllyRecommendationUI.h"

#include "features/items/bag/Item_InventoryUI.h"
#include "features/travel/PlaceDetailPopup.h"
#include "game/character/player/AutoPlay.h"
#include "game/character/player/PlayerCharacterInit.h"
#include "game/tutorial/TutorialManager.h"
#include "game/world/GameSettingsManager.h"
#include "ground/data/tables/maps/MapDataManager.h"
#include "ground/data/tables/npcs/NPCDataManager.h"
#include "ground/ui/framework/manager/CreateData.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "user/character/OwnData.h"
#include "user/character/UserCharacterData.h"
#include "user/requests/CashShopService.h"

COMPONENT(GetEllyRecommendationUI);

// Map index to NPC number. Only finds are stored, so a map without a buyer is searched again on
// each call.
static PerRun<std::map<int, int>> NpcCache;

void GetEllyRecommendationUI::NameFields(Fields& f) {
    OrvaneUIPopup::NameFields(f);
    f.Action("Hunt", &GetEllyRecommendationUI::Hunt);
    f.Action("Sell", &GetEllyRecommendationUI::Sell);
    f.Action("BuyGold", &GetEllyRecommendationUI::BuyGold);
    f.Action("EnterDungeon", &GetEllyRecommendationUI::EnterDungeon);
}

void GetEllyRecommendationUI::OnWake() {
    // The popup doesn't outlast the map it was opened on.
    GameSettingsManager::Instance()->OnStartMapChange.Add(this, &GetEllyRecommendationUI::CloseIfNotDestoried);
}

int GetEllyRecommendationUI::GetCacheData(int mapIdx) {
    if (const auto known = NpcCache->find(mapIdx); known != NpcCache->end()) return known->second;
    // The last two digits are dropped to get the stage: maps 1203 and 1207 both search stage 12,
    // but each has its own cache entry.
    for (const MAPEVENT& event : MapDataManager::Instance()->GetDataList_MAPEVENT(mapIdx / 100)) {
        if (event.eEventType() != eMAPEVENTType::NPC || event.eventSubType() != eEventSubType::EXEC_USER) continue;
        const NpcDatas* npc = NPCDataManager::Instance()->GetNpcDatas(event.EventTypeID);
        if (npc && std::ranges::count(npc->evtTypeArr, eNPCEventType::ITEM_SHOP_SELL))
            return (*NpcCache)[mapIdx] = npc->no;
    }
    return -1;
}

// Unlike the other shortcuts, this one leaves the popup open.
void GetEllyRecommendationUI::Hunt() { OrvaneUIManager::OpenUIControl(std::make_shared<Window_Place_Detail>()); }

void GetEllyRecommendationUI::Sell() {
    Close();
    const MAPDATA* here = GameSettingsManager::Instance()->CurCurMapData();
    // The buyer is sought in the map the current one returns to, not in the current one. Without a
    // current map the index is 0.
    const int town = here ? here->ReturnMapIndex : 0, buyer = GetCacheData(town);
    OrvaneUIManager::Instance()->CloseAllUI();
    if (buyer == -1) {
        // With no buyer to walk to, the sale starts in the bag itself. A bag that is still there
        // after CloseAllUI is used again.
        auto bag = OrvaneUIManager::FindTopUIControlByUIView(UIControlType::WINDOW_ITEM);
        if (!bag) bag = OrvaneUIManager::OpenUIControl(UIControlType::WINDOW_ITEM);
        // InventoryUI is asked for only inside WhenReady, because a bag opened just now may not be
        // set up yet.
        if (const auto items = As<ItemUI>(bag))
            items->WhenReady([items] { items->InventoryUI()->OnClickBulkSellBtn(); });
    } else if (const auto player = OwnCharacter()) {
        player->playerAI->StartAutoMove(std::make_shared<MapNodeEventLeap>(town, eMAPEVENTType::NPC, buyer),
                                        AUTO_TYPE::MOVING);
    }
}

void GetEllyRecommendationUI::BuyGold() {
    Close();
    CashShopService::Open(ShopTabType::CashShop_Gold);
}

void GetEllyRecommendationUI::EnterDungeon() {
    // Checked before Close, so a player who hasn't unlocked the dungeon keeps the popup.
    if (!TutorialManager::Instance()->GetOpenContents(eGuideTutorial::Dungeon, true)) return;
    Close();
    const auto request = std::make_shared<CreateData>(UIControlType::WINDOW_EXP_DUNGEON);
    request->Put("SHOWING_TAB", 0); // the gold tab
    OrvaneUIManager::OpenUIControl(request);
}
