#pragma once

/// What a window is asked to open with: a struct of its own for each window that wants something.
struct UICreateData {
    virtual ~UICreateData() = default;
};
