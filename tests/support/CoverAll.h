#pragma once
#include "ground/ui/framework/manager/OrvaneUIManager.h"

#include <gtest/gtest.h>

/// Opens so many messages that the windows below are switched off for a time.
inline void CoverAll(const std::function<void()>& meanwhile) {
    const auto below = OrvaneUIManager::GetTopUIControlByUIView();
    std::vector<Ref<OrvaneUIControl>> messages;
    for (int i = 0; i < 5; i++) messages.push_back(OrvaneUIManager::YesPopup("It covers what is below."));
    EXPECT_FALSE(below && below->IsActive());
    meanwhile();
    for (const auto& each : messages) each->Close();
    EXPECT_TRUE(!below || below->IsActive());
}
