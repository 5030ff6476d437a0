#pragma once
#include "ground/ui/framework/windows/OrvaneUIControl.h"

class CustomTextMesh;

/// A title and a long text. OrvaneUIManager::TextBoard opens it.
class TextBoardUI : public OrvaneUIControl {
public:
    Ref<CustomTextMesh> title, text;
    void NameFields(Fields& f) override;
    void SetScreen(const OpenRequest& data) override;
};
