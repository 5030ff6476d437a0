#include "game/travel/WayOut.h"

#include "engine/PerRun.h"
#include "game/character/player/CharacterManager.h"
#include "game/hub/Channel.h"
#include "game/world/GameSettingsManager.h"
#include "ground/data/texts/cText.h"
#include "ground/net/NetworkManager.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/scenes/GameSceneManager.h"

void WayOut::Ask(int text, std::function<void()> leave, UIPriorType priorType) {
    const auto question = OrvaneUIManager::YesNoPopup(cText::GetText(text), std::move(leave), {}, {}, {}, priorType);
    if (!question) return;
    GameSettingsManager::Instance()->OnStartMapChange.Add(question.Get(), &OrvaneUIControl::CloseIfNotDestoried);
}

static PerRun<Ref<SceneRoot>> refusedIn;

static Ref<SceneRoot> Here() { return GameSceneManager::Instance()->GameScene_Base; }

void WayOut::NeedsNoConsent() { *refusedIn = Here(); }

bool WayOut::LeadsOnFromRefusal() {
    const auto here = Here();
    if (!here || std::exchange(*refusedIn, here) != here) return false;
    OwnChannel() = {}; // otherwise replies on the new connection would be held back
    CharacterManager::Instance()->RemoveAllCharGameObjects(false);
    GameSceneManager::Instance()->LoadScene(
        GameScene::Field, [] { NetworkManager::Instance()->Execute_RestartApp(eNetworkConnectType::RECONNECT); });
    return true;
}
