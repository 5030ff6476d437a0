#include "features/gacha/show/GachaResultUI.h"

#include "features/gacha/show/GachaCapsuleMachine.h"
#include "features/gacha/show/GachaCapsuleTouch.h"
#include "features/gacha/show/GachaResultList.h"
#include "features/gacha/show/MaskFader.h"
#include "features/gacha/show/ShowSteps.h"

COMPONENT(GachaResultUI);

using GachaShopService::GachaType;

void GachaResultUI::NameFields(Fields& f) {
    OrvaneUIControl::NameFields(f);
    f("originBG", originBG);
    f("newBG", newBG);
    f("gachaCapsuleMachine", gachaCapsuleMachine);
    f("renewalGachaCapsuleMachine", renewalGachaCapsuleMachine);
    f("fourthGachaCapsuleMachine", fourthGachaCapsuleMachine);
    f("gachaCapsuleTouch", gachaCapsuleTouch);
    f("gachaResultList", gachaResultList);
    f("maskFader", maskFader);
    f("skipButton", skipButton);
}

void GachaResultUI::OnWake() {
    OrvaneUIControl::OnWake();
    for (const Ref<IGachaScreen>& screen :
         std::initializer_list<Ref<IGachaScreen>>{gachaCapsuleMachine, renewalGachaCapsuleMachine,
                                                  fourthGachaCapsuleMachine, gachaCapsuleTouch, gachaResultList})
        screen->Hide();
    skipButton->Object().SetActive(false);
    skipButton->OnClick.Add(this, &GachaResultUI::Skip);
    OnClose.Add(this, [this] { processExecuter.StopProcess(); });
}

void GachaResultUI::ShowResult(Targets drawn, std::vector<bool> tradables, GachaType gachaType) {
    targets = std::move(drawn);
    isTradables = std::move(tradables);
    isTradables.resize(targets.size()); // missing values become false
    originBG->SetActive(gachaType == GachaType::Default);
    newBG->SetActive(gachaType != GachaType::Default);
    CurGachaCapsuleMachine = gachaType == GachaType::Default       ? gachaCapsuleMachine
                             : gachaType >= GachaType::Tier_Gacha1 ? fourthGachaCapsuleMachine
                                                                   : renewalGachaCapsuleMachine;
    CurGachaCapsuleMachine->AssembleMachine(gachaType);

    const bool isMany = targets.size() > 1;
    const auto add = [this](const auto& steps) { processExecuter.AddProcess(steps); };
    add(std::make_shared<ShowSteps::Call>([this] { CurGachaCapsuleMachine->Show(); }));
    if (isMany) add(SetActiveSkipButton(true));
    add(CurGachaCapsuleMachine->GetCapsuleMachineProcess(targets));
    add(SetActiveSkipButton(false));
    add(ChangeScreen(CurGachaCapsuleMachine, gachaCapsuleTouch));
    if (isMany) add(SetActiveSkipButton(true));
    for (size_t i = 0; i < targets.size(); i++)
        add(gachaCapsuleTouch->GetProcesses(targets[i], isTradables[i], i == 0, i + 1 == targets.size()));
    if (isMany) {
        add(SetActiveSkipButton(false));
        add(ChangeScreen(gachaCapsuleTouch, gachaResultList));
        add(gachaResultList->GetItemListShowUpProcess(targets, isTradables));
    }
    add(CloseUIProc());
    processExecuter.StartProcess(true);
}

void GachaResultUI::Skip() {
    processExecuter.StopProcess();
    skipButton->Object().SetActive(false);
    CurGachaCapsuleMachine->Hide();
    gachaCapsuleTouch->Hide();
    gachaResultList->Show();
    processExecuter.AddProcess(gachaResultList->GetItemListShowUpProcess(targets, isTradables));
    processExecuter.AddProcess(CloseUIProc());
    processExecuter.StartProcess(true);
}

std::shared_ptr<Process> GachaResultUI::SetActiveSkipButton(bool value) {
    return std::make_shared<ShowSteps::Call>([=, this] { skipButton->Object().SetActive(value); });
}
std::shared_ptr<Process> GachaResultUI::CloseUIProc() {
    return std::make_shared<ShowSteps::Call>([this] { Close(); });
}

/// Fades to black and back. The next steps begin while the new screen fades in.
std::shared_ptr<Process> GachaResultUI::ChangeScreen(Ref<IGachaScreen> from, Ref<IGachaScreen> to) {
    const auto step = std::make_shared<ShowSteps::Lasting>();
    step->begin = [this, weak = std::weak_ptr(step)] {
        maskFader->onMaskFullyShowUp = [weak] {
            if (const auto running = weak.lock()) running->End();
        };
        maskFader->ShowMask();
    };
    step->end = Bound(this, [=, this] {
        maskFader->onMaskFullyShowUp = nullptr;
        from->Hide();
        to->Show();
        maskFader->HideMask();
    });
    return step;
}
