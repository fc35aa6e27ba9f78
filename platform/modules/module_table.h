// Libraries: the driver's own module, resource libraries, and stand-ins made of native functions.
// Which ones there are, the machine's record says.
#pragma once

#include <string>

#include "platform/machine/machine.h"

// Only a full path loads code: a bare name is looked for in the system folder alone. ".dll" is
// added to a name without extension. Null, and last error 2, when there is no such library.
//
// A module of code gets its DllMain calls after its statics are built and before they are
// destroyed.
HMODULE LoadLibraryW(LPCWSTR path);

inline constexpr DWORD LOAD_LIBRARY_AS_DATAFILE = 2;
// As a data file, a library serves its resources and no code of it runs.
HMODULE LoadLibraryExW(LPCWSTR path, HANDLE reserved, DWORD flags);

// A library that lies nowhere; it is freed like the others.
HMODULE OpenStandInLibrary(std::u16string path, NativeFunctions functions);

BOOL FreeLibrary(HMODULE module);
int LoadedLibraryCount();

// Null when the library has no such entry.
NativeFunction GetProcAddress(HMODULE module, const char* name);

// Answers with the length of the path, which is cut to the room. A handle that names no loaded
// library stands for the machine's `modulePath`.
DWORD GetModuleFileNameW(HMODULE module, LPWSTR buffer, DWORD room);

// The host system's folder of a library's resources; empty when it has none.
std::string ResourceFolder(HMODULE module);

inline constexpr DWORD DLL_PROCESS_DETACH = 0;
inline constexpr DWORD DLL_PROCESS_ATTACH = 1;
inline constexpr DWORD DLL_THREAD_ATTACH = 2;
inline constexpr DWORD DLL_THREAD_DETACH = 3;
