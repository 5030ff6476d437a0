#pragma once
#include "features/pvp/ranking/RankingContentWindow.h"
#include "features/pvp/ranking/RankingManager.h"
#include "ground/ui/widgets/lists/RowList.h"

class CustomTextMesh;
class Kit2dSprite;
class Kit2dUIToggleButtonGroup;
class RankMark;
enum class JobBaseType : int;

/// A hero in the ranking.
class BattleRankingSlot : public Component {
public:
    void Init(int uid, int cid, int ranking, JobBaseType job, const std::string& name, int battlePower,
              bool isLocalPlayer);
    void NameFields(Fields& f) override;

private:
    void OnClickDetail();

    int uid = 0, cid = 0;
    std::string nickame;
    Ref<RankMark> rankMark;
    Ref<Kit2dSprite> jobSprite;
    Ref<CustomTextMesh> jobTMesh, nameTMesh, powerTMesh;
};

/// Ranks heroes by battle power, in total or for one class. Pulling the list past its end loads the next page.
class BattleRankingUI : public RankingContentWindow {
public:
    void Init() override;
    void Activate() override {}
    void DeActivate() override {}
    void NameFields(Fields& f) override;

private:
    void SetView();
    void Refresh(BattleRankingType rankType, int page);
    void SetMine();
    void OnClickTab(int index);
    void ClearAll();

    Ref<Kit2dUIToggleButtonGroup> tabs; // in the order of BattleRankingType
    RowList<BattleRankingSlot> list;
    Ref<BattleRankingSlot> mySlot;
    BattleRankingType curTabType = BattleRankingType::Total;
    int shownPages = 0; // number of pages shown on this tab
};
