#include "features/travel/TownWarpPopup.h"

#include "game/Window.h"
#include "game/character/player/UIInputManager.h"
#include "game/hub/Channel.h"
#include "game/hub/FieldEvents.h"
#include "game/world/GameSettingsManager.h"
#include "ground/data/tables/maps/PortalListDataManager.h"
#include "ground/data/tables/sound/E_SOUND_PLAY_CONDITION.h"
#include "ground/data/tables/sound/SoundData.h"
#include "ground/net/Protocol.h"
#include "ground/ui/framework/windows/Follow.h"
#include "ground/ui/sound/SpecialMusic.h"
#include "ground/ui/widgets/popups/AskWithPrice.h"
#include "user/account/Balance.h"

COMPONENT(TownSlot);
COMPONENT(TownWarpPopup);

static constexpr int ConfirmText = 260403;

void TownSlot::NameFields(Fields& f) {
    f("townName", townName);
    f("usableLevel", usableLevel);
    f("price", price);
    f("m_btnMain", m_btnMain);
}

void TownSlot::Init(const PortalListData& warp, std::function<void(const PortalListData&)> choose) {
    townName->SetText(warp.PortalName);
    usableLevel->SetText(Format("LV.{0}", warp.level_limit));
    price->SetText(Format("{0:n0}", warp.price));
    m_btnMain->Init(this, [&warp, choose] { choose(warp); });
    m_btnMain->SetBlock(OwnData().Level() < warp.level_limit);
}

void TownWarpPopup::NameFields(Fields& f) {
    OrvaneUIPopup::NameFields(f);
    warps.NameFields(f, "scrollArea", "townSlot");
}

void TownWarpPopup::OnWake() {
    const MAPDATA* map = GameSettingsManager::Instance()->CurCurMapData();
    const auto show = [this, map] {
        warps.Show(PortalListDataManager::Instance()->GetTownWarpPortalDataList(map ? map->MapIndex : -1),
                   Bound(this, [this](const PortalListData& warp) { ClickTransTown(warp); }));
    };
    show();
    Follow(this, [] { return OwnData().Level(); }, show);
    SpecialMusic::Play(E_SOUND_PLAY_CONDITION::BGM_TOWN_POTAL);
}

void TownWarpPopup::SetScreen(const OpenRequest&) { UIInputManager::Instance()->vPad.ForceTouchEnd(); }

void TownWarpPopup::ClickTransTown(const PortalListData& warp) {
    if (!HasEnough(PayType::ELLY, warp.price)) return;
    const PopupAction go = Bound(this, [this, &warp] { SendEnterPortalWarpReq(warp); });
    AskWithPrice(ConfirmText, warp.price, PayType::ELLY, go);
}

void TownWarpPopup::SendEnterPortalWarpReq(const PortalListData& warp) {
    if (!OwnChannel().MayChoose()) return;
    const auto leave = [&warp](const Record&) { // the price must be deducted even if the popup has closed
        NextMap() = {warp.target_map_index, 0, warp.target_map_x, warp.target_map_y};
        OwnChannel().OnRequest(); // the server sends the new room's contents next
        InField().OnPlayerExit();
        DeductPrice(PayType::ELLY, warp.price);
    };
    const auto close = [this](const RequestGuard::Answer& answer) {
        if (answer) CloseIfNotDestoried();
    };
    guard.Ask(Protocol::REQUEST_ENTER_FIELD_PORTAL, Keys({{"1", warp.id}}), leave, close);
}

void TownWarpPopup::Close() {
    OrvaneUIPopup::Close();
    SpecialMusic::Stop(E_SOUND_PLAY_CONDITION::BGM_TOWN_POTAL);
}
