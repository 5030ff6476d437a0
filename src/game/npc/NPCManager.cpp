#include "game/npc/NPCManager.h"

#include "engine/Template.h"
#include "engine/models/ModelFile.h"
#include "ground/data/bundles/BundlePatchManager.h"
#include "ground/data/tables/constants/GameLayers.h"
#include "ground/data/tables/maps/MAPDATA.h"
#include "ground/data/tables/maps/MAPEVENT.h"
#include "ground/data/tables/maps/MapDataManager.h"
#include "ground/data/tables/maps/cMap.h"
#include "ground/data/tables/monsters/GlobalMobDataManager.h"
#include "ground/data/tables/npcs/NPCDataManager.h"
#include "user/account/AccountDataManager.h"
#include "user/character/quests/CharacterQuestInfo.h"

using NpcEffect = NPCManager::NpcEffect;
const NpcEffect NpcEffect::shadow{"ShadowPrefab", true};
const NpcEffect NpcEffect::yellowQuestMark{"FX_018_Question_mark", false};
const NpcEffect NpcEffect::grayQuestMark{"FX_019_Question_Mark_Grey", false};
const NpcEffect NpcEffect::greenQuestMark{"FX_017_Exclamation_mark", false};

Ref<SceneObject> NpcEffect::Instantiate(Ref<SceneObject> parent) const {
    const auto group = isCommon ? AssetBundleGroupName::PublicCommon : AssetBundleGroupName::PublicEffect;
    const auto made =
        ::Instantiate(BundlePatchManager::Instance()->ResourcesLoad<SceneObject>(group, templateName), parent);
    if (!made) return SceneObject::Create(std::string("Error: ") + templateName, parent);
    made->SetLocalPosition({});
    made->SetLocalRotation({});
    made->SetLocalScale({1, 1, 1});
    return made;
}

static bool IsInSeason(const NpcData& npc) {
    const NightmareType season = AccountDataManager::Instance()->NightmareInfo.GetNightmareType();
    return std::ranges::none_of(npc.GetEventTypes(), [=](eNPCEventType type) {
        return (type == eNPCEventType::NIGHTMARE_QUEST_BLACK && season != NightmareType::Black) ||
               (type == eNPCEventType::NIGHTMARE_QUEST_WHITE && season != NightmareType::White);
    });
}

static Vector3 GetNpcPos(const MAPDATA& map, const MAPEVENT& event) {
    const auto [x, y] = cMap::SegmentOffset(map.Map_Link, event.MapID, map.Map_Width_Size, map.Map_Height_Size);
    return cMap::MapToWorldCoord({static_cast<float>(event.PosX + x), static_cast<float>(event.PosY + y)},
                                 Constants::GameLayers::MAP_OBJECT0->Zoffset);
}

static const GlobalMobData* LookOf(const MAPEVENT& event) {
    return event.ObjectImage ? GlobalMobDataManager::Instance()->GetMobDataByNo(event.ObjectImage) : nullptr;
}

static Ref<SceneObject> ModelOf(const GlobalMobData& look) {
    return BundlePatchManager::Instance()->ResourcesLoad<SceneObject>(AssetBundleGroupName::PublicNPC, look.Sequence);
}

std::vector<LoadRequest> NPCManager::ReadModels(const MAPDATA& mapData) {
    std::vector<LoadRequest> requests;
    for (const MAPEVENT* event : MapDataManager::Instance()->GetDataList_MAPEVENT(mapData.Stage, mapData.Group)) {
        const auto* look = event->eEventType() == eMAPEVENTType::NPC ? LookOf(*event) : nullptr;
        if (!look) continue;
        requests.push_back(BundlePatchManager::Instance()->ResourcesLoadAsyncReq<ModelFile>(
            AssetBundleGroupName::PublicNPC, look->Sequence));
        if (requests.back()) requests.back().Then(Instance().Get(), [=](auto&) { ModelOf(*look); });
    }
    return requests;
}

void NPCManager::OnWake() {
    SingletonGameObject::OnWake();
    const auto account = AccountDataManager::Instance();
    account->NightmareInfo.GetNMSeqChangeObservable().Subscribe(this, &NPCManager::FollowSeason);
}

/// Adds and removes NPCs that are only present in certain nightmare seasons.
void NPCManager::FollowSeason() {
    for (const EventNpcDatPair& pair : NpcEventList) {
        if (IsInSeason(*pair.NpcDat)) Create(*map, pair);
        else if (const auto gone = npcDic.extract(pair.NpcDat->No); gone && gone.mapped())
            DestroyNow(Ref(&gone.mapped()->Object()));
    }
}

void NPCManager::Init(const MAPDATA* mapData, const std::vector<const MAPEVENT*>& npcEventList) {
    ClearData();
    map = mapData;
    for (const MAPEVENT* event : npcEventList)
        if (const NpcData* npc = NPCDataManager::Instance()->GetNpcData(event->EventTypeID))
            NpcEventList.push_back({event, npc});
    for (const EventNpcDatPair& pair : NpcEventList) Create(*mapData, pair);
}

void NPCManager::Create(const MAPDATA& mapData, const EventNpcDatPair& pair) {
    if (!IsInSeason(*pair.NpcDat) || npcDic.contains(pair.NpcDat->No)) return;
    const auto npc = npcDic[pair.NpcDat->No] = CreateObj(mapData, *pair.MapEvent)->Add<NpcControl>();
    npc->Init(*pair.MapEvent, mapData);
}

Ref<SceneObject> NPCManager::CreateObj(const MAPDATA& mapData, const MAPEVENT& event) {
    Ref<SceneObject> body;
    if (const auto* look = LookOf(event)) body = Instantiate(ModelOf(*look), &Object());
    if (!body) body = SceneObject::Create(std::to_string(event.ObjectImage), &Object());
    body->SetPosition(GetNpcPos(mapData, event));
    body->SetRotation(Quaternion::Euler(0, 180, 0));
    return body;
}

void NPCManager::ClearData() {
    for (const auto& [no, npc] : std::exchange(npcDic, {}))
        if (npc) DestroyNow(Ref(&npc->Object()));
    NpcEventList.clear();
}

Ref<NpcControl> NPCManager::GetNpcControl(int no) const {
    const auto found = npcDic.find(no);
    return found == npcDic.end() ? nullptr : found->second;
}

std::vector<Ref<NpcControl>> NPCManager::GetNpcControlList() const {
    std::vector<Ref<NpcControl>> npcs;
    for (const auto& [no, npc] : npcDic)
        if (npc) npcs.push_back(npc);
    return npcs;
}

void NPCManager::StartMapEvent(const MAPEVENT& npcEvent) {
    if (const auto npc = GetNpcControl(npcEvent.EventTypeID)) npc->OnStartMapEvent();
}

void NPCManager::SetVisibleNPC(int npcId) {
    if (const auto npc = GetNpcControl(npcId)) npc->SetVisible();
}
IMPLEMENT_HOOK(ShowQuestNpc, [](int npcId) { NPCManager::Instance()->SetVisibleNPC(npcId); });
