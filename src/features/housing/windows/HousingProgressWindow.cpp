/*
 * Shows the remaining time of a running upgrade and lets the player finish it early for diamonds.
 * Watch connects the base window to a timer owned jointly with the house; each tick goes to
 * OnTimeChanged, which updates the clock and the price. A click leads through OnBuyButtonClicked
 * to the subclass's Finish, which sends the request. On success the house is updated first and
 * TakeCharge then deducts the price and announces the upgrade.
 */
#include "features/housing/windows/HousingProgressWindow.h"

#include "features/housing/scene/GameScene_House.h"
#include "features/housing/scene/HouseResizing.h"
#include "features/housing/windows/HousingSlots.h"
#include "features/housing/windows/HousingUpgradeRequests.h"
#include "game/Window.h"
#include "ground/core/Debugs.h"
#include "ground/data/tables/constants/BasisType.h"
#include "ground/data/tables/housing/HousingDataManager.h"
#include "ground/net/Protocol.h"
#include "user/account/Balance.h"
#include "user/house/FurnitureInvenData.h"
#include "user/slots/BasicFurniture.h"
#include "user/slots/SkinProfileSlot.h"

static constexpr int TooFewDiamondsText = 240095, TimeLeftText = 972652;

void HousingProgressWindow::NameFields(Fields& f) {
    OrvaneUIPopup::NameFields(f);
    f("slotPos", slotPos);
    f("timer", timer);
    f("buyButton", buyButton);
}

void HousingProgressWindow::SetContent(CommonSlot::Showable data) {
    // Created once and reused if the content is set again.
    if (!slot) slot = SlotAt(slotPos);
    slot->Init(std::move(data));
}

void HousingProgressWindow::Watch(std::shared_ptr<HouseUpgradeTimer> running, std::string format) {
    upgradeTimer = std::move(running);
    remainTimeFormat = std::move(format);
    upgradeTimer->onTimeChanged.Add(this, &HousingProgressWindow::OnTimeChanged);
    buyButton->Init(this, &HousingProgressWindow::OnBuyButtonClicked);
    // Fills in the clock and price at once instead of leaving them blank until the next tick.
    OnTimeChanged(upgradeTimer->RemainTime());
}

void HousingProgressWindow::OnTimeChanged(int left) {
    // One diamond per started block of time: if the setting were 60, 59 seconds would cost 1 and
    // 3600 would cost 61. The lower bound of 1 prevents a division by zero.
    price = left / std::max(BasisType::FURNI_UPGRADE_USE_DIA->GetInt(), 1) + 1;
    // 3725 seconds give 1, 2 and 5, which the furniture format shows as 01:02:05.
    timer->SetText(Format(remainTimeFormat, left / 3600, left / 60 % 60, left % 60));
    buyButton->SetPrice(PayType::DIA, price);
}

/// If the time is already over, finishing is free, even if the button still shows a price.
void HousingProgressWindow::OnBuyButtonClicked() {
    // The formula above yields 1 even with no time left, so the timer is asked again here instead
    // of relying on the last price.
    const int offered = upgradeTimer->RemainTime() == 0 ? 0 : price;
    if (AccountDataManager::Instance()->Dia() < offered) return OrvaneUIManager::YesPopup(TooFewDiamondsText);
    Finish(offered);
}

// Runs without a window object, since the callbacks that call it don't capture one.
void HousingProgressWindow::TakeCharge(const Record& reply, int offered) {
    constexpr int tolerance = 30;
    const int charged = RecordReader("a finished upgrade", *reply).Get<int>("g");
    // A larger gap is logged but doesn't stop the charge. With 61 offered and 58 charged, the gap
    // of 3 passes unnoticed.
    if (std::abs(offered - charged) > tolerance)
        Debugs::LogError("클라이언트와 서버의 가격 계산 공식이 다르거나, 시간 계산이 잘못되어있습니다. 차이 : " +
                         std::to_string(std::abs(offered - charged)));
    // The server's amount is deducted, not the one offered, so that the balance shown follows the
    // server.
    DeductPrice(PayType::DIA, charged);
    HouseResizing::AnnounceUpgrade();
}

// Furniture.

class HousingFurnitureUpgradeProgressUI : public HousingProgressWindow {
public:
    void SetScreen(const OpenRequest& data) override;

private:
    void Finish(int offered) override;
    int64_t furnitureSeq = 0;
    std::function<void()> onUpgradePerformed;
};
COMPONENT(HousingFurnitureUpgradeProgressUI);

