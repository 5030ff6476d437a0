#include "tests/playable/together/TogetherTest.h"

#include "engine/Numbers.h"
#include "engine/Resources.h"
#include "features/shop/package/PackageADUI.h"
#include "ground/core/settings/UserGameSettings.h"
#include "sample/server/account/Belongings.h"
#include "tests/support/ConnectionState.h"
#include "user/records/DCharSimpleInfo.h"

namespace {

struct Door { // how to connect to the server
    int port;
    long long date;
    char authority[512];
};

constexpr double NoMore = -1; // sent instead of a frame's length when there are no more frames

} // namespace

TogetherTest::TogetherTest() {
    if (IsFirst()) {
        Door door{server.Port(), Clock::UtcMilliseconds(), {}};
        identity.certificate.copy(door.authority, sizeof door.authority - 1);
        Tell(door);
        return;
    }
    const Door door = Told<Door>();
    Clock::Hold(door.date, 0);
    TrustedAuthority::SetFile(door.authority);
    Net().orvaneServerInfo.PORT = door.port;
}

void TogetherTest::Meet(Hero rowan, const Hero& briar) {
    constexpr int armsLength = 80;
    if (!rowan.x && briar.x) rowan.x = *briar.x - armsLength;
    Rowan([&] { Join(rowan); });
    Briar([&] { SignIn(); });
    int cid = 0;
    if (IsFirst()) {
        server.Do([&](World& world) {
            for (::User& user : world.users)
                if (Belongings::Of(user).characters.empty()) cid = briar.AddTo(user);
        });
        Tell(cid);
    } else cid = Told<int>();
    Briar([&] {
        UserGameSettings::SetIsPowerSavingModeEnable(false);
        Resources::Load<PackageADUI>("Public/UI/POPUP/shop/PackageADUI")->closePackageUI = true;
        Hub().SendJoinGameMap(Listed(cid));
        UntilPlaying(briar.map);
        Wait(1);
    });
}

Ref<PlayerCharacterInit> TogetherTest::Other() {
    for (const int cid : CharacterManager::Instance()->GetPlayerKeyList())
        if (cid != Own().CID) return Seen(cid);
    throw std::runtime_error("nobody else is here");
}

void TogetherTest::Plays(bool isOwn, const std::function<void()>& deeds) {
    if (isOwn) {
        leads = true;
        deeds();
        leads = false;
        return Tell(NoMore);
    }
    const uint64_t dice = Random::Next();
    for (double seconds; (seconds = Told<double>()) != NoMore;) PassFrame(seconds);
    Random::SetSeed(dice); // later random numbers don't depend on how many frames the other client needed
}

void TogetherTest::Frame(double seconds) {
    if (!leads) throw std::logic_error("a frame outside of Rowan's and Briar's deeds");
    Tell(seconds);
    PassFrame(seconds);
}

/// The clients run one after the other, so that their messages always reach the server in the same order.
void TogetherTest::PassFrame(double seconds) {
    constexpr bool go = true, done = true;
    if (IsFirst()) {
        FieldTest::Frame(seconds);
        Rest();
        const auto still = server.StandStill();
        Tell(go);
        Told<bool>();
    } else { // the other process has the server
        Rest();
        Told<bool>();
        SampleWorld::Frame(seconds);
        Tell(done);
    }
    Rest();
}

void TogetherTest::Rest() {
    if (!Await([] { Net().socketInfoDatas.UpdateFunction(); }, [this] { return BothAreAtRest(); }))
        throw std::runtime_error("the clients and the server don't come to rest");
}

bool TogetherTest::BothAreAtRest() {
    const ConnectionState own = ConnectionState::Own();
    if (!IsFirst()) return Tell(own), Told<bool>();
    const ConnectionState others = Told<ConnectionState>();
    bool rest = false;
    server.Do([&](World& world) { rest = own.IsWhole(world) && others.IsWhole(world); });
    return Tell(rest), rest;
}
