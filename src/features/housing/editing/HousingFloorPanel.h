#pragma once
#include "engine/SceneObject.h"
#include "engine/Tween.h"

class CustomTextMesh;
class Kit2dSprite;
class MyUIProgressBar;
class MyUIToggle;
class ParticleSystem;
struct HouseOptionData;

/// Tells how much stands on a floor. While furniture is being placed it turns over, and tells what deco points the
/// house has and would have.
class HousingFloorPanel : public Component {
public:
    void Init(Ref<MyUIToggle> toggle); // that slides the panel in and out
    void SetFloor(int floor);
    void SetFurnitureLimit(int now, int limit);
    void SetPetLimit(int now, int limit);

    /// The house's points, and those of the piece. The gauge starts from `beforePoint`, unless that is -1.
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
    float PartOfBand(int points) const; // 1 and above: it is full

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
    const HouseOptionData* nextOption = nullptr; // null: it has reached the last
    Tween blending;
};
