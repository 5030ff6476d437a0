/*
 * Controls two HUD buttons of the guide, both driven by OnNeed of the goal data. The alarm takes
 * the event's flag as its visibility. The shortcut ignores the flag and works out from the goals
 * and the highest level whether a reward for a level is due; when it appears, it leaves a request
 * that OnFrame carries out once the player is free.
 */
#include "features/events/guide/GuideAchieveWidgets.h"

#include "game/Window.h"
#include "game/character/player/CharacterManager.h"
#include "game/effects/EffectManager.h"
#include "game/events/AccountGuideAchieveInfo.h"
#include "game/hud/HudWidgetRow.h"
#include "game/hud/placement/BFDynamicMenuListUI.h"
#include "game/menu/BFMenuUI.h"
#include "game/world/GameSettingsManager.h"
#include "ground/data/tables/quests/QuestData.h"
#include "ground/ui/framework/manager/Reading.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/scenes/GameSceneManager.h"

COMPONENT(GuideAchieveAlarm);
COMPONENT(GuideAchieveShortcutButton);

static void KeepAlarm(BattleFieldUI& hud, SceneObject& object) {
    HudWidgetRow::JoinDynamicMenu(hud, object);
    HudWidgetRow::KeepLoose<GuideAchieveAlarm>(hud, object);
}
static const HudWidgetRow guideAlarm{HudWidget::GuideAlarm, "GuideAchieveAlarm", KeepAlarm, HudAnchor::UpperRight};
static const HudWidgetRow guideShortcut{HudWidget::GuideShortcut, "GuideAchieveShortcutButton",
                                        HudWidgetRow::KeepLoose<GuideAchieveShortcutButton>,
                                        HudWidgetRow::Top::Container, {}, HudWidgetRow::InJapan};

// HUD button.

void GuideAchieveAlarm::NameFields(Fields& f) { f("alarmBtn", alarmBtn); }

void GuideAchieveAlarm::Init() {
    GuideAchieveInfo().OnNeed.Add(this, &GuideAchieveAlarm::Activate);
    alarmBtn->OnClick.Add(this, &GuideAchieveAlarm::OnClickBtn);
    Activate(false);
    isInited = true;
}

void GuideAchieveAlarm::Activate(bool on) {
    Object().SetActive(on);
    // The alarm has joined the dynamic menu, so the menu is refreshed whenever the button comes or
    // goes.
    BFDynamicMenuListUI::Refresh();
}

void GuideAchieveAlarm::OnEnable() {
    // The object can be enabled before Init has run, and no effect is created then. Later calls
    // find alarmFx set and do not add a second one.
    if (isInited && !alarmFx)
        alarmFx = EffectManager::Instance()->CreateUIEffect("UI_FX_Alarm_Tuto", &alarmBtn->Object(), false);
}

void GuideAchieveAlarm::OnClickBtn() {
    // In a field with a time limit the guide stays closed, and the button remains for later.
    if (GameSettingsManager::Instance()->IsTimeLimitField) return BFMenuUI::OpenDisablePopup();
    OrvaneUIManager::OpenUIControl(UIControlType::GAME_POPUP_GUIDE_ACHIEVE);
    if (!GuideAchieveInfo().CanReceiveReward()) Activate(false);
}

void GuideAchieveAlarm::BeforeDestroy() {
    // This runs from both BeforeDestroy and OnDestroy. Clearing alarmFx makes the second call do
    // nothing, and the manager is checked because it may already be gone.
    if (const auto effects = EffectManager::Instance(); effects && alarmFx) effects->DestroyUIEffect(alarmFx);
    alarmFx = nullptr;
}

// Rewards for levels.

void GuideAchieveShortcutButton::NameFields(Fields& f) {
    f("root", root);
    f("uiItem", uiItem);
}

void GuideAchieveShortcutButton::Init() {
    root->SetActive(false);
    GuideAchieveInfo().OnNeed.Add(this, [this](bool) { UpdateView(); });
    CharacterManager::Instance()->OnLevelUp.Add(this, [this](auto&&...) { UpdateView(); });
    uiItem->OnClick.Add(this, [] { OrvaneUIManager::OpenUIControl(UIControlType::LV_UP_SPECIAL_REWARD_UI); });
}

void GuideAchieveShortcutButton::UpdateView() {
    const int level = AccountDataManager::Instance()->GetMostLevel();
    const bool isDue = std::ranges::any_of(GuideAchieveInfo().GetUserGQInfoList(), [=](const auto& goal) {
        // Both levels of the quest must be reached. At level 30, a goal with the limit 20 and the
        // count 30 is due, but one with the count 35 is not.
        return goal->IsOfLevel() && !goal->IsRewarded && goal->Data->quest_limit_lv <= level &&
               goal->Data->quest_complete_count_01 <= level;
    });
    // Without this return, each level-up while a reward is waiting would open the window again.
    if (isDue == root->ActiveSelf()) return;
    root->SetActive(isDue);
    needOpenUI = isDue;
}

void GuideAchieveShortcutButton::OnFrame() {
    // The request is kept, not dropped, until the player is in the field, no map process is
    // running and nothing is being read.
    if (!needOpenUI || GameSceneManager::Instance()->CurScene() != GameScene::Field ||
        GameSettingsManager::Instance()->IsDuringMapProcess() || IsReading())
        return;
    needOpenUI = false;
    OrvaneUIManager::OpenUIControl(UIControlType::LV_UP_SPECIAL_REWARD_UI);
}
