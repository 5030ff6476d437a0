/*
 * Opens the settings from a house and from a dungeon and checks that just the page about fighting
 * can be used there. The shared checks are in a template over the fixture that supplies the world,
 * so each place adds only its own way in and the button to tap. A last test checks that leaving a
 * dungeon closes the window.
 */
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "sample/server/field/Veteran.h"
#include "tests/features/dungeon/party/DungeonTest.h"
#include "tests/features/housing/HouseWorld.h"

// Outside the field, only the page with the combat settings is available.

template <class World>
class ReducedSettingsTest : public World {
protected:
    static bool IsOpen() { return bool(OrvaneUIManager::FindUIControlByUIView(UIControlType::GAME_POPUP_SETTING)); }
    // Expects the window to be opening already and closes it again at the end. The base class
    // depends on the template's parameter, so its members are found only through "this".
    void ExpectFightOnly(const std::string& picture) {
        this->Wait(0.5);
        ASSERT_TRUE(IsOpen());
        EXPECT_TRUE(this->Sees("Others' damage"));
        for (const char* tab : {"GameTab", "SupportTab", "AccountTab"}) EXPECT_FALSE(this->CanTap(tab)) << tab;
        this->Tap("m_otherDamageBtn/Switch");
        this->Picture(picture);
        this->Back();
        this->Wait(0.3);
        EXPECT_FALSE(IsOpen());
    }
};

class SettingsInTheHouse : public ReducedSettingsTest<HouseWorld> {};
TEST_F(SettingsInTheHouse, OpenFromItsMenu) {
    EnterFurnished({});
    Tap("HousingSceneUI/Menu/Settings");
    ExpectFightOnly("settings_house");
}

class SettingsInTheDungeon : public ReducedSettingsTest<PartyDungeonTest> {};
TEST_F(SettingsInTheDungeon, OpenFromItsButton) {
    Join(Veteran());
    Wait(1);
    GoInto(14001);
    Tap("Start");
    UntilState(State::STAGE_PLAYING);
    Wait(2);
    Tap("m_settingBtn");
    ExpectFightOnly("settings_dungeon");
}

TEST_F(SettingsInTheDungeon, CloseAtItsEndEvenAfterEnteringFromAHouse) {
    Hero hero = Veteran();
    // Keeps a copy of the veteran's own setup and runs it first; assigning a new function alone
    // would lose what it gives. The house is bought so that there is one to enter.
    hero.more = [give = hero.more](::User& user, OwnedCharacter& character) {
        give(user, character);
        House::Of(user).Buy(50001);
    };
    Join(hero);
    Wait(3);
    HouseCommands::EnterHouse(AccountDataManager::Instance()->UserID, Own().CID, "");
    ASSERT_TRUE(UntilScene(GameScene::House));
    Wait(5);
    GoInto(14001);
    Tap("Start");
    UntilState(State::STAGE_PLAYING);
    Wait(2);
    Tap("m_settingBtn");
    Wait(0.5);
    ASSERT_TRUE(IsOpen());
    DungeonCommands::ExitMultiDungeon();
    // The hero came from a house but returns to map 101, and the window opened in the dungeon must
    // not come along.
    UntilPlaying(101);
    EXPECT_FALSE(IsOpen());
}
