/*
 * Finds one size that suits a set of texts and lays them all out with it. ForceRebuild measures
 * every member before it rebuilds the first one, as the smallest result applies to all. References
 * that have become null stay in the list, and Members leaves them out of its copy.
 */
#include "ground/ui/widgets/text/CustomTextMeshGroup.h"

#include "ground/ui/widgets/text/CustomTextMesh.h"

COMPONENT(CustomTextMeshGroup);

void CustomTextMeshGroup::Add(Ref<CustomTextMesh> text) {
    isDirty = true;
    // A text is listed once even if it is added twice, so a single Remove is enough.
    if (std::ranges::find(fontList, text) == fontList.end()) fontList.push_back(text);
}

void CustomTextMeshGroup::Remove(Ref<CustomTextMesh> text) {
    isDirty = true;
    std::erase(fontList, text);
}

std::vector<Ref<CustomTextMesh>> CustomTextMeshGroup::Members() const {
    auto members = fontList;
    std::erase_if(members, [](const auto& text) { return !text; });
    return members;
}

void CustomTextMeshGroup::OnEnable() {
    FontContainer::EnlistListner(listenerNode);
    isDirty = true;
}

void CustomTextMeshGroup::SetFontType(std::shared_ptr<Font> font) {
    for (const auto& text : Members()) text->SetFontType(font);
}

std::shared_ptr<Font> CustomTextMeshGroup::GetFontType() const {
    const auto members = Members();
    return members.empty() ? nullptr : members.front()->GetFontType();
}

bool CustomTextMeshGroup::IsDirty() const {
    // One changed member makes the whole group dirty, since its new size can change the common
    // minimum.
    return isDirty || std::ranges::any_of(fontList, [](const auto& text) { return text && text->IsDirty(); });
}

float CustomTextMeshGroup::CalculateFontSize() {
    float smallest = std::numeric_limits<float>::max();
    for (const auto& text : Members()) smallest = std::min(smallest, text->PreCalculateSize());
    return smallest;
}

void CustomTextMeshGroup::ForceRebuild() {
    const float curLevelFontSize = CalculateFontSize();
    for (const auto& text : Members()) text->ForceRebuildWithSize(curLevelFontSize);
    isDirty = false;
}
