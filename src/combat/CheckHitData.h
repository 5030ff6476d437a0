#pragma once

/// One hit check of an attack.
struct CheckHitData {};
