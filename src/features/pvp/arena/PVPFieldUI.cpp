#include "features/pvp/arena/PVPFieldUI.h"

#include "engine/Clock.h"
#include "engine/Format.h"
#include "engine/Pixels.h"
#include "engine/Template.h"
#include "engine/sprites/Kit2dSprite.h"
#include "features/pvp/arena/GameScene_MultiBrawl.h"
#include "features/pvp/arena/PVPFieldBattleRankItem.h"
#include "features/pvp/arena/SlideAcross.h"
#include "features/pvp/duel/PVPNotificationUI.h"
#include "game/hud/HudWidgetRow.h"
#include "ground/core/time/CoroutineManager.h"
#include "ground/data/texts/cText.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/scenes/GameSceneManager.h"
#include "ground/ui/sound/SoundManager.h"
#include "ground/ui/util/CommonUtilLayout.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"

COMPONENT(PVPFieldUI);

static const HudWidgetRow arenaDisplay{HudWidget::Pvp, "PVPUI", HudWidgetRow::Keep<&BattleFieldUI::pvpUI>,
                                       HudWidgetRow::Top::Container, {0, 43.1f, 0}};

static constexpr int MeleeStartText = 262204, TeamStartText = 262205, TimeLeftText = 263107;
static constexpr int NoticeFrom = 30; // a notice appears when this many seconds are left
static constexpr float SlideSeconds = 4, SlideFrom = -160, SlideTo = 160;
static constexpr float FirstRowScale = 1.15f, RowGap = 0.3f;
static constexpr int MostNotifications = 4;

static bool IsMelee() { return GameScene_MultiBrawl::PVPSeasonInfo().IsMelee(); }

void PVPFieldUI::NameFields(Fields& f) {
    UsablePotionCount.NameFields(f);
    f("pvpUI", pvpUI);
    f("timer", timer);
    f("remainTimeNoticeGO", remainTimeNoticeGO);
    f("remainTimeNoticeIcon", remainTimeNoticeIcon);
    f("remainTimeNotice", remainTimeNotice);
    f("startNotification", startNotification);
    f("startNotificationText", startNotificationText);
    f("playerTeamIcons", playerTeamIcons);
    f("teamUIContainer", teamUIContainer);
    f("redTeamPoints", redTeamPoints);
    f("blueTeamPoints", blueTeamPoints);
    f("notificationHolder", notificationHolder);
    f("pvpNotificationPrefab", pvpNotificationPrefab);
    f("rankHolder", rankHolder);
    f("playerRankPrefab", playerRankPrefab);
    f("deltaSpeed", deltaSpeed);
    f.Action("ExitPVP", &PVPFieldUI::ExitPVP);
    f.Action("OpenSetting", &PVPFieldUI::OpenSetting);
}

void PVPFieldUI::Init() { GameSceneManager::Instance()->OnEndSceneChange.Add(this, &PVPFieldUI::Clear); }

void PVPFieldUI::BeforeDestroy() {
    GameSceneManager::Instance()->OnEndSceneChange.RemoveOwner(this);
    CoroutineManager::Instance()->RemoveAllCoroutines(this);
}

void PVPFieldUI::SetActive(bool on) { pvpUI->SetActive(on); }

void PVPFieldUI::ExitPVP() {
    if (const auto arena = GameScene_MultiBrawl::Current()) arena->AskToLeave();
}

void PVPFieldUI::OpenSetting() { OrvaneUIManager::OpenUIControl(UIControlType::GAME_POPUP_SETTING); }

void PVPFieldUI::Clear(const GameScene* scene) {
    if (scene == GameScene::PVP || GameSceneManager::Instance()->PreScene() != GameScene::PVP) return;
    playerScoreDic.clear();
    CleanupUI();
}

void PVPFieldUI::CleanupUI() {
    for (const auto& row : std::exchange(playerRankList, {})) Destroy(Ref(&row->Object()));
    for (const auto& item : std::exchange(notificationList, {}))
        if (item) Destroy(Ref(&item->Object()));
    lastItem = nullptr;
    pvpUI->SetActive(false);
    remainTimeNoticeGO->SetActive(false);
}

void PVPFieldUI::SetUI(int team) {
    pvpUI->SetActive(true);
    teamUIContainer->SetActive(!IsMelee());
    rankHolder->SetActive(IsMelee());
    const int shown = team == 1 ? 0 : 1;
    for (int i = 0; i < std::ssize(playerTeamIcons); i++) playerTeamIcons[i]->Object().SetActive(i == shown);
    remainTimeNoticeGO->SetActive(false);
    m_bIsBeforeNotice = true;
}

// Start and clock.

void PVPFieldUI::ShowPVPStartNoti(bool isMelee) {
    startNotificationText->SetText(cText::GetText(isMelee ? MeleeStartText : TeamStartText));
    CoroutineManager::Instance()->AddCoroutine(this, SlideStartNotice());
}

Routine PVPFieldUI::SlideStartNotice() {
    startNotification->SetActive(true);
    co_yield SlideAcross(startNotification, SlideFrom, SlideTo, SlideSeconds);
    startNotification->SetActive(false);
}

