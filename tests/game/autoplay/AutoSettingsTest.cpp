#include "engine/device/Preferences.h"
#include "game/autoplay/AutoSettingSlot.h"
#include "game/autoplay/AutoSettingUI.h"
#include "game/autoplay/PlayerAutoSettings.h"
#include "game/character/combat/attacks/PlayerBaseAttack.h"
#include "game/character/player/health/PlayerHealth.h"
#include "game/character/player/stats/MyCharacterStats.h"
#include "ground/core/settings/UserGameSettings.h"
#include "tests/game/autoplay/AutoWorld.h"

using testing::ElementsAre;

class AutoSettingsTest : public AutoWorld {
protected:
    static SkillAutoSettings& Settings() { return **PlayerAutoSettings::Instance()->m_CurrAutoSetting; }
    static std::vector<int> Order(const SkillAutoSettings& settings = Settings()) {
        std::vector<int> order;
        for (const SkillAutoSetting& slot : settings.m_AutoSettingList) order.push_back(slot.GetPriority());
        return order;
    }
    static std::shared_ptr<SkillAutoSettings> Reloaded() {
        PlayerAutoSettings::Instance()->LoadSettings();
        return PlayerAutoSettings::Instance()->GetAutoSettings(Own().CID);
    }
    /// Uses the job's first skill in place of pet skills.
    static void GivePetSkills(size_t count) {
        std::fill_n(Me().petSkills.begin(), count, Me().jobSkills[0]);
        Me().playerAttack->SetPetSkills(Me().petSkills);
    }
};

TEST_F(AutoSettingsTest, PrioritiesAreSwappedAndSavedPerCharacter) {
    Enter({});
    EXPECT_THAT(Order(), ElementsAre(1, 2, 3, 4, 5, 6));
    Settings().m_AutoSettingList[5].SetPriority(2);
    Settings().m_AutoSettingList[1].SetHpCondition(-3);
    SkillAutoSettings other(Own().CID + 1);
    other.m_AutoSettingList[0].SetPriority(4);
    const std::string wild = Format("AutoSettings_H_2_{0}", Own().CID);
    Preferences::SetInt(wild, 9);

    const auto loaded = Reloaded();
    EXPECT_THAT(Order(*loaded), ElementsAre(1, 6, 3, 4, 5, 2));
    EXPECT_EQ(loaded->m_AutoSettingList[0].GetHpConditionPercent(), 1);
    EXPECT_EQ(loaded->m_AutoSettingList[1].GetHpConditionPercent(), 0.2f);
    EXPECT_EQ(Preferences::GetInt(wild), 4);
    EXPECT_EQ(Preferences::GetInt(Format("AutoSettings_C_5_{0}", Own().CID)), 2);
}

TEST_F(AutoSettingsTest, EmptiedSlotMovesBehindFilledOnes) {
    Enter({});
    GivePetSkills(2);
    Settings().Rearrange(2);
    EXPECT_THAT(Order(*Reloaded()), ElementsAre(1, 2, 5, 3, 4, 6));
}

TEST_F(AutoSettingsTest, WindowSetsPrioritiesAndConditionsOfSkills) {
    Enter({});
    GivePetSkills(1);
    OrvaneUIManager::OpenUIControl(std::make_shared<Game_Popup_AutoSetting>());
    Wait(4);
    Picture("auto_settings");
    EXPECT_EQ(Read("Pets/Holder"), "Priority 1 HP 100%");

    Tap("Pets/m_btnHpCondition");
    Tap("Priority 5");
    EXPECT_FALSE(Sees("HP 20%"));
    EXPECT_EQ(Read("Job/m_PriorityPopup"), "1 2 3");
    Picture("auto_settings_priority", {"Job"});
    Tap("rank1");
    EXPECT_EQ(Read("Pets/m_btnPriority"), "Priority 5");
    EXPECT_FALSE(CanTap("rank1"));

    Tap("Pets/m_btnHpCondition");
    Picture("auto_settings_hp", {"Pets"});
    Tap("HP 60%");
    EXPECT_EQ(Read("Pets/Holder"), "Priority 5 HP 60%");
    Tap("CloseButton");
    Wait(0.5);
    Settings().m_AutoSettingList[0].DecreaseHpCondition(); // must also work after its window was closed
    const auto loaded = Reloaded();
    EXPECT_THAT(Order(*loaded), ElementsAre(5, 2, 3, 4, 1, 6));
    EXPECT_EQ(loaded->m_AutoSettingList[0].GetHpCondition(), 1);
}

TEST_F(AutoSettingsTest, PotionSettingsApplyImmediately) {
    Enter({});
    UserGameSettings::_AutoPotionPercent() = 53;
    OrvaneUIManager::OpenUIControl(UIControlType::GAME_POPUP_AUTOSETTING_WITH_POTION);
    Wait(4);
    Picture("auto_settings_potions");
    EXPECT_EQ(Read("autoPotionPercentText"), "53%");
    Tap("When/plusButton");
    EXPECT_EQ(UserGameSettings::_AutoPotionPercent(), 54);
    EXPECT_EQ(Preferences::GetInt("UserSettings_AutoPotionPercent"), 54);
    EXPECT_EQ(Read("usePotionCountAtOnceText"), "x1");
    EXPECT_FALSE(CanTap("HowMany/plusButton")) << "more needs a skill that he doesn't have";
    Tap("usePotionHelpButton");
    WaitFor(263656);
}

TEST_F(AutoSettingsTest, PotionSettingsFromTheMenuAreUsed) {
    Enter({.level = 10});
    CharacterManager::Instance()->MyStats()->RealStat().AddPotionCount = 1;
    const int potions = Own().hp_potion;
    Tap("Menu");
    Tap("System");
    Tap("Auto play");
    Wait(4);
    Tap("HowMany/plusButton");
    Tap("HowMany/plusButton");
    EXPECT_EQ(Read("usePotionCountAtOnceText"), "x2");
    Picture("auto_settings_from_menu");
    Back();
    Back();

    OnServer([](::User& user) { PlayedBy(user).hp = 10; });
    Me().playerHealth->SetHP(10);
    Wait(0.5);
    EXPECT_EQ(Own().hp_potion, potions - 2);
    Picture("auto_two_potions");

    Tap("Turn");
    Wait(1);
    Tap("Menu");
    Tap("System");
    Tap("Auto play");
    Tap(Target("HP 100%").Nth(0));
    Picture("auto_settings_portrait", {"Job", "Pets"});
    EXPECT_TRUE(CanTap("hp100"));
    Tap("HP 20%");
    EXPECT_TRUE(Sees("HP 20%"));
}
