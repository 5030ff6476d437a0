#include "user/chat/ChattingBalloon.h"

#include "engine/PerRun.h"
#include "engine/Pixels.h"
#include "engine/Tween.h"
#include "engine/sprites/Kit2dSprite.h"
#include "ground/core/time/CoroutineManager.h"
#include "ground/ui/framework/layout/RectTransforms.h"
#include "ground/ui/util/CommonUtilLayout.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "user/chat/ChatTypes.h"

COMPONENT(ChattingBalloon);

static constexpr float Width = 180, Margin = 31.8871f, Grown = 1, Shrunk = 0.1f, GrowTime = 0.2f;
static PerRun<std::vector<Ref<ChattingBalloon>>> shown; // newer ones are in front of older ones

void ChattingBalloon::NameFields(Fields& f) {
    f("balloon", balloon);
    f("balloonTail", balloonTail);
    f("showMsg", showMsg);
    f("body", body);
}

void ChattingBalloon::Init(E_CHAT_TYPE type, const std::string& msg, float time) {
    body->SetActive(true); // hidden texts aren't measured
    showMsg->SetText(msg);
    showMsg->ForceRebuild();
    if (const ChatType& look = ChatType::Of(type); look.balloon) {
        balloon->SetSprite(look.balloon);
        balloonTail->SetSprite(look.balloonTail);
    }
    const float height = showMsg->GetTextMeshHeight() * PixelsPerUnit / balloon->Scale().y + Margin;
    balloon->SetDimensions({Width, height});
    balloonTail->SetDimensions({balloonTail->Dimensions().x, height});

    std::erase_if(*shown, [this](const auto& each) { return !each || each == this || !each->body->ActiveSelf(); });
    shown->push_back(this);
    for (float depth = -0.5f; const auto& each : *shown) {
        SceneObject& place = *each->body->Parent();
        place.SetLocalPosition({place.LocalPosition().x, place.LocalPosition().y, depth});
        depth -= 0.15f; // a balloon's text is 0.1 in front of it
    }

    const auto routines = CoroutineManager::Instance();
    routines->RemoveAllCoroutines(this);
    Tweens::KillOf(body.Get());
    body->SetLocalScale({Shrunk, Shrunk, 1});
    routines->AddCoroutine(this, Show(time));
}

void ChattingBalloon::OnLateFrame() {
    if (!body->ActiveSelf()) return;
    constexpr float width = Width / PixelsPerUnit, most = width / 2 - 24 / PixelsPerUnit;
    const float scale = body->Parent()->WorldScale().x;
    const float inwards = std::clamp(CommonUtil::WayOntoScreen(*body, width * scale) / scale, -most, most);
    for (SceneObject* each : {&balloon->Object(), &showMsg->Object()})
        MoveLocally(*each, {inwards, each->LocalPosition().y});
}

Routine ChattingBalloon::Show(float time) {
    Tweens::Scale(body, {Grown, Grown, 1}, GrowTime);
    co_yield CoroutineManager::Wait(time);
    Tweens::Scale(body, {Shrunk, Shrunk, 1}, GrowTime);
    co_yield CoroutineManager::Wait(GrowTime);
    body->SetActive(false);
}
