#include "features/costume/book/CostumeRankingUI.h"

#include "engine/Pending.h"

COMPONENT(CostumeRankingUI);

void CostumeRankingUI::Init() { PENDING("the ranking of costume books"); }
void CostumeRankingUI::Activate() { PENDING("the ranking of costume books"); }
void CostumeRankingUI::DeActivate() { PENDING("the ranking of costume books"); }
void CostumeRankingUI::NameFields(Fields&) {}
