#include "features/items/use/PortalItemConsumer.h"

#include "game/hub/Channel.h"
#include "game/hub/FieldEvents.h"
#include "game/world/GameSettingsManager.h"
#include "ground/core/Debugs.h"
#include "ground/data/tables/items/ItemGameData.h"
#include "ground/data/tables/maps/PortalListDataManager.h"
#include "ground/data/texts/FilledText.h"
#include "ground/data/texts/RefusalTexts.h"
#include "ground/data/texts/cText.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/scenes/GameSceneManager.h"
#include "user/character/OwnData.h"
#include "user/character/UserCharacterData.h"
#include "user/items/UserItemData.h"

ITEM_CONSUMER(PORTAL_ITEM, PortalItemConsumer);

static constexpr int NotInTheFieldText = 269446, AlreadyThereText = 269447;

const PortalListData* PortalItemConsumer::Destination() const {
    for (const PortalListData& warp : PortalListDataManager::Instance()->GetTownWarpPortalDataList(0))
        if (warp.id == data->m_nMinValue) return &warp;
    Debugs::LogError("the warp item ", data->m_nId, " leads nowhere");
    return nullptr;
}

bool PortalItemConsumer::CanUse() {
    const auto refuse = [this](int text) {
        OrvaneUIManager::YesPopup(FilledText(text, {{"{level}", data->m_nLevel}}));
        return false;
    };
    if (FindOwnData()->Level() < data->m_nLevel) return refuse(RefusalTexts::LevelTooLow);
    const MAPDATA* here = GameSettingsManager::Instance()->CurCurMapData();
    if (!here || GameSceneManager::Instance()->CurScene() != GameScene::Field) return refuse(NotInTheFieldText);
    const PortalListData* warp = Destination();
    if (!warp || (warp->target_map_index == here->MapIndex && !refuse(AlreadyThereText))) return false;
    return OwnChannel().MayChoose();
}

void PortalItemConsumer::SendRequest() {
    const PortalListData* warp = Destination();
    if (!warp) return;
    NextMap() = {warp->target_map_index, 0, warp->target_map_x, warp->target_map_y};
    ItemConsumer::SendRequest();
}

void PortalItemConsumer::OnReceieve(bool isSuccess, const std::shared_ptr<GSObject>&, const ResultCode*) {
    if (!isSuccess) return;
    OrvaneUIManager::Instance()->CloseAllUI(); // also closes the bag from which the item was used
    OwnChannel().OnRequest();                  // the server sends the new room's contents next
    InField().OnPlayerExit();
}
