#pragma once
#include "features/marriage/ceremony/WeddingStep.h"
#include "sample/server/marriage/Marriages.h"

#include <set>

/// A couple's wedding hall. It runs the steps of the ceremony by the world's clock, and then stays open for the party.
class WeddingHall : public Mortal {
public:
    static constexpr int Map = 401, Most = 20;

    static WeddingHall* Find(User& user); // the one that the user is in, or null
    static WeddingHall* Find(World& world, int marriage);
    static WeddingHall& Of(User& user);   // refuses with NOT_IN_PROGRESS
    static WeddingHall& Open(User& user); // refuses users who can't open one
    WeddingHall(World& world, const Couple& couple, int channel);

    World& world;
    const int marriage, groom, bride, channel;
    std::shared_ptr<Room> room;
    WeddingStep step = WeddingStep::WaitWeddingStart;
    std::set<int> ready, invited; // by cid
    int uncalled = 0;             // a partner who couldn't be invited when the hall opened

    bool Has(int cid) const { return cid == groom || cid == bride; }
    void Invite(User& user);
    /// Invites the partner in `uncalled`, as soon as that client can show invitations.
    void CallPartner();
    void CheckEntry(int cid) const; // refuses those who can't enter
    void Enter(User& user);         // call it after the reply
    void Leave(User& user);
    void SetReady(User& user, bool isReady);
    void Start();
    void Toss();
    void SomethingDied();
    void SendAllHome(); // when the couple has separated

private:
    void GoTo(WeddingStep next);
    void TossUnasked();
    void Close();
    Record Wedding() const;
    std::shared_ptr<GSArray> CoupleRecords() const;
};
