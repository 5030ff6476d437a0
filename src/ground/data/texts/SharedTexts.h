#pragma once

// The ids of texts that several features show.

inline constexpr int NotAvailableText = 260446; // "This isn't available yet."
