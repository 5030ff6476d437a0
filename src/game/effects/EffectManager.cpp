#include "game/effects/EffectManager.h"

#include "engine/Clock.h"
#include "game/effects/CObjectPool.h"
#include "game/effects/DamageTextData.h"
#include "game/effects/EffectPlayer.h"
#include "game/effects/EffectPoolData.h"
#include "ground/core/Debugs.h"
#include "ground/core/settings/UserGameSettings.h"
#include "ground/data/bundles/BundlePatchManager.h"
#include "ground/data/tables/constants/EffectNames.h"

COMPONENT(EffectManager);
DEFINE_ENUM(EffectType, EFFECT_TYPES)

struct EffectManager::EffectLoader {
    Receiver receiver;
    std::string effectName;
    LoadRequest request;
    bool autoPlay;
    double startTime;
};

// Static, because the players exist before the manager is created and after it is destroyed.
static PerRun<std::vector<Ref<EffectPlayer>>> allEffectPlayers;
static PerRun<std::vector<Ref<EffectPlayer>>> activeEffectPlayers; // sorted by end time

EffectManager::EffectManager() = default;
EffectManager::~EffectManager() = default;

void EffectManager::OnWake() {
    worldEffectRoot = SceneObject::Create("WorldEffect", &Object());
    camMovePointRoot = SceneObject::Create("CamMovePoint", &Object());
    dataRoot = SceneObject::Create("EffectData", &Object());
    dmgTxtRoot = SceneObject::Create("DamageText", &Object());
    itemDropRoot = SceneObject::Create("ItemDrop", &Object());
    playerAtkRoot = SceneObject::Create("PlayerAtk", &Object());
    monsterAtkRoot = SceneObject::Create("MonsterAtk", &Object());
    monsterEtcRoot = SceneObject::Create("MonsterETC", &Object());
    BundlePatchManager::Instance()->OnDownloadEndAssetBundles.Add(this, &EffectManager::Init);
    UserGameSettings::OnChangeEffectQualitySetting().Add(this, &EffectManager::OnChangeEffectSetting);
}

void EffectManager::Init() {
    InitEffectData();
    InitObjPool();
}

void EffectManager::InitEffectData() {
    const auto renew = [&]<class T>(Ref<T>& record, const AssetBundleGroupName* group, const char* name) {
        if (record) Destroy(&record->Object());
        record = Instantiate(BundlePatchManager::Instance()->ResourcesLoad<T>(group, name), dataRoot);
    };
    renew(dmgTxtData, AssetBundleGroupName::PublicEffect, Constants::damageText_Data_String);
    renew(objPoolData, AssetBundleGroupName::PublicCommon, Constants::effectPool_Data_String);
}

void EffectManager::OnGameStart() {
    DeleteWorldEffect();
    ClearUIEffect();
    CleanseEffectLoaders();
}

void EffectManager::DeleteWorldEffect() {
    for (int i = 0; worldEffectRoot && i < worldEffectRoot->ChildCount(); i++) Destroy(worldEffectRoot->Child(i));
}

void EffectManager::OnFrame() {
    UpdateDmgTxt();
    RunEffects();
    RunEffectLoader();
}

// Effects by name.

Ref<EffectPlayer> EffectManager::CreateEffect(std::string_view effectResName, bool autoPlay, bool autoDestroy,
                                              Ref<SceneObject> parent) {
    const auto player = EffectPlayer::CreateBlankPlayer(parent);
    player->destroyOnFinish = autoDestroy;
    RequestAsyncEffectLoad(player, effectResName, autoPlay);
    return player;
}

Ref<EffectPlayer> EffectManager::CreateEffect(const EffectType* type, bool autoPlay, bool autoDestroy,
                                              Ref<SceneObject> parent) {
    return CreateEffect(type->Value, autoPlay, autoDestroy, parent);
}

Ref<EffectPlayer> EffectManager::CreateEffectPlayer(const EffectType* type, Ref<SceneObject> parent, bool autoPlay) {
    return CreateEffect(type, autoPlay, false, parent);
}

