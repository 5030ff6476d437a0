#include "game/hub/MultiGameManager.h"

#include "game/hub/FieldPush.h"
#include "ground/core/scenes/GameScene.h"
#include "ground/net/NetworkManager.h"
#include "ground/ui/widgets/popups/Unasked.h"
#include "user/badges/ContentsAlarm.h"

COMPONENT(MultiGameManager);

FieldEvents& InField() { return *MultiGameManager::Instance(); }

void MultiGameManager::OnWake() {
    OnCurrCharDataLoaded.Add(nullptr, [] { ContentsAlarm::ResetAllAlarm(ServerAlarmType::Character); });
    for (const FieldPush* push : FieldPush::All())
        push->command->AddEvent(this, [this, push](bool isSuccess, const Record& reply, const ResultCode* code) {
            const Unasked unasked;
            if (push->onResult) push->onResult(*this, isSuccess, reply, code);
            else if (isSuccess) push->onSuccess(*this, reply);
        });
}

void MultiGameManager::onStartSceneChange(const GameScene* scene) {
    if (scene == GameScene::Lobby) OnLogout();
    for (IResetter& each : reseterList) each.SetNeedReset(false);
}

void MultiGameManager::OnLogout() {
    doDataMonitoring = false;
    timerJobList.clear();
    CoroutineManager::Instance()->RemoveCoroutine(this, std::exchange(dungeonInfoRequestingRoutine, {}));
}

FIELD_PUSH(REQUEST_PING, OnResult_Pong) { NetworkManager::Instance()->ReceivedPong(); }
