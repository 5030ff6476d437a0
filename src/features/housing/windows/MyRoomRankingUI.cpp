#include "features/housing/windows/MyRoomRankingUI.h"

#include "engine/Pending.h"

COMPONENT(MyRoomRankingUI);

void MyRoomRankingUI::Init() { PENDING("the ranking of houses"); }
void MyRoomRankingUI::Activate() { PENDING("the ranking of houses"); }
void MyRoomRankingUI::DeActivate() { PENDING("the ranking of houses"); }
void MyRoomRankingUI::NameFields(Fields&) {}
