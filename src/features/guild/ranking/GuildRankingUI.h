#pragma once
#include "features/pvp/ranking/GuildRankingData.h"
#include "features/pvp/ranking/RankingContentWindow.h"
#include "ground/ui/widgets/lists/RowList.h"

#include <array>

class CustomTextMesh;
class EmblemSlot;
class Kit2dSprite;
class Kit2dUIItem;
class Kit2dUIToggleButtonGroup;
class RankMark;
enum class GuildRankingType : int;

/// A guild in the ranking.
class GuildRankingSlot : public Component {
public:
    void Init(const GuildRankingData& row);
    /// For the row of the player's guild. `row` is null if the player has none, or it isn't ranked.
    void InitOwn(const GuildRankingData* row, bool showRanking);
    void NameFields(Fields& f) override;

private:
    void Show(const GuildRankingData& row);
    void OnClickDetail();

    std::string guildName; // empty if no guild is shown
    Ref<RankMark> rankMark;
    Ref<EmblemSlot> emblemSlot;
    Ref<CustomTextMesh> guildNameTMesh, guildLevelTMesh, guildMasterTMesh, noneParticipantTMesh, detailTMesh;
    Ref<Kit2dSprite> guildTypeSprite;
    Ref<SceneObject> participantPanel, noneParitcipantPanel; // exactly one of them is visible
    Ref<Kit2dUIItem> detailBtn;
};

/// The guild ranking, a tab of the ranking window: all guilds, the most active ones at present, or one type.
class GuildRankingUI : public RankingContentWindow {
public:
    void Init() override;
    void Activate() override;
    void DeActivate() override;
    void NameFields(Fields& f) override;

private:
    void OnChangeViewType(int index);
    void GuildRankingResponseHandler(GuildRankingType type, std::pair<int, int> range);
    void Paint();
    void LoadMore();

    Ref<Kit2dUIToggleButtonGroup> tabs; // in the order of GuildRankingType
    RowList<GuildRankingSlot> list;
    Ref<GuildRankingSlot> mySlot;
    GuildRankingType curTabType{};
    std::array<int, 5> curLoadedPage{-1, -1, -1, -1, -1}; // highest page requested, by type
};
