#pragma once

#include "game/hud/placement/BFUIPlacement.h"

class CustomTextMesh;
class GSArray;
class Kit2dUIItem;
class MonsterAI;

/// A player's row in the ranking of a raid.
struct DescendingOrderDamage {
    int userCid = 0;
    int userDmg = 0; // -1: unknown
    std::string userName;
    int userRank = 0; // only the server's ranking sets this
    bool isPlayerMine = false;
};

class RankSlot : public Component {
public:
    Ref<CustomTextMesh> rank, rankName, rankPoint;
    Ref<SceneObject> border; // marks the player's own row

    void Show(int place, const DescendingOrderDamage* row); // null clears the row
    void NameFields(Fields& f) override;
};

/// Ranking of damage to a raid boss: counted from visible hits, until the server's ranking arrives at the end of the
/// raid.
class RaidBossUI : public IBFUIUsingPlacement {
public:
    void Init(); // called by the HUD, which creates this widget
    void RaidStart(Ref<MonsterAI> boss);
    void RaidStop();
    void RaidResume();
    void Clear();
    void ActivateMainUI(bool on); // shown together with the boss's HP bar
    void StartToShowIfThereIsRaidBoss();

    void OnBossHit(int cid, Ref<MonsterAI> monAI, int dmg);
    void OnBossGiveUp();
    void OnReceiveServerRankData(const GSArray& ranking);
    void AddRankData(int cid, int dmg, int rank);
    void RemoveRankData(int cid);
    DescendingOrderDamage GetRankDataByCID(int cid) const; // all 0 if the player has no row
    void RefreshUI();
    void ClearRankingList();

    void SetActiveSlot(bool open);
    void OnClickRankBtn();
    void StartCloseUI();
    void StopCloseUIRoutine();

    void LoadView(BFUIPlacement&) override {}
    void SyncToScreenMode(BFUIPlacement&) override {}
    void BeforePlacementDestroy() override;
    void NameFields(Fields& f) override;
    void OnDisable() override;

private:
    Routine CloseUI();
    void OnStartMapChange();

    bool isRaidingFinished = false, isSlotOpened = false;
    std::vector<DescendingOrderDamage> rankDataList;
    std::vector<Ref<RankSlot>> slotList;
    Ref<SceneObject> slotRoot, uiRoot, m_backGround;
    Ref<Kit2dUIItem> rankBtn;
    Ref<MonsterAI> bossAI;
    Routine closeUIRoutine;
};
