/*
 * Shows the servers with their status and switches to the one that is tapped. Show requests the
 * data and waits for two shared flags, then InitView creates a line for each server. Pick stores
 * the choice and goes to the main screen, and Hide destroys the lines after fading out.
 */
#include "app/title/intro/states/SelectServerTypeState.h"

#include "app/title/intro/GameScene_Login.h"
#include "engine/Template.h"

SelectServerTypeState::SelectServerTypeState(Ref<IntroUI> introUI)
    : IntroUIBaseState(introUI), uiView(introUI->serverSelect_View) {
    Localization::Add(this);
}

void SelectServerTypeState::OnLocalize() {
    // The stored copies let the lines be redrawn without a new download; before loading the list
    // is empty and nothing happens.
    for (const ServerItem& each : serverItemList) each.line->Show(each.dat);
}

void SelectServerTypeState::Show(Action onComplete) {
    uiView->SetShown(true);
    introUI->ActivateBackBtn(false);
    introUI->ActivateMask(true);
    introUI->ActivateTitle(true, false);
    introUI->FadeIn(uiView->Object(), 0.2f);

    auto &list = *AuthServerList::isDone, &status = *AuthServerList::isServerStateDownloadDone;
    // The list is loaded only if it isn't there yet, but the status is requested on every visit.
    if (!list.Value()) introUI->LoadServerList();
    introUI->LoadServerStatus();
    // Either flag may turn true first, so both are checked on each signal. First ends the wait, or
    // a later status update would add all the lines again.
    const auto loaded = Merge<bool>({list, status}).Where([&](bool) { return list.Value() && status.Value(); }).First();
    dis.Add(loaded.Subscribe(this, [this, onComplete] {
        OnLoadComplete();
        onComplete();
    }));
}

void SelectServerTypeState::OnLoadComplete() {
    introUI->ActivateBackBtn(true);
    introUI->ActivateMask(false);
    InitView();
}

void SelectServerTypeState::InitView() {
    // A server must already be selected here, as value() throws on an empty optional.
    const AuthServerList& current = introUI->currentSelectedServerData.value();
    for (const AuthServerList& each : *AuthServerList::serverList) {
        const auto line = Instantiate(uiView->serverTemplate, uiView->scrollArea->contentContainer);
        line->SetShown(true);
        line->Show(each);
        line->focus->SetActive(each.seqID == current.seqID && each.ip == current.ip && each.port == current.port);
        introUI->FadeIn(line->Object());
        // The entry is copied into the handler, so a tap doesn't depend on the loop's reference.
        OnClick(line->Object().Get<Kit2dUIItem>(), [this, entry = each.originalData] { Pick(entry); });
        serverItemList.push_back({each, line});
    }
}

void SelectServerTypeState::Pick(const std::string& entry) {
    introUI->UseServer(entry);
    AuthServerList::SetdefaultUserConfiguration(entry);
    introUI->ActivateMask(true);
    IntroUIStateData::GoTo(IntroStateType::MAIN_SCREEN);
}

void SelectServerTypeState::Hide(Action onComplete) {
    dis.Dispose();
    introUI->ActivateBackBtn(false);
    introUI->Fade(uiView->Object(), false, IntroUI::FadeTime, Bound(this, [this, onComplete] {
                      // The list is emptied before the lines go, so OnLocalize can't reach a
                      // destroyed line.
                      for (const ServerItem& each : std::exchange(serverItemList, {})) Destroy(&each.line->Object());
                      uiView->SetShown(false);
                      onComplete();
                  }));
}
