/*
 * Lists the guide's goals in pages, claims their rewards and leads the player to where a goal can
 * be met. Refresh fetches, filters and sorts the goals, and RenderPage hands the current page to a
 * fixed set of slots, which report taps back through getAction and expAction. Changes to the
 * goals, the name or the highest level run Refresh again without leaving the page. Trying a goal
 * either opens a window, which may hide this one until it closes, or walks to an NPC or map and
 * closes this one.
 */
#include "features/events/guide/GuideAchieveUI.h"

#include "engine/Text.h"
#include "features/events/EventActions.h"
#include "features/events/guide/GuideTriggers.h"
#include "game/Window.h"
#include "game/character/player/AutoPlay.h"
#include "game/character/player/PlayerCharacterInit.h"
#include "game/events/GuideTrigger.h"
#include "game/guild/GuildManager.h"
#include "ground/core/edition/Project.h"
#include "ground/core/time/ServerTime.h"
#include "ground/data/tables/maps/MapNodeTree.h"
#include "ground/data/tables/quests/QuestData.h"
#include "ground/data/texts/RefusalTexts.h"
#include "ground/data/texts/TimeWords.h"
#include "ground/ui/framework/manager/CloseUIByType.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/framework/windows/Follow.h"
#include "ground/ui/widgets/controls/ProgressBars.h"
#include "user/badges/InducingObject.h"
#include "user/badges/Notices.h"
#include "user/character/OwnData.h"

COMPONENT(GuideAchieveSlot);
COMPONENT(GuideAchieveUI);

using enum eGuideAchieveState;
using GuideGoal = AccountGuideAchieveInfo::Goal;
using TextLocalizerExtensions::GetReplacer;
namespace Place = ReplacingValueType;

static constexpr int GoalRewardedText = 263675, TooEarlyText = 263676;

static int NameChanges() { return AccountDataManager::Instance()->TotalNameChangeCount; }

// A goal.

void GuideAchieveSlot::NameFields(Fields& f) {
    f("card", card);
    f("levelTMesh", levelTMesh);
    f("titleTMesh", titleTMesh);
    f("descTMesh", descTMesh);
    f("progressTMesh", progressTMesh);
    f("rewards", rewards);
    f("progressBar", progressBar);
    f("getBtn", getBtn);
    f("experianceBtn", experianceBtn);
    f("shade", shade);
}

void GuideAchieveSlot::OnWake() {
    // The action and the goal are read at the tap, not here: the window sets the actions after
    // creating the slot, and Init replaces the goal whenever a page is drawn.
    getBtn->Init(this, [this] { getAction(goal); });
    experianceBtn->Init(this, [this] { expAction(goal); });
}

void GuideAchieveSlot::Init(const GuideGoal& shown) {
    goal = shown;
    const QuestData& quest = *goal->Data;
    // A goal in any other state is either claimed or not yet available. It gets a shade and a text
    // instead of the progress.
    const bool isOpen = goal->State == Progress || goal->State == Complete;
    levelTMesh->SetText(Format("LV.{0}", quest.quest_limit_lv));
    titleTMesh->SetText(cText::GetText(quest.name_id));
    descTMesh->SetText(cText::GetText(quest.quest_desc_id));
    // A goal counts as a single step, so the progress is 0 / 1 or 1 / 1, whatever the quest itself
    // counts.
    progressTMesh->SetText(isOpen ? Format("{0} / {1}", goal->IsCleared ? 1 : 0, 1)
                                  : cText::GetText(goal->State == Rewarded ? GoalRewardedText : TooEarlyText));
    progressBar->SetValue(isOpen && goal->IsCleared ? 1 : 0);
    getBtn->Show(goal->State == Rewarded ? ClaimButton::Taken
                 : goal->CanGetReward()  ? ClaimButton::Ready
                                         : ClaimButton::NotYet);
    experianceBtn->SetActive(goal->State == Progress);
    shade->SetActive(!isOpen);

    std::vector<GiftData> gifts{{quest.reward_type_1, quest.reward_id_1, quest.reward_count_1}};
    // Experience has its own field in the quest and no item id, so it is added as a second gift
    // with id 0.
    if (quest.reward_exp > 0) gifts.emplace_back(E_GIFT_TYPE::EXP, 0, quest.reward_exp);
    rewards->Show(gifts);
}

// Window.

void GuideAchieveUI::NameFields(Fields& f) {
    OrvaneUIWindow::NameFields(f);
    f("uiKeysForHideGuideAchieve", uiKeysForHideGuideAchieve);
    f("morhIDs", morhIDs);
    f("nightmareMapIndex", nightmareMapIndex);
    f("blackMorpID", blackMorpID);
    f("whiteMorpID", whiteMorpID);
    f("slotTemplate", slotTemplate);
    f("slots", slots);
    f("leftBtn", leftBtn);
    f("rightBtn", rightBtn);
    f("pageTMesh", pageTMesh);
}

