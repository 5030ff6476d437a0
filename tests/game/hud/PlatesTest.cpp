#include "engine/Rects.h"
#include "engine/sprites/Kit2dSprite.h"
#include "game/character/player/CharacterUI.h"
#include "game/character/player/PlayerForce.h"
#include "game/character/player/health/PlayerHealth.h"
#include "game/character/player/movement/PlayerBaseMovement.h"
#include "game/director/BattleDisplay.h"
#include "game/gauges/FieldNpcUI.h"
#include "game/gauges/FieldPlayerUI.h"
#include "game/hub/DamageProcessor.h"
#include "game/hub/GameScene_Base.h"
#include "game/npc/NPCManager.h"
#include "ground/data/tables/npcs/eNPCEventType.h"
#include "ground/ui/framework/layout/Arrangement.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "ground/ui/widgets/toolkit/MyUIProgressBar.h"
#include "tests/support/FieldTest.h"
#include "tests/support/ground/Sight.h"

#include <memory>

class PlatesTest : public FieldTest {
protected:
    static FieldPlayerUI& PlateOf(PlayerCharacterInit& character) { return *character.charUIManager->playerFieldUI; }
    static float Height(const Ref<CustomTextMesh>& row) { return row->Object().Position().y; }
};

TEST_F(PlatesTest, IdentifyEachPlayer) {
    Join({.level = 9, .x = 1200, .y = 784});
    FieldBot isa(server, {.name = "Isa", .job = 3, .gender = 2, .level = 7, .x = 1400, .y = 784});
    Wait(5);
    const auto other = Seen(isa.cid);
    ASSERT_TRUE(other);
    FieldPlayerUI &mine = PlateOf(Me()), &hers = PlateOf(*other);
    EXPECT_EQ(mine.level->Text() + " " + mine.charcterName->Text(), "LV.9 Arin");
    Own().SetLevel(10);
    other->userCharacterData->SetName("Isa[b]");
    EXPECT_EQ(mine.level->Text(), "LV.10");
    EXPECT_EQ(hers.charcterName->ShownText(), "Isa[b]");

    other->userCharacterData->SetName("Isa");
    other->userCharacterData->SetCallName("Slime Friend");
    const float withoutGuild = Height(hers.callName);
    EXPECT_FALSE(hers.guildName->Object().ActiveInScene());
    other->userCharacterData->GuildName = "Oaks";
    hers.ShowUI();
    EXPECT_EQ(hers.guildName->Text(), " <Oaks>");
    EXPECT_FLOAT_EQ(Height(hers.guildName), withoutGuild);
    EXPECT_GT(Height(hers.callName), withoutGuild + 0.1f);

    const auto looks = [&] { return std::pair(hers.charcterName->FontColorTop(), hers.hpBar->Object().ActiveSelf()); };
    EXPECT_EQ(looks(), std::pair(hers.baseColor, false));
    GameScene_Base::Current()->damageProcessor->enableFreePvP = true;
    CharacterManager::Instance()->HandleOnStartGame();
    EXPECT_EQ(looks(), std::pair(hers.enemyColor, true));
    EXPECT_EQ(mine.charcterName->FontColorTop(), mine.myColor);
    EXPECT_FALSE(mine.hpBar->Object().ActiveSelf());
    PlayerForce::AddAlly(isa.cid);
    EXPECT_EQ(looks(), std::pair(hers.allyColor, true));
    other->playerHealth->SetMaxHP(100);
    other->playerHealth->SetHP(60);
    EXPECT_FLOAT_EQ(hers.hpBar->Value(), 0.6f);
    const float life = hers.hpBar->Object().Position().y;
    EXPECT_TRUE(Height(hers.charcterName) < life && life < Height(hers.guildName))
        << "the life bar is between the name and the guild, not in front of a hat";
    Wait(0.1);
    Picture("plates");

    CharacterUI::PrepareScreenshot();
    EXPECT_FALSE(hers.Object().ActiveInScene());
    EXPECT_TRUE(mine.Object().ActiveInScene() && other->CurrentModel()->ActiveInScene());
    other->charUIManager->SetState(false);
    CharacterUI::EndScreenshot();
    EXPECT_FALSE(hers.Object().ActiveInScene());
    other->charUIManager->SetState(true);
    EXPECT_TRUE(hers.Object().ActiveInScene());
}

