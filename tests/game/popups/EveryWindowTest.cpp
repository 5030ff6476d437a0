#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/ScreenWrapper.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "sample/server/field/Veteran.h"
#include "tests/support/CoverAll.h"
#include "tests/support/FieldTest.h"
#include "tests/support/Legible.h"
#include "tests/support/ground/LoggedErrors.h"
#include "tests/support/ground/Sight.h"

#include <set>

using testing::SizeIs;

namespace {

using T = UIControlType;

class EveryWindowTest : public FieldTest {
protected:
    /// These close again when there is nothing to show: no guild, no gift, no offer, no new grade, no download.
    const std::set<const T*> mayBeEmpty{T::WINDOW_GUILD, T::WINDOW_GUILD_PARTICIPANT, T::GAME_POPUP_ATTENDANCE,
                                        T::GAME_POPUP_PACKAGEAD, T::GAME_POPUP_HOT_PACKAGE,
                                        T::GAME_POPUP_HOUSING_HOUSE_UPGRADE_RESULT, T::DiskSpaceAlertPopup,
                                        T::LV_UP_SPECIAL_REWARD_UI};
    /// These belong to a house, and complain of its absence as often as they like.
    const std::set<const T*> ofAHouse{
        T::GAME_POPUP_HOUSING_FURNITUREEDIT_UI, T::GAME_POPUP_HOUSING_SCREENCONTROL_UI,
        T::GAME_POPUP_HOUSING_FURNITURE_PLACING_UI, T::GAME_POPUP_HOUSING_EDITING_MODE, T::GAME_POPUP_HOUSING_EXPANSION,
        T::GAME_POPUP_HOUSING_DESC, T::GAME_POPUP_HOUSING_HOUSE_UPGRADE, T::GAME_POPUP_HOUSING_HOUSE_UPGRADE_PROGRESS};
};

/// Tables and guides name windows by number, so each row may be opened without more.
TEST_F(EveryWindowTest, OpensWithoutMoreOrIsRefusedWithOneError) {
    constexpr int mira = 7001; // who sells something
    Join(Veteran());
    LoggedErrors errors;
    for (const T& type : T::GetAll()) {
        SCOPED_TRACE(type.ToString());
        const auto window = OrvaneUIManager::OpenUIControl(&type, mira);
        const bool opened = bool(window);
        Wait(0.2);
        const bool isOpen = window && !window->isDestroyed();
        const auto logged = errors.Take();
        if (!ofAHouse.contains(&type)) {
            EXPECT_TRUE(isOpen == opened || mayBeEmpty.contains(&type)) << "it closed at once";
            EXPECT_THAT(logged, SizeIs(opened ? 0 : 1));
        }
        OrvaneUIManager::Instance()->CloseAllUIWithoutException();
        Wait(0.1);
    }
}

TEST_F(EveryWindowTest, FitsAnUprightScreen) {
    // A board and a sky that are larger than any screen, what is for the title or a lesson, and the chats, as the
    // screen folds for one and unfolds for the other.
    const std::set<const T*> others{T::WINDOW_ACCOUNT_BOARD, T::THIRD_GACHASHOP, T::WINDOW_CHARACTER_SELECT,
                                    T::COMMON_POPUP_LOGIN_BACKGROUND, T::TUTORIAL_POPUP_GAME_WORLD,
                                    T::PORTRAIT_CHATTING_POPUP_UI, T::PORTRAIT_CHATTING_CHANNEL_POPUP,
                                    T::GAME_POPUP_CHATTING};
    Join(Veteran());
    UseScreen(720, 1280);
    ScreenWrapper::SetMode(ScreenWrapper::ScreenMode::Portrait);
    Wait(1);
    LoggedErrors errors;
    for (const T& type : T::GetAll()) {
        if (others.contains(&type) || ofAHouse.contains(&type)) continue;
        const auto window = OrvaneUIManager::OpenUIControl(&type, 7001);
        Wait(0.6);
        if (window && !window->isDestroyed()) {
            EXPECT_THAT(Faults(), testing::IsEmpty()) << type.ToString();
            if (std::getenv("PICTURES")) Picture("every-upright-" + std::string(type.ToString()));
            const Legible sizes(window->Object());
            EXPECT_TRUE(sizes.Suffices()) << type.ToString() << ": " << testing::PrintToString(sizes);
        }
        OrvaneUIManager::Instance()->CloseAllUIWithoutException();
        Wait(0.1);
        errors.Take();
    }
}

/// What a window does over time, it does also after others have covered it.
class CoveredWindowTest : public EveryWindowTest, public testing::WithParamInterface<int> {
protected:
    /// What it says in the end, without its numbers, and whether the back key closes it.
    std::string Course(const T& type, bool isCovered) {
        const auto window = OrvaneUIManager::OpenUIControl(&type, 7001);
        Wait(0.2);
        if (isCovered && window && !window->isDestroyed()) CoverAll([this] { Wait(0.3); });
        Wait(1.5);
        std::string course;
        for (const Sight::Text& text : Sight::DrawnTexts())
            if (window && Sight::WindowOf(text.mesh->Object()) == &window->Object()) course += text.shown + "|";
        std::erase_if(course, [](char c) { return c >= '0' && c <= '9'; });
        Back();
        Wait(0.4);
        course += OrvaneUIManager::FindUIControlByUIView(&type) ? "open" : "closed";
        OrvaneUIManager::Instance()->CloseAllUIWithoutException();
        Wait(0.1);
        return course;
    }
};

TEST_P(CoveredWindowTest, GoesOnWhenItIsUncovered) {
    // One leads to the title, and for the other one has to be in a guild.
    const std::set<const T*> others{T::WINDOW_CHARACTER_SELECT, T::GAME_POPUP_GUILD_CONTROL};
    Join(Veteran());
    Course(*T::GAME_POPUP_MAIL, false); // its letters' month begins
    LoggedErrors errors;
    int index = 0;
    for (const T& type : T::GetAll()) {
        if (index++ % 4 != GetParam() || ofAHouse.contains(&type) || mayBeEmpty.contains(&type) ||
            others.contains(&type))
            continue;
        const std::string usual = Course(type, false);
        EXPECT_EQ(Course(type, true), usual) << type.ToString();
        errors.Take();
    }
}
INSTANTIATE_TEST_SUITE_P(Each, CoveredWindowTest, testing::Range(0, 4));

} // namespace
