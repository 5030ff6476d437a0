#pragma once

#include "game/hud/placement/BFUIPlacement.h"

class CustomTextMesh;
class GSArray;
class Kit2dUIItem;
class MonsterAI;

/// A player's row in a raid's ranking.
struct DescendingOrderDamage {
    int userCid = 0;
    int userDmg = 0; // -1: not known
    std::string userName;
    int userRank = 0; // only the server gives one
    bool isPlayerMine = false;
};

class RankSlot : public Component {
public:
    Ref<CustomTextMesh> rank, rankName, rankPoint;
    Ref<SceneObject> border; // marks the own row

    void Show(int place, const DescendingOrderDamage* row); // null empties it
    void NameFields(Fields& f) override;
};

/// Who has hurt a raid boss most: counted from the hits that are seen, until the server's ranking ends the raid.
class RaidBossUI : public IBFUIUsingPlacement {
public:
    void Init(); // by the display that builds it
    void RaidStart(Ref<MonsterAI> boss);
    void RaidStop();
    void RaidResume();
    void Clear();
    void ActivateMainUI(bool on); // with the boss's bar
    void StartToShowIfThereIsRaidBoss();

    void OnBossHit(int cid, Ref<MonsterAI> monAI, int dmg);
    void OnBossGiveUp();
    void OnReceiveServerRankData(const GSArray& ranking);
    void AddRankData(int cid, int dmg, int rank);
    void RemoveRankData(int cid);
    DescendingOrderDamage GetRankDataByCID(int cid) const; // all 0 without a row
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
