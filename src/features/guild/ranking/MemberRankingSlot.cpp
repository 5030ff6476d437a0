#include "features/guild/ranking/MemberRankingSlot.h"

#include "features/pvp/ranking/RankMark.h"
#include "game/Window.h"
#include "ground/data/tables/GameObjectUtilsKinds.h"
#include "ground/data/texts/FilledText.h"
#include "user/character/PlayerNames.h"

COMPONENT(MemberRankingSlot);

void MemberRankingSlot::NameFields(Fields& f) {
    f("rankMark", rankMark);
    f("characterIcon", characterIcon);
    f("jobIcon", jobIcon);
    f("levelName", levelName);
    f("contribution", contribution);
}

void MemberRankingSlot::Init(const RankedMember& row) {
    static constexpr int levelNameText = 263371;
    const GuildMember& member = row.member;
    rankMark->Show(row.rank);
    GameObjectUtils::SetFaceIcon(characterIcon, member.job, member.gender);
    GameObjectUtils::SetJobIcon(jobIcon, member.job);
    levelName->SetText(
        FilledText(levelNameText, {{ReplacingValueType::LEVEL, member.level},
                                   {ReplacingValueType::USER_NAME, PlayerNames::Shown(member.name, member.cid)}}));
    contribution->SetText(Format("{0:n0}", row.given));
}
