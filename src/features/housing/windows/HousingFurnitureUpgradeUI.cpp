/*
 * Offers the upgrade of one piece and, once the server accepts it, hands over to the progress
 * window. SetScreen reads the price from the current level's data but shows the furniture of the
 * next level. The base window collects the helping pets, asking MayHelp and MakesRoom, and this
 * class supplies the request in Send.
 */
#include "features/housing/scene/GameScene_House.h"
#include "features/housing/windows/HousingUpgradeRequests.h"
#include "features/housing/windows/HousingUpgradeWindow.h"
#include "game/Window.h"
#include "ground/core/Debugs.h"
#include "ground/data/tables/housing/HousingDataManager.h"
#include "ground/net/Protocol.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "user/house/FurnitureInvenData.h"
#include "user/pets/UserPetData.h"
#include "user/slots/BasicFurniture.h"

/// Upgrades a piece of furniture to the next level.
class HousingFurnitureUpgradeUI : public HousingUpgradeWindow {
public:
    void NameFields(Fields& f) override;
    void SetScreen(const OpenRequest& data) override;

private:
    // Refuses silently, unlike the house upgrade window, which tells the player why.
    bool MayHelp(const Pet& pet) override {
        return !pet->IsEquipped() && !pet->IsLocked() && pet->m_eHousingState() == PetHousingState::None;
    }
    // Drops the oldest choice and agrees to the new one; there must be at least one selected pet.
    bool MakesRoom() override { // replaces the pet selected first
        selectedPetList.erase(selectedPetList.begin());
        return true;
    }
    void Send(const Record& payload) override;

    Ref<CustomTextMesh> decoBeforePoint, decoAfterPoint;
    std::shared_ptr<FurnitureInvenData> furniInvenDataToUpgrade;
    // May be empty, so it is checked before the call.
    std::function<void()> onUpgradeStarted;
};

COMPONENT(HousingFurnitureUpgradeUI);

void HousingFurnitureUpgradeUI::NameFields(Fields& f) {
    HousingUpgradeWindow::NameFields(f);
    f("decoBeforePoint", decoBeforePoint);
    f("decoAfterPoint", decoAfterPoint);
}

void HousingFurnitureUpgradeUI::SetScreen(const OpenRequest& data) {
    const auto& request = RequestAs<GamePopup_HousingUpgradeUI>(data);
    furniInvenDataToUpgrade = request.furnitureData;
    onUpgradeStarted = request.onUpgradeStarted;
    const FurniData& before = *furniInvenDataToUpgrade->furniData;
    // The levels form a chain through next_furni_id; a piece without a successor has reached its
    // end and the window closes.
    const FurniData* after = HousingDataManager::Instance()->GetFurniDataByID(before.next_furni_id);
    if (furniInvenDataToUpgrade->IsUpgrading())
        Debugs::LogError("업그레이드 중인 가구에 대해 업그레이드 팝업창을 띄우려고 했습니다.");
    if (furniInvenDataToUpgrade->IsUpgrading() || !after) return Close();
    SetContent(std::make_shared<BasicFurniture>(*after, false, true),
               Format("[FE0FFE0F]LV.{0}[/c] {1}", after->furni_level, after->furni_name()));
    decoBeforePoint->SetText(Format("{0:n0}", before.furni_point));
    decoAfterPoint->SetText(Format("{0:n0}", after->furni_point));
    // The cost of a step is stored with the level it starts from, so it comes from before, not
    // after.
    SetCost({before.upgrade_need_gold, before.upgrade_need_pet_grade, before.upgrade_time,
             before.GetUpgradeItemIDList(), before.GetUpgradeItemCountList()});
}

void HousingFurnitureUpgradeUI::Send(const Record& payload) {
    payload->PutLong("1", furniInvenDataToUpgrade->seq);
    // Holds copies of the piece, the pet serials and the payment instead of this, so it can run
    // without the window.
    const auto started = [piece = furniInvenDataToUpgrade, pets = SerialsOf(selectedPetList),
                          pay = Payment()](const Record&) {
        pay();
        if (const auto house = GameScene_House::Shown()) house->StartFurnitureUpgrade(*piece, pets);
    };
    guard.Ask(Protocol::REQUEST_UPGRADE_FURNI, payload, started, [this](const RequestGuard::Answer& answer) {
        if (!answer) return;
        // The progress window looks up the timer of this serial in the house and closes itself if
        // there is none, so StartFurnitureUpgrade must have run by the time it opens.
        const auto request = std::make_shared<GamePopup_FurnitureUpgradeProgressUI>();
        request->furnitureSeq = furniInvenDataToUpgrade->seq;
        if (onUpgradeStarted) onUpgradeStarted();
        Close();
        OrvaneUIManager::OpenUIControl(UIControlType::GAME_POPUP_HOUSING_FURNITURE_UPGRADE_PROGRESS, request);
    });
}
