/*
 * Lets an item take the player to a town portal. CanUse checks the conditions and explains a
 * refusal in a popup, SendRequest names the target map and uses the item, and OnReceieve leaves
 * the current room once the server has agreed. Destination serves the first two.
 */
#include "world/moves/PortalItemConsumer.h"

#include "character/player/CharacterManager.h"
#include "core/Debugs.h"
#include "core/scenes/GameSceneManager.h"
#include "data/tables/items/ItemGameData.h"
#include "data/tables/maps/PortalListDataManager.h"
#include "data/texts/TextReplacer.h"
#include "data/texts/cText.h"
#include "data/user/items/UserItemData.h"
#include "field/MultiGameManager.h"
#include "ui/framework/manager/OrvaneUIManager.h"
#include "world/GameSettingsManager.h"

static constexpr int LevelTooLowText = 263397, NotInTheFieldText = 269446, AlreadyThereText = 269447;

// The item's m_nMinValue holds the id of the portal. An unknown id is logged and gives null, which
// callers must check.
const PortalListData* PortalItemConsumer::Destination() const {
    for (const PortalListData& warp : PortalListDataManager::Instance()->GetTownWarpPortalDataList(0))
        if (warp.id == data->m_nMinValue) return &warp;
    Debugs::LogError("the warp item ", data->m_nId, " leads nowhere");
    return nullptr;
}

bool PortalItemConsumer::CanUse() {
    // Returns false so that a check can show its message and fail in one expression.
    const auto refuse = [this](int text) {
        auto message = TextLocalizerExtensions::GetReplacer(cText::GetText(text));
        OrvaneUIManager::YesPopup(message.AddValue("{level}", data->m_nLevel).Replace());
        return false;
    };
    if (CharacterManager::Instance()->CurrentUserCharacterData()->Level() < data->m_nLevel)
        return refuse(LevelTooLowText);
    const MAPDATA* here = GameSettingsManager::Instance()->CurCurMapData();
    if (!here || GameSceneManager::Instance()->CurScene() != GameScene::Field) return refuse(NotInTheFieldText);
    const PortalListData* warp = Destination();
    // An unknown destination fails without a popup. The popup appears only if the target is the
    // current map.
    return warp && (warp->target_map_index != here->MapIndex || refuse(AlreadyThereText));
}

void PortalItemConsumer::SendRequest() {
    const PortalListData* warp = Destination();
    if (!warp) return;
    const auto hub = MultiGameManager::Instance();
    // Filled in before the item is used, so that the target is known when the reply comes.
    hub->requestMapData = {warp->target_map_index, 0, warp->target_map_x, warp->target_map_y};
    SendUseItem();
}

void PortalItemConsumer::OnReceieve(bool isSuccess, const std::shared_ptr<GSObject>&, const ResultCode*) {
    if (!isSuccess) return;
    MultiGameManager::Instance()->channelInfo.OnRequest(); // the new room's contents follow
    MultiGameManager::Instance()->OnPlayerExit();
}