void PVPFieldUI::SetTimer(int timeLeft, Color color) {
    timer->SetText(Format("{0:00}:{1:00}", timeLeft / 60, timeLeft % 60));
    timer->SetColor(color);
    if (timeLeft > NoticeFrom) return;
    if (std::exchange(m_bIsBeforeNotice, false))
        SoundManager::Instance()->PlayUISE(E_SOUND_PLAY_CONDITION::UI_NORMAL_ALARM1);
    remainTimeNoticeGO->SetActive(true);
    remainTimeNotice->SetText(Format(cText::GetText(TimeLeftText), timeLeft));
    CommonUtil::SetAlignCenterFromSpriteTMesh(remainTimeNoticeIcon, remainTimeNotice, 1);
}

void PVPFieldUI::SetTeamTotalScoreUI(int redTeamScore, int blueTeamScore) {
    redTeamPoints->SetText(Format("{0:n0}", redTeamScore));
    blueTeamPoints->SetText(Format("{0:n0}", blueTeamScore));
}

// Ranking.

void PVPFieldUI::AddPlayerRank(int cid, const std::string& name, int point) {
    if (!IsMelee()) return;
    playerScoreDic[cid] = point;
    if (std::ranges::count(playerRankList, cid, [](const auto& row) { return row->cid; })) return;
    const auto row = Instantiate(playerRankPrefab, rankHolder);
    row->Init(cid, name, point);
    playerRankList.push_back(row);
    SortRank();
    ChangeRankPositions();
}

void PVPFieldUI::UpdateRankItem(int cid, int newPoints) {
    if (!IsMelee()) return;
    playerScoreDic[cid] = newPoints;
    for (const auto& row : playerRankList)
        if (row->cid == cid) row->currentScore = newPoints;
    SortRank();
    PostRank();
    updateRankPosition = true;
}

void PVPFieldUI::RemovePlayerRank(int cid) {
    const auto row = std::ranges::find(playerRankList, cid, [](const auto& each) { return each->cid; });
    if (!IsMelee() || row == playerRankList.end()) return;
    Destroy(Ref(&(*row)->Object()));
    playerRankList.erase(row);
    SortRank();
    ChangeRankPositions();
}

int PVPFieldUI::GetPVPGameScore(int cid) const {
    const auto found = playerScoreDic.find(cid);
    return found == playerScoreDic.end() ? 0 : found->second;
}

void PVPFieldUI::SortRank() {
    std::ranges::stable_sort(playerRankList, std::greater(), [](const auto& row) { return row->currentScore; });
}

/// Players with equal scores share a rank, until the rows are arranged again.
void PVPFieldUI::PostRank() {
    if (playerRankList.size() < 2) return;
    playerRankList[0]->ShowRank(1);
    for (size_t i = 1; i < playerRankList.size(); i++) {
        const auto& above = *playerRankList[i - 1];
        const bool shares = above.currentScore == playerRankList[i]->currentScore;
        playerRankList[i]->ShowRank(shares ? above.currentRank : static_cast<int>(i) + 1);
    }
}

void PVPFieldUI::ChangeRankPositions() {
    updateRankPosition = false;
    float y = 0;
    for (size_t i = 0; i < playerRankList.size(); i++) {
        PVPFieldBattleRankItem& row = *playerRankList[i];
        const float scale = i == 0 ? FirstRowScale : 1;
        row.UpdateRank(static_cast<int>(i) + 1);
        row.Object().SetLocalPosition({0, y, 0});
        row.Object().SetLocalScale({scale, scale, 1});
        y -= row.Height() / PixelsPerUnit * scale + RowGap;
    }
}

// Notifications.

Ref<PVPNotificationUI> PVPFieldUI::AddNotification() {
    lastItem = Instantiate(pvpNotificationPrefab, notificationHolder);
    lastItem->Object().SetLocalPosition({0, -lastItem->Height(), 0});
    notificationList.insert(notificationList.begin(), lastItem);
    return lastItem;
}

/// Moves the notifications up until the newest is in its place. Those above the fourth place are removed.
void PVPFieldUI::MoveNotifications() {
    std::erase_if(notificationList, [](const auto& each) { return !each; });
    if (!lastItem) return;
    const float below = -lastItem->Object().LocalPosition().y;
    if (below <= 0) return;
    const float rise = std::min(deltaSpeed.y * Clock::DeltaTime(), below);
    const float top = lastItem->Height() * (MostNotifications - 1);
    bool isFull = false;
    for (const auto& item : notificationList) {
        if (isFull) {
            Destroy(Ref(&item->Object()));
            continue;
        }
        const Vector3 place = item->Object().LocalPosition();
        isFull = place.y + rise > top - 0.01f; // the next notification would be hidden behind this one
        item->Object().SetLocalPosition({place.x, std::min(place.y + rise, top), place.z});
    }
}

void PVPFieldUI::OnFixedStep() {
    MoveNotifications();
    if (updateRankPosition) ChangeRankPositions();
}
