#include "game/monster/drops/TokenDropEffect.h"

#include "engine/Clock.h"
#include "engine/Fields.h"
#include "engine/Format.h"
#include "engine/Lerp.h"
#include "engine/PerRun.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"

COMPONENT(TokenDropEffect);

static constexpr float Rise = 0.6f, TokenDepth = -20, PushShare = 0.4f;
static PerRun<std::vector<Ref<TokenDropEffect>>> effectList;

void TokenDropEffect::NameFields(Fields& f) {
    f("root", root);
    f("ellyRoot", ellyRoot);
    f("expRoot", expRoot);
    f("ellyText", ellyText);
    f("expText", expText);
    f("moveCurve", moveCurve);
    f("scaleCurve", scaleCurve);
    f("width", width);
    f("height", height);
}

void TokenDropEffect::OnEnable() { effectList->push_back(this); }
void TokenDropEffect::OnDisable() { std::erase(*effectList, this); }

void TokenDropEffect::SetEllyAndExp(int elly, int exp) {
    SetExp(exp);
    ellyText->SetText(Format("+{0}", elly));
    ellyRoot->SetActive(true);
}

void TokenDropEffect::SetExp(int exp) {
    expText->SetText(Format("+{0}", exp));
    ellyRoot->SetActive(false);
    expRoot->SetActive(true);
}

void TokenDropEffect::StartMoving(float time, Vector3 pos) {
    elapsedTime = 0;
    moveTime = time;
    from = {pos.x, pos.y, TokenDepth};
    Object().SetActive(true);
    Place(); // otherwise other labels would avoid this one's old place
}

void TokenDropEffect::OnFrame() {
    elapsedTime += Clock::DeltaTime();
    Separate();
    Place();
    if (elapsedTime >= moveTime) Object().SetActive(false);
}

void TokenDropEffect::Place() {
    const float progress = Clamp01(elapsedTime / moveTime), scale = scaleCurve.Evaluate(progress);
    root->SetLocalScale({scale, scale, 1});
    Object().SetPosition(from + Vector3{0, Rise * Clamp01(moveCurve.Evaluate(progress)), 0});
}

void TokenDropEffect::Separate() {
    float sum = 0, count = 0;
    for (const auto& other : *effectList) {
        const float overlap = other == this ? 0 : GetPenerationX(*this, *other);
        if (overlap <= 0) continue;
        sum += (Object().Position().x >= other->Object().Position().x ? overlap : -overlap) * PushShare;
        count++;
    }
    if (count > 0) from.x += sum / count;
}

float TokenDropEffect::GetPenerationX(const TokenDropEffect& a, const TokenDropEffect& b) {
    const Vector3 apart = a.Object().Position() - b.Object().Position();
    return std::fabs(apart.y) < a.height ? std::max(0.f, a.width - std::fabs(apart.x)) : 0;
}
