#include "engine/particles/ParticleSystem.h"

#include "engine/Clock.h"
#include "engine/EvenKeys.h"
#include "engine/Fields.h"
#include "engine/Log.h"
#include "engine/Numbers.h"
#include "engine/sprites/SpriteCollection.h"

#include <numbers>

COMPONENT(ParticleSystem);

static constexpr float Degree = std::numbers::pi_v<float> / 180;
static constexpr float LongestStep = 1; // what a longer frame would owe is dropped
static constexpr int MostParticles = 20000;

static Vector2 Towards(float radians) { return {std::cos(radians), std::sin(radians)}; }
static Vector2 Left(Vector2 v) { return {-v.y, v.x}; }
static Vector2 Times(Vector2 a, Vector2 b) { return {a.x * b.x, a.y * b.y}; }

std::string_view EnumName(ParticleScaling scaling) {
    constexpr std::string_view names[] = {"Hierarchy", "Local", "Shape"};
    return static_cast<size_t>(scaling) < std::size(names) ? names[static_cast<size_t>(scaling)] : "";
}

void ParticleSystem::Burst::NameFields(Fields& f) {
    f("range", range);
    f("time", time);
}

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

void ParticleSystem::TakeSprite() {
    mesh = std::make_shared<Mesh>();
    if (!collection) collection = SpriteCollection::Common();
    const SpriteDefinition* found = collection ? collection->Find(sprite) : nullptr;
    if (!found) return PlatformLog::Error(Object().name + ": its particles have no sprite " + sprite);
    uv = found->uv;
    SetSharedMaterial(additive ? collection->MaterialWith("Particles/Additive") : collection->material);
}

void ParticleSystem::OnEnable() {
    if (!mesh) TakeSprite();
    MeshRenderer::OnEnable();
    Play();
}

void ParticleSystem::OnDisable() {
    MeshRenderer::OnDisable();
    playing = false;
    particles.clear();
    mesh->SetTriangles({});
}

void ParticleSystem::Play() {
    if (std::exchange(playing, true)) return;
    placed = false; // the delay and the place are read at the first step, so that they can be set after this
}

void ParticleSystem::OnLateFrame() { Simulate(Clock::DeltaTime() * settings.playbackSpeed); }

void ParticleSystem::Simulate(float seconds) {
    if (!mesh || (!playing && particles.empty())) return;
    const Plane plane = Placement();
    Move(seconds);
    if (playing) RunEmission(std::min(seconds, LongestStep), plane);
    Draw(plane);
}

ParticleSystem::Plane ParticleSystem::Placement() const {
    const Matrix4& m = Object().Matrix();
    const Vector3 x{m[0][0], m[1][0], m[2][0]}, y{m[0][1], m[1][1], m[2][1]};
    const float upright = y.XY().Length();
    const Vector2 up = upright > 1e-6f ? y.XY() / upright : Vector2{0, 1};
    const bool mirrored = x.x * up.y - x.y * up.x < -0.01f * x.Length();
    Vector2 scale{1, 1};
    if (settings.scalingMode == ParticleScaling::Hierarchy) scale = {x.Length(), y.Length()};
    if (settings.scalingMode == ParticleScaling::Local)
        scale = {std::fabs(Object().LocalScale().x), std::fabs(Object().LocalScale().y)};
    return {{m[0][3], m[1][3]}, Left(up) * (mirrored ? scale.x : -scale.x), up * scale.y};
}

