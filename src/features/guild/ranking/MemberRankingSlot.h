#pragma once
#include "engine/Component.h"
#include "game/guild/GuildCropInfoData.h"

class CustomTextMesh;
class Kit2dSprite;
class RankMark;

/// A player in a ranking by contribution.
struct RankedMember {
    int rank = 1;
    GuildMember member;
    int given = 0;

    /// Ranks the rows in their current order. `read(row)` must return the member and the contribution.
    static std::vector<RankedMember> Of(const auto& rows, auto read) {
        std::vector<RankedMember> ranked;
        for (const auto& row : rows) {
            const auto [member, given] = read(row);
            ranked.push_back({static_cast<int>(ranked.size()) + 1, member, given});
        }
        return ranked;
    }
    static std::vector<RankedMember> Of(const std::vector<GuildCropRankingInfo>& rows) {
        return Of(rows, [](const auto& each) { return std::pair(each.ToGuildMember(), each.CropsTotalExp); });
    }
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
