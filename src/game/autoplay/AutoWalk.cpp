// Auto play within a map: walks along a platform to a link, then presses the link's key to reach the next platform.
#include "engine/Format.h"
#include "game/autoplay/PlayerAutoAI.h"
#include "game/character/player/CharacterManager.h"
#include "game/character/player/PlayerCharacterInit.h"
#include "game/character/player/movement/PlayerBaseMovement.h"
#include "game/monster/MonsterAI.h"
#include "game/world/GameSettingsManager.h"
#include "game/world/PlacesOnMap.h"
#include "ground/core/util/CommonUtilRoutines.h"
#include "ground/data/tables/maps/MapNodeTree.h"

using Direction = MapGrid::eATRKeyDir;
using KeyAction = MapGrid::eATRKeyAction;

static constexpr int ActionBits = 0xF0;

static int Sign(auto value) { return (value > 0) - (value < 0); }

MapCell PlayerAutoAI::Tile() const { return {CharacterState->nextX, CharacterState->nextY}; }
MapCell PlayerAutoAI::GroundTile() const {
    return GameSettingsManager::Instance()->GetMapXYtoMapXY(Tile().x, Tile().y);
}
int PlayerAutoAI::LineAt(MapCell tile) {
    return std::max(GameSettingsManager::Instance()->atrLineData(tile.x, tile.y), 0); // the air inside a house is -1
}

bool PlayerAutoAI::IsInMap(MapCell tile) {
    const MapGrid& map = *GameSettingsManager::Instance();
    return tile.x >= 0 && tile.y >= 0 && tile.x <= map.mapWidth && tile.y <= map.mapHeight;
}

// Planning.

void PlayerAutoAI::StartAutoMove(int mapX, int mapY) {
    OnAutoStart(AUTO_TYPE::MOVING);
    SetAutoMoveState(None);
    SetAutoMoveState(MapMoving_Init);
    setAutoMovingData(GameSettingsManager::Instance()->GetMapXYtoMapXY(mapX, mapY), LineAt(Tile()));
}

void PlayerAutoAI::setAutoMovingData(MapCell target, int curLine) {
    if (target.x == -1 || target.y == -1)
        return OnErrorAutoMove(Format("맵위치를 찾을 수 업습니다., ({0},{1})", target.x, target.y));
    const auto world = GameSettingsManager::Instance();
    const MapCell ground = world->GetMapXYtoMapXY(target.x, target.y);
    if (!IsInMap(ground))
        return OnErrorAutoMove(Format("{0}({1},{2},{3})", "현재 맵좌표를 찾지 못했습니다.",
                                      curMonAI ? curMonAI->monsterKey() : 0, ground.x, ground.y));

    const int line = LineAt(ground);
    const auto answered = [=, this, search = ++lastSearch](bool found, const std::vector<MapATR>& links) {
        if (search != lastSearch) return;
        if (curAutoMoveState != MapNode_Run && curAutoMoveState != MapMoving_Init)
            OnErrorAutoMove("맵ATRLine데이터를 찾는 도중에 상태를 변경했습니다.(취소)");
        else if (found) StartWalk(links, ground);
        else OnErrorAutoMove(Format("맵위치를 찾을 수 업습니다., ({0},{1}, {2})", target.x, target.y, line));
    };
    world->FindATRLineData(curLine, line, Bound(this, answered));
}

void PlayerAutoAI::StartWalk(const std::vector<MapATR>& links, MapCell end) {
    curMapATRList.assign(links.begin(), links.end());
    curMapATRList.push_back({end.x, end.y, 0, LineAt(end), 0, 0});
    SetAutoMoveState(MapMoving_StartCheck);
}

void PlayerAutoAI::LimitWalkTime() {
    if (walkTimeLimit) StopRoutine(walkTimeLimit);
    const MAPDATA* map = GameSettingsManager::Instance()->CurCurMapData();
    walkTimeLimit = CommonUtil::CheckConditionLimitTime(
        overTimeAutoMoveState * static_cast<float>(map ? map->Map_Count : 1),
        [this, state = curAutoMoveState] { return curAutoMoveState != state; }, [this] { repeatSetFindMapNode(); });
    StartRoutine(walkTimeLimit);
}

// Walking.

/// Returns the x position of the NPC to whom this walk leads, if any.
std::optional<float> PlayerAutoAI::PersonAhead() const {
    const auto* event = dynamic_cast<const MapNodeEventLeap*>(CurrentLeap().get());
    if (!event || event->MapEventType != eMAPEVENTType::NPC || curMapATRList.size() > 1) return {};
    return PlaceOfPerson(event->MapEventID);
}

/// Whether another player is standing at this place. The hero would cover that player.
static bool IsTaken(float place, int line) {
    constexpr float apart = 0.2f;
    const auto characters = CharacterManager::Instance();
    return std::ranges::any_of(characters->GetPlayerKeyList(), [&](int cid) {
        const auto other = characters->GetPlayerCharacterInit(cid);
        if (!other || IsOwnCharacter(cid)) return false;
        const CharacterStateContainer& state = other->CharacterState();
        return state.movementState == MovementStates::Idle && state.nextATRLine() == line &&
               std::abs(state.playerPosition.x - place) < apart;
    });
}

