#pragma once
#include "features/gacha/show/GachaResultUITarget.h"
#include "ground/ui/framework/steps/ProcessExecuter.h"
#include "ground/ui/framework/windows/OrvaneUIControl.h"
#include "user/requests/GachaShopService.h"

class GachaCapsuleMachine;
class GachaCapsuleTouch;
class GachaResultList;
class IGachaScreen;
class Kit2dUIItem;
class MaskFader;

/// Shows prizes with a capsule machine: first the machine, then the capsules, and a list of all prizes if there are
/// several.
///     if (window) window->ShowResult(targets, isTradables, type), window->OnClose.Add(this, &X::GoOn);
class GachaResultUI : public OrvaneUIControl {
public:
    using Targets = std::vector<GachaResultUITarget>;
    void ShowResult(Targets targets, std::vector<bool> isTradables, GachaShopService::GachaType gachaType);
    void Skip(); // jumps to the list

    void OnEnable() override { processExecuter.Resume(); }
    bool OnClickBackBtn() override { return false; }
    void SetScreen(const OpenRequest&) override {}
    void NameFields(Fields& f) override;
    void OnWake() override;

private:
    std::shared_ptr<Process> SetActiveSkipButton(bool value);
    std::shared_ptr<Process> ChangeScreen(Ref<IGachaScreen> from, Ref<IGachaScreen> to);
    std::shared_ptr<Process> CloseUIProc();

    ProcessExecuter processExecuter{this};
    Targets targets;
    std::vector<bool> isTradables;
    Ref<SceneObject> originBG, newBG;
    Ref<GachaCapsuleMachine> gachaCapsuleMachine, renewalGachaCapsuleMachine, fourthGachaCapsuleMachine;
    Ref<GachaCapsuleMachine> CurGachaCapsuleMachine;
    Ref<GachaCapsuleTouch> gachaCapsuleTouch;
    Ref<GachaResultList> gachaResultList;
    Ref<MaskFader> maskFader;
    Ref<Kit2dUIItem> skipButton;
};
