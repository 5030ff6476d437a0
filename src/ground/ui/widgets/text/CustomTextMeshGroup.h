#pragma once
#include "ground/data/texts/FontContainer.h"

class CustomTextMesh;

/// Gives several AutoScaling texts the same size: the smallest that any of them has or needs. The group is registered
/// in the FontContainer instead of its members. A text joins by setting its `Group`.
class CustomTextMeshGroup : public Component, public IUpdatableFont {
public:
    void Add(Ref<CustomTextMesh> text);
    void Remove(Ref<CustomTextMesh> text);
    float CalculateFontSize(); // the largest possible float if there are no members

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
