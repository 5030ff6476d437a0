#pragma once
#include "engine/Ref.h"
#include "engine/Routine.h"

class OrvaneUIControl;

namespace CustomUtils {

bool CheckUIValidate(Ref<OrvaneUIControl> ui); // whether the window is still open
/// Counts down to 0, once per second and starting immediately. Closes the popup one second after 0.
void SetTimeLimit(Ref<OrvaneUIControl> popup, int limitTime, std::function<void(int)> everySecondCallback);
Routine TimeLimit(Ref<OrvaneUIControl> popup, int limitTime, std::function<void(int)> everySecondCallback);

} // namespace CustomUtils
