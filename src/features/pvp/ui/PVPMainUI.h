/*
 * Declares the arena window, which owns the data that its panels display. The season and ranking
 * panels are created on demand and read the totals and rankings held here. A ranking is nullopt
 * until its reply has been handled, which differs from a loaded ranking without rows.
 */
#pragma once
#include "ground/net/RequestGuard.h"
#include "ground/ui/framework/windows/OrvaneUIWindow.h"

#include <array>
#include <optional>

class GameWorldCamInUI;
class Kit2dSprite;
class Kit2dUIItem;
class Kit2dUIToggleButtonGroup;
class PVPRankingUI;
class PVPSeasonUI;
enum class JobBaseType : int;
struct SkillData;

/// The skill of one of the player's pets. Tapping it shows a description.
class PVPSkillItemTemplate : public Component {
public:
    // The skill must not be null, since its name and description are looked up immediately.
    void Init(const SkillData* skill);
    void NameFields(Fields& f) override;

private:
    void OnClickSkill();
    Ref<Kit2dSprite> skillIcon, skillIconBack;
    Ref<Kit2dUIItem> button;
    std::string skillName, skillDesc;
};

/// The arena's main window: the hero with the skills of the pets, the season, and three rankings.
class PVPMainUI : public OrvaneUIWindow {
public:
    // The values are indexes into ranklistDic, and each is one less than its tab, so this order
    // and that of Tab must change together.
    enum class RankType : int { Global = 0, Friend = 1, Guild = 2 };
    struct PVPUserRank {
        std::string name;
        int uid = 0, cid = 0;
        JobBaseType job{};
        int rank = 0, score = 0;
        uint8_t nGender = 0;
        static PVPUserRank Read(const GSObject& record);
    };
    using Ranking = std::optional<std::vector<PVPUserRank>>; // nullopt until loaded
    // Returns a reference to the stored ranking, so its content changes when a reply replaces it.
    const Ranking& RankingOf(RankType type) const { return ranklistDic[static_cast<size_t>(type)]; }

    struct Totals {
        int rankPoint = 0, pvpTotalCount = 0, wins = 0, defeats = 0, draws = 0, winsInARow = 0,
            dailyHonorPoints = 0;
    };
    // All zero until the first reply that contains the player's own record.
    const Totals& MyTotals() const { return totals; }
    Ref<PVPSeasonUI> SeasonUI(); // like the next panel, created on first use
    Ref<PVPRankingUI> RankingUI();

    void Init(const OpenRequest& data, bool bInitLocalPos) override;
    void SetScreen(const OpenRequest& data) override;
    bool OnClickBackBtn() override;
    void OnWake() override;
    void NameFields(Fields& f) override;

private:
    // GlobalRanking is also the offset between a tab and its RankType.
    enum Tab { PVPInfo, GlobalRanking, FriendRanking, GuildRanking };
    void ShowBody();
    void SetSkills();
    void RequestPVPEventInfo();
    void RequestPVPRoomInfo();
    void TakeRoomInfo(const GSObject& reply);
    void RequestRankingList(RankType type);
    void ChangeShowingInfo(int index);
    void ShowRanking(RankType type);

    void OnClickCloseBtn();
    void OnClickHelpButton();
    void OnClickStatButton();
    void OnClickPetInventoryButton();
    void OnClickInventoryButton();
    void HideUntilClosed(const Ref<OrvaneUIControl>& window);
    void ShowPVPUI(bool on);

    Ref<GameWorldCamInUI> gameWorldCam;
    Ref<SceneObject> uiBodyGO, pages, skillContainer;
    Ref<Kit2dUIToggleButtonGroup> tab;
    Ref<PVPSkillItemTemplate> skillItemTemplate;
    // The prefab is only copied from. The second reference stays empty until SeasonUI is first
    // called, and the next pair works alike.
    Ref<PVPSeasonUI> seasonViewPrefab, seasonUI;
    Ref<PVPRankingUI> rankingViewPrefab, rankingUI;
    std::vector<Ref<PVPSkillItemTemplate>> skillButtons;

    std::array<Ranking, 3> ranklistDic; // indexed by RankType
    Totals totals;
    // All requests of this window go through this guard.
    RequestGuard server;
};
