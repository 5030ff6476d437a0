#pragma once
#include "engine/AnimationCurve.h"
#include "engine/SceneObject.h"
#include "engine/Vector.h"
#include "features/gacha/comet/ShowPlan.h"

#include <array>

class AudioController;
class Kit2dSprite;
class ParticleSystem;

// Everything that moves while the comet flies. The window calls each Update() with the frame's duration; lengths are in
// world units.

/// The comet: it floats, prepares to fly, flies up, falls, and charges up.
class CometController {
public:
    struct Data {
        float waveAmplitude = 0, waveAnimationTime = 1;
        float flyingStartPos = 0, readyAnimationTime = 1; // height before the flight, and seconds until it is reached
        float flyingMaxPos = 0, flyingAnimationTime = 1;
        float floorPos = 0, gravity = 0, restitute = 0;
        float chargingPos = 0, chargingRadius = 0, chargingAnimationTime = 1;
        AnimationCurve chargingRadiusCurve;
        void NameFields(Fields& f);
    };
    enum class CometAnimation : int { None, Floating, ReadyFlying, Flying, Falling, Charging };

    /// `cometRoot` moves up and down, and `comet` shakes inside it. `colors` are the comet's four appearances; `burst`
    /// is played at each change of colour.
    CometController(const Data& data, Ref<SceneObject> cometRoot, Ref<SceneObject> comet,
                    std::vector<Ref<SceneObject>> colors, Ref<SceneObject> burst, AudioController& audioController);

    StarColor CurColor{};
    bool PlayingMovingAnim = false;
    void SetColor(StarColor color);
    float Height() const;
    void SetCometRootLocalPos(float y);
    void Start(CometAnimation animation);
    void StartReadyFlying(); // continues with the current floating speed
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

/// The sky's colour. It changes from top to bottom.
class BGController {
public:
    struct Data {
        float totalChangeTime = 1, bottomStartTime = 0;
        std::vector<Color> bgColors; // the initial colour, then one for each StarColor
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
    Ref<Kit2dSprite> top, bottom; // `bottom` covers the lower half of `top`, and fades out upwards
    int prevColor = 0;
    float elapsedTime = 0;
};

/// The scenery that passes by: two tiles take turns. Each is as high as the screen is wide.
class BeltCotroller {
public:
    struct BeltObj {
        std::vector<Ref<SceneObject>> types; // two tiles
        void NameFields(Fields& f);
    };
    struct Data {
        Ref<SceneObject> beltRoot;
        std::vector<BeltObj> beltObjs; // indexed by StarColor; the tiles are designed for a width of 170.8
        std::vector<float> speed;
        float accTime = 1;
        void NameFields(Fields& f);
    };
    BeltCotroller(const Data& data, float width, float height);
    bool PlayingAnim = false;
    void StartChangeSpeed(int speedIndex); // -1: slows down to a stop
    void SetShowingBeltObjIndex(int index) {
        beltObjIndex = index;
        nextTypeIndex = 0;
    }
    void StopAtBeltObjIndex(int index); // stops immediately, without slowing down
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

/// The comet's particle trail.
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
