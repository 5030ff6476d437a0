#include "game/character/player/CharacterManager.h"

#include "engine/Layers.h"
#include "engine/Numbers.h"
#include "engine/Scene.h"
#include "engine/Template.h"
#include "engine/models/ModelQueue.h"
#include "game/character/model/CharacterGenerator.h"
#include "game/character/player/PlayerCharacterInit.h"
#include "game/character/player/movement/PlayerBaseMovement.h"
#include "game/character/player/movement/PlayerMulti.h"
#include "game/character/player/stats/MyCharacterStats.h"
#include "game/hub/Channel.h"
#include "game/world/GameSettingsManager.h"
#include "game/world/stage/PerspectiveCamera.h"
#include "game/world/stage/StageMapCamera.h"
#include "ground/core/Debugs.h"
#include "ground/core/PerHero.h"
#include "ground/data/tables/constants/GameLayers.h"
#include "ground/data/tables/constants/Templates.h"
#include "ground/data/tables/maps/cMap.h"
#include "ground/net/NetworkManager.h"
#include "user/account/AccountDataManager.h"
#include "user/badges/InducingObject.h"
#include "user/records/DCharMultiInfo.h"
#include "user/records/DCharSimpleInfo.h"
#include "user/saved/SaveDataManager.h"

using Data = CharacterManager::Data;

COMPONENT(CharacterManager);

static const Constants::GameLayers* LayerOf(bool isMine) {
    return isMine ? Constants::GameLayers::USER_PLAYERS : Constants::GameLayers::OTHER_PLAYERS;
}

static bool IsMapReady() { return GameSettingsManager::Instance()->CurCurMapData() && !OwnChannel().isWaitingMapLoad; }

CharacterManager::PlayerInfo::PlayerInfo(Data data, Ref<SceneObject> object)
    : userCharacterData(std::move(data)), playerMulti(object->Get<PlayerMulti>()),
      playerGameData(object->Get<PlayerCharacterInit>()), playerTransform(object) {}

void CharacterManager::OnStart() {
    const auto world = GameSettingsManager::Instance();
    world->OnStartMapChange.Add(this, [this] {
        if (MyCharacterInfo()) SetActiveMyCharacter(false); // the hero's object doesn't exist before the first map
    });
    world->OnStartGame.Add(this, &CharacterManager::HandleOnStartGame);
    AccountDataManager::Instance()->OnGainBeautyScore.Add(this, [this] { CalculateStat(); });
    SaveDataManager::Instance()->OnLoadMonsterData.Add(this, [this](int) { UpdateMonsterBookStat(); });
}

// The hero.

void CharacterManager::SelectCharacterData(const DCharSimpleInfo& charSpInfo, const DCharInfo& charInfo) {
    EndHero();
    const Data own = AddCharacterData(charSpInfo);
    SetCurrentUserCharacterData(own);
    own->SetPlayerData(charInfo);
    own->SetFaction(Faction::Player);
    InducingObject::RefreshAll();                          // each hero has its own badges
    own->OnLevelUp.Add(this, &InducingObject::RefreshAll); // some badges depend on the level
    OnUpdateCurrUCD();
}

void CharacterManager::SetCurrentUserCharacterData(Data character) {
    if (character) {
        userCharDataDic[character->CID] = character;
        character->CharItemInfo.OnChangeEquipment.Add(this, [this](ITEM_POS) { UpdateItemStat(); });
    }
    SetOwnData(std::move(character));
}

bool CharacterManager::SetMyCharacterPosition(int curMapIndex, int curMapX, int curMapY, int curMapID, int mapLink) {
    const Data own = FindOwnData();
    if (!own) return false;
    own->SetPositionMapXY(curMapX, curMapY, curMapID, mapLink, curMapIndex);
    return true;
}

void CharacterManager::CreateMyCharacter() {
    if (!FindOwnData()) return; // there is no hero: only the map is shown
    if (!PlayerCharacterTrans()) {
        CreatePlayerGameObject(MyCid(), true, false);
        if (const auto root = PlayerCharacter()) FollowWithCameras(*root);
        OnCreatePlayerCharacter();
    }
    if (MyCharacterInfo()) SetActiveMyCharacter(true);
    else NetworkManager::Instance()->Execute_RestartApp(eNetworkConnectType::DEFAULT);
}

void CharacterManager::FollowWithCameras(PlayerCharacterInit& root) {
    ModelQueue::DrawAlways(root.Object());
    const Ref<SceneObject> target = root.cameraFollowTrans();
    StageMapCamera::Main()->SetFollowCharacter(target);
    for (const auto& camera : Scene::FindAll<PerspectiveCamera>()) camera->targetCharacter = target;
}

void CharacterManager::SetActiveMyCharacter(bool isActive) {
    if (const auto root = PlayerCharacter()) Show(*root, isActive, IsMapReady());
    else Debugs::LogErrorFormat("Cannot find player mine character. {0}", MyCid());
}

// Character data.

Data CharacterManager::AddCharacterData(const DCharSimpleInfo& charSpInfo) {
    const auto data = std::make_shared<UserCharacterData>(charSpInfo);
    return userCharDataDic[data->CID] = data;
}

Data CharacterManager::AddCharacterData(int roomIndex, const DCharMultiInfo& charSpInfo, float x, float y) {
    const auto data = std::make_shared<UserCharacterData>(roomIndex, charSpInfo);
    data->MapX = ToInt(x);
    data->MapY = ToInt(y);
    return userCharDataDic[data->CID] = data;
}

