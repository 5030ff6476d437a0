#pragma once
#include "engine/Ref.h"
#include "engine/Routine.h"

class OrvaneUIControl;

namespace CustomUtils {

bool CheckUIValidate(Ref<OrvaneUIControl> ui); // it is still open
/// Counts down to 0, a number a second and the first at once, and a second later closes the popup.
void SetTimeLimit(Ref<OrvaneUIControl> popup, int limitTime, std::function<void(int)> everySecondCallback);
Routine TimeLimit(Ref<OrvaneUIControl> popup, int limitTime, std::function<void(int)> everySecondCallback);

} // namespace CustomUtils
