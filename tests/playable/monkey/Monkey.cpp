#include "tests/playable/monkey/Monkey.h"

#include "engine/Numbers.h"
#include "engine/Rects.h"
#include "engine/device/Input.h"
#include "engine/device/KeyFinger.h"
#include "engine/device/OnScreenKeyboard.h"
#include "game/character/player/health/PlayerHealth.h"
#include "game/menu/BFMenuUI.h"
#include "game/travel/MapEventManager.h"
#include "game/world/GameSettingsManager.h"
#include "ground/data/tables/maps/MAPDATA.h"
#include "ground/data/tables/maps/MapDataManager.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/framework/windows/AndroidBackButtonManager.h"
#include "ground/ui/widgets/controls/CustomInputText.h"
#include "ground/ui/widgets/toolkit/Kit2dUIItem.h"
#include "tests/playable/monkey/Understood.h"
#include "tests/support/Possessions.h"
#include "tests/support/ground/Mutated.h"
#include "tests/support/ground/Sight.h"
#include "user/records/DCharSimpleInfo.h"

#include <iostream>
#include <sanitizer/common_interface_defs.h>

namespace {

/// Errors that the game is meant to log during such a test.
constexpr const char* errorsByDesign[] = {
    "[GAME] : ",                    // the connection was lost
    "[ResponseDelay]",              // the player's choice when a reply is overdue
    "Facebook Initialized Error!!", // the service's app isn't installed
};

/// Windows that the back key doesn't close, because they need an answer or close automatically.
bool OutlastsBack(const UIControlType* type) {
    // The second step of a name change, the end of a stage, and the question whether to leave a party's room need an
    // answer, a proposal closes after half a minute, and an animation of prizes needs taps.
    using T = UIControlType;
    return type == T::GAME_POPUP_REBIRTH || type == T::NAME_CHANGE_POPUP || type == T::GAME_POPUP_GACHA_RESULT_UI ||
           type == T::UIEFFECT_POPUP_GACHA || type == T::THIRD_GACHA_RESULT || type == T::WINDOW_EVENT_DUNGEON_RESULT ||
           type == T::GAME_POPUP_PROPOSE_REQUEST || type == T::WINDOW_DUNGEON_WAITING_ROOM ||
           type == T::WINDOW_CROP_DUNGEON_WAITING_ROOM || AndroidBackButtonManager::isInExceptList(type->Key);
}

OrvaneUIManager& Windows() { return *OrvaneUIManager::Instance(); }

std::vector<Ref<OrvaneUIControl>> OpenWindows() {
    std::vector<Ref<OrvaneUIControl>> open;
    for (const auto list : {UIPriorType::normal, UIPriorType::high, UIPriorType::system})
        for (const auto& each : Windows().ItemList(list))
            if (each && each->Object().ActiveInScene()) open.push_back(each);
    return open;
}

int Map() { return GameSettingsManager::Instance()->CurCurMapData()->MapIndex; }

bool IsPlaying() {
    const auto net = NetworkManager::Instance();
    return net->NetState() == NetworkStateType::InGame && !net->isReconnnecting && !NetworkManager::isGameLoading() &&
           !GameSettingsManager::Instance()->IsDuringMapProcess() && CharacterManager::Instance()->PlayerCharacter();
}

/// Whether a player who signs in can start on this map.
bool IsOutside(int mapIndex) {
    const MAPDATA* map = MapDataManager::Instance()->GetMAPData(mapIndex / 100, mapIndex % 100, {});
    return map && (map->eMapInfoType == MapInfoType::FIELD || map->eMapInfoType == MapInfoType::SAFETY_ZONE);
}

std::function<void()> tellOfCrash;

} // namespace

int Monkey::Setting(const char* name, int otherwise) {
    const char* value = std::getenv(name);
    return value ? std::atoi(value) : otherwise;
}

