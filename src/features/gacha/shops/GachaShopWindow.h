#pragma once
#include "features/gacha/draws/Prizes.h"
#include "game/events/E_GAME_EVENT_TYPE.h"
#include "ground/net/RequestGuard.h"
#include "ground/ui/framework/windows/OrvaneUIControl.h"
#include "user/requests/GachaShopService.h"
#include "user/requests/IShop.h"

struct CashShopData;
class UserItemData;

/// Base class of the gacha shops of all editions: music, history, odds, and each draw from the tap to the final
/// message. The reply adds the prizes to the account, even if the window has closed; the animation only displays them.
class GachaShopWindow : public OrvaneUIControl, public IShop {
public:
    /// The differences between the shops.
    struct Rules {
        bool holdsNotices; // delays the HUD's notifications until the final message
        bool countsPets;   // for achievements, draws of 3 and 5 pets count once per pet
        bool countsEmpty;  // for achievements, a draw counts even if its reply has no prizes
        bool alwaysThanks; // shows the final message even if the shop has closed meanwhile
        E_GAME_EVENT_TYPE (*eventOf)(int product);
        bool asksForEvents; // tells the server whether an event is running
        Ref<OrvaneUIControl> (*show)(const Prizes& prizes, const CashShopData& product);
        void (*afterThanks)() = nullptr;
    };

    Ref<SceneObject> historyButton;
    std::vector<Ref<SceneObject>> probabilityButtons;

    void ChangeShop(ShopTabType) override {}
    void Init(const OpenRequest& data, bool bInitLocalPos) override;
    void SetScreen(const OpenRequest&) override {}
    void Close() override;
    void NameFields(Fields& f) override;
    void OnDestroy() override;

    static Ref<OrvaneUIControl> ShowInMachine(Prizes::Shown cards, GachaShopService::GachaType type);
    /// Shows these pets as if they had been drawn, then calls `afterWork`. Sends no request and adds nothing.
    virtual void RequestTutorial(const std::vector<int>& petID, std::function<void()> afterWork);

protected:
    static constexpr int GrandPetDraw = 2;

    virtual const Rules& Way() const = 0;
    virtual int ProductOfOdds(bool /*withBonus*/) const { return GrandPetDraw; }
    virtual void OnDrawn() {}       // called after a successful reply
    virtual void OnEventsEnded() {} // called if the server says that the event is over

    /// These do nothing while another draw is in progress.
    void RequestChoiceItemShop(const CashShopData& product, const std::shared_ptr<UserItemData>& ticket = nullptr);
    void RequestFreeGacha(const CashShopData& freeProduct, bool asFreeGatcha = false);
    void OpenHistory();
    void OpenOdds();
    void OpenBonusOdds();

private:
    void Explain(const RequestGuard::Answer& answer, E_GAME_EVENT_TYPE event);
    RequestGuard guard;
};
