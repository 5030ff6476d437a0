#pragma once
#include <memory>

struct AudioClip;

/// Where sound comes out. Until it is opened, or where there is no device, the game runs the same but silently.
namespace Speaker {

void Open();
/// For tests: nothing sounds but in Listen.
void OpenLoopback();
struct Loudness {
    float left, right; // the largest swing, 0 to 1
    float Both() const { return left > right ? left : right; }
};
Loudness Listen(float seconds);

/// One clip on its way out.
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
