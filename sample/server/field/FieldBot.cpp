#include "sample/server/field/FieldBot.h"

#include "engine/Clock.h"
#include "sample/server/Packed.h"
#include "sample/server/Server.h"
#include "sample/server/field/Room.h"

static constexpr int PixelsASecond = 300;

int CidOf(const GSObject& described) {
    ByteArray look(described.GetGSObject("a")->GetByteArray("1")->Bytes);
    look.ReadInt(); // the account id
    return look.ReadInt();
}

/// Everyone knows the names of simulated players, so without a password anyone could sign in as them. Bots in tests are
/// guests, who need none.
static std::string PasswordOf(Server& server, const Hero& hero) {
    std::string password;
    if (hero.isResident) server.Do([&](World& world) { password = world.PlayersAccount(hero.name).password; });
    return password;
}

FieldBot::FieldBot(Server& server, const Hero& hero)
    : Bot(server.Port(), hero.name, PasswordOf(server, hero)), cid(hero.AddTo(server, client.SessionToken())) {
    joined = Ask(Protocol::JOIN_GAME_MAP, Keys({{"1", cid}}));
    Arrive(joined->GetGSObject("1")->GetInt("10"), joined->GetGSObject("1")->GetInt("11"));
}

void FieldBot::StandAt(int atX, int atY) {
    startX = atX;
    y = atY;
    walking = HORIZONTALINPUT::NONE;
}

void FieldBot::Arrive(int atX, int atY) {
    StandAt(atX, atY);
    contents = Await(Protocol::RESULT_FIELDMAP_ALL_CHARINFO);
    Settle();
}

int FieldBot::X() const {
    const long long walked = (Clock::SteadyUtcMilliseconds() - startedAt) * PixelsASecond / 1000;
    return startX + static_cast<int>(walked * static_cast<int>(walking));
}

void FieldBot::Step(MovementPacketType type, HORIZONTALINPUT h, VERTICALINPUT v) {
    startX = X();
    startedAt = Clock::SteadyUtcMilliseconds();
    walking = h;
    if (h != HORIZONTALINPUT::NONE) facing = static_cast<int>(h);
    const bool jumps = type == MovementPacketType::JumpUp;
    MovementPacket step(type, h, v, jumps, 0, 0, facing);
    step.posx = step.jumpFallStartPosX = startX;
    step.posy = step.jumpFallStartPosY = -y;
    const auto bytes = std::make_shared<ByteArray>();
    bytes->WriteInt(cid);
    step.AppendToByteArray(*bytes);
    if (jumps) step.AppendJumpFallStartPosToByteArray(*bytes);
    Send(Protocol::REQUEST_FIELD_MOVE_USER, Keys({{"1", bytes}}));
    Settle();
}

void FieldBot::Walk(HORIZONTALINPUT direction) { Step(MovementPacketType::HorizontalMove, direction); }
void FieldBot::Stop() { Step(MovementPacketType::Idle); }
void FieldBot::Jump() { Step(MovementPacketType::JumpUp, walking); }

void FieldBot::TakePortal(int eventNo) {
    const Payload target = Ask(Protocol::REQUEST_MOVE_FIELDMAP, Keys({{"1", eventNo}}));
    Arrive(static_cast<int>(target->GetFloat("1")), static_cast<int>(target->GetFloat("2")));
}

void FieldBot::Blow(int skill, const std::vector<int>& monsters, bool isToTheRight, const std::vector<int>& players) {
    const Payload blow = Keys({{"1", uint8_t{0}},
                               {"2", skill},
                               {"3", monsters},
                               {"4", Packed(X(), -y, isToTheRight)},
                               {"6", uint8_t{!players.empty()}}});
    if (!players.empty()) blow->PutIntArray("7", players);
    Send(Protocol::REQUEST_ATTACK_FIELD_MONSTER, blow);
}

void FieldBot::Strike(int otherCid) {
    constexpr int macesFirstBlow = 101;
    Blow(macesFirstBlow, {}, facing == 1, {otherCid});
    Settle();
}

void FieldBot::StrikeMonsters(const std::vector<int>& keys, bool isToTheRight) {
    constexpr int basicAttack = 172;
    Blow(basicAttack, keys, isToTheRight, {});
}

void FieldBot::AcceptFriends() {
    const auto requests = Ask(Protocol::FRIEND_REQUEST_LIST)->GetGSArray("1");
    for (const GSDataWrapper& each : *requests)
        Send(Protocol::FRIEND_REQUEST_PROC, Keys({{"1", each.GetGSObject()->GetInt("0")}, {"2", true}}));
}
