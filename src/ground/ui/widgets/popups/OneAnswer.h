#pragma once
#include "ground/ui/framework/windows/OrvaneUIControl.h"

#include <functional>
#include <memory>
#include <utility>

/// The answer to another player's question, who waits for it: given once, and silence is a no, whatever closes the
/// window (a death, a talk, another map).
///     const OneAnswer answer([=](bool isYes) { Reply(challenger, isYes); });
///     answer.EndsWith(OrvaneUIManager::YesNoPopup(question, [=] { answer(true); }));
class OneAnswer {
public:
    explicit OneAnswer(std::function<void(bool isYes)> give)
        : waiting(std::make_shared<std::function<void(bool)>>(std::move(give))) {}
    void operator()(bool isYes) const {
        if (const auto give = std::exchange(*waiting, nullptr)) give(isYes);
    }
    void Lapse() const { *waiting = nullptr; } // nobody waits for it any more
    void EndsWith(const Ref<OrvaneUIControl>& question) const {
        if (question) question->OnClose.Add(nullptr, [answer = *this] { answer(false); });
        else (*this)(false); // nobody sees it
    }

private:
    std::shared_ptr<std::function<void(bool)>> waiting;
};
