#pragma once
#include <memory>

struct AudioClip;

/// Sound output. Before Open, or without a sound device, the game runs normally but silently.
namespace Speaker {

/// From the next frame on, uses the desktop's sound device. If that disappears, uses the next one that can be found.
void Open();
/// For tests: plays sound only inside Listen, which measures it. Another call replaces the device.
void OpenLoopback();
struct Loudness {
    float left, right; // the highest amplitude, 0 to 1
    float Both() const { return left > right ? left : right; }
};
Loudness Listen(float seconds);

/// Plays one clip at a time.
class Voice {
public:
    /// Null while there is no sound device.
    static std::unique_ptr<Voice> Make();
    ~Voice();
    bool HasDevice() const { return !device.expired(); } // if false, make another voice
    void Start(const AudioClip& clip, bool loop, float fromSeconds);
    void Stop();
    void Shape(float gain, float pan, float pitch); // pan: -1 is left, 1 right

private:
    std::weak_ptr<void> device;
    unsigned source = 0, buffer = 0;
};

} // namespace Speaker
