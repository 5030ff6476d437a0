/*
 * Emits, moves and draws the particles of one sprite, as one mesh with four vertices per particle.
 * Prepare bakes the look of a whole life into a table; each frame, Simulate finds the object's
 * placement, moves the living particles, emits new ones and writes the mesh. Particle positions
 * are either in the system's flat space, which Draw converts with the current placement, or in
 * world space, into which Emit converts them once at birth. When emission ends, the steps go on
 * until the last particle is gone.
 */
#include "engine/particles/ParticleSystem.h"

#include "engine/Clock.h"
#include "engine/EvenKeys.h"
#include "engine/Fields.h"
#include "engine/Log.h"
#include "engine/Numbers.h"
#include "engine/sprites/SpriteCollection.h"

#include <cstring>
#include <numbers>

COMPONENT(ParticleSystem);

static constexpr float Degree = std::numbers::pi_v<float> / 180;
static constexpr float LongestStep = 1; // limits how many particles are emitted after a very long frame
// Life picks the entry in the table of looks: 0.5 * 128 gives entry 64. A particle that is drawn
// has a life below 1, so the highest entry is 127.
static constexpr int MostParticles = 20000, LookSteps = 128;

/// A Vector3 that the CPU can calculate with in one instruction.
using Lanes = float __attribute__((vector_size(16)));
static Lanes Wide(Vector3 v) { return Lanes{v.x, v.y, v.z, 0}; }

static Vector2 Towards(float radians) { return {std::cos(radians), std::sin(radians)}; }
static Vector2 Left(Vector2 v) { return {-v.y, v.x}; }
static Vector2 Times(Vector2 a, Vector2 b) { return {a.x * b.x, a.y * b.y}; }

// The names are in the order of the enum's values. A value outside gives an empty name, even a
// negative one, which becomes a huge size_t.
std::string_view EnumName(ParticleScaling scaling) {
    constexpr std::string_view names[] = {"Hierarchy", "Local", "Shape"};
    return static_cast<size_t>(scaling) < std::size(names) ? names[static_cast<size_t>(scaling)] : "";
}

void ParticleSystem::Burst::NameFields(Fields& f) {
    f("range", range);
    f("time", time);
}

// playbackSpeed and emissionEnabled are not named here, so they are left to code.
void ParticleSystem::NameFields(Fields& f) {
    f("collection", collection);
    f("sprite", sprite);
    f("additive", additive);
    f("sortingOrder", sortingOrder);
    f("sortingFudge", settings.sortingFudge);
    f("duration", settings.duration);
    f("delay", settings.startDelay);
    f("looping", settings.looping);
    f("worldSpace", settings.worldSpace);
    f("scaling", settings.scalingMode);
    f("maxParticles", settings.maxParticles);
    f("rate", settings.rateOverTime);
    f("rateOverDistance", settings.rateOverDistance);
    f("bursts", settings.bursts);
    f("direction", settings.direction);
    f("radius", settings.radius);
    f("box", settings.box);
    f("lifetime", settings.lifetime);
    f("size", settings.startSize);
    f("speed", settings.startSpeed);
    f("angle", settings.startRotation);
    f("spin", settings.spin);
    f("align", settings.alignToDirection);
    f("gravity", settings.gravity);
    f("velocityX", settings.velocityX);
    f("velocityY", settings.velocityY);
    f("limitVelocity", settings.limitVelocity);
    f("drag", settings.drag);
    f("stretch", settings.stretch);
    f("color", settings.color);
    f("colors", settings.colors);
    f("sizes", settings.sizes);
    f("alphas", settings.alphas);
}

// OnEnable calls this only while there is no mesh. The mesh is made before the sprite is looked
// up, so a missing sprite is logged once and not again each time the system is enabled.
void ParticleSystem::Prepare() {
    mesh = std::make_shared<Mesh>();
    for (int step = 0; step < LookSteps; step++) {
        const float life = static_cast<float>(step) / (LookSteps - 1);
        const Color tint = AlongKeys(settings.colors, life, {}), base = settings.color;
        const float alpha = base.a * tint.a * AlongKeys(settings.alphas, life, 1.f);
        looks.push_back({AlongKeys(settings.sizes, life, 1.f),
                         Color32::Of({base.r * tint.r, base.g * tint.g, base.b * tint.b, alpha})});
    }
    if (!collection) collection = SpriteCollection::Common();
    const SpriteDefinition* found = collection ? collection->Find(sprite) : nullptr;
    if (!found) return PlatformLog::Error(Object().name + ": its particles have no sprite " + sprite);
    uv = found->uv;
    SetSharedMaterial(additive ? collection->MaterialWith("Particles/Additive") : collection->material);
}

