#include "game/gauges/BFEXPBarUI.h"

#include "ground/data/tables/constants/Limits.h"
#include "ground/data/texts/CommonUtilText.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "ground/ui/widgets/toolkit/MyUIProgressBar.h"
#include "user/character/OwnData.h"
#include "user/character/UserCharacterData.h"

COMPONENT(BFEXPBarUI);

void BFEXPBarUI::Bind() {
    Watch(FindOwnData()->OnGainEXP, [this] { UpdateXP(); });
}

void BFEXPBarUI::UpdateXP() {
    const auto characters = CharacterManager::Instance();
    const auto ucd = characters->CurrentUserCharacterData();
    const bool grows = ucd && ucd->Level() < Constants::MaxLevel();
    expBar->Object().SetActive(grows);
    expBarValueText->Object().SetActive(grows);
    if (!grows) return;
    const int cur = characters->GetMyCurrentLevelEXP(), next = characters->GetMyNextLevelEXP();
    expBar->SetValue(next <= cur ? 1 : static_cast<float>(ucd->EXP() - cur) / static_cast<float>(next - cur));
    expBarValueText->SetText(Format("{0:N2}%", CommonUtil::Floor(expBar->Value() * 100, 2)));
}

void BFEXPBarUI::NameFields(Fields& f) {
    f("expBar", expBar);
    f("expBarValueText", expBarValueText);
}
