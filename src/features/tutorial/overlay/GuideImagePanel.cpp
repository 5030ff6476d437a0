#include "features/tutorial/overlay/GuideImagePanel.h"

COMPONENT(GuideImagePanel);
