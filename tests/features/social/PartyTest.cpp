#include "tests/features/social/PartyTest.h"

#include "game/character/player/PlayerForce.h"
#include "game/character/player/health/PlayerHealth.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"

using testing::ElementsAre;
using testing::IsEmpty;

TEST_F(PartyTest, AnInvitationOnThePushBarLeadsIntoTheParty) {
    Join(Grown("Arin"));
    FieldBot corin(server, Grown("Corin"));
    Isa().Ask(Protocol::REQUEST_PARTY_REQUEST, Keys({{"3", std::string("Corin")}}));
    Accept(corin);
    Isa().Ask(Protocol::REQUEST_PARTY_CHANGE_NAME, Keys({{"1", std::string("[f99]Larks")}}));
    JoinPartyOf(Isa());
    EXPECT_THAT(Names(), ElementsAre("Isa", "Corin", "Arin"));
    EXPECT_EQ(Leader(), "Isa");
    EXPECT_EQ(Own().m_strPartyName, "[f99]Larks");
    EXPECT_TRUE(Sees("You have joined a party."));
    EXPECT_TRUE(PlayerForce::isAlly(corin.cid));
    EXPECT_FALSE(Parties().g_CurrAcceptRequestMember);
    EXPECT_FALSE(OrvaneUIManager::Instance()->isLoadingOn());

    Isa().Ask(Protocol::REQUEST_PARTY_KICK_USER, Keys({{"1", corin.cid}})), Settle();
    EXPECT_THAT(Names(), ElementsAre("Isa", "Arin"));
    EXPECT_EQ(Own().m_PartyMemberList[1]->m_nPartyPos, 2);
    Isa().Ask(Protocol::REQUEST_PARTY_AWAY), Settle();
    EXPECT_THAT(Names(), ElementsAre("Arin"));
    EXPECT_TRUE(Parties().g_bIsClientPartyLeader());
    EXPECT_FALSE(PlayerForce::isAlly(Isa().cid));
}

TEST_F(PartyTest, MembersShowHowTheyAre) {
    Join(Grown("Arin"));
    JoinPartyOf(Isa(Meadow));
    const auto& isa = *Own().m_PartyMemberList[0];
    EXPECT_GT(isa.m_nMaxHp, 1);
    EXPECT_EQ(isa.m_fHpPercent(), 1);
    const auto change = [&](const std::function<void(OwnedCharacter&)>& work) {
        server.Do([&](World& world) { work(PlayedBy(*WhoPlays(world, Isa().cid))); });
        Wait(1);
    };
    change([](OwnedCharacter& c) { c.hp /= 2, c.level = 30, c.name = "Isabel", c.job = 7; });
    EXPECT_NEAR(isa.m_fHpPercent(), 0.5, 0.01);
    EXPECT_EQ(isa.GetInfoString(), "LV.30 Isabel");
    EXPECT_EQ(isa.m_eJobBaseType, JobBaseType{7});
    change([](OwnedCharacter& c) { c.hp = 0; });
    EXPECT_TRUE(isa.m_bDead);
    change([](OwnedCharacter& c) { c.hp = 5; });
    EXPECT_FALSE(isa.m_bDead);
    EXPECT_EQ(isa.m_nHp, 5);

    TakePortal(1); // to her: from now on she is seen
    EXPECT_EQ(isa.m_PlayerCharInit, Seen(Isa().cid));
    EXPECT_EQ(isa.m_strLastMapName, "Willow Meadow");
    EXPECT_EQ(Parties().g_ClientPartyMember->m_nLastMapIndex, Meadow);
    Seen(isa.m_nCid)->playerHealth->SetHP(3);
    EXPECT_EQ(isa.m_nHp, 3);
}