void HousingFurnitureUpgradeProgressUI::SetScreen(const OpenRequest& data) {
    const auto& request = RequestAs<GamePopup_FurnitureUpgradeProgressUI>(data);
    furnitureSeq = request.furnitureSeq;
    onUpgradePerformed = request.onUpgradePerformed;
    const auto house = GameScene_House::Shown();
    const auto running = house ? house->GetFurnitureUpgradeTimer(furnitureSeq) : nullptr;
    const auto piece = house ? house->FindFurniture(furnitureSeq) : nullptr;
    // The timer and the piece are both needed: the first drives the clock, the second fills the
    // slot.
    if (!running || !piece) return Close();
    Watch(running, "{0:00}:{1:00}:{2:00}");
    SetContent(std::make_shared<BasicFurniture>(piece, piece->IsUpgrading(), true));
}

void HousingFurnitureUpgradeProgressUI::Finish(int offered) {
    // Captures the serial and the offer by value, so the house is updated and the price taken even
    // if the window has closed.
    const auto finished = [seq = furnitureSeq, offered](const Record& reply) {
        if (const auto house = GameScene_House::Shown()) house->FinishFurnitureUpgrade(seq);
        TakeCharge(reply, offered);
    };
    guard.Ask(Protocol::REQUEST_UPGRADE_FURNI_COMPLETE, Keys({{"1", furnitureSeq}, {"2", offered}}), finished,
              [this](const RequestGuard::Answer& answer) {
                  if (!answer) return;
                  // Reached after a successful answer alone; the opener may have left this
                  // callback empty.
                  if (onUpgradePerformed) onUpgradePerformed();
                  Close();
              });
}

// House.

class HousingHouseUpgradeProgressUI : public HousingProgressWindow {
public:
    void NameFields(Fields& f) override;
    void SetScreen(const OpenRequest&) override;

private:
    void Finish(int offered) override;
    Ref<CustomTextMesh> gradeBefore, gradeAfter;
    std::vector<Ref<SceneObject>> petPlaces;
};
COMPONENT(HousingHouseUpgradeProgressUI);

void HousingHouseUpgradeProgressUI::NameFields(Fields& f) {
    HousingProgressWindow::NameFields(f);
    f("gradeBefore", gradeBefore);
    f("gradeAfter", gradeAfter);
    f("petPlaces", petPlaces);
}

void HousingHouseUpgradeProgressUI::SetScreen(const OpenRequest&) {
    const auto house = GameScene_House::Shown();
    // With no upgrade running there is nothing to count down, so the window closes.
    if (!house || !house->houseUpgradeTimer) return Close();
    Watch(house->houseUpgradeTimer, cText::GetText(TimeLeftText));
    if (const HouseThemeData* theme = house->houseData().GetHouseThemeData())
        SetContent(std::make_shared<SkinProfileSlot>(std::make_shared<SkinListSlot>(*theme)));
    gradeBefore->SetText(Format("LV.{0}", house->houseGradeData->house_grade));
    // The house still has its old grade while the upgrade runs, so the target is worked out as one
    // more.
    gradeAfter->SetText(Format("LV.{0}", house->houseGradeData->house_grade + 1));
    for (size_t i = 0; i < petPlaces.size(); i++) {
        const auto slotOfPet = SlotAt(petPlaces[i]);
        // Places beyond the number of helping pets get a placeholder: with three places and two
        // pets, the third is a temporary slot.
        if (i < house->houseUpgradingPetList.size()) slotOfPet->Init(house->houseUpgradingPetList[i]);
        else slotOfPet->Init_TempSlot();
    }
}

void HousingHouseUpgradeProgressUI::Finish(int offered) {
    // The house finishes before TakeCharge announces the upgrade, so listeners find the new state.
    const auto finished = [offered](const Record& reply) {
        if (const auto house = GameScene_House::Shown()) house->FinishHouseUpgrade();
        TakeCharge(reply, offered);
    };
    // The request carries just the offer, since there is one house and no serial to name.
    guard.Ask(Protocol::REQUEST_UPGRADE_HOUSE_COMP, Keys({{"2", offered}}), finished,
              [this](const RequestGuard::Answer& answer) {
                  if (answer) Close();
              });
}
