// A monkey plays at random. It knows no window by name: it tries whatever a finger can reach, the least tried first.
//     MONKEY_SEED=7 MONKEY_DEEDS=2000 MONKEY_LOG=1 ./test playable 'Monkey*'
#include "engine/Numbers.h"
#include "engine/Rects.h"
#include "engine/device/Input.h"
#include "engine/device/KeyFinger.h"
#include "engine/device/OnScreenKeyboard.h"
#include "game/character/player/health/PlayerHealth.h"
#include "game/user/records/DCharSimpleInfo.h"
#include "game/world/GameSettingsManager.h"
#include "game/world/events/MapEventManager.h"
#include "ground/data/tables/items/ItemDataManager.h"
#include "ground/data/tables/maps/MAPEVENT.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/framework/windows/AndroidBackButtonManager.h"
#include "ground/ui/widgets/toolkit/Kit2dUIItem.h"
#include "tests/game/quest/QuestWorld.h"
#include "tests/support/Sight.h"

#include <iostream>
#include <random>

namespace {

int Setting(const char* name, int otherwise) {
    const char* value = std::getenv(name);
    return value ? std::atoi(value) : otherwise;
}

/// What the game logs by design when it is treated so.
constexpr const char* errorsByDesign[] = {
    "[GAME] : ",                      // the connection is lost
    "Request, Response match error.", // the map of a rejoin comes unasked
    "[ResponseDelay]",                // the player's answer to a reply that is overdue
};

/// Windows that must be answered, or end by themselves.
bool OutlastsBack(const UIControlType* type) {
    // The second step of a new name and the end of a stage wait for an answer, and a show of prizes for touches.
    using T = UIControlType;
    return type == T::GAME_POPUP_REBIRTH || type == T::NAME_CHANGE_POPUP || type == T::GAME_POPUP_GACHA_RESULT_UI ||
           type == T::UIEFFECT_POPUP_GACHA || type == T::WINDOW_EVENT_DUNGEON_RESULT ||
           AndroidBackButtonManager::isInExceptList(type->Key);
}

class MonkeyTest : public QuestWorld {
protected:
    MonkeyTest() {
        std::cout << "MONKEY_SEED=" << seed << std::endl;
        Random::SetSeed(static_cast<uint64_t>(seed));
        for (const char* each : errorsByDesign) AllowError(each);
        Windows().OnUIListChange.Add(nullptr, [this] {
            for (const auto& each : OpenWindows()) visited.emplace(each->Object().name, lastButton);
        });
    }

    /// Of any job, with something of many kinds in the bag.
    Hero AnyHero() {
        Hero hero{.job = static_cast<uint8_t>(1 + Roll(4)), .gender = static_cast<uint8_t>(1 + Roll(2)),
                  .level = OneOf<int16_t>({1, 10, 30, 80}), .map = OneOf({101, 101, 102, 103}),
                  .gold = OneOf({0, 500, 1'000'000}), .firstVisits = Roll(2) == 0};
        std::set<const ItemType*> kinds;
        for (const ItemGameData& item : ItemDataManager::Instance()->Items())
            if (Roll(3) > 0 && kinds.insert(item.m_eItemType()).second) hero.items.push_back({item.m_nId});
        return hero;
    }

    void DoSomething() {
        struct Deed {
            int weight;
            void (MonkeyTest::*perform)();
        };
        static constexpr Deed deeds[] = {
            {100, &MonkeyTest::TapAButton},
            {12, &MonkeyTest::TapTwice},
            {8, &MonkeyTest::TapTwoAtOnce},
            {6, &MonkeyTest::HoldAButton},
            {8, &MonkeyTest::TapAnywhere},
            {12, &MonkeyTest::Drag},
            {3, &MonkeyTest::TurnTheWheel},
            {12, &MonkeyTest::HoldKeys},
            {10, &MonkeyTest::PressBack},
            {5, &MonkeyTest::BackOutOfAll},
            {6, &MonkeyTest::Idle},
            {1, &MonkeyTest::LeaveTheApp},
            {10, &MonkeyTest::MeetSomeone},
            {3, &MonkeyTest::WinAFight},
            {1, &MonkeyTest::Fall},
            {2, &MonkeyTest::GetCompany},
            {6, &MonkeyTest::SlowTheLine},
            {2, &MonkeyTest::CutTheLine},
        };
        int lot = Roll(std::accumulate(deeds, std::end(deeds), 0, [](int sum, Deed d) { return sum + d.weight; }));
        const Deed* deed = std::ranges::find_if(deeds, [&](Deed each) { return (lot -= each.weight) < 0; });
        (this->*deed->perform)();
        if (OnScreenKeyboard::Visible() && Roll(4) > 0) TypeSomething();
        if (lagsFor > 0 && --lagsFor == 0) CatchUp();
        Step(OneOf({0.03, 0.1, 0.3}));
        FindBack();
        // Chance alone would seldom try the key on a rare window.
        const auto open = OpenWindows();
        if (!open.empty() && !backedOutOf.contains(open.back()->UIType) && Roll(2) == 0) BackOutOfAll();
    }