Monkey::Monkey(int seed, std::optional<ProjectType> edition)
    : InTurns(static_cast<uint64_t>(seed), {edition, true}), seed(seed), dice(static_cast<unsigned>(seed)),
      noise(static_cast<unsigned>(seed)) {
    for (const char* each : errorsByDesign) AllowError(each);
    if (edition) server.Do([=](World& world) { world.Of<Edition>() = Edition::Of(static_cast<int>(*edition)); });
    Windows().OnUIListChange.Add(nullptr, [this] {
        for (const auto& each : OpenWindows()) visited.emplace(each->Object().name, lastButton);
    });
    tellOfCrash = [this] { std::cout << "It crashed" << Told(40) << std::endl; };
    __sanitizer_set_death_callback([] {
        if (tellOfCrash) tellOfCrash();
    });
}

Monkey::~Monkey() { tellOfCrash = {}; }

void Monkey::Roam(int deeds, size_t placesAtMost) {
    try {
        const int garbled = garbledOneIn.exchange(0); // Begin needs correct replies
        Begin();
        garbledOneIn = garbled;
        places.resize(std::min(places.size(), placesAtMost));
        RoamOn(deeds);
    } catch (const std::exception& fault) {
        FAIL() << fault.what() << Told(40);
    }
}

void Monkey::RoamForDays(int days, int deeds) {
    try {
        Begin();
        for (int day = 0; day < days; day++) {
            for (int done = 0; done < deeds; done++) {
                DoSomething();
                ExpectNoErrors();
            }
            SleepOverIt();
        }
    } catch (const std::exception& fault) {
        FAIL() << fault.what() << Told(40);
    }
}

void Monkey::HearGarbledPushes() {
    isLiedTo = true;
    try {
        Begin();
        HearAll();
    } catch (const std::exception& fault) {
        FAIL() << fault.what() << Told(40);
    }
}

void Monkey::Begin() {
    Hero hero = Veteran();
    hero.gender = static_cast<uint8_t>(1 + Roll(2));
    hero.firstVisits = Roll(2) == 0;
    Join(hero);
    cid = Own().CID;
    ListPlaces();
}

void Monkey::RoamOn(int deeds) {
    const int between = std::max(3, deeds / static_cast<int>(places.size()));
    for (int done = 0; (done < deeds || !places.empty()) && !HasFatalFailure(); done++) {
        ASSERT_LT(done, 3 * deeds + 1000) << "it never gets to " << places.back().name << Told();
        done % between ? DoSomething() : GoSomewhereNew();
        ExpectNoErrors();
        if (done % 20 == 0) ExpectSamePossessions();
        ASSERT_FALSE(Engine::QuitAsked()) << Told();
    }
    BackOutOfAll();
    ExpectNoErrors();
    std::cout << "It saw";
    for (const auto& [window, button] : visited) std::cout << ' ' << window;
    std::cout << std::endl;
}

void Monkey::HearAll() {
    for (const Protocol& command : Protocol::Rows()) {
        if (command.type == Protocol::Client) continue;
        Note("hears command " + std::string(command.Key));
        const Record sound = Understood(&command, cid);
        for (int i = 0; i < 6 && Net().NetState() == NetworkStateType::InGame; i++) {
            Push(&command, Mutated(*sound, dice));
            Step(0.03);
        }
        const auto isLeftAlone = [] {
            return Net().NetState() == NetworkStateType::InGame && !IsPlaying() && OpenPopups().empty();
        };
        for (int i = 0; i < 1000 && isLeftAlone(); i++) Step(0.1); // a message may have started a map change
        ASSERT_FALSE(isLeftAlone()) << Told();
        FindBack();
        BackOutOfAll();
        ExpectNoErrors();
        ASSERT_FALSE(HasFatalFailure() || Engine::QuitAsked()) << Told();
    }
}

void Monkey::GarbleReplies(int oneIn) {
    isLiedTo = true;
    garbledOneIn = oneIn;
    server.Do([this](World& world) {
        for (auto& [command, answer] : world.answers)
            answer = [this, before = answer](::User& user, const Request& request, GSObject& reply) {
                before(user, request, reply);
                if (garbledOneIn && noise() % static_cast<unsigned>(garbledOneIn) == 0) reply = *Mutated(reply, noise);
            };
    });
}

