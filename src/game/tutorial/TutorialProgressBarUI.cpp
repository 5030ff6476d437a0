/*
 * Places a bar's marks, filled edge and text from a step index and a step count. ShowStep hides
 * the object once the index reaches the count; otherwise it sets the count before the index,
 * because SetCurProgress divides by the stored count. Init must come first, since it hides the
 * template and allows the marks to be built.
 */
#include "game/tutorial/TutorialProgressBarUI.h"

#include "engine/Fields.h"
#include "engine/Format.h"
#include "engine/Template.h"
#include "ground/data/texts/cText.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"

COMPONENT(TutorialProgressBarUI);

static constexpr int StepText = 269866;

void TutorialProgressBarUI::NameFields(Fields& f) {
    f("progressMask", progressMask);
    f("gridTemplate", gridTemplate);
    f("progressText", progressText);
    f("progressBarWidth", progressBarWidth);
}

void TutorialProgressBarUI::Init() {
    Object().SetActive(false);
    gridTemplate->SetActive(false);
    isProgressSetted = false;
}

void TutorialProgressBarUI::ShowStep(int step, int count) {
    Object().SetActive(step < count);
    if (step >= count) return;
    SetTotalProgressCount(count);
    SetCurProgress(step);
}

static void MoveToX(SceneObject& object, float x) {
    const Vector3 place = object.LocalPosition();
    object.SetLocalPosition({x, place.y, place.z});
}

void TutorialProgressBarUI::SetTotalProgressCount(int count) {
    progressCount = count;
    // A zero count returns before the flag is set, so a later count can still build the marks;
    // after that they are built only once.
    if (count == 0 || std::exchange(isProgressSetted, true)) return;
    for (int i = 1; i < count; i++) {
        const auto mark = Instantiate(gridTemplate, gridTemplate->Parent());
        // With a width of 400 and a count of 4, the three marks are at -100, 0 and 100.
        MoveToX(*mark, progressBarWidth * (static_cast<float>(i) / static_cast<float>(count) - 0.5f));
        mark->SetActive(true);
    }
}

void TutorialProgressBarUI::SetCurProgress(int progress) {
    if (progressCount == 0) return;
    MoveToX(*progressMask,
            progressBarWidth * (static_cast<float>(progress) / static_cast<float>(progressCount) - 0.5f));
    progressText->SetText(Format(cText::GetText(StepText), progressCount, progress + 1));
}
