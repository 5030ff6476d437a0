#pragma once
#include "engine/DateTime.h"
#include "ground/core/Singleton.h"
#include "ground/net/RequestGuard.h"
#include "ground/net/wire/GSPromise.h"

class UserCharacterData;
class UserItemData;

/// The service that the divorce window uses.
class IMarryService {
public:
    virtual void RequestDivorce(const std::string& message) = 0; // asks the partner to agree
    /// Divorces without asking the partner. The potion may be null.
    virtual void RequestForcedDivorce(const std::string& message, std::shared_ptr<UserItemData> oblivionPotion) = 0;

protected:
    ~IMarryService() = default;
};

/// Sends all requests about proposals, the wedding hall, the couple's ring and divorces. The replies are stored in the
/// hero's CurrentUserMarryInfo.
class WeddingManager : public SingletonGameObject<WeddingManager>, public IMarryService {
public:
    // Marriage (WeddingManager.cpp).

    enum class MarryStep : uint8_t { Engagement = 0, DivorceEngagement = 1, Marry = 2, DivorceMarry = 3 };
    struct MarryInfo {
        int MarryID = 0;
        MarryStep Step{};
        int FromUserID = 0, FromCharacterID = 0; // the player who proposed
        std::string FromUserName;
        int ToUserID = 0, ToCharacterID = 0; // the player who was asked
        std::string ToUserName;
        DateTime RemainDate;  // end of the engagement
        DateTime WeddingDate; // set after the wedding
        int RingID = 0, RingEXP = 0;
        std::vector<int16_t> RingMatCounts;
        std::string DivorceMessage; // set after a divorce
        bool IsAlreadyReady = false;

        bool IsOver() const { return Step == MarryStep::DivorceEngagement || Step == MarryStep::DivorceMarry; }
        MarryInfo() = default;
        explicit MarryInfo(const GSObject& reply); // throws FormatError
    };

    void RequestMarryInfoForRefreash(); // tells the player if the marriage has ended
    static void CloseWindows();         // closes windows that only couples can use
    static void ForgetMarriage();       // called when a marriage or engagement has ended
    GSPromise<Record> RequestMarryInfo();
    void RequestDivorceEngagement();
    void RequestRingLevelUp(int64_t itemNo, int useCount);

    // Wedding hall (WeddingHall.cpp).

    void RequestOpenWeddinHall();
    /// Returns false and tells the player if the hero is already on the way to another place.
    bool RequestWeddingHallEnter(int serverKey, int marryID);
    void RequestInviteUser(int uid, int cid);
    void RequestExitWeddingHall(); // does nothing outside the wedding hall
    /// Returns the hall in which the hero lost the connection, if it may still be open.
    bool GetInvitationInfo(int& serverKey, int& marryID);
    void RemoveInvitationInfo();

    // Proposal (Proposal.cpp).

    /// Returns false and tells the player if a proposal isn't possible now.
    bool RequestPropose(std::shared_ptr<UserItemData> ringItemData, std::shared_ptr<UserCharacterData> targetUser,
                        const std::string& message);
    void RequestProposeAccept(std::shared_ptr<UserCharacterData> proposeUser, bool isAccepted);

    // Divorce (Divorce.cpp).

    void RequestDivorce(const std::string& message) override;
    void RequestForcedDivorce(const std::string& message, std::shared_ptr<UserItemData> oblivionPotion) override;
    void RequestDivorceResponse(bool isAccepted);

private:
    std::string InvitationKey() const; // key under which this hero's invitation is saved
};