void Monkey::DoSomething() {
    struct Deed {
        int weight;
        void (Monkey::*perform)();
    };
    static constexpr Deed deeds[] = {
        {100, &Monkey::TapAButton},
        {12, &Monkey::TapTwice},
        {8, &Monkey::TapTwoAtOnce},
        {6, &Monkey::HoldAButton},
        {8, &Monkey::TapAnywhere},
        {12, &Monkey::Drag},
        {3, &Monkey::TurnTheWheel},
        {12, &Monkey::HoldKeys},
        {10, &Monkey::PressBack},
        {5, &Monkey::BackOutOfAll},
        {6, &Monkey::Idle},
        {1, &Monkey::LeaveTheApp},
        {6, &Monkey::PassSomeone},
        {3, &Monkey::WinAFight},
        {1, &Monkey::Fall},
        {2, &Monkey::GetCompany},
        {6, &Monkey::SlowTheLine},
        {2, &Monkey::CutTheLine},
    };
    int lot = Roll(std::accumulate(deeds, std::end(deeds), 0, [](int sum, Deed d) { return sum + d.weight; }));
    const Deed* deed = std::ranges::find_if(deeds, [&](Deed each) { return (lot -= each.weight) < 0; });
    (this->*deed->perform)();
    if (OnScreenKeyboard::Visible() && Roll(4) > 0) TypeSomething();
    if (lagsFor > 0 && --lagsFor == 0) CatchUp();
    Step(OneOf({0.03, 0.1, 0.3}));
    FindBack();
    // Random actions alone would hardly ever press the back key in a rarely opened window.
    const auto open = OpenWindows();
    if (!open.empty() && !backedOutOf.contains(open.back()->UIType) && Roll(2) == 0) BackOutOfAll();
}

void Monkey::BackOutOfAll() {
    CatchUp();
    Note("backs out of all");
    for (const auto& each : OpenWindows()) backedOutOf.insert(each->UIType);
    const auto isThrough = [&] {
        const auto open = OpenWindows();
        return !IsPlaying() || open.empty() || std::ranges::any_of(open, OutlastsBack, &OrvaneUIControl::UIType);
    };
    for (int presses = 0; presses < 40 && !isThrough(); presses++) Back();
    if (!isThrough()) ADD_FAILURE() << "the back key doesn't close " << OpenWindows().back()->UIType->Value << Told();
    // In a house, the player can hide the controls with a button that stays.
    const auto canPlay = [&] { return CanTap("Jump") || CanTap("HousingSceneUI/Panel/Toggle"); };
    const auto isStuck = [&] { return IsPlaying() && (Masked() || (OpenWindows().empty() && !canPlay())); };
    // The game waits half a minute for a reply before it asks the player, and an unreadable one counts as missing.
    for (int i = 0; i < (isLiedTo ? 200 : 50) && isStuck(); i++) Step(0.2);
    if (isStuck()) ADD_FAILURE() << "the controls don't return: " << WhyNot("Jump") << Told();
}

void Monkey::ExpectNoErrors() {
    for (const std::string& error : LoggedErrors().Take()) {
        if (Setting("MONKEY_LOG", 0)) std::cout << "logged: " << error << std::endl;
        if (!isLiedTo && reported.insert(error).second) ADD_FAILURE() << "logged: " << error << Told();
    }
}

void Monkey::ExpectSamePossessions() {
    if (isLiedTo || lagsFor > 0 || !IsPlaying()) return;
    AskForPossessions();
    Wait(SlowLine());
    if (!IsPlaying()) return;
    Hub().ClearMonsterDeathInfo(); // counts the rewards of monsters whose death hasn't been shown yet
    Settle();
    const std::string token = Net().socketInfoDatas.Find(eSocketType::GAME)->serverClient.SessionToken();
    const std::string differences = Differences(ShownPossessions(), KeptPossessions(server, token));
    if (!differences.empty() && reported.insert(differences).second)
        ADD_FAILURE() << "client and server disagree:" << differences << Told(20);
}

// Touches and keys.

