#include "features/travel/TeleportPopup.h"

#include "game/travel/PortalManager.h"
#include "game/world/GameSettingsManager.h"
#include "ground/core/util/HexColor.h"
#include "ground/data/tables/maps/MapDataManager.h"
#include "ground/data/texts/GameObjectUtilsFormats.h"
#include "ground/data/texts/cText.h"
#include "ground/ui/framework/layout/Arrangement.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "ground/ui/widgets/toolkit/Kit2dUIItem.h"

COMPONENT(TeleportSlot);
COMPONENT(TeleportPopup);

static constexpr int OpenText = 263123, LockedText = 263124;
static constexpr int ReplacedPortal = 1002, ItsReplacement = 3000;

void TeleportSlot::NameFields(Fields& f) {
    f("name", name);
    f.Action("SendReq", &TeleportSlot::SendReq);
}

void TeleportSlot::Init(const MAPDATA& data) {
    const auto maps = MapDataManager::Instance();
    const auto portals = maps->GetDataList_EVENTPORTAL(data.Stage, data.Group);
    const EVENTPORTAL* last = portals.empty() ? nullptr : portals.back();
    if (last && last->No == ReplacedPortal) last = maps->GetData_EVENTPORTAL(ItsReplacement);
    portal = last ? *last : EVENTPORTAL{0, data.Stage, data.Group, 0, 10, 10};

    using enum PortalManager::ePortalType;
    const auto type = PortalManager::GetPortalType(mapEvent);
    const std::string state = cText::GetText(type == FieldLock || type == FieldQuest ? LockedText : OpenText);
    name->SetText(Format("{0}{1}\r\n{2}({3})", data.Name, state, data.eMapInfoType, data.MapIndex));
}

void TeleportSlot::SetCurrMap() { name->SetText(GameObjectUtils::ColorForm(name->Text(), HexColor::Green)); }

void TeleportSlot::SendReq() {
    PortalManager::Instance()->Process(mapEvent, &portal, true);
    if (const auto popup = Object().GetInParents<TeleportPopup>()) popup->Close();
}

void TeleportPopup::NameFields(Fields& f) {
    OrvaneUIPopup::NameFields(f);
    list.NameFields(f, "scrollArea", "slotTemplete");
    f.Action("OnClickCurrMap", &TeleportPopup::OnClickCurrMap);
}

void TeleportPopup::SetScreen(const OpenRequest&) {
    ShowUI();
    Repaint();
}

void TeleportPopup::ShowUI() {
    DeactivateIntentionally = false;
    Object().SetActive(true);
}

void TeleportPopup::HideUI() {
    DeactivateIntentionally = true;
    Object().SetActive(false);
}

void TeleportPopup::Repaint() {
    list.Fill(_mapList, [](TeleportSlot& slot, const MAPDATA* map) { slot.Init(*map); });
    const MAPDATA* here = GameSettingsManager::Instance()->CurCurMapData();
    const auto current = std::ranges::find(_mapList, here ? here->MapIndex : 0, &MAPDATA::MapIndex);
    m_CurrMapIndex = current == _mapList.end() ? 0 : static_cast<float>(current - _mapList.begin() + 1);
    list.scrollArea->contentContainer->Get<Arrangement>()->Arrange();
    OnClickCurrMap();
}

void TeleportPopup::OnClickCurrMap() {
    const auto count = static_cast<float>(list.rows.size());
    list.scrollArea->SetScrollPercentWithoutEvent(count > 0 ? m_CurrMapIndex / count : 0);
}
