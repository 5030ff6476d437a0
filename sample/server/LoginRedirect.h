#pragma once

/// Kept in the world: the next login is first redirected to another authentication server, which is this one again.
struct LoginRedirect {
    using NotSaved = void;
    bool isDue = false;
};
