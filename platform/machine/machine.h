// Everything in which one machine differs from another, in one record. The layer reads it there at
// every call; a test, or the program that shows the driver, writes it there.
#pragma once

#include <functional>
#include <map>
#include <optional>
#include <set>
#include <string>
#include <vector>

#include "platform/text/wide_text.h"

template <class Fact>
using FactsByName = std::map<std::u16string, Fact, LessNoCase>;

// Running, the clock goes with the host system's. Standing, it moves by AdvanceClock alone. The
// times are what a standing clock shows, and how far a running one is ahead of the host system's.
struct ClockFacts {
    bool running = true;
    ULONGLONG ticks = 0;            // milliseconds since the start of the machine
    LONGLONG utc = 0;               // milliseconds since 1970
    std::optional<int> utcToLocal;  // minutes; unset: the host system's time zone
};

// As texts, as the system hands them out. An empty one can't be read.
struct LocaleFacts {
    std::u16string decimalSeparator = u".";
    std::u16string paper = u"9";  // A4
    std::u16string country = u"44";
    std::u16string language = u"0809";
};

struct VersionFacts {
    DWORD major = 6;
    DWORD minor = 1;
};

struct DriveFacts {
    std::string folder;  // of the host system; empty: one of this process that ends with it
    bool fixed = true;
};

// A library that can be loaded. One without code serves resources only.
using NativeFunction = void (*)();
using NativeFunctions = std::map<std::string, NativeFunction, std::less<>>;
struct LibraryFacts {
    std::string code;           // shared object of the host system
    NativeFunctions functions;  // or, in its place, functions of this process
    std::string resources;      // folder of the host system with icon/, bitmap/ and string/; empty:
                                // the folder beside the library that has its name, less ".dll"
};

// A program that can be started: a function that answers with the exit code, or one of the host
// system. Arguments come without the program's own name.
struct ProgramFacts {
    std::function<DWORD(const std::vector<std::u16string>& arguments)> function;
    std::string hostProgram;
};

struct ProgramStart {
    std::u16string program;
    std::vector<std::u16string> arguments;
    bool elevated = false;
};

struct ShellStart {
    HWND owner = nullptr;
    std::u16string verb;
    std::u16string file;
    std::u16string parameters;
};

// What the registry refuses.
struct RegistryFaults {
    bool currentUser = false;  // RegOpenCurrentUser
    FactsByName<bool> keys;    // these paths, below any tree
    FactsByName<bool> reads;   // the values of these names, below any key
    bool writes = false;       // every value
};

// A process other than this one, known by the window that it owns.
struct OtherProcess {
    HWND window = nullptr;
    bool is32Bit = false;
    bool canBeOpened = true;
};

struct ClipboardFacts {
    std::optional<std::u16string> text;
    bool busy = false;  // held by another program
    bool open = false;  // by this one
};

// Metrics follow from size and dpi, except those that are given here by their SM_ number.
struct ScreenFacts {
    SIZE size{1280, 1024};
    int dpi = 96;
    DWORD hoverTime = 400;
    std::map<int, int> metrics;
};

struct Machine {
    ClockFacts clock;
    LocaleFacts userLocale;
    LocaleFacts systemLocale;
    VersionFacts version;
    ScreenFacts screen;
    ClipboardFacts clipboard;
    std::optional<std::vector<std::u16string>> fonts;  // unset: those of the host system

    std::map<WCHAR, DriveFacts> drives{{u'c', {}}};  // by small letter
    std::u16string windowsFolder = u"C:\\Windows";

    // The module that handles of no loaded library stand for: code linked into this program.
    std::u16string modulePath = u"C:\\Drivers\\TORMIXUC.DLL";
    FactsByName<LibraryFacts> libraries;  // by full path
    bool isWow64ProcessMissing = false;   // the entry of "kernel32"
    std::vector<OtherProcess> otherProcesses;

    FactsByName<ProgramFacts> programs;  // by full path
    // Opens an address or document, above 32 = done. Unset: nothing is opened, the answer is 42.
    std::function<int(const ShellStart&)> openByShell;

    RegistryFaults registryFaults;
    // XML document classes that aren't installed: class ids as "{88D96A05-…}", program ids, library
    // names.
    std::set<std::u16string, LessNoCase> missingClasses;

    // What the driver did that leaves no other trace.
    std::vector<std::u16string> debugOutput;
    std::vector<ProgramStart> programStarts;
    std::vector<ShellStart> shellStarts;
};

Machine& ThisMachine();

// Changes facts for a while: `MachineScope machine; machine->version = {5, 0};`
class MachineScope {
public:
    MachineScope() : before_(ThisMachine()) {}
    ~MachineScope() { ThisMachine() = std::move(before_); }
    MachineScope(const MachineScope&) = delete;
    MachineScope& operator=(const MachineScope&) = delete;

    Machine* operator->() { return &ThisMachine(); }

private:
    Machine before_;
};
