// Getting rid of a window, as a user does who only wants to leave.
#pragma once

// More than any sheet has dialogs and questions on top of each other. Whoever dismisses one window
// after the other gives up then: that window doesn't want to go.
inline constexpr int kMostDismissals = 20;

// By its close box; a question that has none is answered with No.
void DismissActiveWindow();
