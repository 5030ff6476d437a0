/*
 * Turns the few keys of a clip into tracks of evenly spaced values. SetKeys checks the keys of one
 * named channel and stores them as a curve of its node, with a copy of the current times. Bake
 * then groups a node's curves into rotation, position and scale and samples each group through
 * ValueAt and Curve::At. Times stay fractions of the clip until Bake multiplies them by its
 * length.
 */
#include "tools/pack/figures/Motion.h"

#include "engine/Errors.h"

namespace Figures {

using Channel = AnimationClip::Channel;

static const std::map<std::string, Channel> channels{
    {"x", Channel::Rotation},    {"y", Channel::Rotation},  {"z", Channel::Rotation},
    {"side", Channel::Position}, {"up", Channel::Position}, {"ahead", Channel::Position},
    {"tall", Channel::Scale},    {"size", Channel::Scale}};

float Curve::At(float time) const {
    if (values.size() == 1 || time <= times.front()) return values.front();
    if (time >= times.back()) return values.back();
    // The harmonic mean of the slopes on both sides: 1 and 3 give 1.5. It is 0 at the ends and
    // where the curve turns, which keeps it from overshooting a key.
    const auto slope = [&](size_t key) {
        if (key == 0 || key + 1 == values.size()) return 0.f;
        const float before = (values[key] - values[key - 1]) / (times[key] - times[key - 1]);
        const float after = (values[key + 1] - values[key]) / (times[key + 1] - times[key]);
        return before * after > 0 ? 2 * before * after / (before + after) : 0;
    };
    const auto to = static_cast<size_t>(std::ranges::upper_bound(times, time) - times.begin()), from = to - 1;
    const float span = times[to] - times[from], t = (time - times[from]) / span;
    return std::lerp(values[from], values[to], t * t * (3 - 2 * t)) +
           span * t * (1 - t) * (slope(from) * (1 - t) - slope(to) * t);
}

void Motion::SetKeys(int node, const std::string& channel, std::vector<float> values, bool mirrored) {
    if (!channels.contains(channel) || values.empty()) throw FormatError("no such channel, or no keys: " + channel);
    // Reflecting x reverses turns around y and z, but not around x.
    if (mirrored && (channel == "y" || channel == "z" || channel == "side"))
        for (float& each : values) each = -each;
    Curve curve{times, values};
    // Without times the keys are spread evenly, so five of them get 0, 0.25, 0.5, 0.75 and 1. The
    // std::max avoids 0 / 0 for a single key.
    for (size_t i = 0; times.empty() && i < values.size(); i++)
        curve.times.push_back(static_cast<float>(i) / std::max(1.f, static_cast<float>(values.size() - 1)));
    if (values.size() > 1 && values.size() != curve.times.size()) throw FormatError("not one key for each time");
    curves[node][channel] = curve;
}

static AnimationClip::Value ValueAt(const std::map<std::string, Curve>& curves, Channel channel, float time,
                                    Vector3 rest) {
    const auto at = [&](const char* name, float otherwise = 0) {
        const auto found = curves.find(name);
        return found != curves.end() ? found->second.At(time) : otherwise;
    };
    if (channel == Channel::Position)
        return {rest.x + at("side") / 100, rest.y + at("up") / 100, rest.z + at("ahead") / 100};
    if (channel == Channel::Scale) {
        // A tall of 4 halves the width and the depth: 4 * 0.5 * 0.5 = 1.
        const float tall = at("tall", 1), size = at("size", 1), wide = size / std::sqrt(tall); // keeps the volume
        return {wide, size * tall, wide};
    }
    const Quaternion q = Quaternion::Euler(at("x"), at("y"), at("z"));
    return {q.x, q.y, q.z, q.w};
}

std::shared_ptr<AnimationClip> Motion::Bake(const std::vector<ModelFile::Node>& nodes, const std::vector<int>& joints) {
    // Curves that have keys are left alone. A zero x is enough for a whole rotation track, as
    // ValueAt takes 0 for missing angles.
    for (const int joint : joints) curves[joint].try_emplace("x", Curve{{0}, {0}});
    if (!joints.empty()) curves[joints[0]].try_emplace("up", Curve{{0}, {0}});
    const auto baked = std::make_shared<AnimationClip>(clip);
    for (const auto& [index, own] : curves) {
        std::map<Channel, int> steps;
        for (const auto& [name, curve] : own) {
            // The curve that needs the most steps decides for its track: a clip of length 1 gets
            // 30, one of 0.2 gets 12 and one of 2 gets 40, while constant curves need only 1.
            int& count = steps[channels.at(name)];
            count =
                std::max(count, curve.values.size() > 1 ? std::clamp(static_cast<int>(clip.length * 30), 12, 40) : 1);
        }
        const ModelFile::Node& node = nodes[static_cast<size_t>(index)];
        for (const auto [channel, count] : steps) {
            AnimationClip::Track& track = baked->tracks.emplace_back(node.name, channel);
            for (int step = 0; step <= count; step++) {
                const float time = static_cast<float>(step) / static_cast<float>(count);
                track.times.push_back(time * clip.length);
                track.values.push_back(ValueAt(own, channel, time, node.position));
            }
        }
    }
    return baked;
}

} // namespace Figures