Ref<EffectPlayer> EffectManager::CreateWorldEffect(const EffectType* type) {
    return CreateEffect(type, true, false, worldEffectRoot);
}

void EffectManager::CreateEffect(Receiver caller, std::string_view effectName) {
    RequestAsyncEffectLoad(caller, effectName, false);
}

void EffectManager::CreateEffect(Receiver caller, const EffectType* type) { CreateEffect(caller, type->Value); }

// Loading.

void EffectManager::ReportMissing(std::string_view effectName) {
    if (std::ranges::find(reported, effectName) != reported.end()) return;
    Debugs::LogWarning("there is no effect ", reported.emplace_back(effectName));
}

Ref<SceneObject> EffectManager::LoadEffect(std::string_view effectName) {
    const auto found =
        BundlePatchManager::Instance()->ResourcesLoad<SceneObject>(AssetBundleGroupName::PublicEffect, effectName);
    if (!found) ReportMissing(effectName);
    return found;
}

void EffectManager::RequestAsyncEffectLoad(Receiver receiver, std::string_view effectName, bool autoPlay) {
    if (!receiver || std::ranges::find(loaders, receiver, &EffectLoader::receiver) != loaders.end()) return;
    const LoadRequest request = BundlePatchManager::Instance()->ResourcesLoadAsyncReq<SceneObject>(
        AssetBundleGroupName::PublicEffect, effectName);
    if (!request) return ReportMissing(effectName);
    loaders.push_back({receiver, std::string(effectName), request, autoPlay, Clock::UnscaledTime()});
}

void EffectManager::RunEffectLoader() {
    for (size_t i = 0; i < loaders.size();) { // no range-based loop, as a receiver may add a request
        if (loaders[i].receiver && !loaders[i].request.IsDone()) {
            i++;
            continue;
        }
        const EffectLoader done = std::move(loaders[i]);
        loaders.erase(loaders.begin() + static_cast<std::ptrdiff_t>(i));
        if (!done.receiver) continue;
        const float delay = Clock::UnscaledTime() - done.startTime;
        if (const auto loaded = done.request.Asset<SceneObject>())
            done.receiver->Callback(loaded, done.autoPlay, delay < 0.1f ? 0 : delay);
        else ReportMissing(done.effectName);
    }
}

void EffectManager::CleanseEffectLoaders() {
    loaders.clear();
    for (const auto& [type, players] : std::exchange(effectPlayerPool, {}))
        for (const auto& player : players)
            if (player) Destroy(&player->Object());
}

// Effect players.

void EffectManager::AddEffectPlayer(EffectPlayer* player) { allEffectPlayers->push_back(player); }

void EffectManager::RemoveEffectPlayer(EffectPlayer* player) {
    std::erase(*allEffectPlayers, player);
    RemoveEffectUpdate(player);
}

void EffectManager::AddEffectUpdate(EffectPlayer* player) {
    if (!player->IsPlaying()) return;
    Instance(); // makes sure that the manager exists: it ends the effect
    RemoveEffectUpdate(player);
    const auto endsLater = [&](const Ref<EffectPlayer>& each) { return each && each->endTime > player->endTime; };
    activeEffectPlayers->insert(std::ranges::find_if(*activeEffectPlayers, endsLater), player);
}

void EffectManager::RemoveEffectUpdate(EffectPlayer* player) { std::erase(*activeEffectPlayers, player); }

void EffectManager::RunEffects() {
    auto& active = *activeEffectPlayers;
    while (!active.empty() && (!active[0] || active[0]->endTime < Clock::Time())) {
        const Ref<EffectPlayer> ended = active[0];
        active.erase(active.begin());
        if (ended) ended->OnEndEffect();
    }
}

void EffectManager::OnChangeEffectSetting() {
    for (const auto& player : std::vector(*allEffectPlayers)) {
        if (!player) Debugs::LogError("Uncaught effect destruction");
        else if (!player->IsPlaying()) player->OnChangeEffectSetttings();
        else player->AddEndEffectCallback(Bound(player.Get(), [player] { player->OnChangeEffectSetttings(); }));
    }
}
