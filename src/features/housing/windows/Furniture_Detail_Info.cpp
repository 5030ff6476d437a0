#include "features/housing/windows/Furniture_Detail_Info.h"

COMPONENT(Furniture_Detail_Info);