void Monkey::TapAButton() {
    Down(AButton("taps"));
    Lift();
}
void Monkey::TapTwice() {
    const Vector2 place = AButton("taps twice");
    Down(place);
    Lift();
    Down(place);
    Lift();
}
void Monkey::TapTwoAtOnce() {
    const Vector2 first = AButton("puts one finger on"), second = AButton("and another on");
    Down(first);
    Press(second, 1);
    Input::Feed({1, Touch::Phase::Ended, CenterOf(Sight::WholeScreen()) + second * Sight::LayoutPixel()});
    Lift();
}
void Monkey::HoldAButton() {
    Down(AButton("holds"));
    Pass(OneOf({0.6, 1.5}));
    Lift();
}
void Monkey::TapAnywhere() {
    Note("taps anywhere");
    Down(Anywhere());
    Lift();
}
void Monkey::Drag() {
    const Vector2 from = AButton("drags"), way = (Anywhere() - from) * OneOf({0.1f, 0.3f, 1.0f});
    Down(from);
    for (const float part : {0.3f, 0.6f, 1.0f}) Move(from + way * part);
    Pass(OneOf({0.0, 0.5}));
    Lift();
}
void Monkey::TurnTheWheel() {
    const Vector2 pixel = CenterOf(Sight::WholeScreen()) + AButton("turns the wheel over") * Sight::LayoutPixel();
    Input::Feed(Input::Wheel{OneOf({-20.0f, -1.0f, 1.0f, 20.0f}), pixel});
}
void Monkey::HoldKeys() {
    const std::string way = OneOf({"Left", "Right", "Up", "Down"}), other = OneOf({"Space", "X", "X", "1", "2"});
    Note("holds " + way + " and " + other);
    KeyFinger::Feed(way, true);
    Pass(0.3);
    KeyFinger::Feed(other, true);
    Pass(OneOf({0.1, 1.0}));
    KeyFinger::Feed(way, false);
    KeyFinger::Feed(other, false);
}
void Monkey::TypeSomething() {
    const std::string text = OneOf<std::string>({"", " ", "Rowan", "7", "-1", "99999999999999999999", "{0} %s",
                                                 "[b][#ff0000]\\", "'; --", "한글 😀", std::string(300, 'W')});
    Note("types " + text.substr(0, 30));
    OnScreenKeyboard::Type(text);
    Step(0.03);
    using enum OnScreenKeyboard::Key;
    OnScreenKeyboard::Press(OneOf({Enter, Enter, Backspace, Cancel}));
}
void Monkey::PressBack() {
    Note("presses back");
    Back();
}
void Monkey::Idle() {
    const double seconds = OneOf({1.0, 1.0, 3.0, 3.0, 70.0}); // the last one is longer than any timeout
    Note(Format("waits {0} s", seconds));
    for (int i = 0; i < 20; i++) Step(seconds / 20);
}
void Monkey::LeaveTheApp() {
    Note("leaves the app");
    Engine::SetPaused(true);
    Step(2);
    Engine::SetPaused(false);
}

// What random actions would hardly ever reach.

void Monkey::ListPlaces() {
    for (int entry = 1; !EnumName(MenuItemType{entry}).empty(); entry++)
        places.push_back({"the menu's " + std::string(EnumName(MenuItemType{entry})), 0,
                          [=] { BFMenuUI::OpenUI(MenuItemType{entry}); }});
    for (const MAPEVENT* each : MapDataManager::Instance()->NpcMapEventList)
        if (IsOutside(each->MapIndex()))
            places.push_back({Format("NPC {0} on map {1}", each->EventTypeID, each->MapIndex()), each->MapIndex(), [=] {
                                  if (MapEventManager::CheckRequireMapEvent(*each, false))
                                      MapEventManager::Instance()->runMapEvent(*each);
                              }});
    std::ranges::shuffle(places, dice);
    std::ranges::stable_sort(places, {}, &Place::map); // so that the map changes rarely
}

void Monkey::GoSomewhereNew() {
    const auto isFree = [&] {
        BackOutOfAll();
        return IsPlaying() && !Masked() && OpenWindows().empty() && Own().HP > 0;
    };
    if (places.empty()) return DoSomething();
    if (!isFree()) return Roll(4) > 0 ? DoSomething() : SignInAgain();
    const Place next = places.back();
    if (next.map ? next.map != Map() : !IsOutside(Map())) {
        SignInAgain(next.map ? next.map : 101);
        if (!isFree()) return;
    }
    places.pop_back();
    Note("goes to " + next.name);
    lastButton = next.name;
    next.enter();
    Step(0.3);
}

