#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/ScreenWrapper.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "sample/server/field/Veteran.h"
#include "tests/features/housing/HouseWorld.h"
#include "tests/support/CoverAll.h"
#include "tests/support/Legible.h"
#include "tests/support/ground/LoggedErrors.h"
#include "tests/support/ground/Sight.h"

#include <regex>
#include <set>

using testing::SizeIs;

namespace {

using T = UIControlType;

class EveryWindowTest : public FieldTest {
protected:
    /// These windows close again if they have nothing to show: no guild, gift, offer, new grade or download.
    const std::set<const T*> mayBeEmpty{T::WINDOW_GUILD, T::WINDOW_GUILD_PARTICIPANT, T::GAME_POPUP_ATTENDANCE,
                                        T::GAME_POPUP_PACKAGEAD, T::GAME_POPUP_HOT_PACKAGE,
                                        T::GAME_POPUP_HOUSING_HOUSE_UPGRADE_RESULT, T::DiskSpaceAlertPopup,
                                        T::LV_UP_SPECIAL_REWARD_UI};
    /// These windows need a house, and may log any number of errors without one.
    const std::set<const T*> ofAHouse{
        T::GAME_POPUP_HOUSING_FURNITUREEDIT_UI, T::GAME_POPUP_HOUSING_SCREENCONTROL_UI,
        T::GAME_POPUP_HOUSING_FURNITURE_PLACING_UI, T::GAME_POPUP_HOUSING_EDITING_MODE, T::GAME_POPUP_HOUSING_EXPANSION,
        T::GAME_POPUP_HOUSING_DESC, T::GAME_POPUP_HOUSING_HOUSE_UPGRADE, T::GAME_POPUP_HOUSING_HOUSE_UPGRADE_PROGRESS};
};

/// Tables and guides open windows by number, so each window must open without further data.
TEST_F(EveryWindowTest, OpensWithoutDataOrIsRefusedWithOneError) {
    constexpr int mira = 7001; // any NPC with a shop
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
            EXPECT_TRUE(isOpen == opened || mayBeEmpty.contains(&type)) << "the window closed at once";
            EXPECT_THAT(logged, SizeIs(opened ? 0 : 1));
        }
        OrvaneUIManager::Instance()->CloseAllUIWithoutException();
        Wait(0.1);
    }
}

