#include "features/events/EventActions.h"

#include "engine/Text.h"
#include "engine/device/Device.h"
#include "game/character/player/AutoPlay.h"
#include "game/character/player/PlayerCharacterInit.h"
#include "game/world/GameSettingsManager.h"
#include "ground/data/tables/maps/MAPDATA.h"
#include "ground/data/tables/maps/MapNodeTree.h"
#include "user/character/OwnData.h"
#include "user/character/UserCharacterData.h"

bool EventActions::IsWebAddress(const std::string& url) {
    const std::string lower = Text::ToLower(url);
    return lower.starts_with("http://") || lower.starts_with("https://");
}

void EventActions::OpenLink(const std::string& url) {
    if (IsWebAddress(url)) Device::OpenUrl(url);
}

void EventActions::WalkToNpc(int npcId, int mapIndex) {
    const MAPDATA* here = GameSettingsManager::Instance()->CurCurMapData();
    const auto player = OwnCharacter();
    if (!player || !here) return;
    const int map = mapIndex > 0 ? mapIndex : here->MapIndex;
    player->playerAI->StartAutoMove(
        std::make_shared<MapNodeEventLeap>(map, eMAPEVENTType::NPC, npcId, std::max(mapIndex, 0)), AUTO_TYPE::MOVING);
}
