#pragma once
#include "ground/ui/framework/windows/OrvaneUIControl.h"

class CustomTextMesh;
class Kit2dUIItem;
class UserItemData;

/// Opens the window for a treasure box.
struct Window_Item_TreasureBox : ScreenRequest {
    explicit Window_Item_TreasureBox(std::shared_ptr<UserItemData> item);
    std::shared_ptr<UserItemData> item;
};

/// A treasure box with its gold, silver and bronze keys. It stays open for the next box, and closes after the last one.
class Item_TreasureBoxUI : public OrvaneUIControl {
public:
    void Repaint(); // also called after keys were bought

    void SetScreen(const OpenRequest& data) override;
    void OnWake() override;
    void OnDestroy() override;
    void NameFields(Fields& f) override;

private:
    static constexpr int Grades = 3;
    static int GetKeyId(int grade); // grades start at 1 (gold); -1 if there is no such key
    std::string GetDropDesc(int grade) const;
    void GoOn(); // continues after the bag has changed
    void Open(int grade);

    std::vector<Ref<Kit2dUIItem>> openButtons, descButtons; // indexed by grade
    std::vector<Ref<CustomTextMesh>> counts;
    std::vector<Ref<SceneObject>> keys;
    Ref<SceneObject> box;
    std::vector<Ref<class CommonSlot>> slots; // for the box and the keys
    Color keyHaveEnoughColor, keyHaveNotEnoughColor;
    std::shared_ptr<UserItemData> boxItem;
};
