#include "game/character/player/controls/AutoButtonUI.h"
#include "game/effects/EffectManager.h"
#include "game/gathering/GatheringManager.h"
#include "game/hub/MultiGameManager.h"
#include "game/hud/BattleFieldUI.h"
#include "game/menu/TimerUI.h"
#include "game/world/GameSettingsManager.h"
#include "ground/core/Debugs.h"
#include "ground/net/NetworkManager.h"
#include "ground/net/Protocol.h"
#include "ground/ui/scenes/GameSceneManager.h"
#include "ground/ui/sound/SoundManager.h"
#include "user/services/InAppTracker.h"
#include "user/services/PushNotificationManager.h"
#include "user/services/TrackerSetting.h"

// What happens to the game when the connection restarts. Managers that are created later register their own handlers.

static void StopPlay() {
    GatheringManager::Instance()->IsDuringBehemothEffect = false;
    const auto hud = BattleFieldUI::Instance();
    if (!hud) return;
    if (hud->autoButtonUI) hud->autoButtonUI->StopAutoMode();
    if (hud->Timer && GameSettingsManager::Instance()->IsTimeLimitField) hud->Timer->IsCounting = false;
}

static void HideHud(bool) {
    if (const auto hud = BattleFieldUI::Instance()) hud->HideBattleFieldContainer();
}

static void DestroyHud() {
    if (const auto hud = BattleFieldUI::Instance()) hud->DestroyAllBFUIs();
}

void MultiGameManager::Listen(NetworkManager& network) {
    network.OnGameStart.Add(this, &MultiGameManager::Reset);
    network.OnGameStart.Add(this, &MultiGameManager::OnLogout);
    // if the hero was changing maps, that request is lost, too
    Protocol::onReset().Add(this, [this] { channelInfo.OnRefused(); });
    network.OnLoadUserInfo.Add(this, &MultiGameManager::StartDayResetTimer);
    GameSettingsManager::Instance()->OnStartMapChange.Add(this, &MultiGameManager::onStartMapChange);
    GameSettingsManager::Instance()->OnCompletedMapChange.Add(this, &MultiGameManager::onCompletedMapChange);
    GameSceneManager::Instance()->OnStartSceneChange.Add(this, &MultiGameManager::onStartSceneChange);
}

static const bool listens = OnClientStart.Add([](NetworkManager& network) {
    const auto world = GameSettingsManager::Instance();
    world->OnStartMapChange.Add(&network, &NetworkManager::OnStartMapChange);
    network.OnPlayStops.Add(nullptr, StopPlay);
    network.OnReconnect.Add(nullptr, HideHud);
    network.OnGameStart.Add(nullptr, DestroyHud);
    network.OnGameStart.Add(SoundManager::Instance().Get(), &SoundManager::onReset);
    network.OnGameStart.Add(EffectManager::Instance().Get(), &EffectManager::OnGameStart);
    network.OnFieldEnds.Add(world.Get(), &GameSettingsManager::DeleteGameWorld);
    MultiGameManager::Instance()->Listen(network);
    InAppTracker::Init(CustomConfig::TrackerSetting());
    Debugs::Log("push messages ready: ", PushNotificationManager::IsInitialized());
});