void Monkey::PassSomeone() {
    if (!IsPlaying() || Masked() || !OpenWindows().empty() || Own().HP <= 0) return TapAButton();
    std::vector<const MAPEVENT*> events;
    MapEventManager::Instance()->GetCurrMapEvent([&](const MAPEVENT& each) {
        if (each.RectTop > 0 && MapEventManager::CheckRequireMapEvent(each, false)) events.push_back(&each);
        return false;
    });
    if (events.empty()) return;
    const MAPEVENT& event = *events[static_cast<size_t>(Roll(static_cast<int>(events.size())))];
    Note("passes map event " + std::to_string(event.No));
    MapEventManager::Instance()->runMapEvent(event);
}

void Monkey::WinAFight() {
    if (!IsPlaying() || lagsFor > 0) return;
    Note("wins a fight");
    Kill(OneOf({Slime, Bee}), 5);
}
void Monkey::Fall() {
    if (!IsPlaying() || lagsFor > 0 || Me().characterState->isDying || Map() == 101 || !IsOutside(Map())) return;
    Note("falls");
    OnServer([](::User& user) { PlayedBy(user).hp = 0; });
    Me().playerHealth->SetHP(0);
    Me().playerHealth->StartPlayDeath();
}
void Monkey::GetCompany() {
    if (!IsPlaying() || !IsOutside(Map())) return;
    Note("gets company");
    const Vector2 at = PixelOf(Me());
    company.reset();
    bots = 0;
    Settle();
    const int garbled = garbledOneIn.exchange(0); // a bot needs correct replies
    company.emplace(server, Hero{.name = "Isa" + std::to_string(trail.size()), .map = Map(),
                                 .x = static_cast<int>(at.x) + 40, .y = static_cast<int>(at.y)});
    garbledOneIn = garbled;
    bots = 1;
    Settle();
}

// Aiming.

void Monkey::DeclineToQuit() {
    for (const auto& popup : OpenPopups())
        if (popup->msg->Text() == Text(261492)) popup->OnNoClickEvent();
}

Vector2 Monkey::Anywhere() {
    const Rect screen = Sight::WholeScreen();
    return Vector2{screen.width * (Share() - 0.5f), screen.height * (Share() - 0.5f)} / Sight::LayoutPixel();
}

Vector2 Monkey::AButton(const std::string& deed) {
    DeclineToQuit();
    std::multimap<float, std::pair<std::string, Ref<Kit2dUIItem>>> byTurn;
    for (const auto& item : Scene::FindAll<Kit2dUIItem>()) {
        const std::string path = Sight::PathOf(item->Object());
        const float patience = item->Object().Get<CustomInputText>() ? 0.2f : 1; // text fields are chosen more often
        byTurn.emplace(static_cast<float>(tried[path] + 1) * patience * (0.2f + Share()), std::pair(path, item));
    }
    for (const auto& [turn, candidate] : byTurn) {
        const auto& [path, item] = candidate;
        const Rect area = Overlap(Sight::TouchArea(*item), Sight::WholeScreen());
        const Vector2 pixel{area.x + area.width * Share(), area.y + area.height * Share()};
        if (!HasArea(area) || Kit2dUIManager::ItemAt(pixel) != item) continue;
        // A new button in a window makes the button that opens this window count as untried.
        const auto window = Sight::WindowOf(item->Object());
        if (tried[path]++ == 0 && window && visited.contains(window->name)) tried[visited[window->name]] = 0;
        lastButton = path;
        Note(deed + " " + path);
        return (pixel - CenterOf(Sight::WholeScreen())) / Sight::LayoutPixel();
    }
    Note(deed + " nothing");
    return Anywhere();
}

// The connection.

void Monkey::SlowTheLine() {
    Note("finds the line slow");
    lagsFor = 2 + Roll(4);
    OnServer([](::User& user) { user.Lag(); });
}
void Monkey::CatchUp() {
    lagsFor = 0;
    OnServer([](::User& user) { user.CatchUp(); });
}
/// Cuts the connection just after a tap, whose request may still be on its way.
void Monkey::CutTheLine() {
    if (Net().NetState() != NetworkStateType::InGame) return;
    SlowTheLine();
    TapAButton();
    const auto socket = Net().socketInfoDatas.Find(eSocketType::GAME);
    // The tap may already have ended the connection.
    if (!socket || socket->serverClient.IsUnderWay() || !socket->isConnected()) return;
    const std::string reason = OneOf({"cut", "cut", "idle", "kick"});
    Note("loses the connection: " + reason);
    server.Do([&, token = socket->serverClient.SessionToken()](World& world) {
        const auto own = std::ranges::find(world.users, token, &::User::token);
        if (own == world.users.end()) return;
        own->ShowOut(reason);
        if (reason == "cut") world.users.erase(own); // closes the connection before the server can send the reason
    });
    ASSERT_TRUE(Await([] { Net().socketInfoDatas.UpdateFunction(); }, [&] { return !socket; }));
    PressBack();
    TapAButton();
}

