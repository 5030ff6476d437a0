#include "game/character/player/PlayerFever.h"

#include "engine/Clock.h"
#include "game/character/effects/PlayerEffect.h"
#include "game/character/player/PlayerCharacterInit.h"
#include "game/character/player/health/PlayerHealth.h"
#include "game/director/BattleDisplay.h"
#include "ground/data/tables/jobs/JobBaseDataManager.h"
#include "ground/ui/framework/manager/Reading.h"
#include "user/character/UserCharacterData.h"

static constexpr float risePerSecond = 20;

COMPONENT(PlayerFever);

void PlayerFever::TurnOnFeverMode(bool on) {
    PlayerHealth& health = *playerInit->playerHealth;
    isFeverMode = on;
    feverStartTime = on ? Clock::Time() : 0;
    health.fv = on ? health.maxFv : 0;
    SetDisPlayFvGauge(health.fv);
    if (on) {
        const UserCharacterData& character = *playerInit->userCharacterData;
        const auto* job = JobBaseDataManager::Instance()->GetJobBaseData(character.Job(), character.Gender);
        feverTime = job ? job->fever_time_mili / 1000 : 0;
        playerInit->playerEffect->ToggleFeverEffect();
        if (playerInit->IsPlayer() && !IsReading())
            BattleDisplay::Instance()->bd_OnScreenAlert.Play(BattleDisplay::eScreenAlertType::FEVER_TIME);
        OnStartFever();
    } else {
        playerInit->playerEffect->StopFeverEffect();
        OnEndFever();
    }
    OnChangeFvGauge();
}

void PlayerFever::SetFeverGauge(int value) {
    PlayerHealth& health = *playerInit->playerHealth;
    if (!isFeverMode) health.fv = std::min(value, health.maxFv);
}

void PlayerFever::Show(float value) {
    const int before = DisPlayFvGauge();
    displayedFeverGauge = value;
    if (DisPlayFvGauge() != before) OnChangeFvGauge();
}

void PlayerFever::OnEnable() {
    if (playerInit) SetDisPlayFvGauge(playerInit->playerHealth->fv);
}

void PlayerFever::OnFrame() {
    PlayerHealth& health = *playerInit->playerHealth;
    if (!isFeverMode) {
        if (DisPlayFvGauge() < health.fv)
            Show(std::min(displayedFeverGauge + risePerSecond * Clock::DeltaTime(), static_cast<float>(health.fv)));
        return;
    }
    const float length = static_cast<float>(feverTime);
    if (Clock::Time() >= feverStartTime + length) return TurnOnFeverMode(false);
    const float percentLeft = 100 - (Clock::Time() - feverStartTime) / length * 100;
    health.fv = static_cast<int>(percentLeft * static_cast<float>(health.maxFv) / 100);
    SetDisPlayFvGauge(health.fv);
}
