#pragma once
#include "engine/Component.h"
#include "features/items/use/panel/CommonDetailEvent.h"
#include "user/account/CostumeBookService.h"

class CustomTextMesh;
class FittingModel;
class Kit2dSprite;
class Kit2dUIItem;
struct ItemGameData;

/// A look of the costume book on a model of the playing character, in place of the panel's details: one's own can be
/// worn or taken off, another player's says where it is found.
class CostumePreviewUI : public Component {
public:
    enum class PreviewType : int { Player, Other };
    struct ViewSetting {
        PreviewType ViewType = PreviewType::Player;
        const ItemGameData* EquipItem = nullptr;
        int16_t Color = 0;                      // for the player's own
        E_COSTUME_CHANGE_ORDER CurActionType{}; // decided by the preview
        /// After the server's answer, whatever it was.
        std::function<void(E_COSTUME_CHANGE_ORDER order, int16_t appearId, uint8_t itemType)> OnClick;
        std::function<void()> OnClose; // after that; the panel itself tells when it is closed
    };
    void Init(); // once
    void Show(const ViewSetting& viewSetting);
    static std::string TradeLabel(bool canTrade);

    void NameFields(Fields& f) override;

private:
    void SetUI(const ItemGameData& item);
    void DecideActionType(const ItemGameData& item);
    void Change();
    void ShowPlaces();

    Ref<FittingModel> modelHolder;
    Ref<Kit2dUIItem> selectBtn, obtainBtn;
    Ref<CustomTextMesh> selectBtnText, titleText, typeText, genderText, dyeText, descText;
    Ref<Kit2dSprite> dyeSprite;
    Ref<SceneObject> dyeRoot;
    ViewSetting setting;
    CostumeBookService bookService;
};