void ParticleSystem::Move(float seconds) {
    const Settings& s = settings;
    const float kept = std::exp(-s.drag * seconds);
    const bool limited = s.limitVelocity.range.y > 0, curved = s.velocityX.HasCurve() || s.velocityY.HasCurve();
    Particle* next = particles.data();
    for (Particle each : particles) {
        each.life += each.pace * seconds;
        if (!(each.life < 1)) continue;
        each.velocity = each.velocity * kept;
        each.velocity.y -= each.gravity * seconds;
        if (limited) {
            const float speed = each.velocity.Length(), most = s.limitVelocity.Evaluate(each.life, each.random);
            if (speed > most && speed > 0) each.velocity = each.velocity * (most / speed);
        }
        each.position = each.position + each.velocity * seconds;
        if (curved)
            each.position = each.position + Vector2{s.velocityX.Evaluate(each.life, each.random),
                                                    s.velocityY.Evaluate(each.life, each.random)} * seconds;
        if (each.spin != 0) {
            const Vector2 turn = Towards(each.spin * seconds);
            each.side = each.side * turn.x + Left(each.side) * turn.y;
        }
        *next++ = each;
    }
    particles.resize(static_cast<size_t>(next - particles.data()));
}

static size_t UsualCount(const ParticleSystem::Settings& s) {
    float count = 2 + s.rateOverTime.range.y * s.lifetime.range.y * 1.25f;
    for (const auto& burst : s.bursts) count += burst.range.y;
    return static_cast<size_t>(std::clamp(std::min(ToInt(count), s.maxParticles), 0, MostParticles));
}

void ParticleSystem::RunEmission(float seconds, const Plane& plane) {
    const Settings& s = settings;
    if (!std::exchange(placed, true)) {
        time = -s.startDelay, due = 0, lastOrigin = plane.origin;
        particles.reserve(UsualCount(s)); // so that a running system allocates nothing
    }
    const float moved = (plane.origin - std::exchange(lastOrigin, plane.origin)).Length();
    const float duration = std::max(s.duration, 0.01f), from = time;
    time += seconds;
    if (s.emissionEnabled && time > 0) {
        const float progress = time / duration;
        const float emitting = (s.looping ? time : std::min(time, duration)) - std::max(from, 0.f);
        due += s.rateOverTime.Evaluate(progress, Random::Value()) * emitting +
               s.rateOverDistance.Evaluate(progress, Random::Value()) * moved;
        for (const Burst& burst : s.bursts)
            if ((burst.time >= from && burst.time < time) || (s.looping && burst.time + duration < time))
                due += static_cast<float>(Random::Range(ToInt(burst.range.x), ToInt(burst.range.y) + 1));
        const float whole = std::floor(due);
        due -= whole;
        Emit(ToInt(whole), plane);
    }
    if (time <= duration) return;
    if (s.looping) time = std::fmod(time, duration);
    else playing = false;
}

void ParticleSystem::Emit(int count, const Plane& plane) {
    const Settings& s = settings;
    const auto draw = [&](const MinMaxCurve& value) { return value.Evaluate(time / s.duration, Random::Value()); };
    const Vector3 world = s.scalingMode == ParticleScaling::Shape ? Object().WorldScale() : Vector3{1, 1, 1};
    const Vector2 shapeScale{std::fabs(world.x), std::fabs(world.y)};
    for (count = std::min(count, std::min(s.maxParticles, MostParticles) - Living()); count > 0; count--) {
        const float heading = draw(s.direction) * Degree;
        const Vector2 way = Towards(heading), inBox = Times(s.box, {Random::Value() - 0.5f, Random::Value() - 0.5f});
        Particle born{.position = Times(way * draw(s.radius) + inBox, shapeScale),
                      .velocity = way * draw(s.startSpeed),
                      .side = Towards(draw(s.startRotation) * Degree + (s.alignToDirection ? heading : 0)) *
                              (draw(s.startSize) / 2),
                      .life = 0,
                      .pace = 1 / std::max(draw(s.lifetime), 0.001f),
                      .spin = draw(s.spin) * Degree,
                      .gravity = s.gravity,
                      .random = Random::Value()};
        // A steady drift costs nothing as a part of its speed.
        if (!s.velocityX.HasCurve() && !s.velocityY.HasCurve())
            born.velocity = born.velocity + Vector2{draw(s.velocityX), draw(s.velocityY)};
        if (s.worldSpace) {
            born.position = plane.origin + plane.Along(born.position);
            born.velocity = plane.Along(born.velocity);
            born.side = plane.Along(born.side);
        }
        particles.push_back(born);
    }
}

