#include "game/hub/UsablePotionCountUI.h"

#include "engine/Fields.h"
#include "ground/data/texts/FilledText.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"

static constexpr int PotionsLeftText = 262831;

void UsablePotionCountUI::NameFields(Fields& f) {
    f("usablePotionRoot", usablePotionRoot);
    f("usablePotionCountText", usablePotionCountText);
}

void UsablePotionCountUI::Init(int left, int total) {
    if (usablePotionRoot) usablePotionRoot->SetActive(true);
    Refresh(left, total);
}

void UsablePotionCountUI::Refresh(int left, int total) {
    if (!usablePotionCountText) return;
    usablePotionCountText->SetText(
        FilledText(PotionsLeftText, {{ReplacingValueType::COUNT, left}, {ReplacingValueType::MAX_COUNT, total}}));
}

void UsablePotionCountUI::Hide() {
    if (usablePotionRoot) usablePotionRoot->SetActive(false);
}
