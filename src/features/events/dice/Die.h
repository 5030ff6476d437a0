#pragma once
#include "engine/Component.h"
#include "engine/Vector.h"

#include <functional>

/// A die that rolls, and stops with a number on top.
class Die : public Component {
public:
    void Show(int number); // 1 to 6; ignores other numbers
    void Roll(int number, std::function<void()> whenDone);
    bool IsRolling() const { return time < Duration; }

    /// The rotation with that number on top.
    static Quaternion RotationOf(int number);

    void OnWake() override;
    void OnFrame() override;

private:
    static constexpr float Duration = 1.2f, Size = 62; // in seconds; in pixels
    Ref<SceneObject> body;
    Vector3 place;
    Quaternion atRest;
    float time = Duration;
    std::function<void()> whenDone;
};
