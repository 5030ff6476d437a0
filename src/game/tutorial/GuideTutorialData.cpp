#include "game/tutorial/GuideTutorialData.h"

#include "game/Window.h"
#include "game/dungeon/PlayerLocalGameData.h"
#include "game/events/AchieveDataManager.h"
#include "game/events/Deeds.h"
#include "game/guild/GuildManager.h"
#include "game/party/PartyManager.h"
#include "ground/data/tables/constants/BasisType.h"
#include "user/character/OwnData.h"
#include "user/house/AccountHouseInfo.h"

// What the hero has done in this session. On the next map, it is saved in the flags of the guides.
static PerHero<std::set<const Deed*>> deedsDone;
static PerHero<std::set<eGuideTutorial>> openedAlone;

static const bool remembersDeeds = AchieveDataManager::OnDeed.Add([](const Deed& deed) { deedsDone->insert(&deed); });

void GuideTutorialData::OnOpenedAlone(eGuideTutorial key) { openedAlone->insert(key); }

template <const Deed& deed>
static bool HasDone() {
    return deedsDone->contains(&deed);
}

template <eGuideTutorial key>
static bool HasOpened() {
    return openedAlone->contains(key);
}

static bool WasInDungeon() {
    const PlayerLocalGames& solo = *OwnLocalGames;
    const auto isEntered = [](const PlayerLocalGameData& each) { return each.curPoint < each.maxPoint; };
    return HasDone<Deeds::PartyDungeonEntry>() || solo.tower.floor > 0 || isEntered(solo.tower) ||
           isEntered(solo.day) || isEntered(solo.exp) || isEntered(solo.elly);
}

const std::vector<GuideTutorialData>& GuideTutorialData::All() {
    using enum eGuideTutorial;
    static const auto inParty = [] { return PartyManager::Instance()->g_bClientIsOnParty(); };
    static const auto inGuild = [] { return GuildManager::Instance()->g_ClientHasGuild(); };
    static const auto hasHouse = [] { return OwnHouse().HasHouse(); };
    static const std::vector<GuideTutorialData> all{
        {Party, 3, 250106, 0, inParty},
        {Friend, 4, 250085},
        {Achieve, 5, 250086, 0, HasOpened<Achieve>},
        {PetBook, 6, 250087},
        {MonsterBook, 7, 250088},
        {ItemBook, 8, 250089},
        {Dungeon, 10, 250090, 0, WasInDungeon},
        {PVP, 15, 250092, 0, HasDone<Deeds::PvpEntry>},
        {Guild, 16, 250093, 0, inGuild},
        // its notice also announces the market
        {Housing, BasisType::HOUSE_BUY_LEVEL_LIMIT->GetInt(), 250091, 144901182, hasHouse, false},
        {DailyQuest},
        {ItemUpgrade, 0, 0, 0, HasDone<Deeds::ItemUpgrade>},
        {ItemGrinding, 0, 0, 0, HasDone<Deeds::ItemGrinding>},
        {PetUpgrade, 0, 0, 0, HasDone<Deeds::PetSkillUpgrade>},
        {PetEvolve, 0, 0, 0, HasDone<Deeds::PetEvolution>},
        {PetSuperLevelUp, 0, 0, 0, HasDone<Deeds::PetSuperLevelUp>},
        {BeautyShop, 0, 0, 0, HasOpened<BeautyShop>},
        {HousingDetail},
        {HousingDetailLayer},
        {HousingDetailSkin},
        {HousingUpgrade},
        {HotTime},
        {FirstLevelLimitMainQuest},
        {ItemInventory, 0, 0, 0, HasOpened<ItemInventory>},
    };
    static const std::vector<GuideTutorialData> withoutPvp = [] {
        auto rest = all;
        std::erase_if(rest, [](const GuideTutorialData& each) { return each.id == PVP; });
        return rest;
    }();
    return BasisType::PVP_LOCK->GetInt() > 0 ? all : withoutPvp;
}

int LevelOfHero() {
    const auto hero = FindOwnData();
    return hero ? hero->Level() : 1;
}
