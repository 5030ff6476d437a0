#pragma once
#include "ground/data/tables/items/GiftData.h"
#include "ground/net/RequestGuard.h"
#include "ground/ui/framework/windows/OrvaneUIWindow.h"

class CheckBox;
class CommonSlot;
class CustomTextMesh;
class FittingModel;
class Kit2dUIItem;
class Kit2dUIScrollableArea;
class UserItemData;
struct ItemGameData;

/// A ticket and its rewards, of which the player chooses one.
struct SelectableListData : UICreateData {
    SelectableListData(std::shared_ptr<UserItemData> ticket, std::vector<GiftData> choices);
    /// Requests the ticket's rewards from the server, and opens the list.
    static void RequestChoiceList(const std::shared_ptr<UserItemData>& ticket);

    std::shared_ptr<UserItemData> ticket;
    std::vector<GiftData> choices;
};

class SelectableListUI : public OrvaneUIWindow {
public:
    void SetScreen(const OpenRequest& data) override;
    void Close() override;
    void OnWake() override;
    void OnDestroy() override;
    void NameFields(Fields& f) override;

private:
    void RePaint();
    void SelectSlot(int index); // selecting the same reward again deselects it
    void ShowDetail(const GiftData& choice);
    void ShowCostume(const ItemGameData& costume);
    void HideDetails();
    void SendRequest();
    void ShowOptions();

    std::shared_ptr<SelectableListData> request;
    std::vector<GiftData> shown;
    std::vector<Ref<CommonSlot>> slotList;
    std::optional<int> selected; // index in `shown`

    Ref<Kit2dUIScrollableArea> scrollArea;
    Ref<CheckBox> filter;
    Ref<CustomTextMesh> titleText, costumeName, typeText, genderText, dyeText, costumeBookText, descText;
    Ref<SceneObject> noticeGO, commonDetailPos, equipUI;
    Ref<Kit2dUIItem> selectBtn, optionBtn;
    Ref<FittingModel> figure;
    float modelHeight = 25;
};
