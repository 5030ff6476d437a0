#include "features/housing/editing/HousingFloorPanel.h"

#include "engine/particles/ParticleSystem.h"
#include "features/housing/HousingIcons.h"
#include "game/Window.h"
#include "ground/data/tables/housing/HousingDataManager.h"
#include "ground/data/texts/FilledText.h"
#include "ground/data/texts/ValueTexts.h"
#include "ground/ui/widgets/toolkit/MyUIProgressBar.h"
#include "ground/ui/widgets/toolkit/MyUIToggle.h"
#include "user/house/AccountHouseInfo.h"

COMPONENT(HousingFloorPanel);

static constexpr int DecoPointsNowText = 263028;
static constexpr float BlendSeconds = 0.3f;

void HousingFloorPanel::NameFields(Fields& f) {
    f("floorInfoRoot", floorInfoRoot);
    f("decoInfoRoot", decoInfoRoot);
    f("floorText", floorText);
    f("furnitureCountLimit", furnitureCountLimit);
    f("petCountLimit", petCountLimit);
    f("nowPointText", nowPointText);
    f("furniturePointText", furniturePointText);
    f("nowOptionGradeIcon", nowOptionGradeIcon);
    f("gradeUpParticle", gradeUpParticle);
    f("gradeDownParticle", gradeDownParticle);
    f("nowPointGuage", nowPointGuage);
    f("furniPointGuage", furniPointGuage);
}

void HousingFloorPanel::Init(Ref<MyUIToggle> toggle) {
    showerToggle = toggle;
    Show(Side::FloorInfo);
}

void HousingFloorPanel::Show(Side side) {
    curShowingType = side;
    floorInfoRoot->SetActive(side == Side::FloorInfo);
    decoInfoRoot->SetActive(side == Side::DecoInfo);
}

void HousingFloorPanel::SetFloor(int floor) {
    floorText->SetText(Format(cText::GetText(ValueTexts::ShortFloor), floor + 1));
}

static std::string Count(int now, int limit) {
    return Format("{0}{1}[FFFFFFFF]/{2}", now == limit ? "[F00FF00F]" : "", now, limit);
}
void HousingFloorPanel::SetFurnitureLimit(int now, int limit) { furnitureCountLimit->SetText(Count(now, limit)); }
void HousingFloorPanel::SetPetLimit(int now, int limit) { petCountLimit->SetText(Count(now, limit)); }

/// The panel slides out, changes its side, and slides in again.
void HousingFloorPanel::TurnTo(Side side) {
    const auto enter = Bound(this, [this, side](Ref<MyUIToggle>) {
        Show(side);
        if (side == Side::DecoInfo) InitDecoInfo();
        showerToggle->SetValueWithBlending(true, Bound(this, [this, side](Ref<MyUIToggle>) {
                                               if (side == Side::DecoInfo) BlendToCurData();
                                           }));
    });
    if (curShowingType != side && showerToggle->IsOn()) return showerToggle->SetValueWithBlending(false, enter);
    if (curShowingType != side || !showerToggle->IsOn()) return enter(showerToggle);
    if (side == Side::DecoInfo) BlendToCurData();
}

// Deco points.

static const HouseOptionData* OptionOf(int points, const HouseOptionData** next = nullptr) {
    return HousingDataManager::Instance()->GetHouseOptionDataByDecoPoint(points, next);
}

void HousingFloorPanel::ShowHousingPointInfo(int nowPoint, int nowFurniPoint, int beforePoint) {
    if (curShowingType == Side::DecoInfo && points == nowPoint && furniPoints == nowFurniPoint && beforePoint == -1)
        return;
    points = nowPoint;
    furniPoints = nowFurniPoint;
    before = beforePoint;
    nowOption = OptionOf(nowPoint, &nextOption);
    if (nowOption) TurnTo(Side::DecoInfo);
}

float HousingFloorPanel::PartOfBand(int point) const {
    if (!nextOption) return 1;
    const int width = std::max(nextOption->furni_point - nowOption->furni_point, 1);
    return std::clamp(static_cast<float>(point - nowOption->furni_point) / static_cast<float>(width), 0.f, 1.f);
}

void HousingFloorPanel::ShowGrade(int option) {
    curShowingGrade = option;
    HousingIcons::ShowOption(*nowOptionGradeIcon, option);
}

/// Starts the effect from the beginning.
static void Restart(ParticleSystem& arrows) {
    for (const bool on : {false, true}) arrows.Object().SetActive(on);
}

void HousingFloorPanel::InitDecoInfo() {
    for (const auto& arrows : {gradeUpParticle, gradeDownParticle}) arrows->Object().SetActive(false);
    nowPointText->SetText(FilledText(DecoPointsNowText, {{ReplacingValueType::POINT, points}}));
    nowPointGuage->SetValue(PartOfBand(before == -1 ? points : before));
    furniPointGuage->SetValue(PartOfBand(points + furniPoints));
    before = -1;
    shownFurniPoints = furniPoints;
    furniturePointText->SetText(Format("+{0}", furniPoints));
    ShowGrade(OptionOf(points + furniPoints)->house_opt_id);
}

void HousingFloorPanel::BlendToCurData() {
    const float nowFrom = nowPointGuage->Value(), nowTo = PartOfBand(points);
    const float furniFrom = furniPointGuage->Value(), furniTo = PartOfBand(points + furniPoints);
    const int countFrom = shownFurniPoints, countTo = furniPoints;
    blending.Kill();
    blending = Tweens::Progress(this, BlendSeconds, [=, this](float part) {
        nowPointGuage->SetValue(nowFrom + (nowTo - nowFrom) * part);
        furniPointGuage->SetValue(furniFrom + (furniTo - furniFrom) * part);
        shownFurniPoints = countFrom + static_cast<int>(static_cast<float>(countTo - countFrom) * part);
        furniturePointText->SetText(Format("+{0}", shownFurniPoints));
    });
    blending.OnComplete(Bound(this, [this] {
        const int grade = OptionOf(points + furniPoints)->house_opt_id;
        if (grade == curShowingGrade) return;
        const int own = OptionOf(OwnHouse().House_deco_point())->house_opt_id;
        ShowGrade(grade);
        nowOptionGradeIcon->Object().SetLocalScale({1.6f, 1.6f, 1});
        Tweens::Scale(&nowOptionGradeIcon->Object(), {1, 1, 1}, 0.2f);
        if (grade > own) Restart(*gradeUpParticle);
        if (grade < own) Restart(*gradeDownParticle);
    }));
}
