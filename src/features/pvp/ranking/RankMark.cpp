#include "features/pvp/ranking/RankMark.h"

#include "engine/Format.h"
#include "engine/sprites/Kit2dSprite.h"
#include "ground/data/texts/FilledText.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"

COMPONENT(RankMark);

static const std::string PlainBackground = "c_window_7";

void RankMark::NameFields(Fields& f) {
    f("textId", textId);
    f("normalRank", normalRank);
    f("topRank", topRank);
    f("normalRankTMesh", normalRankTMesh);
    f("topRankTMesh", topRankTMesh);
    f("topRankSprite", topRankSprite);
}

Kit2dSlicedSprite& RankMark::Background() const { return *Object().GetInParents<Kit2dSlicedSprite>(); }

void RankMark::Show(int ranking) {
    const bool isTop = ranking >= 1 && ranking <= 3;
    topRank->SetActive(isTop);
    normalRank->SetActive(!isTop);
    const std::string number = ranking == Unknown ? "" : ranking < 1 ? "-" : Format("{0}", ranking);
    topRankTMesh->SetText(number);
    normalRankTMesh->SetText(textId && ranking > 0 ? FilledText(textId, {{ReplacingValueType::RANK, number}}) : number);
    if (isTop) topRankSprite->SetSprite(Format("scene_icon_{0}", 152 - ranking));
    Background().SetSprite(isTop ? Format("c_window_{0}", 209 + ranking) : PlainBackground);
}

void RankMark::ShowOwn(int ranking) {
    Show(ranking);
    Background().SetSprite(PlainBackground);
}