void GuideAchieveUI::OnWake() {
    leftBtn->Init(this, [this] { Turn(-1); });
    rightBtn->Init(this, [this] { Turn(1); });
    // The slots are created once and refilled for each page, so RenderPage can index slotList up
    // to PerPage without a check.
    for (int i = 0; i < PerPage; i++) {
        const auto slot = slotList.emplace_back(Instantiate(slotTemplate, slots));
        slot->getAction = [this](const GuideGoal& goal) { GetReward(goal); };
        slot->expAction = [this](const GuideGoal& goal) { Experiance(goal); };
    }
    GuideAchieveInfo().OnChange.Add(this, [this] { Refresh(false); });
    OwnData().OnChangeName.Add(this, [this](auto&&...) { Refresh(false); });
    Follow(this, [] { return AccountDataManager::Instance()->GetMostLevel(); }, [this] { Refresh(false); });
}

// The name goals are cleared before the first Refresh, over a copy of the list, so that the loop
// does not depend on the list staying unchanged while it clears goals.
void GuideAchieveUI::Init(const OpenRequest& data, bool bInitLocalPos) {
    OrvaneUIWindow::Init(data, bInitLocalPos);
    InducingObject::StopInducing(E_SHORTCUT_ORDER_TYPE::GUIDE_ACHIEVEMENT);
    // In the Japanese edition, an earlier name change also counts.
    if (Project::ContainProjectType(ProjectType::Halden_Japan) && NameChanges() > 0)
        for (const GuideGoal& goal : std::vector(GuideAchieveInfo().GetUserGQInfoList()))
            if (goal->Data->request_desc_start_id == GuideTrigger::ChangeName && !goal->IsCleared)
                GuideAchieveInfo().ClearGuideQuest({static_cast<uint8_t>(goal->Index())});
    Refresh(true);
}

// Sorts by group, then level, then index. The index settles ties, since this sort does not keep
// the order of equal elements.
std::vector<GuideGoal> GuideAchieveUI::Sorted(std::vector<GuideGoal> goals) {
    const bool japan = Project::ContainProjectType(ProjectType::Halden_Japan);
    std::ranges::sort(goals, {}, [=](const GuideGoal& goal) {
        const int group = goal->State == Complete       ? 0
                          : goal->State == Progress     ? 1
                          : goal->State == UnProgressed ? 2
                                                        : 3;
        const int level = goal->Data->quest_limit_lv;
        // Claimed goals run from low to high level everywhere, the others only in the Japanese
        // edition. Open goals of levels 10 and 30 thus appear as 10, 30 there and as 30, 10
        // elsewhere.
        return std::tuple(group, goal->State == Rewarded || japan ? level : -level, goal->Index());
    });
    return goals;
}

void GuideAchieveUI::Refresh(bool moveToStartPage) {
    const int level = AccountDataManager::Instance()->GetMostLevel();
    goals = GuideAchieveInfo().GetUserGQInfoList();
    // Goals above the account's highest level are left out, and so are the rewards for levels,
    // which LvUpSpecialRewardUI shows.
    std::erase_if(goals,
                  [=](const GuideGoal& goal) { return goal->Data->quest_limit_lv > level || goal->IsOfLevel(); });
    goals = Sorted(std::move(goals));
    if (moveToStartPage) curPage = 0; // goals with unclaimed rewards are on the first page
    RenderPage();
}

// The page may go out of range here, because RenderPage clamps it.
void GuideAchieveUI::Turn(int pages) {
    curPage += pages;
    RenderPage();
}

void GuideAchieveUI::RenderPage() {
    // There is always at least one page, even without goals. 6 goals give 5 / 6 + 1 = 1 page, and
    // 7 give 2.
    const int count = static_cast<int>(goals.size()), pageCount = std::max(count - 1, 0) / PerPage + 1;
    // The list may have become shorter since the last drawing, so the page is clamped before it is
    // used as an index.
    curPage = std::clamp(curPage, 0, pageCount - 1);
    pageTMesh->SetText(Format("{0} / {1}", curPage + 1, pageCount));
    leftBtn->SetActive(curPage > 0);
    rightBtn->SetActive(curPage < pageCount - 1);
    for (int i = 0; i < PerPage; i++) {
        // With 7 goals, the second page covers places 6 to 11, and only its first card is shown.
        const int place = curPage * PerPage + i;
        slotList[i]->card->SetActive(place < count);
        if (place < count) slotList[i]->Init(goals[place]);
    }
}

void GuideAchieveUI::GetReward(const GuideGoal& goal) {
    if (!goal->IsCleared) return;
    const QuestData& quest = *goal->Data;
    // Only the quest's item is checked for room, not its experience. The list is refreshed once
    // the request calls back, so the claimed goal then moves to the end.
    if (AccountGuideAchieveInfo::CheckRoom({{quest.reward_type_1, quest.reward_id_1, quest.reward_count_1}}))
        GuideAchieveInfo().RequestRewardToServer(goal, Bound(this, [this] { Refresh(false); }));
}

// Trying a goal.

static void TellWhenNameCanChange() {
    const TimeSpan left = OwnData().CanNameChangeTime - ServerTime();
    WarnInField(TimeWords::Filled(
        left.TotalHours() >= 1 ? RefusalTexts::NextNameInHours : RefusalTexts::NextNameInMinutes, left));
}

