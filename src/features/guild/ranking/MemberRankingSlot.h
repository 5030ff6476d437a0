#pragma once
#include "engine/Component.h"
#include "game/guild/GuildMember.h"

class CustomTextMesh;
class Kit2dSprite;
class RankMark;

/// A player's place among others, by what he has given.
struct RankedMember {
    int rank = 1;
    GuildMember member;
    int given = 0;
};

class MemberRankingSlot : public Component {
public:
    void Init(const RankedMember& row);
    void NameFields(Fields& f) override;

private:
    Ref<RankMark> rankMark;
    Ref<Kit2dSprite> characterIcon, jobIcon;
    Ref<CustomTextMesh> levelName, contribution;
};