void ParticleSystem::OnEnable() {
    if (!mesh) Prepare();
    MeshRenderer::OnEnable();
    Play();
}

// Clearing keeps the vector's capacity, so the buffers from MakeRoom still fit after the next
// OnEnable.
void ParticleSystem::OnDisable() {
    MeshRenderer::OnDisable();
    playing = false;
    particles.clear();
    mesh->SetTriangles({});
}

void ParticleSystem::Play() {
    if (std::exchange(playing, true)) return;
    placed = false; // delay and position are read in the first step, so you can set them after Play()
}

void ParticleSystem::OnLateFrame() { Simulate(Clock::DeltaTime() * settings.playbackSpeed); }

void ParticleSystem::Simulate(float seconds) {
    // The negated test also turns away NaN. A finished system costs nothing more: the step that
    // removed its last particle has already emptied the mesh.
    if (!mesh || !(seconds >= 0) || (!playing && particles.empty())) return;
    const Plane plane = Placement();
    // Moving comes first, so new particles are drawn at their starting place with life 0. A frame
    // of 3 seconds moves particles by all 3, but emits for only 1.
    Move(seconds);
    if (playing) RunEmission(std::min(seconds, LongestStep), plane);
    Draw(plane);
}

// Flattens the object's axes to the screen plane. The right direction is derived from `up` and not
// from the x axis, so turning the object around its vertical axis doesn't make the particles
// narrower.
ParticleSystem::Plane ParticleSystem::Placement() const {
    const Matrix4& m = Object().Matrix();
    const Vector3 x{m[0][0], m[1][0], m[2][0]}, y{m[0][1], m[1][1], m[2][1]};
    const float upright = y.XY().Length();
    const Vector2 up = upright > 1e-6f ? y.XY() / upright : Vector2{0, 1};
    // The sign of the cross product tells on which side of `up` the x axis lies: with up (0, 1), x
    // (1, 0) gives 1 and x (-1, 0) gives -1, which is mirrored. The margin of 1% keeps rounding
    // errors from flipping an object that is seen edge-on.
    const bool mirrored = x.x * up.y - x.y * up.x < -0.01f * x.Length();
    Vector2 scale{1, 1};
    // With Shape, the scale stays 1 here, because Emit applies it to the starting positions.
    if (settings.scalingMode == ParticleScaling::Hierarchy) scale = {x.Length(), y.Length()};
    if (settings.scalingMode == ParticleScaling::Local)
        scale = {std::fabs(Object().LocalScale().x), std::fabs(Object().LocalScale().y)};
    return {{m[0][3], m[1][3]}, Left(up) * (mirrored ? scale.x : -scale.x), up * scale.y};
}

void ParticleSystem::Move(float seconds) {
    const Settings& s = settings;
    // Rarely used settings have their own loops, to keep the common loop short.
    if (s.limitVelocity.range.y > 0)
        for (Particle& each : particles) {
            const float speed = each.velocity.Length(), most = s.limitVelocity.Evaluate(each.life, each.random);
            // Only the length changes: at speed 10 with a limit of 4, the factor is 0.4.
            if (speed > most && speed > 0) each.velocity = each.velocity * (most / speed);
        }
    // One curve is enough to handle both axes here, since Emit adds the constant drift only if
    // neither has a curve. This drift changes the position and not the velocity, so drag and the
    // speed limit don't act on it.
    if (s.velocityX.HasCurve() || s.velocityY.HasCurve())
        for (Particle& each : particles)
            each.position = each.position + Vector2{s.velocityX.Evaluate(each.life, each.random),
                                                    s.velocityY.Evaluate(each.life, each.random)} * seconds;
    if (s.spin.range != Vector2{})
        for (Particle& each : particles) {
            // Rotates `side` by this step's angle: a quarter turn takes (1, 0) to (0, 1).
            const Vector2 turn = Towards(each.spin * seconds);
            each.side = each.side * turn.x + Left(each.side) * turn.y;
        }

    // The exponential makes the loss independent of the frame rate: two steps of 0.01 seconds
    // multiply to the same factor as one of 0.02.
    const float kept = std::exp(-s.drag * seconds);
    bool anyOver = false;
    for (Particle& each : particles) {
        each.life += each.pace * seconds;
        // The negation counts a NaN life as over too. Draw relies on this, because it turns life
        // into an index.
        anyOver |= !(each.life < 1);
        each.velocity = each.velocity * kept - Vector2{0, each.gravity * seconds};
        each.position = each.position + each.velocity * seconds;
    }
    if (anyOver) std::erase_if(particles, [](const Particle& each) { return !(each.life < 1); });
}

