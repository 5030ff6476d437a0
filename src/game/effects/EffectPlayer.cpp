#include "game/effects/EffectPlayer.h"

#include "engine/Clock.h"
#include "engine/Template.h"
#include "game/effects/EffectManager.h"
#include "ground/core/Debugs.h"

COMPONENT(EffectPlayer);

void EffectPlayer::OnWake() { EffectManager::AddEffectPlayer(this); }

void EffectPlayer::OnDestroy() {
    isAlive = false;
    EffectManager::RemoveEffectPlayer(this);
}

Ref<EffectPlayer> EffectPlayer::CreateBlankPlayer(Ref<SceneObject> parent) {
    const auto object = SceneObject::Create("EffectPlayer", parent);
    if (parent) object->layer = parent->layer;
    return object->Add<EffectPlayer>();
}

Ref<EffectPlayer> EffectPlayer::CreateEffectPlayer(Ref<SceneObject> effectTemplate, Ref<SceneObject> parent) {
    const auto player = CreateBlankPlayer(parent);
    player->Initialize(effectTemplate);
    return player;
}

Ref<EffectPlayer> EffectPlayer::CreateEffectPlayer(const std::string& effectName, Ref<SceneObject> parent) {
    return EffectManager::Instance()->CreateEffect(effectName, false, false, parent);
}

void EffectPlayer::Initialize(Ref<SceneObject> effectTemplate) {
    if (!isAlive) return Debugs::LogError("Callback on destroyed object.");
    Destroy(effectObject);
    effectObject = effectTemplate ? Instantiate(effectTemplate, &Object()) : SceneObject::Create("Empty", &Object());
    esv = effectObject->Get<EffectSettingValues>();
    if (!effectTemplate) effectLength = 1;
    if (esv) {
        esv->SetValues(); // if the parent is inactive, OnWake wasn't called
        effectLength = esv->effectLength;
        if (!overrideSettings) playType = esv->playType;
        OnChangeEffectSetttings();
    }
    effectObject->SetActive(false);
    effectObject->SetLocalPosition({});
    effectObject->SetLocalRotation(effectRotation);
    effectObject->SetLocalScale({1, 1, 1});
    Object().SetLayerOfTree(Object().layer);
    OnFinishInitialize();
}

void EffectPlayer::Callback(Ref<SceneObject> effectTemplate, bool autoPlay, float delay) {
    Initialize(effectTemplate);
    if (!autoPlay && !playState) return;
    // the effect was ended while its template was loading
    if (overrideSettings && playType == EffectPlayType::Loop && !IsPlaying()) OnEndEffect();
    else PlayEffect(lastSpeed, lastScale, delay);
}

void EffectPlayer::OnChangeEffectSetttings() {
    if (!esv) return;
    // Shows only the simplest variant.
    if (esv->high) esv->high->SetActive(false);
    if (esv->mid) esv->mid->SetActive(false);
    if (esv->low) esv->low->SetActive(true);
}

void EffectPlayer::PresetEffectValues(float speed, float scale) {
    if (speed > 0 && scale > 0 && esv && speed != lastSpeed && scale != lastScale) esv->SetEffect(speed, scale, 0);
    lastSpeed = speed;
    lastScale = scale;
}

void EffectPlayer::SetEffectObjectRotation(const Quaternion& rotation) {
    effectRotation = rotation;
    if (esv) esv->Object().SetLocalRotation(rotation);
}

void EffectPlayer::FireEffectPlayer(Vector3 position) {
    Object().SetLocalPosition(position);
    Play();
}

void EffectPlayer::PlayEffect(float speed, float scale, float) {
    playState = true;
    lastSpeed = speed;
    lastScale = scale;
    if (!esv || speed <= 0 || scale <= 0) return;
    if (playType == EffectPlayType::OneShot) {
        if (effectLength <= 0) {
            Debugs::LogError("Time is wrong. Setting to 1 sec.");
            effectLength = 1;
        }
        m_fRealLength = effectLength / speed;
        endTime = Clock::Time() + m_fRealLength;
    }
    Restart();
}

void EffectPlayer::PlayAsLoop(float speed, float scale, double end, float) {
    if (speed > 0) endTime = end;
    PlayAs(EffectPlayType::Loop, speed, scale);
}

void EffectPlayer::PlayAsClampForever(float speed, float scale, float) {
    PlayAs(EffectPlayType::ClampForever, speed, scale);
}

void EffectPlayer::PlayAs(EffectPlayType type, float speed, float scale) {
    playState = overrideSettings = true;
    playType = type;
    lastSpeed = speed;
    lastScale = scale;
    if (esv && speed > 0) Restart();
}

void EffectPlayer::Restart() {
    EffectManager::RemoveEffectUpdate(this); // removes the end time of an earlier play
    if (playType != EffectPlayType::ClampForever && endTime != Never) EffectManager::AddEffectUpdate(this);
    effectObject->SetActive(false);
    esv->SetEffect(lastSpeed, lastScale, 0);
    effectObject->SetActive(true);
}

bool EffectPlayer::IsPlaying() const { return endTime > Clock::Time(); }

void EffectPlayer::StopEffect(bool destroy) {
    playState = false;
    EffectManager::RemoveEffectUpdate(this);
    if (destroy) Destroy(&Object());
    else if (effectObject) effectObject->SetActive(false);
}

void EffectPlayer::AddEndEffectCallback(std::function<void()> callback) {
    OnEndEffectCallbackQueue.push_back(std::move(callback));
}

void EffectPlayer::OnEndEffect() {
    StopEffect(destroyOnFinish);
    for (const auto& callback : std::exchange(OnEndEffectCallbackQueue, {}))
        if (callback) callback();
}
