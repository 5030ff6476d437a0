#pragma once
#include "engine/Component.h"

#include <functional>
#include <span>
#include <string>

class CustomTextMesh;
class FittingModel;
class Kit2dUIItem;
class UserCharacterData;
struct ItemGameData;

/// Part of a window: shows a whole outfit on a figure, either a set of the costume book or the contents of a product.
/// The window shows and hides it.
class NewCostumeBookEquipPopup : public Component {
public:
    // call once; onAction: the close button
    void Init(const UserCharacterData& userCharacterData, std::function<void()> onAction);
    void Show(std::span<const ItemGameData* const> equipList, const std::string& textName);
    void NameFields(Fields& f) override;

private:
    Ref<FittingModel> modelHolder;
    Ref<Kit2dUIItem> closeBtn;
    Ref<CustomTextMesh> titleText;
};