// An estimate from the upper ends of the ranges, not a limit: a rate of 10, a lifetime of 2 and a
// burst of 8 give 2 + 25 + 8 = 35. Emission by distance isn't included; if more room is needed,
// the vector grows and MakeRoom follows.
static size_t UsualCount(const ParticleSystem::Settings& s) {
    float count = 2 + s.rateOverTime.range.y * s.lifetime.range.y * 1.25f;
    for (const auto& burst : s.bursts) count += burst.range.y;
    return static_cast<size_t>(std::clamp(std::min(ToInt(count), s.maxParticles), 0, MostParticles));
}

void ParticleSystem::RunEmission(float seconds, const Plane& plane) {
    const Settings& s = settings;
    if (!std::exchange(placed, true)) {
        time = -s.startDelay;
        due = 0;
        lastOrigin = plane.origin;
        particles.reserve(UsualCount(s)); // a running system then allocates no memory
    }
    // lastOrigin also advances during the delay, so the way covered then emits nothing later.
    const float moved = (plane.origin - std::exchange(lastOrigin, plane.origin)).Length();
    const float duration = std::max(s.duration, 0.01f), from = time;
    time += seconds;
    if (s.emissionEnabled && time > 0) {
        const float progress = time / duration;
        // The part of this step in which particles are emitted. With a duration of 0.5 and no
        // looping, a step from 0.4 to 0.6 counts 0.1 seconds; a step from -0.1 to 0.05 counts
        // 0.05.
        const float emitting = (s.looping ? time : std::min(time, duration)) - std::max(from, 0.f);
        due += s.rateOverTime.Evaluate(progress, Random::Value()) * emitting +
               s.rateOverDistance.Evaluate(progress, Random::Value()) * moved;
        // A burst belongs to the step that contains its time, including the start but not the end,
        // so it isn't repeated. The second test is for a loop that wraps in this step: with a
        // duration of 0.5 and a step from 0.45 to 0.55, a burst at 0 is due now, because the next
        // step starts at 0.05.
        for (const Burst& burst : s.bursts)
            if ((burst.time >= from && burst.time < time) || (s.looping && burst.time + duration < time))
                due += static_cast<float>(Random::Range(ToInt(burst.range.x), ToInt(burst.range.y) + 1));
        const float whole = std::floor(due);
        // The fraction is carried over: at 0.6 particles per step, the first step emits none and
        // the second one, with 0.2 left. Whole particles that find no room in Emit are dropped,
        // not postponed.
        due -= whole;
        Emit(ToInt(whole), plane);
    }
    if (time <= duration) return;
    if (s.looping) time = std::fmod(time, duration);
    else playing = false;
}

void ParticleSystem::Emit(int count, const Plane& plane) {
    const Settings& s = settings;
    // Each value gets its own random number, and its curve follows the system's time, not a
    // particle's life.
    const auto draw = [&](const MinMaxCurve& value) { return value.Evaluate(time / s.duration, Random::Value()); };
    const Vector3 world = s.scalingMode == ParticleScaling::Shape ? Object().WorldScale() : Vector3{1, 1, 1};
    const Vector2 shapeScale{std::fabs(world.x), std::fabs(world.y)};
    // With a maximum of 300 and 290 living, a count of 20 becomes 10. If there is no room, the
    // count is 0 or less and the loop doesn't run.
    for (count = std::min(count, std::min(s.maxParticles, MostParticles) - Living()); count > 0; count--) {
        const float heading = draw(s.direction) * Degree;
        const Vector2 way = Towards(heading), inBox = Times(s.box, {Random::Value() - 0.5f, Random::Value() - 0.5f});
        // `side` is half the size long, and `pace` is the inverse of the lifetime: 0.5 seconds
        // give 2 per second. The lower limit of the lifetime prevents a division by 0.
        Particle born{.position = Times(way * draw(s.radius) + inBox, shapeScale),
                      .velocity = way * draw(s.startSpeed),
                      .side = Towards(draw(s.startRotation) * Degree + (s.alignToDirection ? heading : 0)) *
                              (draw(s.startSize) / 2),
                      .life = 0,
                      .pace = 1 / std::max(draw(s.lifetime), 0.001f),
                      .spin = draw(s.spin) * Degree,
                      .gravity = s.gravity,
                      .random = Random::Value()};
        // A constant drift is added to the velocity, so it costs nothing later.
        if (!s.velocityX.HasCurve() && !s.velocityY.HasCurve())
            born.velocity = born.velocity + Vector2{draw(s.velocityX), draw(s.velocityY)};
        // The drift is already in the velocity, so it is converted too. From here on, gravity
        // pulls down in the world; without worldSpace it pulls along the system's own vertical
        // axis.
        if (s.worldSpace) {
            born.position = plane.origin + plane.Along(born.position);
            born.velocity = plane.Along(born.velocity);
            born.side = plane.Along(born.side);
        }
        particles.push_back(born);
    }
}

