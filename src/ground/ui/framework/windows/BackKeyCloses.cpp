#include "ground/ui/framework/windows/BackKeyCloses.h"

#include "engine/SceneObject.h"
#include "ground/ui/framework/windows/AndroidBackButtonManager.h"
#include "ground/ui/framework/windows/OrvaneUIControl.h"

COMPONENT(BackKeyCloses);

void BackKeyCloses::AddTo(SceneObject& panel, std::function<void()> close) {
    panel.Add<BackKeyCloses>()->close = std::move(close);
}

void BackKeyCloses::OnEnable() {
    const auto window = Object().GetInParents<OrvaneUIControl>();
    const auto press = [self = Ref(this)] {
        if (!self || !self->ActiveAndEnabled()) return true;
        self->close();
        return false; // the entry is removed when the panel is hidden
    };
    entry = AndroidBackButtonManager::Instance()->Add(AndroidBackButtonManager::NoWindow, press,
                                                      window ? &window->Object() : &Object());
}

void BackKeyCloses::OnDisable() {
    if (const auto stack = AndroidBackButtonManager::Instance()) stack->TryRemove(std::exchange(entry, -1));
}
