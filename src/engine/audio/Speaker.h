#pragma once
#include <memory>

struct AudioClip;

/// Sound output. Before Open, or without a sound device, the game runs normally but silently.
namespace Speaker {

void Open();
/// For tests: plays sound only inside Listen, which measures it.
void OpenLoopback();
struct Loudness {
    float left, right; // the highest amplitude, 0 to 1
    float Both() const { return left > right ? left : right; }
};
Loudness Listen(float seconds);

/// Plays one clip at a time.
class Voice {
public:
    /// Null while the speaker is closed.
    static std::unique_ptr<Voice> Make();
    ~Voice();
    void Start(const AudioClip& clip, bool loop, float fromSeconds);
    void Stop();
    void Shape(float gain, float pan, float pitch); // pan: -1 is left, 1 right

private:
    std::shared_ptr<void> device;
    unsigned source = 0, buffer = 0;
};

} // namespace Speaker
