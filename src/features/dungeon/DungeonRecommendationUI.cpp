#include "features/dungeon/DungeonRecommendationUI.h"

COMPONENT(DungeonRecommendationUI);

void DungeonRecommendationUI::OnStart() { PENDING("suggested dungeons", Close()); }
