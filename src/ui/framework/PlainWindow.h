#pragma once
#include "ui/framework/OrvaneUIControl.h"
#include "ui/framework/UICreateData.h"

struct UIControlType;

/// A window that is not shown yet: which one it is and what it was opened with.
class PlainWindow : public OrvaneUIControl {
public:
    const UIControlType* type = nullptr;
    std::shared_ptr<UICreateData> createData;
};