/// Waits for a new connection, and signs in again after a while in the lobby or at the title, which is blank here.
void Monkey::FindBack() {
    const auto isConnecting = [] { return Net().NetState() == NetworkStateType::Game_Server && OpenPopups().empty(); };
    ASSERT_TRUE(Until([&] { return !isConnecting(); })) << Told();
    const bool isIn = Net().NetState() == NetworkStateType::InGame;
    awayFor = IsPlaying() ? 0 : awayFor + 1;
    ASSERT_FALSE(isIn && awayFor > 60 && OpenPopups().empty()) << "the game doesn't continue" << Told();
    if (!isIn && (awayFor >= 20 || Net().NetState() == NetworkStateType::None)) SignInAgain();
}

void Monkey::SignInAgain(int map) {
    Note(map ? "signs in again, on map " + std::to_string(map) : "signs in again");
    const int garbled = garbledOneIn.exchange(0);
    CatchUp();
    Net().Execute_RestartApp(eNetworkConnectType::DEFAULT);
    ASSERT_TRUE(UntilScene(GameScene::Login));
    Return(map);
    garbledOneIn = garbled;
}

void Monkey::Return(int map) {
    SignIn();
    OnServer([&](::User& user) {
        OwnedCharacter& own = Belongings::Of(user).Character(cid);
        PlaceOutside(own);
        if (map) own.PlaceAtBase(map);
    });
    Hub().SendJoinGameMap(Listed(cid));
    Settle();
    OnServer([&](::User& user) { map = PlayedBy(user).map; }); // a dead hero wakes up in town, not on the chosen map
    UntilPlaying(map);
}

/// Restarts the app and the server, and checks that nothing was lost. The pause is so short that nothing changes with
/// time.
void Monkey::SleepOverIt() {
    const auto kept = [this] {
        Hub().ClearMonsterDeathInfo();
        Settle();
        return KeptPossessions(server, Net().socketInfoDatas.Find(eSocketType::GAME)->serverClient.SessionToken());
    };
    BackOutOfAll();
    company.reset();
    bots = 0;
    if (!IsPlaying()) SignInAgain(); // it may have gone to the lobby
    const Possessions before = kept();
    const End end = OneOf({End::Closed, End::Killed});
    Note(end == End::Killed ? "crashes with the server" : "sleeps");
    Sleep(0.001, end);
    Return();
    EXPECT_EQ(Differences(before, kept()), "") << Told(20);
    ExpectSamePossessions();
}

// Output.

void Monkey::Note(const std::string& deed) {
    trail.push_back(std::to_string(trail.size()) + " " + deed);
    if (Setting("MONKEY_LOG", 0)) std::cout << trail.back() << std::endl;
}

std::string Monkey::Told(size_t deeds) const {
    std::string told = "\nwith MONKEY_SEED=" + std::to_string(seed) + ", after";
    for (size_t i = trail.size() - std::min(trail.size(), deeds); i < trail.size(); i++) told += "\n  " + trail[i];
    told += Format("\nThe connection is {0}", Net().NetState()->Desc);
    if (NetworkManager::isGameLoading()) told += ", and something is loading";
    if (Net().isReconnnecting) told += ", during a reconnect";
    if (GameSettingsManager::Instance()->IsDuringMapProcess()) told += ", and the map is changing";
    if (!CharacterManager::Instance()->PlayerCharacter()) told += ", and there is no hero";
    for (const std::string& each : PopupMessages()) told += "\n  \"" + each + '"';
    return told;
}

void Monkey::Pass(double seconds) {
    for (; seconds > 0.01; seconds -= 0.1) Step(0.1);
}
