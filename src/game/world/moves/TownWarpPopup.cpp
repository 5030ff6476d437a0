/*
 * Lists the paid warps that start from the current map and takes the player through the chosen
 * one. SetScreen adds one TownSlot per warp record to the scroll area and hands it a click action.
 * A click runs ClickTransTown, which compares gold with price and asks for confirmation, and a yes
 * runs SendEnterPortalWarpReq. The gold is deducted only once the server has answered with
 * success.
 */
#include "game/world/moves/TownWarpPopup.h"

#include "engine/Template.h"
#include "game/character/player/CharacterManager.h"
#include "game/character/player/UIInputManager.h"
#include "game/field/MultiGameManager.h"
#include "game/presentation/SoundManager.h"
#include "game/user/character/OwnData.h"
#include "game/world/GameSettingsManager.h"
#include "ground/data/tables/maps/PortalListDataManager.h"
#include "ground/data/tables/sets/PayType.h"
#include "ground/data/tables/sound/E_SOUND_PLAY_CONDITION.h"
#include "ground/data/tables/sound/SoundData.h"
#include "ground/data/texts/cText.h"
#include "ground/net/Protocol.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/widgets/controls/CommonButton.h"
#include "ground/ui/widgets/popups/CommonPopupRequests.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "ground/ui/widgets/toolkit/Kit2dUIScrollableArea.h"

COMPONENT(TownSlot);
COMPONENT(TownWarpPopup);

static constexpr int ConfirmText = 260403;
// SetScreen starts the music under this key and Close stops it by the same key, so the two must
// stay in step.
static constexpr char MusicKey[] = "TownWarp";

void TownSlot::NameFields(Fields& f) {
    f("townName", townName);
    f("usableLevel", usableLevel);
    f("price", price);
    f("m_btnMain", m_btnMain);
}

void TownSlot::Init(const PortalListData& data, std::function<void()> MoveTownAction) {
    townName->SetText(data.PortalName);
    usableLevel->SetText(Format("LV.{0}", data.level_limit));
    price->SetText(Format("{0:n0}", data.price));
    m_btnMain->Init(this, std::move(MoveTownAction));
    // With a limit of 30, level 29 is blocked and level 30 is not.
    m_btnMain->SetBlock(OwnData().Level() < data.level_limit);
}

void TownWarpPopup::NameFields(Fields& f) {
    OrvaneUIPopup::NameFields(f);
    f("scrollArea", scrollArea);
    f("townSlot", townSlot);
}

void TownWarpPopup::SetScreen(const OpenRequest&) {
    UIInputManager::Instance()->vPad.ForceTouchEnd();
    // The first call sets the flag and goes on; a later one ends here, so the rows aren't added
    // twice.
    if (std::exchange(initOnce, true)) return;
    const MAPDATA* map = GameSettingsManager::Instance()->CurCurMapData();
    // Each click action holds a reference to its record, not a copy, so the records must outlive
    // the slots. Without a current map the lookup gets -1.
    for (const PortalListData& warp :
         PortalListDataManager::Instance()->GetTownWarpPortalDataList(map ? map->MapIndex : -1))
        Instantiate(townSlot, scrollArea->contentContainer)->Init(warp, [this, &warp] { ClickTransTown(warp); });
    SoundManager::Instance()->Play(E_SOUND_PLAY_CONDITION::BGM_TOWN_POTAL, E_AUDIO_GROUP_TYPE::InGame_BGM,
                                   E_AUDIO_CHANNEL_TYPE::BGM_SPECIAL, E_AUDIO_CLIP_GROUP::Bgm_Special, nullptr, false,
                                   MusicKey, 1);
}

void TownWarpPopup::ClickTransTown(const PortalListData& warp) {
    // Having exactly the price is enough: 500 gold pays for a warp of 500, while 499 opens the
    // purchase popup instead.
    if (OwnData().Gold() < warp.price) return void(OrvaneUIManager::OpenCostUIControl(UIControlType::GAME_POPUP_BUY_ELLY));
    const PopupAction go = Bound(this, [this, &warp] { SendEnterPortalWarpReq(warp); });
    OrvaneUIManager::OpenUIControl(UIControlType::COMMON_POPUP_YESorNO_SHOW_PRICE,
                                   std::make_shared<CommonPopup_YesOrNo_Show_Price>(cText::GetText(ConfirmText), go,
                                                                                    TextOf(warp.price), PayType::ELLY));
}

void TownWarpPopup::SendEnterPortalWarpReq(const PortalListData& warp) {
    // Set before the request goes out, so that the destination is already in place when the answer
    // arrives.
    MultiGameManager::Instance()->requestMapData = {warp.target_map_index, 0, warp.target_map_x, warp.target_map_y};
    const auto request = std::make_shared<GSObject>();
    // The request names the warp by id alone; price and target position aren't sent.
    request->PutInt("1", warp.id);
    // The price is due even if the popup has gone by then.
    const auto answered = [self = Ref(this), price = warp.price](bool isSuccess, const std::shared_ptr<GSObject>&,
                                                                 const ResultCode*) {
        if (!isSuccess) return;
        MultiGameManager::Instance()->channelInfo.OnRequest(); // the new room's contents follow
        MultiGameManager::Instance()->OnPlayerExit();
        // Subtracts from the gold held now, not at the click: 1000 at the click, 200 earned since
        // and a price of 300 leave 900.
        OwnData().SetGold(OwnData().Gold() - price);
        if (self) self->CloseIfNotDestoried();
    };
    Protocol::REQUEST_ENTER_FIELD_PORTAL->Send(request, answered);
}

void TownWarpPopup::Close() {
    OrvaneUIPopup::Close();
    SoundManager::Instance()->Stop(E_AUDIO_CHANNEL_TYPE::BGM_SPECIAL, MusicKey);
}
