#pragma once
#include "engine/AnimationCurve.h"
#include "engine/SceneObject.h"
#include "engine/Vector.h"
#include "features/gacha/comet/ShowPlan.h"

#include <array>

class AudioController;
class Kit2dSprite;
class ParticleSystem;

// What moves while the comet flies. The window updates each with the frame's time; lengths are world units.

/// The comet: it floats, gets ready, flies up, falls, and is charged.
class CometController {
public:
    struct Data {
        float waveAmplitude = 0, waveAnimationTime = 1;
        float flyingStartPos = 0, readyAnimationTime = 1; // where it rests before it flies, and how long it takes there
        float flyingMaxPos = 0, flyingAnimationTime = 1;
        float floorPos = 0, gravity = 0, restitute = 0;
        float chargingPos = 0, chargingRadius = 0, chargingAnimationTime = 1;
        AnimationCurve chargingRadiusCurve;
        void NameFields(Fields& f);
    };
    enum class CometAnimation : int { None, Floating, ReadyFlying, Flying, Falling, Charging };

    /// `colors` are its four looks below `comet`, which shakes in `cometRoot`, which moves up and down. `burst` plays
    /// at each change of colour.
    CometController(const Data& data, Ref<SceneObject> cometRoot, Ref<SceneObject> comet,
                    std::vector<Ref<SceneObject>> colors, Ref<SceneObject> burst, AudioController& audioController);

    StarColor CurColor{};
    bool PlayingMovingAnim = false;
    void SetColor(StarColor color);
    float Height() const;
    void SetCometRootLocalPos(float y);
    void Start(CometAnimation animation);
    void StartReadyFlying(); // on from the speed that it floats with
    void Update(float dt);

private:
    void Float(float dt);
    void Fall(float dt);
    void Charge(float part);
    const Data& data;
    Ref<SceneObject> cometRoot, comet, burst;
    std::vector<Ref<SceneObject>> colors;
    AudioController& audioController;
    CometAnimation curMovingAnim = CometAnimation::None;
    float elapsedTime = 0, curCometYVel = 0;
    double accA = 0, accB = 0;
};

/// The sky's colour, which changes from the top down.
class BGController {
public:
    struct Data {
        float totalChangeTime = 1, bottomStartTime = 0;
        std::vector<Color> bgColors; // the first, then those of the four colours of the comet
        void NameFields(Fields& f);
    };
    BGController(const Data& data, Ref<Kit2dSprite> top, Ref<Kit2dSprite> bottom);
    int CurColorIndex = 0;
    bool PlayingAnim = false;
    void SetColor(int index);
    void StartChangeColor(int index);
    void Update(float dt);

private:
    const Data& data;
    Ref<Kit2dSprite> top, bottom; // the lower half lies over the other, and fades out upwards
    int prevColor = 0;
    float elapsedTime = 0;
};

/// What passes by: two tiles, as high as the screen is wide, which take turns.
class BeltCotroller {
public:
    struct BeltObj {
        std::vector<Ref<SceneObject>> types; // two tiles
        void NameFields(Fields& f);
    };
    struct Data {
        Ref<SceneObject> beltRoot;
        std::vector<BeltObj> beltObjs; // by the comet's colour; the tiles are made for a width of 170.8
        std::vector<float> speed;
        float accTime = 1;
        void NameFields(Fields& f);
    };
    BeltCotroller(const Data& data, float width, float height);
    bool PlayingAnim = false;
    void StartChangeSpeed(int speedIndex); // -1: it stops
    void SetShowingBeltObjIndex(int index) {
        beltObjIndex = index;
        nextTypeIndex = 0;
    }
    void StopAtBeltObjIndex(int index); // at once
    void Update(float dt);

private:
    struct Tile {
        int index = -1;
        Ref<SceneObject> beltObjInst;
    };
    void Place(Tile& tile, int index, int type, float y);
    const Data& data;
    float beltObjSize, screenHeight;
    std::array<Tile, 2> nowShowing;
    int beltObjIndex = 0, nextTypeIndex = 0;
    float curSpeed = 0, prevSpeed = 0, targetSpeed = 0, elapsedTime = 0;
};

/// The comet's tail.
class TrailController {
public:
    explicit TrailController(Ref<ParticleSystem> trail);
    bool PlayingAnim = false;
    void Stop();
    void Play();
    void StartChangeEmission(bool on, float time);
    void Update(float dt);

private:
    Ref<ParticleSystem> trail;
    float originalEmission, from = 0, to = 0, animationTime = 1, elapsedTime = 0;
};
