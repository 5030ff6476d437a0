#pragma once
#include "ground/ui/framework/windows/OrvaneUIControl.h"

#include <functional>
#include <memory>
#include <utility>

/// The answer to another player who is waiting for it. It is sent only once. If the window closes without an answer,
/// for example because of a death, a talk or a change of map, the answer is no.
///     const OneAnswer answer([=](bool isYes) { Reply(challenger, isYes); });
///     answer.EndsWith(OrvaneUIManager::YesNoPopup(question, [=] { answer(true); }));
class OneAnswer {
public:
    explicit OneAnswer(std::function<void(bool isYes)> give)
        : waiting(std::make_shared<std::function<void(bool)>>(std::move(give))) {}
    void operator()(bool isYes) const {
        if (const auto give = std::exchange(*waiting, nullptr)) give(isYes);
    }
    void Lapse() const { *waiting = nullptr; } // no answer is needed any more
    void EndsWith(const Ref<OrvaneUIControl>& question) const {
        if (question) question->OnClose.Add(nullptr, [answer = *this] { answer(false); });
        else (*this)(false); // the popup couldn't be shown
    }

private:
    std::shared_ptr<std::function<void(bool)>> waiting;
};