void CharacterManager::RemoveCharacterData(int cid) {
    if (!userCharDataDic.erase(cid)) Debugs::LogErrorFormat("Cannot find player character. {0}", cid);
}

Data CharacterManager::GetUserCharacterData(int cid) const {
    const auto found = userCharDataDic.find(cid);
    return found == userCharDataDic.end() ? nullptr : found->second;
}

std::vector<Data> CharacterManager::GetAllUserCharacterDatas() const {
    std::vector<Data> all;
    for (const auto& [cid, data] : userCharDataDic) all.push_back(data);
    return all;
}

std::vector<Data> CharacterManager::GetNearbyUserCharacterDatas() const {
    std::vector<Data> nearby = GetAllUserCharacterDatas();
    if (const Data me = FindOwnData()) std::erase_if(nearby, [&](const Data& each) { return each->UID == me->UID; });
    return nearby;
}

// Objects.

void CharacterManager::CreatePlayerGameObject(int cid, bool isMine, bool asyncOperation) {
    if (Find(cid)) return Debugs::LogErrorFormat("Already exist! {0}", cid);
    const Data data = GetUserCharacterData(cid);
    if (!data) return;

    const Constants::GameLayers* layer = LayerOf(isMine);
    const Vector3 roughly{static_cast<float>(data->MapX / 100), static_cast<float>(-data->MapY / 100), layer->Zoffset};
    const auto object = Instantiate(isMine ? Constants::GetPlayerPrefab() : Constants::GetOtherPlayerPrefab(), roughly);
    object->KeepAcrossScenes(); // so that only CharacterManager destroys the object
    object->layer = Layers::ByName(layer->LayerName);
    const PlayerInfo info(data, object);
    playerDictionary.insert_or_assign(cid, info);

    PlayerCharacterInit& root = *info.playerGameData;
    root.Init(data, asyncOperation);
    root.SetCharActive(false);
    root.SetupStats(isMine ? AddMyStat() : AddStat(data));
    OnCreateCharEvent(cid, info);
}

void CharacterManager::SetActiveCharacter(int cid, bool isActive) {
    if (const auto root = GetPlayerCharacterInit(cid)) Show(*root, isActive, IsMapReady());
    else Debugs::LogErrorFormat("Cannot find player character. {0}", cid);
}

void CharacterManager::SetActiveAllCharacter(bool isActive) {
    const bool hasMap = GameSettingsManager::Instance()->CurCurMapData();
    for (int cid : GetPlayerKeyList())
        if (const auto root = GetPlayerCharacterInit(cid); root && cid != MyCid()) Show(*root, isActive, hasMap);
}

void CharacterManager::Show(PlayerCharacterInit& root, bool isActive, bool canPlace) {
    root.SetCharActive(isActive);
    if (!isActive || !canPlace) {
        root.characterState->movementState = MovementStates::None;
        return;
    }
    const UserCharacterData& data = *root.userCharacterData;
    const int link = GameSettingsManager::Instance()->CurCurMapData()->Map_Link;
    root.playerMovement->Init(cMap::ConvertMapXY(static_cast<float>(data.CurMapX()), static_cast<float>(data.CurMapY()),
                                                 data.CurMapID(), link, LayerOf(data.CID == MyCid())));
}

void CharacterManager::SetCanControlAllCharacter(bool value) {
    for (const auto& [cid, info] : playerDictionary)
        if (info.playerGameData) info.playerGameData->playerMovement->canControl = value;
}

void CharacterManager::HandleOnStartGame() {
    for (int cid : GetPlayerKeyList())
        if (const auto root = GetPlayerCharacterInit(cid)) root->HandleOnStartGame();
}

void CharacterManager::RemoveCharGameObject(int cid) {
    if (!playerDictionary.contains(cid)) return;
    CharacterGenerator::Instance()->CancelCreateCharacter(cid);
    OnRemoveCharEvent(cid);
    Destroy(GetPlayerTransform(cid));
    playerDictionary.erase(cid);
    if (const auto stats = playerStatList.extract(cid); stats && stats.mapped() == myStats) myStats = nullptr;
}

void CharacterManager::RemoveAllCharGameObjects(bool removeCurrentUser) {
    for (int cid : GetPlayerKeyList()) {
        if (cid == MyCid() && !removeCurrentUser) continue;
        RemoveCharacterData(cid);
        RemoveCharGameObject(cid);
    }
}

std::vector<int> CharacterManager::GetPlayerKeyList() const {
    std::vector<int> cids;
    for (const auto& [cid, info] : playerDictionary) cids.push_back(cid);
    return cids;
}

const CharacterManager::PlayerInfo* CharacterManager::Find(int cid) const {
    const auto found = playerDictionary.find(cid);
    return found != playerDictionary.end() && found->second.playerTransform ? &found->second : nullptr;
}

Data CharacterManager::GetPlayerCharacterData(int cid) const {
    const PlayerInfo* info = Find(cid);
    return info ? info->userCharacterData : nullptr;
}

Ref<PlayerCharacterInit> CharacterManager::GetPlayerCharacterInit(int cid) const {
    const PlayerInfo* info = Find(cid);
    return info ? info->playerGameData : nullptr;
}

Ref<SceneObject> CharacterManager::GetPlayerTransform(int cid) const {
    const PlayerInfo* info = Find(cid);
    return info ? info->playerTransform : nullptr;
}

Ref<PlayerMulti> CharacterManager::GetPlayerMulti(int cid) const {
    const PlayerInfo* info = Find(cid);
    return info ? info->playerMulti : nullptr;
}
