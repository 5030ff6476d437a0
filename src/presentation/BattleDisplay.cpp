#include "presentation/BattleDisplay.h"

COMPONENT(BattleDisplay);
