#include "tests/support/FieldTest.h"

#include "engine/Resources.h"
#include "features/shop/package/PackageADUI.h"
#include "game/hud/BattleFieldUI.h"
#include "game/quest/QuestCommands.h"
#include "game/world/GameSettingsManager.h"
#include "ground/core/settings/UserGameSettings.h"
#include "ground/data/bundles/BundlePatchManager.h"
#include "ground/data/tables/maps/MAPEVENT.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/ScreenWrapper.h"
#include "tests/support/Plenty.h"
#include "tests/support/ground/GivenScreen.h"
#include "user/account/AccountDataManager.h"
#include "user/records/DCharSimpleInfo.h"

static void Require(bool holds, const char* what) {
    if (!holds) throw std::runtime_error(what);
}

std::string FieldTest::Token() {
    const auto socket = Net().socketInfoDatas.Find(eSocketType::GAME);
    return socket ? socket->serverClient.SessionToken() : "";
}

DCharSimpleInfo FieldTest::MakeCharacter(const Hero& hero) {
    SignIn();
    const int cid = hero.AddTo(server, Token());
    if (const int left = PlacesLeftByPlenty(); left >= 0)
        OnServer([=](::User& user) { GivePlenty(user, Belongings::Of(user).Character(cid), left); });
    return Listed(cid);
}

DCharSimpleInfo FieldTest::Listed(int cid) {
    // Do what the data check and the lobby would have done.
    BattleFieldUI::Instance();
    BundlePatchManager::Instance()->OnDownloadEndAssetBundles();
    OrvaneUIManager::Instance()->g_bCanLoad = true;
    Protocol::USER_INFO->Send(Keys({{"1", uint8_t{2}}}), [](bool isSuccess, const auto& reply, const ResultCode* code) {
        Hub().onResponseUserInfo(isSuccess, reply, code);
    });
    AccountDataManager::Instance()->RequestCharList();
    Step(0);
    const auto listed = AccountDataManager::Instance()->FindCharacter(cid);
    Require(listed != nullptr, "the character isn't in the account's list");
    return *listed;
}

void FieldTest::Join(const Hero& hero) {
    UserGameSettings::SetIsPowerSavingModeEnable(playsInTheDark); // tests may idle for minutes
    Resources::Load<PackageADUI>("Public/UI/POPUP/shop/PackageADUI")->closePackageUI = !hero.dailyGifts;
    Hub().SendJoinGameMap(MakeCharacter(hero));
    UntilPlaying(hero.map);
}

void FieldTest::UntilPlaying(int mapIndex) {
    const auto world = GameSettingsManager::Instance();
    const auto isPlaying = [&] {
        const auto me = CharacterManager::Instance()->PlayerCharacter();
        if (me && me->characterState->movementState == MovementStates::Air) return false;
        return world->CurCurMapData() && world->CurCurMapData()->MapIndex == mapIndex && !world->IsDuringMapProcess() &&
               !NetworkManager::isGameLoading() && !Net().isQueueingProtocol() && !Net().isReconnnecting &&
               !Hub().channelInfo.isWaitingResponse && GameSceneManager::Instance()->CurScene() == GameScene::Field;
    };
    for (int frames = 0; frames < 900 && !isPlaying(); frames++) {
        if (Net().NetState() == NetworkStateType::Game_Server) UntilState(NetworkStateType::InGame);
        Step(1.0 / 30);
    }
    Require(isPlaying(), "the map doesn't start");
    if (GivenScreen().isUpright) ScreenWrapper::SetMode(ScreenWrapper::ScreenMode::Portrait);
}

void FieldTest::TakePortal(int eventNo) {
    MAPEVENT portal{};
    portal.No = eventNo;
    Hub().Request_Move_FieldMap(portal);
    Step(0);
    for (int frames = 0; frames < 900 && Hub().channelInfo.isWaitingResponse; frames++) Step(1.0 / 30);
    UntilPlaying(Hub().requestMapData.mapIndex);
}

