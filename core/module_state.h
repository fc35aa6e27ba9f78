// What the module knows of itself and of the host that bound it.
#pragma once

#include <string>

#include "platform/types/basic_types.h"

class IConfiguratorProvider;
class ICoreAllocator;
class ICoreHost;

// The host's own copy of the driver's data half has a state of its own.
struct ModuleState {
    HINSTANCE instance = nullptr;  // null: the program itself
    ICoreHost* host = nullptr;     // only while it is bound
    IConfiguratorProvider* provider = nullptr;
    HMODULE resourceLibrary = nullptr;  // icons that are not the module's own
};

ModuleState& Module();

// Null while no host is bound; lists then live on the heap.
ICoreAllocator* HostAllocator();

// Both come from the module's own path: C:\Drivers\TORMIXUC.DLL has the stem "tormix" and its
// icons in c:\drivers\tormixur.dll.
std::u16string GetModuleStem();
std::u16string GetResourceLibraryPath();

// Switches the log on when the module's registry key asks for it.
void StartModuleLog();
