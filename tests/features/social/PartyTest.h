#pragma once
#include "game/party/PartyManager.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "sample/server/social/Parties.h"
#include "tests/support/FieldTest.h"

/// A player, and others who can join parties with the player.
class PartyTest : public FieldTest {
protected:
    static constexpr int Town = 101, Meadow = 102;

    static PartyManager& Parties() { return *PartyManager::Instance(); }
    static Party& Own() { return *Parties().g_ClientParty; }
    static Hero Grown(const std::string& name, int map = Town) { return {.name = name, .level = 20, .map = map}; }
    /// Returns the other player Isa, who starts on that map.
    FieldBot& Isa(int map = Town) {
        if (!isa) isa = std::make_unique<FieldBot>(server, Grown("Isa", map));
        return *isa;
    }
    /// `bot` invites the player by name, as after meeting in the field. Returns the id of the bot's party.
    int InvitedBy(FieldBot& bot) {
        const auto reply = bot.Ask(Protocol::REQUEST_PARTY_REQUEST, Keys({{"3", FieldTest::Own().Name()}}));
        Settle();
        return reply->GetInt("1");
    }
    void JoinPartyOf(FieldBot& bot) {
        InvitedBy(bot);
        Wait(1); // the window ignores taps at first
        Tap("YesButton");
        Wait(0.2);
    }
    /// `bot` waits for its invitation and accepts it.
    void Accept(FieldBot& bot) {
        const auto invitation = bot.Await(Protocol::RESULT_PARTY_REQUEST);
        bot.Send(Protocol::REQUEST_PARTY_REQUEST_ACCEPT,
                 Keys({{"1", invitation->GetInt("2")}, {"2", invitation->GetInt("1")}, {"3", invitation->GetInt("5")},
                       {"4", invitation->GetString("6")}, {"5", uint8_t{1}}}));
        bot.Settle();
        Settle();
    }
    static std::vector<std::string> Names() {
        std::vector<std::string> names;
        if (Parties().g_ClientParty)
            for (const auto& each : Own().m_PartyMemberList) names.push_back(each->m_strName);
        return names;
    }
    /// Whether no invitation is being accepted and no loading window is left.
    static bool IsIdle() {
        return !Parties().g_CurrAcceptRequestMember &&
               !OrvaneUIManager::FindUIControlByUIView(UIControlType::COMMON_POPUP_LOADING);
    }
    static std::string Leader() { return Own().m_PartyLeader ? Own().m_PartyLeader->m_strName : ""; }

private:
    std::unique_ptr<FieldBot> isa;
};
