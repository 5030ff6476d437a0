// Changing the size and appearance of a house.
#include "features/housing/hud/HousingSceneUI.h"
#include "features/housing/scene/GameScene_House.h"
#include "features/housing/scene/HouseCommands.h"
#include "game/character/player/CharacterManager.h"
#include "game/character/player/PlayerCharacterInit.h"
#include "game/character/player/movement/PlayerBaseMovement.h"
#include "game/world/stage/OrvaneOnline_StageBatcher.h"
#include "ground/data/tables/housing/HousingDataManager.h"
#include "ground/net/wire/RecordReader.h"
#include "ground/ui/sound/SoundManager.h"

using namespace Constants::HousingValues;
using enum ExpansionCheckResult;

// The order of the tests decides which reason the player reads when several apply. The limits are
// tested for equality, so widths have to move in steps that meet them exactly.
ExpansionCheckResult GameScene_House::IsExpandable(int targetFloor) const {
    const auto& widths = houseData().floorWidth;
    const int width = widths.at(targetFloor);
    if (width == HouseMaxExpansionWidth) return TooLong;
    // Without grade data this limit isn't tested.
    if (houseGradeData && width == houseGradeData->house_width_limit) return LimitedWidth;
    // An upper floor may be as wide as the one below but no wider. The ground floor has nothing
    // below it, so it skips the test.
    if (targetFloor >= 1 && width == widths[targetFloor - 1]) return LongerThanDownstairs;
    return Accepted;
}

// The counterpart of IsExpandable: the floor must stay at least as wide as the one above, and the
// columns to be cut off must be empty.
ExpansionCheckResult GameScene_House::IsContractable(int targetFloor) const {
    constexpr int strip = 10; // columns to remove, which must be free
    const auto& widths = houseData().floorWidth;
    const int width = widths.at(targetFloor);
    if (width == HouseBaseWidth) return TooShort;
    if (targetFloor < FloorCount() - 1 && width == widths[targetFloor + 1]) return ShorterThanUpstairs;
    if (!GetATRQuery(targetFloor).IsContractable()) return FurniturePetPlaced;
    // Pets walk about, so their present cells are looked at. On a floor 40 wide, a pet at column
    // 30 or beyond prevents the change.
    for (const auto& [seq, pet] : petNodeList)
        if (pet->Floor() == targetFloor && pet->Cell().x >= width - strip) return FurniturePetPlaced;
    for (const auto& data : CharacterManager::Instance()->GetAllUserCharacterDatas()) {
        const auto character = CharacterManager::Instance()->GetPlayerCharacterInit(data->CID);
        // A listed character may have no object or movement in the scene; it can't be in the way.
        if (!character || !character->playerMovement) continue;
        const auto& movement = *character->playerMovement;
        // Rows run through all floors, so the row is first turned into a floor number.
        if (FloorOfRow(movement.CurrentY()) == targetFloor && movement.CurrentX() >= width - HouseExpansionWidth)
            return PlayerInPlace;
    }
    return Accepted;
}

// Adds a floor of base width on top. At the highest allowed count the call has no effect.
void GameScene_House::ExpandFloor() {
    UserHouseData& house = houseData();
    if (house.floors >= MaxFloor) return;
    // The list of widths can differ in length from the number of floors. Cutting or filling it
    // first puts the new width at the right index: with 2 floors and 4 entries, it is cut to 2 and
    // the new floor gets index 2.
    house.floorWidth.resize(house.floors);
    house.floorWidth.push_back(HouseBaseWidth);
    // The increment comes after use, so AddArrangers receives the new floor's index, which is the
    // old count. The stage is told afterwards because its lists are built from the arrangers.
    AddArrangers(house.floors++);
    stageBatcher->ExpandFloor(GetMovementATRLists());
    if (const auto hud = HousingSceneUI::OfField()) hud->RefreshSizeChangePanelInfo();
}

void GameScene_House::ExpandFloorWidth(int targetFloor) { ChangeWidth(targetFloor, HouseExpansionWidth); }
void GameScene_House::ContractFloorWidth(int targetFloor) { ChangeWidth(targetFloor, -HouseExpansionWidth); }

