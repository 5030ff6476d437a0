/*
 * Lets the player choose a sign-in provider and prepares the login with it. Show slides the
 * offered buttons into a column and makes them react once the back button's callback has run. A
 * tap goes through Ask, which first opens a signature popup if an unlinked account exists, and
 * then to OnClickUIItem, which stores the choice, clears the login info and queues the server
 * connection. Hide puts the buttons back for the next Show.
 */
#include "app/title/intro/states/SelectLoginTypeState.h"

#include "app/title/intro/GameScene_Login.h"
#include "ground/net/OrvaneUserSDKInfo.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "user/requests/AccountInputRequests.h"
#include "user/services/SocialNetworkManager.h"

SelectLoginTypeState::SelectLoginTypeState(Ref<IntroUI> introUI)
    : IntroUIBaseState(introUI), uiView(introUI->loginType_View),
      startPos(uiView->loginTypeBtnArr.at(0).btn->Object().LocalPosition()) {}

void SelectLoginTypeState::Show(Action onComplete) {
    introUI->ActivateMask(false);
    introUI->ActivateTitle(true, true);
    uiView->SetShown(true);
    introUI->FadeIn(uiView->Object());

    // The third button's collider gives the row height for all of them, so the array needs at
    // least three entries.
    const float slotHeight = uiView->loginTypeBtnArr.at(2).btn->Object().Get<BoxCollider>()->size.y;
    float y = startPos.y;
    for (const Button& each : uiView->loginTypeBtnArr) {
        const bool offered = std::ranges::count(introUI->targetLoginTypeList, each.type);
        each.btn->Object().SetActive(offered);
        each.btn->SetEnabled(false);
        // The exchange uses the current y and then lowers it. From y = 0 with a height of 80, the
        // offered buttons go to 0, -80 and -160; one that isn't offered takes no row and leaves no
        // gap.
        if (offered) Tweens::MoveY(&each.btn->Object(), std::exchange(y, y - slotHeight), 0.7f);
    }
    introUI->ActivateBackBtn(true, 1, Bound(this, [this, onComplete] {
        for (const Button& each : uiView->loginTypeBtnArr) {
            each.btn->SetEnabled(true);
            OnClick(each.btn, [this, each] { Ask(each); });
        }
        onComplete();
    }));
}

void SelectLoginTypeState::Ask(const Button& chosen) {
    dis.Dispose(); // only the first tap counts
    if (!GameScene_Login::HasUnlinkedAccount()) return OnClickUIItem(chosen);
    const auto commit = Bound(this, [this, chosen] { OnClickUIItem(chosen); });
    OrvaneUIManager::OpenUIControl(UIControlType::COMMON_POPUP_INPUT_SIGNATURE,
                                   std::make_shared<CommonPopup_Input_Signature>(commit, &IntroUIStateData::PrevState));
}

void SelectLoginTypeState::OnClickUIItem(const Button& chosen) {
    introUI->ActivateBackBtn(false);
    introUI->scene->selectedPlatformType.SetValue(chosen.type);
    SocialNetworkManager::Init(true);
    OrvaneUserSDKInfo::ClearLoginInfo();
    // The next state has to be in the list before the tween's end calls NextState.
    IntroUIStateData::AddState(IntroStateType::WAIT_SERVER_CONNECT);
    for (const Button& each : uiView->loginTypeBtnArr)
        if (each.type != chosen.type) introUI->Fade(each.btn->Object(), false);
    Tweens::Scale(&chosen.btn->Object(), {1.2f, 1.2f, 1}, IntroUI::FadeTime).SetEase(Ease::OutCirc)
        .OnComplete(Bound(this, [] { IntroUIStateData::NextState(); }));
}

void SelectLoginTypeState::Hide(Action onComplete) {
    dis.Dispose();
    uiView->SetShown(false);
    for (const Button& each : uiView->loginTypeBtnArr) {
        // The chosen button was scaled to 1.2, and the others may have been moved down the column.
        each.btn->Object().SetLocalScale({1, 1, 1});
        each.btn->Object().SetLocalPosition(startPos);
    }
    onComplete();
}
