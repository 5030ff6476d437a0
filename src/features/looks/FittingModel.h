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

/// A figure for a window that tries looks on. It wears what a copy of a character wears, and turns when dragged.
///     fitting->Show(OwnData(), 40);
///     fitting->PutOn(*costume);                            // over what is worn
///     fitting->Wearer().SetHair(3);                        // or any other look; the figure follows
/// In a template: `"Figure": {"like": "Kit/Figure", "$width": 200, "$height": 240}`.
class FittingModel : public Component {
public:
    /// A new copy and a new figure, so many units tall.
    void Show(const UserCharacterData& character, float scale);
    UserCharacterData& Wearer() const { return *charData; }
    /// Null before Show, and when it couldn't be built.
    const std::shared_ptr<UICharacterBuildData>& Figure() const { return characterBuildData; }

    /// As a look of the costume book; nothing for other items.
    void PutOn(const ItemGameData& costume, int16_t color = 0);
    /// There it wears again what that character wears, in both layers.
    void PutBack(const CostumePart& part, const UserCharacterData& from);
    void TakeOffCostumes(); // both layers
    /// Without it while hair is looked at, which it would cover. It comes back as it was.
    void ShowHat(bool shown);

    /// Another size, with the feet so many pixels higher than at first. What doesn't fit is cut off where the template
    /// has `"isCut": true`, and `"Mask": {"MyUIStencilMask": {"stencilValue": 1, "size": [278, 372, 1]}}` below it.
    void Resize(float scale, float lift = 0);
    void FaceViewer();

    void NameFields(Fields& f) override;
    void OnFrame() override;

private:
    Ref<Kit2dUIItem> touchArea;
    Ref<SceneObject> holder; // where it stands
    std::shared_ptr<UserCharacterData> charData;
    std::shared_ptr<UICharacterBuildData> characterBuildData;
    std::optional<std::array<AppearanceValue, 2>> hiddenHat; // worn, and chosen
    bool isCut = false;
    float lift = 0;
    Quaternion front; // how it stands when it faces the viewer
    struct Drag {
        float x;
        Quaternion rotation;
    };
    std::optional<Drag> drag; // as it began
};