static std::vector<int> corners; // shared by all systems; grows with the largest one

// Sizes the buffers by the vector's capacity, so they are only rebuilt when the vector has grown.
// The number of texture coordinates records how much room there is. Their corner order (lower
// left, upper left, upper right, lower right) must match the order in which Draw writes vertices.
void ParticleSystem::MakeRoom() {
    const size_t room = particles.capacity();
    if (mesh->TextureCoordinates().size() >= room * 4) return;
    // Continues after the last quad: 600 indices are 100 quads, so the next vertex is 400.
    for (int first = static_cast<int>(corners.size() / 6 * 4); corners.size() < room * 6; first += 4)
        for (const int corner : {0, 1, 2, 2, 3, 0}) corners.push_back(first + corner);
    std::vector<Vector2> coordinates;
    while (coordinates.size() < room * 4)
        coordinates.insert(coordinates.end(),
                           {{uv.x, uv.y}, {uv.x, uv.Top()}, {uv.Right(), uv.Top()}, {uv.Right(), uv.y}});
    mesh->SetTextureCoordinates(coordinates);
    mesh->WriteVertices(room * 4);
    mesh->WriteColors(room * 4);
    mesh->SetTriangles({corners.data(), room * 6});
}

void ParticleSystem::Draw(const Plane& placement) {
    const Settings& s = settings;
    const size_t count = particles.size();
    MakeRoom();
    // MakeRoom must have run, as it makes `corners` long enough. With no particles, this empties
    // the mesh before the return.
    if (mesh->Triangles().size() != count * 6) mesh->SetTriangles({corners.data(), count * 6});
    if (count == 0) return;

    // The mesh is in the object's space, so the object's rotation and scale are undone here.
    const Plane plane = s.worldSpace ? Plane{{}, {1, 0}, {0, 1}} : placement;
    const Matrix4 back = Object().Matrix().Inverse();
    const Lanes origin = Wide(back.Point({plane.origin.x, plane.origin.y, Object().Position().z + s.sortingFudge}));
    const Lanes right = Wide(back.Direction({plane.right.x, plane.right.y, 0}));
    const Lanes up = Wide(back.Direction({plane.up.x, plane.up.y, 0}));
    const Lanes wideRight = right * s.stretch.x, wideUp = up * s.stretch.x;
    const Lanes tallRight = right * s.stretch.y, tallUp = up * s.stretch.y;

    Vector3* vertex = mesh->WriteVertices(count * 4).data();
    Color32* color = mesh->WriteColors(count * 4).data();
    const Look* const lookAt = looks.data();
    // The bounds start at a particle's centre; starting at 0 would stretch them to the object's
    // origin.
    Lanes low = origin + right * particles[0].position.x + up * particles[0].position.y, high = low;
    for (const Particle& each : particles) {
        const Look look = lookAt[static_cast<int>(each.life * LookSteps)];
        const float x = each.side.x * look.size, y = each.side.y * look.size;
        const Lanes middle = origin + right * each.position.x + up * each.position.y;
        // `a` goes from the centre to the right edge, and `b`, a quarter turn further, to the top
        // edge. With side (1, 0) and stretch (2, 0.5), they are 2 to the right and 0.5 up.
        const Lanes a = wideRight * x + wideUp * y, b = tallUp * x - tallRight * y;
        // Half the extent of the rotated quad on each axis: a = (3, 1) and b = (-1, 3) reach 4
        // both ways.
        const Lanes reach = __builtin_elementwise_abs(a) + __builtin_elementwise_abs(b);
        const Lanes least = middle - reach, most = middle + reach;
        low = low < least ? low : least;
        high = high > most ? high : most;
        // Copying a corner's fourth float overwrites the start of the next corner, which is written afterwards. The
        // last corner copies only three floats.
        const auto put = [&](Lanes corner, size_t bytes) { std::memcpy(static_cast<void*>(vertex++), &corner, bytes); };
        put(middle - a - b, sizeof(Lanes));
        put(middle - a + b, sizeof(Lanes));
        put(middle + a + b, sizeof(Lanes));
        put(middle + a - b, sizeof(Vector3));
        for (int i = 0; i < 4; i++) std::memcpy(color++, &look.color, sizeof(Color32));
    }
    mesh->SetBounds(::Bounds::Between({low[0], low[1], low[2]}, {high[0], high[1], high[2]}));
}
