#include "tests/features/social/PartyTest.h"

#include "features/social/party/PartyMsgBar.h"

TEST_F(PartyTest, Pictures) {
    Join(Grown("Arin"));
    Tap("Party"), Wait(0.2);
    Picture("party_none");
    JoinPartyOf(Isa());
    Wait(0.5);
    Picture("party_window");
    Tap("CloseButton"), Wait(0.2);
    Picture("party_sidebar");
    Parties().StartFollowing(Own().m_PartyMemberList[0]);
    PartyMsgBar::Show(3, 262392), Wait(0.1);
    Picture("party_bar");
}
