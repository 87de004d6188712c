#pragma once

// How long tests and measurements wait for a server before they give it up.
inline constexpr int PatienceMillis = 60'000;
