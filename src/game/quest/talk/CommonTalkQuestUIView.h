#pragma once
#include "engine/SceneObject.h"

#include <array>

class CommonButton;
class CommonTalkQuestSlot;
class CustomTextMesh;
class DCharQuest;
class Kit2dSlicedSprite;
class Kit2dUIItem;
class Kit2dUIScrollableArea;
class Kit2dUIToggleButton;
struct QuestData;

/// A pane with one quest: either the details next to the list, or the result view. Only the result view has the
/// optional parts.
class ResultViewer : public Component {
public:
    Ref<CustomTextMesh> headerTMesh, remainTMesh, clearTMesh, descTMesh;
    std::vector<Ref<SceneObject>> conditionGOs, clearMark; // three rows
    std::vector<Ref<CustomTextMesh>> conditionTMeshs, indexTMeshs;
    Ref<Kit2dSlicedSprite> bg;
    Ref<Kit2dUIScrollableArea> descScroll;
    std::vector<Ref<SceneObject>> rewardGOs; // five anchors
    Ref<CommonButton> acceptButton, cancelButton;
    Ref<SceneObject> autoQuestPanel;
    Ref<Kit2dUIToggleButton> autoQuestToggleButton;

    void ShowHeader(const QuestData& row);
    /// Shows a row for each condition, and one for the NPC. Rows that the `held` quest has reached are black.
    void ShowConditions(const QuestData& row, const DCharQuest* held, const std::array<std::string, 2>& texts,
                        Vector2 rowSize);
    void ShowDescription(const QuestData& row);
    void ShowCancelButton(bool on); // if this button is hidden, the other one is centred

    void NameFields(Fields& f) override;
    void OnWake() override;

private:
    void SetQuestCondition(size_t index, const std::string& text, bool isClear, bool isReached);
    float acceptButtonX = 0;
};

class CommonTalkQuestUIView : public Component {
public:
    Ref<SceneObject> listViewer, resultPopup, progressButtonMask;
    Ref<Kit2dUIScrollableArea> scrollArea;
    Ref<ResultViewer> detailViewer, resultViewer;
    Ref<Kit2dUIItem> progressButton, closeButton;
    Ref<CommonTalkQuestSlot> questSlotTemplate;

    void ShowList(bool on); // shows the list or, if false, the result view
    void NameFields(Fields& f) override;
};