TEST_F(EveryWindowTest, FitsAnUprightScreen) {
    // Windows that are intentionally larger than the screen, those of the title and of tutorials, and the chats, which
    // change the screen's mode.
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

/// Over a slow connection, a list that is still loading must not claim that there is nothing.
TEST_F(EveryWindowTest, SaysThatAListIsEmptyOnlyOnceItHasLoaded) {
    const auto claims = [] {
        std::set<std::string> found;
        for (const Sight::Text& text : Sight::DrawnTexts()) // the sign that the game is loading covers all windows
            if (std::regex_search(text.shown, std::regex("^(No |Nobody |Nothing |There is no|You have no)")))
                found.insert(text.shown);
        return found;
    };
    Join(Veteran());
    LoggedErrors errors;
    for (const T& type : T::GetAll()) {
        if (ofAHouse.contains(&type)) continue;
        OnServer([](::User& user) { user.Lag(); });
        OrvaneUIManager::OpenUIControl(&type, 7001);
        Wait(0.6);
        const auto early = claims();
        OnServer([](::User& user) { user.CatchUp(); });
        Wait(0.6);
        EXPECT_THAT(claims(), testing::IsSupersetOf(early)) << type.ToString();
        OrvaneUIManager::Instance()->CloseAllUIWithoutException();
        Wait(0.1);
        errors.Take();
    }
}

/// On a desktop, the player can change the game's shape while a window is open.
class ReshapedWindowTest : public EveryWindowTest, public testing::WithParamInterface<int> {
protected:
    /// The window's texts, without numbers, and where they are.
    using Look = std::vector<std::pair<std::string, Rect>>;

    Look Open(const T& type, const std::function<void()>& meanwhile) {
        const auto window = OrvaneUIManager::OpenUIControl(&type, 7001);
        Wait(0.5);
        meanwhile();
        Wait(0.5);
        Look look;
        for (auto& [mesh, text, rect] : Sight::DrawnTexts()) {
            std::erase_if(text, [](char c) { return c >= '0' && c <= '9'; });
            if (window && mesh->Object().IsBelow(window->Object())) look.emplace_back(text, rect);
        }
        OrvaneUIManager::Instance()->CloseAllUIWithoutException();
        Wait(0.1);
        return look;
    }
};

MATCHER(AreAlike, "") {
    const auto& [textA, a] = std::get<0>(arg);
    const auto& [textB, b] = std::get<1>(arg);
    const float most = std::max(
        {std::abs(a.x - b.x), std::abs(a.y - b.y), std::abs(a.Right() - b.Right()), std::abs(a.Top() - b.Top())});
    *result_listener << "\"" << textA << "\" and \"" << textB << "\" are " << most << " pixels apart";
    return textA == textB && most < 3;
}

TEST_P(ReshapedWindowTest, LooksAsIfOpenedInItsNewShape) {
    // the chats' windows close, or depend on the screen's mode
    const std::set<const T*> others{T::WINDOW_CHARACTER_SELECT, T::PORTRAIT_CHATTING_POPUP_UI,
                                    T::PORTRAIT_CHATTING_CHANNEL_POPUP, T::CHATTING_CHANNEL_POPUP};
    constexpr std::pair<int, int> shapes[] = {{960, 720}, {1800, 720}, {720, 960}, {720, 1800}};
    const std::pair shape = shapes[GetParam()];
    const bool upright = shape.second > shape.first;
    const auto useUsual = [&] { upright ? UseScreen(720, 1280) : UseScreen(1280, 720); };
    Join(Veteran());
    useUsual();
    if (upright) ScreenWrapper::SetMode(ScreenWrapper::ScreenMode::Portrait);
    Open(*T::GAME_POPUP_MAIL, [] {}); // starts the month for which letters are kept
    LoggedErrors errors;
    int index = 0;
    for (const T& type : T::GetAll()) {
        if (index++ % 4 != GetParam() || ofAHouse.contains(&type) || others.contains(&type)) continue;
        const Look reshaped = Open(type, [&] { UseScreen(shape.first, shape.second); });
        EXPECT_THAT(reshaped, testing::Pointwise(AreAlike(), Open(type, [] {}))) << type.ToString();
        useUsual();
        errors.Take();
    }
}
INSTANTIATE_TEST_SUITE_P(Each, ReshapedWindowTest, testing::Range(0, 4));

/// A window must do the same over time even if it was covered by others in the meantime.
class CoveredWindowTest : public EveryWindowTest, public testing::WithParamInterface<int> {
protected:
    /// Returns the window's final texts, without numbers, and whether the back key closes it.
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

TEST_P(CoveredWindowTest, ContinuesWhenUncovered) {
    // The first window leads to the title, and the second one needs a guild.
    const std::set<const T*> others{T::WINDOW_CHARACTER_SELECT, T::GAME_POPUP_GUILD_CONTROL};
    Join(Veteran());
    Course(*T::GAME_POPUP_MAIL, false); // opening the mail starts the month for which letters are kept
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

/// A player may visit a house from several windows, while any others are open. They close when the next house is
/// already there, but isn't built yet.
class LeftWindowTest : public HouseWorld {};

TEST_F(LeftWindowTest, ClosesWithoutATraceInTheNextHouse) {
    Hero hero = Veteran();
    hero.more = [more = hero.more](::User& user, OwnedCharacter& own) {
        if (more) more(user, own);
        House::Of(user).Buy(50001);
    };
    Join(hero);
    GoHome();
    LoggedErrors errors;
    for (const T& type : T::GetAll()) {
        OrvaneUIManager::OpenUIControl(&type, 7001);
        Step(0.03);
    }
    errors.Take();
    constexpr int neighbour = 900'000;
    HouseCommands::EnterHouse(neighbour, neighbour, "");
    UntilHome();
    EXPECT_FALSE(Home().isMyHouse());
    EXPECT_THAT(errors.Take(), testing::IsEmpty());
    for (const auto& popup : OpenPopups()) popup->Close(); // some windows ask for a guild's data when they close
    Wait(0.2);
    EXPECT_TRUE(CanTap("Jump")) << WhyNot("Jump");
    EXPECT_TRUE(CanTap("Like")) << WhyNot("Like");
}

} // namespace
