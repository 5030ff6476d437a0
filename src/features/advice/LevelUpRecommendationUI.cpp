/*
 * Links four buttons of a popup to the windows where levels can be gained. NameFields binds each
 * button's action by name, and the popup closes when a map change starts. The methods share no
 * state; they differ in whether they close the popup and in what they pass on.
 */
#include "features/dungeon/local/stages/ExpDungeonMainUI.h"
#include "game/quest/QuestRequests.h"
#include "game/tutorial/TutorialManager.h"
#include "game/world/GameSettingsManager.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/framework/windows/OrvaneUIPopup.h"

/// Four ways to gain levels, each with a button that leads there.
class LevelUpRecommendationUI : public OrvaneUIPopup {
public:
    void OnStart() override {
        GameSettingsManager::Instance()->OnStartMapChange.Add(this, &LevelUpRecommendationUI::CloseIfNotDestoried);
    }
    void NameFields(Fields& f) override {
        OrvaneUIPopup::NameFields(f);
        f.Action("Places", &LevelUpRecommendationUI::Places);
        f.Action("Dungeon", &LevelUpRecommendationUI::Dungeon);
        f.Action("HotTime", &LevelUpRecommendationUI::HotTime);
        f.Action("DailyQuests", &LevelUpRecommendationUI::DailyQuests);
    }

private:
    // Leaves this popup open, while the other three close it.
    void Places() { OrvaneUIManager::OpenUIControl(UIControlType::WINDOW_PLACE_DETAIL); }
    void Dungeon() {
        // Must come before Close: if the dungeon isn't open yet, the popup stays.
        if (!TutorialManager::Instance()->GetOpenContents(eGuideTutorial::Dungeon, true)) return;
        Close();
        // The tab can only be chosen once the window exists; if the cast gives null, nothing is
        // selected.
        if (const auto window = As<ExpDungeonMainUI>(OrvaneUIManager::OpenUIControl(UIControlType::WINDOW_EXP_DUNGEON)))
            window->SetTab(1);
    }
    void HotTime() {
        Close();
        OrvaneUIManager::OpenUIControl(UIControlType::GAME_POPUP_FIELD_HOT_TIME);
    }
    void DailyQuests() {
        Close();
        OrvaneUIManager::OpenUIControl(std::make_shared<Game_Popup_Quest>(1));
    }
};

COMPONENT(LevelUpRecommendationUI);
