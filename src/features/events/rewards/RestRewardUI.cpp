/*
 * Shows the rest points, today's limit and what they would bring as Elly or experience, and
 * exchanges them for the chosen one. OnWake connects the buttons and watches the points, the limit
 * and the hero's level, with RefreshUI as the method that redraws. Clicking an item only changes
 * the choice; the request goes out with getBtn, and its callback closes the window.
 */
#include "game/Window.h"
#include "game/events/RestRewardDataManager.h"
#include "ground/ui/framework/windows/Follow.h"
#include "user/badges/InducingObject.h"

/// Lets the player exchange rest points for gold or experience.
class RestRewardUI : public OrvaneUIPopup {
public:
    void Init(const OpenRequest& data, bool) override {
        OrvaneUIPopup::Init(data, true);
        // Opening the window is enough to stop its badge, whether or not anything is exchanged.
        InducingObject::StopInducing(E_SHORTCUT_ORDER_TYPE::RESTREWARD);
        // Every opening starts from the same choice, so one item is ticked before the player can
        // press getBtn.
        Select(RestRewardDataManager::Elly);
        RefreshUI();
    }

    void RefreshUI() override {
        const auto rest = RestRewardDataManager::Instance();
        const int most = rest->GetRestPointMax();
        restPointText->SetText(Format("{0:n0}/{1:n0}", *rest->Rest_Point, most));
        todayPointNumText->SetText(Format("{0:n0}/{1:n0}", *rest->Rest_Day_Limit, rest->GetTodayRestPointMax()));
        item1NumText->SetText(Format("{0:n0}", rest->GetElly()));
        item2NumText->SetText(Format("{0:n0}", rest->GetExp()));
        // Worked out again at each redraw, so the button is blocked or released along with the
        // numbers above it.
        getBtn->SetBlock(!rest->CanUsePoint());
        // A maximum of 0 is replaced by 1 to avoid dividing by zero, and the clamp keeps the bar
        // within its length when the points exceed the maximum.
        const float full =
            std::clamp(static_cast<float>(*rest->Rest_Point) / static_cast<float>(std::max(most, 1)), 0.f, 1.f);
        // The bar keeps a width of 14 even at zero points. With 250 of 1,000 points, full is 0.25
        // and the width is 14 + 0.25 * 436 = 123.
        constexpr float shortest = 14, longest = 450;
        barSprite->SetDimensions({shortest + full * (longest - shortest), barSprite->Dimensions().y});
    }

    void OnWake() override {
        const auto rest = RestRewardDataManager::Instance();
        Follow(this, [=] { return std::tuple(*rest->Rest_Point, *rest->Rest_Day_Limit, OwnData().Level()); },
               &RestRewardUI::RefreshUI);
        item1Btn->OnClick.Add(this, [this] { Select(RestRewardDataManager::Elly); });
        item2Btn->OnClick.Add(this, [this] { Select(RestRewardDataManager::Exp); });
        // The choice is read at the click, not when the button is set up, so the item ticked at
        // that moment is requested.
        getBtn->Init(this, [this] {
            RestRewardDataManager::Instance()->ResultGetRestReward(chosen, Bound(this, [this] { Close(); }));
        });
    }

    void NameFields(Fields& f) override {
        OrvaneUIPopup::NameFields(f);
        f("restPointText", restPointText);
        f("todayPointNumText", todayPointNumText);
        f("item1NumText", item1NumText);
        f("item2NumText", item2NumText);
        f("item1Btn", item1Btn);
        f("item2Btn", item2Btn);
        f("checkItem1", checkItem1);
        f("checkItem2", checkItem2);
        f("getBtn", getBtn);
        f("barSprite", barSprite);
    }

private:
    // Sets the choice and both ticks together, so that the screen can't show a different item from
    // the one that will be requested.
    void Select(RestRewardDataManager::Taken what) {
        chosen = what;
        checkItem1->SetActive(what == RestRewardDataManager::Elly);
        checkItem2->SetActive(what == RestRewardDataManager::Exp);
    }

    RestRewardDataManager::Taken chosen{};
    Ref<CustomTextMesh> restPointText, todayPointNumText, item1NumText, item2NumText;
    Ref<Kit2dUIItem> item1Btn, item2Btn;
    Ref<SceneObject> checkItem1, checkItem2;
    Ref<CommonButton> getBtn;
    Ref<Kit2dSlicedSprite> barSprite;
};

COMPONENT(RestRewardUI);
