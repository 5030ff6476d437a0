#include "features/tutorial/overlay/LessonScreens.h"

COMPONENT(LessonScreens);
