/*
 * Gives each character its own text object and drives it by comparing one clock with its times to
 * appear and disappear. Appear fills the handles from a list of reusable objects, lays out the
 * lines and sets the starting poses. OnFrame then advances the clock and updates the handles until
 * the last character has gone. Moving and shaking can be combined because the centre of a
 * character is stored apart from the object's real position.
 */
#include "ground/ui/widgets/effects/AnimatedTextShower.h"

#include "engine/Clock.h"
#include "engine/Numbers.h"
#include "engine/Pixels.h"
#include "engine/Template.h"
#include "engine/Text.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"

#include <numbers>

COMPONENT(AnimatedTextShower);

static void MoveCharacter(SceneObject& object, Vector2 place) { object.SetLocalPosition({place.x, place.y, 0}); }

static Vector2 RandomInUnitDisc() {
    const float angle = Random::Range(0.f, 2 * std::numbers::pi_v<float>);
    // The square root spreads the points evenly over the disc. Without it they would crowd around
    // the middle.
    return Vector2{std::cos(angle), std::sin(angle)} * std::sqrt(Random::Value());
}

void AnimatedTextShower::NameFields(Fields& f) {
    f("textTemalate", textTemalate);
    InPixels(f, "lineInterval", lineInterval);
    InPixels(f, "shakeRadius", shakeRadius);
    f("shakeWeight", shakeWeight);
    InPixels(f, "appearStartPos", appearStartPos);
}

void AnimatedTextShower::OnStart() { textTemalate->Object().SetActive(false); }

Ref<CustomTextMesh> AnimatedTextShower::Instance(size_t index) {
    // Appear asks for indices from 0 upwards without gaps, so at most one copy is missing at a
    // time.
    if (index == instanceList.size()) instanceList.push_back(Instantiate(textTemalate, &Object()));
    return instanceList[index];
}

void AnimatedTextShower::Appear(const AnimatedText& text) {
    Hide();
    Width = Height = elapsedTime = 0;
    const float leaving = text.TimeToDisappear();
    for (const AnimatedText::AnimData& data : text.GetTextAnimDatas()) {
        const auto mesh = Instance(textHandleList.size());
        mesh->Object().SetActive(false);
        // A reused object may still have the scale at which it last disappeared.
        mesh->Object().SetLocalScale({1, 1, 1});
        mesh->SetText(Text::FromUnits({&data.character, 1}));
        // The width is read below, so the mesh must be built now.
        mesh->ForceRebuild();
        const float timeToDisappear = leaving == AnimatedText::Never ? leaving : leaving + data.timeOffsetToDisappear;
        textHandleList.push_back({mesh, data, timeToDisappear, mesh->m_fcurWidth});
    }
    if (!textHandleList.empty()) BatchTextsOnLine();
}

void AnimatedTextShower::BatchTextsOnLine() {
    const int lastLine = textHandleList.back().data.line;
    Height = lineInterval * (lastLine + 1);
    // Centres the lines around 0: three lines with an interval of 2 lie at 2, 0 and -2.
    float y = lineInterval * lastLine / 2;
    for (auto next = textHandleList.begin(); next != textHandleList.end(); y -= lineInterval) {
        const auto first = next;
        float rowWidth = 0;
        for (; next != textHandleList.end() && next->data.line == first->data.line; ++next) rowWidth += next->width;
        float x = -rowWidth / 2;
        for (TextHandle& character : std::span(first, next)) {
            character.originPos = character.showAnimCenter = {x + character.width / 2, y};
            MoveCharacter(character.textMesh->Object(), character.originPos);
            // Pose moves the object relative to its current place, so this must follow the placing
            // above.
            Pose(character, 0, appearStartPos);
            x += character.width;
        }
        Width = std::max(Width, rowWidth);
    }
}

void AnimatedTextShower::Disappear() {
    // Update checks leaving first, so a character whose turn to leave comes before its time to
    // appear stays inactive.
    for (TextHandle& character : textHandleList)
        character.timeToDisappear = elapsedTime + character.data.timeOffsetToDisappear;
}

void AnimatedTextShower::Hide() {
    for (const auto& mesh : instanceList) mesh->Object().SetActive(false);
    textHandleList.clear();
}

void AnimatedTextShower::OnFrame() {
    elapsedTime += Clock::DeltaTime();
    bool anyLeft = false;
    // Unlike ||, this doesn't stop at the first true, so the remaining characters are updated too.
    for (TextHandle& character : textHandleList) anyLeft |= Update(character);
    if (!anyLeft && !textHandleList.empty()) Hide();
}

bool AnimatedTextShower::Update(TextHandle& character) {
    if (character.isDisappeared) return false;
    const AnimatedText::Style& style = character.data.style;
    SceneObject& object = character.textMesh->Object();
    if (const float leaving = elapsedTime - character.timeToDisappear; leaving > 0) {
        // A disappearing time of 0 ends here, before it could become a divisor below.
        character.isDisappeared = leaving > style.disappearingTime;
        if (character.isDisappeared) {
            object.SetActive(false);
            return false;
        }
        // With a disappearing time of 0.5, a character that began to leave 0.1 ago is shown at
        // 0.8.
        Pose(character, 1 - leaving / style.disappearingTime, appearStartPos * -1);
    } else if (const float coming = elapsedTime - character.data.timeToAppear; coming > 0) {
        if (!std::exchange(character.textActivated, true)) {
            object.SetActive(true);
            // Rebuild the text now, as a later rebuild would undo the fading.
            if (character.textMesh->IsDirty()) character.textMesh->ForceRebuild();
        }
        if (!character.appearingFinished) {
            // Also true at once for an appearing time of 0, which avoids the division. The last
            // pose is exactly 1, even if a frame overshoots.
            character.appearingFinished = coming >= style.appearingTime;
            Pose(character, character.appearingFinished ? 1 : coming / style.appearingTime, appearStartPos);
        }
    }
    if (character.textActivated && style.shakeText) {
        const Vector2 place = object.LocalPosition().XY();
        // The target lies around the stored centre and not around the current place, so shaking
        // can't make the character drift away.
        const Vector2 target = character.showAnimCenter + RandomInUnitDisc() * shakeRadius;
        MoveCharacter(object, place + (target - place) * std::clamp(shakeWeight, 0.f, 1.f));
    }
    return true;
}

/// `shown` goes from 0, where the character is `away` from its position, to 1.
void AnimatedTextShower::Pose(TextHandle& character, float shown, Vector2 away) {
    const int style = character.data.style.appearingStyle;
    SceneObject& object = character.textMesh->Object();
    if (style & AnimatedText::Scailing) object.SetLocalScale({shown, shown, shown});
    if (style & AnimatedText::AlphaFading) character.textMesh->ForceAlpha(shown);
    if (style & AnimatedText::Move) {
        // Shifts the object by the change of its centre, which keeps its offset from shaking. If
        // `away` is 4 to the left and `shown` is 0.75, the centre is still 1 to the left of its
        // final place.
        const Vector2 center = character.originPos + away * (1 - shown);
        MoveCharacter(object, object.LocalPosition().XY() + center - std::exchange(character.showAnimCenter, center));
    }
}
