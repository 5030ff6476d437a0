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
    /// The row of the player's guild. Null: he has none, or it isn't ranked.
    void InitOwn(const GuildRankingData* row, bool showRanking);
    void NameFields(Fields& f) override;

private:
    void Show(const GuildRankingData& row);
    void OnClickDetail();

    std::string guildName; // empty where none is shown
    Ref<RankMark> rankMark;
    Ref<EmblemSlot> emblemSlot;
    Ref<CustomTextMesh> guildNameTMesh, guildLevelTMesh, guildMasterTMesh, noneParticipantTMesh, detailTMesh;
    Ref<Kit2dSprite> guildTypeSprite;
    Ref<SceneObject> participantPanel, noneParitcipantPanel; // one of them shows
    Ref<Kit2dUIItem> detailBtn;
};

/// The ranking of guilds, in the ranking window: all, those who do most just now, or one type.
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
    std::array<int, 5> curLoadedPage{-1, -1, -1, -1, -1}; // the highest one asked for, by type
};
