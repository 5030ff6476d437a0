#include "ground/ui/widgets/effects/SimpleWidget.h"

COMPONENT(SimpleWidget);
