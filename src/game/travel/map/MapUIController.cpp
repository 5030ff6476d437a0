#include "game/travel/map/MapUIController.h"

#include "game/character/player/CharacterManager.h"
#include "game/character/player/PlayerCharacterInit.h"
#include "game/character/player/movement/PlayerBaseMovement.h"
#include "game/hud/BattleFieldUI.h"
#include "game/monster/MonsterSpawnManager.h"
#include "game/npc/NPCManager.h"
#include "game/npc/NpcControl.h"
#include "game/party/PartyManager.h"
#include "game/party/PartySidebar.h"
#include "game/quest/tracker/BattleFieldQuestUI.h"
#include "game/travel/FieldPortalUI.h"
#include "game/travel/MapEventManager.h"
#include "game/travel/map/MapUI.h"
#include "game/world/GameSettingsManager.h"
#include "ground/data/tables/CustomUtilsRules.h"
#include "ground/data/tables/maps/MAPEVENT.h"
#include "ground/data/texts/cText.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "ground/ui/widgets/toolkit/Kit2dCamera.h"
#include "ground/ui/widgets/toolkit/Kit2dUIItem.h"
#include "ground/ui/widgets/toolkit/Kit2dUIToggleButtonGroup.h"
#include "user/account/AccountDataManager.h"
#include "user/badges/Notices.h"
#include "user/character/OwnData.h"

static constexpr int NoMinimapText = 264028;

static void SayThereIsNone() { TellInField(NoMinimapText); }

void MapUIController::Init(Ref<MapNameUI> namePlate) {
    mapUI = Object().Get<MapUI>();
    mapNameUI = namePlate;
    // creates the manager if necessary: it follows map changes, and its portals and NPCs are marked here
    MapEventManager::Instance();
    Listen();
}

void MapUIController::Listen() {
    const auto on = [this](auto& signal, auto handler) { signal.Add(this, handler); };
    on(Kit2dCamera::OfUI()->OnScreenExtentsChange, [this](auto&&...) {
        if (isShown) SetActive(true);
    });
    on(mapUI->_touchButton->OnClick, [this] { CloseMiniMap(); });
    on(mapNameUI->curMap->OnClick, [this] { SetActiveMapUI(true); });
    on(mapNameUI->worldMap->OnClick, [] { OrvaneUIManager::OpenUIControl(UIControlType::WINDOW_WORLDMAP); });
    on(GameSettingsManager::Instance()->OnStartGame, [this] { SetMap(); });
    on(PortalManager::Instance()->OnVisibleChanged, [this] { RefreshPortal(); });
    on(PortalManager::Instance()->OnCreateCompleted, [this] { RefreshPortal(); });
    AccountDataManager::Instance()->NightmareInfo.GetNMSeqChangeObservable().Subscribe(
        this, [this] { areNpcMarksOld = true; }); // NPCs may have appeared or left
    on(CharacterManager::Instance()->OnCreateCharEvent, [this](int, const auto&) { BindCharEvent(); });
    const auto party = PartyManager::Instance();
    on(party->g_OnClientPartyMemberSetup, [this](const auto& member) { OnPartyMember(member, true); });
    on(party->g_OnClientPartyMemberCleared, [this](const auto& member) { OnPartyMember(member, false); });
    on(party->g_OnClientPartyDestroy, [this] {
        partyMemberList.clear();
        mapUI->SetPartyMark({});
    });
}

void MapUIController::BindCharEvent() {
    listeningToQuests = std::make_unique<Handlers>();
    if (const auto own = FindOwnData())
        own->CharQuestInfo.OnQuestChanged.Add(listeningToQuests.get(), [this](auto&&...) { areNpcMarksOld = true; });
}

void MapUIController::OnPartyMember(const std::shared_ptr<PartyMember>& member, bool isThere) {
    std::erase(partyMemberList, member);
    const auto party = member->m_CurrentParty.lock();
    if (isThere && !member->m_bIsClientCharacter() && party && party->m_ePartyType == E_PARTY_TYPE::FIELD_MY)
        partyMemberList.push_back(member);
    mapUI->SetPartyMark(partyMemberList);
}

void MapUIController::SetActive(bool value) {
    isShown = value;
    mapUI->SetActiveView(value && isMapToggled);
    mapNameUI->Object().SetActive(value && !isMapToggled);
    const auto hud = BattleFieldUI::Instance();
    if (hud->sideToggleMenu)
        hud->sideToggleMenu->Object().SetLocalPosition({17.2f, !value ? -10.2f : isMapToggled ? -24.8f : -15.2f, -1});
    const bool isPadBelow = isMapToggled && !Kit2dCamera::OfUI()->ShowsPortrait();
    if (hud->m_PartySidebar) hud->m_PartySidebar->StandBesideTab(value && isPadBelow);
    if (hud->questUI) hud->questUI->LeaveRoomBelow(value && isPadBelow);
}

void MapUIController::SetActiveMapUI(bool value) {
    if (value && !mapUI->CanOpenMiniMap()) return SayThereIsNone();
    isMapToggled = value;
    SetActive(true);
}

void MapUIController::CloseMiniMap() {
    // if the map is hidden, don't show it, and don't move the side menu
    if (std::exchange(isMapToggled, false) && isShown) SetActive(true);
}

void MapUIController::SetMap() {
    using enum MapInfoType;
    const MAPDATA& map = *GameSettingsManager::Instance()->CurCurMapData();
    mapNameUI->mapName->SetText(map.Name);
    const bool isDungeon = map.eMapInfoType == DUNGEON || map.eMapInfoType == LOCAL;
    const auto collection =
        isDungeon || map.eMapInfoType == PVP ? nullptr : CustomUtils::GetMinimapCollectionData(map.Stage);
    isValid = collection != nullptr;
    mapUI->ClearAllMark();
    if (!isValid) {
        mapUI->SetInvalid();
        if (!isDungeon && isMapToggled) {
            SayThereIsNone();
            CloseMiniMap();
        }
        return;
    }
    mapUI->SetMapData(map, collection);
    RefreshPortal();
    RefreshNPC();
    mapUI->SetMonsterMark(MonsterSpawnManager::Instance()->GetMonsterAIList());
    mapUI->SetPartyMark(partyMemberList);
}

void MapUIController::RefreshPortal() {
    auto portals = PortalManager::Instance()->g_PortalList();
    std::erase_if(portals, [](const auto& each) { return !each->isVisible(); });
    mapUI->SetPortalMark(portals);
}

void MapUIController::RefreshNPC() {
    const auto manager = NPCManager::Instance();
    std::vector<Ref<NpcControl>> npcs;
    for (const auto& each : manager->NpcEventList)
        if (each.MapEvent->eventSubType() == eEventSubType::EXEC_USER)
            if (const auto npc = manager->GetNpcControl(each.MapEvent->EventTypeID)) npcs.push_back(npc);
    mapUI->SetNPCMark(npcs);
}

void MapUIController::OnLateFrame() {
    const auto player = OwnCharacter();
    if (!player || !isValid || !isMapToggled) return;
    if (std::exchange(areNpcMarksOld, false)) RefreshNPC();
    const Vector2 at = player->playerMovement->PlayerPosition();
    mapUI->SetPlayerMark({at.x, -at.y});
    mapUI->ShowPos({at.x, -at.y});
    mapUI->UpdatePartyMonsterMarkPos();
}
