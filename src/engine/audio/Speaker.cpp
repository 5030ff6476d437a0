#include "engine/audio/Speaker.h"

#include "engine/Log.h"
#include "engine/PerRun.h"
#include "engine/audio/AudioClip.h"

#define AL_ALEXT_PROTOTYPES
#include <AL/al.h>
#include <AL/alc.h>
#include <AL/alext.h>

namespace Speaker {
namespace {

constexpr int LoopbackRate = 22050;

struct Device {
    ALCdevice* device;
    ALCcontext* context;
    ~Device() {
        alcMakeContextCurrent(nullptr);
        if (context) alcDestroyContext(context);
        if (device) alcCloseDevice(device);
    }
};
PerRun<std::shared_ptr<Device>> opened;

void Use(ALCdevice* device, const ALCint* attributes) {
    const std::shared_ptr<Device> made(new Device{device, device ? alcCreateContext(device, attributes) : nullptr});
    if (!made->context || !alcMakeContextCurrent(made->context)) return PlatformLog::Info("There is no sound device");
    alDistanceModel(AL_NONE);
    *opened = made;
}

} // namespace

void Open() {
    setenv("ALSOFT_LOGLEVEL", "0", false);
    if (!*opened) Use(alcOpenDevice(nullptr), nullptr);
}

void OpenLoopback() {
    const ALCint format[] = {ALC_FORMAT_CHANNELS_SOFT, ALC_STEREO_SOFT, ALC_FORMAT_TYPE_SOFT, ALC_FLOAT_SOFT,
                             ALC_FREQUENCY,            LoopbackRate,    0};
    setenv("ALSOFT_DRIVERS", "null", true); // keeps the library from looking for real devices
    if (!*opened) Use(alcLoopbackOpenDeviceSOFT(nullptr), format);
}

Loudness Listen(float seconds) {
    std::vector<std::array<float, 2>> frames(static_cast<size_t>(seconds * LoopbackRate));
    if (*opened) alcRenderSamplesSOFT((*opened)->device, frames.data(), static_cast<int>(frames.size()));
    Loudness most{};
    for (const auto [left, right] : frames)
        most = {std::max(most.left, std::abs(left)), std::max(most.right, std::abs(right))};
    return most;
}

std::unique_ptr<Voice> Voice::Make() {
    if (!*opened) return nullptr;
    auto voice = std::make_unique<Voice>();
    voice->device = *opened;
    alGenSources(1, &voice->source);
    alGenBuffers(1, &voice->buffer);
    alSourcei(voice->source, AL_SOURCE_RELATIVE, AL_TRUE);
    return voice;
}

Voice::~Voice() {
    alDeleteSources(1, &source);
    alDeleteBuffers(1, &buffer);
}

void Voice::Start(const AudioClip& clip, bool loop, float fromSeconds) {
    Stop();
    alBufferData(buffer, AL_FORMAT_MONO16, clip.samples.data(), static_cast<int>(clip.samples.size() * 2), clip.rate);
    alSourcei(source, AL_BUFFER, static_cast<int>(buffer));
    alSourcei(source, AL_LOOPING, loop);
    alSourcef(source, AL_SEC_OFFSET, fromSeconds);
    alSourcePlay(source);
}

void Voice::Stop() {
    alSourceStop(source);
    alSourcei(source, AL_BUFFER, 0);
}

void Voice::Shape(float gain, float pan, float pitch) {
    alSourcef(source, AL_GAIN, gain);
    alSourcef(source, AL_PITCH, pitch);
    // the library places its speakers 30 degrees to each side, whose sine is 1/2
    alSource3f(source, AL_POSITION, pan / 2, 0, -std::sqrt(1 - pan * pan / 4));
}

} // namespace Speaker