// Shared by all systems, and as large as the largest needs.
static std::vector<Vector3> vertices;
static std::vector<Color32> colors;
static std::vector<int> corners;

void ParticleSystem::MakeRoom() {
    const size_t room = particles.capacity();
    if (mesh->TextureCoordinates().size() >= room * 4) return;
    if (vertices.size() < room * 4) vertices.resize(room * 4), colors.resize(room * 4);
    for (int first = static_cast<int>(corners.size() / 6 * 4); corners.size() < room * 6; first += 4)
        for (const int corner : {0, 1, 2, 2, 3, 0}) corners.push_back(first + corner);
    std::vector<Vector2> coordinates;
    while (coordinates.size() < room * 4)
        coordinates.insert(coordinates.end(),
                           {{uv.x, uv.y}, {uv.x, uv.Top()}, {uv.Right(), uv.Top()}, {uv.Right(), uv.y}});
    mesh->SetTextureCoordinates(coordinates);
    mesh->SetVertices({vertices.data(), room * 4});
    mesh->SetColors(std::span<const Color32>(colors.data(), room * 4));
    mesh->SetTriangles({corners.data(), room * 6});
}

void ParticleSystem::Draw(const Plane& placement) {
    const Settings& s = settings;
    const size_t count = particles.size();
    MakeRoom();
    if (mesh->Triangles().size() != count * 6) mesh->SetTriangles({corners.data(), count * 6});
    if (count == 0) return;

    // The mesh lies in the object's space, so that object's turn and scale are taken out of it beforehand.
    const Plane plane = s.worldSpace ? Plane{{}, {1, 0}, {0, 1}} : placement;
    const Matrix4 back = Object().Matrix().Inverse();
    const Vector3 origin = back.Point({plane.origin.x, plane.origin.y, Object().Position().z + s.sortingFudge});
    const Vector3 right = back.Direction({plane.right.x, plane.right.y, 0});
    const Vector3 up = back.Direction({plane.up.x, plane.up.y, 0});
    const auto along = [&](Vector2 v) { return right * v.x + up * v.y; };

    Vector3* vertex = vertices.data();
    Color32* color = colors.data();
    const Vector2 stretch = s.stretch;
    const Color base{s.color.r * 255, s.color.g * 255, s.color.b * 255, s.color.a * 255};
    const auto byte = [](float value) { return static_cast<unsigned char>(std::clamp(value, 0.f, 255.f)); };
    Vector2 low = particles[0].position, high = low;
    float reach = 0;
    for (const Particle& each : particles) {
        const Vector2 side = each.side * AlongKeys(s.sizes, each.life, 1.f), at = each.position;
        const Vector3 middle = origin + along(at), a = along(side * stretch.x), b = along(Left(side) * stretch.y);
        *vertex++ = middle - a - b, *vertex++ = middle - a + b, *vertex++ = middle + a + b, *vertex++ = middle + a - b;
        const Color tint = AlongKeys(s.colors, each.life, {});
        color = std::fill_n(color, 4, Color32{byte(base.r * tint.r), byte(base.g * tint.g), byte(base.b * tint.b),
                                              byte(base.a * tint.a * AlongKeys(s.alphas, each.life, 1.f))});
        low = {std::min(low.x, at.x), std::min(low.y, at.y)};
        high = {std::max(high.x, at.x), std::max(high.y, at.y)};
        reach = std::max(reach, std::fabs(side.x) + std::fabs(side.y));
    }
    mesh->SetVertices({vertices.data(), count * 4});
    mesh->SetColors(std::span<const Color32>(colors.data(), count * 4));

    reach *= std::max(stretch.x, stretch.y);
    const auto unsign = [](Vector3 v) { return Vector3{std::fabs(v.x), std::fabs(v.y), std::fabs(v.z)}; };
    const Vector2 half = (high - low) / 2 + Vector2{reach, reach};
    mesh->SetBounds({origin + along((low + high) / 2), unsign(right) * half.x + unsign(up) * half.y});
}
