#include "sample/services/SamplePublisher.h"

#include "engine/net/WebRequest.h"
#include "ground/data/tables/sets/PayType.h"
#include "ground/data/tables/shops/CashShopDataManager.h"
#include "ground/data/tables/shops/ShopTabType.h"
#include "ground/data/texts/cText.h"
#include "ground/net/NetworkManager.h"

void SamplePublisher::ShowPage(const std::string& text, const std::vector<SampleSheet::Choice>& choices) {
    SampleSheet::Open("Sample publisher", text, choices);
}

void SamplePublisher::Call(const std::string& method, const Arguments& given) {
    calls.push_back(method);
    arguments.push_back(given);
    if (!listener) return; // not started yet
    const auto say = [this](const std::string& callback, const Arguments& told = {}) {
        return [this, callback, told] { listener(callback, told); };
    };
    if (method == "init") say(canInitialize ? "onInitSuccess" : "onInitFail")();
    if (method == "login")
        Ask([this](bool cancelled, bool failed) {
            if (!cancelled && !failed) listener("onLogin", {"id-of-" + user, "session-of-" + user, Token()});
        });
    if (method == "checkSever")
        serverRefusal.empty() ? say("onCheckServerSuccess")() : say("onCheckServerFail", {serverRefusal})();
    if (method == "getServerList") say("onServerList", {"[]"})();
    if (method == "logout") {
        user = "";
        say("onLogout")();
    }
    if (method == "showMemberCenterPage")
        ShowPage("Signed in as " + user, {{"Sign out", [this] { Call("logout", {}); }}, {"Close", {}}});
    if (method == "showCustomerServicePage") ShowPage("How can we help?", {{"Close", {}}});
    if (method == "pay") OfferGoods();
    if (method == "shareToFacebook")
        ShowPage(std::get<std::string>(given.at(0)) + "\n" + std::get<std::string>(given.at(1)),
                 {{"Post", say("onFacebookShareSuccess")}, {"Cancel", say("onFacebookShareFail")}});
    if (method == "shareToLine") ShowPage(std::get<std::string>(given.at(0)), {{"Post", {}}, {"Cancel", {}}});
}

bool SamplePublisher::Sells(const CashShopData& product) {
    const ShopTabType tab{product.shop_tab};
    return ePayType{product.pay_type} == ePayType::MONEY &&
           (tab == ShopTabType::CashShop_Dia || tab == ShopTabType::WebShop);
}

void SamplePublisher::OfferGoods() {
    const auto answer = [this](bool isPaid, int points) {
        return [=, this] { listener("onPayResult", {isPaid, points}); };
    };
    const auto sell = [this, answer](const CashShopData& product) {
        const std::string url = NetworkManager::Instance()->orvaneServerInfo.dataDownURL +
                                "publisher_sale?token=" + Token() + "&product=" + std::to_string(product.id);
        WebRequest::Get(url).TimeOut(10).Subscribe(nullptr, answer(true, product.drop_value),
                                                   [fail = answer(false, 0)](const Failure&) { fail(); });
    };
    std::vector<SampleSheet::Choice> choices;
    for (const CashShopData& each : CashShopDataManager::Instance()->CashShopDataList())
        if (Sells(each)) choices.emplace_back(cText::GetText(each.desc_id), [sell, &each] { sell(each); });
    choices.emplace_back("Cancel", answer(false, 0));
    ShowPage("No money is taken.", choices);
}