/// Whether the hero still has the generated name.
static bool HasGivenName() {
    // Compares only as many characters as the code has, ignoring case. With the code "ab12", the
    // name "AB12x" still counts as generated.
    const std::string code = OwnData().UserCode();
    return Text::ToLower(OwnData().Name().substr(0, code.size())) == Text::ToLower(code);
}

/// Whether opening the goal's window now completes it. Some goals also require a guild, or a new name, which each
/// edition checks differently.
static bool IsReachedByLooking(const UserGuideQuestInfo& goal) {
    // A goal without a guild or name condition is reached as soon as its window opens. For the
    // name, an edition that is neither of the two below never completes the goal this way.
    const int trigger = goal.Data->request_desc_start_id;
    if (GuideTrigger::AsksForGuild(trigger)) return GuildManager::Instance()->g_ClientHasGuild();
    if (trigger != GuideTrigger::ChangeName) return true;
    if (Project::ContainProjectType(ProjectType::Halden_Japan)) return NameChanges() >= 1 && !goal.IsCleared;
    if (!Project::ContainProjectType(ProjectType::Castor_Global)) return false;
    // One of the three conditions is enough: the main character is not the own one, the free name
    // change is no longer available, or the name no longer starts with the user code.
    return !IsOwnCharacter(AccountDataManager::Instance()->MainCharCID) ||
           !CharacterManager::Instance()->IsAvailableFreeNameChange() || !HasGivenName();
}

// A quest with a map or an NPC is met by walking there, even if it also has a trigger id.
static bool IsForWindow(const QuestData& quest) {
    return !quest.request_map_index && !quest.request_npc_id && quest.request_desc_start_id;
}

void GuideAchieveUI::Experiance(const GuideGoal& goal) {
    const QuestData& quest = *goal->Data;
    // This comes before the goal is cleared, so that a hero who has not unlocked the feature can't
    // complete the goal by trying it.
    if (IsForWindow(quest) && !IsGuideTriggerOpen(quest.request_desc_start_id)) return;
    // Only goals of completion type 0 can be cleared from here. The others just open their window
    // or start the walk.
    if (quest.quest_complete_type_01 == 0) {
        const bool isForName = quest.request_desc_start_id == GuideTrigger::ChangeName;
        // While the name can't be changed yet, the player is told the waiting time, and neither
        // the goal is cleared nor a window opened.
        if (isForName && !OwnData().CanNameChange()) return TellWhenNameCanChange();
        if (IsReachedByLooking(*goal)) GuideAchieveInfo().ClearGuideQuest({static_cast<uint8_t>(goal->Index())});
    }
    ExecTrigger(quest);
}

void GuideAchieveUI::ExecTrigger(const QuestData& quest) {
    if (!IsForWindow(quest)) return WalkTo(quest);
    const int id = quest.request_desc_start_id;
    const auto opened = OpenGuideTrigger(id);
    // Nothing is hidden if no window opened, or if the id leads to this very window, which would
    // otherwise hide itself and wait for its own closing.
    if (!opened || opened.Get() == this || std::ranges::count(uiKeysForHideGuideAchieve, id) == 0) return;
    const auto menu = OrvaneUIManager::FindUIControlByUIView(UIControlType::MENU_POPUP_UI);
    // If the opened window is the menu itself, it is left out here, as it would vanish right after
    // opening. The lambda keeps its own reference to the menu, since it runs again when the opened
    // window closes.
    const auto show = [this, menu = menu == opened ? nullptr : menu](bool visible) {
        for (const Ref<OrvaneUIControl>& each : {Ref<OrvaneUIControl>(this), menu}) {
            if (!each) continue;
            each->DeactivateIntentionally = !visible; // without this, the next popup would show the window again
            each->SetVisible(visible);
        }
    };
    show(false);
    opened->OnClose.Add(this, [show] { show(true); });
}

void GuideAchieveUI::WalkTo(const QuestData& quest) {
    const auto player = OwnCharacter();
    const NightmareType night = AccountDataManager::Instance()->NightmareInfo.GetNightmareType();
    // Applies only while a nightmare is in progress and the quest's NPC is among those it
    // replaces.
    const bool isAway = night != NightmareType::NotInProgress && std::ranges::count(morhIDs, quest.request_npc_id) > 0;
    // The nightmare type with the value 2 leads to whiteMorpID, the other types in progress to
    // blackMorpID. Both are looked for on the nightmare map instead of the quest's own map.
    if (isAway) EventActions::WalkToNpc(static_cast<int>(night) == 2 ? whiteMorpID : blackMorpID, nightmareMapIndex);
    else if (quest.request_npc_id) EventActions::WalkToNpc(quest.request_npc_id, quest.request_map_index);
    else if (player)
        player->playerAI->StartAutoMove(std::make_shared<MapNodeXYLeap>(quest.request_map_index), AUTO_TYPE::HUNTING);
    // The menu and this window close in all cases, even if there is no player to move.
    CommonUtil::CloseUIByType(UIControlType::MENU_POPUP_UI);
    Close();
}
