#include "ground/ui/util/CustomUtilsWindows.h"

#include "ground/core/time/CoroutineManager.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/windows/OrvaneUIControl.h"

bool CustomUtils::CheckUIValidate(Ref<OrvaneUIControl> ui) { return ui && !ui->isDestroyed(); }

void CustomUtils::SetTimeLimit(Ref<OrvaneUIControl> popup, int limitTime,
                               std::function<void(int)> everySecondCallback) {
    const auto owner = OrvaneUIManager::Instance();
    const Routine countdown =
        CoroutineManager::Instance()->AddCoroutine(owner, TimeLimit(popup, limitTime, everySecondCallback));
    if (CheckUIValidate(popup))
        popup->OnClose.Add(owner.Get(), [=] { CoroutineManager::Instance()->RemoveCoroutine(owner, countdown); });
}

Routine CustomUtils::TimeLimit(Ref<OrvaneUIControl> popup, int limitTime,
                               std::function<void(int)> everySecondCallback) {
    for (int left = limitTime; left >= 0; left--) {
        if (everySecondCallback) everySecondCallback(left);
        co_yield CoroutineManager::Wait(1);
    }
    if (CheckUIValidate(popup)) popup->Close();
}