// The order matters: the arranger changes first, as the lists for the stage come from it, then the
// stored width, then the stage. The pets come last, because the cells they were given before may
// no longer exist. The caller has checked beforehand that the step is allowed.
void GameScene_House::ChangeWidth(int floor, int step) {
    FurnitureArranger& arranger = *furnitureArrangerList.at(floor);
    step > 0 ? arranger.Expand() : arranger.Contract();
    houseData().floorWidth.at(floor) += step;
    if (step > 0) stageBatcher->ExpandFloorWidth(floor, GetMovementATRLists());
    else stageBatcher->ContractFloorWidth(floor, GetMovementATRLists());
    if (const auto hud = HousingSceneUI::OfField()) hud->RefreshSizeChangePanelInfo();
    LetPetsWalk();
}

// Brings the standing house to the given data in the same single steps that the player would take,
// so arrangers, stage and HUD follow. Floors are added before widths are compared, since a new
// floor starts at base width. With a step of 10, going from 20 to 40 takes two rounds; the
// difference must be a multiple of the step. Floors aren't removed.
void GameScene_House::Rebuild(const UserHouseData& now) {
    if (!stands) return;
    const auto& widths = houseData().floorWidth;
    while (FloorCount() < std::min(now.floors, MaxFloor)) ExpandFloor();
    for (int floor = 0; floor < std::min(now.floors, MaxFloor); floor++) {
        while (widths.at(floor) < now.floorWidth.at(floor)) ExpandFloorWidth(floor);
        while (widths.at(floor) > now.floorWidth.at(floor)) ContractFloorWidth(floor);
    }
    // Compared first, because setting a skin also starts its music.
    if (now.skin != houseData().skin) ChangeHouseSkin(now.skin);
    if (now.bg != houseData().bg) ChangeBGSkin(now.bg);
}

// Skins and backgrounds.

void GameScene_House::GetHousingSkin(OnSkins callback) {
    // Once loaded, the lists are answered from memory and no request is made.
    if (!houseSkinDataList.empty()) return callback(houseSkinDataList, houseBGDataList);
    waitingForSkins.push_back(std::move(callback));
    HouseCommands::OnRequestMyHouseSkinList(skins, [this](const RequestGuard::Answer& answer) {
        // The waiting list is emptied before any callback runs, so a callback may call
        // GetHousingSkin again without disturbing the loop. If the request fails, the waiting
        // callers aren't called, and a later call asks the server again.
        const auto callers = std::exchange(waitingForSkins, {});
        if (!answer) return;
        constexpr int skin = 1;
        const auto tables = HousingDataManager::Instance();
        // Kind 1 is a house skin and any other kind a background. An id that the table doesn't
        // know is left out.
        const auto add = [&](int kind, int id) {
            if (const auto* theme = kind == skin ? tables->GetHouseThemeDataByID(id) : nullptr)
                houseSkinDataList.push_back({theme, id == houseData().skin});
            if (const auto* background = kind != skin ? tables->GetHouseBGDataByID(id) : nullptr)
                houseBGDataList.push_back({background, id == houseData().bg});
        };
        add(skin, 0);
        add(0, 0); // the default that every house has
        for (const Record& each : RecordReader("the house's looks", *answer.reply).Objects("1")) {
            const RecordReader read("a look", *each);
            add(read.Get<uint8_t>("1"), read.Get<int16_t>("2"));
        }
        const auto id = [](const auto& each) { return each.data->id; };
        std::ranges::sort(houseSkinDataList, {}, id);
        std::ranges::sort(houseBGDataList, {}, id);
        for (const auto& call : callers) call(houseSkinDataList, houseBGDataList);
    });
}

// Serves both lists, which hold different data types with an id. If the id isn't in the list, no
// entry stays marked.
static void MarkOwned(auto& owned, int id) {
    for (auto& each : owned) each.isUsing = each.data->id == id;
}

// The id is stored before GetHouseThemeData is called, so the music is looked up in data that
// already holds the new skin. Without a theme the music stays as it is.
void GameScene_House::ChangeHouseSkin(int id) {
    houseData().skin = static_cast<int16_t>(id);
    stageBatcher->ChangeHouseSkin(id);
    MarkOwned(houseSkinDataList, id);
    if (const HouseThemeData* theme = houseData().GetHouseThemeData())
        SoundManager::Instance()->PlayMapBGM(theme->sound_group_id);
}

void GameScene_House::ChangeBGSkin(int id) {
    houseData().bg = static_cast<int16_t>(id);
    stageBatcher->ChangeBackgroundTheme(id);
    MarkOwned(houseBGDataList, id);
}
