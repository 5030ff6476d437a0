/*
 * Buying sends the hero on a walk in two stages: first to a portal on the current map, then, when
 * OnStartGame next fires, to a furniture shop NPC on the return map of wherever the hero now is.
 * TryExitHousing starts the first stage and CheckMapIndex the second, both searching a map's node
 * tree through StartAutoMove. The window closes before the second stage, so the two share their
 * state in way instead of in members. Crafting just answers with a popup.
 */
#include "engine/PerRun.h"
#include "game/Window.h"
#include "game/character/player/AutoPlay.h"
#include "game/character/player/PlayerCharacterInit.h"
#include "game/character/player/controls/AutoButtonUI.h"
#include "game/hud/BattleFieldUI.h"
#include "game/world/GameSettingsManager.h"
#include "ground/data/tables/maps/MAPDATA.h"
#include "ground/data/tables/maps/MapDataManager.h"
#include "ground/data/tables/maps/MapNodeTree.h"
#include "ground/data/tables/npcs/NPCDataManager.h"
#include "ground/data/tables/npcs/eNPCEventType.h"
#include "ground/data/texts/RefusalTexts.h"
#include "user/character/OwnData.h"

/// Explains how to get furniture, and leads the hero out of the house to an NPC who sells it.
class HousingFurnitureGetUI : public OrvaneUIPopup {
public:
    void NameFields(Fields& f) override;
    void SetScreen(const OpenRequest&) override;

private:
    void FurnitureBuy();
    void FurnitureCraft();
};

COMPONENT(HousingFurnitureGetUI);

static constexpr int NoSellerText = 262097;

/// State of the walk, which continues on another map after the window has closed.
namespace {
struct Way {
    int cid = 0;               // the hero who is walking
    bool isAutoEnd = false;    // whether the player has stopped the walk
    int onMap = 0, onStop = 0; // ids of the subscriptions
};
} // namespace
static PerRun<Way> way;

void HousingFurnitureGetUI::NameFields(Fields& f) {
    OrvaneUIPopup::NameFields(f);
    f.Action("Buy", &HousingFurnitureGetUI::FurnitureBuy);
    f.Action("Craft", &HousingFurnitureGetUI::FurnitureCraft);
}

// Clears a stop left from an earlier walk, which would make CheckMapIndex give up on the next one.
void HousingFurnitureGetUI::SetScreen(const OpenRequest&) { way->isAutoEnd = false; }

void HousingFurnitureGetUI::FurnitureCraft() { OrvaneUIManager::YesPopup(RefusalTexts::NotAvailable); }

/// Starts walking to the first suitable place on that map.
template <class Leap, class Fits>
static bool StartAutoMove(int mapIndex, Fits fits) {
    const auto player = OwnCharacter();
    const MapNodeTree* tree = MapDataManager::Instance()->GetMapNodeTree(mapIndex);
    if (!player || !tree) return false;
    // Children of other node types fail the cast and are passed over, so fits is asked about Leap
    // nodes alone.
    for (const auto& leap : tree->ChildLeapList)
        if (const auto* wanted = dynamic_cast<const Leap*>(leap.get()); wanted && fits(*wanted)) {
            player->playerAI->StartAutoMove(leap, AUTO_TYPE::MOVING);
            return true;
        }
    return false;
}

static bool NpcAutoMove(int mapIndex) {
    // MapEventID is looked up as an NPC id for NPC events alone; other events leave npc null and
    // are rejected.
    return StartAutoMove<MapNodeEventLeap>(mapIndex, [](const MapNodeEventLeap& leap) {
        const NpcDatas* npc = leap.MapEventType == eMAPEVENTType::NPC
                                  ? NPCDataManager::Instance()->GetNpcDatas(leap.MapEventID)
                                  : nullptr;
        return npc && eNPCEventType{npc->type} == eNPCEventType::FURNI_SHOP_BUY;
    });
}

static void CheckMapIndex() {
    const auto settings = GameSettingsManager::Instance();
    // Unsubscribes before any check, so a walk gets one attempt and later map changes don't
    // restart it.
    settings->OnStartGame.Remove(way->onMap);
    if (way->isAutoEnd || !IsOwnCharacter(way->cid)) return;
    const int town = settings->CurCurMapData()->ReturnMapIndex;
    if (town == 0 || !NpcAutoMove(town)) OrvaneUIManager::YesPopup(NoSellerText);
}

static void TryExitHousing() {
    const auto settings = GameSettingsManager::Instance();
    const bool hasDoor = StartAutoMove<MapNodeNextLeap>(
        settings->CurCurMapData()->MapIndex,
        [](const MapNodeNextLeap& leap) { return leap.MapEventType == eMAPEVENTType::PORTAL; });
    // No walk has begun without a portal, so there is nothing to continue on the next map.
    if (!hasDoor) return;
    way->cid = OwnData().CID;
    // An earlier walk may not have reached another map yet; its subscription is replaced so that
    // CheckMapIndex doesn't run twice.
    settings->OnStartGame.Remove(way->onMap);
    way->onMap = settings->OnStartGame.Add(nullptr, [] { CheckMapIndex(); });
    const auto button = BattleFieldUI::Instance()->autoButtonUI;
    if (!button) return;
    button->OnPlayerRequestStopAuto.Remove(way->onStop);
    way->onStop = button->OnPlayerRequestStopAuto.Add(button.Get(), [] { way->isAutoEnd = true; });
}

void HousingFurnitureGetUI::FurnitureBuy() {
    TryExitHousing();
    Close();
}