/// Arin and three more players next to him.
class CrowdTest : public PlatesTest {
protected:
    CrowdTest() { Join({.level = 30}); }
    void Gather(float x, int apart) {
        Me().playerMovement->SetToPosition(x, Me().Object().Position().y);
        Wait(0.5);
        const Vector2 place = PixelOf(Me());
        for (const char* name : {"Isa", "Corin", "Maribelle"}) {
            const int x = static_cast<int>(place.x) + apart * static_cast<int>(others.size() + 1);
            const Hero hero{.name = name, .level = 30, .x = x, .y = static_cast<int>(place.y)};
            others.push_back(std::make_unique<FieldBot>(server, hero));
        }
        Wait(5);
        Seen(others[0]->cid)->userCharacterData->SetCallName("Slime Friend");
        Wait(0.5);
    }
    /// The visible position of a name, relative to its usual place.
    Vector2 OffsetOf(PlayerCharacterInit& character) {
        const auto name = PlateOf(character).charcterName;
        const Rect room = Placed(RoomOf(name->Object()), name->Object().Matrix());
        const Vector3 plate = PlateOf(character).Object().Position();
        return {CenterOf(room).x - plate.x, CenterOf(room).y - plate.y};
    }
    std::vector<std::unique_ptr<FieldBot>> others;
};

TEST_F(CrowdTest, NamesDontOverlapAndStayNearTheirOwners) {
    Gather(10, 20);
    Picture("plates_crowd"); // also reports overlapping texts
    for (const char* each : {"Arin", "Isa", "Corin", "Maribelle"}) EXPECT_TRUE(Sees(each)) << each;
    EXPECT_FALSE(Sees("Slime Friend")) << "titles are hidden in a crowd";
    others.pop_back();
    others.pop_back();
    Wait(1);
    for (const char* each : {"Arin", "Isa", "Slime Friend"}) EXPECT_TRUE(Sees(each)) << each;
    Picture("plates_pair");
}

TEST_F(CrowdTest, TwoPlayersOnTheSameSpotBothKeepTheirNames) {
    Gather(10, 20);
    others.pop_back();
    others[1]->StandAt(others[0]->X(), others[0]->y);
    others[1]->Stop();
    Me().playerMovement->SetToPosition(8, Me().Object().Position().y);
    for (const auto& each : others) {
        Seen(each->cid)->userCharacterData->GuildName = "Oaks";
        Seen(each->cid)->userCharacterData->SetCallName("Slime Friend");
    }
    Wait(1);
    Picture("plates_one_spot");
    for (const char* each : {"Isa", "Corin"}) EXPECT_TRUE(Sees(each)) << each;
}

TEST_F(CrowdTest, InFrontOfAnNpcEachNameIsAboveItsOwner) {
    const auto& people = NPCManager::Instance()->GetNpcControlList();
    const auto mira = std::ranges::find(people, "Mira the Grocer", [](const auto& each) { return each->npcName; });
    Gather((*mira)->Object().Position().x - 0.5f, 45);
    Picture("plates_before_mira");
    const float usual = OffsetOf(Me()).y;
    for (const auto& each : others) {
        const Vector2 offset = OffsetOf(*Seen(each->cid));
        EXPECT_NEAR(offset.x, 0, 0.45) << each->cid;
        EXPECT_NEAR(offset.y, usual, 0.05) << each->cid;
    }
}

