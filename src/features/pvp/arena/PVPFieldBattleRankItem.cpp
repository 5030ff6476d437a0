#include "features/pvp/arena/PVPFieldBattleRankItem.h"

#include "engine/Format.h"
#include "engine/sprites/Kit2dSprite.h"
#include "game/field/fight/Fighters.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "user/character/OwnData.h"
#include "user/chat/ChatData.h"

COMPONENT(PVPFieldBattleRankItem);

static constexpr int PivotRank = 1;
static constexpr Color UpperRanker{1, 0, 0, 1}, LowerRanker{0.77f, 0.77f, 0.77f, 1};

void PVPFieldBattleRankItem::NameFields(Fields& f) {
    f("hightopBG", hightopBG);
    f("basicBG", basicBG);
    f("playerBG", playerBG);
    f("rankText", rankText);
    f("nameText", nameText);
    f("pointText", pointText);
}

void PVPFieldBattleRankItem::Init(int newCid, const std::string& name, int point) {
    cid = newCid;
    currentScore = point;
    nameText->SetText(ChatText::ShownName(name));
}

void PVPFieldBattleRankItem::ShowRank(int rank) {
    currentRank = rank;
    rankText->SetText(Format("{0}", rank));
}

bool PVPFieldBattleRankItem::UpdateRank(int rank) {
    sprite = IsOwnCharacter(cid) ? playerBG : rank == 1 ? hightopBG : basicBG;
    for (const auto& each : {hightopBG, basicBG, playerBG}) each->Object().SetActive(each == sprite);
    pointText->SetText(Format("{0:n0}", currentScore));
    pointText->SetColor(rank <= PivotRank ? UpperRanker : LowerRanker);
    if (rank == currentRank) return false;
    ShowRank(rank);
    return true;
}

float PVPFieldBattleRankItem::Height() const { return sprite->Dimensions().y; }
