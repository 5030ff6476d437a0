#include "engine/Clock.h"
#include "engine/SceneObject.h"

/// A rotating ring, shown on a button while its function runs automatically.
class TurningRing : public Component {
public:
    void OnFrame() override {
        constexpr float degreesASecond = -400;
        const Quaternion turn = Quaternion::Euler(0, 0, degreesASecond * Clock::DeltaTime());
        Object().SetLocalRotation(Object().LocalRotation() * turn);
    }
};
COMPONENT(TurningRing);
