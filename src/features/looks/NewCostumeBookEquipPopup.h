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

/// A part of a window that shows a whole outfit on a figure: a set of the costume book, or what a product holds. Its
/// owner shows and hides it.
class NewCostumeBookEquipPopup : public Component {
public:
    void Init(const UserCharacterData& userCharacterData, std::function<void()> onAction); // once; for the close button
    void Show(std::span<const ItemGameData* const> equipList, const std::string& textName);
    void NameFields(Fields& f) override;

private:
    Ref<FittingModel> modelHolder;
    Ref<Kit2dUIItem> closeBtn;
    Ref<CustomTextMesh> titleText;
};
