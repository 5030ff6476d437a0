#pragma once
#include "engine/Component.h"
#include "engine/Pending.h"

/// The terms of service, in a web view over everything.
class TermsWindow : public Component {
public:
    static bool GetState() { return PENDING("the terms view", false); } // whether it shows
    static void ShowTerms() { PENDING("the terms view"); }
    static void HideTerms() { PENDING("the terms view"); }
};