    /// The key closes all that it may, and then the character can be steered.
    void BackOutOfAll() {
        CatchUp();
        Note("backs out of all");
        for (const auto& each : OpenWindows()) backedOutOf.insert(each->UIType);
        const auto isThrough = [&] {
            const auto open = OpenWindows();
            return !IsPlaying() || open.empty() || std::ranges::any_of(open, OutlastsBack, &OrvaneUIControl::UIType);
        };
        for (int presses = 0; presses < 40 && !isThrough(); presses++) Back();
        if (!isThrough()) ADD_FAILURE() << "back doesn't close " << OpenWindows().back()->UIType->Value << Trail();
        const auto isStuck = [&] { return IsPlaying() && (Masked() || (OpenWindows().empty() && !CanTap("Jump"))); };
        for (int i = 0; i < 50 && isStuck(); i++) Step(0.2);
        if (isStuck()) ADD_FAILURE() << "the controls don't come back: " << WhyNot("Jump") << Trail();
    }

    void ExpectNoErrors() {
        for (const std::string& error : LoggedErrors().Take())
            if (reported.insert(error).second) ADD_FAILURE() << "logged: " << error << Trail();
    }

    const int seed = Setting("MONKEY_SEED", 1);
    int cid = 0;
    std::map<std::string, std::string> visited; // windows, with the button after which each first opened

private:
    // ---- Fingers and keys

    void TapAButton() { Down(AButton("taps")), Lift(); }
    void TapTwice() {
        const Vector2 place = AButton("taps twice");
        Down(place), Lift(), Down(place), Lift();
    }
    void TapTwoAtOnce() {
        const Vector2 first = AButton("puts one finger on"), second = AButton("and another on");
        Down(first), Press(second, 1);
        Input::Feed({1, Touch::Phase::Ended, CenterOf(Sight::WholeScreen()) + second * Sight::LayoutPixel()});
        Lift();
    }
    void HoldAButton() { Down(AButton("holds")), Pass(OneOf({0.6, 1.5})), Lift(); }
    void TapAnywhere() { Note("taps anywhere"), Down(Anywhere()), Lift(); }
    void Drag() {
        const Vector2 from = AButton("drags"), way = (Anywhere() - from) * OneOf({0.1f, 0.3f, 1.0f});
        Down(from);
        for (const float part : {0.3f, 0.6f, 1.0f}) Move(from + way * part);
        Pass(OneOf({0.0, 0.5})), Lift();
    }
    void TurnTheWheel() {
        const Vector2 pixel = CenterOf(Sight::WholeScreen()) + AButton("turns the wheel over") * Sight::LayoutPixel();
        Input::Feed(Input::Wheel{OneOf({-20.0f, -1.0f, 1.0f, 20.0f}), pixel});
    }
    void HoldKeys() {
        const std::string way = OneOf({"Left", "Right", "Up", "Down"}), other = OneOf({"Space", "X", "X", "1", "2"});
        Note("holds " + way + " and " + other);
        KeyFinger::Feed(way, true), Pass(0.3), KeyFinger::Feed(other, true), Pass(OneOf({0.1, 1.0}));
        KeyFinger::Feed(way, false), KeyFinger::Feed(other, false);
    }
    void TypeSomething() {
        const std::string text = OneOf<std::string>({"", " ", "Rowan", "7", "-1", "99999999999999999999", "{0} %s",
                                                     "[b][#ff0000]\\", "'; --", "한글 😀", std::string(300, 'W')});
        Note("types " + text.substr(0, 30));
        OnScreenKeyboard::Type(text), Step(0.03);
        using enum OnScreenKeyboard::Key;
        OnScreenKeyboard::Press(OneOf({Enter, Enter, Backspace, Cancel}));
    }
    void PressBack() { Note("presses back"), Back(); }
    void Idle() {
        const double seconds = OneOf({1.0, 1.0, 3.0, 3.0, 70.0}); // the last outlasts the time-outs
        Note(Format("waits {0} s", seconds));
        for (int i = 0; i < 20; i++) Step(seconds / 20);
    }
    void LeaveTheApp() { Note("leaves the app"), Engine::SetPaused(true), Step(2), Engine::SetPaused(false); }

