#pragma once
#include "engine/Component.h"
#include "game/hub/UsablePotionCountUI.h"
#include "game/hud/IBFUI.h"

#include <map>

class CustomTextMesh;
class Kit2dSprite;
class PVPFieldBattleRankItem;
class PVPNotificationUI;
struct GameScene;

/// The HUD of a match: the clock, the ranking of a melee or the scores of the two teams, and the potions left.
class PVPFieldUI : public Component, public IBFUI {
public:
    UsablePotionCountUI UsablePotionCount;

    void SetActive(bool on);
    void ShowPVPStartNoti(bool isMelee);
    void SetUI(int team); // for the season's kind of fight
    void SetTimer(int timeLeft, Color color);
    void SetTeamTotalScoreUI(int redTeamScore, int blueTeamScore);

    // Ranking (melee only).
    void AddPlayerRank(int cid, const std::string& name, int point);
    void UpdateRankItem(int cid, int newPoints);
    void RemovePlayerRank(int cid); // keeps the score
    int GetPVPGameScore(int cid) const;

    /// Adds a notification that rises and fades.
    Ref<PVPNotificationUI> AddNotification();

    void Init();
    void OnEnable() override { SetActive(true); }
    void BeforeDestroy() override;
    void OnFixedStep() override;
    void NameFields(Fields& f) override;

private:
    void Clear(const GameScene* scene);
    void CleanupUI();
    void ExitPVP();
    void OpenSetting();
    Routine SlideStartNotice();

    void SortRank();
    void PostRank();
    void ChangeRankPositions();
    void MoveNotifications();

    Ref<SceneObject> pvpUI, remainTimeNoticeGO, startNotification, teamUIContainer, notificationHolder, rankHolder;
    Ref<CustomTextMesh> timer, remainTimeNotice, startNotificationText, redTeamPoints, blueTeamPoints;
    Ref<Kit2dSprite> remainTimeNoticeIcon;
    std::vector<Ref<Kit2dSprite>> playerTeamIcons; // red, blue
    Ref<PVPNotificationUI> pvpNotificationPrefab, lastItem;
    Ref<PVPFieldBattleRankItem> playerRankPrefab;
    std::vector<Ref<PVPNotificationUI>> notificationList;
    std::vector<Ref<PVPFieldBattleRankItem>> playerRankList; // in display order
    std::map<int, int> playerScoreDic;                       // by cid; includes players who have left
    Vector3 deltaSpeed;                                      // speed of the notifications
    bool m_bIsBeforeNotice = true, updateRankPosition = false;
};
