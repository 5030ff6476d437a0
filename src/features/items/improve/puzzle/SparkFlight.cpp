/*
 * Creates the effects hidden, then lets Update release the sparks in turn and move them by elapsed
 * time. Each spark gets a way point at its launch, which bends its path. The process finishes once
 * the launch time is over and no launched spark is still on its way.
 */
#include "features/items/improve/puzzle/SparkFlight.h"

#include "engine/Lerp.h"
#include "engine/Numbers.h"
#include "game/effects/EffectManager.h"
#include "ground/ui/sound/SoundManager.h"

#include <cmath>
#include <numbers>

SparkFlight::SparkFlight(Ref<SceneObject> layer, Vector3 fromWorld, Vector3 toWorld, Look look)
    : look(std::move(look)), layer(layer) {
    const auto add = [&](const char* effect, Vector3 world, Vector2& place) {
        const auto object = EffectManager::Instance()->CreateUIEffect(effect, layer, false);
        // Reading the world position back locally converts it to the layer's coordinates, which
        // all later moves use.
        object->SetPosition(world);
        const Vector3 local = object->LocalPosition();
        place = {local.x, local.y};
        object->SetLocalPosition({local.x, local.y, 0});
        object->SetActive(false);
        return object;
    };
    hit = add("UI_FX_UpGrade_Explosion", toWorld, to);
    // The member is read here, since the parameter of the same name has been moved from.
    for (int i = 0; i < this->look.count; ++i) waiting.push_back(add("UI_FX_UpGrade_Tail_Yellow", fromWorld, from));
}

void SparkFlight::StartTask() { SoundManager::Instance()->PlayUISE(E_SOUND_PLAY_CONDITION::UI_ENCHANT_ANIMATION); }

Vector2 SparkFlight::NextWayPoint() {
    float angle = Random::Range(-look.angle / 2, look.angle / 2);
    // A draw on the same side as the last is mirrored: after 20 degrees, 10 becomes -10.
    if (angle * curAngle > 0) angle = -angle;
    curAngle = angle;
    const float radians = angle * std::numbers::pi_v<float> / 180, c = std::cos(radians), s = std::sin(radians);
    const Vector2 way = (to - from) * look.reach;
    return from + Vector2{way.x * c - way.y * s, way.x * s + way.y * c};
}

void SparkFlight::Update(float dt) {
    elapsedTime += dt;
    if (elapsedTime > look.hitTime && hit) hit->SetActive(true);
    const float time = Clamp01(look.launchTime > 0 ? elapsedTime / look.launchTime : 1),
                part = look.launched.Evaluate(time);
    // As part goes from 0 to 1, this goes from 1 to count: with count 9 and part 0.5 it is 0.5 +
    // 4.5 = 5.
    const size_t launched =
        std::min<size_t>(waiting.size(), static_cast<size_t>(std::max(0.f, (1 - part) + part * look.count)));
    while (flying.size() < launched) {
        const auto& spark = waiting[flying.size()];
        if (spark) spark->SetActive(true);
        flying.push_back({spark, NextWayPoint(), elapsedTime});
    }
    // Sparks that land early must not end the process while others wait.
    bool haveArrived = time >= 1;
    for (const Spark& spark : flying) {
        const float way = Clamp01(look.flightTime > 0 ? (elapsedTime - spark.startTime) / look.flightTime : 1);
        // A quadratic curve: halfway, the way point weighs half and each end a quarter.
        const Vector2 place = Lerp(Lerp(from, spark.wayPoint, way), Lerp(spark.wayPoint, to, way), way);
        if (spark.object) spark.object->SetLocalPosition({place.x, place.y, 0});
        haveArrived &= way >= 1;
    }
    if (haveArrived) SetState(ProcessState::Finish);
}
