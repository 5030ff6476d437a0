#pragma once
#include "engine/DateTime.h"
#include "ground/core/Singleton.h"
#include "ground/net/RequestGuard.h"
#include "ground/net/wire/GSPromise.h"

class UserCharacterData;
class UserItemData;

/// How the divorce window reaches the service.
class IMarryService {
public:
    virtual void RequestDivorce(const std::string& message) = 0; // the partner has to agree
    /// The partner isn't asked. The potion may be null.
    virtual void RequestForcedDivorce(const std::string& message, std::shared_ptr<UserItemData> oblivionPotion) = 0;

protected:
    ~IMarryService() = default;
};

/// Proposals, the wedding hall, the couple's ring and divorces: whatever is asked of the server about them leaves here,
/// and its answers are kept in the character's CurrentUserMarryInfo.
class WeddingManager : public SingletonGameObject<WeddingManager>, public IMarryService {
public:
    // The marriage (WeddingManager.cpp).

    enum class MarryStep : uint8_t { Engagement = 0, DivorceEngagement = 1, Marry = 2, DivorceMarry = 3 };
    struct MarryInfo {
        int MarryID = 0;
        MarryStep Step{};
        int FromUserID = 0, FromCharacterID = 0; // who proposed,
        std::string FromUserName;
        int ToUserID = 0, ToCharacterID = 0; // and to whom
        std::string ToUserName;
        DateTime RemainDate;  // until when the engagement lasts
        DateTime WeddingDate; // after they have married
        int RingID = 0, RingEXP = 0;
        std::vector<int16_t> RingMatCounts;
        std::string DivorceMessage; // after a parting
        bool IsAlreadyReady = false;

        bool IsOver() const { return Step == MarryStep::DivorceEngagement || Step == MarryStep::DivorceMarry; }
        MarryInfo() = default;
        explicit MarryInfo(const GSObject& reply); // throws FormatError
    };

    void RequestMarryInfoForRefreash(); // tells the player if it has ended
    static void CloseWindows();         // those of a couple
    static void ForgetMarriage();       // it has ended: both may be asked anew
    GSPromise<Record> RequestMarryInfo();
    void RequestDivorceEngagement();
    void RequestRingLevelUp(int64_t itemNo, int useCount);

    // The hall (WeddingHall.cpp).

    void RequestOpenWeddinHall();
    /// False, which the player is told, while he is on his way elsewhere.
    bool RequestWeddingHallEnter(int serverKey, int marryID);
    void RequestInviteUser(int uid, int cid);
    void RequestExitWeddingHall(); // nothing in any other scene
    /// The hall that this character was in when the connection was lost, while it may still be open.
    bool GetInvitationInfo(int& serverKey, int& marryID);
    void RemoveInvitationInfo();

    // The proposal (Proposal.cpp).

    /// False if it can't be asked now, which the player is told.
    bool RequestPropose(std::shared_ptr<UserItemData> ringItemData, std::shared_ptr<UserCharacterData> targetUser,
                        const std::string& message);
    void RequestProposeAccept(std::shared_ptr<UserCharacterData> proposeUser, bool isAccepted);

    // The divorce (Divorce.cpp).

    void RequestDivorce(const std::string& message) override;
    void RequestForcedDivorce(const std::string& message, std::shared_ptr<UserItemData> oblivionPotion) override;
    void RequestDivorceResponse(bool isAccepted);

private:
    std::string InvitationKey() const; // of this character on this server
};
