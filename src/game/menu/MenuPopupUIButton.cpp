#include "game/menu/MenuPopupUIButton.h"

#include "engine/BoxCollider.h"
#include "engine/sprites/Kit2dSprite.h"
#include "game/dungeon/DungeonEntries.h"
#include "game/dungeon/PlayerLocalGameData.h"
#include "game/hud/TutorialButton.h"
#include "game/menu/MenuEntries.h"
#include "ground/core/Debugs.h"
#include "ground/core/edition/Project.h"
#include "ground/data/tables/dungeons/DungeonDataManager.h"
#include "ground/data/tables/dungeons/InfiniteTowerDataManager.h"
#include "ground/data/texts/cText.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "ground/ui/widgets/toolkit/Kit2dUIItem.h"
#include "user/character/OwnData.h"
#include "user/character/UserCharacterData.h"

COMPONENT(MenuPopupUIButton);

namespace {

using M = MenuItemType;

bool CanPlayToday(const UserCharacterData&) { return OwnLocalGames->day.curPoint >= 1; }
bool HasTicket(const UserCharacterData& own) {
    return (own.Level() >= *DungeonEntries::MultiDungeonLevelLimit && own.MultiDungeonTicket() != 0) ||
           (own.Level() >= *DungeonEntries::EventMultiDungeonLevelLimit && own.EventMultiDungeonTicket() != 0 &&
            DungeonDataManager::Instance()->AvailableEventDungeon());
}
bool CanClimb(const UserCharacterData&) {
    const PlayerLocalGameData_InfiniteTower& tower = OwnLocalGames->tower;
    const auto floors = InfiniteTowerDataManager::Instance()->GetMonsterTowerList();
    return tower.InSeason && (tower.curPoint >= 1 || tower.floor < std::ssize(floors));
}
bool CanGather(const UserCharacterData& own) {
    return own.Level() >= *DungeonEntries::ResourceDungeonLevelLimit &&
           OwnLocalGames->exp.curPoint + OwnLocalGames->elly.curPoint >= 1;
}

struct Card {
    MenuItemType type;
    int name, description, button;
    const char* icon;
    // whether the card has a badge; if null, it has the badge of the menu entry
    bool (*isLit)(const UserCharacterData&) = nullptr;
    const char* japaneseIcon = nullptr;
};

constexpr int EnterText = 260208, ViewText = 260966;
// clang-format off
constexpr Card cards[] = {
    {M::BeautyShop,      269714, 269715, EnterText, "Shop_3_beauty"},
    {M::GachaShop,       269710, 269711, EnterText, "Shop_1_gatcha", nullptr, "Shop_1_gatcha_JPN"},
    {M::CashShop,        269716, 269717, EnterText, "Shop_4_cash"},
    {M::PackageShop,     269712, 269713, EnterText, "Shop_2_package"},
    {M::AchievingGuide,  269725, 269726, ViewText,  "Challenge_4_guide"},
    {M::CostumeBook,     269832, 269833, ViewText,  "Book_4_Costume"},
    {M::Achievement,     269723, 269724, ViewText,  "Challenge_3_achievement"},
    {M::DailyMission,    269719, 269720, ViewText,  "Challenge_1_daily"},
    {M::Bingo,           269727, 269728, ViewText,  "Challenge_5_bingo"},
    {M::Quest,           269721, 269722, ViewText,  "Challenge_2_quest"},
    {M::PetBook,         261016, 261017, ViewText,  "Book_1_pet"},
    {M::MonsterBook,     261018, 261019, ViewText,  "Book_2_monster"},
    {M::ItemBook,        261022, 261023, ViewText,  "Book_3_item"},
    {M::DayDungeon,      260211, 260220, EnterText, "Dungeon_1_daily", CanPlayToday},
    {M::MultiDuneon,     260212, 260221, EnterText, "Dungeon_2_multi", HasTicket},
    {M::MonsterTower,    260213, 260222, EnterText, "Dungeon_3_tower", CanClimb},
    {M::ResourceDungeon, 260214, 260223, EnterText, "Dungeon_4_resource", CanGather, "Dungeon_4_resource_JPN"},
};
// clang-format on

} // namespace

void MenuPopupUIButton::SetData(MenuItemType type) {
    Object().name = EnumName(type);
    const auto card = std::ranges::find(cards, type, &Card::type);
    if (card == std::end(cards)) return Debugs::LogError("there is no card for the menu's entry ", EnumName(type));
    nameText->SetText(cText::GetText(card->name));
    descText->SetText(cText::GetText(card->description));
    enterButtonText->SetText(cText::GetText(card->button));
    const bool japanese = card->japaneseIcon && Project::ContainProjectType(ProjectType::Halden_Japan);
    sprite->SetSprite(japanese ? card->japaneseIcon : card->icon);
    for (const auto& each : {sprite, enterButton}) MenuEntry::KeepTinted(*each, type);

    const auto own = FindOwnData();
    if (card->isLit) inducingObject->ForceSetActive(own && card->isLit(*own));
    else inducingObject->SetInducingTypes(MenuEntry::Of(type).badges);
    if (type == MenuItemType::GachaShop && !Object().Get<TutorialButton>())
        Object().Add<TutorialButton>()->Init(TutorialTag::Gacha, uiItem, box, &uiItem->Object(), sprite);
}

Vector2 MenuPopupUIButton::Size() const { return box->size.XY(); }

void MenuPopupUIButton::NameFields(Fields& f) {
    f("uiItem", uiItem);
    f("box", box);
    f("nameText", nameText);
    f("descText", descText);
    f("enterButtonText", enterButtonText);
    f("Icon", sprite);
    f("Button", enterButton);
    f("Badge", inducingObject);
}
