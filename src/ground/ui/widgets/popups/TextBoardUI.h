#pragma once
#include "ground/ui/framework/windows/OrvaneUIControl.h"

class CustomTextMesh;

/// Shows a title and a long text. Opened by OrvaneUIManager::TextBoard.
class TextBoardUI : public OrvaneUIControl {
public:
    Ref<CustomTextMesh> title, text;
    void NameFields(Fields& f) override;
    void SetScreen(const OpenRequest& data) override;
};