    // ---- What chance alone would hardly ever lead to

    void WinAFight() {
        if (!IsPlaying() || lagsFor > 0) return;
        Note("wins a fight"), Kill(OneOf({Slime, Bee}), 5);
    }
    void Fall() {
        if (!IsPlaying() || lagsFor > 0 || Me().characterState->isDying || Map() == 101) return;
        Note("falls");
        OnServer([](::User& user) { PlayedBy(user).hp = 0; });
        Me().playerHealth->SetHP(0), Me().playerHealth->StartPlayDeath();
    }
    void GetCompany() {
        if (!IsPlaying()) return;
        Note("gets company");
        const Vector2 at = PixelOf(Me());
        company.emplace(server, Hero{.name = "Isa" + std::to_string(trail.size()), .map = Map(),
                                     .x = static_cast<int>(at.x) + 40, .y = static_cast<int>(at.y)});
    }
    void MeetSomeone() {
        if (!IsPlaying() || Masked() || !OpenWindows().empty() || Own().HP <= 0) return TapAButton();
        std::vector<const MAPEVENT*> events;
        MapEventManager::Instance()->GetCurrMapEvent([&](const MAPEVENT& each) {
            if (each.RectTop > 0 && MapEventManager::CheckRequireMapEvent(each, false)) events.push_back(&each);
            return false;
        });
        if (events.empty()) return;
        const MAPEVENT& event = *events[static_cast<size_t>(Roll(static_cast<int>(events.size())))];
        Note("meets map event " + std::to_string(event.No));
        MapEventManager::Instance()->runMapEvent(event);
    }

    // ---- Aiming

    void DeclineToQuit() {
        for (const auto& popup : OpenPopups())
            if (popup->msg->Text() == Text(261492)) popup->OnNoClickEvent();
    }
    void Down(Vector2 place) { DeclineToQuit(), Press(place); }

    Vector2 Anywhere() {
        const Rect screen = Sight::WholeScreen();
        return Vector2{screen.width * (Share() - 0.5f), screen.height * (Share() - 0.5f)} / Sight::LayoutPixel();
    }

    Vector2 AButton(const std::string& deed) {
        DeclineToQuit();
        std::multimap<float, std::pair<std::string, Ref<Kit2dUIItem>>> byTurn;
        for (const auto& item : Scene::FindAll<Kit2dUIItem>()) {
            const std::string path = Sight::PathOf(item->Object());
            byTurn.emplace(static_cast<float>(tried[path] + 1) * (0.2f + Share()), std::pair(path, item));
        }
        for (const auto& [turn, candidate] : byTurn) {
            const auto& [path, item] = candidate;
            const Rect area = Overlap(Sight::TouchArea(*item), Sight::WholeScreen());
            const Vector2 pixel{area.x + area.width * Share(), area.y + area.height * Share()};
            if (!HasArea(area) || Kit2dUIManager::ItemAt(pixel) != item) continue;
            // While a window has something new, the way to it counts as untried.
            const auto window = Sight::WindowOf(item->Object());
            if (tried[path]++ == 0 && window && visited.contains(window->name)) tried[visited[window->name]] = 0;
            lastButton = path;
            Note(deed + " " + path);
            return (pixel - CenterOf(Sight::WholeScreen())) / Sight::LayoutPixel();
        }
        return Note(deed + " nothing"), Anywhere();
    }

    // ---- The connection

    void SlowTheLine() {
        Note("finds the line slow");
        lagsFor = 2 + Roll(4);
        OnServer([](::User& user) { user.Lag(); });
    }
    void CatchUp() {
        lagsFor = 0;
        OnServer([](::User& user) { user.CatchUp(); });
    }
    /// With the request of a last tap under way, if it made one.
    void CutTheLine() {
        if (Net().NetState() != NetworkStateType::InGame) return;
        SlowTheLine(), TapAButton();
        const auto socket = Net().socketInfoDatas.Find(eSocketType::GAME);
        if (!socket) return;
        const std::string reason = OneOf({"cut", "cut", "idle", "kick"});
        Note("loses the connection: " + reason);
        server.Do([&, token = socket->serverClient.SessionToken()](World& world) {
            const auto own = std::ranges::find(world.users, token, &::User::token);
            own->ShowOut(reason);
            if (reason == "cut") world.users.erase(own); // before it can say so
        });
        ASSERT_TRUE(UntilInNoTime([&] { return !socket; }));
        PressBack(), TapAButton();
    }

