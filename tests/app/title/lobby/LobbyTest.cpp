#include "app/title/charselect/CharSelectUI.h"
#include "app/title/charselect/SelectStateViewData.h"
#include "engine/Fields.h"
#include "engine/Json.h"
#include "game/character/model/preview/UICharacterBuildData.h"
#include "game/tutorial/TutorialManager.h"
#include "ground/core/config/ContentsActivationSetting.h"
#include "ground/core/config/FeatureOptions.h"
#include "ground/data/bundles/BundledConfig.h"
#include "ground/net/AuthServerList.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "sample/server/account/Belongings.h"
#include "tests/support/OnlineTest.h"
#include "tests/support/ground/Player.h"
#include "user/account/AccountDataManager.h"
#include "user/character/UserCharacterData.h"
#include "user/records/DCharSimpleInfo.h"

namespace {

using testing::HasSubstr;

class LobbyTest : public Playing<OnlineTest> {
protected:
    explicit LobbyTest(ProjectType edition = ProjectType::Castor_Global) : Playing(Start{edition}) {
        CustomConfig::Init();
    }

    void OnServer(const std::function<void(World&, Belongings&)>& work) {
        server.Do([&](World& world) { work(world, world.accounts.begin()->second.Of<Belongings>()); });
    }
    /// Enters the lobby with one character for each name. The first is the main character.
    void Enter(const std::vector<std::string>& names, const std::function<void(Belongings&)>& change = {}) {
        SignIn();
        OnServer([&](World& world, Belongings& own) {
            uint8_t job = 1;
            for (const std::string& name : names) {
                own.AddCharacter(world, name, job, 2 - job % 2);
                job++;
            }
            if (!names.empty()) own.mainCid = own.characters.front().cid;
            if (change) change(own);
        });
        Net().SetNetState(NetworkStateType::Lobby);
        ASSERT_TRUE(UntilScene(GameScene::Lobby));
        Wait(2);
    }
    static CharSelectUI& Window() { return *Scene::FindAll<CharSelectUI>().at(0); }
    static SelectStateViewData& Selected() { return *SelectStateViewData::selData->Value(); }
    void NewHero() {
        Tap(Target("selectBtn").Nth(2));
        Wait(2);
    }
    void Refused(const std::string& name, int text) {
        Type("inputTxt", name);
        Tap("Next");
        WaitFor(text);
        Tap("OK");
    }
    /// Takes the picture twice, because a model is posed only after it was drawn once.
    void Shot(const std::string& name, const char* except = "Scenery") {
        Picture(name, {except});
        Picture(name, {except});
    }
};

TEST_F(LobbyTest, NewPlayerChoosesAJobAndAnAllowedName) {
    Enter({});
    EXPECT_FALSE(Sees("Start"));
    Shot("lobby_empty");
    NewHero();
    EXPECT_EQ(Read("jobNameTxt"), "Warrior");
    Shot("lobby_create");
    Back();
    Wait(2); // with no character yet, there is no page to return to
    EXPECT_EQ(Window().curUIState(), uiViewType::CREATE);

    Tap("Show");
    Wait(0.3);
    Picture("lobby_skill", {"CharSelectUI"});
    Wait(1.2);
    EXPECT_FALSE(CanTap("Wizard"));
    Tap("Wizard");
    Wait(2); // until the demonstration is over
    Tap("femaleBtn");
    Tap("Second");
    Wait(2);
    EXPECT_EQ(Read("JobDescTxt"), Text(173010));
    Shot("lobby_create_extra");
    Tap("Second");
    Wait(1);
    EXPECT_EQ(Read("JobDescTxt"), Text(173003));

    Tap("Next");
    Tap("Next"); // tapped twice by mistake
    EXPECT_FALSE(Sees(Text(260155)));
    Wait(1);
    Tap("closeNamingPopupBtn");
    Wait(1);
    Tap("Next");
    Wait(1); // opens the page again without sending a request
    for (const auto& [name, text] : {std::pair{"", 260155}, {"A b", 260157}, {"가", 262007}, {"Is[a]", 260156}})
        Refused(name, text);
    Type("inputTxt", "Isa");
    Wait(1);
    Shot("lobby_naming");
    Tap("Next");
    Wait(3);

    EXPECT_EQ(Read("txtName"), "Isa");
    OnServer([](World&, Belongings& own) {
        ASSERT_EQ(own.characters.size(), 1u);
        const OwnedCharacter& made = own.characters.front();
        EXPECT_EQ(std::tuple(made.job, made.gender), std::tuple(3, 2));
    });
}

TEST_F(LobbyTest, SecondCharacterRequiresAFinishedTutorial) {
    Enter({"Isa"});
    TutorialManager::Instance()->SetTutorialStep(5);
    Tap(Target("selectBtn").Nth(2));
    WaitFor("Finish the tutorial first");
    Tap("OK");
    TutorialManager::Instance()->SetTutorialStep(Lessons::Finished);
    NewHero();
    EXPECT_EQ(Window().curUIState(), uiViewType::CREATE);
}

class JapaneseLobbyTest : public LobbyTest {
protected:
    JapaneseLobbyTest() : LobbyTest(ProjectType::Halden_Japan) {}
};

TEST_F(JapaneseLobbyTest, GenderDependsOnTheJobAndATakenNameIsRefused) {
    Enter({"Rowan"});
    EXPECT_EQ(Read("HaldenTextName"), "LV.1 Rowan");
    NewHero();
    EXPECT_FALSE(CanTap("femaleBtn"));
    Tap("Knight");
    Tap("Next");
    Wait(1);
    EXPECT_NE(Read("inputTxt"), "");
    AllowError("ALREADY_EXISTS");
    Refused("Rowan", 260897);
    Tap("randNameBtn");
    const std::string name = Read("inputTxt");
    Tap("Next");
    Wait(3);
    EXPECT_EQ(Selected().info->name, name);
    EXPECT_EQ(Selected().info->gender, 2);
}

TEST_F(LobbyTest, DeletionIsDelayedAndCanBeCancelled) {
    const std::string longest = "가나다라마바사아자차";
    Enter({longest, "Isa"}, [](Belongings& own) {
        own.mainCid = own.characters.back().cid;
        own.characters.front().exp = own.characters.front().jobExp = 12;
    });
    Shot("lobby_select");
    Tap(Target("deleteBtn").Nth(1));
    WaitFor(261514); // the main character can't be deleted
    Tap("OK");

    for (const bool undone : {true, false}) {
        Tap(Target("deleteBtn").Nth(0));
        EXPECT_TRUE(Sees("Delete " + longest + "?"));
        Tap("OK");
        Wait(1);
        EXPECT_TRUE(Sees(Text(262191) + " 0:01"));
        EXPECT_FALSE(Sees("Start") || CanTap("DeleteCharBtn"));
        if (!undone) break;
        Shot("lobby_deleting");
        Tap("Keep");
        Wait(1);
        EXPECT_TRUE(CanTap("Start"));
    }
    for (int i = 0; i < 100; i++) Frame(0.0005); // fractions of a millisecond must add up
    const int64_t left = Selected().info->m_nDeleteWaitingTime();
    for (int i = 0; i < 100; i++) Frame(0.0005);
    EXPECT_NEAR(left - Selected().info->m_nDeleteWaitingTime(), 50, 1);

    Frame(60);
    Tap("DeleteCharBtn");
    Tap("OK");
    Wait(1);
    EXPECT_FALSE(Sees(longest)); // the name is neither in the character's slot nor in the details
    EXPECT_FALSE(Sees("Start") || Sees("Keep"));
    OnServer([](World&, Belongings& own) { EXPECT_EQ(own.characters.size(), 1u); });
}

TEST_F(LobbyTest, DraggingTurnsTheSelectedModelAndATapAnimatesIt) {
    Enter({"Rowan", "Isa"});
    const auto first = Selected().modelData->characterModel;
    Tap(Target("selectBtn").Nth(1));
    const auto model = Selected().modelData;
    EXPECT_FALSE(first->ActiveSelf());
    Press({0, 0});
    Move({-20, 0});
    Lift();
    Wait(0.1);
    // 20 layout pixels are 30 pixels here
    EXPECT_NEAR(model->characterModel->LocalRotation().EulerAngles().y, 180 + 30 * 1.6, 2);
    EXPECT_TRUE(model->primaryWeaponPart->Part->ActiveSelf());
    TapAt({0, 0});
    Wait(0.1);
    EXPECT_FALSE(model->primaryWeaponPart->Part->ActiveSelf());
}

TEST_F(LobbyTest, BackReturnsToTheTitleUnlessTheGameIsStarting) {
    Enter({"Rowan"});
    Unanswered({Protocol::JOIN_GAME_MAP});
    AllowError("NOT_EXISTS");
    Tap("Start");
    Window().OnClickBackBtn();
    Frame();
    EXPECT_EQ(GameSceneManager::Instance()->CurScene(), GameScene::Lobby);
    Arrive(Protocol::JOIN_GAME_MAP, ResultCode::NOT_EXISTS);
    if (!Popups().empty()) Tap("OK");
    Tap("backBtn");
    EXPECT_TRUE(UntilScene(GameScene::Login));
}

TEST_F(LobbyTest, PlayerSeesThatASlowListIsLoading) {
    SignIn();
    Unanswered({Protocol::CHARACTER_LIST});
    Net().SetNetState(NetworkStateType::Lobby);
    ASSERT_TRUE(UntilScene(GameScene::Lobby));
    Wait(1);
    EXPECT_TRUE(OrvaneUIManager::Instance()->isNetworkLoadingOn);
    server.Do([](World& world) { world.users.front().Send(Protocol::CHARACTER_LIST, Reply()); });
    Wait(1);
    EXPECT_FALSE(OrvaneUIManager::Instance()->isNetworkLoadingOn);
}

TEST_F(LobbyTest, NewCharacterListUpdatesTheSlots) {
    Enter({"Rowan"});
    OnServer([](World& world, Belongings& own) { own.AddCharacter(world, "Isa", 2, 2); });
    AccountDataManager::Instance()->RequestCharList();
    Wait(2);
    EXPECT_TRUE(Sees("Isa"));
    EXPECT_TRUE(CanTap("Start"));
}

TEST_F(LobbyTest, ParticlesBurstOnSelectionAndCalmDown) {
    Enter({"Rowan", "Isa"});
    const auto motes = Window().Object().GetInChildren<ParticleSystem>();
    for (const int slot : {1, 0, 1}) {
        Tap(Target("selectBtn").Nth(slot));
        Wait(0.3);
    }
    Wait(0.3);
    EXPECT_GT(motes->Living(), 100);
    Picture("lobby_burst", {"CharSelectUI"});
    Wait(6);
    EXPECT_NEAR(motes->Living(), 12, 2);
}

TEST_F(LobbyTest, BuildCanSkipTheNameStep) {
    Enter({"Rowan"});
    FromJson(*CustomConfig::ContentsActivationSetting(), Json::Map{{"ignoreNameSelect", true}}, "test");
    NewHero();
    Tap("Next");
    Wait(3);
    EXPECT_EQ(Window().curUIState(), uiViewType::SELECT);
    EXPECT_THAT(Read("txtName"), testing::Not(testing::AnyOf("", "Rowan")));
}

TEST_F(LobbyTest, ServerCanNameOnlyTheFirstHero) {
    Enter({});
    const Json features = Json::Parse(R"({"_features": [{"_number": 3769, "_isUsed": true}]})");
    FromJson(*CustomConfig::FeatureOptions(), features, "test");
    NewHero();
    Tap("Next");
    Wait(3);
    EXPECT_EQ(Read("txtName"), "Traveller1");
    NewHero();
    Tap("Next");
    Wait(1);
    EXPECT_TRUE(CanTap("closeNamingPopupBtn"));
}

TEST_F(LobbyTest, ServerWithoutNewCharactersReturnsToTheTitle) {
    Enter({});
    const int group = AuthServerList::CurrentServer->emplace("1:Brookfield:2:10").seqID;
    AuthServerList::ServerStatus->servers = {{.group_id = group, .create_flg = 0}};
    NewHero();
    WaitFor(263399);
    Tap("OK");
    EXPECT_TRUE(UntilScene(GameScene::Login));
}

TEST_F(LobbyTest, HeroWithAGuildOrPetCantBeDeleted) {
    Enter({"Rowan", "Isa"}, [](Belongings& own) { own.mainCid = own.characters.back().cid; });
    Selected().ucd->UserPetList.emplace_back();
    for (const auto& [guild, text] : {std::pair{7, 261517}, {0, 261518}}) {
        Selected().info->guild_id = guild;
        Tap(Target("deleteBtn").Nth(0));
        WaitFor(text);
        Tap("OK");
        Wait(1);
        EXPECT_TRUE(CanTap("Start"));
    }
}

TEST_F(LobbyTest, CustomizedLooksAreSent) {
    Enter({});
    Window().skipCustomize = false;
    NewHero();
    Tap("Next");
    Wait(2);
    Tap("Create");
    WaitFor(260155);
    Tap("OK");
    Tap("faceTypeArea/rightBtn");
    Type("inputTxt", "Rowan");
    Wait(1);
    Shot("lobby_customize");
    Tap("Create");
    Wait(3);
    EXPECT_EQ(Read("txtName"), "Rowan");
}

TEST_F(LobbyTest, NewPlayerStartsWithCreationInTheTutorial) {
    Net().OnLoadUserInfo.Add(nullptr, [] { TutorialManager::Instance()->SetTutorialStep(0); });
    Enter({});
    EXPECT_TRUE(Sees(260983));
    Tap("backBtn");
    EXPECT_TRUE(UntilScene(GameScene::Login));
}

} // namespace
