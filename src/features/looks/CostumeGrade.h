#pragma once
#include <cstdint>

/// How rare a costume is. For an item, it is the low byte of its m_nGroupId.
enum class E_COSTUME_GRADE : uint8_t { NORMAL = 1, PREMIUM = 2, LIMIT = 3, ALL = 255 };

constexpr bool IsSameGrade(E_COSTUME_GRADE a, E_COSTUME_GRADE b) {
    return a == b || a == E_COSTUME_GRADE::ALL || b == E_COSTUME_GRADE::ALL;
}
constexpr bool IsSameGrade(int a, int b) { return IsSameGrade(E_COSTUME_GRADE(a & 0xFF), E_COSTUME_GRADE(b & 0xFF)); }
