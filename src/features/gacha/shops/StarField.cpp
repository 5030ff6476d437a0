#include "features/gacha/shops/StarField.h"

#include "engine/Clock.h"
#include "engine/Fields.h"
#include "engine/Format.h"
#include "engine/Numbers.h"
#include "engine/Rects.h"
#include "engine/Template.h"
#include "engine/sprites/Kit2dSprite.h"
#include "ground/ui/framework/layout/GrowsUpright.h"
#include "ground/ui/widgets/toolkit/Kit2dCamera.h"

COMPONENT(StarField);

void StarField::NameFields(Fields& f) {
    f("starTemplate", starTemplate);
    f("starProbability", starProbability);
    f("starAnimation", starAnimation);
    f("starAnimationTime", starAnimationTime);
}

void StarField::OnStart() {
    starTemplate->Object().SetActive(false);
    Kit2dCamera::OfUI()->OnScreenExtentsChange.Add(this, [this](Rect, Rect, Rect, Rect) { Fill(); });
    Fill();
}

/// Replaces all stars by new ones that fill the screen.
void StarField::Fill() {
    for (const Star& each : std::exchange(stars, {})) Destroy(Ref(&each.sprite->Object()));
    constexpr int kinds = 13;
    constexpr float scatter = 0.2f;
    const Vector3 size = starTemplate->GetBounds().Size();
    if (const auto window = Object().GetInParents<GrowsUpright>()) window->Grow();
    const Rect whole = Kit2dCamera::OfUI()->GetScreenRect(RectSize::OrvaneScreen);
    const Vector2 screen = SizeOf(whole) / Object().WorldScale().x;
    const int columns = static_cast<int>(std::ceil(screen.x / size.x)),
              rows = static_cast<int>(std::ceil(screen.y / size.y));
    for (int i = 0; i < columns * rows; i++) {
        const auto star = Instantiate(starTemplate, starTemplate->Object().Parent());
        const float angle = Random::Range(0.f, 360.f), away = std::sqrt(Random::Value()) * scatter * size.x;
        const Quaternion turn = Quaternion::AngleAxis(angle, {0, 0, 1});
        const Vector3 corner((size.x - screen.x) / 2, (screen.y - size.y) / 2);
        const Vector3 cell(size.x * static_cast<float>(i / rows), -size.y * static_cast<float>(i % rows));
        star->Object().SetActive(true);
        star->Object().SetLocalPosition(corner + cell + turn * Vector3(away, 0));
        star->Object().SetLocalRotation(turn);
        star->SetSprite(Format("Star_{0:00}", Random::Range(0, kinds)));
        stars.push_back({star, starProbability.Evaluate(Random::Value()), Random::Value() * starAnimationTime});
    }
    OnFrame();
}

void StarField::OnFrame() {
    elapsedTime += Clock::DeltaTime();
    for (const Star& star : stars) {
        const float at = std::fmod(star.offset + elapsedTime, starAnimationTime) / starAnimationTime;
        star.sprite->SetAlpha(starAnimation.Evaluate(at) * star.alpha);
    }
}
