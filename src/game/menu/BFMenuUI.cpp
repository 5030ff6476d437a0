#include "game/menu/BFMenuUI.h"

#include "game/character/player/PlayerCharacterInit.h"
#include "game/hud/TutorialButton.h"
#include "game/menu/BFMenuUIData.h"
#include "game/menu/BFMenuUIView.h"
#include "game/world/GameSettingsManager.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/widgets/toolkit/DoubleTap.h"
#include "user/character/Lessons.h"
#include "user/character/OwnData.h"
#include "user/character/UserCharacterData.h"

COMPONENT(BFMenuUI);

static constexpr int NotHereText = 263113;

void BFMenuUI::SetScreen(const OpenRequest&) {
    if (settings) return Fold();
    settings = CustomConfig::BFMenuUIData();
    View->Init(*settings);
    View->OnClickMenuItem.Add(this, &BFMenuUI::OnClickMenuItem);
    View->OnClickContainer.Add(this, &BFMenuUI::OnClickContainer);
    GameSettingsManager::Instance()->OnStartMapChange.Add(this, &BFMenuUI::CloseIfNotDestoried);
}

void BFMenuUI::Fold() {
    nowShowingContainer = -1;
    View->HideContainer();
}

void BFMenuUI::OnClickMenuItem(MenuItemType type) {
    Fold();
    const auto own = OwnCharacter();
    if (!own || !own->CharacterState().isDying) OpenCorrespondingUI(type);
    if (Lessons::isPlayingTutorial()) CloseIfNotDestoried();
}

void BFMenuUI::OnClickContainer(int instanceID, int containerID) {
    if (DoubleTap::IsSecondHalf()) return; // the second tap of a double tap would close the container again
    if (nowShowingContainer == instanceID) return Fold();
    const auto& info = settings->containers.at(static_cast<size_t>(containerID));
    if (GameSettingsManager::Instance()->IsTimeLimitField &&
        (info.Holds(MenuItemType::Friend) || info.Holds(MenuItemType::NightmareExchange)))
        return OpenDisablePopup();
    nowShowingContainer = instanceID;
    View->ShowContainer(instanceID, info);
}

void BFMenuUI::OpenCorrespondingUI(MenuItemType type) {
    const auto opened = OpenUI(type);
    // close the menu: it hides the HUD, which contains the minimap
    if (type == MenuItemType::Minimap) return CloseIfNotDestoried();
    if (!opened || opened->isDestroyed() || !std::ranges::count(transparencyTypes, type)) return;
    HideUI();
    opened->OnClose.Add(this, [this] {
        if (!isDestroyed()) ShowUI();
    });
}

void BFMenuUI::OpenDisablePopup() { OrvaneUIManager::YesPopup(NotHereText); }

Ref<TutorialButton> BFMenuUI::GetTutoButton(TutorialTag tag) const { return TutorialButton::Find(Object(), tag); }

Ref<Kit2dUIItem> BFMenuUI::GetTutoContainerButton(MenuItemType type) const {
    const auto& containers = settings->containers;
    const auto holder = std::ranges::find_if(containers, [&](const auto& each) { return each.Holds(type); });
    return View->ContainerButton(static_cast<int>(holder - containers.begin()));
}

void BFMenuUI::NameFields(Fields& f) {
    OrvaneUIPopup::NameFields(f);
    f("View", View);
    f("transparencyTypes", transparencyTypes);
}
