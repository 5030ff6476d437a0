#pragma once
#include "ground/ui/framework/manager/OrvaneUIManager.h"

#include <gtest/gtest.h>

/// Opens enough popups to switch off the windows below them, calls `meanwhile`, and closes the popups again.
inline void CoverAll(const std::function<void()>& meanwhile) {
    const auto below = OrvaneUIManager::GetTopUIControlByUIView();
    std::vector<Ref<OrvaneUIControl>> messages;
    for (int i = 0; i < 5; i++) messages.push_back(OrvaneUIManager::YesPopup("It covers what is below."));
    EXPECT_FALSE(below && below->IsActive());
    meanwhile();
    for (const auto& each : messages) each->Close();
    EXPECT_TRUE(!below || below->IsActive());
}
