#pragma once
#include "features/pvp/ui/PVPMainUI.h"

class CustomTextMesh;
class Kit2dUIScrollableArea;
class RankMark;

/// A player in one of the arena's rankings.
class PVPRankingTemplate : public Component {
public:
    void ShowData(const PVPMainUI::PVPUserRank& player, PVPMainUI::RankType rankType, int index);
    void NameFields(Fields& f) override;

private:
    void OnClickInspect();
    int uid = 0, cid = 0;
    std::string userName;
    Ref<SceneObject> highlight; // on the own row
    Ref<RankMark> rank;
    Ref<Kit2dSprite> playerJobIcon;
    Ref<CustomTextMesh> playerName, playerPoint;
    Ref<SceneObject> playerInspectButton;
};

/// The list that the arena's three rankings share.
class PVPRankingUI : public Component {
public:
    void SetViewType(PVPMainUI::RankType type, const PVPMainUI::Ranking& list);
    void NameFields(Fields& f) override;

private:
    Ref<PVPRankingTemplate> rankTemplate;
    Ref<Kit2dUIScrollableArea> scrollArea;
    Ref<CustomTextMesh> emptyNotiText;
    std::vector<Ref<PVPRankingTemplate>> rankUIItemList; // those beyond the list's end are hidden
};
