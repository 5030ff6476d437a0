#include "features/gacha/comet/CometControllers.h"

#include "engine/Fields.h"
#include "engine/Lerp.h"
#include "engine/Numbers.h"
#include "engine/Template.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/sprites/Kit2dSprite.h"
#include "features/gacha/comet/CometSound.h"

using enum CometController::CometAnimation;

static float Part(float time, float whole) { return std::clamp(time / whole, 0.f, 1.f); }

// Comet.

void CometController::Data::NameFields(Fields& f) {
    f("waveAmplitude", waveAmplitude);
    f("waveAnimationTime", waveAnimationTime);
    f("flyingStartPos", flyingStartPos);
    f("readyAnimationTime", readyAnimationTime);
    f("flyingMaxPos", flyingMaxPos);
    f("flyingAnimationTime", flyingAnimationTime);
    f("floorPos", floorPos);
    f("gravity", gravity);
    f("restitute", restitute);
    f("chargingPos", chargingPos);
    f("chargingRadius", chargingRadius);
    f("chargingAnimationTime", chargingAnimationTime);
    f("chargingRadiusCurve", chargingRadiusCurve);
}

CometController::CometController(const Data& data, Ref<SceneObject> cometRoot, Ref<SceneObject> comet,
                                 std::vector<Ref<SceneObject>> colors, Ref<SceneObject> burst,
                                 AudioController& audioController)
    : data(data), cometRoot(cometRoot), comet(comet), burst(burst), colors(std::move(colors)),
      audioController(audioController) {}

void CometController::SetColor(StarColor color) {
    CurColor = color;
    for (size_t i = 0; i < colors.size(); i++) colors[i]->SetActive(i == static_cast<size_t>(color));
    audioController.PlayChangeColor(std::max(static_cast<int>(color) - 1, 0));
    burst->SetActive(false);
    burst->SetActive(true); // restarts the effect
}

float CometController::Height() const { return cometRoot->LocalPosition().y; }
void CometController::SetCometRootLocalPos(float y) {
    const Vector3 at = cometRoot->LocalPosition();
    cometRoot->SetLocalPosition({at.x, y, at.z});
}

void CometController::Start(CometAnimation animation) {
    elapsedTime = 0;
    curMovingAnim = animation;
    PlayingMovingAnim = animation != None;
    if (animation == Falling) curCometYVel = 0;
}

/// The acceleration changes linearly, such that the comet comes to rest at its target.
void CometController::StartReadyFlying() {
    Start(ReadyFlying);
    const double time = data.readyAnimationTime, speed = curCometYVel, way = Height() - data.flyingStartPos;
    accA = (12 * time * (time * speed + way) - 6 * time * time * speed) / std::pow(time, 4);
    accB = -(2 * speed + time * time * accA) / (2 * time);
}

void CometController::Update(float dt) {
    elapsedTime += dt;
    if (!PlayingMovingAnim) return;
    switch (curMovingAnim) {
    case None: break;
    case Floating: Float(dt); break;
    case ReadyFlying:
        PlayingMovingAnim = elapsedTime < data.readyAnimationTime;
        curCometYVel += static_cast<float>(elapsedTime * accA + accB) * dt;
        SetCometRootLocalPos(PlayingMovingAnim ? Height() + curCometYVel * dt : data.flyingStartPos);
        break;
    case Flying: {
        const float part = Part(elapsedTime, data.flyingAnimationTime);
        PlayingMovingAnim = part < 1;
        SetCometRootLocalPos(Lerp(Height(), data.flyingMaxPos, part));
        break;
    }
    case Falling: Fall(dt); break;
    case Charging: Charge(Part(elapsedTime, data.chargingAnimationTime)); break;
    }
}

void CometController::Float(float dt) {
    if (dt <= 0) return; // the game is paused
    const float phase = elapsedTime / data.waveAnimationTime, before = Height();
    const float target = data.waveAmplitude * std::sin(phase * 2 * std::numbers::pi_v<float>);
    SetCometRootLocalPos(Lerp(before, target, std::min(phase, 1.f)));
    const float former = std::exchange(curCometYVel, (Height() - before) / dt);
    if (curCometYVel < 0 && former * curCometYVel <= 0)
        audioController.Play(audioController.soundData.starFloating); // the comet has just passed its highest point
}

void CometController::Fall(float dt) {
    constexpr float atRest = 20;
    curCometYVel -= std::abs(data.gravity) * dt;
    float height = Height() + curCometYVel * dt;
    if (height < data.floorPos) {
        height = data.floorPos;
        curCometYVel *= -data.restitute;
    }
    SetCometRootLocalPos(height);
    PlayingMovingAnim = height != data.floorPos || std::abs(curCometYVel) >= atRest;
}

void CometController::Charge(float part) {
    PlayingMovingAnim = part < 1;
    SetCometRootLocalPos(Lerp(Height(), data.chargingPos, part));
    const float angle = Random::Range(0.f, 2 * std::numbers::pi_v<float>);
    const float far = std::sqrt(Random::Value()) * data.chargingRadius * data.chargingRadiusCurve.Evaluate(part);
    const Vector3 shaken(far * std::cos(angle), far * std::sin(angle));
    comet->SetLocalPosition(PlayingMovingAnim ? Lerp(comet->LocalPosition(), shaken, part) : Vector3());
}

// Sky.