void FieldTest::LoseConnection() {
    Net().Execute_RestartApp(eNetworkConnectType::RECONNECT, "");
    Require(Until([] { return Net().NetState() == NetworkStateType::Game_Server; }), "the client doesn't reconnect");
}

void FieldTest::PlayInstead(const DCharSimpleInfo& other, int mapIndex) {
    QuestCommands::Send_REQUEST_GOTO_CHAR_LIST([](auto&&...) {});
    Step(0);
    Wait(SlowLine());
    SwitchScene(GameScene::Lobby);
    GameSettingsManager::Instance()->DeleteGameWorld(true);
    Hub().SendJoinGameMap(other);
    UntilPlaying(mapIndex);
}

void FieldTest::PlayOn(const std::string& name) {
    SignIn();
    int cid = 0, map = 0;
    OnServer([&](::User& user) {
        for (const OwnedCharacter& each : Belongings::Of(user).characters)
            if (!cid && (name.empty() || each.name == name)) cid = each.cid, map = each.map;
    });
    Require(cid, "the hero is gone");
    Hub().SendJoinGameMap(Listed(cid));
    UntilPlaying(map);
}

void FieldTest::JoinFromAnotherAccount(const Hero& hero) {
    Net().Execute_RestartApp(eNetworkConnectType::DEFAULT);
    Require(UntilScene(GameScene::Login), "the client doesn't return to the title");
    const std::string id = "another", password = "secret";
    server.Do([&](World& world) { world.accounts.try_emplace(id, Account{id, password}); });
    SDKManager::Instance()->SetUserSdkInfo(
        std::make_shared<OrvaneUserSDKInfo>(id, password, ePlatformType::INPUT_LOGIN));
    Require(UntilScene(GameScene::DataCheck), "the other account doesn't sign in");
    Hub().SendJoinGameMap(Listed(hero.AddTo(server, Token())));
    UntilPlaying(hero.map);
}

/// Over a slow connection, the server receives the player's messages only at intervals.
void FieldTest::Frame(double seconds) {
    if (SlowLine() > 0 && (heardIn -= seconds) <= 0) {
        heardIn = SlowLine();
        const GameScene* scene = CurScene();
        const bool isPlaying = scene != GameScene::Login && scene != GameScene::DataCheck && scene != GameScene::Lobby;
        OnServer([=](::User& user) {
            if (isPlaying) user.Lag();
        });
    }
    Playing::Frame(seconds);
}

UserCharacterData& FieldTest::Own() {
    const auto own = CharacterManager::Instance()->CurrentUserCharacterData();
    Require(own != nullptr, "no character has joined");
    return *own;
}

Vector2 FieldTest::PixelOf(const PlayerCharacterInit& character) {
    return character.characterState->playerPosition * 100;
}

void FieldTest::OnServer(const std::function<void(::User&)>& work) {
    server.Do([&, token = Token()](World& world) {
        for (::User& user : world.users) {
            if (user.token != token) continue;
            if (SlowLine() > 0) user.CatchUp();
            work(user);
        }
    });
    Settle();
}

void FieldTest::Push(const Protocol* command, const std::shared_ptr<GSObject>& message) {
    OnServer([&](::User& user) { user.Send(command, message); });
}

void FieldTest::ChangeAnswer(const Protocol* command, Answer change) {
    server.Do([&](World& world) {
        Answer& answer = world.answers[command];
        answer = [before = answer, change](::User& user, const Request& request, GSObject& reply) {
            if (before) before(user, request, reply);
            change(user, request, reply);
        };
    });
}

const std::vector<std::shared_ptr<GSObject>>& FieldTest::Watch(const Protocol* command) {
    const auto requests = std::make_shared<std::vector<std::shared_ptr<GSObject>>>();
    watched.push_back(requests);
    server.Do([&](World& world) {
        Answer& answer = world.answers[command];
        answer = [before = answer, requests](::User& user, const Request& request, GSObject& reply) {
            requests->push_back(std::make_shared<GSObject>(request));
            if (before) before(user, request, reply);
        };
    });
    return *requests;
}
