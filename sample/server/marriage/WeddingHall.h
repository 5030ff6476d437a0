#pragma once
#include "features/marriage/ceremony/WeddingStep.h"
#include "sample/server/marriage/Marriages.h"

#include <set>

/// A couple's hall, from its opening to the end of the ceremony, whose steps it moves on by the world's clock. It stays
/// open a while for those who want to celebrate.
class WeddingHall : public Mortal {
public:
    static constexpr int Map = 401, Most = 20;

    static WeddingHall* Find(User& user); // the one that the user stands in; null for none
    static WeddingHall* Find(World& world, int marriage);
    static WeddingHall& Of(User& user);   // refuses with NOT_IN_PROGRESS
    static WeddingHall& Open(User& user); // refuses whom it isn't open to
    WeddingHall(World& world, const Couple& couple, int channel);

    World& world;
    const int marriage, groom, bride, channel;
    std::shared_ptr<Room> room;
    WeddingStep step = WeddingStep::WaitWeddingStart;
    std::set<int> ready, invited; // by cid
    int uncalled = 0;             // the cid of a partner who was away as the hall opened

    bool Has(int cid) const { return cid == groom || cid == bride; }
    void Invite(User& user);
    /// The one who doesn't know of the hall yet, once he is where he can be asked.
    void CallPartner();
    void CheckEntry(int cid) const; // refuses
    void Enter(User& user);         // call it once the answer is sent
    void Leave(User& user);
    void SetReady(User& user, bool isReady);
    void Start();
    void Toss();
    void SomethingDied();
    void SendAllHome(); // there is no couple any more

private:
    void GoTo(WeddingStep next);
    void TossUnasked();
    void Close();
    Record Wedding() const;
    std::shared_ptr<GSArray> CoupleRecords() const;
};