TEST_F(CrowdTest, FriendBetweenTwoNpcsShowsNameAndHealth) {
    const auto& people = NPCManager::Instance()->GetNpcControlList();
    const auto mira = std::ranges::find(people, "Mira the Grocer", [](const auto& each) { return each->npcName; });
    const Vector3 at = (*mira)->Object().Position();
    Gather(at.x - 0.5f, 10);
    const auto rowan = Seen(others[1]->cid);
    rowan->userCharacterData->SetName("Rowan");
    PlateOf(*rowan).hpBar->Object().SetActive(true);
    // at some positions, the name only just doesn't fit next to those of the NPCs
    for (float x = at.x - 2.5f; x < at.x; x += 0.05f) {
        rowan->playerMovement->SetToPosition(x, at.y + 0.02f);
        Wait(0.1);
        EXPECT_GT(PlateOf(*rowan).charcterName->Object().WorldScale().x, 0) << x;
    }
}

TEST_F(PlatesTest, NamesMoveAtMostTwoLinesForNpcs) {
    Join({.level = 20});
    Wait(5); // the map's name is shown first
    const auto height = [] { return Height(PlateOf(Me()).charcterName) - Me().Object().Position().y; };
    for (const auto& npc : NPCManager::Instance()->GetNpcControlList()) {
        const Vector3 at = npc->Object().Position();
        Me().playerMovement->SetToPosition(at.x, at.y + 0.05f);
        Own().SetCallName("");
        Wait(1);
        const float usual = height();
        Own().SetCallName("Slime Friend");
        Wait(1);
        EXPECT_LT(height(), usual + 0.6f) << npc->npcName;
        const auto texts = Sight::SeenTexts();
        const auto title = std::ranges::find(texts, "Slime Friend", &Sight::Text::shown);
        const auto name = std::ranges::find(texts, npc->npcName, &Sight::Text::shown);
        ASSERT_TRUE(title != texts.end() && name != texts.end()) << npc->npcName;
        EXPECT_FALSE(HasArea(Overlap(name->rect, title->rect))) << npc->npcName;
        if (npc->questMarkObj) Picture("plates_mark");
    }
}

TEST_F(PlatesTest, LowHealthWarnsOncePerDrop) {
    Join();
    PlayerHealth& health = *Me().playerHealth;
    health.SetMaxHP(100);
    auto& alert = BattleDisplay::Instance()->bd_OnScreenAlert;
    for (const auto& [hp, warns] : {std::pair{21, false}, {20, true}, {10, false}, {21, false}, {5, true}}) {
        alert.Reset();
        health.SetHP(hp);
        health.OnHit();
        EXPECT_EQ(alert.Playing() == BattleDisplay::eScreenAlertType::WARNING, warns) << hp;
    }
}

TEST_F(PlatesTest, NpcHasOnePlateThatFitsItsName) {
    Join();
    const auto holder = SceneObject::Create("Npc")->Add<CharacterUI>();
    holder->Init("Bo", eNPCEventType::STORAGE, Faction::NPC, "coin");
    const auto plate = holder->npcFieldUI;
    const float narrow = plate->npcNameBox->Dimensions().x;
    EXPECT_EQ(plate->typeIcon->SpriteName(), "coin");
    holder->Init("Bo the Keeper of Boxes", eNPCEventType::STORAGE, Faction::NPC, "");
    EXPECT_EQ(holder->npcFieldUI, plate);
    EXPECT_GT(plate->npcNameBox->Dimensions().x, 2 * narrow);
    EXPECT_FALSE(plate->typeIcon->Object().ActiveSelf());
}

TEST(PlateRulesTest, OnlyTheTenBestGuildsHaveAnEffect) {
    for (const auto& [rank, grade] : {std::pair{1, "1"}, {3, "3"}, {4, "10"}, {10, "10"}})
        EXPECT_EQ(FieldPlayerUI::GuildEffectOf(rank), std::string("UI_FX_Guild_Icon_Grade") + grade);
    for (const int rank : {0, 11, -1, -128}) EXPECT_EQ(FieldPlayerUI::GuildEffectOf(rank), "");
}
