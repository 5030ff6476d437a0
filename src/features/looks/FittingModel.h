#pragma once
#include "engine/Component.h"
#include "engine/Vector.h"
#include "user/records/AppearanceValue.h"

#include <array>
#include <memory>
#include <optional>

class Kit2dUIItem;
class UICharacterBuildData;
class UserCharacterData;
struct CostumePart;
struct ItemGameData;

/// A figure for windows where the player tries on looks. It wears a copy of a character's clothes, and turns when
/// dragged.
///     fitting->Show(OwnData(), 40);
///     fitting->PutOn(*costume);                            // over the clothes it wears
///     fitting->Wearer().SetHair(3);                        // or any other look; the figure is updated
/// In a template: `"Figure": {"like": "Kit/Figure", "$width": 200, "$height": 240}`.
class FittingModel : public Component {
public:
    /// Copies the character and builds a new figure, `scale` units tall.
    void Show(const UserCharacterData& character, float scale);
    UserCharacterData& Wearer() const { return *charData; }
    /// Null before Show, or if the figure couldn't be built.
    const std::shared_ptr<UICharacterBuildData>& Figure() const { return characterBuildData; }

    /// Puts the costume on as a look from the costume book; does nothing for other items.
    void PutOn(const ItemGameData& costume, int16_t color = 0);
    /// Dresses that part as `from` does, with both the worn item and the chosen look.
    void PutBack(const CostumePart& part, const UserCharacterData& from);
    void TakeOffCostumes(); // both worn items and chosen looks
    /// Hides the hat while the player looks at hair, which it would cover; then shows it again as it was.
    void ShowHat(bool shown);

    /// Changes the size, and moves the feet up by `lift` pixels from their first position. To clip the figure, the
    /// template needs `"isCut": true`, and `"Mask": {"MyUIStencilMask": {"stencilValue": 1, "size": [278, 372, 1]}}`
    /// below it.
    void Resize(float scale, float lift = 0);
    void FaceViewer();

    void NameFields(Fields& f) override;
    void OnFrame() override;

private:
    Ref<Kit2dUIItem> touchArea;
    Ref<SceneObject> holder; // the figure's parent
    std::shared_ptr<UserCharacterData> charData;
    std::shared_ptr<UICharacterBuildData> characterBuildData;
    // while the hat is hidden: the worn hat, and the look chosen for it
    std::optional<std::array<AppearanceValue, 2>> hiddenHat;
    bool isCut = false;
    float lift = 0;
    Quaternion front; // the figure's rotation when it faces the viewer
    struct Drag {
        float x;
        Quaternion rotation;
    };
    std::optional<Drag> drag; // position and rotation when the drag began
};
