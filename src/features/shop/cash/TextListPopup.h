#pragma once
#include "ground/ui/framework/windows/OrvaneUIPopup.h"

class CustomTextMesh;

/// The shops' refund policy, downloaded when the popup opens.
class TextListPopup : public OrvaneUIPopup {
public:
    Ref<CustomTextMesh> textListMesh;
    void InitObservable() override { downloadText(); }
    void NameFields(Fields& f) override;

private:
    void downloadText();
    int policy1TryCnt = 0;
};