void BGController::Data::NameFields(Fields& f) {
    f("totalChangeTime", totalChangeTime);
    f("bottomStartTime", bottomStartTime);
    f("bgColors", bgColors);
}

BGController::BGController(const Data& data, Ref<Kit2dSprite> top, Ref<Kit2dSprite> bottom)
    : data(data), top(top), bottom(bottom) {}

void BGController::SetColor(int index) {
    CurColorIndex = index;
    PlayingAnim = false;
    top->SetColor(data.bgColors.at(static_cast<size_t>(index)));
    bottom->SetColor(data.bgColors.at(static_cast<size_t>(index)));
}

void BGController::StartChangeColor(int index) {
    prevColor = std::exchange(CurColorIndex, index);
    elapsedTime = 0;
    PlayingAnim = true;
}

void BGController::Update(float dt) {
    if (!PlayingAnim) return;
    elapsedTime += dt;
    PlayingAnim = elapsedTime < data.totalChangeTime;
    const float each = data.totalChangeTime - data.bottomStartTime;
    const Color from = data.bgColors.at(static_cast<size_t>(prevColor)),
                to = data.bgColors.at(static_cast<size_t>(CurColorIndex));
    top->SetColor(Lerp(from, to, Part(elapsedTime, each)));
    bottom->SetColor(Lerp(from, to, Part(elapsedTime - data.bottomStartTime, each)));
}

// Passing scenery.

void BeltCotroller::BeltObj::NameFields(Fields& f) { f("types", types); }
void BeltCotroller::Data::NameFields(Fields& f) {
    f("beltRoot", beltRoot);
    f("beltObjs", beltObjs);
    f("speed", speed);
    f("accTime", accTime);
}

BeltCotroller::BeltCotroller(const Data& data, float width, float height)
    : data(data), beltObjSize(width), screenHeight(height) {
    constexpr float madeFor = 170.8f;
    const float scale = width / madeFor;
    for (const BeltObj& set : data.beltObjs)
        for (const auto& tile : set.types) {
            tile->SetActive(false);
            tile->SetLocalScale({scale, scale, 1});
        }
    Place(nowShowing[0], 0, 0, height / 2 + 0.5f * width);
    Place(nowShowing[1], 0, 1, height / 2 + 1.5f * width);
}

void BeltCotroller::Place(Tile& tile, int index, int type, float y) {
    if (tile.index != index) {
        if (tile.beltObjInst) Destroy(tile.beltObjInst);
        const auto& types = data.beltObjs.at(static_cast<size_t>(index)).types;
        tile = {index, Instantiate(types.at(static_cast<size_t>(type) % types.size()), data.beltRoot)};
        tile.beltObjInst->SetActive(true);
    }
    tile.beltObjInst->SetLocalPosition({0, y, 0});
}

void BeltCotroller::StartChangeSpeed(int speedIndex) {
    targetSpeed = speedIndex < 0 ? 0 : data.speed.at(static_cast<size_t>(speedIndex));
    prevSpeed = curSpeed;
    elapsedTime = 0;
    PlayingAnim = true;
}

void BeltCotroller::StopAtBeltObjIndex(int index) {
    PlayingAnim = false;
    curSpeed = 0;
    for (int i = 0; i < std::ssize(nowShowing); i++) {
        Tile& tile = nowShowing[static_cast<size_t>(i)];
        Place(tile, index, i, tile.beltObjInst->LocalPosition().y);
    }
}

void BeltCotroller::Update(float dt) {
    if (PlayingAnim) {
        elapsedTime += dt;
        PlayingAnim = elapsedTime < data.accTime;
        curSpeed = Lerp(prevSpeed, targetSpeed, Part(elapsedTime, data.accTime));
    }
    if (curSpeed == 0) return;
    const auto heightOf = [](const Tile& tile) { return tile.beltObjInst->LocalPosition().y; };
    for (const Tile& tile : nowShowing) tile.beltObjInst->SetLocalPosition({0, heightOf(tile) - curSpeed * dt, 0});
    const bool isFirstLower = heightOf(nowShowing[0]) < heightOf(nowShowing[1]);
    Tile &lower = nowShowing[isFirstLower ? 0 : 1], &upper = nowShowing[isFirstLower ? 1 : 0];
    if (heightOf(lower) >= -(screenHeight + beltObjSize) / 2) return;
    const int type = lower.index == beltObjIndex ? 0 : nextTypeIndex++;
    Place(lower, beltObjIndex, type, heightOf(upper) + beltObjSize);
}

// Tail.

TrailController::TrailController(Ref<ParticleSystem> trail)
    : trail(trail), originalEmission(trail->settings.rateOverTime.range.x) {}

void TrailController::Stop() {
    trail->Stop();
    trail->settings.rateOverTime = 0;
    PlayingAnim = false;
}
void TrailController::Play() {
    trail->Play();
    PlayingAnim = false;
}
void TrailController::StartChangeEmission(bool on, float time) {
    from = trail->settings.rateOverTime.range.x;
    to = on ? originalEmission : 0;
    animationTime = time;
    elapsedTime = 0;
    PlayingAnim = true;
}
void TrailController::Update(float dt) {
    if (!PlayingAnim) return;
    elapsedTime += dt;
    PlayingAnim = elapsedTime < animationTime;
    trail->settings.rateOverTime = Lerp(from, to, Part(elapsedTime, animationTime));
}
