#include "features/tutorial/TutorialManager.h"

COMPONENT(TutorialManager);
