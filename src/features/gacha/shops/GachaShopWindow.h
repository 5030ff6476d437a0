#pragma once
#include "features/gacha/draws/Prizes.h"
#include "game/events/E_GAME_EVENT_TYPE.h"
#include "ground/net/RequestGuard.h"
#include "ground/ui/framework/windows/OrvaneUIControl.h"
#include "user/requests/GachaShopService.h"
#include "user/requests/IShop.h"

struct CashShopData;
class UserItemData;

/// What the draw shops of all editions share: music, history, odds, and the way of a draw from the tap to the thanks.
/// The account gets the prizes with the reply, whatever has become of the window; the show only shows them.
class GachaShopWindow : public OrvaneUIControl, public IShop {
public:
    /// Where they differ.
    struct Rules {
        bool holdsNotices; // of the display, until the thanks
        bool countsPets;   // draws of 3 and 5 pets count by the pet
        bool countsEmpty;  // a draw counts even if its reply has no prizes
        bool alwaysThanks; // even if the shop has been closed under the show
        E_GAME_EVENT_TYPE (*eventOf)(int product);
        bool asksForEvents; // draws of a running event are asked for as such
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
    /// Shows pets as drawn, then goes on. Nothing is asked for or gained.
    virtual void RequestTutorial(const std::vector<int>& petID, std::function<void()> afterWork);

protected:
    static constexpr int GrandPetDraw = 2;

    virtual const Rules& Way() const = 0;
    virtual int ProductOfOdds(bool /*withBonus*/) const { return GrandPetDraw; }
    virtual void OnDrawn() {}       // the reply has come
    virtual void OnEventsEnded() {} // one that a draw was asked for in

    /// Nothing while another draw is under way.
    void RequestChoiceItemShop(const CashShopData& product, const std::shared_ptr<UserItemData>& ticket = nullptr);
    void RequestFreeGacha(const CashShopData& freeProduct, bool asFreeGatcha = false);
    void OpenHistory();
    void OpenOdds();
    void OpenBonusOdds();

private:
    void Explain(const RequestGuard::Answer& answer, E_GAME_EVENT_TYPE event);
    RequestGuard guard;
};
