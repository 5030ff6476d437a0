/*
 * Offers the upgrade of the whole house, using the same base window as furniture but stricter
 * rules for choosing pets. SetScreen shows the house's theme with its current grade and sets the
 * cost from that grade's data. After the server accepts, the house starts its upgrade with the
 * chosen pets and the progress window replaces this one.
 */
#include "features/housing/scene/GameScene_House.h"
#include "features/housing/windows/HousingSlots.h"
#include "features/housing/windows/HousingUpgradeWindow.h"
#include "game/Window.h"
#include "game/hud/NotificationUI.h"
#include "game/tutorial/TutorialManager.h"
#include "ground/data/tables/housing/HousingDataManager.h"
#include "ground/data/tables/sets/NotificationType.h"
#include "ground/data/texts/RefusalTexts.h"
#include "ground/net/Protocol.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/widgets/popups/TellBriefly.h"
#include "user/pets/UserPetData.h"
#include "user/slots/SkinProfileSlot.h"

/// Upgrades the house to the next grade.
class HousingHouseUpgradeUI : public HousingUpgradeWindow {
public:
    void Init(const OpenRequest& data, bool bInitLocalPos) override;
    void SetScreen(const OpenRequest&) override;

private:
    bool MayHelp(const Pet& pet) override;
    bool MakesRoom() override;
    void Send(const Record& payload) override;
};

COMPONENT(HousingHouseUpgradeUI);

static constexpr int EquippedText = 262907, LockedText = 262908, BusyInHouseText = 262909;

void HousingHouseUpgradeUI::Init(const OpenRequest& data, bool bInitLocalPos) {
    HousingUpgradeWindow::Init(data, bInitLocalPos);
    TutorialManager::Instance()->OnGuideTutorial(eGuideTutorial::HousingUpgrade, false);
}

void HousingHouseUpgradeUI::SetScreen(const OpenRequest&) {
    const auto house = GameScene_House::Shown();
    const HouseGradeData& before = *house->houseGradeData;
    // A missing theme leaves out just the picture and grade; the cost is still set.
    if (const HouseThemeData* theme = house->houseData().GetHouseThemeData())
        SetContent(std::make_shared<SkinProfileSlot>(std::make_shared<SkinListSlot>(*theme)),
                   Format("LV.{0}", before.house_grade));
    SetCost({before.upgrade_need_gold, before.upgrade_need_pet_grade, before.upgrade_time,
             before.GetUpgradeItemIDList(), before.GetUpgradeItemCountList()});
}

bool HousingHouseUpgradeUI::MayHelp(const Pet& pet) {
    // The first matching reason wins, so a pet that is both locked and equipped is reported as
    // locked. 0 stands for no objection.
    const int text = pet->m_eHousingState() != PetHousingState::None ? BusyInHouseText
                     : pet->IsLocked()                               ? LockedText
                     : pet->IsEquipped()                             ? EquippedText
                                                                     : 0;
    if (text == 0) return true;
    // The notice needs the field's notification display; without it the pet is still refused, but
    // silently.
    if (const auto notices = NotificationUI::OfField())
        notices->AddNotification({NotificationType::BASIC, 0, 0, cText::GetText(text), ""});
    return false;
}

// Keeps the pets already chosen and refuses the new one, where the furniture window would replace
// the first.
bool HousingHouseUpgradeUI::MakesRoom() {
    TellBriefly(RefusalTexts::NoMore);
    return false;
}

void HousingHouseUpgradeUI::Send(const Record& payload) {
    // Copies the pets and the payment, so the house can start the upgrade even if this window is
    // gone. The house takes the pets themselves here, not their serials.
    const auto started = [pets = selectedPetList, pay = Payment()](const Record&) {
        pay();
        if (const auto house = GameScene_House::Shown()) house->StartHouseUpgrade(pets);
    };
    guard.Ask(Protocol::REQUEST_UPGRADE_HOUSE, payload, started, [this](const RequestGuard::Answer& answer) {
        if (!answer) return;
        Close();
        // No request object is passed, because the progress window reads the timer, grade and pets
        // from the house.
        OrvaneUIManager::OpenUIControl(UIControlType::GAME_POPUP_HOUSING_HOUSE_UPGRADE_PROGRESS);
    });
}
