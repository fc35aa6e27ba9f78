// What stays from one run to the next: the values of registry and printers, and drive C.
#pragma once

// Without a folder of the user's that can be written, everything lasts as long as the program.
void OpenUserData();
// False when something couldn't be read or kept. Standard error has told so when it happened.
bool CloseUserData();
