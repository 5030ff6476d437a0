#pragma once
#include "features/pvp/ui/PVPMainUI.h"
#include "ground/ui/widgets/lists/RowList.h"

class CustomTextMesh;
class RankMark;

/// A player's row in one of the arena's rankings.
class PVPRankingTemplate : public Component {
public:
    void ShowData(const PVPMainUI::PVPUserRank& player, PVPMainUI::RankType rankType, int index);
    void NameFields(Fields& f) override;

private:
    void OnClickInspect();
    int uid = 0, cid = 0;
    std::string userName;
    Ref<SceneObject> highlight; // highlights the player's own row
    Ref<RankMark> rank;
    Ref<Kit2dSprite> playerJobIcon;
    Ref<CustomTextMesh> playerName, playerPoint;
    Ref<SceneObject> playerInspectButton;
};

/// The list that the arena's three rankings share.
class PVPRankingUI : public Component {
public:
    void SetViewType(PVPMainUI::RankType type, const PVPMainUI::Ranking& ranking);
    void NameFields(Fields& f) override;

private:
    RowList<PVPRankingTemplate> list;
};
