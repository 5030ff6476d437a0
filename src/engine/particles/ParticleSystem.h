#pragma once
#include "engine/draw/MeshRenderer.h"
#include "engine/particles/MinMaxCurve.h"

class SpriteCollection;

/// What of its object's scale a system takes on: all of it, only the object's own, or only for where particles begin.
enum class ParticleScaling : int { Hierarchy, Local, Shape };
std::string_view EnumName(ParticleScaling scaling);

/// Many copies of one sprite as one mesh, in game time. They always face the screen: the system leans as its object
/// does, and is mirrored while that looks to the left. Lengths are in world units, angles in degrees from the right.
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
        bool worldSpace = false; // particles stay behind when the object moves
        ParticleScaling scalingMode = ParticleScaling::Shape;
        int maxParticles = 300;

        bool emissionEnabled = true;
        MinMaxCurve rateOverTime, rateOverDistance;
        std::vector<Burst> bursts;

        // Where particles begin: `radius` out along their direction, and anywhere in the box about that.
        MinMaxCurve direction{0, 360}, radius;
        Vector2 box;

        // What they begin with; a change leaves the living ones alone.
        MinMaxCurve lifetime = 0.5f, startSize = 1, startSpeed, startRotation, spin;
        bool alignToDirection = false; // the picture's right side points the way it sets out
        float gravity = 0;

        // Over their life.
        MinMaxCurve velocityX, velocityY;
        MinMaxCurve limitVelocity; // of its own speed; 0 is none
        float drag = 0;            // the share of its speed that it loses in a second
        Vector2 stretch{1, 1};     // width and height, in sizes
        // Keys, spread evenly over it, which multiply. These are read once, when the system is first enabled.
        Color color;
        std::vector<Color> colors;
        std::vector<float> sizes, alphas;

        float sortingFudge = 0; // added to its depth
    } settings;

    /// It plays from the start whenever it is enabled, and is empty when disabled.
    void Play();                     // one that plays goes on
    void Stop() { playing = false; } // the living ones live on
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
        Vector2 side;     // from its middle to its right edge, at a size key of 1
        float life, pace; // from 0 to 1, and how far in a second
        float spin, gravity, random;
    };
    struct Look { // at one step of a particle's life
        float size;
        Color32 color;
    };
    struct Plane { // from the system's own flat space into the world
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

    std::shared_ptr<SpriteCollection> collection; // the common one if not said
    std::string sprite;
    bool additive = false;
    Rect uv;
    std::vector<Look> looks;
    std::vector<Particle> particles;
    bool playing = false, placed = false;
    float time = 0, due = 0; // into the duration, below 0 during the delay; particles owed
    Vector2 lastOrigin;
};
