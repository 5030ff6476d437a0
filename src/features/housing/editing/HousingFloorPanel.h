#pragma once
#include "engine/SceneObject.h"
#include "engine/Tween.h"

class CustomTextMesh;
class Kit2dSprite;
class MyUIProgressBar;
class MyUIToggle;
class ParticleSystem;
struct HouseOptionData;

/// Shows how full a floor is. While furniture is being placed, it shows the house's deco points instead, now and with
/// the new piece.
class HousingFloorPanel : public Component {
public:
    void Init(Ref<MyUIToggle> toggle); // slides the panel in and out
    void SetFloor(int floor);
    void SetFurnitureLimit(int now, int limit);
    void SetPetLimit(int now, int limit);

    /// The deco points of the house and of the piece. The gauge moves from `beforePoint` to the new value, unless
    /// `beforePoint` is -1.
    void ShowHousingPointInfo(int nowPoint, int nowFurniPoint, int beforePoint = -1);
    void ShowFloorInfo() { TurnTo(Side::FloorInfo); }

    void NameFields(Fields& f) override;

private:
    enum class Side : int { FloorInfo, DecoInfo };
    void TurnTo(Side side);
    void Show(Side side);
    void InitDecoInfo();
    void BlendToCurData();
    void ShowGrade(int option);
    float PartOfBand(int points) const; // how full the gauge is, from 0 to 1

    Ref<SceneObject> floorInfoRoot, decoInfoRoot;
    Ref<CustomTextMesh> floorText, furnitureCountLimit, petCountLimit, nowPointText, furniturePointText;
    Ref<Kit2dSprite> nowOptionGradeIcon;
    Ref<ParticleSystem> gradeUpParticle, gradeDownParticle;
    Ref<MyUIProgressBar> nowPointGuage, furniPointGuage;

    Ref<MyUIToggle> showerToggle;
    Side curShowingType = Side::FloorInfo;
    int points = 0, furniPoints = 0, before = -1;
    int shownFurniPoints = 0, curShowingGrade = 0;
    const HouseOptionData* nowOption = nullptr;
    const HouseOptionData* nextOption = nullptr; // null at the highest option
    Tween blending;
};
