#include "engine/audio/Speaker.h"

#include "engine/Clock.h"
#include "engine/Log.h"
#include "engine/PerRun.h"
#include "engine/audio/AudioClip.h"
#include "engine/device/AppFolders.h"

#define AL_ALEXT_PROTOTYPES
#include <AL/al.h>
#include <AL/alc.h>
#include <AL/alext.h>
#include <dlfcn.h>
#include <future>

namespace Speaker {
namespace {

constexpr int LoopbackRate = 22050;

/// A sound server that hangs can block a call for half a minute. The game waits only this long for it when it quits.
constexpr std::chrono::seconds Patience{1};

/// Unlike OnWorker, this doesn't make quitting wait until the function has returned.
template <class F>
auto InOwnThread(F function) {
    std::packaged_task task(std::move(function));
    const auto result = task.get_future().share();
    std::thread(std::move(task)).detach();
    return result;
}

/// An open sound device. Closing it frees all its sources and buffers.
struct Device {
    ALCdevice* device;
    ALCcontext* context;
    bool IsConnected() const {
        ALCint connected = 0;
        alcGetIntegerv(device, ALC_CONNECTED, 1, &connected);
        return connected;
    }
    ~Device() {
        if (!device) return;
        if (context && alcGetCurrentContext() == context) alcMakeContextCurrent(nullptr);
        const auto closed = InOwnThread([device = device, context = context] {
            if (context) alcDestroyContext(context);
            alcCloseDevice(device);
        });
        closed.wait_for(Patience);
    }
};
using DevicePtr = std::shared_ptr<Device>;
PerRun<DevicePtr> opened;
PerRun<std::shared_future<DevicePtr>> opening;
PerRun<double> nextTry; // in real time

DevicePtr Make(ALCdevice* device, const ALCint* attributes) {
    return DevicePtr(new Device{device, device ? alcCreateContext(device, attributes) : nullptr});
}

void Use(const DevicePtr& device) {
    if (!device->context || !alcMakeContextCurrent(device->context)) return;
    alDistanceModel(AL_NONE);
    *opened = device;
    PlatformLog::Info(std::string("Sound device: ") + alcGetString(device->device, ALC_ALL_DEVICES_SPECIFIER));
}

/// Null if SDL was built without ALSA.
template <class Function>
Function* FromAlsa(const char* name) {
    return reinterpret_cast<Function*>(dlsym(RTLD_DEFAULT, name));
}

DevicePtr OpenDefault() {
    // OpenAL chooses its driver only once: ALSA, if no sound server was running. ALSA can also use a sound server that
    // was started later, but only looks for one when it reads its configuration.
    if (const auto forgetConfiguration = FromAlsa<int()>("snd_config_update_free_global")) forgetConfiguration();
    return Make(alcOpenDevice(nullptr), nullptr);
}

/// Drops a device that has gone, because the sound server was restarted or a headset unplugged, and looks for another
/// one every few seconds.
void KeepOpen() {
    constexpr double pause = 3;
    if (*opened && !(*opened)->IsConnected()) {
        PlatformLog::Info("The sound device has gone");
        *opened = nullptr;
    }
    if (opening->valid()) {
        if (opening->wait_for(std::chrono::seconds(0)) != std::future_status::ready) return;
        Use(std::exchange(*opening, {}).get());
        nextTry = Clock::RealTime() + pause;
    }
    if (!*opened && Clock::Reached(*nextTry)) opening = InOwnThread(OpenDefault);
}

/// Receives the messages of ALSA, which otherwise prints eight lines each time a device can't be opened.
void Ignore(const char* file, int line, const char* function, int error, const char* format, ...) {}

void SilenceAlsa() {
    if (const auto setHandler = FromAlsa<int(decltype(&Ignore))>("snd_lib_error_set_handler")) setHandler(&Ignore);
}

} // namespace

void Open() {
    setenv("ALSOFT_LOGLEVEL", "0", false);
    setenv("ALSOFT_CONF", (AppFolders::Assets() + "/Sound/openal.conf").c_str(), false);
    SilenceAlsa();
    Engine::OnInput().Add(nullptr, KeepOpen);
    Engine::OnEnding().Add(nullptr, [] {
        if (opening->valid()) opening->wait_for(Patience);
    });
}

void OpenLoopback() {
    const ALCint format[] = {ALC_FORMAT_CHANNELS_SOFT, ALC_STEREO_SOFT, ALC_FORMAT_TYPE_SOFT, ALC_FLOAT_SOFT,
                             ALC_FREQUENCY,            LoopbackRate,    0};
    setenv("ALSOFT_DRIVERS", "null", true); // keeps the library from looking for real devices
    Use(Make(alcLoopbackOpenDeviceSOFT(nullptr), format));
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
    if (!HasDevice()) return;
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