    /// It waits for a new connection, and doesn't stay long in the lobby or at the title, which is blank here.
    void FindBack() {
        const auto isConnecting = [] {
            return Net().NetState() == NetworkStateType::Game_Server && OpenPopups().empty();
        };
        ASSERT_TRUE(Until([&] { return !isConnecting(); })) << Trail();
        const bool isIn = Net().NetState() == NetworkStateType::InGame;
        awayFor = IsPlaying() ? 0 : awayFor + 1;
        ASSERT_FALSE(isIn && awayFor > 60 && OpenPopups().empty()) << "the game doesn't go on" << Trail();
        if (isIn || (awayFor < 20 && Net().NetState() != NetworkStateType::None)) return;
        Note("signs in again");
        Net().Execute_RestartApp(eNetworkConnectType::DEFAULT);
        ASSERT_TRUE(UntilScene(GameScene::Login));
        SignIn();
        Hub().SendJoinGameMap(Listed(cid));
        Settle();
        int map = 0;
        OnServer([&](::User& user) { map = PlayedBy(user).map; });
        UntilPlaying(map);
    }

    // ---- What it knows

    static OrvaneUIManager& Windows() { return *OrvaneUIManager::Instance(); }
    static std::vector<Ref<OrvaneUIControl>> OpenWindows() {
        std::vector<Ref<OrvaneUIControl>> open;
        for (const auto list : {UIPriorType::normal, UIPriorType::high, UIPriorType::system})
            for (const auto& each : Windows().ItemList(list))
                if (each && each->Object().ActiveInScene()) open.push_back(each);
        return open;
    }
    static int Map() { return GameSettingsManager::Instance()->CurCurMapData()->MapIndex; }
    static bool IsPlaying() {
        return Net().NetState() == NetworkStateType::InGame && !Net().isReconnnecting &&
               !NetworkManager::isGameLoading() && !GameSettingsManager::Instance()->IsDuringMapProcess() &&
               CharacterManager::Instance()->PlayerCharacter();
    }

    void Pass(double seconds) {
        for (; seconds > 0.01; seconds -= 0.1) Step(0.1);
    }
    int Roll(int sides) { return static_cast<int>(dice() % static_cast<unsigned>(sides)); }
    float Share() { return (static_cast<float>(Roll(1000)) + 0.5f) / 1000; }
    template <class T>
    T OneOf(std::initializer_list<T> choices) {
        return choices.begin()[Roll(static_cast<int>(choices.size()))];
    }

    void Note(const std::string& deed) {
        trail.push_back(std::to_string(trail.size()) + " " + deed);
        if (Setting("MONKEY_LOG", 0)) std::cout << trail.back() << std::endl;
    }
    std::string Trail() const {
        std::string told = "\nwith MONKEY_SEED=" + std::to_string(seed) + ", after";
        for (size_t i = trail.size() - std::min<size_t>(trail.size(), 8); i < trail.size(); i++)
            told += "\n  " + trail[i];
        return told;
    }

    std::mt19937 dice{static_cast<unsigned>(seed)};
    std::map<std::string, int> tried; // by the button's path
    std::string lastButton;
    std::set<const UIControlType*> backedOutOf;
    std::optional<FieldBot> company;
    std::vector<std::string> trail;
    std::set<std::string> reported;
    int lagsFor = 0, awayFor = 0; // deeds
};

TEST_F(MonkeyTest, NothingBreaksAndBackAlwaysLeadsOut) {
    Join(AnyHero());
    cid = Own().CID;
    for (int left = Setting("MONKEY_DEEDS", 400); left > 0 && !HasFatalFailure(); left--) {
        DoSomething();
        ExpectNoErrors();
        ASSERT_FALSE(Engine::QuitAsked());
    }
    BackOutOfAll();
    std::cout << "It saw";
    for (const auto& [window, button] : visited) std::cout << ' ' << window;
    std::cout << std::endl;
    EXPECT_GE(visited.size(), 10u);
}

} // namespace
