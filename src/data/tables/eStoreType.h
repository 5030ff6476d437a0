#pragma once

/// Where purchases and the app itself come from.
enum class eStoreType : int {
    GOOGLE = 0,
    APPLE = 1,
    T_STORE = 2,
    POLL_WORTH = 3, // the publisher's web shop
};
