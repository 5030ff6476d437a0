#pragma once
#include "engine/draw/MeshRenderer.h"
#include "engine/particles/MinMaxCurve.h"

class SpriteCollection;

/// Which scale applies: the object's world scale, its local scale, or the world scale but only for the area where
/// particles start.
enum class ParticleScaling : int { Hierarchy, Local, Shape };
std::string_view EnumName(ParticleScaling scaling);

/// Draws many copies of one sprite as one mesh, in game time. They always face the screen: the system rotates with its
/// object, and is mirrored when the object faces left. Lengths are in world units, and angles in degrees from the
/// right.
///     "ParticleSystem": {"sprite": "star", "bursts": [8], "lifetime": 0.4, "speed": [2, 4], "sizes": [1, 0]}
class ParticleSystem : public MeshRenderer {
public:
    struct Burst { // in a template: 8, [6, 9], or {"range": [6, 9], "time": 0.2}
        Vector2 range;
        float time = 0;
        void NameFields(Fields& f);
    };
    struct Settings {
        float duration = 0.5f, startDelay = 0, playbackSpeed = 1;
        bool looping = false;
        bool worldSpace = false; // particles don't follow the object when it moves
        ParticleScaling scalingMode = ParticleScaling::Shape;
        int maxParticles = 300;

        bool emissionEnabled = true;
        MinMaxCurve rateOverTime, rateOverDistance;
        std::vector<Burst> bursts;

        // Where particles start: at distance `radius` in their direction, plus a random offset inside the box.
        MinMaxCurve direction{0, 360}, radius;
        Vector2 box;

        // Starting values. Changing them doesn't affect existing particles.
        MinMaxCurve lifetime = 0.5f, startSize = 1, startSpeed, startRotation, spin;
        bool alignToDirection = false; // rotates the sprite so that its right side points in the start direction
        float gravity = 0;

        // During a particle's life.
        MinMaxCurve velocityX, velocityY;
        MinMaxCurve limitVelocity; // maximum speed; 0: no limit
        float drag = 0;            // how quickly particles lose speed: after 1 / drag seconds, 37% is left
        Vector2 stretch{1, 1};     // factors for width and height
        // Multiplied with each other; lists are keys spread evenly over a particle's life. Read only once, when the
        // system is first enabled.
        Color color;
        std::vector<Color> colors;
        std::vector<float> sizes, alphas;

        float sortingFudge = 0; // added to the system's depth, to draw it in front of others or behind them
    } settings;

    /// It starts to play whenever it is enabled, and loses all particles when it is disabled.
    void Play();                     // no effect if it is already playing
    void Stop() { playing = false; } // existing particles stay until their life ends
    bool IsPlaying() const { return playing; }
    int Living() const { return static_cast<int>(particles.size()); }
    void Simulate(float seconds);

    void NameFields(Fields& f) override;
    void OnEnable() override;
    void OnDisable() override;
    void OnLateFrame() override;

private:
    struct Particle {
        Vector2 position, velocity;
        Vector2 side;     // from the centre to the right edge, without the `sizes` factor
        float life, pace; // life: 0 to 1; pace: change of life per second
        float spin, gravity, random;
    };
    struct Look { // what a particle looks like at one step of its life
        float size;
        Color32 color;
    };
    struct Plane { // converts from the system's flat space to the world
        Vector2 origin, right, up;
        Vector2 Along(Vector2 v) const { return right * v.x + up * v.y; }
    };
    Plane Placement() const;
    void Move(float seconds);
    void RunEmission(float seconds, const Plane& plane);
    void Emit(int count, const Plane& plane);
    void MakeRoom();
    void Draw(const Plane& plane);
    void Prepare();

    std::shared_ptr<SpriteCollection> collection; // default: the common collection
    std::string sprite;
    bool additive = false;
    Rect uv;
    std::vector<Look> looks;
    std::vector<Particle> particles;
    bool playing = false, placed = false;
    float time = 0, due = 0; // time: within the duration, below 0 during the delay; due: particles to emit
    Vector2 lastOrigin;
};
