#pragma once
#include "ground/data/texts/FontContainer.h"

class CustomTextMesh;

/// Gives a row of AutoScaling texts one size: the smallest that any member has or needs. It stands for its members in
/// the FontContainer. A text joins by its `Group`.
class CustomTextMeshGroup : public Component, public IUpdatableFont {
public:
    void Add(Ref<CustomTextMesh> text);
    void Remove(Ref<CustomTextMesh> text);
    float CalculateFontSize(); // the largest float without members

    void SetFontType(std::shared_ptr<Font> font) override;
    std::shared_ptr<Font> GetFontType() const override;
    bool IsDirty() const override;
    void ForceRebuild() override;

    void OnWake() override { FontContainer::EnlistItem(listItemNode); }
    void OnEnable() override;
    void OnDisable() override { FontContainer::DelistListner(listenerNode); }
    void OnDestroy() override { FontContainer::DelistItem(listItemNode); }

private:
    std::vector<Ref<CustomTextMesh>> Members() const; // a copy, as rebuilds can nest

    std::vector<Ref<CustomTextMesh>> fontList;
    bool isDirty = true;
    FontListNode listItemNode{this}, listenerNode{this};
};