/// Returns how far to walk to stand in front of an NPC without covering anyone: on the hero's side, on the other side
/// if there is no room, or a few steps behind players already standing there. If there is no ground on either side,
/// exactly at the NPC. 0: the hero's place is fine.
float PlayerAutoAI::WayBefore(float person, const MapATR& place) const {
    constexpr float space = 0.53f, behind = 0.4f, tolerance = 0.07f;
    constexpr int steepestSlope = 2;
    // check one tile more, as maps have edges
    const auto hasRoom = [&, &map = *GameSettingsManager::Instance()](float goal) {
        const int side = goal < person ? -1 : 1;
        const int column = static_cast<int>(std::floor(goal / MapGrid::tileWidth + side));
        const MapCell ground = map.GetMapXYtoMapXY(column, place.MapY - steepestSlope);
        return column < map.mapWidth && LineAt(ground) == place.ATRLine;
    };
    const float here = CharacterState->playerPosition.x, near = here < person ? -1 : 1;
    std::vector<float> goals;
    for (const float away : {space, space + behind, space + 2 * behind, space + 3 * behind})
        for (const float side : {near, -near})
            if (hasRoom(person + side * space) && hasRoom(person + side * away)) goals.push_back(person + side * away);
    const auto free = std::ranges::find_if(goals, [&](float goal) { return !IsTaken(goal, place.ATRLine); });
    const float goal = free != goals.end() ? *free : goals.empty() ? person : goals.front();
    return std::abs(goal - here) > tolerance ? goal - here : 0;
}

void PlayerAutoAI::WalkStep() {
    const CharacterStateContainer& state = *CharacterState;
    const MapCell tile = Tile();
    const int line = LineAt(tile);
    if (!state.CanMove() || state.movementState == MovementStates::Air || line == 0) return;
    const MapATR link = curMapATRList.front();
    if (line != link.ATRLine) {
        ResetRoute();
        return FindMapNode(TargetFindNodeLeap);
    }

    const auto person = PersonAhead();
    const int across = person ? Sign(WayBefore(*person, link)) : Sign(link.MapX - tile.x);
    const bool isOnLadder = state.nextTile == TILEATR::Rope || state.nextTile == TILEATR::Ladder;
    const bool isClimbing = state.movementState == MovementStates::Climb && !state.isHorizontalRope;
    if (!playerMovement->IsMovementActive()) LetGo();
    else if (isOnLadder) Steer(0, Sign(tile.y - link.MapY));
    // at the top of a ladder or rope, continue upwards: otherwise the hero would hang there forever
    else if (isClimbing) return Steer(0, 1);
    else Steer(across, 0);

    // on a slope, the hero's row differs from the link's
    const bool reached = across == 0 && (person || tile.y == link.MapY);
    if (!(reached || link.MapX < 1 || link.MapY < 1) || state.movementState == MovementStates::None) return;
    LetGo();
    if (person) playerMovement->AttackForceSetDir(static_cast<HORIZONTALINPUT>(Sign(*person - state.playerPosition.x)));
    SetAutoMoveState(link.ATRKey && curMapATRList.size() > 1 ? MapMoving_KeyRun : MapMoving_EndCheck);
}

void PlayerAutoAI::KeyStep() {
    const MapATR link = curMapATRList.front();
    if (playerMovement->IsMovementActive()) PerformKey(link.ATRKey);
    else LetGo();

    const int line = LineAt(Tile());
    if (curAutoMoveState != MapMoving_KeyRun || !IsActionKeyComplete) return;
    if (line == 0 || CharacterState->movementState == MovementStates::Air) return;
    const int action = link.ATRKey & ActionBits;
    const bool jumped = action != KeyAction::NONE && action != KeyAction::TELEPORT;
    if (line == keyRunStartInfo.line && Tile() != keyRunStartInfo.tile) repeatSetFindMapNode();
    else if (line == link.ATREndLine) SetAutoMoveState(MapMoving_EndCheck);
    // after a jump to the wrong platform, plan again: otherwise the hero would jump off the map
    else if (jumped && line != keyRunStartInfo.line) repeatSetFindMapNode();
}

void PlayerAutoAI::PerformKey(int key) {
    const int horizontal = key & Direction::LEFT ? -1 : key & Direction::RIGHT ? 1 : 0;
    const int vertical = key & Direction::DOWN ? -1 : key & Direction::UP ? 1 : 0;
    const bool first = playerMovement->FirstJump(), second = playerMovement->SecondJump();
    const auto jumpUntil = [this](bool done) {
        playerMovement->rawJumpInput = !done;
        IsActionKeyComplete |= done;
    };
    Steer(horizontal, vertical);
    switch (key & ActionBits) {
    case KeyAction::NONE: IsActionKeyComplete = true; break;
    // to drop down, press the key only once: pressed again while falling, it would make the hero jump
    case KeyAction::JUMP:
        if (vertical < 0) jumpUntil(IsActionKeyComplete || CharacterState->movementState == MovementStates::Air);
        else jumpUntil(first);
        break;
    case KeyAction::JUMPx2: jumpUntil(second); break;
    case KeyAction::N_JUMPx2:
        if (!first) Steer(0, 0);
        jumpUntil(second);
        break;
    case KeyAction::D_JUMPx2:
        if (first && !second) Steer(horizontal < 0 ? 1 : -1, vertical);
        jumpUntil(second);
        break;
    case KeyAction::TELEPORT:
        if (!IsActionKeyComplete) IsActionKeyComplete = UsePortal();
        break;
    }
}

void PlayerAutoAI::EndCheck() {
    if (!curMapATRList.empty()) curMapATRList.pop_front();
    LetGo();
    if (!curMapATRList.empty()) {
        if (isHunting) StartAutoFight(targetMonster_ID); // another monster may be nearer from the new platform
        else SetAutoMoveState(MapMoving_Run);
    } else if (isHunting && !CurrentLeap()) {
        SetAutoMoveState(AutoFight_Attack);
    } else {
        FinishLeap();
    }
}
